#include <sys/prctl.h>

#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <optional>
#include <vector>

#include "core/config_service.h"
#include "devtools/development_service.h"
#include "main/road.h"
#include "platform/drawing/font.h"
#include "platform/objects/scenes.h"
#include "platform/outside/notifications.h"
#include "platform/outside/offer_wall.h"
#include "platform/outside/web_view.h"
#include "platform/system/app.h"
#include "platform/system/audio.h"
#include "platform/system/content.h"
#include "platform/system/device.h"
#include "platform/system/files.h"
#include "platform/system/http.h"
#include "platform/system/window.h"
#include "services/error_service.h"

namespace {

constexpr const char* kUsage =
    "usage: korvath [--tools | --road ROAD FOLDER | --show SCREEN [FIELD…] --picture FILE]\n"
    "  --tools             opens the developers' tools; only beside a server of its own\n"
    "  --road ROAD FOLDER  plays content/roads/ROAD.road without a window; its pictures go to the folder\n"
    "  --show SCREEN       opens it from the home screen, taps the fields one after the other, and leaves a "
    "picture\n";

constexpr double kPatience = 2, kRoadPatience = 60;  // seconds until another game has ended

struct Plan {
  std::string road, folder = "play-pictures";
  std::string player = platform::files::DataFolder() + "/shown";  // the data folder of who is played
  std::string picture = {};                                       // of where it ends
};

std::string ReadRoad(const std::string& name) {
  const std::optional<std::string> road = platform::Content::Read("roads/" + name + ".road");
  if (!road) throw std::runtime_error("there is no road " + name);
  return *road;
}

// Each time a new one.
Plan NewPlayer(const std::string& road, const std::string& folder) {
  std::filesystem::remove_all(folder + "/player");
  return {road, folder, folder + "/player"};
}

// Nothing where a player plays; throws for words that say nothing.
std::optional<Plan> ReadPlan(const std::vector<std::string>& words) {
  if (words.empty()) return std::nullopt;
  if (words.size() == 3 && words[0] == "--road") {
    return NewPlayer(ReadRoad(words[1]), words[2]);
  }
  if (words.size() >= 4 && words[0] == "--show" && words[words.size() - 2] == "--picture") {
    std::string road = "home\n" + (words[1] == "HomeView" ? "" : "open " + words[1] + "\n");
    for (std::size_t at = 2; at < words.size() - 2; ++at) road += "tap " + words[at] + "\nwait 1\n";
    return Plan{.road = road + "wait 1\n", .picture = words.back()};
  }
  throw std::invalid_argument(kUsage);
}

}  // namespace

int main(int count, char** arguments) {
  std::optional<Plan> plan;
  const bool wantsTools = count == 2 && std::string_view(arguments[1]) == "--tools";
  try {
    if (!wantsTools) plan = ReadPlan({arguments + 1, arguments + count});
  } catch (const std::exception& failure) {
    std::fprintf(stderr, "%s\n", failure.what());
    return 2;
  }

  // Who plays here is left alone.
  if (plan) platform::files::SetDataFolder(plan->player);
  if (!platform::files::Claim(platform::files::DataFolder(), plan ? kRoadPatience : kPatience)) {
    platform::Window::Tell(platform::device::kProductName,
                           platform::device::WhyNotClaimed(platform::files::DataFolder()));
    return 1;
  }

  std::string offers;
  // Whoever starts the game beside a server of its own says where that is. The game ends with it.
  if (const char* server = std::getenv("KORVATH_SERVER")) {
    Korvath::Configs::General& general = Korvath::ConfigService::Instance().General;
    general.InitializeUri = server;
    general.ContactUrl = general.InitializeUri + "/support/";
    general.GooglePlayReviewUrl = general.InitializeUri + "/store";
    general.GiftSiteUrl = general.InitializeUri + "/gifts";
    general.ZuviUrl = general.InitializeUri + "/gathering";
    general.TwitterUrl = general.InitializeUri + "/chirps";
    general.LineUrl = general.InitializeUri + "/letters";
    offers = general.InitializeUri + "/offers";
    if (const char* socket = std::getenv("KORVATH_SOCKET")) platform::UseSocket(server, socket);
    prctl(PR_SET_PDEATHSIG, SIGTERM);
    if (wantsTools) Korvath::Development::BeginDevelopment();
  }
  platform::App app({.title = "Korvath", .display = !plan, .fitsScreen = true});
  platform::Content::UseLayouts();
  if (!plan && !app.Window().HasDisplay()) {
    plan = NewPlayer(ReadRoad(wantsTools ? "devtools" : "start"), "play-pictures");
    platform::files::SetDataFolder(plan->player);
    std::printf("There is no display. The game plays a sample road by itself; its pictures go to %s/.\n",
                plan->folder.c_str());
  }
  if (!platform::Font::WritesJapanese()) {
    platform::Window::Tell(platform::device::kProductName,
                           "No Japanese font is installed, so texts are drawn as boxes. "
                           "Install one, such as fonts-noto-cjk, and start again.");
  }
  if (plan) {
    app.Hurry();
    platform::audio::UseNoDevice();  // nobody listens
  }
  platform::Scenes::Load("Game");
  if (!plan) {
    platform::WebViews::Use<platform::BrowserWebViews>();
    platform::Notifications::Use<platform::DesktopNotifications>();
    platform::OfferWall::Use<platform::OfferPage>(offers);
    app.Run();
    return 0;
  }

  platform::WebViews::Use<platform::WebViewsStandIn>().areInTheGame = false;  // as on any desktop
  Korvath::Road road(plan->road, plan->folder, plan->picture);
  road.Begin();
  while (!app.IsQuitting() && road.IsOnTheWay()) app.RunFrame();
  if (road.HasArrived()) return 0;
  std::printf("The road was not played to its end: %s\n", road.Line().c_str());
  if (const std::string& fault = Korvath::ErrorService::LastReport(); !fault.empty())
    std::printf("The game has shown an error: %s\n", fault.c_str());
  std::filesystem::create_directories(plan->folder);
  app.SavePicture(plan->folder + "/where-it-ended.png");
  return 1;
}
