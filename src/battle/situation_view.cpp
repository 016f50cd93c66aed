#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "battle/engine.h"
#include "battle/special_skills.h"
#include "platform/objects/object_builder.h"
#include "platform/objects/scenes.h"
#include "platform/objects/tween.h"
#include "platform/ui/scroll_rect.h"
#include "services/tutorial_service.h"
#include "stage/view_service.h"
#include "widgets/buttons/buttons.h"
#include "widgets/lists/flick_handler.h"
#include "widgets/quest/target_rows.h"
#include "widgets/shown/keyed_icons.h"

// What the player sees while the battle waits.
namespace Korvath::Battle {

namespace {

namespace tween = platform::tween;
// --- Both sides.

// One fighter. The whole card is the button for its states.
class BattleSituationCard : public Component {
 public:
  void Initialize(const Shared<Models::Unit>& unit);

 private:
  void SetStateIcons(const Models::Unit& unit);
  void Blink();

  Ref<ui::Image> cardIcon = scene["cardIcon"];
  Ref<Object> leaderIcon = scene["leaderIcon"];
  Ref<ui::Text> cardName = scene["cardName"];
  Ref<ui::Text> soul = scene["soul"];
  Ref<ui::Text> level = scene["level"];
  Ref<AttributeIcon> attributeIcon = scene["attributeIcon"];
  Ref<StatesIndicator> stateContainer = scene["stateContainer"];
  Ref<StatesIndicator> stateContainer2 = scene["stateContainer2"];
  Ref<ExpGuage> hpGuage = scene["hpGuage"];
  Ref<ui::Button> detailButton = scene.Neighbour();
};

void BattleSituationCard::Initialize(const Shared<Models::Unit>& unit) {
  detailButton->OnPress(this, [unit] {
    const auto context = std::make_shared<BattleSituationConditionDetailViewContext>();
    context->unit = unit;
    ViewService::Instance()->AddModalView(context);
  });
  cardIcon->sprite = AssetBundleService::LoadAsset<Sprite>(
      ImageHelper::GetCardIconSPath(unit->cardId, unit->rarity, unit->colorType));
  if (unit->isStun()) cardIcon->material = platform::Material::Named("grey");
  leaderIcon->SetActive(unit->leader);
  cardName->text = unit->cardName;
  hpGuage->SetExpInfo(unit->nowLife, unit->maxLife);
  // The castle takes life, not souls.
  soul->object.SetActive(unit->side == "right" && !BattleEngine::Instance()->shared->IsBattleTower());
  soul->text = platform::Format("魂 {0}/{1}", unit->nowSoul, unit->maxSoul);
  level->object.SetActive(unit->level != 0);
  level->text = platform::Format("Lv.{0}", unit->level);
  attributeIcon->object.SetActive(static_cast<bool>(attributeIcon->GetTexture(unit->attackAttributeKey)));
  attributeIcon->ChangeTexture(unit->attackAttributeKey);
  SetStateIcons(*unit);
}

// More than a row can hold show by turns.
void BattleSituationCard::SetStateIcons(const Models::Unit& unit) {
  constexpr std::size_t kRow = 10;
  stateContainer->SetStates(unit.buffs, unit.debuffs, unit.badStates);
  std::vector<Ref<ui::Image>>& icons = stateContainer->icons;
  if (icons.size() <= kRow) return;
  while (icons.size() > kRow) {
    icons.back()->object.SetParent(&stateContainer2->object);
    icons.back()->color.a = 0;
    stateContainer2->icons.push_back(icons.back());
    icons.pop_back();
  }
  Blink();
}

void BattleSituationCard::Blink() {
  constexpr float kStay = 2, kChange = 1;
  const auto turn = [](const StatesIndicator& row, bool shown) {
    for (const Ref<ui::Image>& icon : row.icons) tween::Alpha(*icon, shown ? 1 : 0, kChange).Delay(kStay);
  };
  turn(*stateContainer, false);
  turn(*stateContainer2, true);
  platform::After(this, kStay + kChange, [this, turn] {
    turn(*stateContainer, true);
    turn(*stateContainer2, false);
    platform::After(this, kStay + kChange, [this] { Blink(); });
  });
}

class BattleSituation : public Component {
 public:
  void Initialize() {
    SetUp("right");
    SetUp("left");
  }

 private:
  // Cards stand as the fighters do: both front rows meet in the middle.
  void SetUp(std::string_view side) {
    constexpr i64 kRows = 3, kColumns = 2;
    const bool isOwn = side == "right";
    for (i64 place = 0; place < kRows * kColumns; ++place) {
      const i64 row = place / kColumns, column = place % kColumns;
      const i64 slot = isOwn ? kRows - 1 - row + kRows * column : row + kRows * (kColumns - 1 - column);
      const Ref<BattleUnit> unit = BattleEngine::Instance()->unitManager.Get(side, slot);
      const Ref<Object>& grid = isOwn ? allyGrid : enemyGrid;
      if (unit) {
        (isOwn ? cardPrefab : enemyPrefab).Create(grid)->Initialize(unit->model);
      } else {
        emptyPrefab.Create(grid.Get());
      }
    }
  }

  Ref<Object> enemyGrid = scene["enemyGrid"];
  Ref<Object> allyGrid = scene["allyGrid"];
  Template<BattleSituationCard> cardPrefab = scene["cardPrefab"];
  Template<BattleSituationCard> enemyPrefab = scene["enemyPrefab"];
  Template<Object> emptyPrefab = scene["emptyPrefab"];
};

// --- What can be reached in this stage.

class BattleSituationTargetWindow : public Component {
 public:
  void Initialize();

 private:
  std::array<Ref<TargetModel>, 6> targets = scene["targets"];
  std::array<Ref<AchievementModel>, 3> achievements = scene["achievements"];
  Ref<Object> blindBar = scene["blindBar"];  // over what is not earned yet
};

void BattleSituationTargetWindow::Initialize() {
  constexpr std::array kParts = {0.16f, 0.17f, 0.17f, 0.17f, 0.17f, 0.16f};
  const Models::QuestShared& shared = *BattleEngine::Instance()->shared;
  std::size_t reached = 0, at = 0;
  for (const JsonObject& target : shared.questTarget) {
    if (at == targets.size()) break;
    const Ref<TargetModel>& row = targets[at++];
    if (!target.IsDictionary()) continue;
    const auto record = New<Models::QuestStage::Target>(target.Dictionary());
    row->setup(record);
    row->WhiteningText();
    if (record->IsAchieved()) ++reached;
  }
  for (; at < targets.size(); ++at) targets[at]->object.SetActive(false);

  const auto prizes = List<Models::QuestStage::RankPrize>::Of();
  for (const JsonObject& prize : shared.rankPrize) {
    if (prize.IsDictionary()) prizes->push_back(New<Models::QuestStage::RankPrize>(prize.Dictionary()));
  }
  std::ranges::stable_sort(*prizes, std::greater(), [](const auto& prize) { return prize->rankId; });
  for (std::size_t i = 0; i < achievements.size(); ++i) {
    achievements[i]->object.SetActive(i < prizes->size());
    if (i >= prizes->size()) continue;
    const auto& prize = (*prizes)[i];
    achievements[i]->setup(prize, static_cast<int>(reached) >= prize->point);
  }

  float open = 1;
  for (std::size_t i = 0; i < reached; ++i) open -= kParts[i];
  const platform::Vec3 scale = blindBar->Scale();
  blindBar->SetScale({std::max(open, 0.0f), scale.y, scale.z});
}

const platform::Part<BattleSituationCard> card;
const platform::Part<BattleSituation> situation;
const platform::Part<BattleSituationTargetWindow> targetWindow;

// --- The window with its three tabs.

class BattleSituationView : public ViewBase {
 public:
  using Context = BattleSituationViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override;
  void OnUpdate() override;

 private:
  void ShowTab(int tab);
  void LockTabs();
  void Leave(const Callback<void()>& callback) {
    RemoveSelf();
    callback();
  }

  Ref<ui::Button> attributeInfoButton = scene["attributeInfoButton"];
  Ref<TabRow> tabs = scene["tabs"];
  Ref<Object> contentParent = scene["contentParent"];
  Template<SpecialSkillList> skills = scene["skills"];
  Template<BattleSituation> sides = scene["sides"];
  Template<BattleSituationTargetWindow> targets = scene["targets"];
  Ref<ui::Button> closeButton = scene["closeButton"];
  std::shared_ptr<Context> context;
};

Step BattleSituationView::OnViewDidLoad(ViewLoadEvent event) {
  context = event.GetContext<Context>();
  tabs->onChange.Add(this, [this](int tab) { ShowTab(tab); });
  tabs->Choose(static_cast<int>(context->openingToggleType));
  ShowTab(tabs->Chosen());
  attributeInfoButton->OnPress(this, [] { AddModalView<BattleSituationAttributeInfoViewContext>(); });
  closeButton->OnPress(this, [this] { Leave(context->OnCancel); });
  co_return;
}

// The last blows still land behind the window, and bring power.
void BattleSituationView::OnUpdate() {
  const int power = BattleEngine::Instance()->Vitality();
  if (!context || power <= context->Vital) return;
  context->Vital = power;
  if (tabs->Chosen() == static_cast<int>(Context::ToggleType::SpecialSkill)) ShowTab(tabs->Chosen());
}

// The row opens all others whenever one is chosen.
void BattleSituationView::LockTabs() {
  using Tab = Context::ToggleType;
  const Ref<BattleEngine> engine = BattleEngine::Instance();
  const auto lock = [this](Tab tab) {
    tabs->Tabs()[static_cast<int>(tab)]->Get<ui::Button>()->SetInteractable(false);
  };
  if (engine->isSpecialSkillUsed || engine->shared->IsBattleTower()) lock(Tab::SpecialSkill);
  if (engine->shared->IsBattleTower()) lock(Tab::QuestTarget);
}

// Built anew each time it is chosen.
void BattleSituationView::ShowTab(int tab) {
  LockTabs();
  contentParent->DestroyChildren();
  switch (static_cast<Context::ToggleType>(tab)) {
    case Context::ToggleType::BattleSituation:
      return sides.Create(contentParent)->Initialize();
    case Context::ToggleType::QuestTarget:
      return targets.Create(contentParent)->Initialize();
    case Context::ToggleType::SpecialSkill:
      break;
  }
  skills.Create(contentParent)
      ->Initialize(*context,
                   {this,
                    [this](i64 slot) {
                      RemoveSelf();
                      context->OnInvoke(slot);
                      BattleEngine::Instance()->OnCheckPoint();
                    }},
                   {this, [this] { Leave(context->OnRecovery); }});
}

const platform::Screen<BattleSituationView> view("BattleSituationView");

// --- All states of one fighter, in words.

class BattleSituationDetailIcon : public Component {
 public:
  void Initialize(std::string_view kind, const Models::BattleSituationBuffDetail& detail) {
    iconImage->sprite =
        AssetBundleService::LoadAsset<Sprite>(ImageHelper::GetBattleSituationStateIcon(kind, detail.type));
    description->text = detail.description;
    periodCount->text =
        platform::Format("残り{0}{1}", detail.periodCount, detail.periodType == "round" ? "刻" : "戦");
  }

 private:
  Ref<ui::Image> iconImage = scene["iconImage"];
  Ref<ui::Text> description = scene["description"];
  Ref<ui::Text> periodCount = scene["periodCount"];
};

const platform::Part<BattleSituationDetailIcon> detailIcon;

class BattleSituationConditionDetailView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const Models::Unit& unit = *event.GetContext<BattleSituationConditionDetailViewContext>()->unit;
    Show("buff", unit.buffDetails);
    Show("debuff", unit.debuffDetails);
    Show("state", unit.badStateDetails);
    noneText->SetActive(detailContainer->content->ChildCount() == 0);
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    co_await AssetBundleService::LoadAssetBundleAsync("Icons");
  }

 private:
  void Show(std::string_view kind, const Models::Unit::Details& details) {
    for (const auto& detail : details)
      detailPrefab.Create(detailContainer->content)->Initialize(kind, *detail);
  }

  Ref<ui::ScrollRect> detailContainer = scene["detailContainer"];
  Template<BattleSituationDetailIcon> detailPrefab = scene["detailPrefab"];
  Ref<Object> noneText = scene["noneText"];
  Ref<ui::Button> closeButton = scene["closeButton"];
};

const platform::Screen<BattleSituationConditionDetailView> details("BattleSituationConditionDetailView");

// --- Which attribute is strong against which.

class BattleSituationAttributeInfoView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent) override {
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    leftPager->OnPress(this, [this] { Turn(-1); });
    rightPager->OnPress(this, [this] { Turn(1); });
    flickHandler->SetTurn({this, [this](int pages) { Turn(pages); }});
    Turn(0);
    co_return;
  }

 private:
  void Turn(int pages) {
    const int last = static_cast<int>(attributeInfoImage->GetListSize());
    pageIndex = std::clamp(pageIndex + pages, 1, std::max(last, 1));
    leftPager->object.SetActive(pageIndex > 1);
    rightPager->object.SetActive(pageIndex < last);
    attributeInfoImage->ChangeTexture(pageIndex);
  }

  Ref<ui::Button> closeButton = scene["closeButton"];
  Ref<FlickHandler> flickHandler = scene["flickHandler"];
  Ref<SwitchableImage> attributeInfoImage = scene["attributeInfoImage"];
  Ref<ui::Button> leftPager = scene["leftPager"];
  Ref<ui::Button> rightPager = scene["rightPager"];
  int pageIndex = 1;
};

const platform::Screen<BattleSituationAttributeInfoView> book("BattleSituationAttributeInfoView");

}  // namespace

}  // namespace Korvath::Battle
