// Battles and changes of screens, drawn as a player without a graphics chip sees them, with the game server
// beside them.
#include <benchmark/benchmark.h>
#include <malloc.h>

#include <ctime>
#include <filesystem>
#include <thread>

#include "contexts/battle.h"
#include "core/config_service.h"
#include "net/commands/application.h"
#include "net/commands/home.h"
#include "net/commands/quests.h"
#include "platform/drawing/picture_pixels.h"
#include "platform/log.h"
#include "platform/objects/frame.h"
#include "platform/objects/scenes.h"
#include "platform/objects/timer.h"
#include "platform/objects/tween.h"
#include "platform/system/content.h"
#include "platform/system/files.h"
#include "platform/system/http.h"
#include "platform/system/window.h"
#include "platform/ui/canvas.h"
#include "records/master_service.h"
#include "records/quest_shared.h"
#include "sandbox/http_front.h"
#include "sandbox/world.h"
#include "services/asset_bundle_load_helper.h"
#include "services/rpc_service.h"
#include "services/user_service.h"
#include "stage/view_service.h"

namespace Korvath {
namespace {

constexpr double kLongestFrame = 33, kDecodingTime = 0.008;
constexpr double kFrame = 1.0 / 30;

// What this thread has worked: others may keep the machine busy.
double Milliseconds() {
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

// A player at home, for as long as it lives.
class Game {
 public:
  Game() {
    std::filesystem::remove_all(folder_);
    platform::log::Enable(false);
    platform::files::SetDataFolder(folder_);
    Clock::Use(&time_);
    platform::Content::UseLayouts();
    platform::Layouts::Set("Engine", R"({"startsByItself": false})");
    platform::PicturePixels::SetDecodingTime(kDecodingTime);
    platform::Scenes::Load("Game");
    const std::string address = front_.Address();
    platform::UseSocket(address, front_.Socket());
    ConfigService::Instance().SetupUri(address, address + "/bundle", address + "/img",
                                       address + "/temporary");
    const sandbox::GameServer::Session session = server_.LogIn();
    UserService::Instance()->Login(session.userId, session.sessionId);
    RpcService::Instance()->SetupUri();
    const StepHandle load = Start([]() -> Step {
      co_await AssetBundleService::GetIndex("index");
      AssetBundleLoadHelper helper;
      co_await helper.LoadWait();
      co_await RpcService::Instance()->CallWait(Commands::Home::Get(true));
      const auto tutorials = UserService::Instance()->status->tutorialIds;
      for (const auto& tutorial : tutorials) {
        co_await RpcService::Instance()->CallWait(
            Commands::Tutorial::Complete(static_cast<std::int32_t>(tutorial->tutorialId)));
      }
    }());
    while (load.IsRunning()) RunFrame();
    Open("PosterBaseView");
  }
  ~Game() {
    for (const Ref<Object>& scene : platform::Scenes::Open()) platform::Scenes::Unload(scene);
    RunFrame();
    platform::PicturePixels::SetDecodingTime(std::numeric_limits<double>::infinity());
    Clock::Use(nullptr);
  }

  void Open(const std::string& screen) {
    ViewService::Instance()->ChangeView(screen);
    while (ViewService::Instance()->IsOpening()) RunFrame();
    for (int i = 0; i < 30; ++i) RunFrame();
  }

  double Fight() {
    constexpr i64 kStage = 102203, kFighters = 6;
    JsonCollection enemies = sandbox::World::Instance().Quest(kStage).GetObject("enemies").Collection();
    while (enemies.Count() < kFighters) {
      enemies.AddObject(sandbox::Copy(enemies.At(enemies.Count() - 1).Dictionary()));
    }
    for (i64 slot = 0; slot < kFighters; ++slot) enemies.At(slot).Dictionary().Set("slot", slot);
    MasterService::Instance()->SetAppInit(Call({"General.app_init", JsonCollection::Of({})}).Dictionary());
    const JsonObject quest = Call(Commands::Quest::MainEnter(kStage, 0, false, 0, 0, 0, false));
    const auto shared = New<Models::QuestShared>(quest.Dictionary(), false, 0);
    shared->BackgroundName = "bg_shrine";
    shared->BgmName = "bgm_003";
    ViewService::Instance()->ChangeView(std::make_shared<BattleViewContext>(shared));
    double longest = 0;
    while (ViewService::Instance()->IsOpening()) longest = std::max(longest, RunFrame());
    for (int i = 0; i < 30 * 60 && ViewService::GetView<ViewBase>("BattleView"); ++i) {
      Clock::SetTimeScale(2);
      longest = std::max(longest, RunFrame());
    }
    Clock::SetTimeScale(1);
    Open("PosterBaseView");
    return longest;
  }

  static std::size_t Count() {
    return Object::Count() + platform::Tweens::Count() + platform::Timers::Count() + platform::Steps::Count();
  }

 private:
  // The body of the answer.
  JsonObject Call(RpcCommand command) {
    std::optional<JsonObject> answer;
    platform::Living listener;
    RpcService::Instance()->Call(std::move(command),
                                 {&listener, [&](const JsonObject& body) { answer = body; }});
    while (!answer) RunFrame();
    return *answer;
  }

  double RunFrame() {
    const bool isWaiting = platform::Transfer::CountWaiting() > 0;
    if (isWaiting) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    time_.Advance(isWaiting ? 0.002 : kFrame);
    const double start = Milliseconds();
    platform::Frame::Run();
    ui::Stage::Draw(window_.Begin());
    window_.End();
    return Milliseconds() - start;
  }

  const std::string folder_ = std::filesystem::temp_directory_path() / "korvath-bench";
  platform::VirtualTime time_;
  platform::Window window_{{.display = false}};
  sandbox::GameServer server_{
      {.answers = SANDBOX_ANSWERS, .bundles = BUNDLES, .content = platform::Content::Folder()}};
  const sandbox::HttpFront front_{server_};
};

// Six heroes against six, at double speed, from the first round to the last blow.
void FightAtDoubleSpeed(benchmark::State& state) {
  Game game;
  for (auto _ : state) {
    const double longest = game.Fight();
    state.counters["longest frame ms"] = longest;
    if (longest > kLongestFrame) state.SkipWithError("a frame took too long");
  }
}
BENCHMARK(FightAtDoubleSpeed)->Unit(benchmark::kMillisecond)->Iterations(1);

// Screen changes as the game makes them, fades and releases included.
void Change200Screens(benchmark::State& state) {
  Game game;
  const auto change = [&](int times) {
    for (int i = 0; i < times; ++i) game.Open(i % 2 ? "MessageBoxView" : "PosterBaseView");
  };
  change(10);
  const std::size_t objects = Game::Count(), bytes = mallinfo2().uordblks;
  for (auto _ : state) change(200);
  const auto more = [](std::size_t now, std::size_t then) {
    return static_cast<double>(now) - static_cast<double>(then);
  };
  state.counters["left"] = more(Game::Count(), objects);
  state.counters["bytes a change"] = more(mallinfo2().uordblks, bytes) / 200;
  if (Game::Count() > objects) state.SkipWithError("closed screens leave something behind");
}
BENCHMARK(Change200Screens)->Unit(benchmark::kMillisecond)->Iterations(1);

}  // namespace
}  // namespace Korvath
