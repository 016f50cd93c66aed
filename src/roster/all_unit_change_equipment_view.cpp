/*
 * Shows a proposed trade of equipment between two heroes and lets the player confirm it or step
 * back. On load both sides are filled from the context, then WhatForbids looks for an obstacle.
 * Its text doubles as the state of the yes button: an empty text leaves the button usable. No
 * piece is moved here; yes removes the view and calls the context's closeWindow, while no just
 * removes the view.
 */
#include "contexts/roster.h"
#include "platform/objects/scenes.h"
#include "platform/text.h"
#include "records/card.h"
#include "widgets/equipment/equipment_icons.h"
#include "widgets/heroes/small_card_icon.h"

namespace Korvath {

namespace {

// Why these two heroes cannot change these pieces; empty when they can.
std::string WhatForbids(const AllUnitChangeEquipmentViewContext& swap) {
  using Slots = Models::Equipments::Constants;
  const Models::Equipments& wanted = *swap.otherEquipmentsInfo;
  // A job_id or cardId of 0 binds the piece to nobody in particular. The job is tested first, so a
  // piece that fails both tests reports only the job.
  const auto isBarred = [](const Models::Equipments& piece, const Models::Card& hero) -> std::string {
    if (piece.job_id != 0 && piece.job_id != hero.jobId)
      return "専用装飾は <color=red>指定されている兵種</color> 以外装備することが出来ません";
    if (piece.cardId != 0 && piece.cardId != hero.cardId)
      return "専用装飾は <color=red>指定されている英傑</color> 以外装備することが出来ません";
    return "";
  };
  // The wanted piece would go to the hero in cardInfo, so it is tested against him; the given
  // piece goes the opposite way and is tested against the other hero below.
  if (const std::string why = isBarred(wanted, *swap.cardInfo); !why.empty()) return why;
  // The first hero may have nothing to give back. The other hero then receives no piece, and the
  // remaining tests have nothing to look at.
  if (!swap.equipmentsInfo) return "";
  const Models::Equipments& given = *swap.equipmentsInfo;
  if (const std::string why = isBarred(given, *swap.otherCardInfo); !why.empty()) return why;
  // The given piece takes the slot that wanted leaves, so only the opposite accessory slot can
  // clash. If wanted sits in PartSlotAccessory1, the other hero's PartSlotAccessory2 is searched
  // for the same equipmentType.
  const i64 other = wanted.partSlot == Slots::PartSlotAccessory1   ? Slots::PartSlotAccessory2
                    : wanted.partSlot == Slots::PartSlotAccessory2 ? Slots::PartSlotAccessory1
                                                                   : 0;
  const bool isWorn = given.partType == Slots::PartTypeAccessory &&
                      std::ranges::any_of(swap.otherCardInfo->equipmentList, [&](const auto& piece) {
                        return piece->partSlot == other && piece->equipmentType == given.equipmentType;
                      });
  return isWorn ? "<color=red>入れ替え先の英傑が既に同系統の装飾を装備しています！</color>\n"
                  "同系統の装飾は<color=red>2つ装備することは出来ません。</color>"
                : "";
}

class AllUnitChangeEquipmentView : public ViewBase {
 public:
  using Context = AllUnitChangeEquipmentViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  struct Side : SceneRecord {
    Ref<AllUnitSmallCardIcon> cardIcon = scene["cardIcon"];
    Ref<ui::Text> cardNameText = scene["cardNameText"];
    Ref<ui::Text> cardLevelText = scene["cardLevelText"];
    Ref<ui::Text> cardSoulText = scene["cardSoulText"];
    Ref<AllUnitEquipmentsIcon> equipmentsIcon = scene["equipmentsIcon"];
    Ref<ui::Text> equipmentsText = scene["equipmentsText"];
    void Show(const Models::Card& hero, const Shared<Models::Equipments>& piece) const {
      cardIcon->Setup(hero);
      cardNameText->text = hero.cardName;
      cardLevelText->text = std::to_string(hero.level);
      cardSoulText->text = platform::Format("{0}/{1}", hero.soul, hero.maxSoul);
      equipmentsIcon->object.SetActive(static_cast<bool>(piece));
      // An empty slot has a null piece, so the icon is hidden and not set up, and the text says
      // that nothing is worn.
      if (piece) equipmentsIcon->Setup(piece);
      equipmentsText->text = piece ? piece->equipmentName : "装備なし";
    }
  };

  Ref<ui::Button> yesButton = scene["yesButton"];
  Ref<ui::Button> noButton = scene["noButton"];
  std::vector<Side> sides = scene["sides"];  // the hero, and who wears the piece
  Ref<ui::Text> tooltipMessageText = scene["tooltipMessageText"];
};

Step AllUnitChangeEquipmentView::OnViewDidLoad(ViewLoadEvent event) {
  const auto context = event.GetContext<Context>();
  sides[0].Show(*context->cardInfo, context->equipmentsInfo);
  sides[1].Show(*context->otherCardInfo, context->otherEquipmentsInfo);
  tooltipMessageText->text = WhatForbids(*context);
  // Reads the message back, so the line above has to run first.
  yesButton->SetInteractable(tooltipMessageText->text.empty());
  // The lambda holds its own shared pointer to the context, which it still needs after RemoveSelf.
  yesButton->OnPress(this, [this, context] {
    RemoveSelf();
    context->closeWindow();
  });
  noButton->OnPress(this, [this] { RemoveSelf(); });
  co_return;
}

const platform::Screen<AllUnitChangeEquipmentView> screen("AllUnitChangeEquipmentView");

}  // namespace

}  // namespace Korvath
