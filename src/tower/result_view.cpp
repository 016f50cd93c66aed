/*
 * Shows the outcome of a won floor and leads on to the next. Loading reads the result into info,
 * which the other methods then draw on for the floor number, prizes and crew. If floors were
 * skipped with prizes, a modal view shows these first, and the countdown waits until it closes.
 * OnUpdate then runs the clock down and starts GoOn, which the next button can do sooner.
 * isOnChange is shared by both buttons and the countdown, so that the first to act decides.
 */
#include <cmath>

#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "contexts/tower.h"
#include "net/commands/battle_tower.h"
#include "platform/objects/easing.h"
#include "platform/objects/scenes.h"
#include "platform/objects/tween.h"
#include "platform/text.h"
#include "services/sound_service.h"
#include "stage/view_service.h"
#include "tower/tower_widgets.h"

namespace Korvath {

namespace {

// A floor is won: who stands there, what it gave, and on to the next one, which begins by itself.
class BattleTowerResultView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override;
  void OnUpdate() override;

 private:
  // In seconds, as it is both the starting text and the time OnUpdate takes the frame times from.
  static constexpr float kCountDown = 10;

  class Hero : public Component {
   public:
    void Setup(const Shared<Models::Card>& hero);

   private:
    Ref<ui::Image> cardFrame = scene["cardFrame"];
    Ref<JobMark> jobIcon = scene["jobIcon"];
    Ref<RaceIcon> raceIcon = scene["raceIcon"];
    Ref<GenerationIcon> generationIcon = scene["generationIcon"];
    Ref<Object> leaderIcon = scene["leaderIcon"];
    Ref<Object> deadImage = scene["deadImage"];
    Ref<ui::Text> levelText = scene["levelText"];
    Ref<ExpGuage> hpGuage = scene["hpGuage"];
  };

  void ShowNumber();
  void ShowPrizes();
  void BeginCountDown();
  Step GoOn();

  Ref<SwitchableImage> backgroundImage = scene["backgroundImage"];
  Ref<BattleTowerGuage> towerGuage = scene["towerGuage"];
  Ref<BattleTowerResultNumber> number = scene["number"];
  Ref<Object> sign = scene["sign"];
  Ref<Object> signOfAll = scene["signOfAll"];
  Ref<ui::Text> roundCountText = scene["roundCountText"];
  Ref<ui::Text> recordText = scene["recordText"];
  Ref<Object> cardGrid = scene["cardGrid"];
  Template<Hero> cardIcon = scene["cardIcon"];
  std::array<Ref<BattleTowerItemIcon>, 5> itemBases = scene["itemBases"];
  Ref<BattleTowerItemIcon> specialItemBase = scene["specialItemBase"];
  Ref<Object> campaignBadgeNormal = scene["campaignBadgeNormal"];
  Ref<Object> campaignBadgeSpecial = scene["campaignBadgeSpecial"];
  Ref<Object> countDownFrame = scene["countDownFrame"];
  Ref<ui::Text> fallenText = scene["fallenText"];  // why the way on is closed
  Ref<ui::Text> timeText = scene["timeText"];
  Ref<ui::Button> nextButton = scene["nextButton"];
  Ref<ui::Button> topButton = scene["topButton"];

  Shared<Models::BattleTowerResultInfo> info;
  // isOnChange marks that a way out has been chosen, isCountDown that the clock may run. They are
  // separate because the clock starts late and must stand still once the view is being left.
  bool isOnChange = false, isCountDown = false;
  float autoChangeMin = kCountDown;
};

Step BattleTowerResultView::OnViewDidLoad(ViewLoadEvent event) {
  constexpr i64 kIsProud = 10110003;
  // Comes first, since everything below reads info.
  info = New<Models::BattleTowerResultInfo>(
      event.GetContext<BattleTowerResultViewContext>()->resultInfo.Dictionary());
  nextButton->OnPress(this, [this] { StartStep(GoOn()); });
  topButton->OnPress(this, [this] {
    // exchange returns the old value, so only the first press gets through, and none after GoOn
    // has begun.
    if (!std::exchange(isOnChange, true)) ChangeView<BattleTowerViewContext>();
  });
  backgroundImage->ChangeTexture(info->deckBackgroundId);
  nextButton->SetInteractable(info->isNext == 1);
  towerGuage->SetUp(info->towerNumber, info->maxTowerNumber);
  roundCountText->text = platform::Format("全{0}刻", info->totalRoundCount);
  recordText->text = platform::Format("{0}階", info->towerNumberRecord);
  ShowNumber();
  ShowPrizes();
  // Zero means no leader was found, and then no voice is played. Should several cards be marked,
  // the last one speaks.
  i64 leader = 0;
  for (const auto& hero : info->cardList) {
    cardIcon.Create(cardGrid)->Setup(hero);
    if (hero->leader) leader = hero->cardId;
  }
  if (leader != 0) SoundService::Instance()->LoadAndPlay_Voice(leader, kIsProud);

  // On the top floor the text stays hidden even if somebody fell, as there is no higher floor to
  // be kept from.
  fallenText->object.SetActive(info->isDeadCard != 0 && info->towerNumber < info->maxTowerNumber);
  // The same condition as in BeginCountDown; change both together, or a frame would show with a
  // clock that never runs.
  countDownFrame->SetActive(info->isDeadCard == 0 && info->isNext == 1);
  timeText->text = platform::Format("{0}秒", static_cast<int>(kCountDown));
  if (info->skipPrizes.empty()) {
    BeginCountDown();
    co_return;
  }
  const auto skipped = std::make_shared<BattleTowerSkipPrizePopupContext>();
  skipped->prizeList = info->skipPrizes;
  skipped->towerNum = info->towerNumber - 1;
  skipped->prizeCampaignFlg = info->prizeCampaignFlg;
  // This callback is what starts the clock when prizes were skipped; without it the view would
  // wait for a press.
  skipped->closeWindow = {this, [this] { BeginCountDown(); }};
  ViewService::Instance()->AddModalView(skipped);
}

void BattleTowerResultView::Hero::Setup(const Shared<Models::Card>& hero) {
  // No hit points left means fallen: the frame and the job icon turn grey and the dead image
  // shows. The frame's material is never set back, which suits an icon made anew for each card.
  const bool isDown = hero->hp <= 0;
  cardFrame->sprite = AssetBundleService::LoadAsset<Sprite>(
      ImageHelper::GetCardIconLPath(hero->cardId, hero->rarity, hero->colorType));
  if (isDown) cardFrame->material = platform::Material::Named("grey");
  jobIcon->Show(*hero);
  jobIcon->SetGrayScale(isDown);
  raceIcon->ChangeTexture(std::to_string(hero->tribe));
  generationIcon->object.SetActive(hero->generation == 2 || hero->generation == 3);
  generationIcon->ChangeTexture(hero->generation);
  leaderIcon->SetActive(hero->leader);
  deadImage->SetActive(isDown);
  levelText->text = platform::Format("Lv.{0}", hero->level);
  hpGuage->SetExpInfo(hero->hp, hero->maxHp);
}

void BattleTowerResultView::ShowNumber() {
  number->Setup(info->towerNumber);
  const bool isTop = info->towerNumber == info->maxTowerNumber;
  sign->SetActive(!isTop);
  signOfAll->SetActive(isTop);
  // The sign that fits shrinks from 2.4 times its size to its normal one, quickly at first and
  // slower towards the end.
  platform::tween::ScaleXY(isTop ? *signOfAll : *sign, 1, 0.35f)
      .From({2.4f, 2.4f})
      .Ease(platform::ease::CubicOut);
}

// The first special one is the one that counts.
void BattleTowerResultView::ShowPrizes() {
  using Kind = Models::Prize::Constants;
  // Counts the normal places filled so far. With three normal prizes, places 0 to 2 are filled and
  // the last loop hides 3 and 4; a sixth normal prize finds no place and is left out.
  std::size_t normal = 0;
  bool hasSpecial = false;
  for (const auto& prize : info->prizeList) {
    if (prize->prizeType == Kind::PrizeTypeNormal && normal < itemBases.size()) {
      itemBases[normal++]->Setup(*prize);
    } else if (prize->prizeType == Kind::PrizeTypeSpecial && !std::exchange(hasSpecial, true)) {
      specialItemBase->Setup(*prize);
    }
  }
  // The badges must be set before the loop below, which moves normal on to the end and would make
  // it look as if there had been normal prizes.
  campaignBadgeNormal->SetActive(info->prizeCampaignFlg == 1 && normal > 0);
  campaignBadgeSpecial->SetActive(info->prizeCampaignFlg == 1 && hasSpecial);
  for (; normal < itemBases.size(); ++normal) itemBases[normal]->object.SetActive(false);
  specialItemBase->object.SetActive(hasSpecial);
}

// --- On.

// Nobody is sent on who has lost somebody.
void BattleTowerResultView::BeginCountDown() {
  // Called at once or when the skipped prizes are closed, so reading them costs no time from the
  // countdown.
  isCountDown = info->isDeadCard == 0 && info->isNext == 1;
}

void BattleTowerResultView::OnUpdate() {
  if (!isCountDown || isOnChange) return;
  autoChangeMin -= platform::Clock::FrameTime();
  // Rounded up, so 9.2 reads "10秒" and 0.3 reads "1秒"; the lower bound keeps a last long frame
  // from showing a negative number.
  timeText->text = platform::Format("{0}秒", static_cast<int>(std::ceil(std::max(autoChangeMin, 0.0f))));
  if (autoChangeMin <= 0) StartStep(GoOn());
}

Step BattleTowerResultView::GoOn() {
  // Button and countdown both end up here, and only the first caller passes, so the next floor is
  // entered once.
  if (std::exchange(isOnChange, true)) co_return;
  const JsonDictionary floor =
      co_await AskTower(Commands::BattleTower::Enter(info->nextBattleTowerId), "討伐開始に失敗しました");
  if (!floor.IsNothing()) GoToFloor(floor, info->nextBattleTowerId);
}

const platform::Screen<BattleTowerResultView> screen("BattleTowerResultView");

}  // namespace

}  // namespace Korvath
