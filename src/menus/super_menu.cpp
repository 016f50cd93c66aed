#include "menus/super_menu.h"

#include "contexts/account.h"
#include "contexts/facility.h"
#include "contexts/tower.h"
#include "core/config_service.h"
#include "platform/objects/object_builder.h"
#include "services/user_service.h"
#include "widgets/outside.h"

namespace Korvath {

using LightButton = Models::UserStatus::EventLightButtons::Constants;

namespace {

constexpr std::string_view kUpgrading = "1";

const platform::Part<SuperMenu> part;

bool IsOpen(const Shared<Models::UserStatus::FacilityState>& facility) {
  return facility && facility->state != kUpgrading;
}

MenuEntries::Facilities OpenFacilities(const Models::UserStatus& status) {
  return {.pavilion = true,
          .garden = IsOpen(status.garden),
          .smithy = IsOpen(status.smithy),
          .strategy = IsOpen(status.strategy)};
}

}  // namespace

void SuperMenuBattleTowerButton::OnCreated() {
  battleTowerButton->OnPress(this, [this] { OnClick(); });
  battleTowerTooltip->SetActive(false);
}

void SuperMenuBattleTowerButton::Setup(bool active) {
  isActive = active;
  SetWindow();
}

void SuperMenuBattleTowerButton::SetWindow() {
  battleTowerButton->SetInteractable(isActive);
  battleTowerButton->image->sprite = isActive ? battleTowerOffSprite : battleTowerGraySprite;
  battleTowerLavel->sprite = isActive ? battleTowerlavelSprite : battleTowerlavelGraySprite;
  if (isActive) battleTowerTooltip->SetActive(false);
}

void SuperMenuBattleTowerButton::OnClick() {
  if (isActive) onClickEvent();
}

void SuperMenuBattleTowerButton::OnHover(bool isOver) {
  if (isActive) {
    battleTowerButton->image->sprite = isOver ? battleTowerOnSprite : battleTowerOffSprite;
  } else {
    battleTowerTooltip->SetActive(isOver);
  }
}

void SuperMenu::Init() {
  const Models::UserStatus& status = *UserService::Instance()->status;
  entries->Bind(OpenFacilities(status));
  entries->HistoryButton()->OnPress(this, [] {
    const auto context = std::make_shared<FacilityViewContext>();
    context->moveView = "history";
    ViewService::Instance()->ChangeView(context);
  });
  if (battleTowerButton) {
    battleTowerButton->Setup(status.isBattleTowerOpened);
    battleTowerButton->onClickEvent.Add(
        this, [] { ViewService::Instance()->ChangeView(std::make_shared<BattleTowerViewContext>()); });
  }
  contanctUsButton->OnPress(
      this, [] { OpenOutside(WebViewWindow::News::GetNewsUrl(WebViewWindow::News::Category::Contact)); });
  linkageButton->object.SetActive(!IsPhone());
  linkageButton->OnPress(this, [] {
    ViewService::Instance()->AddModalView(std::make_shared<LinkageDescriptionPopUpContext>());
  });

  entries->onNewsClosed.Add(this, [this] { UpdateNotification(); });
  entries->onShopClosed.Add(this, [this] { UpdateNotification(); });
  entries->onUseItem.Add(this, [this](const JsonObject& answer) { onUseItemClose(answer); });
  if (missionButtonEffect) {
    missionButtonEffect->SetActive(status.CheckLightButton(LightButton::LightButtonMission));
  }
  if (shopButtonEffect) shopButtonEffect->SetActive(status.CheckLightButton(LightButton::LightButtonShop));
}

void SuperMenu::UpdateNotification() {
  const Models::UserStatus& status = *UserService::Instance()->status;
  entries->Unlock(OpenFacilities(status));
  const Shared<Models::UserStatus::MailBoxCount>& mails = status.mailBoxCount;
  entries->ShowMails(mails ? mails->count - mails->receivedCount : 0);
  entries->ShowMissions(status.missionAttainsCount);
  ShowCount(shopBadgeObject, status.newItemCount);
  if (IsPhone()) UpdateHomeButtons();
}

}  // namespace Korvath
