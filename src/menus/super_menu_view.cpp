#include "contexts/home.h"
#include "contexts/menus.h"
#include "core/config_service.h"
#include "menus/menu_entries.h"
#include "net/commands/facilities.h"
#include "net/commands/home.h"
#include "platform/objects/scenes.h"
#include "records/facility.h"
#include "services/rpc_service.h"

namespace Korvath {

// The global menu as a screen of its own. It asks the server what is open and what is new.
class SuperMenuView : public ViewBase {
 public:
  using Context = SuperMenuViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override;
  void UpdateNotification() { StartStep(RequestNotification()); }

 private:
  Step RequestNotification();

  Ref<MenuEntries> entries = scene.Neighbour();
  Ref<ui::Button> closeButton = scene["closeButton"];
};

namespace {

constexpr std::string_view kUpgrading = "1";

const platform::Screen<SuperMenuView> screen("SuperMenuView");

// One that has no present state can be visited.
bool IsOpen(const Shared<Models::FacilityBuilding>& building) {
  return building && !(building->current && building->current->state == kUpgrading);
}

}  // namespace

Step SuperMenuView::OnViewDidLoad(ViewLoadEvent event) {
  const std::shared_ptr<Context> context = event.GetContext<Context>();
  const JsonObject answer = co_await RpcService::Instance()->CallWait(Commands::Facility::GetAllBuildings());
  const Models::FacilityInfo facilities(answer.Dictionary());
  if (IsPhone()) UpdateNotification();
  entries->Bind({.pavilion = IsOpen(facilities.pavilion),
                 .garden = IsOpen(facilities.garden),
                 .smithy = IsOpen(facilities.smithy),
                 .strategy = IsOpen(facilities.strategy)});
  entries->HistoryButton()->OnPress(
      this, [] { ViewService::Instance()->AddModalView(std::make_shared<HistoryViewContext>()); });
  entries->onNewsClosed.Add(this, [this] { UpdateNotification(); });
  closeButton->OnPress(this, [this, context] {
    RemoveSelf();
    context->onCloseEvent();
  });
}

Step SuperMenuView::RequestNotification() {
  const Ref<RpcService> rpc = RpcService::Instance();
  co_await rpc->CallWait(Commands::MailBox::Update());
  const JsonObject mails = co_await rpc->CallWait(Commands::MailBox::GetSummary());
  if (!mails.IsNothing()) entries->ShowMails(mails["count"].As<i64>() - mails["received_count"].As<i64>());
  const JsonObject missions = co_await rpc->CallWait(Commands::Mission::GetAttainsCount());
  if (!missions.IsNothing()) entries->ShowMissions(missions.As<i64>());
}

}  // namespace Korvath
