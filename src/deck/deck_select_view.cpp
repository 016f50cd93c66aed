#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "assets/sound_service.h"
#include "contexts/deck.h"
#include "contexts/home.h"
#include "core/coroutine_unifier.h"
#include "core/save_data_service.h"
#include "deck/jewels.h"
#include "net/commands/heroes.h"
#include "net/commands/quests.h"
#include "net/rpc_service.h"
#include "platform/scenes.h"
#include "records/user_service.h"
#include "services/tutorial_service.h"
#include "stage/popups.h"
#include "stage/view_service.h"
#include "widgets/buttons.h"
#include "widgets/deck/deck_widgets.h"
#include "widgets/quest/quest_entry.h"

namespace Korvath {

namespace {

using Models::QuestStage;
using QuestType = QuestStage::QuestType;

// Which deck goes, what is staked on it, and what is left out. The four kinds of quests share it: main ones
// are staked on, those of weekdays and festivals may have a price, a hero's own story needs that hero.
class DeckSelectView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override;
  void OnViewDidAdd(ViewLoadEvent event) override;

 private:
  bool Is(QuestType type) const { return questData->questType == static_cast<int>(type); }
  Shared<Models::Deck> SelectDeck() const;
  Step GetJewel();
  void SetUpSkips();
  void OnDeckChanged(int index);
  void SetCards();
  void CheckButton();
  std::string WhatKeepsSkip() const;
  void OnBattleSkipClick();
  void RestoreStakes();
  Step CountDown(double end);

  Step OnBuyClick();
  Step OnClickStartButton();
  bool IsBoxFull() const;
  RpcCommand Command() const;
  void OnClickCloseButton();

  Ref<DeckFigures> deckSelect3D = scene["deckSelect3D"];
  Ref<ui::Button> closeButton = scene["closeButton"];
  Ref<ui::Image> titleImage = scene["titleImage"];
  Ref<DeckTabs> deckTabs = scene["deckTabs"];
  Ref<ui::Text> StrategyText = scene["StrategyText"];
  Ref<ui::Text> justLvText = scene["justLvText"];
  Ref<ui::Text> deckAverageLvText = scene["deckAverageLvText"];
  Ref<Object> specialEffectImage = scene["specialEffectImage"];
  Ref<Object> cardList = scene["cardList"];
  Template<DeckCard> deckCard = scene["deckCard"];
  Ref<DeckSelectJewel> deckSelectJewel = scene["deckSelectJewel"];
  Ref<Object> lore = scene["lore"];
  Ref<ui::Image> needImage = scene["needImage"];
  Ref<ui::Text> needText = scene["needText"];
  Ref<CheckBoxButton> skipStoryButton = scene["skipStoryButton"];
  Ref<CheckBoxButton> skipBattleButton = scene["skipBattleButton"];
  Ref<ui::Text> skipBattleText = scene["skipBattleText"];  // its price, or what keeps it
  Ref<ui::Text> restTimeText = scene["restTimeText"];
  Ref<ui::Text> warningText = scene["warningText"];
  Ref<Object> fire = scene["fire"];
  Ref<ui::Button> startButton = scene["startButton"];

  std::shared_ptr<DeckChoiceContext> context;
  Shared<QuestStage> questData;
  List<Models::Deck> DeckDataList;
  int SelectDeckIndex = 0;
  bool isEntered = false;
};

// --- It opens.

Step DeckSelectView::OnViewDidLoad(ViewLoadEvent event) {
  context = event.GetContext<DeckChoiceContext>();
  questData = context->data;
  CoroutineUnifier loads(this);
  loads.Add(AssetBundleService::LoadAssetBundleAsync("QuestTitles"));
  co_await loads.Wait();
  const i64 questId = JsonObject(questData->questId).As<i64>();
  titleImage->sprite = AssetBundleService::LoadAsset<Sprite>(ImageHelper::GetStageTitleIconPath(questId));
  titleImage->SetNativeSize();
  justLvText->text = platform::Format(
      "制限Lv:{0}", questData->targetLv < 1 ? "問わず" : std::to_string(questData->targetLv));
  startButton->text = context->isRetry ? "再出撃" : "出撃";
  closeButton->OnPress(this, [this] { OnClickCloseButton(); });
  startButton->OnPress(this, [this] {
    if (!isEntered) StartStep(OnClickStartButton());
  });
  deckTabs->onClickEvent.Add(this, [this](int index) { OnDeckChanged(index); });

  restTimeText->object.SetActive(false);
  lore->SetActive(Is(QuestType::Card));
  deckSelectJewel->object.SetActive(!Is(QuestType::Card));
  if (Is(QuestType::Card)) {
    const auto& story = static_cast<const Models::LoreStage&>(*questData);
    needImage->sprite = AssetBundleService::LoadAsset<Sprite>(
        ImageHelper::GetCardIconSPath(JsonObject(story.loreCardId).As<i64>(), story.rarity, story.colorType));
    needText->text = platform::Format(
        "この英傑伝承を出撃するには\n<color=yellow>{0}</color>が\n編成されている必要があります。",
        story.loreCardName);
  } else {
    deckSelectJewel->onClickRuby.Add(this, [this] { CheckButton(); });
    deckSelectJewel->onClickBuyEvent.Add(this, [this] { StartStep(OnBuyClick()); });
    co_await GetJewel();
    if (!Is(QuestType::Main)) deckSelectJewel->NeedForSortie(questData->needQuestBet);
  }
  DeckDataList = List<Models::Deck>::Of();
  for (const JsonObject& deck : co_await AskList(Commands::Deck::GetAll())) {
    DeckDataList->push_back(New<Models::Deck>(deck.Dictionary()));
  }
  SelectDeckIndex =
      context->shared ? context->shared->SelectDeckIndex
                      : SaveDataService::Instance()->GetValue(SaveDataKeys::SelectKeyDeckSelectTab).As<int>();
  if (SelectDeckIndex < 0 || SelectDeckIndex >= std::min<int>(std::ssize(*DeckDataList), DeckTabs::kMost))
    SelectDeckIndex = 0;
  SetUpSkips();
  if (context->isRetry) RestoreStakes();
  deckTabs->Setup(DeckDataList, SelectDeckIndex);
  OnDeckChanged(SelectDeckIndex);
}

void DeckSelectView::OnViewDidAdd(ViewLoadEvent) {
  constexpr int kTutorials[] = {3, 32};
  SoundService::Instance()->Play(BgmKeys::Map);
  if (TutorialService::Instance()->already() || !Is(QuestType::Main)) return;
  for (const auto& tutorial : UserService::Instance()->status->tutorialIds) {
    if (std::ranges::find(kTutorials, tutorial->tutorialId) == std::end(kTutorials)) continue;
    return TutorialService::Instance()->TutorialStart(tutorial->tutorialId);
  }
}

// With them comes how long an event's part is still open.
Step DeckSelectView::GetJewel() {
  const i64 questId = JsonObject(questData->questId).As<i64>();
  const JsonDictionary answer = co_await Ask(Is(QuestType::Main) ? Commands::Quest::GetQuestBetStatus()
                                                                 : Commands::Quest::GetData(questId, false));
  deckSelectJewel->Setup(New<Models::QuestJewel>(answer));
  const i64 rest = answer.GetObject("quest_rest_time").As<i64>();
  restTimeText->object.SetActive(rest > 0);
  if (rest > 0) StartStep(CountDown(Clock::RealTime() + static_cast<double>(rest)));
}

Step DeckSelectView::CountDown(double end) {
  for (i64 rest; (rest = static_cast<i64>(end - Clock::RealTime())) >= 0;) {
    restTimeText->text = platform::Format("{0:00}:{1:00}:{2:00}", rest / 3600, rest / 60 % 60, rest % 60);
    co_await platform::RealSeconds(0.5f);
  }
}

// --- What can be left out.

void DeckSelectView::SetUpSkips() {
  SaveDataService& settings = *SaveDataService::Instance();
  skipStoryButton->object.SetActive(!questData->battleFlg);
  skipStoryButton->SetChecked(
      context->shared
          ? context->shared->Skip
          : !questData->isNew && settings.GetValue(SaveDataKeys::SelectKeyDeckSelectSkip).As<int>() > 0);
  skipStoryButton->OnCheckChanged = {this, [this] {
                                       SaveDataService::Instance()->SetValue(
                                           SaveDataKeys::SelectKeyDeckSelectSkip,
                                           skipStoryButton->Checked() ? 1 : 0);
                                     }};
  const bool canSkip = questData->battleSkipFlag && !questData->targets.empty() && !Is(QuestType::Card);
  skipBattleButton->object.SetActive(canSkip);
  skipBattleText->object.SetActive(canSkip);
  skipBattleButton->OnCheckChanged = {this, [this] { OnBattleSkipClick(); }};
}

std::string DeckSelectView::WhatKeepsSkip() const {
  constexpr int kPine = 2;
  if (questData->rank != kPine) return "評価「松」で討伐完了しておりません";
  if (AverageLevel(SelectDeck()) < questData->needDeckLv)
    return platform::Format("部隊Lv{0}以上の必要があります", questData->needDeckLv);
  const bool isPaid = skipBattleButton->Checked();
  return !isPaid && deckSelectJewel->Free() < questData->needBattleSkipBet ? "紫玉が不足しております" : "";
}

void DeckSelectView::OnBattleSkipClick() {
  deckSelectJewel->HoldForSkip(skipBattleButton->Checked() ? questData->needBattleSkipBet : 0);
  CheckButton();
}

// The same once more, as far as the player can afford it.
void DeckSelectView::RestoreStakes() {
  if (Is(QuestType::Card)) return;
  if (Is(QuestType::Main)) {
    deckSelectJewel->Stake(
        {questData->moneyQuestBetCount, questData->expQuestBetCount, questData->boxQuestBetCount, 0});
  }
  if (questData->isBattleSkip && skipBattleButton->object.IsActive() && WhatKeepsSkip().empty()) {
    skipBattleButton->SetChecked(true);
  }
}

// --- The chosen deck.

Shared<Models::Deck> DeckSelectView::SelectDeck() const {
  return SelectDeckIndex < std::ssize(*DeckDataList) ? DeckDataList[SelectDeckIndex] : nullptr;
}

void DeckSelectView::OnDeckChanged(int index) {
  SelectDeckIndex = index;
  deckSelect3D->Setup(SelectDeck());
  SetCards();
  CheckButton();
}

// An effect belongs to a hero who has it, and works for that one or for all.
void DeckSelectView::SetCards() {
  using Effects = List<QuestStage::SpecialEffect>;
  using Area = Models::Card::SpecialEffect::EffectAreaType;
  cardList->DestroyChildren();
  const Shared<Models::Deck> deck = SelectDeck();
  StrategyText->text = deck ? deck->strategyName : "";
  specialEffectImage->SetActive(false);
  if (!deck) return;
  for (const auto& hero : deck->cards) {
    const Effects own = questData->specialEffects.Where([&](const auto& effect) {
      return effect->CardId == hero->cardId ||
             (effect->EffectArea == Area::All && std::ranges::any_of(deck->cards, [&](const auto& other) {
                return other->cardId == effect->CardId;
              }));
    });
    if (!own.empty()) specialEffectImage->SetActive(true);
    deckCard.Create(cardList)->Setup(*hero, own);
  }
}

void DeckSelectView::CheckButton() {
  constexpr platform::Color kAlarm{1, 0.42f, 0.36f, 1};
  const Shared<Models::Deck> deck = SelectDeck();
  const int average = AverageLevel(deck);
  const bool isOver = questData->targetLv > 0 && average > questData->targetLv && !Is(QuestType::Card);
  deckAverageLvText->text = platform::Format("部隊Lv:{0}", average);
  deckAverageLvText->color = isOver ? kAlarm : platform::Color();

  std::string warning;
  if ((Is(QuestType::Daily) || Is(QuestType::Event)) &&
      deckSelectJewel->Staked(DeckSelectJewel::Sortie) < questData->needQuestBet) {
    warning = "紫玉がセットされていません！";
  } else {
    warning = WhatKeepsDeck(deck, *questData);
  }
  startButton->SetInteractable(warning.empty());
  fire->SetActive(warning.empty());
  warningText->color = warning.empty() && !isOver ? platform::Color() : kAlarm;
  warningText->text = !warning.empty() ? warning
                      : isOver         ? "制限レベルを超えています！"
                                       : "出撃の準備ができています！";

  if (!skipBattleButton->object.IsActive()) return;
  const std::string kept = WhatKeepsSkip();
  if (!kept.empty() && skipBattleButton->Checked()) return skipBattleButton->SetChecked(false);
  skipBattleButton->Toggle()->SetInteractable(kept.empty());
  skipBattleText->text = kept.empty() ? platform::Format("紫玉 {0}", questData->needBattleSkipBet) : kept;
}

// --- The player acts.

Step DeckSelectView::OnBuyClick() {
  co_await ShowUntilClosed(std::make_shared<BuyRubyPopUpContext>());
  co_await GetJewel();
  Models::QuestJewel::LocalNotificationJewel(deckSelectJewel->Free());
  CheckButton();
}

bool DeckSelectView::IsBoxFull() const {
  const Models::UserStatus& user = *UserService::Instance()->status;
  const bool isItem =
      user.isOverMaterialBox || user.isOverSupplyBox || user.isOverFurnitureBox || user.isOverBoosterBox;
  const bool isEquipment = user.isOverArmorBox || user.isOverWeaponBox || user.isOverAccessoryBox;
  return isItem || isEquipment;
}

Step DeckSelectView::OnClickStartButton() {
  constexpr i64 kAgain = 10100006, kOff = 10090001;
  if (IsBoxFull()) {
    const Models::UserStatus& user = *UserService::Instance()->status;
    const bool isItem =
        user.isOverMaterialBox || user.isOverSupplyBox || user.isOverFurnitureBox || user.isOverBoosterBox;
    const auto question = std::make_shared<QuestionViewContext>(
        isItem ? "道具の所持数がいっぱいなので出撃できません。\n道具を整理してから出なおしてください！"
               : "装備品の所持数がいっぱいなので出撃できません。\n装備品を整理してから出なおしてください！",
        "本殿へ", "閉じる");
    co_await ShowUntilClosed(question);
    if (question->isYes) ChangeView<HomeViewContext>();
    co_return;
  }
  isEntered = true;
  const Shared<Models::Deck> deck = SelectDeck();
  const auto leader = std::ranges::find_if(deck->cards, [](const auto& hero) { return hero->leader; });
  if (leader != deck->cards.end())
    SoundService::Instance()->LoadAndPlay_Voice((*leader)->cardId, context->isRetry ? kAgain : kOff);
  TutorialService::Instance()->OnCheckPoint();
  if (!Is(QuestType::Card)) Models::QuestJewel::LocalNotificationJewel(deckSelectJewel->Free());
  co_await EnterQuest(Command(), questData, skipStoryButton->Checked(), SelectDeckIndex);
}

RpcCommand DeckSelectView::Command() const {
  using Jewels = DeckSelectJewel;
  const i64 quest = JsonObject(questData->questId).As<i64>();
  const bool skips = skipStoryButton->Checked(), skipsBattle = skipBattleButton->Checked();
  const auto staked = [this](Jewels::Row row) { return deckSelectJewel->Staked(row); };
  switch (static_cast<QuestType>(questData->questType)) {
    case QuestType::Daily:
      return Commands::Quest::DailyEnter(quest, SelectDeckIndex, skips, staked(Jewels::Sortie), skipsBattle);
    case QuestType::Event:
      return Commands::Quest::EventEnter(quest, SelectDeckIndex, skips, staked(Jewels::Sortie), skipsBattle);
    case QuestType::Card:
      return Commands::Quest::CardEnter(quest, SelectDeckIndex, skips);
    default:
      return Commands::Quest::MainEnter(quest, SelectDeckIndex, skips, staked(Jewels::Money),
                                        staked(Jewels::Exp), staked(Jewels::Boxes), skipsBattle);
  }
}

void DeckSelectView::OnClickCloseButton() {
  if (context->onCloseEvent) {
    context->onCloseEvent();
  } else {
    const auto quests = std::make_shared<QuestViewContext>();
    quests->memory = context->selectMemory;
    if (Is(QuestType::Card)) quests->eStartWindow = QuestViewContext::StartWindowType::Lore;
    ViewService::Instance()->ChangeView(quests);
  }
  RemoveSelf();
}

const platform::Screen<DeckSelectView> mainQuests("DeckSelectView");
const platform::Screen<DeckSelectView> weekdays("DeckSelectWeekView");
const platform::Screen<DeckSelectView> festivals("DeckSelectFestivalView");
const platform::Screen<DeckSelectView> stories("DeckSelectLoreView");

}  // namespace

}  // namespace Korvath
