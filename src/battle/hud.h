#pragma once
#include "battle/indicators.h"
#include "contexts/battle.h"
#include "platform/ui/button.h"
#include "platform/ui/canvas.h"
#include "platform/ui/slider.h"
#include "platform/ui/toggle.h"
#include "records/battle_unit.h"
#include "records/quest_shared.h"
#include "widgets/figures/lwf_player.h"

namespace Korvath::Battle {

// Treasure boxes of one kind that the sortie has brought.
class BoxIcon : public Component {
 public:
  void Initialize(int count);
  void Dim();  // one that brought nothing
  void AddCount() { StartStep(CountUp()); }

 private:
  void UpdateView();
  Step CountUp();

  Ref<ui::Image> icon = scene["icon"];
  Ref<ui::Text> valueText = scene["valueText"];
  int count = 0;
};

// How one fighter fares.
class UnitStatusPanel : public Component {
 public:
  void Reset(bool isBattleTower);
  void UpdateState(const Models::Unit& unit);

 private:
  Ref<ui::Image> image = scene["image"];
  Ref<ui::Slider> slider = scene["slider"];
  Ref<ui::Text> soulText = scene["soulText"];
  Ref<StatesIndicator> stateIndicator = scene["stateIndicator"];
  Ref<ui::Image> attributeIconImage = scene["attributeIconImage"];
  bool useSoul = true;
};

// The status of all fighters of one side. Pressed, the row shows the state of the battle.
class UnitStatusPanels : public Component {
 public:
  Ref<ui::Button> button = scene.Optional("button");

  void Reset(bool isBattleTower);
  Ref<UnitStatusPanel> GetPanel(const Models::Unit& unit) const;  // none outside the formation

 private:
  std::vector<Ref<UnitStatusPanel>> panels = scene["panels"];
};

// How much power there is for special skills.
class PowerGauge : public Component {
 public:
  void SetVitality(int vitality);

  void OnCreated() override { lwfplayer->Load(); }

 protected:
  Ref<UILWFPlayer> lwfplayer = scene["lwfplayer"];

 private:
  Ref<ui::Text> valueText = scene["valueText"];
  std::string currentLabel;
};

// Opens the special skills.
class BattleSkillButton : public PowerGauge {
 public:
  Event<> ClickEvent;

  bool Interactable() const { return button->IsInteractable(); }
  void SetInteractable(bool on);

  void OnCreated() override;

 private:
  Ref<ui::Button> button = scene["button"];
};

// What stands over the field.
class BattleUI : public Component {
 public:
  using Tab = BattleSituationViewContext::ToggleType;

  Event<> ClickGiveupButtonEvent, ClickSkillButtonEvent;

  void Initialize(const Models::QuestShared& shared);
  void SetupBattleSituation();

  void Show();
  void Hide();
  void SetInteractable(bool on) { group->interactable = on; }
  bool IsFastforward() const { return Clock::TimeScale() == 2; }
  void SetFastforward(bool on);

  void EnableSkillButton(bool on);
  void EnableBattleSituationButton(bool on);
  void EnableGiveupButton(bool on) { giveupButton->SetInteractable(on); }

  void SetBattleGroup(int number);
  void SetVitality(int vitality);
  void AddBox(int rarity) { GetBox(rarity)->AddCount(); }

  Ref<UnitStatusPanel> GetPanel(const Models::Unit& unit) const;
  void Reset();

  void OpenBattleSituationView(Tab tab);
  void OpenRecoveryVitalView(Tab back);  // where the player goes on without paying

 private:
  Ref<BoxIcon> GetBox(int rarity) const;

  Ref<UnitStatusPanels> allyPanels = scene["allyPanels"];
  Ref<UnitStatusPanels> enemyPanels = scene["enemyPanels"];
  std::array<Ref<ui::Image>, 3> battleGroup = scene["battleGroup"];  // hundreds, tens, ones
  Ref<ui::Text> questTitle = scene["questTitle"];
  std::array<Ref<BoxIcon>, 4> boxIcons = scene["boxIcons"];  // by rarity
  Ref<BattleSkillButton> skillButton = scene["skillButton"];
  Ref<ui::Button> giveupButton = scene["giveupButton"];
  Ref<ui::Toggle> fastforwardButton = scene["fastforwardButton"];
  Ref<ui::CanvasGroup> group = scene.Neighbour();
  bool isShown = false;  // or on its way there
  bool isBattleTower = false;
  bool isSituationAwaited = false;
};

}  // namespace Korvath::Battle
