#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "contexts/results.h"
#include "platform/objects/object_builder.h"
#include "platform/objects/scenes.h"
#include "platform/objects/tween.h"
#include "platform/ui/slider.h"
#include "records/quest_shared.h"
#include "results/place_on_map.h"
#include "services/sound_service.h"
#include "stage/view_service.h"
#include "widgets/buttons/buttons.h"
#include "widgets/lists/scroll_pager.h"
#include "widgets/pointer/tooltip_shower.h"
#include "widgets/shown/keyed_icons.h"

namespace Korvath {

namespace {

using Finish = Models::QuestFinish;

constexpr i64 kReachedNow = 1, kReachedBefore = 2;
constexpr float kNextFrame = 0.01f;

// The flower that a teacher draws. It comes once.
class ReachedMark : public Component {
 public:
  void OnCreated() override { object.SetActive(false); }
  void Show() { object.SetActive(true); }
  void Stamp() {
    if (object.IsActive()) return;
    Show();
    platform::tween::ScaleXY(object, 1, 0.15f).From({2.4f, 2.4f});
  }
};

class QuestResultTargetFrame : public Component {
 public:
  void Setup(const Finish::Target& target) {
    targetText->text = target.targetDescription;
    glow->SetActive(target.targetClear == kReachedNow);
    if (target.targetClear == kReachedBefore) mark->Show();
  }
  const Ref<ReachedMark>& Mark() const { return mark; }

 private:
  Ref<Object> glow = scene["glow"];
  Ref<ui::Text> targetText = scene["targetText"];
  Ref<ReachedMark> mark = scene["mark"];
};

class QuestResultPrizeItemIcon : public Component {
 public:
  // Gives what it is, in words.
  std::string Setup(const Finish::RankPrize& prize);
  const Ref<ReachedMark>& Mark() const { return mark; }

 private:
  std::string Show(platform::SpritePtr picture, i64 quantity, const std::string& name);

  Ref<ui::Image> itemImage = scene["itemImage"];
  Ref<ui::Text> itemNumText = scene["itemNumText"];
  Ref<ReachedMark> mark = scene["mark"];
  platform::SpritePtr moneySprite = scene["moneySprite"];
  platform::SpritePtr battleCoinSprite = scene["battleCoinSprite"];
  platform::SpritePtr magicSprite = scene["magicSprite"];
};

std::string QuestResultPrizeItemIcon::Show(platform::SpritePtr picture, i64 quantity,
                                           const std::string& name) {
  itemImage->sprite = std::move(picture);
  itemNumText->text = quantity > 0 ? std::to_string(quantity) : "";
  return name;
}

std::string QuestResultPrizeItemIcon::Setup(const Finish::RankPrize& prize) {
  using Constants = Finish::RankPrize::Constants;
  const auto load = [](const std::string& path) { return AssetBundleService::LoadAsset<Sprite>(path); };
  const auto counted = [](const char* name, i64 amount) { return name + ("×" + std::to_string(amount)); };
  switch (prize.prizeType) {
    case Constants::PrizeTypeMoney:
      return Show(moneySprite, prize.money, counted("界貨", prize.money));
    case Constants::PrizeTypeBattleCoin:
      return Show(battleCoinSprite, prize.battleCoin, counted("戦貨", prize.battleCoin));
    case Constants::PrizeTypeMagic:
      return Show(magicSprite, prize.magic, counted("御統珠", prize.magic));
    case Constants::PrizeTypeItem:
      return Show(load(ImageHelper::GetItemIconPath(prize.iconId)), prize.quantity, prize.itemName);
    case Constants::PrizeTypeEquipments:
      return Show(load(ImageHelper::GetEquipmentIconPath(prize.iconId)), prize.quantity, prize.itemName);
    case Constants::PrizeTypeCard:
      return Show(load(ImageHelper::GetCardIconSPath(prize.cardId, prize.rarity, prize.colorType)), 0,
                  prize.cardName);
    case Constants::PrizeTypeRecipe:
      return Show(load(ImageHelper::GetEquipmentIconPath(prize.recipeId)), 0, prize.recipeName);
    default:
      return {};
  }
}

// A treasure box, and what is in it.
class QuestResultBoxesItemIcon : public Component {
 public:
  void Setup(const Shared<Finish::Drop>& drop);
  bool PlayAnimation();  // a step of it; true when that was the last
  void Open();

 private:
  enum class Step { Grow, Shrink, Settle, Over };

  Ref<Object> treasureObject = scene["treasureObject"];
  Ref<SwitchableImage> treasure = scene["treasure"];
  Ref<Object> content = scene["content"];
  Ref<ui::Image> itemImage = scene["itemImage"];
  Ref<ui::Text> quentityText = scene["quentityText"];
  platform::SpritePtr normalSprite = scene["normalSprite"];
  platform::SpritePtr rareSprite = scene["rareSprite"];
  Shared<Finish::Drop> drop;
  Step step = Step::Grow;
};

void QuestResultBoxesItemIcon::Setup(const Shared<Finish::Drop>& drop) {
  constexpr std::array kBoxes = {"", "blonze", "silver", "gold", "black"};
  this->drop = drop;
  content->SetActive(false);
  if (drop->rarity >= 0 && drop->rarity < static_cast<i64>(kBoxes.size()))
    treasure->ChangeTexture(kBoxes[drop->rarity]);
}

bool QuestResultBoxesItemIcon::PlayAnimation() {
  constexpr float kStep = 0.05f, kLargest = 1.2f, kSmallest = 0.8f;
  const auto scale = [this](float by) {
    const float now = treasureObject->Scale().x + by;
    treasureObject->SetScale({now, now, 1});
  };
  switch (step) {
    case Step::Grow:
      if (treasureObject->Scale().x < kLargest) {
        scale(kStep);
      } else {
        step = Step::Shrink;
      }
      return false;
    case Step::Shrink:
      if (treasureObject->Scale().x > kSmallest) {
        scale(-kStep);
      } else {
        Open();
        step = Step::Settle;
      }
      return false;
    case Step::Settle:
      step = Step::Over;
      return true;
    case Step::Over:
      break;
  }
  return false;
}

void QuestResultBoxesItemIcon::Open() {
  constexpr i64 kMost = 999, kRare = 3;
  treasureObject->SetActive(false);
  content->SetActive(true);
  if (drop->itemId != 0) {
    itemImage->sprite = AssetBundleService::LoadAsset<Sprite>(ImageHelper::GetItemIconPath(drop->itemIconId));
  } else if (drop->recipeId != 0) {
    itemImage->sprite = drop->rarity < kRare ? normalSprite : rareSprite;
  }
  const std::string quantity =
      drop->quantity > kMost ? std::to_string(kMost) + "+" : std::to_string(drop->quantity);
  quentityText->text = drop->quantity < 2 ? "" : "<color=" + drop->colorCode + ">×" + quantity + "</color>";
}

// How many bets were placed on something: none, one or two.
class QuestResultBetIconSet : public Component {
 public:
  void SetNum(i64 num) {
    for (std::size_t i = 0; i < marks.size(); ++i) marks[i]->sprite = static_cast<i64>(i) < num ? on : off;
  }

 private:
  std::array<Ref<ui::Image>, 2> marks = scene["marks"];
  platform::SpritePtr on = scene["on"], off = scene["off"];
};

const platform::Part<ReachedMark> reachedMark;
const platform::Part<QuestResultTargetFrame> targetFrame;
const platform::Part<QuestResultPrizeItemIcon> prizeIcon;
const platform::Part<QuestResultBoxesItemIcon> boxIcon;
const platform::Part<QuestResultBetIconSet> betIcons;

}  // namespace

// What a quest has brought. It is told in order: targets, the rank that they give, its prizes, the boxes.
class QuestResultView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override;
  void OnViewDidAdd(ViewLoadEvent) override { SoundService::Instance()->Play(BgmKeys::QuestResult); }
  void OnViewDidChange() override { scenes = StartStep(PlayScenes()); }

 private:
  static constexpr i64 kTargets = 6;
  static constexpr float kTargetWidth = 87;  // of the gauge

  void ShowGains();
  void ShowTargets();
  void ShowPrizes();
  void ShowDrops();
  void Explain(const Object& thing, const std::string& words);

  Step PlayScenes();
  Step OpenBoxes();
  void EndAnimation();
  void GoOn();

  Ref<ui::Text> titleText = scene["titleText"];
  Ref<ui::Button> nextButton = scene["nextButton"];
  Ref<ui::Text> userExpText = scene["userExpText"];
  Ref<ui::Text> cardExpText = scene["cardExpText"];
  Ref<ui::Text> moneyText = scene["moneyText"];
  Ref<Object> battleMoneyRoot = scene["battleMoneyRoot"];
  Ref<ui::Text> battleMoneyText = scene["battleMoneyText"];
  Ref<QuestResultBetIconSet> moneyBetCountIcon = scene["moneyBetCountIcon"];
  Ref<QuestResultBetIconSet> expBetCountIcon = scene["expBetCountIcon"];
  Ref<QuestResultBetIconSet> boxBetCountIcon = scene["boxBetCountIcon"];
  Ref<Object> achievementList = scene["achievementList"];
  Ref<Object> informationText = scene["informationText"];  // there was nothing to reach
  Ref<Object> targetList = scene["targetList"];
  Template<QuestResultTargetFrame> targetFramePrefab = scene["targetFramePrefab"];
  Ref<ui::Slider> rankGuage = scene["rankGuage"];
  std::array<Ref<Object>, 3> ranks = scene["ranks"];  // plum, bamboo and pine
  std::array<Ref<ui::Image>, 6> bars = scene["bars"];
  std::vector<platform::SpritePtr> barSprites = scene["barSprites"];
  std::array<Ref<QuestResultPrizeItemIcon>, 3> prizeIcons = scene["prizeIcons"];
  Ref<ScrollPager> dropListPager = scene["dropListPager"];
  Template<QuestResultBoxesItemIcon> dropItemIconPrefab = scene["dropItemIconPrefab"];
  Ref<ui::Text> tooltip = scene["tooltip"];

  Shared<Finish> questFinishInfo;
  Shared<Models::QuestShared> shared;
  i64 before = 0, reached = 0;  // targets
  std::vector<Ref<ReachedMark>> newTargets, newPrizes;
  std::vector<Ref<QuestResultBoxesItemIcon>> boxes;
  StepHandle scenes;
  bool isDone = false;
};

Step QuestResultView::OnViewDidLoad(ViewLoadEvent event) {
  const auto context = event.GetContext<QuestResultViewContext>();
  // The developers' menu opens it with nothing to tell.
  questFinishInfo = New<Finish>(context->resultInfo.IsDictionary() ? context->resultInfo.Dictionary()
                                                                   : JsonDictionary::Of({}));
  shared = context->shared ? context->shared : New<Models::QuestShared>();
  nextButton->OnPress(this, [this] { isDone ? GoOn() : EndAnimation(); });
  RememberNext(*questFinishInfo);
  tooltip->object.SetActive(false);
  titleText->text = questFinishInfo->questName;
  ShowGains();
  ShowTargets();
  ShowPrizes();
  ShowDrops();
  co_return;
}

void QuestResultView::ShowGains() {
  const Finish& gains = *questFinishInfo;
  userExpText->text = std::to_string(gains.userExp);
  const auto show = [this](const Ref<ui::Text>& text, i64 amount, platform::Color color,
                           const std::string& words) {
    text->text = std::to_string(amount);
    text->color = color;
    Explain(text->object, words);
  };
  show(cardExpText, gains.cardExp, gains.cardExpColorCode, gains.cardExpToolTip);
  show(moneyText, gains.money, gains.moneyColorCode, gains.moneyToolTip);
  show(battleMoneyText, gains.battleCoin, gains.battleCoinColorCode, gains.battleCoinToolTip);
  battleMoneyRoot->SetActive(gains.battleCoin != 0);

  const std::pair<Ref<QuestResultBetIconSet>, i64> bets[] = {{moneyBetCountIcon, gains.moneyQuestBetCount},
                                                             {expBetCountIcon, gains.expQuestBetCount},
                                                             {boxBetCountIcon, gains.boxQuestBetCount}};
  for (const auto& [icon, count] : bets) {
    icon->object.SetActive(gains.questType == Finish::Constants::QuestTypeMain);
    icon->SetNum(count);
  }
}

void QuestResultView::ShowTargets() {
  const auto& targets = questFinishInfo->targetList;
  achievementList->SetActive(!targets.empty());
  informationText->SetActive(targets.empty());
  for (const auto& target : targets) {
    const Ref<QuestResultTargetFrame> frame = targetFramePrefab.Create(targetList);
    frame->Setup(*target);
    Explain(frame->object, target->tooltip);
    if (target->targetClear == kReachedNow) newTargets.push_back(frame->Mark());
    if (target->targetClear == kReachedBefore) ++before;
  }
  reached = before + static_cast<i64>(newTargets.size());
  rankGuage->SetValue(static_cast<float>(before) / kTargets);
}

void QuestResultView::ShowPrizes() {
  const auto& prizes = questFinishInfo->rankPrizeList;
  std::ranges::stable_sort(*prizes, std::greater(), [](const auto& prize) { return prize->rankId; });
  std::size_t bar = 0;
  for (std::size_t rank = 0; rank < ranks.size(); ++rank) {
    const bool isThere = rank < prizes.size();
    ranks[rank]->SetActive(isThere);
    prizeIcons[rank]->object.SetActive(isThere);
    if (!isThere) continue;
    const Finish::RankPrize& prize = *prizes[rank];
    for (; bar < bars.size() && static_cast<i64>(bar) < prize.point; ++bar)
      bars[bar]->sprite = barSprites.at(rank);
    ranks[rank]->SetPosition({static_cast<float>(prize.point) * kTargetWidth, ranks[rank]->Position().y});
    Explain(prizeIcons[rank]->object, prizeIcons[rank]->Setup(prize));
    if (before >= prize.point) {
      prizeIcons[rank]->Mark()->Show();
    } else if (reached >= prize.point) {
      newPrizes.push_back(prizeIcons[rank]->Mark());
    }
  }
}

void QuestResultView::ShowDrops() {
  if (!questFinishInfo->dropList) return;
  std::ranges::stable_sort(*questFinishInfo->dropList, {},
                           [](const auto& drop) { return drop->displayIndex; });
  for (const auto& drop : questFinishInfo->dropList) {
    boxes.push_back(dropItemIconPrefab.Create());
    dropListPager->SetChild(boxes.back()->object);
    boxes.back()->Setup(drop);
    Explain(boxes.back()->object, drop->tooltip);
  }
}

// Tells more while the pointer is over something.
void QuestResultView::Explain(const Object& thing, const std::string& words) {
  if (words.empty()) return;
  Object& place = const_cast<Object&>(thing);
  const Ref<MouseOverArea> area = place.GetOrAdd<MouseOverArea>();
  area->SetOnPointEnterDelegate({this, [this, at = Ref<Object>(&place), words] {
                                   tooltip->text = words;
                                   ShowTooltipOver(tooltip->object, *at);
                                 }});
  area->SetOnPointExitDelegate({this, [this] { tooltip->object.SetActive(false); }});
}

// --- Told in order, or at once.

Step QuestResultView::PlayScenes() {
  constexpr i64 kProud = 10100002, kContent = 10100003;
  constexpr float kStamp = 0.2f;
  for (const auto& grown : questFinishInfo->growthCardList) {
    if (!grown->card || !grown->card->leader) continue;
    SoundService::Instance()->LoadAndPlay_Voice(grown->card->cardId, newTargets.empty() ? kContent : kProud);
    break;
  }
  for (const Ref<ReachedMark>& mark : newTargets) {
    mark->Stamp();
    co_await Seconds(kStamp);
  }
  const float end = static_cast<float>(std::min(reached, kTargets)) / kTargets;
  while (rankGuage->Value() < end) {
    rankGuage->SetValue(std::min(rankGuage->Value() + kNextFrame, end));
    co_await Seconds(kNextFrame);
  }
  for (const Ref<ReachedMark>& mark : newPrizes) {
    mark->Stamp();
    co_await Seconds(kStamp);
  }
  co_await OpenBoxes();
  isDone = true;
}

// The first alone, soon two, and more and more of them.
Step QuestResultView::OpenBoxes() {
  std::vector<Ref<QuestResultBoxesItemIcon>> closed = boxes;
  std::size_t opening = 1;
  for (int cycle = 1; !closed.empty(); ++cycle) {
    for (std::size_t i = 0; i < opening && i < closed.size();) {
      if (closed[i]->PlayAnimation()) {
        closed.erase(closed.begin() + static_cast<std::ptrdiff_t>(i));
        --opening;
      } else {
        ++i;
      }
    }
    co_await Seconds(kNextFrame);
    if ((cycle & 10) == 0 && opening < closed.size()) ++opening;
    opening = std::max<std::size_t>(opening, 1);
  }
}

void QuestResultView::EndAnimation() {
  scenes.Stop();
  for (const Ref<ReachedMark>& mark : newTargets) mark->Stamp();
  for (const Ref<ReachedMark>& mark : newPrizes) mark->Stamp();
  rankGuage->SetValue(static_cast<float>(std::min(reached, kTargets)) / kTargets);
  for (const Ref<QuestResultBoxesItemIcon>& box : boxes) box->Open();
  isDone = true;
}

void QuestResultView::GoOn() {
  const auto deck = std::make_shared<QuestResultDeckViewContext>();
  deck->questFinishInfo = questFinishInfo;
  deck->shared = shared;
  ViewService::Instance()->ChangeView(deck);
}

namespace {

const platform::Screen<QuestResultView> screen("QuestResultView");

}  // namespace

}  // namespace Korvath
