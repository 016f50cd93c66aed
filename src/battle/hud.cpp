#include "battle/hud.h"

#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "battle/engine.h"
#include "battle/ui_effects.h"
#include "contexts/shop.h"
#include "net/commands/quests.h"
#include "platform/objects/object_builder.h"
#include "platform/objects/tween.h"
#include "services/rpc_service.h"
#include "services/save_data_service.h"
#include "stage/view_service.h"

namespace Korvath::Battle {

namespace {

namespace tween = platform::tween;
constexpr int kPriceOfPower = 200, kFullPower = 100;
constexpr float kFade = 0.5f;

const platform::Part<BoxIcon> box;
const platform::Part<UnitStatusPanel> panel;
const platform::Part<UnitStatusPanels> panels;
const platform::Part<PowerGauge> gauge;
const platform::Part<BattleSkillButton> skillButton;
const platform::Part<BattleUI> hud;

}  // namespace

// --- Boxes.

void BoxIcon::Initialize(int count) {
  this->count = count;
  UpdateView();
}

void BoxIcon::UpdateView() {
  valueText->text = count < 99 ? platform::Format("×{0:D2}", count) : "×99+";
}

void BoxIcon::Dim() {
  constexpr platform::Color kAsleep{0.45f, 0.45f, 0.62f, 1};
  icon->color = valueText->color = kAsleep;
}

Step BoxIcon::CountUp() {
  constexpr float kOnItsWay = 0.5f;
  co_await Seconds(kOnItsWay);
  const Ref<ScreenEffect> effect = UIEffectSpawner::Instance()->SpawnEffect(
      "item_box/item_box", "box_get_effect", "normal", &icon->object);
  effect->object.SetPosition({});
  co_await Seconds(kOnItsWay);
  ++count;
  UpdateView();
  effect->object.Destroy();
}

// --- Fighters.

// A place without a fighter takes no room.
void UnitStatusPanel::Reset(bool isBattleTower) {
  object.SetActive(false);
  stateIndicator->ResetStates({}, {}, {});
  soulText->object.SetActive(false);
  if (isBattleTower) useSoul = false;
}

void UnitStatusPanel::UpdateState(const Models::Unit& unit) {
  constexpr std::array kAttributes = {"fire", "water", "wind", "thunder", "earth", "holy", "dark"};
  object.SetActive(true);
  slider->SetValue(static_cast<float>(unit.nowLife) / static_cast<float>(std::max<i64>(unit.maxLife, 1)));
  soulText->object.SetActive(useSoul && !unit.isLeft());
  soulText->text = platform::Format("魂 {0:D2}/{1:D2}", unit.nowSoul, unit.maxSoul);
  stateIndicator->ResetStates(unit.buffs, unit.debuffs, unit.badStates);
  image->sprite = AssetBundleService::LoadAsset<Sprite>(
      ImageHelper::GetCardIconSPath(unit.cardId, unit.rarity, unit.colorType));
  image->material = unit.isStun() ? platform::Material::Named("grey") : nullptr;
  const auto* attribute = std::ranges::find(kAttributes, unit.attackAttributeKey);
  attributeIconImage->object.SetActive(attribute != kAttributes.end());
  if (attribute == kAttributes.end()) return;
  const auto number = static_cast<i32>(attribute - kAttributes.begin()) + 1;
  attributeIconImage->sprite =
      AssetBundleService::LoadAsset<Sprite>(ImageHelper::GetAttributeIconPath(number));
}

void UnitStatusPanels::Reset(bool isBattleTower) {
  for (const Ref<UnitStatusPanel>& panel : panels) panel->Reset(isBattleTower);
}

Ref<UnitStatusPanel> UnitStatusPanels::GetPanel(const Models::Unit& unit) const {
  const bool isThere = unit.slot >= 0 && unit.slot < static_cast<i64>(panels.size());
  return isThere ? panels[unit.slot] : nullptr;
}

// --- Special skills.

void BattleSkillButton::OnCreated() {
  PowerGauge::OnCreated();
  SetInteractable(false);
  button->OnPress(this, [this] {
    BattleEngine::Instance()->battleUI->EnableBattleSituationButton(false);
    SetInteractable(false);
    ClickEvent();
  });
}

void BattleSkillButton::SetInteractable(bool on) {
  const float light = on ? 1 : 0.5f;
  button->SetInteractable(on);
  lwfplayer->player->color = {light, light, light, 1};
}

void PowerGauge::SetVitality(int vitality) {
  const char* label = vitality <= 0    ? "gauge_min"
                      : vitality <= 50 ? "gauge_50"
                      : vitality < 100 ? "gauge_99"
                                       : "gauge_max";
  if (label != currentLabel) {
    currentLabel = label;
    lwfplayer->GotoAndPlay(label);
  }
  valueText->text = vitality > 0 ? std::to_string(std::min(vitality, kFullPower)) : "";
}

// --- All of it.

void BattleUI::Initialize(const Models::QuestShared& shared) {
  SetFastforward(SaveDataService::Instance()->GetValue(SaveDataKeys::BattleFastforward).As<bool>());
  giveupButton->OnPress(this, [this] { ClickGiveupButtonEvent(); });
  fastforwardButton->OnChange(this, [this](bool on) { SetFastforward(on); });
  isBattleTower = shared.IsBattleTower();
  if (isBattleTower) return;
  questTitle->text = shared.QuestTitle;
  SetBattleGroup(shared.BattleGroup);
  for (int rarity = 1; rarity <= static_cast<int>(boxIcons.size()); ++rarity) {
    const auto boxes = shared.Boxes.find(rarity);
    GetBox(rarity)->Initialize(boxes == shared.Boxes.end() ? 0 : boxes->second);
  }
  skillButton->ClickEvent.Add(this, [this] { ClickSkillButtonEvent(); });
  SetupBattleSituation();
}

void BattleUI::SetupBattleSituation() {
  for (const Ref<UnitStatusPanels>& row : {allyPanels, enemyPanels}) {
    if (!row->button) continue;
    row->button->OnPress(this, [this] {
      EnableSkillButton(false);
      EnableBattleSituationButton(false);
      if (std::exchange(isSituationAwaited, true)) return;
      BattleEngine::Instance()->commandManager.Pause({this, [this] {
                                                        isSituationAwaited = false;
                                                        OpenBattleSituationView(Tab::BattleSituation);
                                                      }});
    });
  }
  EnableBattleSituationButton(false);
}

void BattleUI::Show() {
  if (!std::exchange(isShown, true)) tween::Alpha(object, 1, kFade);
}

void BattleUI::Hide() {
  isShown = false;
  tween::Alpha(object, 0, kFade);
}

void BattleUI::SetFastforward(bool on) {
  Clock::SetTimeScale(on ? 2 : 1);
  fastforwardButton->SetOnSilently(on);
}

void BattleUI::EnableSkillButton(bool on) {
  // The tower offers no special skills.
  if (skillButton) skillButton->SetInteractable(on && !isBattleTower);
}

void BattleUI::EnableBattleSituationButton(bool on) {
  for (const Ref<UnitStatusPanels>& row : {allyPanels, enemyPanels}) {
    if (row->button) row->button->SetInteractable(on);
  }
}

void BattleUI::SetBattleGroup(int number) {
  constexpr const char* kDigit = "BattleImages/Images/Raw/font/title_number{0:D2}.png";
  const std::string digits = std::to_string(std::max(number, 0));
  for (std::size_t place = 0; place < battleGroup.size(); ++place) {
    const std::size_t fromEnd = battleGroup.size() - place;
    const bool isShown = fromEnd <= digits.size();
    battleGroup[place]->object.SetActive(isShown);
    if (!isShown) continue;
    const int digit = digits[digits.size() - fromEnd] - '0';
    battleGroup[place]->sprite = AssetBundleService::LoadAsset<Sprite>(platform::Format(kDigit, digit));
  }
}

void BattleUI::SetVitality(int vitality) {
  if (skillButton) skillButton->SetVitality(vitality);
}

Ref<BoxIcon> BattleUI::GetBox(int rarity) const {
  return boxIcons[rarity >= 2 && rarity <= 4 ? rarity - 1 : 0];
}

Ref<UnitStatusPanel> BattleUI::GetPanel(const Models::Unit& unit) const {
  return (unit.isLeft() ? enemyPanels : allyPanels)->GetPanel(unit);
}

void BattleUI::Reset() {
  allyPanels->Reset(isBattleTower);
  enemyPanels->Reset(isBattleTower);
}

// --- Looking at the battle while it waits.

void BattleUI::OpenBattleSituationView(Tab tab) {
  const Ref<BattleEngine> engine = BattleEngine::Instance();
  const auto context = std::make_shared<BattleSituationViewContext>();
  context->openingToggleType = tab;
  context->Vital = engine->Vitality();
  context->SpecialSkills = engine->shared->SpecialSkills();
  context->OnInvoke = {engine.Get(), [engine](i64 slot) { engine->InvokeSpecialSkill(slot); }};
  context->OnRecovery = {this, [this, tab] { OpenRecoveryVitalView(tab); }};
  context->OnCancel = {this, [this, engine] {
                         EnableSkillButton(!engine->isSpecialSkillUsed);
                         EnableBattleSituationButton(true);
                         engine->commandManager.Resume();
                       }};
  ViewService::Instance()->AddModalView(context);
}

void BattleUI::OpenRecoveryVitalView(Tab back) {
  const Ref<BattleEngine> engine = BattleEngine::Instance();
  const auto offer = std::make_shared<BattleRecoveryVitalViewContext>();
  offer->Need = kPriceOfPower;
  offer->OnDecide = {this, [this, engine] {
                       RpcService::Instance()->Call(
                           Commands::Quest::RecoverVitality(engine->commandManager.CurrentTurnIndex()),
                           {this, [this, engine](const JsonObject& skills) {
                              engine->SetVitality(kFullPower);
                              engine->shared->SetSpecialSkills(skills.Dictionary());
                              OpenBattleSituationView(Tab::SpecialSkill);
                            }});
                     }};
  offer->OnCancel = {this, [this, back] { OpenBattleSituationView(back); }};
  offer->OnBuy = {this, [this, back] {
                    const auto shop = std::make_shared<MagicViewContext>();
                    shop->onCloseEvent.Add(this, [this, back] { OpenRecoveryVitalView(back); });
                    ViewService::Instance()->AddModalView(shop);
                  }};
  ViewService::Instance()->AddModalView(offer);
}

}  // namespace Korvath::Battle
