#pragma once
#include "core/config_service.h"
#include "core/singleton.h"
#include "platform/outside/host_page.h"
#include "platform/ui/button.h"
#include "stage/view_base.h"

namespace Korvath::Development {

// Makes this run one for developers, who choose first how the server of this machine is played on.
void BeginDevelopment();
// A new guest account takes the place of the one that plays on this device, if the developer agrees.
Step ReplaceGuest();

// The servers to choose from.
class DevelopmentLoginSelector : public Component {
 public:
  Event<int> SelectEvent;
  void AddElement(int index, const std::string& name);

 private:
  Template<ui::Button> elementPrefab = scene["elementPrefab"];
};

// What the page around the browser build may start. The address that it names is ignored: the servers are
// those of the configuration.
class DevelopmentCaller : public Component {
 public:
  void LaunchGame() { StartStep(InnerLaunchGame()); }
  void LaunchScenarioChecker();
  void LaunchSkillChecker();
  void LaunchUnitChecker();

  void OnCreated() override;

 private:
  static Step Connect();
  Step InnerLaunchGame();
  Step InnerLaunchTool(std::shared_ptr<ViewContext> first);
};

// Decides how a development build starts.
class DevelopmentService : public SingletonComponent<DevelopmentService> {
 public:
  using Arguments = std::vector<platform::HostPage::Value>;

  void CreateLoginSelector(const std::vector<Configs::UriSet>& servers);
  void OnSelectLogin(int index);
  void Launch();

  // Tells the page around the browser build. On a desktop the shelf of the open tool answers in its place.
  static void ExternalCall(const std::string& functionName, const Arguments& arguments = {});
  // All addresses of a server.
  static void RegenerateUri(const std::string& uri);

  void OnStarted() override;

 private:
  Ref<DevelopmentCaller> caller = scene["caller"];
  Template<DevelopmentLoginSelector> selectorPrefab = scene["selectorPrefab"];
  Ref<DevelopmentLoginSelector> selector;
};

}  // namespace Korvath::Development
