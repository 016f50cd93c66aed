/*
 * Plays a small clip held in memory and checks its pixels, its events and what a handler may do to
 * the player. SetUp puts a virtual clock and in-memory loaders in place of the process-wide ones
 * and TearDown clears both, so the tests depend on neither files nor real time. Run drives
 * playback: each turn moves the clock by a thirtieth of a second before it runs a frame.
 */
#include "platform/ui/movie_player.h"

#include <gtest/gtest.h>

#include "platform/drawing/painter.h"
#include "platform/drawing/picture.h"
#include "platform/objects/frame.h"
#include "platform/system/clock.h"
#include "platform/system/window.h"

namespace ui {
namespace {

// The square picture of 20 has its pivot at [0, 0], so it covers x 100 to 120 and y -50 to -30.
// The polygon is 60 by 40 and turned by 90 degrees about [100, 50], which leaves it over x 60 to
// 100 and y 50 to 110.
constexpr const char* kBadge = R"({
  "clips": {"badge": {"frames": 40, "parts": [
    {"picture": "half.png", "at": [100, -50], "pivot": [0, 0]},
    {"polygon": [[0, 0], [60, 0], [60, 40], [0, 40]], "color": "#0000ff", "at": [100, 50], "rotation": 90},
    {"text": "新しい", "size": 40, "at": [-200, -100]}
  ]}}
})";

class MoviePlayerTest : public testing::Test, public platform::Living {
 protected:
  void SetUp() override {
    platform::Clock::Use(&time);
    // Red above, green below.
    std::vector<std::uint8_t> pixels;
    for (int i = 0; i < 20 * 20; ++i) {
      const bool upper = i < 200;
      for (const int part : {upper ? 255 : 0, upper ? 0 : 255, 0, 255}) pixels.push_back(part);
    }
    platform::MovieFile::SetLoaders(
        {[](const std::string& path) -> std::optional<std::string> {
           if (path == "badge") return kBadge;
           return std::nullopt;
         },
         [picture = platform::Picture::Make(20, 20, pixels)](const std::string&) { return picture; },
         nullptr});
    root = &platform::Object::Make("root");
    player = &root->Add<MoviePlayer>();
  }
  void TearDown() override {
    // A test may have destroyed the root itself, in which case the reference is empty here.
    if (root) root->Destroy();
    platform::Frame::Run();
    platform::MovieFile::SetLoaders({});
    platform::Clock::Use(nullptr);
  }
  void Run(int frames) {
    for (int i = 0; i < frames; ++i) {
      time.Advance(1.0 / 30);
      platform::Frame::Run();
    }
  }

  platform::VirtualTime time;
  platform::Ref<platform::Object> root;
  platform::Ref<MoviePlayer> player;
};

TEST_F(MoviePlayerTest, DrawsWithYPointingDown) {
  player->Load("badge").Attach("badge");
  platform::Window window({.display = false});
  player->Draw(window.Begin(), {});
  window.End();
  const platform::PicturePtr seen = window.Capture();
  ASSERT_TRUE(seen);
  // The middle of the picture is (512, 288), and y is added because it grows downward. At y -45
  // the point is 5 rows into the picture and red, at -35 it is 15 rows in and green.
  const auto at = [&](int x, int y) { return seen->At(512 + x, 288 + y); };
  EXPECT_EQ(at(110, -45), (platform::Color{1, 0, 0, 1}));
  EXPECT_EQ(at(110, -35), (platform::Color{0, 1, 0, 1}));
  EXPECT_EQ(at(80, 100), (platform::Color{0, 0, 1, 1}));
  EXPECT_NE(at(130, 60), (platform::Color{0, 0, 1, 1}));
}

TEST_F(MoviePlayerTest, RaisesRenderWithinTheFrameAlsoWhereNothingIsShown) {
  int renders = 0;
  player->Load("badge").Once("render", this, [&](platform::Movie&) { ++renders; });
  root->SetActive(false);
  Run(3);
  EXPECT_EQ(renders, 1);
}

TEST_F(MoviePlayerTest, AHandlerMayLoadAnotherMovieOrDestroyItsObject) {
  const platform::Ref<platform::Movie> clip = player->Load("missing").Attach("any");
  std::vector<std::string> heard;
  clip->AddHandler("enterFrame", this, [&](platform::Movie& movie) {
    if (movie.CurrentFrame() < movie.TotalFrames()) return;
    heard.push_back("end");
    player->Load("badge").Attach("badge")->AddHandler("enterFrame", this, [&](platform::Movie&) {
      heard.push_back("next");
      root->Destroy();
    });
    // The movie is used once more after the player has loaded another, so it has to outlive its
    // own handler.
    movie.Stop();
  });
  Run(40);
  EXPECT_EQ(heard, (std::vector<std::string>{"end", "next"}));
  EXPECT_FALSE(clip);
  EXPECT_FALSE(player);
}

}  // namespace
}  // namespace ui
