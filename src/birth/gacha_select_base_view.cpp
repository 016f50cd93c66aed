/*
 * Lets the player choose two parents, shows the price, and has the server bear a hero of them. A
 * derived view loads cardList and then awaits Initialized, which lays out the frames, restores
 * parents, fetches the price and only then starts to listen. The choosing state is parents,
 * picking and pointed; handlers change these and call Show, which draws the screen from them. A
 * birth runs from OpenCheck through the dialog to DrawStart and ShowBorn, with one shared step
 * handle keeping a second from starting meanwhile.
 */
#include "birth/gacha_select_base_view.h"

#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "contexts/bonds.h"
#include "contexts/home.h"
#include "contexts/shop.h"
#include "net/commands/application.h"
#include "net/commands/birth.h"
#include "platform/text.h"
#include "services/app_review_service.h"
#include "services/local_notification_service.h"
#include "services/rpc_service.h"
#include "services/sound_service.h"
#include "services/tutorial_service.h"
#include "services/user_service.h"
#include "stage/view_service.h"

namespace Korvath {

// --- Pictures of heroes.

void GachaSelectBaseView::GachaCharFrame::OnCreated() {
  SetSelectFrameActive(false);
  SetMouseOverFrameActive(false);
  // A press also tells of pointing, and does so first, so a touch that no hover came before still
  // passes through the preview.
  frameButton->OnPress(this, [this] {
    Tell(eventMouseOver);
    Tell(eventClick);
  });
}

void GachaSelectBaseView::GachaCharFrame::SetData(const Shared<Models::Card>& hero) {
  card = hero;
  // Takes what follows the last space: Brave Hana gives Hana. Without a space rfind gives npos,
  // npos + 1 wraps to 0, and the whole name is kept.
  charNameText->SetInputText(card->cardName.substr(card->cardName.rfind(' ') + 1));  // without the epithet
  cardImage->sprite = AssetBundleService::LoadAsset<platform::Sprite>(
      ImageHelper::GetCardIconMPath(card->cardId, card->rarity, card->colorType));
  owned->SetActive(card->generation > 1);
  if (card->generation <= 1) return;
  levelText->text = std::to_string(card->level);
  raceIcon->ChangeTexture(std::to_string(card->tribe));
  generationIcon->ChangeTexture(card->generation);
  jobIconBase->Show(*card);
}

void GachaSelectBaseView::GachaCharFrame::SetSelectFrameActive(bool active) {
  selectFrame->SetActive(active);
  frameButton->SetInteractable(!active);
}

void GachaSelectBaseView::GachaCharFrame::Tell(const OnHero& listener) const {
  // The flag silences hovering as well as presses: the frame of a chosen hero does not report the
  // pointer leaving, so Choose clears pointed itself.
  if (frameButton->IsInteractable()) listener(card);
}

void GachaSelectBaseView::GachaSelectedFrame::OnCreated() {
  object.SetActive(false);
  skillListButton->OnPress(this, [this] {
    const auto list = std::make_shared<GachaSkillListViewContext>();
    list->SkillModelList = cardInfo->skillList;
    ViewService::Instance()->AddView(list);
    TutorialService::Instance()->OnCheckPoint();
  });
}

void GachaSelectBaseView::GachaSelectedFrame::SetData(const Shared<Models::Card>& hero, bool isChosen) {
  object.SetActive(static_cast<bool>(hero));
  deleteButton->object.SetActive(isChosen);
  // The new hero is stored even when it is null. When one pointed at is then chosen, it is the
  // same hero again: only the delete button changes, and pictures and runes are not built anew.
  if (hero == std::exchange(cardInfo, hero) || !hero) return;
  character->ShowCharacter(hero->cardId);
  charNameText->SetInputText(hero->cardName);
  constexpr float kLetter = 20, kEdges = 28;
  const float letters = static_cast<float>(platform::CountUtf16(hero->cardName));
  namePlate->SetSize({namePlate->Size().x, kEdges + kLetter * letters});
  const bool isOwned = hero->generation > 1;
  jobIcon->object.SetActive(!isOwned);
  jobIcon->ChangeTexture(hero->jobId);
  jobIconBase->object.SetActive(isOwned);
  jobIconBase->Show(*hero);
  tribeIcon->ChangeTexture(hero->tribe);
  owned->SetActive(isOwned);
  levelText->text = std::to_string(hero->level);
  // Old runes go before the null check, or a hero without a list would show those of the one
  // before.
  for (const Ref<Object>& base : runeIconBases) base->DestroyChildren();
  if (!hero->runesList) return;
  std::size_t count = 0;
  for (const auto& rune : hero->runesList) {
    if (count == runeIconBases.size()) break;
    runeIconPrefab.Create(runeIconBases[count++])->Setup(rune);
  }
}

// --- It opens.

i32 GachaSelectBaseView::StageOf(i32 tutorialId) {
  for (const auto& open : UserService::Instance()->status->tutorialIds) {
    if (open->tutorialId == tutorialId) return open->tutorialStage;
  }
  return -1;
}

void GachaSelectBaseView::OnViewDidAdd(ViewLoadEvent) {
  SoundService::Instance()->Play(BgmKeys::Gacha);
  TutorialService::Instance()->StartIfDue({TutorialId()});
  Show();  // the guide leads past some of it
}

Step GachaSelectBaseView::Initialized(std::shared_ptr<GachaParentsContext> opened) {
  isTutorial = TutorialService::Instance()->already() || StageOf(TutorialId()) >= 0;
  backGroundImage->sprite = backGroundSprite;
  reifuEffect->object.SetActive(false);
  ShowHeroes();
  if (opened->selectCard1 && opened->selectCard2) {
    // One may have left since; then the other waits alone.
    const Parents wanted{opened->selectCard1, opened->selectCard2};
    // The list was loaded anew, so parents are found by cardSeqId and the new records are put in
    // the places, not the ones handed over.
    for (std::size_t side = 0; side < wanted.size(); ++side) {
      const auto hero = std::ranges::find_if(
          *cardList, [&](const auto& one) { return one->cardSeqId == wanted[side]->cardSeqId; });
      if (hero != cardList->end()) parents[side] = *hero;
    }
  }
  Show();
  co_await GetNeedMagic(isTutorial && Generation() == 1);
  Listen();
  gachaButton->StartLoad();
}

void GachaSelectBaseView::Listen() {
  homeButton->Setup();
  homeButton->onClickEvent.Add(this, [] { ChangeView<HomeViewContext>(); });
  backButton->OnPress(this, [this] { GoBack(); });
  for (int side = 0; side < 2; ++side) {
    const Side& one = sides[side];
    one.selectButton->OnPress(this, [this, side] { Pick(side); });
    one.selectArea->m_eventOnPointEnter.Add(this, [this, side] {
      // While a side is being picked, Show alone decides which glow is lit; hovering changes it
      // only outside of that.
      if (picking == kNobody && !parents[side]) sides[side].glow->SetActive(true);
    });
    one.selectArea->m_eventOnPointExit.Add(this, [this, side] {
      if (picking == kNobody) sides[side].glow->SetActive(false);
    });
    one.frame->DeleteButton()->OnPress(this, [this, side] { Empty(side); });
    one.charaDetailButton->OnPress(this, [this, side] { OpenDetail(side); });
  }
  okButton->OnPress(this, [this] {
    picking = kNobody;
    Show();
    TutorialService::Instance()->OnCheckPoint();
  });
  itemSelectButton->OnPress(this, [this] { PickItem(); });
  gachaButton->onClickEvent.Add(this, [this] {
    // OpenCheck and DrawStart share this handle, so presses while either runs are dropped.
    if (!drawing.IsRunning()) drawing = StartStep(OpenCheck());
  });
}

void GachaSelectBaseView::CreateFrameList(const List<Models::Card>& heroes) {
  pointed = nullptr;
  scrollPager->AllChildDestroy();
  // The pager destroys the old frames, and Show walks smallFrameList, so it has to be emptied
  // before Show is called again.
  smallFrameList.clear();
  for (const auto& hero : heroes) {
    const Ref<GachaCharFrame> frame = charFramePrefab.Create();
    frame->SetData(hero);
    frame->eventClick = {this, [this](const Shared<Models::Card>& chosen) { Choose(chosen); }};
    frame->eventMouseOver = {this, [this](const Shared<Models::Card>& over) { Point(over); }};
    frame->eventMouseOut = {this, [this](const Shared<Models::Card>&) { Point(nullptr); }};
    scrollPager->SetChild(frame->object);
    smallFrameList.push_back(frame);
  }
  emptyText->SetActive(smallFrameList.empty());
  scrollPager->FillPage(charEmptyFramePrefab);
  scrollPager->SetForcePageOne();
  Show();
}

// --- Choosing.

bool GachaSelectBaseView::IsParent(const Models::Card& hero) const {
  return std::ranges::any_of(
      parents, [&](const auto& parent) { return parent && parent->cardSeqId == hero.cardSeqId; });
}

void GachaSelectBaseView::Pick(int side) {
  picking = side;
  Show();
  TutorialService::Instance()->OnCheckPoint();
}

// Who is pointed at stands in the free place already.
void GachaSelectBaseView::Point(const Shared<Models::Card>& hero) {
  // The first test also guards the index, as kNobody is -1. A null hero passes the last one and
  // clears the preview.
  if (picking == kNobody || parents[picking] || (hero && IsParent(*hero))) return;
  pointed = hero;
  Show();
}

void GachaSelectBaseView::Choose(const Shared<Models::Card>& hero) {
  TutorialService::Instance()->OnCheckPoint();
  if (picking == kNobody || parents[picking] || IsParent(*hero)) return;
  parents[picking] = hero;
  pointed = nullptr;
  // After the first choice the other place is next: left chosen, picking goes from 0 to 1. Once
  // both are taken it stays, and further choices are refused until a place is emptied.
  if (!parents[1 - picking]) picking = 1 - picking;
  Show();
}

void GachaSelectBaseView::Empty(int side) {
  parents[side] = nullptr;
  Pick(side);
}

void GachaSelectBaseView::EmptyAll() {
  for (int side = 0; side < 2; ++side) {
    // With both places taken the right one is next, as the later side wins; with none taken,
    // picking stays. Nothing is redrawn here, so a Show has to follow, such as the one in
    // CreateFrameList.
    if (std::exchange(parents[side], nullptr)) picking = side;
  }
}

void GachaSelectBaseView::GoBack() {
  // Two levels: while picking, the first press drops both parents and closes the list, and only
  // the next one leaves the screen.
  if (picking == kNobody) return ChangeView<GachaViewContext>();
  picking = kNobody;
  parents = {};
  pointed = nullptr;
  Show();
}

void GachaSelectBaseView::Show() {
  const bool isPicking = picking != kNobody;
  selectCharPopup->SetActive(isPicking);
  noSelectPopup->SetActive(!isPicking);
  okButton->SetInteractable(IsPair());
  gachaButton->SetButtonActive(IsPair() && !isPicking);
  for (int side = 0; side < 2; ++side) {
    const Shared<Models::Card>& parent = parents[side];
    // A free place being picked shows who is pointed at, or nobody; a filled one shows its parent.
    // Null hides the frame, and only a real parent gets the delete button.
    const bool isPlace = side == picking && !parent;
    sides[side].glow->SetActive(isPlace);
    sides[side].selectButton->SetInteractable(!parent);
    sides[side].frame->SetData(isPlace ? pointed : parent, static_cast<bool>(parent));
    // In the first birth the guide leads elsewhere.
    const bool isGuided = Generation() == 1 && TutorialService::Instance()->already();
    sides[side].charaDetailButton->SetInteractable(parent && !isGuided);
  }
  for (const Ref<GachaCharFrame>& frame : smallFrameList) {
    frame->SetSelectFrameActive(IsParent(*frame->GetCard()));
    frame->SetMouseOverFrameActive(pointed && pointed->cardSeqId == frame->GetCard()->cardSeqId);
  }
  // The question waits for the OK, not only for the pair. Until then {0} becomes the generation's
  // name, such as 二体の神代英傑を選択してください for the first.
  selectMessageText->text = IsPair() && !isPicking
                                ? "この二体の英傑でよろしいですか？"
                                : platform::Format("二体の{0}英傑を選択してください", GenerationName());
}

void GachaSelectBaseView::OpenDetail(int side) {
  if (!parents[side]) return;
  Pages pages = FindPages(*parents[side]);
  if (pages.cards.empty()) return;
  for (const JsonObject& page : pages.cards)
    page.Dictionary().Set("new", false);  // only the book's visitor reads news
  const auto detail = std::make_shared<CardCollectionDetailViewContext>();
  detail->cards = std::move(pages.cards);
  detail->index = pages.index;
  detail->isGeneration1 = Generation() == 1;  // who need not have been born
  ViewService::Instance()->AddModalView(detail);
}

// --- What it costs.

void GachaSelectBaseView::PickItem() {
  const auto inventory = std::make_shared<InventoryViewContext>();
  inventory->tab = InventoryTabType::Booster;
  inventory->boosterType = Generation();
  inventory->closeWindow.Add(this, [this](const JsonObject& item) { TakeItem(item); });
  ViewService::Instance()->AddModalView(inventory);
}

// A lantern burns by itself from now on; the birth itself takes only the others.
void GachaSelectBaseView::TakeItem(const JsonObject& item) {
  constexpr i64 kFan = 5002, kFire = 5003;
  itemBox = New<Models::ItemBox>(item.Dictionary());
  // An item of another kind also undoes an earlier choice: itemBox becomes null, EffectType 0, and
  // the price is shown again.
  if (itemBox->subCategory != kFan && itemBox->subCategory != kFire) itemBox = nullptr;
  itemNameText->text = itemBox ? itemBox->itemName : "";
  if (itemBox) reifuEffect->ChangeTexture(itemBox->subCategory);
  reifuEffect->object.SetActive(static_cast<bool>(itemBox));
  needMagicBase->SetActive(!itemBox);
  StartStep(GetNeedMagic(false));
}

Step GachaSelectBaseView::GetNeedMagic(bool isGuided) {
  const Models::GachaGetNeedMagic price(co_await Ask(
      isGuided ? Commands::Tutorial::GetNeedMagic(EffectType()) : Commands::Gacha::GetNeedMagic(EffectType()),
      "必要な御統珠数取得に失敗しました"));
  needMagic = price.needMagic;
  restTime = price.restTime;
  needMagicext->text = platform::Format("{0}個", needMagic);
  gachaButton->Reset();
  gachaButton->SetTime(price);
  UpdateLocalNotification();
}

void GachaSelectBaseView::UpdateLocalNotification() const {
  using Notices = LocalNotificationService;
  // The old notice is taken back first, so with no time left or an item chosen none remains.
  Notices::ClearLocalNotification(Notices::Gacha);
  if (restTime > 0 && !itemBox) Notices::SetLocalNotification(Notices::Gacha, Notices::GACHA_TITLE, restTime);
}

// --- The birth.

Step GachaSelectBaseView::OpenCheck() {
  if (!IsPair()) co_return;
  const bool isGuided = isTutorial && StageOf(Tutorial::IdTutorialInit) > 1;
  TutorialService::Instance()->OnCheckPoint();
  // Asked again just before the dialog, so what is shown there is the same needMagic that
  // DrawStart sends.
  co_await GetNeedMagic(isGuided);
  const auto check = std::make_shared<GachaCheckDrawViewContext>();
  check->needMagic = needMagic;
  check->clickStart = {this, [this] {
                         if (!drawing.IsRunning()) drawing = StartStep(DrawStart());
                       }};
  ViewService::Instance()->AddModalView(check);
}

Step GachaSelectBaseView::DrawStart() {
  // Copied because the step pauses at each co_await: the command, talk and result then speak of
  // the same two, even if parents changes meanwhile.
  const Parents of = parents;
  if (!of[0] || !of[1]) co_return;
  const auto draw = New<Models::GachaDraw>(
      co_await Ask(DrawCommand(of, EffectType(), needMagic), "神代鶺鴒台の実行に失敗しました"));
  if (!draw->cards || draw->cards.empty()) {  // nobody to welcome: the player may go on
    co_await GetNeedMagic(false);
    co_return;
  }
  // The server may answer with another price: 3 sent and 5 returned gives a notice of 3 and 5, and
  // the birth is shown only when it is closed.
  if (draw->needMagic != needMagic) {
    const auto notice = std::make_shared<GachaChangeNeedMagicViewContext>();
    notice->beforeMagicNum = needMagic;
    notice->afterMagicNum = draw->needMagic;
    co_await ShowUntilClosed(notice);
  } else {
    // Tests the last four digits: 1015001 matches, 1015002 does not.
    const bool isFirstOfHisKind = std::ranges::any_of(
        draw->cards, [](const auto& hero) { return std::to_string(hero->cardId).ends_with("5001"); });
    if (isFirstOfHisKind && AppReviewService::Instance().CheckReviewable(AppReviewType::GetCard))
      AppReviewService::Instance().Reserve(AppReviewType::GetCard);
    UpdateLocalNotification();
  }
  ShowBorn(draw, of);
}

void GachaSelectBaseView::ShowBorn(const Shared<Models::GachaDraw>& draw, const Parents& of) const {
  SoundService::Instance()->Stop();
  const auto& lines = draw->messages;
  // The talk needs all three messages; if one is missing, or the toggle is on, the result opens
  // directly.
  if (!checkButton->IsOn() && lines && lines->message1 && lines->message2 && lines->bornMessage) {
    const auto talk = std::make_shared<GachaTalkViewContext>();
    talk->generation = Generation();
    talk->gachaDraw = draw;
    talk->selectCard1 = of[0];
    talk->selectCard2 = of[1];
    return ViewService::Instance()->ChangeView(talk);
  }
  // Anything but generation 2 gets the first one's result, so another generation needs a branch
  // here.
  std::shared_ptr<GachaResultContext> result = std::make_shared<GachaResultGeneration1ViewContext>();
  if (Generation() == 2) result = std::make_shared<GachaResultGeneration2ViewContext>();
  // Only the first card is welcomed; DrawStart has made sure there is one.
  result->drawCard = draw->cards[0];
  result->selectCard1 = of[0];
  result->selectCard2 = of[1];
  ViewService::Instance()->ChangeView(result);
}

}  // namespace Korvath
