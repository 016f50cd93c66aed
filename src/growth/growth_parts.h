#pragma once
#include "contexts/growth.h"
#include "widgets/growth/growth_widgets.h"
#include "widgets/ui_character.h"

namespace Korvath {

// The box knows the hero as he is now.
void Replace(const Shared<Models::CardBoxAll>& box, const Shared<Models::Card>& card);

// An item that growing costs: its picture, how many are needed, how many there are. Its name comes up under
// the pointer.
class NeededItem : public Component, public ui::PointerEnterHandler, public ui::PointerExitHandler {
 public:
  void Setup(i64 iconId, const std::string& name, i64 needed, i64 held);

  void OnCreated() override { nameText->object.SetActive(false); }
  void OnPointerEnter(ui::PointerEvent&) override { nameText->object.SetActive(true); }
  void OnPointerExit(ui::PointerEvent&) override { nameText->object.SetActive(false); }

 private:
  Ref<ui::Image> iconImage = scene["iconImage"];
  Ref<ui::Text> needText = scene["needText"];
  Ref<ui::Text> haveText = scene["haveText"];
  Ref<ui::Text> nameText = scene["nameText"];
};

// The seven abilities as they will be, each with its change below.
class AbilityTable : public Component {
 public:
  void Setup(const Models::Card& later, const Models::ParameterDiff& diff);

 private:
  std::array<Ref<ui::Text>, 7> before = scene["before"];
  std::array<Ref<ui::Text>, 7> after = scene["after"];
  std::array<Ref<ui::Text>, 7> gains = scene["gains"];
};

// A hero who has grown, on his stage. The way leads back to his own screen.
class GrowthResult : public ViewBase {
 protected:
  void Show(const GrownContext& context, const Models::ParameterDiff& diff);

  Ref<UICharacter> uiCharacter = scene["uiCharacter"];
  Ref<GrownHeroPanel> panel = scene["panel"];
  Ref<ui::Button> closeButton = scene["closeButton"];
};

}  // namespace Korvath
