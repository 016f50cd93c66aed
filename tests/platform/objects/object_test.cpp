#include <gtest/gtest.h>

#include "platform/log.h"
#include "platform/objects/component.h"
#include "platform/objects/frame.h"
#include "platform/objects/object_builder.h"

namespace platform {
namespace {

std::vector<std::string> told;

class Words : public Component {
 public:
  std::string text = scene["text"];
  void OnCreated() override { told.push_back("created " + object.name); }
  void OnStarted() override { told.push_back("started " + object.name); }
  void OnUpdate() override { told.push_back("update " + object.name); }
  void OnDestroyed() override { told.push_back("destroyed " + object.name); }
};

struct Tab : SceneRecord {
  std::string key = scene["key"];
  Ref<Words> label = scene["label"];
};

class Row : public Component {
 public:
  Ref<Words> title = scene["title"];
  Ref<Words> own = scene.Neighbour();
  Ref<Component> screen;
  int level = scene("level", 7);
};

class Window : public Component {
 public:
  Ref<Words> first = scene["first"];
  Ref<Words> second = scene["second"];
  Ref<Object> panel = scene["panel"];
  Ref<Words> optional = scene["optional"];
  Ref<Row> head = scene["head"];
  Template<Row> rowPrefab = scene["rowPrefab"];
  Template<Row> noPrefab = scene["noPrefab"];
  std::vector<Tab> tabs = scene["tabs"];
  std::array<Ref<Words>, 2> slots = scene["slots"];
  std::vector<std::string> names = scene["names"];
};

class Inner;
class Outer : public Component {
 public:
  Ref<Inner> inner = scene["inner"];
};
class Inner : public Component {
 public:
  Ref<Outer> outer = scene.Above();
};

class Endless : public Component {
 public:
  Ref<Endless> again = scene["again"];
};

class Fragile : public Component {
 public:
  Ref<Words> made = scene["made"];
  Fragile() { throw std::runtime_error("cannot be made"); }
};

const Part<Words> words;

class ObjectTest : public testing::Test {
 protected:
  void SetUp() override {
    told.clear();
    Layouts::Forget();
    log::Written().Add(&listener_, [this](const log::Entry& entry) { log_.push_back(entry.text); });
  }
  void TearDown() override {
    if (root_) root_->Destroy();
    Frame::Run();
    EXPECT_EQ(Object::Count(), 0u);
    Layouts::Forget();
  }
  template <class T>
  T& Make() {
    root_ = &Object::Make("root");
    return root_->Add<T>();
  }
  Ref<Object> root_;
  Living listener_;
  std::vector<std::string> log_;
};

TEST_F(ObjectTest, FieldsMakeTheirObjectsAndLayoutsSayWhatTheyLookLike) {
  Layouts::Set("Window", R"({
    "panel": {"at": [10, 20], "size": [300, 200]},
    "second": {"text": "二番", "in": "panel", "at": [1, 2]},
    "first": {"same": "second"},
    "optional": {"absent": true},
    "noPrefab": {"absent": true},
    "head": {"title": {"text": "from the window"}, "level": 3},
    "rowPrefab": {"title": {"text": "a row"}},
    "tabs": [{"key": "a", "label": {"text": "A"}}, {"key": "b"}],
    "slots": {"each": {"text": "slot"}, "items": [{}, {"text": "last"}]},
    "names": ["x", "y"],
    "+background": {"+deep": {"type": "Words", "text": "plain"}},
    "+note": {"type": "Words", "text": "plain", "in": "panel"}
  })");
  Layouts::Set("Row", R"({"title": {"text": "from the row", "size": [50, 10]}, "level": 5, "text": "own"})");
  Window& window = Make<Window>();

  EXPECT_EQ(window.second->text, "二番");
  EXPECT_EQ(window.first, window.second);
  EXPECT_EQ(window.second->object.Parent(), window.panel.Get());
  EXPECT_EQ(window.second->object.WorldPosition(), (Vec3{11, 22}));
  EXPECT_FALSE(window.optional);
  EXPECT_THROW((void)window.optional->text, MissingReference);
  EXPECT_EQ(window.head->title->text, "from the window");
  EXPECT_EQ(window.head->title->object.Size(), (Vec2{50, 10}));
  EXPECT_EQ(window.head->own->text, "own");
  EXPECT_EQ(window.head->level, 3);
  ASSERT_EQ(window.tabs.size(), 2u);
  EXPECT_EQ(window.tabs[1].key, "b");
  EXPECT_EQ(window.tabs[0].label->text, "A");
  EXPECT_EQ(root_->Find("tabs[0].label"), &window.tabs[0].label->object);
  EXPECT_EQ(window.slots[0]->text, "slot");
  EXPECT_EQ(window.slots[1]->text, "last");
  EXPECT_EQ(window.names, (std::vector<std::string>{"x", "y"}));
  EXPECT_EQ(root_->Find("background.deep")->Get<Words>()->text, "plain");
  EXPECT_EQ(root_->ChildAt(0).name, "panel") << "the file's order is the drawing order";
  EXPECT_LT(window.slots[1]->object.SiblingIndex(), root_->Find("background")->SiblingIndex())
      << "of lists, too";
  EXPECT_TRUE(window.panel->Child("note"));
  root_->Add<Words>();
  EXPECT_FALSE(root_->Child("note")) << "a later component brings additions a second time";
  EXPECT_EQ(log_, std::vector<std::string>{});

  EXPECT_FALSE(window.noPrefab);
  EXPECT_FALSE(window.noPrefab.Create());
  const Ref<Row> row = window.rowPrefab.Create(window.panel);
  EXPECT_EQ(row->title->text, "a row");
  EXPECT_EQ(row->level, 5);
  EXPECT_EQ(row->object.Parent(), window.panel.Get());
}

TEST_F(ObjectTest, ANameThatStandsInNoClassIsReportedWithItsFile) {
  Layouts::Set("Window",
               R"({"first": {"txet": "?"}, "frist": {}, "#": "a remark", "rowPrefab": {"later": 1}})");
  const Window& window = Make<Window>();
  EXPECT_EQ(log_, (std::vector<std::string>{"layout Window.json: \"first.txet\" stands in no class",
                                            "layout Window.json: \"frist\" stands in no class"}));
  log_.clear();
  for (int copy = 0; copy < 2; ++copy) window.rowPrefab.Create();
  EXPECT_EQ(log_, std::vector<std::string>{"layout Window.json: \"rowPrefab.later\" stands in no class"});
}

TEST_F(ObjectTest, LifeRunsFromCreationOfTheWholeTreeToTheEndOfTheFrame) {
  Window& window = Make<Window>();
  EXPECT_EQ(told.size(), 7u);
  EXPECT_EQ(told.front(), "created first");
  told.clear();
  window.panel->SetActive(false);
  const Ref<Row> row = window.rowPrefab.Create(window.panel);
  EXPECT_EQ(told, (std::vector<std::string>{"created title", "created rowPrefab"}));
  Frame::Run();
  EXPECT_EQ(std::count(told.begin(), told.end(), "started title"), 1) << "hidden ones wait";
  told.clear();
  window.panel->SetActive(true);
  Frame::Run();
  EXPECT_EQ(std::count(told.begin(), told.end(), "started title"), 1);

  told.clear();
  const Ref<Words> title = row->title;
  row->object.Destroy();
  EXPECT_EQ(told, (std::vector<std::string>{"destroyed rowPrefab", "destroyed title"}));
  EXPECT_EQ(window.panel->ChildCount(), 0u);
  EXPECT_FALSE(title);
  EXPECT_EQ(title->object.name, "title") << "the handler that destroyed its screen can finish";
  Frame::Run();
  EXPECT_THROW((void)title->text, MissingReference);
}

TEST_F(ObjectTest, WhatJoinsTheDeadGoesWithThem) {
  Object& screen = Object::Make("screen");
  Object& list = Object::Make("list", &screen);
  Object& row = Object::Make("row");
  row.Add<Words>();
  Frame::Run();
  told.clear();
  screen.Destroy();
  row.SetParent(&list);
  Object::Make("new", &list).Add<Words>();
  Frame::Run();
  EXPECT_EQ(std::vector(told.end() - 2, told.end()),
            (std::vector<std::string>{"destroyed row", "destroyed new"}));
}

TEST_F(ObjectTest, ClassesThatHoldEachOtherMeetInTheEnclosingObject) {
  Outer& outer = Make<Outer>();
  EXPECT_EQ(outer.inner->outer, &outer);
}

TEST_F(ObjectTest, AConstructorThatThrowsLeavesNothingBehind) {
  EXPECT_THROW(Make<Endless>(), std::logic_error);
  root_->Destroy();
  EXPECT_THROW(Make<Fragile>(), std::runtime_error);
  EXPECT_TRUE(root_->Components().empty());
  EXPECT_FALSE(ObjectBuilder::IsBuilding());
}

TEST_F(ObjectTest, KeepsItsPlaceOnTheScreenWhenItMovesToAnotherParent) {
  root_ = &Object::Make("root");
  Object& turned = Object::Make("turned", root_.Get());
  turned.SetPosition({100, 0});
  turned.SetRotation({0, 0, 90});
  turned.SetScale({2, 2, 1});
  Object& child = Object::Make("child", &turned);
  child.SetPosition({10, 0});
  EXPECT_NEAR(child.WorldPosition().x, 100, 1e-3);
  EXPECT_NEAR(child.WorldPosition().y, 20, 1e-3);
  child.SetParent(root_.Get(), Keep::World);
  EXPECT_NEAR(child.Position().x, 100, 1e-3);
  EXPECT_NEAR(child.Position().y, 20, 1e-3);
  EXPECT_NEAR(child.Rotation().z, 90, 1e-3);
  EXPECT_NEAR(child.Scale().x, 2, 1e-3);
  EXPECT_THROW(root_->SetParent(&child), std::logic_error);

  Object& wide = Object::Make("wide", root_.Get());
  wide.SetAnchors({0, 0}, {1, 1});
  root_->SetSize({400, 300});
  wide.SetSizeDelta({-20, -40});
  EXPECT_EQ(wide.Size(), (Vec2{380, 260}));
  wide.SetAnchors({1, 0}, {1, 0});
  wide.SetLocalPosition({0, 0});
  EXPECT_EQ(wide.Position(), (Vec2{-200, 150}));
}

TEST_F(ObjectTest, ACopyHasWhatTheOriginalHasNow) {
  Window& window = Make<Window>();
  window.head->title->object.SetPosition({5, 6});
  window.second->object.Destroy();
  window.rowPrefab.Create(window.panel);
  Object& copy = root_->Copy(nullptr);
  const Ref<Window> twin = copy.Get<Window>();
  EXPECT_NE(twin->head, window.head);
  EXPECT_EQ(twin->head->title->object.Position(), (Vec2{5, 6}));
  EXPECT_FALSE(twin->second);
  EXPECT_EQ(twin->panel->ChildCount(), 1u);
  copy.Destroy();
}

TEST_F(ObjectTest, WhatRunsOnAHiddenObjectEndsForGood) {
  struct Part : Component {};
  Object& object = Object::Make("object");
  const StepHandle step =
      object.Add<Part>().StartStep([]() -> Step { co_await Until([] { return false; }); }());
  EXPECT_TRUE(step.IsRunning());
  object.SetActive(false);
  EXPECT_FALSE(step.IsRunning());
  object.Destroy();
}

}  // namespace
}  // namespace platform
