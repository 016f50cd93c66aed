// Someone who knows nothing of the game and tries everything: taps, drags, types and waits at random, while
// the server is well, late, out of order, or answers with parts missing.
//
//   monkey [SEEDS [STEPS [SCREEN]]]     monkey 7      monkey 1-200 400      monkey 7 400 GardenView
//
// Half of them first follow one of the sample roads for a while, so that they also begin in the middle of a
// fight, or with what a sortie has brought; a road's name in place of a screen's asks for that one.
//
// With "--measure" it also tells how long the frames of each screen took, drawn without a graphics chip; with
// "--crowded" the player has 1,000 heroes and 5,000 pieces of equipment.
//
// The other towns are in the middle of something: heroes sleep, travel, work or have fallen, stores are empty
// or full, houses are being built, and all of it ends while somebody plays. Whatever the screens offer there
// must not be refused.
//
// Each seed plays in a process of its own, and plays the same way each time. What it finds it tells with its
// last steps: an unhandled error, a refusal of what the game has offered, objects that nobody removes, a
// screen that leads nowhere.
#include <gmock/gmock.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <cstring>
#include <deque>
#include <filesystem>
#include <random>
#include <set>

#include "main/road.h"
#include "net/commands/application.h"
#include "net/log_report.h"
#include "platform/objects/frame.h"
#include "platform/objects/layout.h"
#include "platform/objects/scenes.h"
#include "platform/outside/web_view.h"
#include "platform/system/content.h"
#include "platform/system/device.h"
#include "platform/system/window.h"
#include "platform/ui/canvas.h"
#include "platform/ui/input.h"
#include "platform/ui/pointer.h"
#include "sandbox/feature.h"
#include "services/error_service.h"
#include "services/rpc_service.h"
#include "services/tutorial_press.h"
#include "services/user_service.h"
#include "stage/modal_service.h"
#include "start/engine.h"
#include "support/client.h"

namespace Korvath {
namespace {

bool measures = false, isCrowded = false;

// Without what the server in the same process has worked, and whoever else keeps the machine busy.
double Milliseconds() {
  return (sandbox::LocalTransport::ThreadSeconds() - sandbox::LocalTransport::worked) * 1e3;
}

enum class Server { Well, Late, OutOfOrder, Damaged };
constexpr const char* kServers[] = {"well", "late", "out of order", "damaged"};

// Where players begin, so that what lies far from home is met as often.
const std::string kDoors[] = {"HomeView",
                              "HomeView",
                              "HomeView",
                              "HomeView",
                              "QuestSelectView",
                              "QuestView",
                              "FormationView",
                              "AllUnitView",
                              "SmithyView",
                              "CardGiftSelectCardView",
                              "CardLoveView",
                              "PavilionView",
                              "GardenView",
                              "StrategyView",
                              "CollectionView",
                              "CardCollectionView",
                              "ScenarioCollectionView",
                              "GachaView",
                              "FacilityView",
                              "BattleTowerView",
                              "WorshipView",
                              "CardSaleBulkView",
                              "FestivalQuestView",
                              "InsigniaMainPageView",
                              "Event17051102MainPageView",
                              "Event17051802MainPageView",
                              "Event17053101MainPageView",
                              "Event17060801MainPageView",
                              "WelcomeMainPageView",
                              "TitleView"};
// These stand over the home screen.
const std::string kPopups[] = {"ShopView",     "InventoryView", "MissionView",
                               "MailBox2View", "HistoryView",   "MessageCollectionView"};

// A day in the middle of a town's life.
class Circumstances {
 public:
  Circumstances(sandbox::Town& town, int seed) : town(town), chance(seed) {
    const std::vector<i64> heroes = Ids("cards", "card_seq_id");
    if (heroes.empty()) return;
    for (const JsonObject& hero : town.List("cards")) {
      const i64 most = hero["max_soul"].As<i64>();
      if (Below(3) == 0) hero.Dictionary().Set("soul", Below(2) == 0 ? 0 : most * Below(100) / 100);
    }
    for (int room = 1; room <= 4; ++room) {
      if (Below(2) == 0)
        Do("Facility.start_soul_recovery", {room, OneOf(heroes), Below(2) == 0 ? 0 : OneOf(heroes)});
    }
    for (const char* house : {"garden", "smithy", "storage", "strategy", "pavilion"}) {
      if (Below(2) == 0) Do("Facility.assign", {house, OneOf(heroes), 0});
      if (Below(3) == 0) Do("Facility.start_guard", {house, JsonCollection::Of({OneOf(heroes)})});
      if (Below(3) == 0) Raise(house);
    }
    const i64 stores = Below(4);
    for (const auto& [name, amount] : sandbox::Copy(town.Resources())) {
      const std::string most = "max_" + std::string(name);
      if (stores == 0) town.Resources().Set(name, name.starts_with("max_") ? amount : JsonObject(0));
      if (stores == 1 && town.Resources().ContainsKey(most))
        town.Resources().Set(name, town.Resources().GetObject(most));
    }
    if (Below(4) == 0) town.state.Set("items", JsonCollection::Of({}));
    if (Below(4) == 0) {
      town.Status().Set("max_card_count", std::ssize(heroes));
      for (const char* box : {"max_weapon_count", "max_armor_count", "max_accessory_count"})
        town.Status().Set(box, 1);
    }
    // Many have left the town, or a few.
    for (i64 left = Below(4) == 0 ? std::ssize(heroes) / 2 : Below(3); left > 0; --left)
      Do("CardBox.sale", {JsonCollection::Of({OneOf(heroes)})});
    if (Below(3) == 0) Do("Expedition.depart", {"101", Below(3)});
    for (i64 squad = Below(3) == 0 ? Below(2) : 3; squad < 3; ++squad) Do("Deck.unset_all", {squad});
    EndSoon(town.state);
  }

 private:
  i64 Below(i64 end) { return static_cast<i64>(chance() % static_cast<std::uint64_t>(end)); }
  i64 OneOf(const std::vector<i64>& ids) { return ids[static_cast<std::size_t>(Below(std::ssize(ids)))]; }
  std::vector<i64> Ids(const char* list, const char* key) const {
    std::vector<i64> ids;
    for (const JsonObject& one : town.List(list)) ids.push_back(one[key].As<i64>());
    return ids;
  }
  // Where it is possible.
  void Do(const std::string& command, std::initializer_list<JsonObject> words) {
    const JsonCollection args = JsonCollection::Of(std::vector<JsonObject>(words));
    const JsonDictionary before = sandbox::Copy(town.state);
    try {
      sandbox::Call call{command, args, town, {}, SANDBOX_ANSWERS};
      sandbox::Commands::Find(command)(call);
    } catch (const sandbox::Refused&) {
      town.state = before;
    }
  }
  void Raise(const char* house) {
    JsonDictionary building = sandbox::FindIn(town.List("buildings"), "building_id", house);
    if (!sandbox::Is(building, "state", "0")) return;
    building.Set("state", "1");
    sandbox::Town::EndIn(building, 3600);
  }
  void EndSoon(const JsonObject& value) {
    for (const JsonObject& element : value.Collection()) EndSoon(element);
    JsonDictionary record = value.Dictionary();
    if (record.IsNothing()) return;
    if (sandbox::Town::Rest(record) > 0 && Below(2) == 0) sandbox::Town::EndIn(record, 5 + Below(200));
    for (const auto& [key, member] : record) {
      if (!member.IsPrimitive()) EndSoon(member);
    }
  }

  sandbox::Town& town;
  std::mt19937_64 chance;
};

class Monkey : public Client {
 public:
  Monkey(int seed, std::string screen) : chance(seed), server_(static_cast<Server>(seed % 4)) {
    isForgiving = server_ == Server::Damaged;
    platform::Random::Seed(seed);
    platform::device::RecordAddresses(true);
    platform::WebViews::Use<platform::BrowserWebViews>();
    StandIn(kNothing);
    constexpr int kNewTowns = 5, kQuietTowns = 7;  // every so many seeds
    server.onBegin = [this, seed](sandbox::Town& town) {
      if (seed % kNewTowns != 0) town.state = sandbox::Town::Begin();
      if (isCrowded) town.Crowd(1000, 5000);
      if (!isOnRoad && seed % kQuietTowns != 0) Circumstances(town, seed);
    };
    server.spoil = [this](JsonObject& answer) { Hear(answer); };
    Engine::IsFirst = true;
    platform::Layouts::Set("Engine", "{}");
    Engine::Restart(false);
    NextFrame();
    const std::map<std::string, Lines> roads = Roads();
    if (screen.empty()) screen = Door(seed / 4 % 2 == 1 ? &roads : nullptr);
    const auto road = roads.find(screen);
    isOnRoad = road != roads.end();             // which leads through a quiet town
    if (road != roads.end()) Follow({"home"});  // a player to whom nothing has happened yet
    for (const double end = time.Seconds() + kPatience; Top() != "HomeView" && time.Seconds() < end;
         Wait(0.3)) {
      GoOnHome();
    }
    const auto open = UserService::Instance()->status->tutorialIds;
    for (const auto& tutorial : open) {
      RpcService::Instance()->Call(
          Commands::Tutorial::Complete(static_cast<std::int32_t>(tutorial->tutorialId)), {});
    }
    Wait(1);
    ModalService::Instance()->CloseTutorial();
    stays = WhatStays();
    Note("begins on " + screen + ", the server is " + kServers[static_cast<int>(server_)]);
    const bool isPopup = std::ranges::find(kPopups, screen) != std::end(kPopups);
    Open("HomeView");  // many lead back to where the player came from
    if (road != roads.end()) {
      const std::size_t length = road->second.size();
      Follow({road->second.begin(), road->second.begin() + std::max(Below(length), Below(length)) + 1});
    } else if (isPopup) {
      ViewService::Instance()->AddModalView(screen);
    } else if (screen != "HomeView") {
      Open(screen);
    }
  }
  ~Monkey() override {
    platform::WebViews::UseUsual();
    platform::device::RecordAddresses(false);
  }

  void NextFrame(double seconds = 1.0 / 30) override {
    if (!measures) return Client::NextFrame(seconds);
    const std::string screen = Top();
    const double begun = Milliseconds();
    Client::NextFrame(seconds);
    const double played = Milliseconds() - begun;
    Draw();
    const double all = Milliseconds() - begun;
    // The frame in which a screen comes is that screen's.
    Frames& frames = took[Top().empty() ? screen : Top()];
    ++frames.count;
    frames.sum += all;
    if (all > frames.longest) frames.longest = all, frames.played = played;
  }
  void TellFrames() const {
    for (const auto& [screen, frames] : took) {
      std::printf("frames %7.1f ms at most (%.1f before drawing), %6.1f on average: %s\n", frames.longest,
                  frames.played, frames.sum / frames.count, screen.c_str());
    }
  }

  void Play(int steps) {
    for (int i = 0; i < steps && !HasFailed(); ++i) {
      Trouble();
      Act();
      Rest();
      if (i % 8 == 0) Draw();
      Judge();
    }
    if (HasFailed()) return;
    BringToOrder();
    std::multiset<std::string> more = WhatStays();
    for (const std::string& path : stays) {
      if (const auto known = more.find(path); known != more.end()) more.erase(known);
    }
    EXPECT_THAT(more, testing::IsEmpty()) << "objects outlive their screens";
  }

 private:
  static constexpr const char* kNothing = "NobodysView";
  static constexpr double kPatience = 150;
  using Lines = std::vector<std::string>;
  struct Frames {
    double longest = 0, played = 0, sum = 0;  // ms
    int count = 0;
  };
  struct Thing {
    Ref<Object> object;
    std::string name;
  };

  void TestBody() override {}
  static bool HasFailed() { return testing::UnitTest::GetInstance()->Failed(); }

  std::size_t Below(std::size_t end) { return chance() % end; }
  bool Chance(double share) { return Below(1000) < share * 1000; }
  void Note(const std::string& step) {
    for (; told < server.calls.size(); ++told) std::printf("%38s> %.150s\n", "", server.calls[told].c_str());
    std::printf("%7.1f %-28s %s\n", time.Seconds(), Top().c_str(), step.c_str());
    std::fflush(stdout);
  }

  // --- where it begins

  // From home on, without their pictures, up to where the program is started again.
  static std::map<std::string, Lines> Roads() {
    std::map<std::string, Lines> roads;
    for (const auto& file : std::filesystem::directory_iterator(SOURCE_DIR "/content/roads")) {
      const std::string name = file.path().stem();
      std::istringstream text(*platform::Content::Read("roads/" + name + ".road"));
      Lines lines;
      for (std::string line; std::getline(text, line) && line != "restart";) {
        if (!line.starts_with("#") && !line.starts_with("picture")) lines.push_back(line);
      }
      if (lines.front() != "home") continue;
      lines.erase(lines.begin());
      roads[name] = std::move(lines);
    }
    return roads;
  }
  std::string Door(const std::map<std::string, Lines>* roads) {
    if (roads) return std::next(roads->begin(), static_cast<std::ptrdiff_t>(Below(roads->size())))->first;
    const std::size_t door = Below(std::size(kDoors) + std::size(kPopups));
    return door < std::size(kDoors) ? kDoors[door] : kPopups[door - std::size(kDoors)];
  }
  void Follow(const Lines& lines) {
    std::string text;
    for (const std::string& line : lines) text += line + "\n";
    Road road(text, "");
    platform::WebViews::Use<platform::WebViewsStandIn>().areInTheGame = false;  // as on any desktop
    for (road.Begin(); road.IsOnTheWay();) NextFrame();
    platform::WebViews::Use<platform::BrowserWebViews>();
    Note("leaves the road at \"" + road.Line() + "\"");
  }

  // --- the server

  void Trouble() {
    if (server_ == Server::Late) server.delay = Chance(0.3) ? 0.1 * static_cast<double>(Below(60)) : 0;
    if (server_ == Server::OutOfOrder) {
      const auto fault = static_cast<sandbox::Fault>(Below(6));
      server.SetFault(fault, Chance(0.04) ? 1 : 0);
      server.isDown = Chance(0.01);
    }
    isDamaging = server_ == Server::Damaged;
  }
  // What a screen offers is allowed; only damaged answers may lead a player astray.
  void Hear(JsonObject& answer) {
    constexpr int kUnknown = 404, kRefused = 500;
    if (isDamaging) {
      if (Chance(0.15)) answer = Damaged(answer);
    } else if (const int status = answer["status_code"].As<int>();
               !isForgiving && (status == kRefused || status == kUnknown)) {
      ADD_FAILURE() << "refused: " << answer["body"]["error"].ToString() << ", " << server.calls.back();
    }
  }
  void BringToOrder() {
    server_ = Server::Well;
    server.delay = 0;
    server.isDown = false;
    server.SetFault({}, 0);
    isDamaging = false;
    // What is still under way may end in a last error.
    const auto isWaiting = [] {
      return ErrorService::IsShowingError() || ViewService::Instance()->IsOpening() ||
             ModalService::Instance()->object.Find("loadingPrefab");
    };
    const double end = time.Seconds() + 2 * kPatience;
    for (Wait(1); (isWaiting() || IsAtStart()) && time.Seconds() < end; Wait(1)) GoOnHome();
    if (isWaiting() || IsAtStart())
      ADD_FAILURE() << "the server is well again, and the player is lost on " << Top();
  }
  // Something in it is missing, null or empty.
  JsonObject Damaged(const JsonObject& value) {
    if (value.IsCollection() && value.Collection().Count() > 0) {
      const std::size_t chosen = Below(value.Collection().Count());
      std::vector<JsonObject> elements(value.Collection().begin(), value.Collection().end());
      if (Chance(0.2)) {
        elements.clear();
      } else {
        elements[chosen] = Damaged(elements[chosen]);
      }
      return JsonCollection::Of(std::move(elements));
    }
    if (!value.IsDictionary() || value.Dictionary().Count() == 0) return nullptr;
    const std::size_t chosen = Below(value.Dictionary().Count());
    JsonDictionary rest = JsonDictionary::Of({});
    std::size_t at = 0;
    for (const auto& [key, member] : value.Dictionary()) {
      // Without its state every answer ends alike, in the error popup.
      if (at++ != chosen || (key == "status_code" && Chance(0.9))) {
        rest.AddObject(key, member);
      } else if (const std::size_t way = Below(5); way > 0) {
        rest.AddObject(key, way > 1 ? Damaged(member) : JsonObject());
        Note("the server damages " + std::string(key));
      }
    }
    return rest;
  }

  // --- the hands

  static std::string PathOf(const Object& object) {
    std::string path = object.name;
    for (const Object* above = object.Parent(); above; above = above->Parent())
      path.insert(0, above->name + ".");
    return path;
  }
  // Everything that would hear a touch, if nothing lay over it.
  std::vector<Thing> Things() const {
    std::vector<Thing> things;
    for (platform::Component* component : platform::AllComponents()) {
      if (!component->IsAlive() || !component->IsUpdated()) continue;
      const bool hears = dynamic_cast<ui::PointerClickHandler*>(component) ||
                         dynamic_cast<ui::PointerDownHandler*>(component) ||
                         dynamic_cast<ui::DragHandler*>(component);
      if (!hears || (!things.empty() && things.back().object.Get() == &component->object)) continue;
      things.push_back({&component->object, PathOf(component->object)});
    }
    return things;
  }
  static bool IsWithinReach(const Object& object) {
    const Ref<Object> hit = ui::Pointer::ObjectAt(ui::Hand::MiddleOf(object));
    return hit && hit->IsBelow(object);
  }
  static bool LeadsBack(const std::string& name) {
    static const std::vector<std::string> words = {"close",  "back",   "home",    "return",
                                                   "cancel", "header", "sidemenu"};
    return std::ranges::any_of(words, [&](const std::string& word) { return name.find(word) != name.npos; });
  }
  // The header and the menu are the same on every screen.
  static std::string KeyOf(const std::string& name) {
    const std::size_t shared = std::min(name.find(".header."), name.find(".sidemenu."));
    return shared == name.npos ? name : name.substr(shared);
  }
  // What has been touched least comes first, and what leads further in; after a while, what leads back.
  Thing Choose() {
    std::vector<std::pair<double, Thing>> things;
    const double back = 2 - 0.25 * sameFor;
    for (Thing& thing : Things()) {
      const double order =
          tries[KeyOf(thing.name)] + static_cast<double>(Below(3000)) / 1000 + back * LeadsBack(thing.name);
      things.emplace_back(order, std::move(thing));
    }
    std::ranges::stable_sort(things, {}, [](const auto& thing) { return thing.first; });
    for (const auto& [order, thing] : things) {
      if (!IsWithinReach(*thing.object)) continue;
      last = KeyOf(thing.name);
      ++tries[last];
      return thing;
    }
    return {};
  }

  bool IsAtStart() const {
    static const std::vector<std::string> start = {
        "WarningView",    "TitleView",     "LoadingView",      "LoadingShortView", "LoadingFirstView", "",
        "ErrorPopupView", "GuestNameView", "GuestRestoreView", "PrologueView"};
    return std::ranges::find(start, Top()) != start.end();
  }

  void Act() {
    if ((IsAtStart() || WhereTheGuidePoints()) && Chance(0.8)) {
      Note("goes on");
      return GoOnHome();
    }
    if (Chance(0.005)) {
      Note("closes the game and starts it again");
      return Engine::Restart(false);
    }
    if (ui::Input::Focus() && Chance(0.7)) return Type();
    const platform::Vec2 anywhere{static_cast<float>(Below(1024)), static_cast<float>(Below(576))};
    const std::size_t way = Below(100);
    if (way < 3) {
      Note(platform::Format("taps at {0} {1}", anywhere.x, anywhere.y));
      return TapAt(anywhere);
    }
    if (way < 4) {
      Note("puts the game aside and takes it up again");
      platform::Frame::Pause(true);
      NextFrame(static_cast<double>(Below(100)));
      return platform::Frame::Pause(false);
    }
    const Thing thing = Choose();
    if (!thing.object) return;
    const platform::Vec2 middle = ui::Hand::MiddleOf(*thing.object);
    if (way < 14) {
      Note(platform::Format("drags {0} to {1} {2}", thing.name, anywhere.x, anywhere.y));
      hand.Drag(middle, anywhere, 1 + static_cast<int>(Below(8)));
    } else if (way < 17) {
      Note("turns the wheel on " + thing.name);
      hand.Wheel(middle, Chance(0.5) ? 3 : -3);
    } else if (way < 22) {
      Note("taps twice on " + thing.name);
      hand.Tap(middle);
      hand.Tap(middle);
    } else if (way < 27) {
      const Thing other = Choose();
      Note("taps at once on " + thing.name + " and " + other.name);
      hand.Tap(middle);
      if (other.object) hand.Tap(*other.object);
    } else if (way < 30) {
      Note("holds " + thing.name);
      hand.Press(middle);
      Wait(1);
      hand.Release();
    } else if (way < 36) {
      Note("slips on " + thing.name);
      const auto slip = [this] { return static_cast<float>(Below(31)) - 15; };
      hand.Drag(middle, middle + platform::Vec2{slip(), slip()}, 1);
    } else if (way < 42) {
      Note("points at " + thing.name);
      ui::Hand(ui::Hand::With::Mouse).MoveTo(middle);
      Wait(0.1 * static_cast<double>(Below(10)));  // some hints come late
      if (Chance(0.5) && thing.object) hand.Tap(*thing.object);
    } else {
      Note("taps " + thing.name);
      hand.Tap(middle);
    }
    NextFrame();
  }

  void Type() {
    static const std::vector<std::string> texts = {
        "灯火", "12", "0", "-1", "99999999999999999999", "a b", "%s{0}\"\\", std::string(300, 'w')};
    const std::string& text = texts[Below(texts.size())];
    Note("types " + text.substr(0, 20));
    hand.Type(text);
    if (Chance(0.3)) hand.Hit(platform::Key::Backspace);
    if (Chance(0.5)) hand.Hit(platform::Key::Enter);
    NextFrame();
  }

  void Rest() {
    const std::size_t way = Below(10);
    if (way < 2) return;
    Wait(way < 9 ? 0.1 * static_cast<double>(1 + Below(10)) : static_cast<double>(Below(8)));
  }

  static void Draw() {
    static platform::Window window({.display = false});
    ui::Stage::Draw(window.Begin());
    window.End();
  }

  // --- the judge

  void Judge() {
    if (Top() == "ErrorPopupView" && (server_ == Server::Well || server_ == Server::Late)) {
      const JsonCollection reports = LogReport::Read();
      ADD_FAILURE() << "the game has ended in an error: "
                    << (reports.Count() > 0 ? reports.At(reports.Count() - 1)["err_msg"].ToString() : "");
      Note("stands before the error");
      return;
    }
    const std::vector<std::string> now = Screens();
    if (now != screens) {
      screens = now;
      sameFor = 0;
      return;
    }
    ++tries[last];  // what leads on is tried again sooner
    if (++sameFor == 60) {
      sameFor = 0;
      if (!LeadsOn()) ADD_FAILURE() << "nothing on " << Top() << " leads on";
    }
  }
  // Presses everything there is, until another screen is there.
  bool LeadsOn() {
    Note("looks for the way out");
    std::map<std::string, int> pressed;
    for (const double end = time.Seconds() + 2 * kPatience; time.Seconds() < end; Wait(1)) {
      if (Screens() != screens) return true;
      if (const auto place = WhereTheGuidePoints()) TapAt(*place);
      Thing next;
      int least = 5;
      for (Thing& thing : Things()) {
        if (pressed[thing.name] >= least || !IsWithinReach(*thing.object)) continue;
        least = pressed[thing.name];
        next = std::move(thing);
      }
      if (!next.object) {  // a cover lies over all for a while, or the place does not matter
        TapAt({10, 10});
        continue;
      }
      ++pressed[next.name];
      Note("tries " + next.name);
      hand.Tap(*next.object);
    }
    return Screens() != screens;
  }

  // The names of all objects that are there without a screen.
  std::multiset<std::string> WhatStays() {
    // These last beyond one screen, and the game leaves neither in the middle.
    ModalService::Instance()->CloseTutorial();
    ModalService::Instance()->ClosePrologueWindow();
    // A story that ends just then still leads on.
    for (int tries = 0; tries < 3 && Top() != kNothing; ++tries) {
      Open(kNothing);
      Wait(2);
    }
    std::multiset<std::string> names;
    const std::function<void(const Object&)> walk = [&](const Object& object) {
      names.insert(PathOf(object));
      for (const Object* child : object.ChildrenInPlace()) walk(*child);
    };
    for (const Object* root : Object::Roots()) walk(*root);
    return names;
  }

  std::mt19937_64 chance;
  Server server_;
  bool isDamaging = false, isOnRoad = false;
  std::multiset<std::string> stays;
  std::map<std::string, Frames> took;  // by screen
  std::map<std::string, int> tries;
  std::string last;  // touched
  std::vector<std::string> screens;
  int sameFor = 0;
  std::size_t told = 0;  // calls
};

constexpr rlim_t kLongest = 600;  // seconds of work for a seed; more is a standstill

// True when nothing was found.
bool PlaySeed(int seed, int steps, const std::string& screen) {
  std::FILE* const log = std::tmpfile();
  const pid_t child = fork();
  if (child == 0) {
    dup2(fileno(log), STDOUT_FILENO);
    dup2(fileno(log), STDERR_FILENO);
    const rlimit longest{kLongest, kLongest};
    setrlimit(RLIMIT_CPU, &longest);
    {
      Monkey monkey(seed, screen);
      monkey.Play(steps);
      monkey.TellFrames();
    }
    std::fflush(stdout);
    std::exit(testing::UnitTest::GetInstance()->Failed() ? 1 : 0);  // the sanitizer looks for leaks
  }
  int status = 0;
  waitpid(child, &status, 0);
  const bool isWell = WIFEXITED(status) && WEXITSTATUS(status) == 0;
  std::printf("seed %d: %s\n", seed,
              isWell                ? "well"
              : WIFSIGNALED(status) ? strsignal(WTERMSIG(status))
                                    : "FOUND");
  std::rewind(log);
  std::deque<std::string> last;
  const std::size_t most = std::getenv("MONKEY_ALL") ? 1000000 : isWell ? 0 : 60;
  char line[1000];
  while (std::fgets(line, sizeof line, log)) {
    if (std::string_view(line).starts_with("frames ")) std::fputs(line, stdout);
    last.emplace_back(line);
    if (last.size() > most) last.pop_front();
  }
  for (const std::string& one : last) std::fputs(one.c_str(), stdout);
  std::fflush(stdout);
  std::fclose(log);
  return isWell;
}

}  // namespace
}  // namespace Korvath

int main(int count, char** arguments) {
  testing::InitGoogleTest(&count, arguments);
  for (; count > 1 && std::string_view(arguments[1]).starts_with("--"); --count, ++arguments) {
    (arguments[1] == std::string_view("--measure") ? Korvath::measures : Korvath::isCrowded) = true;
  }
  const std::string seeds = count > 1 ? arguments[1] : "1";
  const int first = std::atoi(seeds.c_str());
  const int last = seeds.find('-') == seeds.npos ? first : std::atoi(&seeds[seeds.find('-') + 1]);
  int found = 0;
  for (int seed = first; seed <= last; ++seed) {
    found +=
        !Korvath::PlaySeed(seed, count > 2 ? std::atoi(arguments[2]) : 300, count > 3 ? arguments[3] : "");
  }
  return found > 0;
}
