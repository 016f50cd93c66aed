#pragma once
#include "core/model.h"
#include "records/all_unit_card_type.h"
#include "stage/view_base.h"

namespace Korvath {

namespace Models {
struct Card;
struct CardBoxAll;
struct Equipments;
}  // namespace Models

struct AllUnitViewContext : Opens<"AllUnitView"> {
  Shared<Models::CardBoxAll> cardBoxAll;  // without one the server is asked
  Shared<Models::Card> selectCard;
  AllUnitCardType cardType = AllUnitCardType::All;
};

// One hero: in the hero list's place, or as a window over another screen.
struct AllUnitInfoViewContext : Opens<"AllUnitInfoView"> {
  enum class CloseButtonType : i32 { Window, List };
  enum class BackgroundType : i32 { Black, Image };

  Shared<Models::CardBoxAll> cardBoxAll;
  Shared<Models::Card> selectCard;  // must be there
  AllUnitCardType cardType = AllUnitCardType::All;
  Callback<void(List<Models::Card>, bool isDirty)> closeWindow;
  bool subButtonEnable = false;
  CloseButtonType closeType = CloseButtonType::Window;
  BackgroundType bgType = BackgroundType::Black;
  std::string bgKey;
  bool isNoShowSoul = false;

  // As the hero list and the screens of growth open it.
  static std::shared_ptr<AllUnitInfoViewContext> InList(Shared<Models::CardBoxAll> box,
                                                        Shared<Models::Card> card, AllUnitCardType tab) {
    const auto context = std::make_shared<AllUnitInfoViewContext>();
    context->cardBoxAll = std::move(box);
    context->selectCard = std::move(card);
    context->cardType = tab;
    context->subButtonEnable = true;
    context->closeType = CloseButtonType::List;
    context->bgType = BackgroundType::Image;
    context->bgKey = "allunit";
    return context;
  }
};

// What one hero can do and wears, and the runes on it. Each tab leaves its changes here for the next one.
struct AllUnitChangeViewContext : Opens<"AllUnitChangeView"> {
  enum class ViewState : i32 { Skill, Equipment, Rune };

  Shared<Models::Card> selectCard;
  List<Models::Card> cardAll;
  Callback<void(List<Models::Card>, Shared<Models::Card>)> closeWindow;
  std::string bgKey;
  ViewState viewState = ViewState::Skill;
};

// Asks whether two heroes shall change a piece of equipment, and tells why they cannot.
struct AllUnitChangeEquipmentViewContext : Opens<"AllUnitChangeEquipmentView"> {
  Shared<Models::Card> cardInfo;
  Shared<Models::Equipments> equipmentsInfo;  // what the hero wears there now; may be nothing
  Shared<Models::Card> otherCardInfo;
  Shared<Models::Equipments> otherEquipmentsInfo;
  Callback<void()> closeWindow;  // yes
};

}  // namespace Korvath
