#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "contexts/facility.h"
#include "contexts/shop.h"
#include "contexts/worship.h"
#include "menus/header.h"
#include "menus/side_menu.h"
#include "net/commands/application.h"
#include "net/commands/facilities.h"
#include "platform/objects/scenes.h"
#include "platform/text.h"
#include "services/rpc_service.h"
#include "services/sound_service.h"
#include "services/tutorial_service.h"
#include "services/user_service.h"
#include "stage/modal_service.h"
#include "stage/view_service.h"
#include "widgets/events/event_banner.h"
#include "widgets/lists/flick_handler.h"
#include "widgets/shown/count_badge.h"
#include "worship/grid.h"

namespace Korvath {

// The gods' palace: the player's own rooms, and those of others as a guest.
class WorshipView : public ViewBase {
 public:
  using Context = WorshipViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override;
  void OnViewDidAdd(ViewLoadEvent event) override { SoundService::Instance()->Play(BgmKeys::MainTheme); }
  void OnViewDidChange() override;

 private:
  class WorshipRoomButtonList;
  class WorshipTransition;
  class TooltipButton;

  // --- the palace shown
  bool IsVisit() const { return static_cast<bool>(friendData); }
  i32 RoomType() const { return IsVisit() ? WorshipGrid::RoomTypeFriendRoom : WorshipGrid::RoomTypeMyRoom; }
  const List<Models::Room>& Rooms() const { return IsVisit() ? friendData->rooms : rooms; }
  std::size_t& RoomNumber() { return IsVisit() ? friendRoomNumber : roomNumber; }
  Step ChangeRoomType(Shared<Models::FreindData> visited);
  Step GetBackGround();
  Step DressMascot();
  void ShowRoom();
  void ShowRoomButtons();
  void ShowOwner();
  void UpdateFavorite();
  void OnClickRoom(std::size_t index);
  Step OpenRoom();

  // --- the row below
  void SetupTransition();
  void OpenShop();
  Step Visit();
  Step ShowRecords();
  Step Preview();
  Step Slide(float distance);
  Step ShowTutorial();

  // --- favour
  Step ChangeRelease();
  Step GoodSend();
  Step ChangeFavorite();
  void UpdatePublishingStatus(const JsonDictionary& answer);

  void Begin(Step (WorshipView::*action)()) {
    if (!acting.IsRunning()) acting = StartStep((this->*action)());
  }

  Ref<ui::Image> backGroundImage = scene["backGroundImage"];
  Ref<WorshipGrid> worshipGrid = scene["worshipGrid"];
  Ref<Object> title = scene["title"];
  Ref<WorshipRoomButtonList> worshipButtonList = scene["worshipButtonList"];
  Ref<EventBanner> eventBanner = scene["eventBanner"];
  Ref<Object> charaObject = scene["charaObject"];
  Ref<Object> friendFrame = scene["friendFrame"];
  Ref<ui::Image> charaImage = scene["charaImage"];
  Ref<ui::Text> charaNameText = scene["charaNameText"];
  Ref<Object> favoriteFrame = scene["favoriteFrame"];  // likes
  Ref<ui::Text> favoriteCountText = scene["favoriteCountText"];
  Ref<ui::Button> releaseButton = scene["releaseButton"];
  std::vector<platform::SpritePtr> publicLook = scene["publicLook"];  // usual, pointed at, pressed
  std::vector<platform::SpritePtr> privateLook = scene["privateLook"];
  Ref<ui::Button> goodButton = scene["goodButton"];
  Ref<ui::Button> favoriteButton = scene["favoriteButton"];
  std::vector<platform::SpritePtr> favoriteSigns = scene["favoriteSigns"];  // not yet, already
  Ref<WorshipTransition> worshipTransition = scene["worshipTransition"];
  Ref<Header> header = scene["header"];
  Ref<ui::Button> returnButton = scene["returnButton"];
  Ref<SideMenu> sidemenu = scene["sidemenu"];
  Ref<Object> previewCover = scene["previewCover"];  // nothing else is touched meanwhile

  List<Models::Room> rooms;
  Shared<Models::OpenNeedData> openNeedData;
  Shared<Models::PublishingStatus> publishingStatus;
  Shared<Models::FreindData> friendData;  // the palace visited now
  std::size_t roomNumber = 0, friendRoomNumber = 0;
  StepHandle acting;
};

// --- Its parts.

// Six rooms, three to a page.
class WorshipView::WorshipRoomButtonList : public Component {
 public:
  Event<std::size_t> onClickRoomButton;

  void Setup(std::size_t opened, std::size_t chosen, bool canOpen) {
    constexpr std::string_view kNumerals[] = {"一", "二", "三", "四", "五", "六"};
    for (std::size_t room = 0; room < roomButtons.size(); ++room) {
      const Ref<ui::Button>& button = roomButtons[room];
      const bool isLock = room >= opened;
      button->text = platform::Format("部屋[{0}]", kNumerals[room % std::size(kNumerals)]);
      button->sign = isLock ? lockSign : nullptr;
      button->isChosen = room == chosen;
      button->SetInteractable(!isLock || canOpen);
    }
    ShowArrows();
  }

  void OnCreated() override {
    for (std::size_t room = 0; room < roomButtons.size(); ++room)
      roomButtons[room]->OnPress(this, [this, room] { onClickRoomButton(room); });
    deckPagerLeft->OnPress(this, [this] { Turn(0); });
    deckPagerRight->OnPress(this, [this] { Turn(1); });
    flick->SetLister({this, [this](FlickHandler::Param param) {
                        if (FlickHandler::isLeft(param, FlickHandler::GestureAngle)) Turn(1);
                        if (FlickHandler::isRight(param, FlickHandler::GestureAngle)) Turn(0);
                      }});
  }

 private:
  void Turn(int page) {
    constexpr float kPage = 309, kSeconds = 0.2f;
    pageNumber = page;
    platform::tween::LocalX(*parentObject, -kPage * static_cast<float>(page), kSeconds);
    ShowArrows();
  }
  void ShowArrows() {
    deckPagerLeft->SetInteractable(pageNumber > 0);
    deckPagerRight->SetInteractable(pageNumber < 1);
  }

  Ref<FlickHandler> flick = scene["flick"];
  Ref<Object> parentObject = scene["parentObject"];
  std::array<Ref<ui::Button>, 6> roomButtons = scene["roomButtons"];
  Ref<ui::Button> deckPagerLeft = scene["deckPagerLeft"];
  Ref<ui::Button> deckPagerRight = scene["deckPagerRight"];
  platform::SpritePtr lockSign = scene["lockSign"];
  int pageNumber = 0;
};

// Tells while it is pointed at why it cannot be pressed.
class WorshipView::TooltipButton : public Component,
                                   public ui::PointerEnterHandler,
                                   public ui::PointerExitHandler {
 public:
  const Ref<ui::Button>& Button() const { return button; }
  void SetTooltipActive(bool active) {
    button->SetInteractable(!active);
    tooltipObject->SetActive(false);
  }
  void OnCreated() override { tooltipObject->SetActive(false); }
  void OnPointerEnter(ui::PointerEvent&) override { tooltipObject->SetActive(!button->IsInteractable()); }
  void OnPointerExit(ui::PointerEvent&) override { tooltipObject->SetActive(false); }

 private:
  Ref<ui::Button> button = scene.Neighbour();
  Ref<Object> tooltipObject = scene["tooltipObject"];
};

// The row that folds away to the right.
class WorshipView::WorshipTransition : public Component {
 public:
  Ref<ui::Button> shopButton = scene["shopButton"];
  Ref<ui::Button> allReceiptButton = scene["allReceiptButton"];
  Ref<ui::Button> setFigurineButton = scene["setFigurineButton"];
  Ref<ui::Button> saveButton = scene["saveButton"];
  Ref<TooltipButton> visitButton = scene["visitButton"];
  Ref<ui::Button> viewButton = scene["viewButton"];

  void Setup(bool isVisit, const Shared<Models::PublishingStatus>& publishing) {
    for (const auto& button : {shopButton, allReceiptButton, setFigurineButton})
      button->object.SetActive(!isVisit);
    saveButton->object.SetActive(static_cast<bool>(publishing));
    if (publishing) visitButton->SetTooltipActive(!publishing->status);
    const Ref<ui::Button>& visit = visitButton->Button();
    buttons = isVisit ? std::vector{visit, viewButton}
                      : std::vector{shopButton, allReceiptButton, setFigurineButton};
    if (publishing) buttons.push_back(saveButton);
    if (!isVisit) buttons.insert(buttons.end(), {visit, viewButton});
    for (std::size_t at = 0; at < buttons.size(); ++at)
      buttons[at]->object.SetPosition({PlaceOf(at), buttons[at]->object.Position().y});
    UpdateInformation();
  }
  void UpdateInformation() { ShowCount(information, UserService::Instance()->status->newItemCount); }
  bool IsMoving() const { return move.IsRunning(); }

  void OnCreated() override {
    receiptButton->OnPress(this, [this] {
      if (move.IsRunning()) return;
      isReceipt = !isReceipt;
      for (std::size_t at = buttons.size(); at-- > 0;)
        move = platform::tween::LocalX(buttons[at]->object, PlaceOf(at), isReceipt ? 0.1f : 0.2f);
      receiptButton->object.SetRotation({0, isReceipt ? 180.0f : 0.0f, 0});
    });
  }

 private:
  float PlaceOf(std::size_t at) const {
    constexpr float kRight = 257, kPitch = 94;
    return isReceipt ? kRight + kPitch * static_cast<float>(buttons.size() - at)
                     : kRight - kPitch * static_cast<float>(at + 1);
  }

  Ref<ui::Button> receiptButton = scene["receiptButton"];
  Ref<Object> information = scene["information"];
  std::vector<Ref<ui::Button>> buttons;  // from the right
  bool isReceipt = false;
  platform::Tween move;
};

// --- Loading.

Step WorshipView::OnViewDidLoad(ViewLoadEvent event) {
  co_await AssetBundleService::LoadAssetBundleAsync("Furniture");
  const JsonDictionary answer = co_await Ask(Commands::Palace::GetMapSettings());
  const Reader in(answer);
  rooms = in.Recs<Models::Room>("room_data", Missing::AlwaysEmpty);
  openNeedData = New<Models::OpenNeedData>(answer.GetObject("open_need_data").Dictionary());
  UpdatePublishingStatus(answer);

  returnButton->OnPress(this, [this] {
    if (!IsVisit()) return ChangeView<FacilityViewContext>();
    if (!acting.IsRunning()) acting = StartStep(ChangeRoomType(nullptr));
  });
  worshipButtonList->onClickRoomButton.Add(this, [this](std::size_t index) { OnClickRoom(index); });
  releaseButton->OnPress(this, [this] { Begin(&WorshipView::ChangeRelease); });
  goodButton->OnPress(this, [this] { Begin(&WorshipView::GoodSend); });
  favoriteButton->OnPress(this, [this] { Begin(&WorshipView::ChangeFavorite); });
  sidemenu->onCloseEvent.Add(this, [this] { worshipTransition->UpdateInformation(); });
  const auto useItem = [this](const JsonObject&) { Begin(&WorshipView::DressMascot); };
  header->onUseItemClose.Add(this, useItem);
  sidemenu->onUseItemClose.Add(this, useItem);
  SetupTransition();
  co_await ChangeRoomType(nullptr);

  eventBanner->object.SetActive(false);
  for (const auto& banner : UserService::Instance()->status->eventBanners) {
    if (banner->dispId != Models::UserStatus::EventBanner::Constants::DispIdWorship) continue;
    eventBanner->object.SetActive(true);
    eventBanner->OnClickEvent.Add(this, [this] { worshipGrid->ReleaseSelectFigurine(); });
    co_await eventBanner->SetInfo(banner);
    break;
  }
}

void WorshipView::OnViewDidChange() {
  constexpr i32 kTutorial = 30;
  if (TutorialService::Instance()->already()) return;
  for (const auto& tutorial : UserService::Instance()->status->tutorialIds) {
    if (tutorial->tutorialId == kTutorial) StartStep(ShowTutorial());
  }
}

Step WorshipView::ShowTutorial() {
  constexpr i32 kTutorial = 30;
  co_await ShowUntilClosed(std::make_shared<WorshipTutorialViewContext>());
  RpcService::Instance()->Call(Commands::Tutorial::Complete(kTutorial));
}

// --- The palace shown.

// Nothing may be touched until the whole palace has changed.
Step WorshipView::ChangeRoomType(Shared<Models::FreindData> visited) {
  const LoadingLightCover cover;
  worshipGrid->ReleaseSelectFigurine();
  friendData = visited;
  friendRoomNumber = 0;
  co_await GetBackGround();
  ShowOwner();
  UpdateFavorite();
  worshipTransition->Setup(IsVisit(), publishingStatus);
  ShowRoom();
}

Step WorshipView::GetBackGround() {
  if (RoomNumber() >= Rooms().size()) co_return;
  const SpritePtr picture = co_await AssetBundleService::LoadAssetAsync<Sprite>(
      ImageHelper::GetBackGroundPath(Rooms()[RoomNumber()]->backgroundId), BundleCacheLevel::MAX);
  if (picture) backGroundImage->sprite = picture;
}

// It may have put on what was used, or taken it off.
Step WorshipView::DressMascot() {
  const JsonDictionary answer = co_await Ask(Commands::Palace::GetMapSettings());
  rooms = Reader(answer).Recs<Models::Room>("room_data", Missing::AlwaysEmpty);
  if (IsVisit()) co_return;
  worshipGrid->ReleaseSelectFigurine();
  ShowRoom();
}

void WorshipView::ShowRoom() {
  ShowRoomButtons();
  const std::size_t number = RoomNumber();
  worshipGrid->UpdateGrid(number < Rooms().size() ? Rooms()[number] : nullptr, RoomType());
}

void WorshipView::ShowRoomButtons() {
  const bool canOpen = !IsVisit() && openNeedData->openedRoomCount < openNeedData->maxRoomCount;
  worshipButtonList->Setup(Rooms().size(), RoomNumber(), canOpen);
}

void WorshipView::ShowOwner() {
  const Models::UserStatus& own = *UserService::Instance()->status;
  const auto show = [this](const std::string& path, const std::string& name) {
    charaImage->sprite = AssetBundleService::LoadAsset<Sprite>(path);
    charaNameText->text = name;
  };
  // The banner makes room for what a guest can do.
  constexpr float kFriendFrame = 56;
  const int lower = static_cast<int>(IsVisit()) - static_cast<int>(friendFrame->IsActive());
  eventBanner->object.SetPosition(eventBanner->object.Position() -
                                  platform::Vec2{0, kFriendFrame * static_cast<float>(lower)});
  friendFrame->SetActive(IsVisit());
  if (!IsVisit()) {
    show(ImageHelper::GetCardIconSPath(own.mainCardId, own.mainCardRarity, own.mainCardColorType),
         own.nickName);
  } else if (const auto& owner = friendData->owner) {
    show(ImageHelper::GetCardIconSPath(owner->cardId, owner->rarity, owner->colorType), owner->nickName);
  }
}

void WorshipView::UpdateFavorite() {
  constexpr i64 kMost = 100'000'000;
  const auto& shown = IsVisit() ? friendData->publishingStatus : publishingStatus;
  favoriteFrame->SetActive(static_cast<bool>(shown));
  releaseButton->object.SetActive(!IsVisit() && shown);
  if (!shown) return;
  favoriteCountText->text = shown->beLikedTotal < kMost ? std::to_string(shown->beLikedTotal) : "99999999+";
  releaseButton->text = shown->status ? "公開" : "非公開";
  const std::vector<platform::SpritePtr>& look = shown->status ? publicLook : privateLook;
  releaseButton->image->sprite = look[0];
  releaseButton->SetPictures({.highlighted = look[1], .pressed = look[2]});
  if (!IsVisit() || !friendData->userAppendix) return;
  const Models::UserAppendix& relation = *friendData->userAppendix;
  goodButton->text = relation.likeFlag ? "褒め済" : "褒める";
  goodButton->SetInteractable(!relation.likeFlag);
  favoriteButton->text = relation.favoriteFlag ? "お気に入り済" : "お気に入り";
  favoriteButton->sign = favoriteSigns[relation.favoriteFlag];
}

void WorshipView::OnClickRoom(std::size_t index) {
  worshipGrid->ReleaseSelectFigurine();
  if (index >= Rooms().size()) return Begin(&WorshipView::OpenRoom);
  if (index == RoomNumber()) return;
  RoomNumber() = index;
  ShowRoom();
}

Step WorshipView::OpenRoom() {
  const auto extension = std::make_shared<WorshipExtensionPopUpContext>();
  extension->data = openNeedData;
  co_await ShowUntilClosed(extension);
  if (!extension->room) co_return;
  openNeedData = extension->data;
  rooms->push_back(extension->room);
  ShowRoomButtons();
}

// --- The row below.

void WorshipView::SetupTransition() {
  WorshipTransition& row = *worshipTransition;
  const auto onPress = [this](const Ref<ui::Button>& button, auto action) {
    button->OnPress(this, [this, action] {
      if (!worshipTransition->IsMoving()) action();
    });
  };
  onPress(row.shopButton, [this] { OpenShop(); });
  onPress(row.allReceiptButton, [this] { worshipGrid->OnClickPutAllButton(); });
  onPress(row.setFigurineButton, [this] { worshipGrid->OnClickListButton(); });
  onPress(row.visitButton->Button(), [this] { Begin(&WorshipView::Visit); });
  onPress(row.saveButton, [this] { Begin(&WorshipView::ShowRecords); });
  onPress(row.viewButton, [this] { Begin(&WorshipView::Preview); });
  worshipGrid->onChange.Add(this, [this] {
    worshipTransition->allReceiptButton->SetInteractable(worshipGrid->CheckUseAllReceiptButton());
    worshipTransition->setFigurineButton->SetInteractable(RoomNumber() < Rooms().size());
  });
}

void WorshipView::OpenShop() {
  constexpr int kFurniture = 3;
  worshipGrid->ReleaseSelectFigurine();
  const auto shop = std::make_shared<ShopViewContext>();
  shop->tabType = kFurniture;
  shop->onCloseEvent.Add(this, [this] { worshipTransition->UpdateInformation(); });
  ViewService::Instance()->AddModalView(shop);
}

Step WorshipView::Visit() {
  worshipGrid->ReleaseSelectFigurine();
  const auto outing = std::make_shared<WorshipRandomVisitPopUpContext>();
  co_await ShowUntilClosed(outing);
  if (outing->visit) co_await ChangeRoomType(outing->visit);
}

Step WorshipView::ShowRecords() {
  worshipGrid->ReleaseSelectFigurine();
  const auto records = std::make_shared<WorshipRecordPopUpContext>();
  records->publishingStatus = publishingStatus;
  co_await ShowUntilClosed(records);
  if (records->visit) co_await ChangeRoomType(records->visit);
}

// The room alone, until the next touch.
Step WorshipView::Preview() {
  worshipGrid->ReleaseSelectFigurine();
  previewCover->SetActive(true);
  co_await Slide(20);
  co_await Until([] { return ui::Pointer::IsHeld() || ui::Pointer::WentDown(); });
  co_await Slide(-20);
  previewCover->SetActive(false);
}

Step WorshipView::Slide(float distance) {
  constexpr int kFramePreView = 20;
  const std::pair<Object*, platform::Vec2> ways[] = {
      {&returnButton->object, {0, 1}}, {worshipGrid->Operation().Get(), {0, -1}},
      {&header->object, {0, 1}},       {title.Get(), {0, 1}},
      {&sidemenu->object, {-1, 0}},    {&worshipButtonList->object, {0, 1}},
      {charaObject.Get(), {0, 1}},     {&worshipTransition->object, {0, -1}},
      {&eventBanner->object, {1, 0}}};
  for (int frame = 0; frame < kFramePreView; ++frame) {
    for (const auto& [control, way] : ways) control->SetPosition(control->Position() + way * distance);
    co_await NextFrame();
  }
}

// --- Favour.

void WorshipView::UpdatePublishingStatus(const JsonDictionary& answer) {
  const JsonDictionary status = answer.GetObject("publishing_status").Dictionary();
  if (!status.IsNothing()) publishingStatus = New<Models::PublishingStatus>(status);
}

Step WorshipView::ChangeRelease() {
  if (publishingStatus->status) {
    const auto question = std::make_shared<WorshipCheckPopUpContext>();
    co_await ShowUntilClosed(question);
    UpdatePublishingStatus(question->answer.Dictionary());
  } else {
    UpdatePublishingStatus(co_await Ask(Commands::Palace::SetPublishingStatus(1)));
  }
  UpdateFavorite();
  worshipTransition->Setup(IsVisit(), publishingStatus);
}

Step WorshipView::GoodSend() {
  const Shared<Models::UserAppendix> relation = friendData->userAppendix;
  if (!relation) co_return;
  const JsonDictionary answer =
      co_await Ask(Commands::Palace::AddLike(relation->targetUserId, relation->division));
  relation->likeFlag = true;
  if (friendData->publishingStatus) ++friendData->publishingStatus->beLikedTotal;
  UpdatePublishingStatus(answer);
  UpdateFavorite();
  const auto thanks = std::make_shared<WorshipGetItemPopUpContext>();
  thanks->battleCoin = answer.GetObject("rewards")["battle_coin"].As<i32>();
  ViewService::Instance()->AddModalView(thanks);
}

// A bare truth value tells that the player has no room for another favourite.
Step WorshipView::ChangeFavorite() {
  using Question = WorshipCheckPopUpContext;
  const Shared<Models::UserAppendix> relation = friendData->userAppendix;
  if (!relation) co_return;
  if (relation->favoriteFlag) {
    const auto question = std::make_shared<Question>(Question::TypeWindowFavorite, relation->targetUserId);
    co_await ShowUntilClosed(question);
    if (question->answer.IsNothing()) co_return;
    relation->favoriteFlag = false;
  } else {
    const JsonObject answer = co_await RpcService::Instance()->CallWait(
        Commands::Palace::AddFavoriteUser(relation->targetUserId, relation->division));
    if (answer.IsNothing()) co_return;
    if (answer.IsPrimitive()) {
      ViewService::Instance()->AddModalView(std::make_shared<Question>(Question::TypeWindowLimit));
      co_return;
    }
    relation->favoriteFlag = true;
  }
  UpdateFavorite();
}

namespace {

const platform::Screen<WorshipView> screen("WorshipView");

}  // namespace

}  // namespace Korvath
