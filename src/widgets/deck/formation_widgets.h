#pragma once
#include "widgets/deck/deck_widgets.h"
#include "widgets/pointer/hover.h"

namespace Korvath {

// A hero of the editor's list. Those who cannot be placed say why.
class FormationCard : public CardIconBase {
 public:
  Callback<void(Shared<Models::Card>)> eventMouseOver;  // nothing when the pointer leaves

  // With the deck that is shown, and whether the first one would be left without a leader.
  void SetButtonAvailablity(i32 shownDeck, bool leavesNoLeader);

  void OnHover(bool isOver) override;

 protected:
  bool ShowsState() const override { return false; }

 private:
  Ref<Object> cannotSelectFilter = scene["cannotSelectFilter"];
  Ref<ui::Text> cannotSelectReason = scene["cannotSelectReason"];
};

// A place of the deck.
class FormationDeckCard : public Component, public HoverHandler {
 public:
  Event<> eventClick;
  Event<bool> eventMouseOver;  // false: it has left

  void SetSelected(bool isSelected);
  void SetFull(bool isFull);                                     // nobody can come here now
  void ShowJobTint(const Shared<Models::Card>& hero, i64 slot);  // shines when the picked hero's job fits

  void OnCreated() override;
  void OnUpdate() override;
  void OnHover(bool isOver) override { eventMouseOver(isOver); }

 private:
  Ref<ui::Image> tintFrame = scene["tintFrame"];
  Ref<ui::Button> button = scene["button"];
  platform::SpritePtr normalFrame = scene["normalFrame"];
  platform::SpritePtr selectedFrame = scene["selectedFrame"];
  bool isTint = false;
  float delta = 0;
};

// A hero's values, to compare.
class FormationCharInfoPopup : public Component {
 public:
  void Show(const Shared<Models::Card>& underPointer) {  // nothing: it has left
    object.SetActive(underPointer != nullptr);
    if (underPointer) Setup(underPointer);
  }
  void Setup(const Shared<Models::Card>& hero);  // nothing: an empty place

 private:
  Ref<TribeIcon> tribeIcon = scene["tribeIcon"];
  Ref<JobMark> jobIcon = scene["jobIcon"];
  Ref<ui::Text> charNameText = scene["charNameText"];
  // Level, soul, life, attack, magic attack, critical, defence, magic defence, evasion.
  std::array<Ref<ui::Text>, 9> values = scene["values"];
};

}  // namespace Korvath
