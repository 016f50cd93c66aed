/*
 * Shows a maintenance notice and checks on a tap whether it still holds. The notice comes from the
 * context or, if that has none, from Engine::GetMaintenance; both ways end in SetSchedule. That
 * either fills in the texts or, once the answer is false, changes to MaintenanceEndView, which
 * waits half a second and restarts the client.
 */
#include "contexts/start.h"
#include "core/json.h"
#include "core/time_helper.h"
#include "platform/objects/scenes.h"
#include "platform/text.h"
#include "platform/ui/button.h"
#include "platform/ui/text.h"
#include "stage/view_base.h"
#include "stage/view_service.h"
#include "start/engine.h"

namespace Korvath {

// Says why nobody can play, and until when. A tap asks whether it is over.
class MaintenanceView : public ViewBase {
 public:
  using Context = MaintenanceViewContext;

  void OnViewDidAdd(ViewLoadEvent event) override;
  void OnViewDidChange() override;

 private:
  void StartCheck();
  Step Check();
  void SetSchedule(const JsonObject& maintenance);

  Ref<ui::Button> frame = scene["frame"];
  Ref<ui::Text> titleText = scene["titleText"];
  Ref<ui::Text> messageText = scene["messageText"];
  Ref<ui::Text> schedule = scene["schedule"];
  std::string scheduleTextSrc;  // {0} is the time span
  std::shared_ptr<Context> context;
  StepHandle loading;
};

// The maintenance is over: the client starts anew.
class MaintenanceEndView : public ViewBase {
 public:
  using Context = MaintenanceEndViewContext;

  void OnViewDidChange() override { StartStep(Restart()); }

 private:
  Step Restart();
};

namespace {

constexpr const char* pendingMessage = "終了時間は未定です。";

const platform::Screen<MaintenanceView> screen("MaintenanceView");
const platform::Screen<MaintenanceEndView> endScreen("MaintenanceEndView");

}  // namespace

void MaintenanceView::OnViewDidAdd(ViewLoadEvent event) {
  // Kept in a field because OnViewDidChange gets no event to read it from.
  context = event.GetContext<Context>();
  // The text from the scene is the format. It is taken out here so that its raw placeholder is not
  // seen while the first check is running.
  scheduleTextSrc = std::exchange(schedule->text, "");
}

void MaintenanceView::OnViewDidChange() {
  if (context->Maintenance.IsNothing()) {
    StartCheck();
  } else {
    SetSchedule(context->Maintenance);
  }
  frame->OnPress(this, [this] { StartCheck(); });
}

void MaintenanceView::StartCheck() {
  // One check at a time: further taps are ignored until the running one has ended.
  if (!loading.IsRunning()) loading = StartStep(Check());
}

Step MaintenanceView::Check() {
  SetSchedule(co_await Engine::GetMaintenance());
}

void MaintenanceView::SetSchedule(const JsonObject& maintenance) {
  const bool isAnswered = !maintenance.IsNothing();
  // A plain false means that the maintenance is over. No answer at all must not count as that, so
  // it goes on below and the player stays here.
  if (isAnswered && maintenance.IsPrimitive() && !maintenance.As<bool>()) {
    ViewService::Instance()->ChangeView(std::make_shared<MaintenanceEndViewContext>());
    return;
  }
  const auto begin = maintenance["begin_at"].As<std::int64_t>(),
             end = maintenance["end_at"].As<std::int64_t>();
  std::string span = pendingMessage;
  // One known time is enough to show the span. With neither above 0 the pending message stands,
  // and title and message are left alone.
  if (begin > 0 || end > 0) {
    const std::string title = maintenance["title"].ToString(), message = maintenance["message"].ToString();
    // An empty title or message keeps the words already on the screen.
    if (!title.empty()) titleText->text = title;
    if (!message.empty()) messageText->text = message;
    span =
        platform::Format("{0} 〜 {1}", Helpers::GetLocalTimeString(begin), Helpers::GetLocalTimeString(end));
  }
  // Formatted from the saved source and not from the shown text, whose placeholder is gone after
  // the first time; so this can run after each check.
  schedule->text = platform::Format(scheduleTextSrc, span);
}

Step MaintenanceEndView::Restart() {
  co_await Seconds(0.5f);
  Engine::Restart(false);
}

}  // namespace Korvath
