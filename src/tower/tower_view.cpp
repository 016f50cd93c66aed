/*
 * Shows how far the player has come and leads on to the fight, the shop and the popups. Loading
 * wires the buttons, waits for the server's information, picks the current floor and fills the
 * window; info and nowFloor, set there, feed the later steps. A missing monster in info means that
 * the whole tower is done, and gauge, title and buttons follow from that. Afterwards the
 * first-visit welcome or a reset notice may run, unless the tutorial is in charge. The floor list
 * must run from the lowest floor up, since it is indexed by floor number.
 */
#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "contexts/home.h"
#include "contexts/tower.h"
#include "net/commands/battle_tower.h"
#include "platform/objects/easing.h"
#include "platform/objects/scenes.h"
#include "platform/objects/tween.h"
#include "platform/text.h"
#include "platform/ui/canvas.h"
#include "services/sound_service.h"
#include "services/tutorial_service.h"
#include "services/user_service.h"
#include "stage/modal_service.h"
#include "stage/view_service.h"
#include "tower/tower_widgets.h"
#include "widgets/buttons/home_button_sub.h"
#include "widgets/lists/scroll_pager.h"

namespace Korvath {

namespace {

// Before the castle: where the player stands in it, who waits on the next floor, and what is to be had there.
class BattleTowerView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override;
  void OnViewDidAdd(ViewLoadEvent event) override;

 private:
  // One entry of the castle list, with one place for the number of the current floor and another
  // for the rest.
  class Floor : public Component {
   public:
    void SetInfo(const Models::BattleTowerInfo& info, bool isMax);

   private:
    std::array<Ref<Object>, 3> storeys = scene["storeys"];  // by status
    Ref<ui::Text> hierarchyText = scene["hierarchyText"];
    Ref<Object> now = scene["now"];
    Ref<ui::Text> nowText = scene["nowText"];
    Ref<ui::Image> nowImage = scene["nowImage"];
    Ref<Object> maxImage = scene["maxImage"];
  };

  class EnemyButton : public Component {
   public:
    void Setup(const Models::MonstorCard& enemy);

   private:
    Ref<ui::Image> charaImage = scene["charaImage"];
    Ref<Object> leaderImage = scene["leaderImage"];
    Ref<ui::Text> lvText = scene["lvText"];
    Ref<ExpGuage> expGuage = scene["expGuage"];
  };

  void SetWindow();
  void ShowTime();
  void ShowFloors();
  void ShowEnemies();
  void ShowPrizes(const Models::BattleTowerInfo& floor);
  void TellOfReset();
  Step Welcome();
  void Enter();
  void OpenShop();

  Ref<HomeButtonSub> homeButton = scene["homeButton"];
  Ref<ui::Button> backButton = scene["backButton"];
  Ref<ui::Button> helpButton = scene["helpButton"];
  Ref<ui::Button> rankingButton = scene["rankingButton"];
  Ref<ui::Button> shopButton = scene["shopButton"];
  Ref<ui::Text> pointText = scene["pointText"];
  Ref<ui::Text> dayText = scene["dayText"];
  Ref<ui::Text> hourText = scene["hourText"];
  Ref<BattleTowerGuage> towerGuage = scene["towerGuage"];
  Ref<ScrollPager> hierarchies = scene["hierarchies"];
  Template<Floor> hierarchyPrefab = scene["hierarchyPrefab"];
  Ref<ui::Text> windowTitle = scene["windowTitle"];
  Ref<Object> completeImage = scene["completeImage"];
  std::array<Ref<Object>, 6> enemyObjects = scene["enemyObjects"];
  Template<EnemyButton> enemyButton = scene["enemyButton"];
  Template<Object> emptyPlace = scene["emptyPlace"];
  Ref<ui::Text> addAbilityText = scene["addAbilityText"];
  Ref<Object> prizes = scene["prizes"];
  std::array<Ref<BattleTowerItemIcon>, 4> items = scene["items"];
  Ref<BattleTowerItemIcon> specialItem = scene["specialItem"];
  Ref<Object> campaignBadgeNormal = scene["campaignBadgeNormal"];
  Ref<Object> campaignBadgeSpecial = scene["campaignBadgeSpecial"];
  Ref<ui::Button> detailButton = scene["detailButton"];
  Ref<ui::Button> startButton = scene["startButton"];
  Ref<ui::CanvasGroup> opening = scene["opening"];  // covers all at the first visit
  Ref<Object> openingPicture = scene["openingPicture"];

  Shared<Models::BattleTowerTop> info;
  // Starts as an empty record so that it can be read even when no floor has the current status;
  // ShowFloors takes an id above 0 as the sign of a real one.
  Shared<Models::BattleTowerInfo> nowFloor = New<Models::BattleTowerInfo>();
};

Step BattleTowerView::OnViewDidLoad(ViewLoadEvent) {
  const auto goHome = [] { ChangeView<HomeViewContext>(); };
  homeButton->Setup();
  homeButton->onClickEvent.Add(this, goHome);
  backButton->OnPress(this, goHome);
  helpButton->OnPress(this, [] { AddModalView<BattleTowerDescriptionPopUpContext>(); });
  rankingButton->OnPress(this, [] { AddModalView<BattleTowerRankingPopUpContext>(); });
  shopButton->OnPress(this, [this] { OpenShop(); });
  startButton->OnPress(this, [this] { Enter(); });
  detailButton->OnPress(this, [this] {
    const auto enemies = std::make_shared<BattleTowerEnemyPopUpContext>();
    enemies->info = info;
    ViewService::Instance()->AddModalView(enemies);
    TutorialService::Instance()->OnCheckPoint();
  });
  // Hidden before the wait below, so that it doesn't cover the screen while the request runs;
  // Welcome shows it again when needed.
  opening->object.SetActive(false);
  info = New<Models::BattleTowerTop>(
      co_await Ask(Commands::BattleTower::GetInformation(), "久遠城情報の取得に失敗しました"));
  const auto now = std::ranges::find_if(info->towerList, [](const auto& floor) {
    return floor->status == Models::BattleTowerInfo::Constants::StatusNow;
  });
  if (now != info->towerList.end()) nowFloor = *now;
  SetWindow();
  if (TutorialService::Instance()->already()) co_return;  // the guide tells of the castle
  if (info->isInitialAccess) {
    // Started rather than awaited, so that loading finishes while the welcome still plays.
    StartStep(Welcome());
  } else {
    TellOfReset();
  }
}

void BattleTowerView::OnViewDidAdd(ViewLoadEvent) {
  ModalService::Instance()->CloseLoadingTips();
  SoundService::Instance()->Play(BgmKeys::ScenarioTower);
}

void BattleTowerView::SetWindow() {
  pointText->text = std::to_string(info->amuletsCount);
  ShowTime();
  ShowFloors();
  ShowEnemies();
}

// A begun hour counts as a whole one.
void BattleTowerView::ShowTime() {
  // resetRestTime counts seconds and is held at 0 or above. With 90001 s there are 25 full hours,
  // so the day shows 1, and the hour is 25 % 24 = 1 plus one for the begun hour, shown as 02.
  constexpr i64 kHour = 3600, kDay = 24;
  const i64 rest = std::max<i64>(info->resetRestTime, 0), hours = rest / kHour;
  dayText->text = std::to_string(hours / kDay);
  hourText->text = platform::Format("{0:D2}", static_cast<int>(hours % kDay + (rest % kHour > 0)));
}

// --- The castle, its top first.

void BattleTowerView::Floor::SetInfo(const Models::BattleTowerInfo& info, bool isMax) {
  const bool isNow = info.status == Models::BattleTowerInfo::Constants::StatusNow;
  for (int status = 0; status < std::ssize(storeys); ++status)
    storeys[status]->SetActive(status == info.status);
  maxImage->SetActive(isMax);
  now->SetActive(isNow);
  // The current floor shows its number in nowText, so the ordinary label is hidden together with
  // its parent.
  hierarchyText->object.Parent()->SetActive(!isNow);
  hierarchyText->text = nowText->text = platform::Format("{0}階", info.towerNumber);
  // Only the current floor shows the player's card; returning here spares the other entries the
  // loading of the icon.
  if (!isNow) return;
  const Models::UserStatus& user = *UserService::Instance()->status;
  nowImage->sprite = AssetBundleService::LoadAsset<Sprite>(
      ImageHelper::GetCardIconSPath(user.mainCardId, user.mainCardRarity, user.mainCardColorType));
}

void BattleTowerView::ShowFloors() {
  const int floors = static_cast<int>(info->towerList.size());
  // Without a monster nothing is left to climb, and the gauge stands full.
  towerGuage->SetUp(info->monster ? nowFloor->towerNumber : floors, floors);
  hierarchies->AllChildDestroy();
  int index = 0;
  // Walked backwards to put the top first. With 30 floors, the entry at 11 becomes child 29 - 11 =
  // 18, and if it is the current floor, that is the index to scroll to.
  for (int at = floors - 1; at >= 0; --at) {
    const Models::BattleTowerInfo& floor = *info->towerList[at];
    const Ref<Floor> entry = hierarchyPrefab.Create();
    entry->SetInfo(floor, floor.towerNumber == info->towerNumberRecord);
    hierarchies->SetChild(entry->object);
    if (floor.battleTowerId == nowFloor->battleTowerId) index = floors - 1 - at;
  }
  if (nowFloor->battleTowerId > 0) hierarchies->SetIndex(index);
}

// --- The next floor.

void BattleTowerView::EnemyButton::Setup(const Models::MonstorCard& enemy) {
  charaImage->sprite = AssetBundleService::LoadAsset<Sprite>(
      ImageHelper::GetCardIconSPath(enemy.iconId, enemy.rarity, enemy.colorType));
  leaderImage->SetActive(enemy.leader);
  lvText->text = platform::Format("Lv.{0}", enemy.level);
  expGuage->SetExpInfo(enemy.hp, enemy.maxHp);
}

void BattleTowerView::ShowEnemies() {
  const bool isAllDone = !info->monster;
  // With the tower done there is no monster to name a floor, so the title shows the number of
  // floors instead.
  const i64 floors = std::ssize(info->towerList), number = isAllDone ? floors : info->monster->towerNumber;
  windowTitle->text = platform::Format("{0}階", number);
  completeImage->SetActive(isAllDone);
  startButton->SetInteractable(!isAllDone);
  detailButton->SetInteractable(!isAllDone);
  // Hidden first, since ShowPrizes shows it again only when the floor is found in the list.
  prizes->SetActive(false);
  addAbilityText->object.Parent()->SetActive(!isAllDone);
  if (isAllDone) return;
  addAbilityText->text = info->monster->specialEffectDescription;
  for (const auto& enemy : info->monster->monsterList) {
    // The slot indexes the array directly, so one outside the six places is passed over.
    if (enemy->slot < 0 || enemy->slot >= std::ssize(enemyObjects)) continue;
    enemyButton.Create(enemyObjects[enemy->slot])->Setup(*enemy);
  }
  // Comes after the enemies, because a place counts as empty when nothing has been created under
  // it. Nothing clears the places here, so a second filling would add to the first.
  for (const Ref<Object>& place : enemyObjects) {
    if (place->ChildCount() == 0) emptyPlace.Create(place.Get());
  }
  // Floor numbers start at 1 and the list at 0: floor 12 is entry 11. The check keeps a number
  // beyond the list from reading past its end.
  if (number >= 1 && number <= floors) ShowPrizes(*info->towerList[number - 1]);
}

void BattleTowerView::ShowPrizes(const Models::BattleTowerInfo& floor) {
  using Kind = Models::Prize::Constants;
  prizes->SetActive(true);
  for (const Ref<BattleTowerItemIcon>& item : items) item->object.SetActive(false);
  specialItem->object.SetActive(false);
  std::size_t normal = 0;
  bool hasSpecial = false;
  for (const auto& prize : floor.prizeList) {
    const bool isNormal = prize->prizeType == Kind::PrizeTypeNormal;
    hasSpecial = hasSpecial || prize->prizeType == Kind::PrizeTypeSpecial;
    // Passes over a fifth normal prize and any type but the two. Of 5 normal and 1 special prize,
    // the first four fill items and the special one its own cell; a second special prize would
    // overwrite the first.
    if ((isNormal && normal >= items.size()) || (!isNormal && prize->prizeType != Kind::PrizeTypeSpecial))
      continue;
    const Ref<BattleTowerItemIcon>& cell = isNormal ? items[normal++] : specialItem;
    cell->object.SetActive(true);
    cell->Setup(*prize);
  }
  // The campaign is marked once per group, so the cells are set up without a badge of their own; a
  // group without prizes gets no mark.
  campaignBadgeNormal->SetActive(floor.prizeCampaignFlg == 1 && normal > 0);
  campaignBadgeSpecial->SetActive(floor.prizeCampaignFlg == 1 && hasSpecial);
}

// --- Ways on.

void BattleTowerView::Enter() {
  // Generic, because the two contexts are distinct types that share these three fields.
  const auto go = [this](const auto& context) {
    context->battleTowerId = nowFloor->battleTowerId;
    context->towerNumber = nowFloor->towerNumber;
    context->deckBackgroundId = nowFloor->deckBackgroundId;
    ViewService::Instance()->ChangeView(context);
  };
  if (info->crewConfirmed != 0) {
    go(std::make_shared<BattleTowerFormationViewContext>());
  } else {
    go(std::make_shared<BattleTowerSelectCardViewContext>());
  }
}

void BattleTowerView::OpenShop() {
  const auto shop = std::make_shared<BattleTowerShopViewContext>();
  shop->amuletsCount = info->amuletsCount;
  // The shop reports its last count on closing. info takes it too, because the next opening of the
  // shop starts from there.
  shop->OnCloseEvent = {this, [this](i64 amulets) {
                          info->UpdateAmuletsCount(amulets);
                          pointText->text = std::to_string(amulets);
                        }};
  ViewService::Instance()->AddModalView(shop);
}

// The week's reset also resets the day.
void BattleTowerView::TellOfReset() {
  if (info->weeklyResetFlag == 1) {
    const auto week = std::make_shared<BattleTowerWeeklyResetPopUpContext>();
    week->resultInfo = info->lastResult;
    week->resetAt = info->resetAt;
    // Only the weekly notice leads on: its OK takes the same way as the start button.
    week->okClick = {this, [this] { Enter(); }};
    ViewService::Instance()->AddModalView(week);
  } else if (info->dailyResetFlag == 1) {
    const auto day = std::make_shared<BattleTowerDailyResetPopUpContext>();
    day->resetAt = info->resetAt;
    ViewService::Instance()->AddModalView(day);
  }
}

// The first visit begins with a look at the castle; until it has been explained, nothing can be pressed.
Step BattleTowerView::Welcome() {
  constexpr float kLook = 3;
  opening->object.SetActive(true);
  // The tween runs beside this step, so the wait of the same length is what lets it finish.
  platform::tween::ScaleXY(*openingPicture, 1, kLook).From({1.6f, 1.6f}).Ease(platform::ease::CubicOut);
  co_await Seconds(kLook);
  // Without a shade: the castle stays in sight.
  const std::shared_ptr<ViewContext> words[] = {std::make_shared<BattleTowerDescriptionPopUpContext>(),
                                                std::make_shared<BattleTowerNoticePopupContext>()};
  for (const std::shared_ptr<ViewContext>& told : words) {
    ViewService::Instance()->AddView(told);
    // Holds the second popup back until the first is closed. The condition has its own copy of
    // told, which keeps the context alive for each test.
    co_await Until([told] { return !ViewService::Instance()->IsOpen(*told); });
  }
  constexpr float kFade = 0.5f;
  platform::tween::Value(this, 1, 0, kFade, [this](float alpha) { opening->alpha = alpha; });
  // Waits out the fade; switching the cover off at once would cut it short.
  co_await Seconds(kFade);
  opening->object.SetActive(false);
}

const platform::Screen<BattleTowerView> screen("BattleTowerView");

}  // namespace

}  // namespace Korvath
