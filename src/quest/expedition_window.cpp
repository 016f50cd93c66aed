/*
 * Runs the expedition menu: four landing stages, the offers of the chosen one, and the ships that
 * are out. The server's list, or a newer list of running ships, is stored in one record, and Show
 * rebuilds cards and offers from it. The cards count down by themselves, and when the last one
 * reaches zero the window announces it and asks for the list anew. A click on a ship that is home
 * collects its reward; a click on one still away selects it for calling back or for paying to
 * finish. Three step handles keep questions, collecting and refreshing from being started twice by
 * such clicks and updates.
 */
#include "quest/expedition_window.h"

#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "net/commands/facilities.h"
#include "net/commands/quests.h"
#include "platform/objects/object_builder.h"
#include "platform/text.h"
#include "quest/quest_window.h"
#include "services/rpc_service.h"
#include "services/sound_service.h"
#include "services/tutorial_service.h"
#include "stage/modal_service.h"
#include "stage/popups.h"
#include "stage/view_service.h"
#include "widgets/facility/waiting.h"

namespace Korvath {

namespace {

using Status = Models::QuestExpedition::Status;

const platform::Part<ExpeditionButton> button;
const platform::Part<ExpeditionCard> card;
const platform::Part<ExpeditionRewardModel> reward;
const platform::Part<AnimatorObject> animation;
const platform::Part<ExpeditionMenuWindow> window;

std::string DifficultyKey(int difficulty) {
  // A difficulty of 0 gives "type1" and one of 7 gives "type4", so the key stays within the four.
  return platform::Format("type{0}", std::clamp(difficulty, 1, 4));
}

i64 ToNumber(const std::string& id) {
  return JsonObject(id).As<i64>();
}

const Models::Deck& DeckOf(const Status& status) {
  // Static, because a reference to it is returned. A status without a deck then reads as one with
  // no heroes.
  static const Models::Deck nobody;
  return status.deck ? *status.deck : nobody;
}

}  // namespace

// --- Offers.

void ExpeditionButton::Setup(const Models::ExpeditionModel& expedition) {
  titleText->SetInputText(expedition.expeditionName);
  difficulty->ChangeTexture(DifficultyKey(expedition.difficulty));
  badge->Show(i64{expedition.badge});
  // A plaque starts out as not taken. SetExpeditionState has to come after Setup, or its text
  // would be hidden again.
  stateText->object.SetActive(false);
  ChangeClickButton(false);
}

void ExpeditionButton::SetExpeditionState(int deckIndex) {
  constexpr int kDecks = 10;
  // Grey in both cases, as nothing more can start from a stage whose ship is out; the text is for
  // the one expedition that is under way.
  button->image->material = platform::Material::Named("grey");
  stateText->object.SetActive(deckIndex >= 0);
  // Decks count from 0 but are named from 1: index 2 asks for the numeral of 3.
  if (deckIndex >= 0)
    stateText->SetInputText(
        platform::Format("第{0}部隊遠征中", GetKanjiNumber(deckIndex < kDecks ? deckIndex + 1 : 1)));
}

void ExpeditionRewardModel::Setup(i64 resource, i64 iconId, i64 quantity, const std::string& name) {
  constexpr const char* kResources[] = {"白餅", "融酒", "天青石", "犬張子"};
  // Resources 1 to 4 take name and picture from the fixed lists; for other numbers the given name
  // and icon are used.
  nameText->text = resource >= 1 && resource <= 4 ? kResources[resource - 1] : name;
  itemImage->sprite = resource >= 1 && resource <= 4
                          ? resources[resource - 1]
                          : AssetBundleService::LoadAsset<Sprite>(ImageHelper::GetItemIconPath(iconId));
  // A single item goes without a number, while a resource shows it even for 1.
  getCountText->text = quantity > 1 || resource > 0 ? std::to_string(quantity) : "";
}

void ExpeditionRewardModel::FillUp(const Template<ExpeditionRewardModel>& prefab, const Ref<Object>& row,
                                   int count) {
  // The children are counted once, before the loop adds more: a row that holds four, with a count
  // of 6, gets two. A row that is already full gets none.
  for (int filled = static_cast<int>(row->Children().size()); filled < count; ++filled)
    prefab.Create(row)->itemImage->object.SetActive(false);
}

// --- Ships.

void ExpeditionCard::Setup(const Shared<Models::QuestExpedition::Status>& out) {
  // Null means that the place is free. The old countdown may stay then, since IsEnd looks at the
  // status first.
  status = out;
  free->SetActive(!out);
  content->SetActive(static_cast<bool>(out));
  if (!out) return;
  // From here the remaining time runs on without asking the server.
  end = Countdown(out->restTime);
  const auto& heroes = DeckOf(*out).cards;
  const auto leader = std::ranges::find_if(heroes, [](const auto& each) { return each->leader; });
  // The leader is shown, else the first hero, else a blank card, so the lines below always have a
  // card to read.
  const Shared<Models::Card> shown = leader != heroes.end() ? *leader
                                     : heroes.empty()       ? New<Models::Card>()
                                                            : heroes[0];
  const Models::Card& hero = *shown;
  cardEffect->Setup(shown);
  charaImage->sprite = AssetBundleService::LoadAsset<Sprite>(
      ImageHelper::GetCardIconLPath(hero.cardId, hero.rarity, hero.colorType));
  // The deck index starts at 0, the keys of these pictures at 1.
  squadIcon->ChangeTexture(DeckOf(*out).deckIndex + 1);
  jobIcon->Show(hero);
  generationIcon->object.SetActive(hero.generation > 1);
  generationIcon->ChangeTexture(hero.generation);
  soulText->text = platform::Format("魂 {0}/{1}", hero.soul, hero.maxSoul);
  lvText->text = platform::Format("Lv.{0}", hero.level);
}

void ExpeditionCard::OnUpdate() {
  constexpr platform::Color kDone{0.35f, 0.85f, 0.4f, 1}, kOut{0.9f, 0.8f, 0.4f, 1},
      kOver{1, 0.98f, 0.29f, 1}, kGrey{0.5f, 0.5f, 0.5f, 1}, kWhite;
  if (!status) return;
  // Worked out anew with each update, so the card changes its look when the countdown ends, with
  // no word from the server. A null material takes the grey off again when the card is used for
  // another ship.
  const bool isEnd = IsEnd();
  compObject->SetActive(isEnd);
  const auto material = isEnd ? platform::Material::Named("grey") : nullptr;
  for (const Ref<ui::Image>& image : {charaImage, squadIcon->Image(), generationIcon->Image()})
    image->material = material;
  jobIcon->SetGrayScale(isEnd);
  for (const Ref<ui::Text>& text : {soulText, lvText}) text->color = isEnd ? kGrey : kWhite;
  timeText->color = isEnd ? kOver : kWhite;
  stateText->text = isEnd ? "遠征完了" : status->situation;
  stateText->color = isEnd ? kDone : kOut;
  // What does not fit walks by.
  constexpr double kSpeed = 40;
  // With a room of 200 and a text of 300, the position runs from 200 down to -300 and starts over,
  // so the text comes in at one side and leaves fully at the other. A text of 100 fits and rests
  // at 50, in the middle.
  const float room = stateText->object.Size().x, width = stateText->PreferredSize().x;
  const double walked = std::fmod(Clock::RealTime() * kSpeed, width + room);
  stateText->object.SetPosition({width > room ? room - static_cast<float>(walked) : (room - width) / 2, 0});
  timeText->text = TimeText(Rest());
}

Step AnimatorObject::PlayAnimation() {
  const Ref<platform::Animator> animator = animatorPrefab.Create(&object);
  animator->SetTrigger("Play");
  // The trigger gets a frame to take hold before the length of the state is read.
  co_await NextFrame();
  co_await Seconds(animator->StateLength());
  animator->object.Destroy();
}

// --- The window.

void ExpeditionMenuWindow::OnCreated() {
  tabRow->onChange.Add(this, [this](int) {
    HideDetail();
    ShowOffers();
  });
  // The index is captured by value, so each card reports its own place and not the final one.
  for (int index = 0; index < std::ssize(cards); ++index) {
    cards[index]->onClickEvent.Add(this, [this, index] { OnClickCard(index); });
  }
  // Both buttons share one handle, so while a question is open a press on either of them does
  // nothing.
  const auto act = [this](Step (ExpeditionMenuWindow::*action)()) {
    if (!asking.IsRunning()) asking = StartStep((this->*action)());
  };
  // Copies act, which is a local and gone once OnCreated returns; a captured reference to it would
  // dangle.
  stopButton->OnPress(this, [=] { act(&ExpeditionMenuWindow::CallBack); });
  immediateButton->OnPress(this, [=] { act(&ExpeditionMenuWindow::FinishAtOnce); });
  deckSelectButton->OnPress(this, [this] { OpenDeckSelect(shown, -1); });
  detailCloseButton->OnPress(this, [this] { HideDetail(); });
  detail->SetActive(false);
}

Step ExpeditionMenuWindow::Setup() {
  co_await AssetBundleService::LoadAssetBundleAsync("ExpeditionTitles");
  co_await Update();
}

Step ExpeditionMenuWindow::Update() {
  // Replaces the whole record, offers included. Take, in contrast, puts new statuses into the
  // present one and so needs an Update before it.
  questExpedition = New<Models::QuestExpedition>(
      co_await Ask(Commands::Expedition::GetExpeditionList(), "一覧の取得に失敗しました"));
  Show();
}

void ExpeditionMenuWindow::Take(const JsonCollection& running) {
  questExpedition->UpdateStatusList(running);
  Show();
}

// The order matters. HideDetail still works on the old plaques, ShowOffers reads the statuses that
// ShowCards has just given to the cards, and IsCounting has to see the new countdowns.
void ExpeditionMenuWindow::Show() {
  Models::QuestExpedition::LocalNotificationExpeditions(questExpedition->status);
  HideDetail();
  ShowCards();
  ShowOffers();
  wasCounting = IsCounting();
}

// --- Time passes.

bool ExpeditionMenuWindow::IsCounting() const {
  return std::ranges::any_of(cards, [](const auto& card) { return card->IsOut() && !card->IsEnd(); });
}

// The last one to come back is announced, but not into the middle of something else.
void ExpeditionMenuWindow::OnUpdate() {
  // A selected ship that has come home can be neither called back nor hurried, so its selection is
  // dropped and both buttons go off.
  if (selectIndex >= 0 && cards[selectIndex]->IsEnd()) Choose(-1);
  // Acts on the change from counting to not counting: with ships due in 10 and 30 seconds it asks
  // once, after 30. While collecting or refreshing runs, the flag stays set and a later update
  // tries again.
  if (!wasCounting || IsCounting() || collecting.IsRunning() || refreshing.IsRunning()) return;
  // Cleared before the check below, so a return that falls into deck selection is let go, not put
  // off.
  wasCounting = false;
  if (!ViewService::GetView<ViewBase>("DeckSelectExpeditionView")) AskAnew(false);
}

void ExpeditionMenuWindow::OnPaused(bool paused) {
  // No update need have run during the pause, so the flag still tells whether a ship was under way
  // before it.
  if (!paused && wasCounting && !refreshing.IsRunning() && !TutorialService::Instance()->already())
    AskAnew(true);
}

void ExpeditionMenuWindow::AskAnew(bool isBack) {
  WithdrawQuestion();
  refreshing = StartStep(Refresh(isBack));
}

Step ExpeditionMenuWindow::Refresh(bool isBack) {
  // The notice is awaited first; the cards and offers change after it.
  co_await TellTimeIsUp(isBack);
  co_await Update();
}

// Whether to call a ship back, or to pay for it: it may be home by now.
void ExpeditionMenuWindow::WithdrawQuestion() {
  // The handle covers both kinds of question. The offer to pay is tried first, and the question
  // about calling back is looked for if there was none to withdraw.
  if (!asking.IsRunning() || WithdrawOffer()) return;
  if (const Ref<ViewBase> question = ViewService::GetView<ViewBase>("LossQuestionView"))
    ViewService::Instance()->RemoveView(question);
}

void ExpeditionMenuWindow::ShowOffers() {
  const Models::QuestExpedition& all = *questExpedition;
  const List<Models::ExpeditionModel> offers[] = {all.tab1Expeditions, all.tab2Expeditions,
                                                  all.tab3Expeditions, all.tab4Expeditions};
  // Tab and card share an index: the offers of the second tab belong to cards[1].
  const Shared<Status> out = cards[tabRow->Chosen()]->Status();
  takenText->SetActive(static_cast<bool>(out));
  scrollPager->AllChildDestroy();
  buttons.clear();
  for (const auto& expedition : offers[tabRow->Chosen()]) {
    const int index = static_cast<int>(buttons.size());
    const Ref<ExpeditionButton>& added = buttons.emplace_back(expeditionButton.Create());
    scrollPager->SetChild(added->object);
    added->Setup(*expedition);
    // The expedition under way gets its deck's index, the others of this tab -1, which greys them
    // without the text.
    if (out)
      added->SetExpeditionState(out->expeditionId == expedition->expeditionId ? DeckOf(*out).deckIndex : -1);
    // Keeps the index and not "added", which refers into a vector that may move its elements as it
    // grows.
    added->onClickEvent.Add(this, [this, index, expedition] {
      // Has to be read before HideDetail, which would make it false. This is how a second press on
      // the same plaque closes the detail.
      const bool isShown = detail->IsActive() && shown == expedition;
      HideDetail();
      if (isShown) return;
      buttons[index]->ChangeClickButton(true);
      ShowDetail(expedition);
      TutorialService::Instance()->OnCheckPoint();
    });
  }
  scrollPager->SetIndex(0);
  scrollPager->SetButtonFallNoShow();
}

void ExpeditionMenuWindow::ShowCards() {
  for (int tab = 0; tab < std::ssize(cards); ++tab) {
    // tabId counts from 1, so cards[0] takes the status with tabId 1. A tab without a status gets
    // null and shows a free place.
    const auto out = std::ranges::find_if(questExpedition->status,
                                          [=](const auto& status) { return status->tabId == tab + 1; });
    cards[tab]->Setup(out == questExpedition->status.end() ? nullptr : *out);
  }
  // A selection made before may now point at another ship or at a free place.
  Choose(-1);
}

// --- One of them in detail.

void ExpeditionMenuWindow::ShowDetail(const Shared<Models::ExpeditionModel>& expedition) {
  // Remembered for the deck button, and to recognise a second press on the same plaque.
  shown = expedition;
  situation->SetActive(false);
  detail->SetActive(true);
  areaText->text = expedition->areaName;
  contentText->text = expedition->discription;
  difficulty->ChangeTexture(DifficultyKey(expedition->difficulty));
  // The conditions are appended, so those of the expedition shown before must go first.
  conditionText->text.clear();
  for (const std::string& condition : expedition->conditions) conditionText->text += condition + "\n";
  needMoneyText->text = std::to_string(expedition->needMoney);
  const i64 time = expedition->needTime;
  // 5025 seconds read "01 : 23 : 45".
  needTimeText->text = platform::Format("{0:00} : {1:00} : {2:00}", time / 3600, time / 60 % 60, time % 60);
  constexpr int kPlaces = 6;
  for (const auto& [row, prizes] : {std::pair(greatContent, expedition->greatSuccessPrizes),
                                    std::pair(successContent, expedition->successPrizes)}) {
    // Emptied first, as FillUp counts children and old prizes would take up places.
    row->DestroyChildren();
    for (const auto& prize : prizes) {
      rewardPrefab.Create(row)->Setup(
          prize->resourceNumber, ToNumber(prize->iconId),
          prize->resourceNumber > 0 ? prize->resourceQuantity : prize->itemQuantity, prize->itemName);
    }
    ExpeditionRewardModel::FillUp(rewardPrefab, row, kPlaces);
  }
  // A stage sends out one ship at a time, so an expedition can be read while its ship is away, but
  // not started.
  deckSelectButton->SetInteractable(!cards[tabRow->Chosen()]->IsOut());
}

// Leaves "shown" as it is, so that alone does not tell whether the detail is open; the plaques
// check its object as well.
void ExpeditionMenuWindow::HideDetail() {
  for (const Ref<ExpeditionButton>& each : buttons) each->ChangeClickButton(false);
  detail->SetActive(false);
  situation->SetActive(true);
}

bool ExpeditionMenuWindow::OnClickBack() {
  if (!detail->IsActive()) return false;
  HideDetail();
  return true;
}

void ExpeditionMenuWindow::OpenDeckSelect(const Shared<Models::ExpeditionModel>& expedition, int deckIndex) {
  const auto choice = std::make_shared<DeckSelectExpeditionViewContext>();
  choice->expedition = expedition;
  choice->deckIndex = deckIndex;
  // Once a deck has set out, the whole list is fetched again, and the new ship appears on its
  // card.
  choice->onStartEvent = {this, [this] { StartStep(Update()); }};
  ViewService::Instance()->AddView(choice);
}

// --- What is out.

void ExpeditionMenuWindow::OnClickCard(int index) {
  if (!cards[index]->IsOut()) return;
  if (cards[index]->IsEnd()) {
    // Clicks while a reward is being collected are dropped, or the same expedition would be
    // completed twice.
    if (!collecting.IsRunning()) collecting = StartStep(Collect(cards[index]->Status()));
    return;
  }
  // A click on the selected ship takes the selection back.
  Choose(selectIndex == index ? -1 : index);
}

// -1 selects none. The two buttons work just while something is selected, which is what lets
// CallBack and FinishAtOnce use selectIndex without a check.
void ExpeditionMenuWindow::Choose(int index) {
  selectIndex = index;
  for (int each = 0; each < std::ssize(cards); ++each) cards[each]->SetSelect(each == selectIndex);
  stopButton->SetInteractable(selectIndex >= 0);
  immediateButton->SetInteractable(selectIndex >= 0);
}

// The status is taken by value, since the Update below gives the cards new ones while this step
// still runs.
Step ExpeditionMenuWindow::Collect(Shared<Status> status) {
  constexpr i64 kIsBack = 10230002;
  const JsonDictionary answer = co_await Ask(Commands::Expedition::Complete(ToNumber(status->expeditionId)));
  for (const auto& hero : DeckOf(*status).cards) {
    if (hero->leader) SoundService::Instance()->LoadAndPlay_Voice(hero->cardId, kIsBack);
  }
  co_await Update();  // what is on offer tells how it went
  {
    // Lives for this block, so the cover is gone before the result is shown.
    const LoadingLightCover cover;
    co_await expeditionAnimation->PlayAnimation();
  }
  const auto result = std::make_shared<ExpeditionResultViewContext>();
  result->expeditionFinish = New<Models::ExpeditionFinish>(answer.GetObject("result").Dictionary());
  co_await ShowUntilClosed(result);
  // isAgain was set by the result screen in the context that both share.
  if (!result->isAgain) co_return;
  // Searched in the list that Update has just brought; if the expedition is no longer in it,
  // nothing opens.
  for (const auto& expedition : questExpedition->expeditions) {
    if (expedition->expeditionId == result->expeditionFinish->expeditionId)
      co_return OpenDeckSelect(expedition, result->expeditionFinish->deckIndex);
  }
}

Step ExpeditionMenuWindow::FinishAtOnce() {
  constexpr i32 kExpedition = 7;
  // Card and status are held from the start, because the selection may be dropped while the
  // question is open.
  const Ref<ExpeditionCard> card = cards[selectIndex];
  const Shared<Status> status = card->Status();
  const auto question = std::make_shared<PayHurryViewContext>();
  question->title = "すぐに終える";
  question->message = status->expeditionName;
  question->yes = "すぐに終える";
  co_await OfferForMagic(question,
                         Commands::Facility::EstimateSkipMagic(kExpedition, static_cast<i32>(card->Rest())));
  // The ship may have come home in the meantime, and then there is nothing left to pay for.
  if (!question->isPaid || card->IsEnd()) co_return;
  const JsonDictionary answer =
      co_await Ask(Commands::Expedition::SkipWait(ToNumber(status->expeditionId), question->price));
  // The ships are shown in their new state before the change in price is told.
  Take(answer.GetObject("status").Collection());
  co_await TellPriceChange(answer);
}

Step ExpeditionMenuWindow::CallBack() {
  // Held for the same reason as in FinishAtOnce: selectIndex may be -1 once the question has
  // closed.
  const Ref<ExpeditionCard> card = cards[selectIndex];
  const Shared<Status> status = card->Status();
  const auto question = std::make_shared<LossQuestionViewContext>(
      platform::Format("「{0}」の部隊を呼び戻しますか？\n報酬は得られません。", status->expeditionName),
      "呼び戻す", "やめる");
  co_await ShowUntilClosed(question);
  if (question->isYes && !card->IsEnd())  // or the reward would be lost
    Take(co_await AskList(Commands::Expedition::ForceReturn(ToNumber(status->expeditionId))));
}

}  // namespace Korvath
