#include "menus/header.h"

#include "contexts/account.h"
#include "contexts/home.h"
#include "contexts/menus.h"
#include "contexts/shop.h"
#include "core/config_service.h"
#include "menus/menu_entries.h"
#include "platform/objects/object_builder.h"
#include "platform/text.h"
#include "services/tutorial_service.h"
#include "stage/view_service.h"
#include "widgets/shown/count_badge.h"

namespace Korvath {

using LightButton = Models::UserStatus::EventLightButtons::Constants;

namespace {

// Where the active items stand.
constexpr platform::Vec3 kItemsNormal{137.3f, 73}, kItemsSimple{88, 129};

const platform::Part<Header> header;
const platform::Part<SimpleHeader> simpleHeader;

void OpenMagicShop() {
  ViewService::Instance()->AddModalView(std::make_shared<MagicViewContext>());
}

}  // namespace

void HeaderButton::updateInformation(int count) {
  m_informationNum = count;
  ShowCount(m_information, count);
}

void HeaderBuyButton::OnCreated() {
  buyButton->OnPress(this, [this] { OnClick(); });
}

void HeaderBuyButton::Setup() {
  if (!buyButtonLwf) return;
  buyButtonLwf->Load({this, [this](const Ref<Movie>& movie) {
                        movie->Root().Once("render", this, [this](Movie&) {
                          isLoad = true;
                          buyButtonLwf->SetRayCast(false);
                        });
                      }});
}

void HeaderBuyButton::OnHover(bool isOver) {
  if (isLoad) buyButtonLwf->GotoAndPlay(isOver ? "on" : "normal");
}

void HeaderPlatform::Init() {
  isButton = true;
  Bind(missionButton->Button(), &HeaderPlatform::OnClickMission);
  Bind(toolButton->Button(), &HeaderPlatform::OnClickTool);
  Bind(shopsButton->Button(), &HeaderPlatform::OnClickShops);
  Bind(settingButton->Button(), &HeaderPlatform::OnClickSetting);
  Bind(noticeButton->Button(), &HeaderPlatform::OnClickNotice);
  if (headerMenuButton) Bind(headerMenuButton, &HeaderPlatform::OnClickMenu);
  buyButton->onClickEvent.Add(this, [this] {
    if (isButton) OpenMagicShop();
  });
  buyButton->Setup();
  observer->SetListener({this, [this] { UpdateHeader(); }});
  UpdateHeader();
}

void HeaderPlatform::Bind(const Ref<ui::Button>& button, void (HeaderPlatform::*click)()) {
  button->OnPress(this, [this, click] {
    if (isButton) (this->*click)();
  });
}

void HeaderPlatform::UpdateHeader() {
  const Ref<UserService> user = UserService::Instance();
  if (!user->status || !user->resource) return;
  playerLevelUI->Initialize(*user->status);
  resourceslUI->Initialize(*user->resource);
  useItemField->Setup();
  UpdateNotification();
  if (missionButtonEffect) {
    missionButtonEffect->SetActive(user->status->CheckLightButton(LightButton::LightButtonMission));
  }
  if (shopButtonEffect) {
    shopButtonEffect->SetActive(user->status->CheckLightButton(LightButton::LightButtonShop));
  }
}

void HeaderPlatform::UpdateNotification() {
  constexpr i64 kMostMails = 9999;
  const Shared<Models::UserStatus>& status = UserService::Instance()->status;
  if (!status) return;
  const Shared<Models::UserStatus::MailBoxCount>& mails = status->mailBoxCount;
  const i64 unread = mails ? i64{mails->count} - mails->receivedCount : 0;
  noticeButton->updateInformation(static_cast<int>(std::clamp<i64>(unread, 0, kMostMails)));
  missionButton->updateInformation(status->missionAttainsCount);
  shopsButton->updateInformation(status->newItemCount);
}

void HeaderPlatform::CloseWindow() {
  UpdateNotification();
  _header->closeWindowEvent();
}

template <class Context>
void HeaderPlatform::OpenWindow() {
  const auto context = std::make_shared<Context>();
  context->onCloseEvent.Add(this, [this] { CloseWindow(); });
  ViewService::Instance()->AddModalView(context);
}

void HeaderPlatform::OnClickMission() {
  OpenWindow<MissionViewContext>();
}

void HeaderPlatform::OnClickShops() {
  OpenWindow<ShopViewContext>();
}

void HeaderPlatform::OnClickNotice() {
  OpenWindow<MailBox2ViewContext>();
}

void HeaderPlatform::OnClickTool() {
  const auto context = std::make_shared<InventoryViewContext>();
  context->returnWindow.Add(this, [this] { CloseWindow(); });
  context->closeWindow.Add(this, [this](const JsonObject& answer) { _header->onUseItemClose(answer); });
  ViewService::Instance()->AddModalView(context);
}

void HeaderPlatform::OnClickSetting() {
  const auto context = std::make_shared<OptionViewContext>();
  context->onClickClose = {this, [this] { _header->closeOptionEvent(); }};
  ViewService::Instance()->AddModalView(context);
}

void HeaderPlatform::OnClickMenu() {
  const auto context = std::make_shared<SuperMenuViewContext>();
  context->onCloseEvent = {this, [] { UpdateHomeButtons(); }};
  ViewService::Instance()->AddModalView(context);
  TutorialService::Instance()->OnCheckPoint();
}

void HeaderPlatform::Show(bool simple) {
  for (const Ref<Object>& hidden : simpleHideObjects) hidden->SetActive(!simple);
  useItemField->object.SetLocalPosition(simple ? kItemsSimple : kItemsNormal);
  headerTitle->SetActive(simple);
}

void HeaderPlatform::ShowNormalHeader() {
  if (headerTitle) Show(false);
}

void HeaderPlatform::ShowSimpleHeader(const std::string& title) {
  if (!headerTitle) return;
  Show(true);
  headerTitle->GetBelow<ui::Text>()->text = title;
}

void Header::OnCreated() {
  const bool isSP = IsPhone();
  _headerPc->object.SetActive(!isSP);
  _headerSp->object.SetActive(isSP);
  _headerPlatform = isSP ? _headerSp : _headerPc;
  _headerPlatform->Init();
}

void SimpleHeader::OnStarted() {
  magicBuyButton->OnPress(this, [] { OpenMagicShop(); });
  observer->SetListener({this, [this] { ShowMagic(); }});
  ShowMagic();
}

void SimpleHeader::ShowMagic() {
  if (const auto& resource = UserService::Instance()->resource) {
    magicQuantity->text = platform::ToText(i64{resource->magic});
  }
}

}  // namespace Korvath
