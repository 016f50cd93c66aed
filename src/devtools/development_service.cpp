#include "devtools/development_service.h"

#include "contexts/devtools.h"
#include "core/config_service.h"
#include "core/path_helper.h"
#include "devtools/tool_shelf.h"
#include "platform/objects/object_builder.h"
#include "platform/outside/mailbox.h"
#include "services/asset_bundle_load_helper.h"
#include "services/guest_service.h"
#include "stage/popups.h"
#include "stage/view_service.h"
#include "start/engine.h"
#include "start/guest_loginner.h"

namespace Korvath::Development {

namespace {

constexpr int kResetGuest = -1;
constexpr const char* kStartView = "DebugMenuView";

const platform::Part<DevelopmentService> service;

Configs::General& General() {
  return ConfigService::Instance().General;
}

}  // namespace

void BeginDevelopment() {
  Configs::General& general = General();
  general.IsDevelopment = general.IsDebugLogin = true;
  general.LoginUri = general.AppUri = general.InitializeUri;
  general.UriSets = {{"開発用の道具", general.LoginUri, true, true},
                     {"ふつうに遊ぶ", general.LoginUri, false, false}};
}

Step ReplaceGuest() {
  const Ref<GuestService> guest = GuestService::Instance();
  if (guest->Exists()) {
    const auto question = std::make_shared<LossQuestionViewContext>(
        "新しいゲストを作ると、この端末の今の\nゲストでは遊べなくなります。\n作りますか？", "作る", "戻る");
    co_await ShowUntilClosed(question);
    if (!question->isYes) co_return;
  }
  co_await guest->Create();
}

void DevelopmentLoginSelector::AddElement(int index, const std::string& name) {
  const Ref<ui::Button> entry = elementPrefab.Create(&object);
  entry->text = name;
  entry->OnPress(this, [this, index] { SelectEvent(index); });
}

// --- How it starts.

void DevelopmentService::OnStarted() {
  if (General().LayoutTest) {
    ViewService::Instance()->ChangeView(kStartView);
  } else if (General().UriSets.empty()) {
    Launch();
  } else {
    CreateLoginSelector(General().UriSets);
  }
}

void DevelopmentService::CreateLoginSelector(const std::vector<Configs::UriSet>& servers) {
  selector = selectorPrefab.Create(&object);
  selector->SelectEvent.Add(this, [this](int index) { OnSelectLogin(index); });
  for (int index = 0; const Configs::UriSet& server : servers) selector->AddElement(index++, server.Name);
  selector->AddElement(kResetGuest, "reset guest_id");
}

void DevelopmentService::OnSelectLogin(int index) {
  if (index == kResetGuest) {
    StartStep(ReplaceGuest());
    return;
  }
  selector->object.Destroy();
  const Configs::UriSet server = General().UriSets.at(index);
  RegenerateUri(server.LoginUri);
  General().IsDevelopment = server.IsDevelopment;
  General().IsDebugLogin = server.IsDebugLogin;
  if (server.IsDevelopment) return Launch();
  platform::log::Enable(false);
  object.Destroy();
  const Ref<Engine> engine = Engine::Instance();
  engine->StartStep(engine->InnerBootstrap());
}

void DevelopmentService::Launch() {
  if (!IsPhone()) return ExternalCall("onAppLoaded");
  caller->LaunchGame();
}

void DevelopmentService::ExternalCall(const std::string& functionName, const Arguments& arguments) {
  platform::HostPage::Instance().Call("onAppMessage", {functionName, arguments});
  if (!IsPhone()) return;
  if (const Ref<ToolShelf> shelf = platform::FindAnywhere<ToolShelf>()) shelf->Hear(functionName, arguments);
}

void DevelopmentService::RegenerateUri(const std::string& uri) {
  Configs::General& general = General();
  general.InitializeUri = general.LoginUri = general.AppUri = uri;
  general.AssetUri = PathHelper::Combine(uri, "bundle");
  general.ImgUri = PathHelper::Combine(uri, "img");
  general.TemporaryUri = PathHelper::Combine(uri, "temporary");
}

// --- What it starts.

void DevelopmentCaller::OnCreated() {
  const auto hear = [this](const char* operation, void (DevelopmentCaller::*launch)()) {
    platform::Mailbox::Open("DevelopmentCaller", operation, {this, [this, launch](const std::string&) {
                                                               if (General().IsDevelopment) (this->*launch)();
                                                             }});
  };
  hear("LaunchGame", &DevelopmentCaller::LaunchGame);
  hear("LaunchScenarioChecker", &DevelopmentCaller::LaunchScenarioChecker);
  hear("LaunchSkillChecker", &DevelopmentCaller::LaunchSkillChecker);
  hear("LaunchUnitChecker", &DevelopmentCaller::LaunchUnitChecker);
}

void DevelopmentCaller::LaunchScenarioChecker() {
  StartStep(InnerLaunchTool(std::make_shared<ScenarioCheckerContext>()));
}

void DevelopmentCaller::LaunchSkillChecker() {
  const auto login = std::make_shared<DebugLoginViewContext>();
  login->NextView = "SkillChecker";
  StartStep(InnerLaunchTool(login));
}

void DevelopmentCaller::LaunchUnitChecker() {
  const auto login = std::make_shared<DebugLoginViewContext>();
  login->NextView = "UVAnimatorChecker";
  StartStep(InnerLaunchTool(login));
}

Step DevelopmentCaller::Connect() {
  DevelopmentService::RegenerateUri(General().LoginUri);
  co_await Engine::GetIndices();
}

Step DevelopmentCaller::InnerLaunchGame() {
  co_await Connect();
  AssetBundleLoadHelper common;
  co_await common.LoadWait();
  const auto login = std::make_shared<DebugLoginViewContext>();
  login->NextView = kStartView;
  if (GuestService::Enabled()) {
    GuestLoginner guest = General().IsDebugLogin ? GuestLoginner(login) : GuestLoginner(kStartView);
    co_await guest.Login();
  } else if (General().IsDebugLogin) {
    ViewService::Instance()->ChangeView(login);
  } else {
    ViewService::Instance()->ChangeView(kStartView);
  }
}

Step DevelopmentCaller::InnerLaunchTool(std::shared_ptr<ViewContext> first) {
  co_await Connect();
  AssetBundleLoadHelper common;
  co_await common.LoadWait();
  constexpr const char* kOwn = "Development";  // a game without one has all that the tools need
  if (AssetBundleService::ExistAssetBundle(
          AssetBundleManager::AssetBundleHelper::PathToAssetBundleName(kOwn))) {
    co_await AssetBundleService::LoadAssetBundleAsync(kOwn, BundleCacheLevel::MAX);
  }
  ViewService::Instance()->ChangeView(std::move(first));
}

}  // namespace Korvath::Development
