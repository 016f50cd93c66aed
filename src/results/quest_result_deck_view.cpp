#include "contexts/bonds.h"
#include "contexts/deck.h"
#include "contexts/results.h"
#include "core/config_service.h"
#include "platform/objects/scenes.h"
#include "records/expedition.h"
#include "records/quest_shared.h"
#include "results/growth_frame.h"
#include "results/place_on_map.h"
#include "services/app_review_service.h"
#include "services/sound_service.h"
#include "services/tutorial_service.h"
#include "services/user_service.h"
#include "stage/view_service.h"
#include "widgets/shown/keyed_icons.h"

namespace Korvath {

// What a sortie has taught the player and the deck, everything that comes of it, and the way on.
class QuestResultDeckView : public ViewBase {
 public:
  using Context = QuestResultDeckViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override;
  void OnViewWillRemove() override { context->onCloseEvent(); }

 private:
  using Finish = Models::QuestFinish;

  void Show(const char* kind, const std::string& name, i64 userExp, i64 cardExp,
            const List<Models::GrowthCard>& grown);
  void PlayVoice(const List<Models::GrowthCard>& grown) const;
  void OnClickNextButton();
  Step PlayScenes();
  Step ShowDropCard(Shared<Models::DropCard> card);
  StepOf<bool> ShowFirstClear();

  void GoOn();
  void Lead();
  void LeadToQuest();
  Shared<Models::QuestStage> StageToRetry() const;
  void ChangeToQuests(QuestSelectMemory memory) const;
  void ChangeToDecks(const Shared<Models::QuestStage>& stage) const;
  template <class Choice>
  void ChangeTo(const Shared<Models::QuestStage>& stage) const;

  Ref<SwitchableImage> titleImage = scene["titleImage"];
  Ref<ui::Text> titleText = scene["titleText"];
  Ref<ui::Button> nextButton = scene["nextButton"];
  Ref<ui::Image> backGround = scene["backGround"];
  platform::SpritePtr expeditionBackGroundSprite = scene["expeditionBackGroundSprite"];
  Ref<ui::Text> userLevelText = scene["userLevelText"];
  Ref<ui::Text> userTotalExpText = scene["userTotalExpText"];
  Ref<QuestResultExpGuage> expGuage = scene["expGuage"];
  Ref<ui::Text> userExpText = scene["userExpText"];
  Ref<ui::Text> cardExpText = scene["cardExpText"];
  Ref<Object> cardList = scene["cardList"];
  Template<QuestResultDeckCharFrame> framePrefab = scene["framePrefab"];

  std::shared_ptr<Context> context;
  Shared<Finish> quest;  // nothing for an expedition
  std::vector<Ref<QuestResultDeckCharFrame>> cards;
  int tutorialId = 0;  // waits for the end of this page
  StepHandle scenes;
  bool isOver = false;
};

Step QuestResultDeckView::OnViewDidLoad(ViewLoadEvent event) {
  context = event.GetContext<Context>();
  if (!context->shared) context->shared = New<Models::QuestShared>();
  nextButton->OnPress(this, [this] { OnClickNextButton(); });
  if (TutorialService::Instance()->already()) {
    TutorialService::Instance()->ResumeTutorial();
  } else {
    for (const auto& tutorial : UserService::Instance()->status->tutorialIds) {
      if (std::ranges::find(Tutorial::kAfterVictory, tutorial->tutorialId) == Tutorial::kAfterVictory.end())
        continue;
      tutorialId = tutorial->tutorialId;
      break;
    }
  }
  if (context->eWindowType == Context::WindowType::Expedition) {
    const Models::ExpeditionFinish& finish = *context->expeditionFinishInfo;
    backGround->sprite = expeditionBackGroundSprite;
    Show("expedition", finish.expeditionName, finish.playerExp, finish.cardExp, finish.growthCardList);
  } else if ((quest = context->questFinishInfo)) {
    context->shared->SelectDeckIndex = quest->deckIndex;
    if (quest->growthCardList) {
      std::ranges::stable_sort(*quest->growthCardList, {},
                               [](const auto& growth) { return growth->card ? growth->card->slot : 0; });
    }
    Show("quest", quest->questName, quest->userExp, quest->cardExp, quest->growthCardList);
  }
  co_return;
}

void QuestResultDeckView::Show(const char* kind, const std::string& name, i64 userExp, i64 cardExp,
                               const List<Models::GrowthCard>& grown) {
  const Models::UserStatus& user = *UserService::Instance()->status;
  titleImage->ChangeTexture(kind);
  titleText->text = name;
  userExpText->text = std::to_string(userExp);
  cardExpText->text = std::to_string(cardExp);
  userLevelText->text = std::to_string(user.level);
  userTotalExpText->text = std::to_string(user.exp);
  expGuage->SetExpInfo(user.startExp, user.exp, user.nextExp);
  for (const auto& growth : grown) {
    if (!growth->card) continue;
    cards.push_back(framePrefab.Create(cardList));
    cards.back()->Setup(growth);
  }
  PlayVoice(grown);
}

void QuestResultDeckView::PlayVoice(const List<Models::GrowthCard>& grown) const {
  constexpr i64 kLevelUp = 10100001, kHalfAlive = 10100004, kFallen = 10100005;
  SoundService& sounds = *SoundService::Instance();
  std::vector<i64> proud;
  for (const auto& growth : grown) {
    if (growth->card && growth->diff && growth->diff->level > 0) proud.push_back(growth->card->cardId);
  }
  if (!proud.empty()) {
    sounds.LoadAndPlay_Voice(Random::OneOf(proud), kLevelUp);
  } else if (quest && quest->halfHpCardId != 0) {
    sounds.LoadAndPlay_Voice(quest->halfHpCardId, kHalfAlive);
  } else if (quest && quest->deadCardId != 0) {
    sounds.LoadAndPlay_Voice(quest->deadCardId, kFallen);
  }
}

void QuestResultDeckView::OnClickNextButton() {
  for (const Ref<QuestResultDeckCharFrame>& frame : cards) frame->EndAnimation();
  if (isOver) return GoOn();
  if (!scenes.IsRunning()) scenes = StartStep(PlayScenes());
}

// --- All that comes of it.

Step QuestResultDeckView::PlayScenes() {
  const bool isQuest = static_cast<bool>(quest);
  const Models::ExpeditionFinish none;
  const auto userLevel = isQuest ? quest->userLevel : context->expeditionFinishInfo->userLevel;
  if (userLevel && userLevel->diffUserLevel > 0) {
    const auto levelUp = std::make_shared<QuestResultLevelUpViewContext>();
    levelUp->userlevelInfo = userLevel;
    co_await ShowUntilClosed(levelUp);
  }
  co_await ShowDropCard(isQuest ? quest->dropCard : context->expeditionFinishInfo->dropCard);
  if (isQuest) co_await ShowDropCard(quest->eventGetCard);
  for (const auto& prize :
       isQuest ? quest->eventPointPrizes : context->expeditionFinishInfo->eventPointPrizes) {
    const auto popup = std::make_shared<QuestResultGetEventPrizePopupContext>();
    popup->EventPointPrize = prize;
    co_await ShowUntilClosed(popup);
  }
  if (isQuest && quest->limitTimeQuestId > 0) {
    co_await ShowUntilClosed(std::make_shared<QuestResultLimitEventViewContext>());
  }
  isOver = true;
  if (isQuest && co_await ShowFirstClear()) co_return;  // the player looks at the page until the next press
  GoOn();
}

Step QuestResultDeckView::ShowDropCard(Shared<Models::DropCard> card) {
  if (!card) co_return;
  const auto talk = std::make_shared<DailyTalkViewContext>();
  talk->dropCard = card;
  talk->eWinType =
      quest ? DailyTalkViewContext::WindowType::Quest : DailyTalkViewContext::WindowType::Expedition;
  co_await ShowUntilClosed(talk);
}

// True when there was something to tell.
StepOf<bool> QuestResultDeckView::ShowFirstClear() {
  using Constants = Finish::Constants;
  const int type = quest->popupType;
  const bool isOfTutorial =
      type == Constants::PopupTypeContinueChapter || type == Constants::PopupTypeContinuePart ||
      type == Constants::PopupTypeNoReleaseChapter || type == Constants::PopupTypeNoReleasePart;
  if (type == Constants::PopupTypeNone || (tutorialId != 0 && !isOfTutorial)) co_return false;
  const auto popup = std::make_shared<QuestResultFirstClearViewContext>();
  popup->popupType = type;
  popup->isTutorial = tutorialId != 0;
  co_await ShowUntilClosed(popup);
  if (popup->isNext) {
    const bool hasDecks =
        quest->nextQuest && !quest->nextQuest->scenarioFlg && quest->questType != Constants::QuestTypeLore;
    hasDecks ? ChangeToDecks(quest->nextQuest) : LeadToQuest();
  } else if (tutorialId != 0) {
    TutorialService::Instance()->TutorialStart(std::exchange(tutorialId, 0));
  }
  co_return true;
}

// --- The way on.

void QuestResultDeckView::GoOn() {
  constexpr i64 kEndOfTheBeginning = 10010212, kSecondStory = 2;
  if (tutorialId != 0) return TutorialService::Instance()->TutorialStart(std::exchange(tutorialId, 0));
  AppReviewService& reviews = AppReviewService::Instance();
  const bool mayAsk = quest && quest->firstAttained && IsPhone();
  const Callback<void()> lead = {this, [this] { Lead(); }};
  if (mayAsk && quest->questType == Finish::Constants::QuestTypeMain &&
      quest->questId == kEndOfTheBeginning && reviews.CheckReviewable(AppReviewType::QuestClear)) {
    return reviews.OpenView(AppReviewType::QuestClear, "", lead);
  }
  if (mayAsk && quest->questType == Finish::Constants::QuestTypeLore && quest->stageId == kSecondStory &&
      reviews.CheckReviewable(AppReviewType::CardQuestClear)) {
    for (const auto& growth : quest->growthCardList) {
      if (growth->card && growth->card->cardId == quest->cardId) {
        return reviews.OpenView(AppReviewType::CardQuestClear, growth->card->cardName, lead);
      }
    }
  }
  Lead();
}

void QuestResultDeckView::Lead() {
  if (quest) {
    LeadToQuest();
  } else {
    context->startDeckSelectEvent(this);
  }
}

void QuestResultDeckView::LeadToQuest() {
  if (quest->questType == Finish::Constants::QuestTypeLore) {
    const auto stories = std::make_shared<QuestViewContext>();
    stories->eStartWindow = QuestViewContext::StartWindowType::Lore;
    stories->memory.emplace();
    stories->memory->loreCardId = std::to_string(quest->cardId);
    stories->memory->questId = std::to_string(quest->questId);
    return ViewService::Instance()->ChangeView(stories);
  }
  const bool isNext = quest->firstAttained && quest->nextQuest;
  const bool isTop = quest->questType == Finish::Constants::QuestTypeWeek && quest->isTop;
  isNext || isTop ? ChangeToQuests(PlaceOnMap(*quest)) : ChangeToDecks(StageToRetry());
}

// The same stage once more, with what was staked on it.
Shared<Models::QuestStage> QuestResultDeckView::StageToRetry() const {
  const auto stage = New<Models::QuestStage>();
  stage->partId = quest->partId;
  stage->chapterId = quest->chapterId;
  stage->stageId = quest->stageId;
  stage->questId = std::to_string(quest->questId);
  stage->questName = quest->questName;
  stage->questType = quest->questType;
  stage->targetLv = static_cast<i32>(quest->targetLv);
  stage->battleFlg = quest->battleFlg;
  stage->needBattleSkipBet = quest->needBattleSkipBet;
  stage->needDeckLv = quest->needDeckLv;
  stage->battleSkipFlag = quest->battleSkipFlag;
  stage->specialEffects = quest->specialEffects;
  stage->moneyQuestBetCount = static_cast<i32>(quest->moneyQuestBetCount);
  stage->expQuestBetCount = static_cast<i32>(quest->expQuestBetCount);
  stage->boxQuestBetCount = static_cast<i32>(quest->boxQuestBetCount);
  stage->needQuestBet = quest->dailyEventQuestBetCount;
  stage->challengeConditions = quest->challengeConditions;
  stage->isBattleSkip = quest->isBattleSkip;

  stage->targets = List<Models::QuestStage::Target>::Of();
  for (const auto& target : quest->targetList) {
    stage->targets->push_back(New<Models::QuestStage::Target>(
        JsonDictionary::Of({{"target_id", std::to_string(target->targetId)},
                            {"target_description", target->targetDescription},
                            {"target_clear", std::to_string(target->targetClear)}})));
    if (target->targetClear > 0) ++stage->clearCount;
  }
  stage->rank = -1;
  for (const auto& prize : quest->rankPrizeList) {
    if (prize->point > stage->clearCount) break;
    ++stage->rank;
  }
  return stage;
}

void QuestResultDeckView::ChangeToQuests(QuestSelectMemory memory) const {
  const auto quests = std::make_shared<QuestViewContext>();
  quests->memory = std::move(memory);
  ViewService::Instance()->ChangeView(quests);
}

void QuestResultDeckView::ChangeToDecks(const Shared<Models::QuestStage>& stage) const {
  stage->questType = quest->questType;  // also where the next one does not say
  switch (quest->questType) {
    case Finish::Constants::QuestTypeWeek:
      return ChangeTo<DeckSelectWeekViewContext>(stage);
    case Finish::Constants::QuestTypeFestival:
      return ChangeTo<DeckSelectFestivalViewContext>(stage);
    default:
      return ChangeTo<DeckSelectViewContext>(stage);
  }
}

template <class Choice>
void QuestResultDeckView::ChangeTo(const Shared<Models::QuestStage>& stage) const {
  constexpr int kStages = 2;
  const auto decks = std::make_shared<Choice>();
  decks->data = stage;
  decks->selectMemory = PlaceOnMap(*quest);
  decks->selectMemory->selectIdType = kStages;
  decks->isRetry = stage != quest->nextQuest;
  if (decks->isRetry) decks->shared = context->shared;
  ViewService::Instance()->ChangeView(decks);
}

namespace {

const platform::Screen<QuestResultDeckView> screen("QuestResultDeckView");

}  // namespace

}  // namespace Korvath
