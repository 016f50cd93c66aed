/*
 * Declares the icons for equipment and runes, with a common base for those that can be pressed.
 * GearIcon keeps the frame, the button and the number its owner gave it, while the derived icons
 * keep the record they show and the callbacks that concern it. A press goes from GearIcon through
 * HasClick to Click, and the pointer's arrival is handled by the derived icon, its leaving by the
 * base.
 */
#pragma once
#include "platform/ui/button.h"
#include "platform/ui/text.h"
#include "records/equipments.h"
#include "records/skill.h"
#include "widgets/buttons/buttons.h"
#include "widgets/shown/keyed_icons.h"

namespace Korvath {

// The level of a piece of equipment, by its number.
struct EquipmentLevelIcon : SwitchableImage {};

// Shows the level where there is one.
class EquipmentIcon : public Component {
 public:
  void Setup(const Shared<Models::Equipments>& equipment);

 private:
  Ref<EquipmentLevelIcon> levelIcon = scene["levelIcon"];
};

// What the pictures of equipment and runes have in common: they are pressed and pointed at, and their owner
// knows them by a number.
class GearIcon : public Component, public ui::PointerEnterHandler, public ui::PointerExitHandler {
 public:
  // The icon itself never reads the number; it is there for the owner to tell icons apart, and
  // stays 0 until set.
  void SetupIndex(i32 number) { index = number; }
  i32 GetIndex() const { return index; }
  const Ref<MouseOverArea>& GetMouseOverArea() const { return mouseOverArea; }
  void SetActiveSelectFrame(bool active) { selectFrame->SetActive(active); }
  bool CheckActiveFrame() const { return selectFrame->IsActive(); }
  // Holds one callback, so setting another replaces the first. The same goes for the click and
  // mouse-over callbacks of the derived icons.
  void SetEventMouseOut(Callback<void()> callback) { eventMouseOut = std::move(callback); }

  void OnCreated() override;
  void OnPointerExit(ui::PointerEvent&) override { eventMouseOut(); }

 protected:
  // The callbacks differ in what they take, so they live in the derived icons and the base can
  // only ask for them. Click is called right after HasClick has said yes, and need not check
  // again.
  virtual bool HasClick() const = 0;
  virtual void Click() = 0;

  Ref<ui::Image> iconImage = scene["iconImage"];

 private:
  Ref<Object> selectFrame = scene["selectFrame"];
  Ref<ui::Button> iconButton = scene["iconButton"];
  Ref<MouseOverArea> mouseOverArea = scene["mouseOverArea"];
  i32 index = 0;
  Callback<void()> eventMouseOut;
};

// Hands the equipment itself to the click callback, as it was at the last Setup, and the whole
// icon to the mouse-over callback, from which the owner can get both the record and the number.
class AllUnitEquipmentsIcon : public GearIcon {
 public:
  void Setup(const Shared<Models::Equipments>& equipment);
  const Shared<Models::Equipments>& GetEquipmentsInfo() const { return equipmentsInfo; }
  void SetEventClick(Callback<void(Shared<Models::Equipments>)> callback) {
    eventClick = std::move(callback);
  }
  void SetEventMouseOver(Callback<void(Ref<AllUnitEquipmentsIcon>)> callback) {
    eventMouseOver = std::move(callback);
  }

  void OnPointerEnter(ui::PointerEvent&) override { eventMouseOver(this); }

 private:
  bool HasClick() const override { return static_cast<bool>(eventClick); }
  void Click() override { eventClick(equipmentsInfo); }

  Ref<EquipmentLevelIcon> levelIcon = scene["levelIcon"];
  Shared<Models::Equipments> equipmentsInfo;
  Callback<void(Shared<Models::Equipments>)> eventClick;
  Callback<void(Ref<AllUnitEquipmentsIcon>)> eventMouseOver;
};

// Unlike the equipment's, its click callback gets nothing, so the owner has to know by other means
// which rune was pressed.
class AllUnitRuneIcon : public GearIcon {
 public:
  void Setup(const Shared<Models::Rune>& rune);
  const Shared<Models::Rune>& GetRuneInfo() const { return runeInfo; }
  void SetActiveFrame(bool active) { SetActiveSelectFrame(active); }
  void SetEventClick(Callback<void()> callback) { eventClick = std::move(callback); }
  void SetEventMouseOver(Callback<void(Ref<AllUnitRuneIcon>)> callback) {
    eventMouseOver = std::move(callback);
  }

  void OnPointerEnter(ui::PointerEvent&) override { eventMouseOver(this); }

 private:
  bool HasClick() const override { return static_cast<bool>(eventClick); }
  void Click() override { eventClick(); }

  Shared<Models::Rune> runeInfo;
  Callback<void()> eventClick;
  Callback<void(Ref<AllUnitRuneIcon>)> eventMouseOver;
};

// The name of the rune under the pointer. Where it stands is up to its owner.
class AllUnitRuneTooltip : public Component {
 public:
  void Setup(const Models::Rune& rune) { nameText->text = rune.runeName; }

 private:
  Ref<ui::Text> nameText = scene["nameText"];
};

}  // namespace Korvath
