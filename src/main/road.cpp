#include "main/road.h"

#include <cstdio>
#include <filesystem>
#include <sstream>

#include "devtools/development_service.h"
#include "devtools/faults_in_sight.h"
#include "platform/objects/scenes.h"
#include "platform/system/app.h"
#include "platform/text.h"
#include "platform/ui/button.h"
#include "platform/ui/canvas.h"
#include "services/guest_service.h"
#include "services/tutorial_press.h"
#include "stage/modal_service.h"
#include "stage/view_service.h"
#include "start/engine.h"

namespace Korvath {

namespace {

constexpr float kPatience = 60;  // seconds until something has to be there
// Who begins at home plays as a neighbour whose town is far along.
constexpr const char *kCode = "tokoyo24", *kPassCode = "harugakita";

Ref<ViewBase> TopScreen() {
  const std::vector<Ref<ViewBase>> views = ViewService::GetViews<ViewBase>();
  return views.empty() ? nullptr : views.back();
}

bool IsOnTop(const std::vector<std::string>& screens) {
  const Ref<ViewBase> top = TopScreen();
  return top && std::ranges::find(screens, top->object.name) != screens.end();
}

bool CanBePressed(const Object& object) {
  const Ref<ui::Button> button = object.Get<ui::Button>();
  return !button || button->Reacts();
}

// Whether a touch in the middle of it would reach it, and do something.
bool IsWithinReach(const Ref<Object>& object) {
  if (!object || !object->IsShown() || !CanBePressed(*object)) return false;
  const platform::Rect room = object->LocalRect();
  const std::vector<Ref<Object>> hit = ui::Stage::At(object->WorldMap().Apply(room.Center()));
  return !hit.empty() && hit.front()->IsBelow(*object);
}

// On the topmost screen that has it, or on what lies over all of them.
Ref<Object> Find(const std::string& field) {
  const Ref<ViewBase> top = TopScreen();
  if (const Ref<Object> found = top ? top->object.Find(field) : nullptr) return found;
  if (const Ref<Object> found = ModalService::Instance()->object.Find(field)) return found;
  for (const Ref<ViewBase>& view : ViewService::GetViews<ViewBase>()) {
    if (const Ref<Object> found = view->object.Find(field)) return found;
  }
  const Ref<Object> services = platform::Scenes::Find("Game");  // before the first screen
  return services ? services->Find(field) : nullptr;
}

// For whoever reads why a road ended.
std::string WhatLiesOn(const Ref<Object>& object) {
  if (!object) return ": it is not there";
  if (!object->IsShown()) return ": it is hidden";
  if (!CanBePressed(*object)) return ": it cannot be pressed";
  const std::vector<Ref<Object>> hit = ui::Stage::At(object->WorldMap().Apply(object->LocalRect().Center()));
  return hit.empty() ? ": nothing takes the touch" : ": " + hit.front()->name + " lies on it";
}

void GiveUpOn(const std::string& what) {
  throw std::runtime_error("the road ends here: " + what);
}

}  // namespace

void Road::Begin() {
  platform::Scenes::Loaded().Add(this, [this](const std::string& screen) {
    if (met.insert(screen).second) std::printf("meets %s\n", screen.c_str());
  });
  play = Start(Play());
}

Step Road::Play() {
  std::istringstream lines(text);
  while (std::getline(lines, line)) {
    std::istringstream rest(line.substr(0, line.find('#')));
    Words words;
    for (std::string word; rest >> word;) words.push_back(word);
    if (!words.empty()) co_await Do(std::move(words));
  }
  if (!lastPicture.empty()) co_await TakePicture(lastPicture);
  arrived = true;
}

Step Road::Do(Words words) {
  const std::string action = words.front();
  words.erase(words.begin());
  const std::string first = words.empty() ? "" : words.front();
  if (action == "develop") {  // as the first line: the road is one of a development build
    Development::BeginDevelopment();
  } else if (action == "home") {
    co_await GoHome();
  } else if (action == "see") {
    co_await See(words);
  } else if (action == "open" || action == "over") {
    co_await Until([] { return !ViewService::Instance()->IsOpening(); });
    action == "open" ? ViewService::Instance()->ChangeView(first)
                     : ViewService::Instance()->AddModalView(first);
    co_await See(words);
  } else if (action == "tap") {
    co_await Tap(words);
  } else if (action == "tap?") {  // where it is there
    if (IsWithinReach(Find(first))) co_await Tap(words);
  } else if (action == "learn") {
    co_await Learn();
  } else if (action == "drag") {  // a part, and how far
    const platform::Vec2 from = ui::Hand::MiddleOf(*co_await Reach({first}));
    hand.Drag(from, {from.x + std::stof(words.at(1)), from.y + std::stof(words.at(2))});
    co_await Seconds(0.5f);
  } else if (action == "touch") {  // a place, from the lower left corner
    hand.Tap({std::stof(first), std::stof(words.at(1))});
    co_await Seconds(0.5f);
  } else if (action == "restart") {
    Engine::Restart(false);
    co_await See({"WarningView"});
  } else if (action == "copy") {
    const Ref<Object> field = Find(first);
    if (!field || !field->Get<ui::Text>()) GiveUpOn("nothing to read at " + first);
    copied = field->Get<ui::Text>()->text;
  } else if (action == "type") {  // without a text: what was copied
    hand.Type(words.empty() ? copied : first);
    co_await Seconds(0.3f);
  } else if (action == "wait") {
    co_await Seconds(std::stof(first));
  } else if (action == "picture") {
    ++pictures;
    co_await TakePicture(folder + "/" + platform::Format("{0:00}-{1}.png", pictures, first));
  } else {
    GiveUpOn("no action \"" + action + "\"");
  }
}

Step Road::See(Words screens) {
  const double begun = Clock::RealTime();
  co_await Until([&] { return IsOnTop(screens) || Clock::RealTime() - begun > kPatience; });
  if (!IsOnTop(screens)) {
    const Ref<ViewBase> top = TopScreen();
    GiveUpOn("no " + screens.front() + (top ? ", but " + top->object.name : ""));
  }
  co_await Until(
      [&] { return !ViewService::Instance()->IsOpening() || Clock::RealTime() - begun > kPatience; });
  co_await Seconds(1);  // for what moves in
}

// The first of the fields that can be touched.
StepOf<Ref<Object>> Road::Reach(Words fields) {
  const double begun = Clock::RealTime();
  const auto find = [&] {
    return std::ranges::find_if(fields, [](auto& each) { return IsWithinReach(Find(each)); });
  };
  co_await Until([&] { return find() != fields.end() || Clock::RealTime() - begun > kPatience; });
  if (find() == fields.end()) {
    GiveUpOn("nothing to tap at " + fields.front() + WhatLiesOn(Find(fields.front())));
  }
  co_return Find(*find());
}

Step Road::Tap(Words fields) {
  hand.Tap(*co_await Reach(std::move(fields)));
  co_await Seconds(0.3f);
}

Step Road::TakePicture(std::string path) {
  co_await FrameEnd();
  const platform::PicturePtr drawn = platform::App::Capture();
  for (const std::string& fault : Development::FaultsInSight(drawn))
    std::printf("looks wrong: %s\n", fault.c_str());
  if (const auto parent = std::filesystem::path(path).parent_path(); !parent.empty())
    std::filesystem::create_directories(parent);
  if (!drawn || !drawn->SavePng(path)) GiveUpOn("cannot write " + path);
  std::printf("%s\n", path.c_str());
}

Step Road::GoHome() {
  co_await See({"WarningView"});
  co_await Tap({"background"});
  if (IsWithinReach(Find("voiceButton"))) co_await Tap({"voiceButton"});
  co_await See({"TitleView"});
  const auto linked = co_await GuestService::Instance()->LinkageWithPass(kCode, kPassCode);
  if (!linked || !linked->Success) GiveUpOn("nobody has a town that is far along");
  co_await Tap({"startButton"});
  co_await See({"LoadingView", "LoadingFirstView", "HomeView"});
  co_await See({"HomeView"});
  co_await PassNews();
  co_await Reach({"questButton"});
}

// A later visit begins with gifts and news over the home screen.
Step Road::PassNews() {
  const double begun = Clock::RealTime();
  while (!IsWithinReach(Find("questButton")) && Clock::RealTime() - begun < kPatience) {
    const Ref<ViewService> views = ViewService::Instance();
    if (!IsOnTop({"HomeView"}) && !views->IsOpening()) views->RemoveView(TopScreen());
    co_await Seconds(0.5f);
  }
}

// Does what the guide says, until it has no more to say or lets the player go.
Step Road::Learn() {
  const double begun = Clock::RealTime();
  while (const auto place = WhereTheGuidePoints()) {
    if (Clock::RealTime() - begun > kPatience) break;
    if (!ViewService::Instance()->IsOpening()) hand.Tap(*place);
    co_await Seconds(0.6f);
  }
}

}  // namespace Korvath
