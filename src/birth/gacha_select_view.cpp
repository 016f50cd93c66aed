/*
 * Runs the choice of two parents and the birth that follows, with one class for both generations.
 * Heroes are loaded into cardList, turned into frames in the pager, and put by Choose into one of
 * two places. The handlers that change picking or a place call Show, which works out popups,
 * buttons and marks anew from that state. AskPrice keeps the cost and waiting time current, and
 * CountDown moves the balls between its answers. OpenCheck refreshes the price and asks for
 * consent, then Draw sends the order and goes on to the talk or straight to the result.
 */
#include <numbers>

#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "assets/sound_service.h"
#include "contexts/birth.h"
#include "contexts/home.h"
#include "contexts/shop.h"
#include "core/save_data_service.h"
#include "net/commands/heroes.h"
#include "net/commands/home.h"
#include "net/rpc_service.h"
#include "platform/scenes.h"
#include "records/item_box.h"
#include "services/app_review_service.h"
#include "services/local_notification_service.h"
#include "services/tutorial_service.h"
#include "stage/view_service.h"
#include "widgets/heroes/card_icon.h"
#include "widgets/home_button_sub.h"
#include "widgets/scroll_pager.h"
#include "widgets/sort/sort_filter_button.h"
#include "widgets/ui_character.h"
#include "widgets/vertical_text.h"

namespace Korvath {

// Two parents are chosen, and a hero is born of them: of two out of the first heroes' book, or of two whom
// the player has.
class GachaSelectView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override;
  void OnViewDidAdd(ViewLoadEvent) override { SoundService::Instance()->Play(BgmKeys::Gacha); }
  void OnUpdateByMailBox(const std::vector<std::string>&) override;

 private:
  // kNobody stands for no place being filled. kBalls sets both the spacing of the ring and the
  // scale of its progress, so it has to agree with the number of balls in the scene.
  static constexpr int kNobody = -1, kBalls = 24;

  // A hero who may become a parent.
  class Frame : public Component {
   public:
    void Setup(const Shared<Models::Card>& hero);
    Shared<Models::Card> card;
    Ref<ui::Button> frameButton = scene["frameButton"];

   private:
    Step LoadPicture();
    Ref<ui::Image> cardImage = scene["cardImage"];
    Ref<VerticalText> charNameText = scene["charNameText"];
    Ref<ui::Text> levelText = scene["levelText"];

   public:
    Ref<Object> selectFrame = scene["selectFrame"];  // over those who are chosen
  };

  // The place of one parent.
  class Place : public Component {
   public:
    // Null empties the place.
    void Setup(const Shared<Models::Card>& hero);
    Shared<Models::Card> card;
    Ref<ui::Button> selectButton = scene["selectButton"];
    Ref<Object> glow = scene["glow"];  // the next hero comes here
    Ref<ui::Button> deleteButton = scene["deleteButton"];

   private:
    Ref<Object> hero = scene["hero"];
    Ref<UICharacter> character = scene["character"];
    Ref<VerticalText> charNameText = scene["charNameText"];
    Ref<JobMark> jobMark = scene["jobMark"];
    Ref<TribeIcon> tribeIcon = scene["tribeIcon"];
    Ref<ui::Text> levelText = scene["levelText"];
  };

  bool IsFirst() const { return generation == 1; }
  Step LoadHeroes();
  Step Reload();
  void SetSortFilter();
  void Pick(int place);
  void Choose(const Shared<Models::Card>& hero);
  void Empty(int place);
  void Show();
  void GoBack();

  // 0 tells the server that no item is used.
  i64 EffectType() const { return itemBox ? itemBox->itemId : 0; }
  void PickItem();
  void TakeItem(const JsonObject& item);
  Step AskPrice();
  void ShowBalls();
  Step CountDown();
  Step OpenCheck();
  Step Draw();

  Ref<ui::Image> backGroundImage = scene["backGroundImage"];
  platform::SpritePtr cherrySprite = scene["cherrySprite"];
  Ref<HomeButtonSub> homeButton = scene["homeButton"];
  Ref<ui::Button> backButton = scene["backButton"];
  Ref<ui::Text> titleText = scene["titleText"];
  Ref<ui::Text> selectMessageText = scene["selectMessageText"];
  std::array<Ref<Place>, 2> places = scene["places"];
  Ref<Object> selectCharPopup = scene["selectCharPopup"];
  Ref<ScrollPager> scrollPager = scene["scrollPager"];
  Template<Frame> charFramePrefab = scene["charFramePrefab"];
  Ref<SortFilterButton> sortFilterButton = scene["sortFilterButton"];
  Ref<ui::Text> cardNumText = scene["cardNumText"];
  Ref<ui::Button> okButton = scene["okButton"];
  Ref<Object> noSelectPopup = scene["noSelectPopup"];
  std::vector<Ref<ui::Image>> balls = scene["balls"];
  platform::SpritePtr onSprite = scene["onSprite"];
  platform::SpritePtr offSprite = scene["offSprite"];
  Ref<ui::Button> gachaButton = scene["gachaButton"];
  Ref<ui::Text> needMagicext = scene["needMagicext"];
  Ref<ui::Text> itemNameText = scene["itemNameText"];
  Ref<ui::Button> itemSelectButton = scene["itemSelectButton"];

  std::shared_ptr<GachaParentsContext> context;
  // 1 or 2, set first thing in OnViewDidLoad; the source of the heroes, the texts, the draw
  // command and the result view depend on it.
  int generation = 1;
  // Index of the place that takes the next hero, or kNobody. It also decides whether the popup for
  // choosing is open.
  int picking = kNobody;
  // Set when Draw begins, so that further presses on the gacha button or on the start of the check
  // do nothing.
  bool isDrawing = false;
  List<Models::Card> cardList = List<Models::Card>::Of();
  std::vector<Ref<Frame>> smallFrameList;
  Shared<Models::ItemBox> itemBox;  // lights the way of the next birth
  // The price last told to the player. It is sent with the draw and compared with the price in the
  // answer.
  i64 needMagic = 0;
  double needTime = 0, restTime = 0;  // until the next birth is free
};

// --- Pictures of heroes.

void GachaSelectView::Frame::Setup(const Shared<Models::Card>& hero) {
  // Stored before LoadPicture starts, which reads the picture's id, rarity and colour from it.
  card = hero;
  // Without a space rfind gives npos, and npos + 1 wraps to 0, so the whole name stays.
  charNameText->SetInputText(hero->cardName.substr(hero->cardName.rfind(' ') + 1));  // without the epithet
  // Heroes of generation 1 show no level.
  levelText->object.SetActive(hero->generation > 1);
  levelText->text = platform::Format("Lv{0}", hero->level);
  StartStep(LoadPicture());
}

Step GachaSelectView::Frame::LoadPicture() {
  cardImage->sprite = co_await AssetBundleService::LoadAssetAsync<Sprite>(
      ImageHelper::GetCardIconLPath(card->cardId, card->rarity, card->colorType));
}

void GachaSelectView::Place::Setup(const Shared<Models::Card>& newHero) {
  card = newHero;
  // Here hero is the scene object that holds the figure, not the card; hence the parameter's other
  // name.
  hero->SetActive(static_cast<bool>(card));
  deleteButton->object.SetActive(static_cast<bool>(card));
  // An empty place keeps its old texts and figure; the next hero overwrites them.
  if (!card) return;
  charNameText->SetInputText(card->cardName);
  jobMark->Show(*card);
  tribeIcon->ChangeTexture(card->tribe);
  levelText->object.SetActive(card->generation > 1);
  levelText->text = platform::Format("Lv{0}", card->level);
  character->ShowCharacter(card->cardId);
}

// --- It opens.

Step GachaSelectView::OnViewDidLoad(ViewLoadEvent event) {
  // Both screens run this class, so the object's name is what tells them apart. This has to come
  // before the first use of IsFirst.
  generation = object.name == "GachaSelectGeneration2View" ? 2 : 1;
  if (IsFirst()) {
    context = event.GetContext<GachaSelectGeneration1ViewContext>();
  } else {
    context = event.GetContext<GachaSelectGeneration2ViewContext>();
  }
  if (!IsFirst()) backGroundImage->sprite = cherrySprite;
  titleText->text = IsFirst() ? "神代鶺鴒台" : "桜代鶺鴒台";
  sortFilterButton->object.SetActive(!IsFirst());
  cardNumText->object.SetActive(!IsFirst());
  for (int ball = 0; ball < std::ssize(balls); ++ball) {
    // The balls stand 15 degrees apart on a circle of radius 82, beginning at x = 0. Ball 0 lies
    // at (0, 82) and ball 6, a quarter turn on, at (82, 0).
    const float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(ball) / kBalls;
    balls[ball]->object.SetPosition({82 * std::sin(angle), 82 * std::cos(angle)});
  }
  co_await LoadHeroes();
  if (!IsFirst()) {
    // Restored before SetSortFilter runs below, which arranges the cards through this button.
    sortFilterButton->RestoreCard(SaveDataKeys::SelectFilterSortCardGacha,
                                  {this, [this] { SetSortFilter(); }});
  }
  // A parent may have left since; then the other one waits alone.
  const std::array wanted{context->selectCard1, context->selectCard2};
  for (int place = 0; place < 2; ++place) {
    Shared<Models::Card> parent;
    for (const auto& hero : cardList) {
      // The context brings parents back only as a pair; if either is absent, both places start
      // empty. They are looked up in the fresh list by cardSeqId, so the places hold the newly
      // loaded cards and not the older objects.
      if (wanted[0] && wanted[1] && hero->cardSeqId == wanted[place]->cardSeqId) parent = hero;
    }
    places[place]->Setup(parent);
  }
  SetSortFilter();
  Show();
  // The buttons are connected after this answer, so no press is handled before the price is known.
  co_await AskPrice();

  homeButton->Setup();
  homeButton->onClickEvent.Add(this, [] { ChangeView<HomeViewContext>(); });
  backButton->OnPress(this, [this] { GoBack(); });
  for (int place = 0; place < 2; ++place) {
    places[place]->selectButton->OnPress(this, [this, place] { Pick(place); });
    places[place]->deleteButton->OnPress(this, [this, place] { Empty(place); });
  }
  // Closes the popup and keeps both parents. Show enables this button for a full pair only.
  okButton->OnPress(this, [this] {
    picking = kNobody;
    Show();
    TutorialService::Instance()->OnCheckPoint();
  });
  gachaButton->OnPress(this, [this] {
    if (!isDrawing) StartStep(OpenCheck());
  });
  itemSelectButton->OnPress(this, [this] { PickItem(); });
  // Started last, when AskPrice has already filled needTime and restTime.
  StartStep(CountDown());
}

Step GachaSelectView::LoadHeroes() {
  const JsonCollection answer =
      co_await AskList(IsFirst() ? Commands::Gacha::GetGeneration_1() : Commands::CardBox::GetCardsAll());
  cardList = List<Models::Card>::Of();
  for (const JsonObject& record : answer) {
    const auto hero = New<Models::Card>(record.Dictionary());
    // Those of the book belong to nobody and are told apart by their place in it.
    if (IsFirst()) hero->cardSeqId = std::ssize(*cardList);
    // Each record of the book is kept, so the list size used as its number runs 0, 1, 2 without
    // gaps. The player's cards pass at generation 2 alone and keep the cardSeqId they came with.
    if (IsFirst() || hero->generation == 2) cardList->push_back(hero);
  }
  cardNumText->text = platform::Format("{0}人", std::ssize(*cardList));
}

void GachaSelectView::OnUpdateByMailBox(const std::vector<std::string>&) {
  // The mailbox matters just for the player's own cards; the first heroes come from the book.
  if (!IsFirst()) StartStep(Reload());
}

Step GachaSelectView::Reload() {
  co_await LoadHeroes();
  // The places still hold cards of the old list, so they are emptied before the frames are marked
  // again. Pick then opens the choice anew at the first place.
  for (const auto& place : places) place->Setup(nullptr);
  SetSortFilter();
  Pick(0);
}

void GachaSelectView::SetSortFilter() {
  // The frames and smallFrameList must go together, since Show walks that list and would otherwise
  // touch frames already destroyed.
  scrollPager->AllChildDestroy();
  smallFrameList.clear();
  for (const auto& hero : IsFirst() ? cardList : sortFilterButton->Arrange(cardList)) {
    const Ref<Frame> frame = charFramePrefab.Create();
    frame->Setup(hero);
    // The lambda holds its own share of the hero, so a press stays valid even after cardList is
    // replaced.
    frame->frameButton->OnPress(this, [this, hero] { Choose(hero); });
    scrollPager->SetChild(frame->object);
    smallFrameList.push_back(frame);
  }
  scrollPager->SetForcePageOne();
  // New frames carry no marks yet; Show marks those whose heroes already stand in a place.
  Show();
}

// --- Choosing.

void GachaSelectView::Pick(int place) {
  picking = place;
  Show();
  TutorialService::Instance()->OnCheckPoint();
}

void GachaSelectView::Choose(const Shared<Models::Card>& hero) {
  TutorialService::Instance()->OnCheckPoint();
  // A filled place is never overwritten: it has to be emptied first.
  if (picking == kNobody || places[picking]->card) return;
  places[picking]->Setup(hero);
  // With both places empty and picking 0, the first hero goes to place 0 and picking moves to 1.
  // The second fills place 1 and picking stays there, so further heroes are ignored.
  if (!places[1 - picking]->card) picking = 1 - picking;
  Show();
}

void GachaSelectView::Empty(int place) {
  places[place]->Setup(nullptr);
  Pick(place);
}

void GachaSelectView::GoBack() {
  // While choosing, back only closes the popup and drops both parents; a second press leaves for
  // the gacha view.
  if (picking == kNobody) return ChangeView<GachaViewContext>();
  picking = kNobody;
  for (const auto& place : places) place->Setup(nullptr);
  Show();
}

void GachaSelectView::Show() {
  // Everything below follows from these two values and the places, so Show can be called at any
  // time and as often as needed once the places are set up.
  const bool isPicking = picking != kNobody, isPair = places[0]->card && places[1]->card;
  selectCharPopup->SetActive(isPicking);
  noSelectPopup->SetActive(!isPicking);
  okButton->SetInteractable(isPair);
  // The draw needs a full pair and a closed popup, so the choice is confirmed with the ok button
  // first.
  gachaButton->SetInteractable(isPair && !isPicking);
  for (int place = 0; place < 2; ++place) {
    places[place]->glow->SetActive(place == picking && !places[place]->card);
    places[place]->selectButton->SetInteractable(!places[place]->card);
  }
  for (const Ref<Frame>& frame : smallFrameList) {
    const bool isChosen = std::ranges::any_of(places, [&](const Ref<Place>& place) {
      // Compared by cardSeqId, because two of the player's heroes may share a cardId. Disabling
      // the frame also keeps one hero from taking both places.
      return place->card && place->card->cardSeqId == frame->card->cardSeqId;
    });
    frame->selectFrame->SetActive(isChosen);
    frame->frameButton->SetInteractable(!isChosen);
  }
  selectMessageText->text =
      isPair && !isPicking ? "この二体の英傑でよろしいですか？"
                           : platform::Format("二体の{0}英傑を選択してください", IsFirst() ? "神代" : "桜代");
}

// --- The price.

void GachaSelectView::PickItem() {
  const auto inventory = std::make_shared<InventoryViewContext>();
  inventory->tab = InventoryTabType::Booster;
  // The inventory is asked for boosters of this screen's generation.
  inventory->boosterType = generation;
  inventory->closeWindow.Add(this, [this](const JsonObject& item) { TakeItem(item); });
  ViewService::Instance()->AddModalView(inventory);
}

// Others of its kind only decorate.
void GachaSelectView::TakeItem(const JsonObject& item) {
  constexpr i64 kFan = 5002, kFire = 5003;
  itemBox = New<Models::ItemBox>(item.Dictionary());
  // Dropping the item makes EffectType return 0, so such a choice also takes back an item picked
  // earlier.
  if (itemBox->subCategory != kFan && itemBox->subCategory != kFire) itemBox = nullptr;
  itemNameText->text = itemBox ? itemBox->itemName : "";
  // The item is part of the price request, so the cost and the waiting time have to be asked for
  // again.
  StartStep(AskPrice());
}

Step GachaSelectView::AskPrice() {
  using Notices = LocalNotificationService;
  const Models::GachaGetNeedMagic price(
      co_await Ask(Commands::Gacha::GetNeedMagic(EffectType()), "必要な御統珠数取得に失敗しました"));
  needMagic = price.needMagic;
  needTime = static_cast<double>(price.needTime);
  // The balls count overTime as well, while the notification below waits for restTime alone.
  restTime = static_cast<double>(price.restTime + price.overTime);
  needMagicext->text = platform::Format("{0}個", needMagic);
  ShowBalls();
  // The old notification goes first, so that repeated price requests never leave an outdated one
  // behind. With an item chosen none is set, since the time then belongs to a birth with that
  // item.
  Notices::ClearLocalNotification(Notices::Gacha);
  if (price.restTime > 0 && !itemBox)
    Notices::SetLocalNotification(Notices::Gacha, Notices::GACHA_TITLE, price.restTime);
}

void GachaSelectView::ShowBalls() {
  // With needTime 7200 and restTime 1800 the part is 0.75, and 0.75 * 24 = 18 lights balls 0 to
  // 17. Without a needTime all are lit; a restTime above needTime makes the part negative and
  // lights none.
  const double part = needTime > 0 ? 1 - restTime / needTime : 1;
  for (int ball = 0; ball < std::ssize(balls); ++ball) {
    balls[ball]->sprite = part * kBalls >= ball + 1 ? onSprite : offSprite;
  }
}

Step GachaSelectView::CountDown() {
  // The wait stands in the loop's step, so the first pass draws at once. The time is counted down
  // locally between price requests and stops at 0.
  for (;; co_await platform::RealSeconds(1)) {
    ShowBalls();
    restTime = std::max(0.0, restTime - 1);
  }
}

// --- The birth.

Step GachaSelectView::OpenCheck() {
  if (!places[0]->card || !places[1]->card) co_return;
  TutorialService::Instance()->OnCheckPoint();
  // Time may have changed the price since the screen opened, so the check shows a fresh one.
  co_await AskPrice();
  const auto check = std::make_shared<GachaCheckDrawViewContext>();
  check->needMagic = needMagic;
  check->clickStart = {this, [this] {
                         // Tested again here, because the start button may be pressed more than
                         // once while the check is open.
                         if (!isDrawing) StartStep(Draw());
                       }};
  ViewService::Instance()->AddModalView(check);
}

Step GachaSelectView::Draw() {
  // Set before the first wait, so a second press cannot send another draw in the meantime.
  isDrawing = true;
  // Held locally so that the result shows the parents that were sent, whatever happens to the
  // places during the waits.
  const Shared<Models::Card> first = places[0]->card, second = places[1]->card;
  // Heroes of the book are sent by cardId, because their cardSeqId is merely a number given in
  // LoadHeroes. The player's own are sent by cardSeqId, which names the exact card.
  const RpcCommand command =
      IsFirst()
          ? Commands::Gacha::DrawGeneration_1(first->cardId, second->cardId, EffectType(), needMagic)
          : Commands::Gacha::DrawGeneration_2(first->cardSeqId, second->cardSeqId, EffectType(), needMagic);
  const auto draw = New<Models::GachaDraw>(co_await Ask(command, "神代鶺鴒台の実行に失敗しました"));
  if (!draw->cards || draw->cards.empty()) co_return;
  // When the server's price differs from the one shown, the player sees both and closes the notice
  // before the birth goes on. The review is considered only when the price agreed.
  if (draw->needMagic != needMagic) {
    const auto notice = std::make_shared<GachaChangeNeedMagicViewContext>();
    notice->beforeMagicNum = needMagic;
    notice->afterMagicNum = draw->needMagic;
    co_await ShowUntilClosed(notice);
  } else if (std::to_string(draw->cards[0]->cardId).ends_with("5001") &&
             AppReviewService::Instance().CheckReviewable(AppReviewType::GetCard)) {
    AppReviewService::Instance().Reserve(AppReviewType::GetCard);
  }
  SoundService::Instance()->Stop();
  // The talk reads all three messages without checking them, so if even one is absent the result
  // is shown directly.
  if (draw->messages && draw->messages->message1 && draw->messages->message2 && draw->messages->bornMessage) {
    const auto talk = std::make_shared<GachaTalkViewContext>();
    talk->generation = generation;
    talk->gachaDraw = draw;
    talk->selectCard1 = first;
    talk->selectCard2 = second;
    ViewService::Instance()->ChangeView(talk);
    co_return;
  }
  std::shared_ptr<GachaResultContext> result = std::make_shared<GachaResultGeneration1ViewContext>();
  if (!IsFirst()) result = std::make_shared<GachaResultGeneration2ViewContext>();
  result->drawCard = draw->cards[0];
  result->selectCard1 = first;
  result->selectCard2 = second;
  ViewService::Instance()->ChangeView(result);
}

namespace {

// Two names lead to one class; OnViewDidLoad finds out from object.name which was opened.
const platform::Screen<GachaSelectView> first("GachaSelectGeneration1View");
const platform::Screen<GachaSelectView> second("GachaSelectGeneration2View");

}  // namespace

}  // namespace Korvath
