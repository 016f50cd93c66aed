// Plays the sample roads as a player without a graphics chip sees them, in three worlds, and tells which
// screens have the longest frames and what a road leaves behind. README.md in the folder above says how.
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <cstring>
#include <filesystem>
#include <map>
#include <set>
#include <sstream>
#include <thread>

#include "main/road.h"
#include "platform/drawing/font.h"
#include "platform/drawing/picture_pixels.h"
#include "platform/log.h"
#include "platform/objects/frame.h"
#include "platform/objects/scenes.h"
#include "platform/objects/timer.h"
#include "platform/objects/tween.h"
#include "platform/outside/web_view.h"
#include "platform/random.h"
#include "platform/system/app.h"
#include "platform/system/content.h"
#include "platform/system/files.h"
#include "platform/system/worker.h"
#include "sandbox/local_transport.h"
#include "stage/modal_service.h"
#include "stage/view_service.h"

namespace Korvath {
namespace {

constexpr double kLongestFrame = 33, kFrame = 1.0 / 30, kDecodingTime = 0.008;
constexpr int kTimes = 2, kShown = 10, kPatience = 900;  // runs, rows, seconds for a road
constexpr std::string_view kStart = "(before the first screen)";
constexpr const char* kNothing = "PosterBaseView";

struct World {
  const char* name;
  std::size_t heroes, equipments;
};
constexpr World kWorlds[] = {{"sample", 0, 0}, {"heroes", 1000, 0}, {"items", 0, 5000}};

struct Frame {
  double all = 0, played = 0;  // ms; `played` before drawing
  std::string line;            // of the road
};
struct Journey {
  std::map<std::string, Frame> longest;  // by screen
  std::vector<std::string> stays;        // what is there when all screens are closed
  std::string fault = "it did not end";
};

bool tellsFrames = false;

double Milliseconds() {
  return (sandbox::LocalTransport::ThreadSeconds() - sandbox::LocalTransport::worked) * 1e3;
}

class Player {
 public:
  Player(const World& world, const std::string& text) : road_(text, folder_) {
    platform::log::Enable(false);
    platform::files::SetDataFolder(folder_);
    platform::Random::Seed(1);
    platform::Clock::Use(&time_);
    platform::Transport::Use<sandbox::LocalTransport>(
        sandbox::GameServer::Folders{
            .answers = SANDBOX_ANSWERS, .bundles = BUNDLES, .content = platform::Content::Folder()})
        .server.onBegin = [world](sandbox::Town& town) {
      if (world.heroes + world.equipments > 0) town.Crowd(world.heroes, world.equipments);
    };
    platform::Frame::Drawing().Add(&listener_, [this] { played_ = Milliseconds(); });
    app_.emplace(platform::App::Options{.display = false});
    platform::WebViews::Use<platform::WebViewsStandIn>().areInTheGame = false;  // as on any desktop
    platform::PicturePixels::SetDecodingTime(kDecodingTime);
    platform::Font::WritesJapanese();  // the game asks before it begins, and so opens its font
    platform::Scenes::Load("Game");
  }
  ~Player() { std::filesystem::remove_all(folder_); }

  void Play(std::FILE* report) {
    road_.Begin();
    while (road_.IsOnTheWay()) RunFrame(report);
    for (const auto& [screen, frame] : longest_) {
      std::fprintf(report, "frame\t%s\t%f\t%f\t%s\n", screen.c_str(), frame.all, frame.played,
                   frame.line.c_str());
    }
    if (!road_.HasArrived()) std::fprintf(report, "fault\t%s\n", road_.Line().c_str());
    GoAway();
    for (const std::string& path : WhatIsThere()) std::fprintf(report, "stays\t%s\n", path.c_str());
    if (road_.HasArrived()) std::fprintf(report, "fault\t\n");
  }

 private:
  static std::string Top() {
    const std::vector<Ref<ViewBase>> views = ViewService::GetViews<ViewBase>();
    return views.empty() ? std::string(kStart) : views.back()->object.name;
  }

  void RunFrame(std::FILE* report = nullptr) {
    time_.Advance(kFrame);
    const std::string before = Top();
    const double begun = Milliseconds();
    app_->RunFrame();
    const double all = Milliseconds() - begun, played = played_ - begun;
    for (double waited = all; waited < kFrame * 1e3 && platform::Worker::IsBusy(); ++waited)
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    if (!report) return;
    // The frame in which a screen comes is that screen's.
    const std::string screen = Top() == kStart ? before : Top();
    if (all > longest_[screen].all) longest_[screen] = {all, played, road_.Line()};
    if (tellsFrames && all > kLongestFrame * 0.6) {
      std::fprintf(report, "long\t%8.2f s %6.1f ms (%.1f before drawing) %s: %s\n", time_.Seconds(), all,
                   played, screen.c_str(), road_.Line().c_str());
    }
  }

  void GoAway() {
    ModalService::Instance()->CloseTutorial();
    ViewService::Instance()->ChangeView(kNothing);
    while (ViewService::Instance()->IsOpening()) RunFrame();
    for (int i = 0; i < 60; ++i) RunFrame();
  }

  static std::vector<std::string> WhatIsThere() {
    std::vector<std::string> paths;
    const auto walk = [&](const auto& self, const Object& object, const std::string& above) -> void {
      const std::string path = above + object.name;
      paths.push_back(path);
      for (const Object* child : object.ChildrenInPlace()) self(self, *child, path + ".");
    };
    for (const Object* root : Object::Roots()) walk(walk, *root, "");
    paths.insert(paths.end(), platform::Tweens::Count(), "a tween");
    paths.insert(paths.end(), platform::Timers::Count(), "a timer");
    paths.insert(paths.end(), platform::Steps::Count(), "a step");
    return paths;
  }

  const std::string folder_ =
      std::filesystem::temp_directory_path() / ("korvath-screens-" + std::to_string(getpid()));
  platform::VirtualTime time_;
  platform::Living listener_;
  std::optional<platform::App> app_;
  Road road_;
  std::map<std::string, Frame> longest_;
  double played_ = 0;
};

// What the pictures cost is not the game's.
std::string WithoutPictures(const std::string& road) {
  std::istringstream lines(road);
  std::string text;
  for (std::string line; std::getline(lines, line);) {
    if (!line.starts_with("picture")) text += line + "\n";
  }
  return text;
}

struct Run {
  std::string road;
  const World* world;
  std::FILE* report = nullptr;
  pid_t process = 0;
};

void Begin(Run& run) {
  run.report = std::tmpfile();
  run.process = fork();
  if (run.process != 0) return;
  alarm(kPatience);
  std::freopen("/dev/null", "w", stdout);
  std::freopen("/dev/null", "w", stderr);
  setenv("ALSOFT_DRIVERS", "null", true);  // nobody listens
  const std::string text =
      run.road == "home" ? "home\n" : *platform::Content::Read("roads/" + run.road + ".road");
  auto& player = *new Player(*run.world, WithoutPictures(text));
  player.Play(run.report);
  std::fflush(run.report);
  std::filesystem::remove_all(platform::files::DataFolder());
  _exit(0);
}

Journey End(Run& run) {
  Journey journey;
  std::rewind(run.report);
  char text[4000];
  while (std::fgets(text, sizeof text, run.report)) {
    std::istringstream line(std::string(text, std::strcspn(text, "\n")));
    std::string kind, value, all, played;
    std::getline(line, kind, '\t');
    std::getline(line, value, '\t');
    if (kind == "fault") journey.fault = value;
    if (kind == "stays") journey.stays.push_back(value);
    if (kind == "long") std::printf("%s\n", value.c_str());
    if (kind != "frame") continue;
    std::getline(line, all, '\t');
    std::getline(line, played, '\t');
    Frame& frame = journey.longest[value];
    frame = {std::atof(all.c_str()), std::atof(played.c_str())};
    std::getline(line, frame.line);
  }
  std::fclose(run.report);
  return journey;
}

using Result = std::map<std::string, std::map<std::string, Frame>>;  // by screen and world

}  // namespace
}  // namespace Korvath

int main(int count, char** arguments) {
  using namespace Korvath;
  std::vector<std::string> roads;
  std::string onlyWorld;
  bool showsAll = false;
  int times = kTimes;
  for (int i = 1; i < count; ++i) {
    const std::string_view word = arguments[i];
    if (word == "--all") {
      showsAll = true;
    } else if (word == "--frames") {
      tellsFrames = true;
    } else if (word == "--times" && i + 1 < count) {
      times = std::max(1, std::atoi(arguments[++i]));
    } else if (word == "--world" && i + 1 < count) {
      onlyWorld = arguments[++i];
    } else {
      roads.emplace_back(word);
    }
  }
  if (roads.empty()) {
    for (const auto& file : std::filesystem::directory_iterator(platform::Content::Folder() + "/roads"))
      roads.push_back(file.path().stem());
    std::ranges::sort(roads);
  }
  roads.insert(roads.begin(), "home");  // what is there after it is there after every other

  std::vector<Run> runs;
  for (const World& world : kWorlds) {
    if (!onlyWorld.empty() && onlyWorld != world.name) continue;
    for (const std::string& road : roads) {
      for (int i = 0; i < times; ++i) runs.push_back({road, &world});
    }
  }
  const char* jobs = std::getenv("JOBS");
  const std::size_t most =
      jobs ? std::max(1, std::atoi(jobs)) : std::max(1u, std::thread::hardware_concurrency() / 2);
  std::map<pid_t, Run*> playing;
  for (std::size_t next = 0; next < runs.size() || !playing.empty();) {
    if (next < runs.size() && playing.size() < most) {
      Begin(runs[next]);
      playing[runs[next].process] = &runs[next];
      ++next;
      continue;
    }
    playing.erase(wait(nullptr));
  }

  Result result;
  std::map<std::string, std::multiset<std::string>> usual;  // by world: what always stays
  std::set<std::string> faults, notes;
  std::map<std::pair<std::string, std::string>, std::map<std::string, Frame>> shortest;  // by road and world
  for (Run& run : runs) {
    const std::string where = run.road + " (" + run.world->name + ")";
    const Journey journey = End(run);
    // In another world somebody else may stand where the road taps.
    if (!journey.fault.empty()) {
      (run.world == kWorlds ? faults : notes).insert(where + " ends at: " + journey.fault);
    }
    for (const auto& [screen, frame] : journey.longest) {
      Frame& known = shortest[{run.road, run.world->name}][screen];
      if (known.all == 0 || frame.all < known.all) known = frame;
    }
    std::multiset<std::string>& known = usual[run.world->name];
    if (run.road == "home") {
      known = {journey.stays.begin(), journey.stays.end()};
      continue;
    }
    if (!journey.fault.empty()) continue;
    std::multiset<std::string> rest = known;
    for (const std::string& path : journey.stays) {
      if (const auto one = rest.find(path); one != rest.end()) {
        rest.erase(one);
      } else if (!path.starts_with("Game.engine.developmentService")) {  // comes with the tools, and stays
        faults.insert(where + " leaves " + path);
      }
    }
  }
  for (const auto& [way, screens] : shortest) {
    for (const auto& [screen, frame] : screens) {
      Frame& known = result[screen][way.second];
      if (frame.all > known.all) known = {frame.all, frame.played, way.first + ": " + frame.line};
    }
  }

  const auto longest = [](const auto& screen) {
    return std::ranges::max_element(screen.second, {}, [](const auto& world) { return world.second.all; })
        ->second;
  };
  std::vector<std::pair<std::string, std::map<std::string, Frame>>> rows(result.begin(), result.end());
  std::ranges::stable_sort(rows, std::greater(), [&](const auto& row) { return longest(row).all; });
  std::printf("longest frame in ms, %zu screens\n%-34s", rows.size(), "");
  for (const World& world : kWorlds) std::printf("%8s", world.name);
  std::printf("  drawing, and where\n");
  for (std::size_t i = 0; i < rows.size(); ++i) {
    const Frame& worst = longest(rows[i]);
    if (i >= kShown && !showsAll && worst.all <= kLongestFrame) break;
    std::printf("%-34s", rows[i].first.c_str());
    for (const World& world : kWorlds) std::printf("%8.1f", rows[i].second[world.name].all);
    std::printf("%6.1f  %s\n", worst.all - worst.played, worst.line.c_str());
    if (worst.all > kLongestFrame) faults.insert(rows[i].first + ": a frame takes too long");
  }
  for (const std::string& note : notes) std::printf("%s\n", note.c_str());
  for (const std::string& fault : faults) std::printf("FAULT %s\n", fault.c_str());
  return !faults.empty();
}
