#include "main/road.h"

#include <cstdio>
#include <filesystem>

#include "platform/app.h"
#include "platform/text.h"
#include "platform/ui/canvas.h"
#include "services/guest_service.h"
#include "stage/view_service.h"

namespace Korvath {

namespace {

constexpr float kPatience = 60;  // seconds until something has to be there

Ref<ViewBase> TopScreen() {
  const std::vector<Ref<ViewBase>> views = ViewService::GetViews<ViewBase>();
  return views.empty() ? nullptr : views.back();
}

// Whether a touch in the middle of it would reach it.
bool IsWithinReach(const Ref<Object>& object) {
  if (!object || !object->IsShown()) return false;
  const platform::Rect room = object->LocalRect();
  const std::vector<Ref<Object>> hit = ui::Stage::At(object->WorldMap().Apply(room.Center()));
  return !hit.empty() && hit.front()->IsBelow(*object);
}

void GiveUpOn(const std::string& what) {
  throw std::runtime_error("the road ends here: " + what);
}

}  // namespace

void Road::Begin() {
  play = Start(Play());
}

StepOf<std::string> Road::SeeOneOf(std::vector<std::string> screens) {
  const auto seen = [&] {
    const Ref<ViewBase> top = TopScreen();
    return top && std::ranges::find(screens, top->object.name) != screens.end();
  };
  const double begun = Clock::RealTime();
  co_await Until([&] { return seen() || Clock::RealTime() - begun > kPatience; });
  if (!seen()) GiveUpOn("no " + screens.front());
  std::string screen = TopScreen()->object.name;
  co_await Seconds(1);  // for what moves in
  co_return screen;
}

Step Road::See(std::string screen) {
  co_await SeeOneOf({screen});
}

StepOf<Ref<Object>> Road::Reach(std::string field) {
  const double begun = Clock::RealTime();
  Ref<Object> target;
  co_await Until([&] {
    const Ref<ViewBase> top = TopScreen();
    target = top ? top->object.Find(field) : nullptr;
    return IsWithinReach(target) || Clock::RealTime() - begun > kPatience;
  });
  if (!IsWithinReach(target)) GiveUpOn("nothing to tap at " + field);
  co_return target;
}

Step Road::Tap(std::string field) {
  hand.Tap(*co_await Reach(std::move(field)));
  co_await Seconds(0.3f);
}

Step Road::TakePicture(std::string name) {
  co_await FrameEnd();
  const std::string path = folder + "/" + platform::Format("{0:00}-{1}.png", ++pictures, name);
  std::filesystem::create_directories(folder);
  if (!platform::App::Instance()->SavePicture(path)) GiveUpOn("cannot write " + path);
  std::printf("%s\n", path.c_str());
}

Step Road::Play() {
  co_await See("WarningView");
  co_await TakePicture("warning");
  const bool isNew = !GuestService::Instance()->Exists();
  co_await Tap("background");
  if (isNew) {
    co_await TakePicture("voice");
    co_await Tap("voiceButton");
  }
  co_await See("TitleView");
  co_await Reach("startButton");
  co_await TakePicture("title");
  co_await Tap("startButton");
  if (co_await SeeOneOf({"GuestNameView", "LoadingView"}) == "GuestNameView") {
    co_await Tap("codeField");
    hand.Type("灯火");
    co_await Seconds(0.3f);
    co_await TakePicture("name");
    co_await Tap("submitButton");
    co_await See("GuestRestoreView");
    co_await Tap("agreeToggle");
    co_await TakePicture("restore-code");
    co_await Tap("startButton");
    co_await See("LoadingView");
  }
  co_await TakePicture("loading");
  co_await See("HomeView");
  co_await Reach("questButton");
  co_await TakePicture("home");
  co_await Tap("sidemenu.sideMenuButton");
  co_await Seconds(1);
  co_await TakePicture("menu");
  co_await Tap("sidemenu.optionButton");
  co_await See("OptionView");
  co_await TakePicture("options");
  co_await Tap("endButton");
  co_await See("HomeView");
  co_await Tap("sidemenu.sideMenuButton");
  co_await Tap("homeIconField.iconParents[0]");
  co_await See("GuestLinkageView");
  co_await TakePicture("linkage");
  co_await Tap("closeButton");
  co_await See("HomeView");
  co_await Reach("questButton");
  arrived = true;
}

}  // namespace Korvath
