#include "menus/home_sp_buttons.h"

#include "contexts/home.h"
#include "contexts/shop.h"
#include "platform/objects/object_builder.h"
#include "services/user_service.h"
#include "stage/view_service.h"
#include "widgets/shown/count_badge.h"

namespace Korvath {

namespace {

using Light = Models::UserStatus::EventLightButtons::Constants;

const platform::Part<HomeSpButtons> part;

}  // namespace

void HomeSpButtons::Setup() {
  missionButton->OnPress(this, [this] { OnClickSpButton(SpButtonType::Mission); });
  shopButton->OnPress(this, [this] { OnClickSpButton(SpButtonType::Shop); });
  mailBoxButton->OnPress(this, [this] { OnClickSpButton(SpButtonType::MailBox); });
  RequestNotification();
  // The header stands above them with the same numbers.
  UserService::Instance()->onUpdateUserDelegate.Add(this, [this] { RequestNotification(); });
}

void HomeSpButtons::OnClickSpButton(SpButtonType type) {
  const auto open = [this](const auto& context) {
    context->onCloseEvent.Add(this, [this] { UpdateNotification(); });
    ViewService::Instance()->AddModalView(context);
  };
  if (type == SpButtonType::Mission) open(std::make_shared<MissionViewContext>());
  if (type == SpButtonType::Shop) open(std::make_shared<ShopViewContext>());
  if (type == SpButtonType::MailBox) open(std::make_shared<MailBox2ViewContext>());
}

void HomeSpButtons::UpdateNotification() {
  RequestNotification();
  onWindowClosed();
}

void HomeSpButtons::RequestNotification() {
  const Models::UserStatus& status = *UserService::Instance()->status;
  const auto& mails = status.mailBoxCount;  // nothing until the server speaks of them
  ShowCount(mainBoxBadgeObject, mails ? i64{mails->count} - mails->receivedCount : 0);
  ShowCount(missionBadgeObject, status.missionAttainsCount);
  ShowCount(shopBadgeObject, status.newItemCount);
  if (missionButtonEffect) missionButtonEffect->SetActive(status.CheckLightButton(Light::LightButtonMission));
  if (shopButtonEffect) shopButtonEffect->SetActive(status.CheckLightButton(Light::LightButtonShop));
}

}  // namespace Korvath
