/*
 * Takes the program from its first frame into the game. Begin sets the frame rate and loads saved
 * data; InnerBootstrap then checks the version, fetches the asset indices and asks about
 * maintenance, which ends in a change of screen or an error. StartGame logs in where needed,
 * fetches the initial data and picks the next screen. Restart takes down the screens and starts
 * the Game scene again, and logged errors are shown through ErrorService.
 */
#include "start/engine.h"

#include "assets/asset_bundle_service.h"
#include "assets/lwf_bundle_loader.h"
#include "assets/sprite_sheet_service.h"
#include "contexts/account.h"
#include "contexts/start.h"
#include "contexts/story.h"
#include "core/config_service.h"
#include "core/path_helper.h"
#include "net/commands/application.h"
#include "net/http_requester.h"
#include "platform/objects/frame.h"
#include "platform/objects/scenes.h"
#include "platform/system/app.h"
#include "platform/system/disk_cache.h"
#include "platform/text.h"
#include "platform/ui/pointer.h"
#include "records/master_service.h"
#include "services/error_service.h"
#include "services/external_caller.h"
#include "services/guest_service.h"
#include "services/rpc_service.h"
#include "services/save_data_service.h"
#include "services/sound_service.h"
#include "services/user_service.h"
#include "services/vexo_control_service.h"
#include "stage/modal_service.h"
#include "stage/view_service.h"

namespace Korvath {

using platform::LogType;

namespace {

constexpr std::uint64_t kMaxCacheSize = std::uint64_t{1} << 30;
constexpr int kFirstTutorial = 1;

const Configs::General& General() {
  return ConfigService::Instance().General;
}

// Ends also when the step that holds it is stopped: the frame rate outlives restarts.
struct Transfer {
  Transfer() { engine->PushCountTransferFPS(); }
  ~Transfer() {
    // The Engine may be gone by the time a stopped step is cleaned up.
    if (engine) engine->PopCountTransferFPS();
  }
  const Ref<Engine> engine = Engine::Instance();
};
using LoadingFirstCover = CoverGuard<&ModalService::OpenLoadingFirst, &ModalService::CloseLoadingFirst>;

}  // namespace

void Engine::OnInitialize() {
  LWFBundleLoader::Install();
  logHook = platform::log::Written().Add(this, &Engine::OnError);
}

void Engine::OnStarted() {
  if (startsByItself) StartStep(Begin());
}

void Engine::OnError(const platform::log::Entry& entry) {
  const bool isError = entry.type == LogType::Error || entry.type == LogType::Exception;
  // While one error is shown, later ones are dropped, so the player keeps seeing the first.
  if (!isError || ErrorService::IsShowingError()) return;
  ErrorService::ShowError(
      ErrorCode::Default,
      platform::Format("condition: {0}\nstackTrace: {1}\nlogType: {2}", entry.text, entry.trace,
                       entry.type == LogType::Error ? "Error" : "Exception"));
}

void Engine::Restart(bool cleanCache) {
  const Ref<Engine> engine = Instance();
  engine->Reset();
  Clock::SetTimeScale(1);  // whatever stood still, the way back does not
  // The caller may stand in a screen that goes with all the others.
  platform::Frame::Ended().Once(engine.Get(), [cleanCache] {
    // The screens go before the scene restarts, so their OnViewWillRemove handlers still run.
    ViewService::Instance()->RemoveAllView();
    TalkViewContext::ResetStaticParam();  // the next story is told for the first time, with its battles
    if (cleanCache) AssetBundleService::Downloads().Clear();
    platform::Scenes::Restart("Game");
  });
}

// Transfers may overlap: with two of them the count goes 1, 2, 1, 0. The rate is saved at the
// first push and put back at the last pop; saving it again at the second push would keep the
// transfer rate for good.
void Engine::PushCountTransferFPS() {
  if (transferCount++ > 0) return;
  keepFPS = Clock::TargetFrameRate();
  Clock::SetTargetFrameRate(TargetFrameRateForTransfer);
}

void Engine::PopCountTransferFPS() {
  if (--transferCount <= 0) Clock::SetTargetFrameRate(keepFPS);
}

// --- From the first frame to the first screen.

Step Engine::Begin() {
  ui::Pointer::SetMultiTouch(false);
  Clock::SetTargetFrameRate(IsPhone() ? TargetFrameRateForSP : TargetFrameRateForWebGL);
  if (IsPhone()) {
    platform::App::SetVerticalSync(2);
    platform::App::KeepAwake(true);
  }
  platform::log::Enable(General().IsDevelopment);

  co_await Until([] { return AssetBundleService::Downloads().IsReady(); });
  AssetBundleService::Downloads().SetCap(kMaxCacheSize);
  SaveDataService::Instance()->Load();
  ExternalCaller::Instance()->GetVolume();
  VexoControlService::Instance()->GetAdvertisingId();
  // In development the start ends here if the service can be made, and InnerBootstrap is not run
  // from this step.
  if (General().IsDevelopment && developmentService.Create(&object)) co_return;
  co_await InnerBootstrap();
}

Step Engine::InnerBootstrap() {
  // False means that an error or the version screen has already been asked for, so nothing may
  // follow.
  if (!co_await GetVersion()) co_return;
  co_await GetIndices();
  co_await CheckMaintenance();
}

StepOf<bool> Engine::GetVersion() {
  if (!IsPhone()) co_return true;
  const LoadingFirstCover cover;  // a slow server must not look like a dead program
  const std::string address =
      PathHelper::Combine(General().InitializeUri, General().OSPlatformPath(), "version/check");
  const platform::Form form =
      platform::Form().Add("version", General().Version()).Add("version_code", General().VersionCode());
  const HttpResponse response = co_await HttpRequester::Send(HttpRequest::Post(address, form));
  const JsonDictionary answer = Json::Deserialize(response.text).Dictionary();
  if (answer.IsNothing()) {
    ErrorService::ShowError(ErrorCode::Default);
    co_return false;
  }
  const JsonObject body = answer.GetObject("body");
  if (answer.At("result").ToString() != "OK" || body.IsNothing()) {
    // The change looks up the screen's bundle in the index, and InnerBootstrap fetches no index
    // once this method has answered false.
    if (!General().AssetUri.empty()) co_await GetIndices();  // nobody may have told yet where they are
    ViewService::Instance()->ChangeView(std::make_shared<VersionUpViewContext>());
    co_return false;
  }
  if (const std::string base = body["base_url"].ToString(); !base.empty()) {
    // The base is expected without a slash at its end, since each path begins with one. Without a
    // base_url the addresses stay as they were.
    ConfigService::Instance().SetupUri(base, base + "/bundle/", base + "/img/", base + "/temporary/");
  }
  co_return true;
}

Step Engine::GetIndices() {
  const Transfer transfer;
  {
    // This cover ends with the block, once Common is loaded; the one below takes over for the
    // asset index.
    const LoadingFirstCover cover;
    co_await GetIndex();
    co_await AssetBundleService::LoadAssetBundleAsync("Common", BundleCacheLevel::MAX);
  }
  const LoadingCover cover;
  co_await AssetBundleService::GetIndex("index_asset");
}

// Each version of the client may have an index of its own.
Step Engine::GetIndex() {
  std::string name = "index_" + General().Version();
  // Version 1.2.3 asks for index_1_2_3; if that yields no valid index, the plain one is fetched.
  std::ranges::replace(name, '.', '_');
  co_await AssetBundleService::GetIndex(name, true, false);
  if (!AssetBundleService::AssetIndices().Valid()) co_await AssetBundleService::GetIndex("index");
}

StepOf<JsonObject> Engine::GetMaintenance() {
  if (!IsPhone()) co_return false;
  const LoadingCover cover;
  const std::string address =
      PathHelper::Combine(General().AppUri, General().OSPlatformPath(), "maintenance/");
  const std::shared_ptr<HttpRequest> request = HttpRequest::Get(address);
  request->isAlone = true;
  const HttpResponse response = co_await HttpRequester::Send(request);
  co_return Json::Deserialize(response.text);
}

// The kind of answer decides: nothing readable is an error, a dictionary describes the
// maintenance, and any other value lets the start go on, such as the false that GetMaintenance
// gives when not on a phone.
Step Engine::CheckMaintenance() {
  const JsonObject maintenance = co_await GetMaintenance();
  const Ref<ViewService> views = ViewService::Instance();
  if (maintenance.IsNothing()) {
    ErrorService::ShowError(ErrorCode::Default);
  } else if (maintenance.IsDictionary()) {
    views->ChangeView(std::make_shared<MaintenanceViewContext>(maintenance));
  } else if (GuestService::Enabled() && IsFirst) {
    views->ChangeView(std::make_shared<WarningViewContext>());
  } else {
    views->ChangeView(std::make_shared<LoadingShortViewContext>());
  }
}

// --- From the start button into the game.

void Engine::StartGame(Callback<void()> reactivateStartButton) {
  // Login and ShowNextView also test whether this is set: if so, the player came from a screen
  // with a start button; if not, a failed login or a cancelled name leads to the title.
  startGameButtonReactivateAction = std::move(reactivateStartButton);
  StartStep(UserService::Instance()->isLoggedin() ? ShowNextView() : Login());
}

Step Engine::Login() {
  if (GuestService::Enabled()) {
    const std::optional<GuestService::ResponseLogin> login = co_await GuestService::Instance()->Login();
    if (!login) {
      // From the title the player can link the account anew, so an error must not lead round and round.
      if (startGameButtonReactivateAction) {
        ErrorService::ShowError(ErrorCode::FailedLogin);
      } else {
        ViewService::Instance()->ChangeView(std::make_shared<TitleViewContext>());
      }
      co_return;
    }
    UserService::Instance()->Login(login->UserId, login->SessionId);
  } else {
    co_await LoginAtHostPage();
  }
  co_await AppInit();
  co_await ShowNextView();
}

Step Engine::LoginAtHostPage() {
  const Ref<ExternalCaller> page = ExternalCaller::Instance();
  const Ref<UserService> user = UserService::Instance();
  // Shared with the handler, which may be called after this step has been stopped and its locals
  // are gone.
  const auto answered = std::make_shared<bool>(false);
  page->LoginEvent.Once(this, [user, answered](const JsonObject& answer) {
    user->Login(answer["user_id"].ToString(), answer["session_id"].ToString());
    *answered = true;
  });
  // Called after the handler is in place, so that an immediate answer is not missed.
  page->CallLogin();
  co_await Until([&] { return *answered; });
}

Step Engine::AppInit() {
  const Ref<RpcService> server = RpcService::Instance();
  server->SetupUri();
  const JsonObject body = co_await server->CallWait(Commands::General::AppInit());
  // Old records go before the new answer is put in.
  MasterService::Instance()->Clear();
  MasterService::Instance()->SetAppInit(body.Dictionary());
  SaveDataService::Instance()->Load(body["user_settings"]);
  SpriteSheetService::SetupUri();
  LWFBundleLoader::SetupUri();
}

Step Engine::ShowNextView() {
  const Ref<ViewService> views = ViewService::Instance();
  if (IsPhone() && UserService::Instance()->status->commonName().empty()) {
    const auto context = std::make_shared<GuestNameViewContext>();
    // Runs this step again: with a name now set it goes on to the next screen, and without one it
    // asks once more.
    context->OnComplete = {this, [this] { StartStep(ShowNextView()); }};
    if (startGameButtonReactivateAction) {
      // The start button lies behind the popup and must work again if the player gives up the
      // name.
      startGameButtonReactivateAction();
    } else {
      context->OnCancel = {this, [views] { views->ChangeView(std::make_shared<TitleViewContext>()); }};
    }
    views->AddModalView(context);
    co_return;
  }
  // Waits here because the change unloads unused sounds.
  co_await SoundService::Instance()->WaitFinishPlayingSoundEffect(SoundService::VOICE_01);
  views->ChangeView(GetNextContext());
}

// A player whose tutorialIds include 1 gets the first loading screen with the stage stored there;
// an empty list, or other ids alone, gives the ordinary one.
std::shared_ptr<ViewContext> Engine::GetNextContext() {
  for (const auto& tutorial : UserService::Instance()->status->tutorialIds) {
    if (tutorial->tutorialId == kFirstTutorial) {
      return std::make_shared<LoadingFirstViewContext>(tutorial->tutorialStage);
    }
  }
  return std::make_shared<LoadingViewContext>();
}

}  // namespace Korvath
