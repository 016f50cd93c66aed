/*
 * Puts three windows for one hero behind a row of tabs: skills, equipment and runes. The context
 * is shared with all three, and Show prepares the window of the chosen tab before it switches
 * visibility. Closing hands the context's current list and hero to closeWindow, so the opener
 * learns the outcome from there.
 */
#include "platform/objects/scenes.h"
#include "records/card.h"
#include "roster/equipment_window.h"
#include "roster/rune_window.h"
#include "roster/skill_window.h"

namespace Korvath {

namespace {

// Skills, equipment and runes of one hero.
class AllUnitChangeView : public ViewBase {
 public:
  using Context = AllUnitChangeViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  Step Show(int tab);

  Ref<SwitchableImage> backgroundImage = scene["backgroundImage"];
  Ref<ui::Text> nameText = scene["nameText"];
  Ref<TabRow> toggleButtons = scene["toggleButtons"];
  Ref<AllUnitSkillWindow> skillWindow = scene["skillWindow"];
  Ref<AllUnitEquipmentWindow> equipmentWindow = scene["equipmentWindow"];
  Ref<AllUnitRuneWindow> runeWindow = scene["runeWindow"];
  Ref<ui::Button> closeButton = scene["closeButton"];

  std::shared_ptr<Context> context;
};

Step AllUnitChangeView::OnViewDidLoad(ViewLoadEvent event) {
  context = event.GetContext<Context>();
  backgroundImage->ChangeTexture(context->bgKey);
  nameText->text = context->selectCard->cardName;
  closeButton->OnPress(this, [this] {
    RemoveSelf();
    // Both values are read at the press, not at load, so replacements made in the shared context
    // meanwhile are what the opener gets.
    context->closeWindow(context->cardAll, context->selectCard);
  });
  toggleButtons->onChange.Add(this, [this](int tab) { StartStep(Show(tab)); });
  const int first = static_cast<int>(context->viewState);
  toggleButtons->Choose(first);
  // Awaited, so loading ends only after the first window has been prepared.
  co_await Show(first);
}

Step AllUnitChangeView::Show(int tab) {
  using ViewState = Context::ViewState;
  const auto shown = static_cast<ViewState>(tab);
  if (shown == ViewState::Skill) skillWindow->Initialized(context);
  // Only this window is awaited, and the player can choose another tab during the wait.
  if (shown == ViewState::Equipment) co_await equipmentWindow->Initialized(context);
  if (shown == ViewState::Rune) runeWindow->Initialized(context);
  // If Equipment is still loading when Rune is chosen, Rune appears at once; the late Equipment
  // call then finds a different chosen tab and leaves the visible window alone.
  if (toggleButtons->Chosen() != tab) co_return;  // another tab was faster
  skillWindow->object.SetActive(shown == ViewState::Skill);
  equipmentWindow->object.SetActive(shown == ViewState::Equipment);
  runeWindow->object.SetActive(shown == ViewState::Rune);
}

const platform::Screen<AllUnitChangeView> screen("AllUnitChangeView"), skills("AllUnitSkillView"),
    equipment("AllUnitEquipmentView"), runes("AllUnitRuneView");

}  // namespace

}  // namespace Korvath
