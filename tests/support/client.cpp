#include "support/client.h"

#include <filesystem>
#include <fstream>
#include <set>

#include "assets/asset_bundle_service.h"
#include "core/config_service.h"
#include "devtools/faults_in_sight.h"
#include "platform/log.h"
#include "platform/objects/frame.h"
#include "platform/objects/layout.h"
#include "platform/objects/scenes.h"
#include "platform/random.h"
#include "platform/system/content.h"
#include "platform/system/files.h"
#include "platform/system/window.h"
#include "platform/ui/button.h"
#include "platform/ui/canvas.h"
#include "platform/ui/input.h"
#include "platform/ui/pointer.h"
#include "platform/ui/text.h"
#include "services/rpc_service.h"
#include "services/tutorial_press.h"
#include "services/user_service.h"
#include "stage/modal_service.h"
#include "support/answer_keys.h"
#include "support/standing_clock.h"

namespace Korvath {

namespace {

constexpr double kFrame = 1.0 / 30;

// What short samples leave out would be half of what failing tests print.
[[maybe_unused]] const std::string_view unprinted = platform::log::unprinted = "is not valid key";

class EmptyView : public ViewBase {};

std::vector<Ref<ViewBase>> OpenViews() {
  std::vector<Ref<ViewBase>> views = ViewService::GetViews<ViewBase>();
  std::erase_if(views, [](const Ref<ViewBase>& view) { return view->object.Parent(); });
  return views;
}

std::set<std::string> seen;  // what looks wrong in this test

void LookAround(bool isRealWorld, const platform::PicturePtr& drawn = nullptr) {
  // A test's own screens have no look.
  const std::vector<Ref<ViewBase>> views = OpenViews();
  if (views.empty() || platform::Content::LayoutFile(views.back()->object.name).empty()) return;
  for (const std::string& fault : Development::FaultsInSight(drawn)) {
    // Tests make up missions and heroes of which there is no picture.
    if (!isRealWorld && fault.ends_with("has no picture")) continue;
    if (seen.insert(fault).second) ADD_FAILURE() << "looks wrong: " << fault;
  }
}

}  // namespace

Client::Client() {
  seen.clear();
  platform::Random::Seed(1);  // a picture that has changed tells of a change
  platform::files::SetDataFolder(data.Path());
  time.SetLocal(test::FirstDay());
  Clock::Use(&time);
  ConfigService::Load(Json::Deserialize(*platform::Content::Read("ConfigService.json")).Dictionary());
  platform::Content::UseLayouts();
  platform::Layouts::Set("Engine", R"({"startsByItself": false})");
  platform::log::Enable(true);
  platform::log::Written().Add(&listener, [this](const platform::log::Entry& entry) {
    if (entry.type != platform::LogType::Error && entry.type != platform::LogType::Exception) return;
    if (isForgiving) return;
    const auto known = std::find_if(expected.begin(), expected.end(), [&](const std::string& part) {
      return entry.text.find(part) != std::string::npos;
    });
    if (known == expected.end()) {
      ADD_FAILURE() << entry.text << "\n" << entry.trace;
    } else {
      expected.erase(known);
    }
  });
  ConfigService::Instance().SetupUri("http://sandbox", "http://sandbox/bundle", "http://sandbox/img",
                                     "http://sandbox/temporary");
  server.onAnswer = ExpectKnownKeys;
  ui::Input::Forget();
  platform::Scenes::Load("Game");
  NextFrame();
}

Client::~Client() {
  LookAround(isRealWorld);
  for (const Ref<Object>& scene : platform::Scenes::Open()) platform::Scenes::Unload(scene);
  NextFrame();
  EXPECT_EQ(Object::Count(), 0u) << "objects outlive the main scene";
  EXPECT_EQ(expected, std::vector<std::string>{}) << "an expected error never came";
  platform::Steps::StopEverything();
  for (const auto& [viewName, type] : replaced) platform::Scenes::Replace(viewName, type);
  platform::Transport::UseUsual();
  platform::files::SetDataFolder("");
  Clock::Use(nullptr);
}

void Client::LogIn(sandbox::GameServer& server, const std::string& address) {
  const sandbox::GameServer::Session session = server.LogIn();
  ConfigService::Instance().SetupUri(address, "", "", "");
  UserService::Instance()->Login(session.userId, session.sessionId);
  RpcService::Instance()->SetupUri();
}

void Client::LoadBundles(const std::vector<std::string>& paths) {
  const StepHandle load = Start([](std::vector<std::string> paths) -> Step {
    if (!AssetBundleService::AssetIndices().Valid()) co_await AssetBundleService::GetIndex("index");
    for (const std::string& path : paths) {
      co_await AssetBundleService::LoadAssetBundleAsync(path, BundleCacheLevel::MAX);
    }
  }(paths));
  WaitUntil([&] { return !load.IsRunning(); });
}

void Client::StandIn(const std::string& viewName) {
  StandIn<EmptyView>(viewName);
}

void Client::StandIn(const std::string& viewName, const platform::ComponentClass& type) {
  replaced.insert(replaced.begin(), {viewName, platform::Scenes::Replace(viewName, &type)});
}

void Client::Open(std::string viewName) {
  ViewService::Instance()->ChangeView(std::move(viewName));
  Settle();
}

void Client::Open(std::shared_ptr<ViewContext> context) {
  ViewService::Instance()->ChangeView(std::move(context));
  Settle();
}

void Client::Add(std::shared_ptr<ViewContext> context) {
  ViewService::Instance()->AddModalView(std::move(context));
  Settle();
}

void Client::NextFrame(double seconds) {
  time.Advance(seconds);
  platform::Frame::Run();
}

void Client::Wait(double seconds) {
  for (double end = time.Seconds() + seconds - kFrame / 2; time.Seconds() < end;) NextFrame();
}

void Client::WaitUntil(const std::function<bool()>& holds) {
  for (double end = time.Seconds() + 60; !holds(); NextFrame()) {
    if (time.Seconds() < end) continue;
    ADD_FAILURE() << "nothing came of a minute's waiting";
    return;
  }
}

void Client::Settle() {
  WaitUntil([] { return !ViewService::Instance()->IsOpening(); });
  NextFrame();
}

void Client::TapAt(platform::Vec2 place) {
  // Where a window has closed, a player looks before the next press: a faster one is a double click.
  constexpr double kLook = 0.3;
  const bool hasClosed = lastTap.screen && !*lastTap.screen;
  if (hasClosed && time.Seconds() < lastTap.at + kLook) Wait(kLook);
  const std::vector<Ref<ViewBase>> views = OpenViews();
  lastTap = {time.Seconds(), views.empty() ? std::nullopt : std::optional(views.back())};
  hand.Tap(place);
  NextFrame();
}

void Client::Tap(std::string_view field) {
  const Ref<Object> target = Find(field);
  if (!target) {
    ADD_FAILURE() << "there is no " << field << " on " << Top();
    return;
  }
  // What pays wakes a moment after its window has opened.
  constexpr double kMoment = 0.6;
  const Ref<ui::Button> button = target->Get<ui::Button>();
  if (button && button->IsInteractable() && !button->Reacts()) Wait(kMoment);
  const platform::Vec2 place = ui::Hand::MiddleOf(*target);
  const Ref<Object> hit = ui::Pointer::ObjectAt(place);
  if (!hit || !hit->IsBelow(*target)) {
    ADD_FAILURE() << field
                  << " cannot be tapped: " << (hit ? hit->name + " lies over it" : "it takes no touches");
    return;
  }
  TapAt(place);
}

bool Client::Press(std::string_view field) {
  const Ref<Object> target = Find(field);
  const Ref<Object> hit = target ? ui::Pointer::ObjectAt(ui::Hand::MiddleOf(*target)) : nullptr;
  if (!hit || !hit->IsBelow(*target)) return false;
  Tap(field);
  return true;
}

void Client::GoOnHome() {
  if (ViewService::Instance()->IsOpening()) return;
  const std::string top = Top();
  if (top == "ErrorPopupView") TapAt({10, 10});
  if (top == "WarningView") Press("voiceButton") || Press("background");
  if (top == "TitleView") Press("startButton");
  if (top == "GuestNameView" && Press("codeField")) {
    hand.Type("灯火");
    Wait(0.1);
    Press("submitButton");
  }
  if (top == "GuestRestoreView") {
    Press("agreeToggle");
    Press("startButton");
  }
  if (top == "PrologueView") Press("skipButton");
  if (top == "TalkView") ModalService::Instance()->SkipPrologueClick();
  if (top == "GachaCheckDrawView") Press("startButton");
  if (top == "GachaTalkView") Press("nextButton");
  if (top == "GachaResultGeneration1View") Press("retryTutorialNextButton") || Press("homeButton.homeButton");
  if (top == "GachaTutorialDecideView") Press("okButton");
  if (const auto place = WhereTheGuidePoints()) TapAt(*place);
}

std::string Client::Top() const {
  const std::vector<std::string> screens = Screens();
  return screens.empty() ? "" : screens.back();
}

std::vector<std::string> Client::Screens() const {
  std::vector<std::string> names;
  for (const Ref<ViewBase>& view : OpenViews()) names.push_back(view->object.name);
  return names;
}

Ref<Object> Client::Find(std::string_view field) const {
  const std::vector<Ref<ViewBase>> views = OpenViews();
  return views.empty() ? nullptr : views.back()->object.Find(field);
}

bool Client::IsShown(std::string_view field) const {
  const Ref<Object> object = Find(field);
  return object && object->IsShown();
}

std::string Client::Text(std::string_view field) const {
  const Ref<Object> object = Find(field);
  const Ref<ui::Text> text = object ? object->GetBelow<ui::Text>() : nullptr;
  return text ? text->text : "";
}

platform::PicturePtr Client::TakePicture(const std::string& name) const {
  static platform::Window window({.display = false});
  ui::Stage::Draw(window.Begin());
  window.End();
  const platform::PicturePtr drawn = window.Capture();
  const std::string folder = "pictures";  // in the folder that the tests run in
  std::filesystem::create_directories(folder);
  drawn->SavePng(folder + "/" + name + ".png");
  if (!Top().empty()) std::ofstream(folder + "/" + name + ".screen") << Top();  // for tools/picture_index.py
  LookAround(isRealWorld, drawn);
  return drawn;
}

}  // namespace Korvath
