#pragma once
#include "core/json.h"
#include "platform/ui/button.h"
#include "platform/ui/text.h"
#include "screens/view_base.h"

namespace Korvath {

struct MaintenanceViewContext : ViewContext {
  explicit MaintenanceViewContext(JsonObject maintenance = {}) : Maintenance(std::move(maintenance)) {}
  std::string GetViewName() const override { return "MaintenanceView"; }
  JsonObject Maintenance;  // the server's notice
};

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

struct MaintenanceEndViewContext : ViewContext {
  std::string GetViewName() const override { return "MaintenanceEndView"; }
};

// It is over: the client starts anew.
class MaintenanceEndView : public ViewBase {
 public:
  using Context = MaintenanceEndViewContext;

  void OnViewDidChange() override { StartStep(Restart()); }

 private:
  Step Restart();
};

}  // namespace Korvath
