#include "main/road.h"

#include <cstdio>
#include <filesystem>

#include "platform/app.h"
#include "platform/text.h"
#include "platform/ui/canvas.h"
#include "screens/view_service.h"

namespace Korvath {

namespace {

constexpr float kPatience = 30;  // seconds until something has to be there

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

Step Road::See(std::string screen) {
  const double begun = Clock::RealTime();
  co_await Until([&] {
    const Ref<ViewBase> top = TopScreen();
    return (top && top->object.name == screen) || Clock::RealTime() - begun > kPatience;
  });
  if (!TopScreen() || TopScreen()->object.name != screen) GiveUpOn("no " + screen);
  co_await Seconds(1);  // for what moves in
}

Step Road::Tap(std::string field) {
  const double begun = Clock::RealTime();
  Ref<Object> target;
  co_await Until([&] {
    const Ref<ViewBase> top = TopScreen();
    target = top ? top->object.Find(field) : nullptr;
    return IsWithinReach(target) || Clock::RealTime() - begun > kPatience;
  });
  if (!IsWithinReach(target)) GiveUpOn("nothing to tap at " + field);
  hand.Tap(*target);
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
  co_await See("SampleView");
  co_await TakePicture("sample");
  co_await Tap("next");
  co_await Tap("play");
  co_await TakePicture("next-page");
  arrived = true;
}

}  // namespace Korvath
