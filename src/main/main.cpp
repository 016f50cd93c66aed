#include <sys/prctl.h>

#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <cstring>

#include "core/config_service.h"
#include "main/road.h"
#include "platform/app.h"
#include "platform/content.h"
#include "platform/outside/native_dialog.h"
#include "platform/outside/web_view.h"
#include "platform/scenes.h"

namespace {

int Usage() {
  std::fprintf(
      stderr,
      "usage: korvath [--road FOLDER]\n"
      "  --road FOLDER   plays the sample road without a window and leaves a picture of each screen\n");
  return 2;
}

}  // namespace

int main(int count, char** arguments) {
  std::string folder;
  if (count == 3 && !std::strcmp(arguments[1], "--road")) {
    folder = arguments[2];
  } else if (count != 1) {
    return Usage();
  }

  // Whoever starts the game beside a server of its own says where that is. The game ends with it.
  if (const char* server = std::getenv("KORVATH_SERVER")) {
    Korvath::ConfigService::Instance().General.InitializeUri = server;
    prctl(PR_SET_PDEATHSIG, SIGTERM);
  }
  platform::App app({.title = "Korvath", .display = folder.empty()});
  platform::Content::UseLayouts();
  if (folder.empty() && !app.Window().HasDisplay()) {
    folder = "play-pictures";
    std::printf("There is no display. The game plays a sample road by itself; its pictures go to %s/.\n",
                folder.c_str());
  }
  platform::Scenes::Load("Game");
  if (folder.empty()) {
    platform::NativeDialog::Use<platform::DesktopDialog>();
    platform::WebViews::Use<platform::BrowserWebViews>();
    app.Run();
    return 0;
  }

  Korvath::Road road(folder);
  road.Begin();
  while (!app.IsQuitting() && road.IsOnTheWay()) app.RunFrame();
  std::printf(road.HasArrived() ? "The road is played to its end.\n"
                                : "The road was not played to its end.\n");
  if (!road.HasArrived()) app.SavePicture(folder + "/where-it-ended.png");
  return road.HasArrived() ? 0 : 1;
}
