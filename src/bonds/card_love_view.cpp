/*
 * Lets the player pick a hero, page through the pairs he forms with others and open the stories of
 * a pair. CardLoveView holds the choice and opens CardLoveDetailView as a modal, handing over the
 * hero, the loaded list and a partner's id. The detail view asks for the hero's pairs, filters
 * them into currentList and draws the one at pos; whatever changes the list or pos ends in
 * SetupStories. Reading a story leaves with a context that carries hero, list and partner, from
 * which CardLoveView opens the same modal again.
 */
#include "bonds/hero_picker.h"
#include "contexts/bonds.h"
#include "contexts/home.h"
#include "contexts/story.h"
#include "net/commands/heroes.h"
#include "platform/objects/object_builder.h"
#include "platform/objects/scenes.h"
#include "platform/text.h"
#include "services/rpc_service.h"
#include "services/save_data_service.h"
#include "services/sound_service.h"
#include "stage/view_service.h"
#include "widgets/buttons/buttons.h"
#include "widgets/buttons/home_button_sub.h"
#include "widgets/figures/keyed_lwf.h"
#include "widgets/pointer/hover.h"
#include "widgets/shown/vertical_text.h"

namespace Korvath {

namespace {

constexpr const char* kFailed = "英傑の取得に失敗しました。";

// An empty answer gives an empty list, not a null one. The difference matters, because
// CardLoveView takes a null list as the sign that it must ask.
StepOf<List<Models::Card>> AskHeroes() {
  List<Models::Card> heroes = List<Models::Card>::Of();
  for (const JsonObject& hero : co_await AskList(Commands::CardBox::GetCardsAll(), kFailed))
    heroes->push_back(New<Models::Card>(hero.Dictionary()));
  co_return heroes;
}

// The hero whose bonds are seen is chosen, and his pairs are shown.
class CardLoveView : public HeroPicker {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto context = event.GetContext<CardLoveViewContext>();
    backButton->OnPress(this, [] { ChangeView<CollectionViewContext>(); });
    homeButton->Setup();
    homeButton->onClickEvent.Add(this, [] { ChangeView<HomeViewContext>(); });
    // Partner 0 asks for no pair in particular: when no pair names that id, the detail view stays
    // on the first one.
    okButton->OnPress(this, [this] { OpenDetail(0); });
    Begin(SaveDataKeys::SelectFilterSortCardLove);
    selectCardInfo = context->card;
    ShowHeroes(context->cards ? context->cards : co_await AskHeroes());
    TurnToChosen();
    // Both are set on the way back from a story. OpenDetail reads selectCardInfo and allCardList,
    // so it has to wait until the hero is set and the list is shown.
    if (context->card && context->cards) OpenDetail(context->partnerId);
  }
  void OnViewDidAdd(ViewLoadEvent) override { SoundService::Instance()->Play(BgmKeys::MainTheme); }
  void OnUpdateByMailBox(const std::vector<std::string>&) override { StartStep(Reload()); }

 private:
  // Pressed again, or with a spirit, nobody is chosen.
  void OnPressed(const Shared<Models::Card>& hero) override {
    const bool isSpirit = hero->cardType == Models::Card::Constants::CardTypeSynthesis;
    Select(isSpirit || IsChosen(*hero) ? nullptr : hero);
  }
  i64 CountHeroes() const override { return std::ssize(allCardList); }  // spirits are among them
  // Passes the choice on even when nobody is chosen; the detail view then wires its back button
  // and loads nothing.
  void OpenDetail(i64 partnerId) {
    const auto detail = std::make_shared<CardLoveDetailViewContext>();
    detail->card = selectCardInfo;
    detail->cards = allCardList;
    detail->partnerId = partnerId;
    ViewService::Instance()->AddModalView(detail);
  }
  Step Reload() { ShowHeroes(co_await AskHeroes()); }

  Ref<HomeButtonSub> homeButton = scene["homeButton"];
};

// One hero of a pair.
class CardLoveDetailInfo : public Component {
 public:
  // The object is switched on first, because SetupStories hides the right side before it draws a
  // pair and brings it back through this call.
  void Setup(const Models::Card& hero) {
    object.SetActive(true);
    characterImage->ShowCard(hero.cardId, hero.rarity);
    jobIcon->Show(hero);
    characterName->text = hero.cardName;
    // The gauge counts from startExp: with startExp 100, nextExp 300 and exp 150 it gets 50 of
    // 200, while the text shows the full 150.
    expGuage->SetExpInfo(hero.exp - hero.startExp, hero.nextExp - hero.startExp);
    exp->text = std::to_string(hero.exp);
    level->text = std::to_string(hero.level);
    soul->text = platform::Format("{0}/{1}", hero.soul, hero.maxSoul);
    tribeSetIcon->object.SetActive(hero.generation == 2 || hero.generation == 3);
    tribeSetIcon->SetTribeInfo(std::to_string(hero.tribe), std::to_string(hero.parentTribe1),
                               std::to_string(hero.parentTribe2), std::to_string(hero.generation));
  }

 private:
  Ref<UICharacterUp> characterImage = scene["characterImage"];
  Ref<JobMark> jobIcon = scene["jobIcon"];
  Ref<ui::Text> characterName = scene["characterName"];
  Ref<ExpGuage> expGuage = scene["expGuage"];
  Ref<ui::Text> exp = scene["exp"];
  Ref<ui::Text> level = scene["level"];
  Ref<ui::Text> soul = scene["soul"];
  Ref<TribeSetIcon> tribeSetIcon = scene["tribeSetIcon"];
};
const platform::Part<CardLoveDetailInfo> infoPart;

// One of the stories of a pair. It is tied shut until they are fond enough of each other.
class CardLoveDetailStory : public Component, public HoverHandler {
 public:
  void Setup(const JsonObject& story) {
    const bool isOpen = story["quest_opened"].As<bool>();
    storyName->SetInputText(story["quest_name"].ToString());
    unreleasedFrame->SetActive(!isOpen);
    // A shut story with need_love 30 reads 親密度30. An open one, or one that names no need, shows
    // nothing.
    needText->text = isOpen || story["need_love"].IsNothing() ? "" : "親密度" + story["need_love"].ToString();
    newIcon->Show(story["new"].As<bool>() ? "new" : "");
    button->SetInteractable(isOpen);
    overObject->SetActive(false);
  }
  const Ref<ui::Button>& Button() const { return button; }

  // Leaving switches the mark off in either case, but entering a shut story does not switch it on,
  // since Setup made its button not interactable.
  void OnHover(bool isOver) override { overObject->SetActive(isOver && button->IsInteractable()); }

 private:
  Ref<ui::Button> button = scene["button"];
  Ref<VerticalText> storyName = scene["storyName"];
  Ref<Object> unreleasedFrame = scene["unreleasedFrame"];
  Ref<ui::Text> needText = scene["needText"];
  Ref<StatusBadge> newIcon = scene["newIcon"];
  Ref<Object> overObject = scene["overObject"];
};
const platform::Part<CardLoveDetailStory> storyPart;

// Two heroes, tied by a red thread.
class CardLoveDetailView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override;
  void OnUpdateByMailBox(const std::vector<std::string>&) override { StartStep(Reload()); }

 private:
  StepOf<JsonCollection> AskPairs() {
    return AskList(Commands::CardLove::GetLoveList(static_cast<i32>(context->card->cardId)), kFailed);
  }
  Step Reload();
  void ShowPairs(const JsonCollection& pairs);
  void ShowThoseWith(bool stories);
  void Turn(int by);
  void SetupStories();
  Shared<Models::Card> PartnerIn(const JsonObject& love) const;
  void ReadStory(const std::string& questId, i64 partnerId);

  Ref<CardLoveDetailInfo> leftSide = scene["leftSide"];
  Ref<CardLoveDetailInfo> rightSide = scene["rightSide"];
  Ref<CheckBoxButton> checkButton = scene["checkButton"];  // only those who have a story together
  Ref<Object> storyBlock = scene["storyBlock"];            // all that there is only with a partner
  Ref<Object> noneText = scene["noneText"];
  Ref<ui::Text> korvathdo = scene["korvathdo"];
  Ref<Object> heartBeat = scene["heartBeat"];
  Ref<Object> storyContainer = scene["storyContainer"];
  Template<CardLoveDetailStory> cardLoveStoryTemplate = scene["cardLoveStoryTemplate"];
  Ref<ui::Button> characterPagerLeft = scene["characterPagerLeft"];
  Ref<ui::Button> characterPagerRight = scene["characterPagerRight"];
  Ref<ui::Text> characterCountText = scene["characterCountText"];
  Ref<ui::Button> backButton = scene["backButton"];
  Ref<FlickHandler> flick = scene["flick"];
  std::shared_ptr<CardLoveDetailViewContext> context;
  // The first keeps the pairs as they came; currentList is the part that the check box lets
  // through. pos is an index into currentList and stays below its size, or 0 when it is empty.
  std::vector<JsonObject> all, currentList;
  std::size_t pos = 0;
};

Step CardLoveDetailView::OnViewDidLoad(ViewLoadEvent event) {
  context = event.GetContext<CardLoveDetailViewContext>();
  // Wired before the first return and the first wait, so the view can be closed without a hero and
  // while the pairs are still loading.
  backButton->OnPress(this, [this] { RemoveSelf(); });
  if (!context->card) co_return;
  leftSide->Setup(*context->card);
  ShowPairs(co_await AskPairs());
  // The partner may stand on either side of a pair, so both ids are compared. If the third pair
  // names him, pos becomes 2. Without a match pos stays where ShowPairs left it.
  for (std::size_t at = 0; at < currentList.size(); ++at) {
    for (const char* key : {"card_id_1", "card_id_2"}) {
      if (currentList[at][key].As<i64>() == context->partnerId) pos = at;
    }
  }
  SetupStories();
  // Hooked up after ShowPairs, so that its SetChecked(true) does not reach this handler during
  // loading.
  checkButton->OnCheckChanged = {this, [this] { ShowThoseWith(checkButton->Checked()); }};
  characterPagerLeft->OnPress(this, [this] { Turn(-1); });
  characterPagerRight->OnPress(this, [this] { Turn(1); });
  flick->SetLister({this, [this](const FlickHandler::Param& move) {
                      if (FlickHandler::isLeft(move, FlickHandler::GestureAngle)) Turn(1);
                      if (FlickHandler::isRight(move, FlickHandler::GestureAngle)) Turn(-1);
                    }});
}

// The heroes are renewed before the pairs are drawn, because PartnerIn looks the partner up in
// context->cards.
Step CardLoveDetailView::Reload() {
  context->cards = co_await AskHeroes();
  ShowPairs(co_await AskPairs());
}

// Keeps the place over a reload where it can. The place is an index, not a pair: at index 2 the
// third pair of the new list is shown, whichever it is. If only two are left, the view stays on
// the first.
void CardLoveDetailView::ShowPairs(const JsonCollection& pairs) {
  all.assign(pairs.begin(), pairs.end());
  checkButton->SetChecked(true);  // which leads back to the first, where it was not
  const std::size_t before = pos;
  ShowThoseWith(true);
  if (before >= currentList.size()) return;
  pos = before;
  SetupStories();
}

// Filters from the full set each time, so unticking brings back the pairs without a story. An old
// pos would point into another list, so it starts again at 0.
void CardLoveDetailView::ShowThoseWith(bool stories) {
  currentList.clear();
  std::ranges::copy_if(all, std::back_inserter(currentList), [stories](const JsonObject& love) {
    return !stories || love["has_quest"].As<i64>() == 1;
  });
  checkButton->Text()->text = stories ? "Korvath伝承　有" : "Korvath伝承　無";
  pos = 0;
  SetupStories();
}

void CardLoveDetailView::Turn(int by) {
  const int count = static_cast<int>(currentList.size());
  if (count == 0) return;
  // Adding count keeps the sum from going negative before the remainder is taken. With 3 pairs,
  // back from 0 gives (0 - 1 + 3) % 3 = 2, and on from 2 gives (2 + 1 + 3) % 3 = 0.
  pos = static_cast<std::size_t>((static_cast<int>(pos) + by + count) % count);
  SetupStories();
}

// The chosen hero is left out by his cardId, since the pair may name him too. The result is null
// when the partner is not among the loaded heroes, so a caller must check it.
Shared<Models::Card> CardLoveDetailView::PartnerIn(const JsonObject& love) const {
  Shared<Models::Card> partner;
  for (const Shared<Models::Card>& hero : context->cards) {
    if (hero->cardId != context->card->cardId &&
        (hero->cardId == love["card_id_1"].As<i64>() || hero->cardId == love["card_id_2"].As<i64>()))
      partner = hero;
  }
  return partner;
}

void CardLoveDetailView::SetupStories() {
  const std::size_t count = currentList.size();
  storyBlock->SetActive(count > 0);
  // Hidden first, because Setup below brings it back only when the partner is found.
  rightSide->object.SetActive(false);
  noneText->SetActive(count == 0);
  for (const Ref<Object>& part :
       {Ref<Object>(&characterPagerLeft->object), Ref<Object>(&characterPagerRight->object),
        Ref<Object>(&characterCountText->object)})
    part->SetActive(count > 1);
  // Without a pair currentList[pos] does not exist, so nothing below may run.
  if (count == 0) return;
  constexpr i64 kFond = 50;
  const JsonObject love = currentList[pos];
  characterCountText->text = platform::Format("英傑数 {0}/{1}", pos + 1, count);
  const Shared<Models::Card> partner = PartnerIn(love);
  if (partner) rightSide->Setup(*partner);
  korvathdo->text = std::to_string(love["card_love"].As<i64>());
  heartBeat->SetActive(love["card_love"].As<i64>() >= kFond);
  // The strips of the pair shown before must go even when this one has no stories and the method
  // returns next.
  storyContainer->DestroyChildren();
  if (!love["has_quest"].As<bool>()) return;
  for (const JsonObject& story : love["quest_list"].Collection()) {
    const Ref<CardLoveDetailStory> strip = cardLoveStoryTemplate.Create(storyContainer);
    strip->object.MoveFirst();  // they are read from the right
    strip->Setup(story);
    // The ids are captured by value, as story and partner are gone by the time the button is
    // pressed. Without a partner, 0 goes along.
    strip->Button()->OnPress(this, [this, id = story["quest_id"].ToString(),
                                    partnerId = partner ? partner->cardId : 0] { ReadStory(id, partnerId); });
  }
}

// It leads back to this pair.
void CardLoveDetailView::ReadStory(const std::string& questId, i64 partnerId) {
  // CardLoveView opens the modal again only when it finds both card and cards, so both are filled
  // in here.
  const auto back = std::make_shared<CardLoveViewContext>();
  back->card = context->card;
  back->cards = context->cards;
  back->partnerId = partnerId;
  ViewService::Instance()->ChangeView(std::make_shared<CollectionTalkViewContext>(
      CollectionTalkViewContext::CollectionType::CardLove, questId, back));
}

const platform::Screen<CardLoveView> cardLoveView("CardLoveView");
const platform::Screen<CardLoveDetailView> cardLoveDetailView("CardLoveDetailView");

}  // namespace

}  // namespace Korvath
