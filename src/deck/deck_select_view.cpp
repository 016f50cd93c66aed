#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "contexts/deck.h"
#include "core/coroutine_unifier.h"
#include "core/time_helper.h"
#include "deck/jewels.h"
#include "net/commands/heroes.h"
#include "net/commands/quests.h"
#include "platform/drawing/look.h"
#include "platform/objects/scenes.h"
#include "records/deck.h"
#include "records/quest_shared.h"
#include "services/rpc_service.h"
#include "services/save_data_service.h"
#include "services/sound_service.h"
#include "services/tutorial_service.h"
#include "services/user_service.h"
#include "stage/popups.h"
#include "stage/view_service.h"
#include "widgets/buttons/buttons.h"
#include "widgets/deck/formation_widgets.h"
#include "widgets/pointer/tooltip_shower.h"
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
  void PlayMusic() const;
  Step GetJewel();
  void SetUpSkips();
  void OnDeckChanged(int index);
  void SetCards();
  std::string ActiveEffects() const;
  Step ShowEventBadge();
  void CheckButton();
  std::string WhatKeepsSkip() const;
  void OnBattleSkipClick();
  void RestoreStakes();
  Step CountDown(Countdown end);

  Step OnBuyClick();
  Step UpdateJewel();
  Step OnClickStartButton();
  RpcCommand Command() const;
  void OnClickCloseButton();

  Ref<DeckFigures> deckSelect3D = scene["deckSelect3D"];
  Ref<ui::Button> closeButton = scene["closeButton"];
  Ref<ui::Image> titleImage = scene["titleImage"];
  Ref<DeckTabs> deckTabs = scene["deckTabs"];
  Ref<ui::Text> StrategyText = scene["StrategyText"];
  Ref<ui::Text> justLvText = scene["justLvText"];
  Ref<ui::Text> deckAverageLvText = scene["deckAverageLvText"];
  Ref<Object> expeditionObject = scene["expeditionObject"];
  Ref<Object> specialEffectImage = scene["specialEffectImage"];
  Ref<ui::Text> specialEffectText = scene["specialEffectText"];
  Ref<ui::Image> eventBadge = scene["eventBadge"];
  Ref<Object> cardList = scene["cardList"];
  Ref<ui::Button> formationButton = scene["formationButton"];  // for a squad whose heroes keep it
  Template<DeckCard> deckCard = scene["deckCard"];
  Ref<FormationCharInfoPopup> heroInfo = scene["heroInfo"];
  Ref<DeckSelectJewel> deckSelectJewel = scene["deckSelectJewel"];
  Ref<Object> lore = scene["lore"];
  Ref<ui::Image> needImage = scene["needImage"];
  Ref<ui::Text> needText = scene["needText"];
  Ref<CheckBoxButton> skipStoryButton = scene["skipStoryButton"];
  Ref<CheckBoxButton> skipBattleButton = scene["skipBattleButton"];
  Ref<ui::Text> skipBattleText = scene["skipBattleText"];                 // what keeps it
  std::array<Ref<ui::Image>, 2> skipRubys = scene["skipRubys"];           // its price
  std::array<platform::SpritePtr, 2> rubySprites = scene["rubySprites"];  // to be paid, paid
  Ref<ui::Text> restTimeText = scene["restTimeText"];
  Ref<ui::Text> warningText = scene["warningText"];
  Ref<Object> lessText = scene["lessText"];                        // what it costs to be over the limit
  Ref<TooltipShowerExist> tooltipShower = scene["tooltipShower"];  // what it means to be over the limit
  Ref<Object> fire = scene["fire"];
  Ref<ui::Button> startButton = scene["startButton"];

  std::shared_ptr<DeckChoiceContext> context;
  Shared<QuestStage> questData;
  List<Models::Deck> DeckDataList;
  int SelectDeckIndex = 0;
  bool isEntered = false;
  StepHandle badgeLoading;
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
  startButton->OnPress(this, [this] { StartStep(OnClickStartButton()); });
  formationButton->OnPress(this, [this] {
    OpenFormation(SelectDeckIndex, {this, [this](const List<Models::Deck>& decks) {
                                      DeckDataList = decks;
                                      deckTabs->Setup(DeckDataList, SelectDeckIndex);
                                      OnDeckChanged(SelectDeckIndex);
                                      PlayMusic();
                                    }});
  });
  deckTabs->onClickEvent.Add(this, [this](int index) {
    SaveDataService::Instance()->SetValue(SaveDataKeys::SelectKeyDeckSelectTab, index);
    OnDeckChanged(index);
  });

  heroInfo->Show(nullptr);
  deckSelect3D->eventMouseOver.Add(this, [this](const Shared<Models::Card>& hero) { heroInfo->Show(hero); });

  restTimeText->object.SetActive(false);
  lore->SetActive(Is(QuestType::Card));
  deckSelectJewel->object.SetActive(!Is(QuestType::Card));
  justLvText->object.SetActive(!Is(QuestType::Card));
  deckAverageLvText->object.SetActive(!Is(QuestType::Card));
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
    TutorialService::Instance()->onJewelsFilled.Add(this, [this] { StartStep(GetJewel()); });
    co_await GetJewel();
    if (!Is(QuestType::Main)) {
      deckSelectJewel->NeedForSortie(questData->needQuestBet);
    } else if (questData->targets.empty()) {  // and so no treasure to stake on
      deckSelectJewel->ShowRow(DeckSelectJewel::Boxes, 0);
    }
  }
  DeckDataList = List<Models::Deck>::Of();
  for (const JsonObject& deck : co_await AskList(Commands::Deck::GetAll())) {
    DeckDataList->push_back(New<Models::Deck>(deck.Dictionary()));
  }
  SelectDeckIndex =
      context->shared ? context->shared->SelectDeckIndex
                      : SaveDataService::Instance()->GetValue(SaveDataKeys::SelectKeyDeckSelectTab).As<int>();
  SelectDeckIndex = DeckAtHome(DeckDataList, SelectDeckIndex);
  SetUpSkips();
  deckTabs->Setup(DeckDataList, SelectDeckIndex);
  OnDeckChanged(SelectDeckIndex);
}

void DeckSelectView::PlayMusic() const {
  if (!Is(QuestType::Card)) SoundService::Instance()->Play(BgmKeys::Map);  // a hero's story has its own
}

void DeckSelectView::OnViewDidAdd(ViewLoadEvent) {
  constexpr int kTutorials[] = {3, 32};
  PlayMusic();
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
  if (rest > 0) StartStep(CountDown(Countdown(rest)));
}

Step DeckSelectView::CountDown(Countdown end) {
  while (const i64 rest = end.Rest()) {
    restTimeText->text = TimeText(rest);
    co_await platform::RealSeconds(end.UntilNext());
  }
  restTimeText->text = TimeText(0);
}

// --- What can be left out.

void DeckSelectView::SetUpSkips() {
  SaveDataService& settings = *SaveDataService::Instance();
  const bool hasStory = !questData->battleFlg;
  const bool skipsSeen =
      !questData->isNew && settings.GetValue(SaveDataKeys::SelectKeyDeckSelectSkip).As<int>() > 0;
  skipStoryButton->object.SetActive(hasStory);
  skipStoryButton->SetChecked(hasStory && (context->shared ? context->shared->Skip : skipsSeen));
  skipStoryButton->OnCheckChanged = {this, [this] {
                                       SaveDataService::Instance()->SetValue(
                                           SaveDataKeys::SelectKeyDeckSelectSkip,
                                           skipStoryButton->Checked() ? 1 : 0);
                                     }};
  const bool canSkip = questData->battleSkipFlag && !questData->targets.empty() && !Is(QuestType::Card);
  skipBattleButton->object.SetActive(canSkip);
  skipBattleText->object.SetActive(canSkip);
  for (const auto& ruby : skipRubys) ruby->object.SetActive(false);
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

// The same once more, if the player can afford all of it.
void DeckSelectView::RestoreStakes() {
  if (!context->isRetry || Is(QuestType::Card)) return;
  using Stakes = std::array<int, DeckSelectJewel::Rows>;
  const Stakes before =
      Is(QuestType::Main)
          ? Stakes{questData->moneyQuestBetCount, questData->expQuestBetCount, questData->boxQuestBetCount, 0}
          : Stakes{0, 0, 0, questData->needQuestBet};
  const bool skips =
      questData->isBattleSkip && skipBattleButton->object.IsActive() && WhatKeepsSkip().empty();
  const int forSkip = skips && !skipBattleButton->Checked() ? questData->needBattleSkipBet : 0;
  if (!deckSelectJewel->Stake(before, forSkip)) return;
  if (skips) skipBattleButton->SetChecked(true);
  CheckButton();
}

// --- The chosen deck.

Shared<Models::Deck> DeckSelectView::SelectDeck() const {
  return SelectDeckIndex < std::ssize(*DeckDataList) ? DeckDataList[SelectDeckIndex] : nullptr;
}

void DeckSelectView::OnDeckChanged(int index) {
  SelectDeckIndex = index;
  deckSelect3D->Setup(SelectDeck());
  expeditionObject->SetActive(IsOnExpedition(SelectDeck()));
  SetCards();
  badgeLoading.Stop();
  badgeLoading = StartStep(ShowEventBadge());
  CheckButton();
  RestoreStakes();
}

// Some equipment works at one event alone. The event's badge tells that this deck wears it.
Step DeckSelectView::ShowEventBadge() {
  constexpr i32 kLeftOfStart = 1;
  using Constants = Models::UserStatus::EventBadge::Constants;
  eventBadge->object.SetActive(false);
  const Shared<Models::Deck> deck = SelectDeck();
  if (!deck || !Is(QuestType::Event)) co_return;
  const List<Models::UserStatus::EventBadge> badges = UserService::Instance()->status->eventBadges;
  for (const auto& worn : deck->eventEquipmentActivateIds) {
    const auto badge = std::ranges::find_if(badges, [&](const auto& each) {
      return each->viewId == Constants::ViewIdDeckSelect && each->setId == kLeftOfStart &&
             each->generalId1 == static_cast<i32>(questData->partId) &&
             each->generalId2 == static_cast<i32>(worn->eventId);
    });
    if (badge == badges.end()) continue;
    eventBadge->sprite = co_await AssetBundleService::LoadAssetAsync<Sprite>(
        ImageHelper::GetEventBadgPath((*badge)->eventId, (*badge)->viewId, (*badge)->setId));
    eventBadge->object.SetActive(eventBadge->sprite != nullptr);
    eventBadge->SetNativeSize();
    co_return;
  }
}

// An effect belongs to a hero who has it, and works for that one or for all.
void DeckSelectView::SetCards() {
  using Effects = List<QuestStage::SpecialEffect>;
  using Area = Models::Card::SpecialEffect::EffectAreaType;
  cardList->DestroyChildren();
  const Shared<Models::Deck> deck = SelectDeck();
  StrategyText->text = deck ? deck->strategyName : "";
  specialEffectText->text = ActiveEffects();
  specialEffectImage->SetActive(!specialEffectText->text.empty());
  if (!deck) return;
  const bool isFestival = Is(QuestType::Event);
  for (const auto& hero : deck->cards) {
    const Effects own = questData->specialEffects.Where([&](const auto& effect) {
      return effect->CardId == hero->cardId ||
             (effect->EffectArea == Area::All && std::ranges::any_of(deck->cards, [&](const auto& other) {
                return other->cardId == effect->CardId;
              }));
    });
    const Ref<DeckCard> card = deckCard.Create(cardList);
    card->Setup(hero, isFestival ? own : Effects());
    card->eventMouseOver.Add(this, [this, hero](bool isOver) { heroInfo->Show(isOver ? hero : nullptr); });
  }
}

// What this deck's heroes bring to the stage, in a few words; empty for nothing. At festivals several effects
// can have words of their own together.
std::string DeckSelectView::ActiveEffects() const {
  using Effect = Models::Card::SpecialEffect;
  const Shared<Models::Deck> deck = SelectDeck();
  if (!deck || !(Is(QuestType::Event) || Is(QuestType::Main))) return "";
  std::vector<i32> active;
  for (const auto& effect : questData->specialEffects) {
    const bool isThere = std::ranges::any_of(deck->cards, [&](const auto& hero) {
      return hero->cardId == effect->CardId &&
             std::ranges::any_of(hero->specialEffects,
                                 [&](const auto& each) { return each->EffectType == effect->EffectType; });
    });
    if (isThere) active.push_back(effect->EffectType);
  }
  if (active.empty()) return "";
  if (Is(QuestType::Main)) return "発動中";
  const auto has = [&](i32 type) { return std::ranges::count(active, type) > 0; };
  const bool hasExp = has(Effect::EffectTypeExp);
  if (has(Effect::EffectTypeEvent17033102) && hasExp) return "灰魂・経験";
  if (has(Effect::EffectTypeEvent17053101) && hasExp) return "蝶差金・経験";
  if (has(Effect::EffectTypeEvent17061501) && has(Effect::EffectTypeCure) && has(Effect::EffectTypeAddDamage))
    return "追憶の魂\n回復と打撃";
  switch (active.front()) {
    case Effect::EffectTypeBattleCoin:
      return "戦貨";
    case Effect::EffectTypeExp:
      return "経験";
    case Effect::EffectTypeMoney:
      return "発動中";
    case Effect::EffectTypeTrust:
      return "親愛";
    case Effect::EffectTypeEvent17061501:
      return "追憶の魂";
    default:
      return "";
  }
}

void DeckSelectView::CheckButton() {
  const Shared<Models::Deck> deck = SelectDeck();
  const int average = AverageLevel(deck);
  const bool isOver = questData->targetLv > 0 && average > questData->targetLv && !Is(QuestType::Card);
  deckAverageLvText->text = platform::Format("部隊Lv:{0}", average);
  deckAverageLvText->color = isOver ? platform::look::kAlarm : platform::Color();

  std::string warning = WhatKeepsDeck(deck, *questData);
  formationButton->object.SetActive(!warning.empty() && !IsOnExpedition(deck));
  if ((Is(QuestType::Daily) || Is(QuestType::Event)) &&
      deckSelectJewel->Staked(DeckSelectJewel::Sortie) < questData->needQuestBet) {
    warning = "紫玉がセットされていません！";
  }
  startButton->SetInteractable(warning.empty());
  fire->SetActive(warning.empty());
  deckSelect3D->SetUsable(warning.empty());
  tooltipShower->SetViewTutorial(warning.empty() && isOver);
  lessText->SetActive(warning.empty() && isOver);
  warningText->color = warning.empty() && !isOver ? platform::Color() : platform::look::kAlarm;
  warningText->text = !warning.empty() ? warning
                      : isOver         ? "制限レベルを超えています！"
                                       : "出撃の準備ができています！";

  if (!skipBattleButton->object.IsActive()) return;
  const std::string kept = WhatKeepsSkip();
  if (!kept.empty() && skipBattleButton->Checked()) return skipBattleButton->SetChecked(false);
  skipBattleButton->Toggle()->SetInteractable(kept.empty());
  skipBattleText->text = kept;
  for (int at = 0; at < std::ssize(skipRubys); ++at) {
    skipRubys[at]->object.SetActive(at < questData->needBattleSkipBet);
    skipRubys[at]->sprite = rubySprites[skipBattleButton->Checked()];
  }
}

// --- The player acts.

// They may have grown back since the screen was opened.
Step DeckSelectView::OnBuyClick() {
  co_await UpdateJewel();
  if (deckSelectJewel->IsFull()) {
    const auto full = std::make_shared<MessageBoxViewContext>();
    full->message = "紫玉は最大まで回復しています。";
    co_return co_await ShowUntilClosed(full);
  }
  const auto purchase = std::make_shared<BuyRubyPopUpContext>();
  co_await ShowUntilClosed(purchase);
  co_await UpdateJewel();
  if (purchase->hasBought) RestoreStakes();
}

Step DeckSelectView::UpdateJewel() {
  deckSelectJewel->Setup(New<Models::QuestJewel>(co_await Ask(Commands::Quest::GetQuestBetStatus())));
  Models::QuestJewel::LocalNotificationJewel(deckSelectJewel->Held());  // nothing is spent yet
  CheckButton();
}

Step DeckSelectView::OnClickStartButton() {
  constexpr i64 kAgain = 10100006, kOff = 10090001;
  if (isEntered) co_return;
  isEntered = true;
  if (co_await IsBoxFull()) {
    isEntered = false;
    co_return;
  }
  const Shared<Models::Deck> deck = SelectDeck();
  const auto leader = std::ranges::find_if(deck->cards, [](const auto& hero) { return hero->leader; });
  if (leader != deck->cards.end())
    SoundService::Instance()->LoadAndPlay_Voice((*leader)->cardId, context->isRetry ? kAgain : kOff);
  TutorialService::Instance()->OnCheckPoint();
  co_await EnterQuest(Command(), questData, skipStoryButton->Checked(), SelectDeckIndex,
                      {this, [this] {
                         if (!Is(QuestType::Card))
                           Models::QuestJewel::LocalNotificationJewel(deckSelectJewel->Free());
                       }});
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
