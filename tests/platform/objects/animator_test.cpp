#include "platform/objects/animator.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "platform/objects/frame.h"
#include "platform/system/clock.h"
#include "platform/system/content.h"
#include "platform/ui/canvas.h"
#include "platform/ui/image.h"
#include "support/temporary_folder.h"

namespace platform {
namespace {

constexpr const char* kButton = R"({
  "states": {
    "Stop": {"curves": {"": {"0": {"scale": 1}}}},
    "Run": {"length": 1, "curves": {"icon": {"0": {"at": [0, 10]}, "1": {"at": [40, 10], "rotation": 90}}}},
    "Walk": {"loop": true, "length": 0.5, "curves": {
      "": {"0": {"scale": [1, 2]}, "0.5": {"scale": [2, 2]}},
      "icon": {"0": {"alpha": 0, "picture": "left"}, "0.1": {"picture": "right"}, "0.5": {"alpha": 1}}
    }},
    "Carried": {}
  },
  "transitions": [
    {"from": "Stop", "to": "Run", "if": {"Play": true}},
    {"from": "Run", "to": "Stop"},
    {"to": "Stop", "if": {"Stop": true}},
    {"to": "Walk", "if": {"Move": 1}},
    {"to": "Carried", "if": {"Move": 5}}
  ]
})";

class AnimatorTest : public testing::Test {
 protected:
  void SetUp() override {
    Clock::Use(&time);
    std::filesystem::create_directory(folder / "pictures");
    Picture::Make(1, 1, std::vector<std::uint8_t>(4))->SavePng(folder / "pictures/left.png");
    Picture::Make(2, 1, std::vector<std::uint8_t>(8))->SavePng(folder / "pictures/right.png");
    Content::SetFolder(folder.Path());
    Animator::SetSource([](std::string_view name) { return std::string(name == "button" ? kButton : ""); });
    Layouts::Set("Animator", R"({"controller": "button"})");
    root = &Object::Make("root");
    icon = &Object::Make("icon", root.Get());
    animator = &root->Add<Animator>();
  }
  void TearDown() override {
    root->Destroy();
    Frame::Run();
    Animator::SetSource(nullptr);
    Content::SetFolder(contentBefore);
    Layouts::SetSource(nullptr);
    Clock::Use(nullptr);
  }
  std::string After(double seconds) {
    time.Advance(seconds);
    Frame::Run();
    return animator->State();
  }

  const test::TemporaryFolder folder;
  const std::string contentBefore = Content::Folder();
  VirtualTime time;
  Ref<Object> root, icon;
  Ref<Animator> animator;
};

TEST_F(AnimatorTest, TriggersLeadFromStateToStateAndTheEndOfOneToTheNext) {
  EXPECT_EQ(animator->State(), "Base Layer.Stop");
  animator->SetTrigger("Stop");  // it has stopped already, so this must not end what follows
  EXPECT_EQ(After(0.1), "Base Layer.Stop");
  animator->SetTrigger("Play");
  EXPECT_EQ(After(0.1), "Base Layer.Run");
  EXPECT_EQ(animator->StateLength(), 1);
  EXPECT_EQ(After(0.5), "Base Layer.Run");
  EXPECT_EQ(icon->Position(), (Vec2{20, 10}));
  EXPECT_EQ(After(0.5), "Base Layer.Stop");

  animator->SetTrigger("Play");
  After(0.1);
  animator->SetTrigger("Stop");
  animator->SetTrigger("Play");
  EXPECT_EQ(After(0.1), "Base Layer.Stop") << "every state can be seen";
  EXPECT_EQ(After(0.1), "Base Layer.Run");
}

TEST_F(AnimatorTest, NumbersHoldAStateWhileTheyLast) {
  animator->SetInteger("Move", 1);
  EXPECT_EQ(After(0.1), "Base Layer.Walk");
  EXPECT_EQ(After(0.75), "Base Layer.Walk");
  EXPECT_EQ(root->Scale(), (Vec3{1.5f, 2, 1}));
  animator->SetInteger("Move", 5);
  EXPECT_EQ(After(0.1), "Base Layer.Carried");
}

TEST_F(AnimatorTest, CurvesFadeAndChangePictures) {
  const Ref<ui::Image> image = &icon->Add<ui::Image>();
  animator->SetInteger("Move", 1);
  After(0.1);
  EXPECT_EQ(image->sprite->Texture()->Width(), 1);
  After(0.25);
  EXPECT_EQ(image->sprite->Texture()->Width(), 2);
  EXPECT_FLOAT_EQ(icon->Get<ui::CanvasGroup>()->alpha, 0.5f);
}

TEST_F(AnimatorTest, StandsStillWhileSwitchedOffAndBeginsAnewWhenShown) {
  animator->SetTrigger("Play");
  After(0.1);
  animator->SetEnabled(false);
  EXPECT_EQ(After(5), "Base Layer.Run");
  animator->SetEnabled(true);
  EXPECT_EQ(After(0.25), "Base Layer.Run");
  EXPECT_EQ(icon->Position(), (Vec2{10, 10}));
  root->SetActive(false);
  root->SetActive(true);
  EXPECT_EQ(animator->State(), "Base Layer.Stop");
}

TEST_F(AnimatorTest, WithoutAControllerItTakesEverything) {
  animator->SetController("missing");
  animator->SetTrigger("Play");
  animator->SetInteger("Stop", 1);
  EXPECT_EQ(After(1), "Base Layer.Idle");
  EXPECT_EQ(animator->StateLength(), 0);
}

}  // namespace
}  // namespace platform
