/*
 * Shows the popups of an arrival one at a time, waiting for each to close before the next goes up.
 * ShowAll() walks through the groups in a fixed order and skips those with nothing to tell. Apart
 * from the news page, the popups go through ShowPopUp(), which turns a close callback into
 * something a step can wait for. What to show comes partly from the Content passed in and partly
 * from the user status, read when its turn comes.
 */
#include "home/home_start_pop_ups.h"

#include "contexts/home.h"
#include "contexts/login_bonus.h"
#include "contexts/quest.h"
#include "contexts/tower.h"
#include "core/config_service.h"
#include "net/commands/home.h"
#include "platform/objects/object_builder.h"
#include "platform/objects/scenes.h"
#include "platform/outside/web_view.h"
#include "services/external_caller.h"
#include "services/rpc_service.h"
#include "services/tutorial_service.h"
#include "services/user_service.h"
#include "stage/view_service.h"
#include "widgets/outside.h"

namespace Korvath {

namespace {

const platform::Part<HomeStartPopUps> part;

}  // namespace

template <class Context>
Step HomeStartPopUps::ShowPopUp(std::shared_ptr<Context> context, Callback<void()> Context::*onClose,
                                std::string viewName) {
  // Without this, the wait below would be for a close that never comes, and would hold up the
  // popups after it.
  if (!platform::Scenes::IsKnown(viewName)) co_return;
  // The flag is shared because the callback stays in the context, which may outlive this step. The
  // callback is set before the view is added, so even an immediate close is noticed.
  const auto closed = std::make_shared<bool>(false);
  (*context).*onClose = {this, [closed] { *closed = true; }};
  ViewService::Instance()->AddModalView(viewName, context);
  co_await Until([&] { return *closed; });
}

template <class Context>
Step HomeStartPopUps::ShowPopUp(std::shared_ptr<Context> context, Callback<void()> Context::*onClose) {
  return ShowPopUp(context, onClose, context->GetViewName());
}

Step HomeStartPopUps::ShowAll(Content content) {
  if (!content.posterList.empty()) co_await ShowPosters(content.posterList);
  if (UserService::Instance()->status->isUnreadLoginBonus) co_await ShowLoginBonuses();
  co_await ShowEvents();
  // Asks whether there is a list, not whether it has entries, unlike the posters above.
  if (content.loveBonusList) {
    const auto context = std::make_shared<HomeConfirmationPopUpContext>();
    context->loveBonus = content.loveBonusList;
    co_await ShowPopUp(context, &HomeConfirmationPopUpContext::OnCloseEvent);
  }
  ExternalCaller::Instance()->ResetSchemeId();
  // With both flags set, only the quest popup appears.
  if (content.isDuringQuest) {
    co_await ShowPopUp(std::make_shared<NotClearInformationPopUpContext>());
  } else if (content.isDuringBattleTower) {
    co_await ShowPopUp(std::make_shared<NotClearBattleTowerPopUpContext>());
  }
  TutorialService::Instance()->StartIfDue(Tutorial::kAfterVictory);
}

Step HomeStartPopUps::ShowPosters(List<Models::Poster> posters) {
  // The news page needs both a phone and web views that open inside the game. On that path the
  // poster list only decides that something opens, as the page comes from a fixed news category.
  // The reference turns empty once the window is gone, which ends the wait.
  if (!IsPhone() || !platform::WebViews::Instance().AreInTheGame()) {
    const auto context = std::make_shared<HomePosterViewContext>();
    context->posterList = posters;
    co_await ShowPopUp(context);
    co_return;
  }
  const Ref<WebViewWindow> window = OpenPage(
      webViewWindowPrefab, object, WebViewWindow::News::GetNewsUrl(WebViewWindow::News::Category::Info));
  co_await Until([&] { return !window; });
}

Step HomeStartPopUps::ShowLoginBonuses() {
  const auto info = New<Models::LoginBonus>(
      co_await Ask(Commands::LoginBonus::GetUnreadInfo(), "一覧の取得に失敗しました"));
  if (!info->monthBonusList.empty()) {
    const auto context = std::make_shared<LoginBonusContinueViewContext>();
    context->loginBonusInfo = info;
    co_await ShowPopUp(context);
  }
  if (!info->specialBonusList.empty()) {
    const auto context = std::make_shared<LoginBonusSpecialEventViewContext>();
    context->specialBonusList = info->specialBonusList;
    // The scene name is built from the event: eventId "17" asks for "Event17LoginBonusView". An
    // event without such a scene is passed over by ShowPopUp().
    co_await ShowPopUp(context, &LoginBonusSpecialEventViewContext::onCloseEvent,
                       "Event" + info->eventId + "LoginBonusView");
  }
  if (!info->legularBonusList.empty()) {
    const auto context = std::make_shared<LoginBonusViewContext>();
    context->loginBonusInfo = info;
    co_await ShowPopUp(context);
  }
  if (!info->beginnersBonusList.empty()) {
    const auto context = std::make_shared<LoginBonusBeginnerViewContext>();
    context->beginnersBonusList = info->beginnersBonusList;
    co_await ShowPopUp(context);
  }
}

Step HomeStartPopUps::ShowEvents() {
  // Closing one brings a new list from the server.
  const List<Models::UserStatus::EventPopup> popUps = UserService::Instance()->status->eventPopupList;
  // The walk stays on the list taken at entry, whatever a close does to the status.
  for (const auto& popUp : popUps) {
    const auto context = std::make_shared<HomeEventPopUpContext>();
    context->title = popUp->title;
    context->cardsList = popUp->cardList;
    co_await ShowPopUp(context);
  }
}

}  // namespace Korvath
