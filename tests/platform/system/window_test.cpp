/*
 * Checks a window's drawing and input, first without a display and then with SDL's dummy video
 * driver. Without one, events are injected and the picture is read back with Capture. The
 * ShownWindow tests push SDL events into the queue and look at what Poll makes of them.
 */
#include "platform/system/window.h"

#include <SDL2/SDL.h>
#include <gtest/gtest.h>

#include <cstdlib>

#include "platform/drawing/painter.h"

namespace platform {
namespace {

using Kind = InputEvent::Kind;

TEST(Window, WithoutADisplayStillDrawsAndTakesInjectedEvents) {
  Window window({.display = false});
  EXPECT_FALSE(window.HasDisplay());
  // Drawing has its origin in the middle of the 1024 × 576 layout, so this rectangle covers it all
  // and the pixel in the last corner must be red too.
  window.Begin().Fill({-512, -288, 1024, 576}, {1, 0, 0, 1});
  window.End();
  EXPECT_EQ(window.Capture()->At(1023, 575), (Color{1, 0, 0, 1}));
  EXPECT_FALSE(window.SavePng("/no/such/folder/picture.png"));
  window.Inject({.kind = Kind::PointerDown, .position = {10, 20}});
  const std::vector<InputEvent> events = window.Poll();
  ASSERT_EQ(events.size(), 1u);
  EXPECT_EQ(events[0].position, (Vec2{10, 20}));
  // Poll hands out each event once.
  EXPECT_TRUE(window.Poll().empty());
}

// SDL's own stand-in for a display takes the place of a real one.
class ShownWindow : public testing::Test {
 protected:
  void SetUp() override {
    // The last argument decides: 0 keeps a DISPLAY that is already set, 1 replaces the video
    // driver in any case. Both have to be set before the window is created.
    setenv("DISPLAY", ":none", 0);
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    window = std::make_unique<Window>(Window::Options{.title = "test", .width = 1000, .height = 1000});
    ASSERT_TRUE(window->HasDisplay());
    // Discards the events that opening the window may have caused, so that Send returns just those
    // of its own event.
    window->Poll();
  }
  std::vector<InputEvent> Send(SDL_Event event) {
    SDL_PushEvent(&event);
    return window->Poll();
  }
  std::unique_ptr<Window> window;
};

TEST_F(ShownWindow, ReportsPointersInLayoutUnitsOfTheLetterboxedPicture) {
  // The picture is 1000 × 563 pixels with bars of 218 above and 219 below.
  SDL_Event event{};
  event.type = SDL_MOUSEBUTTONDOWN;
  event.button.button = SDL_BUTTON_LEFT;
  // 500 of 1000 pixels is 512 of 1024 units. Pixel row 499 lies 281 below the bar, about half of
  // 563, which gives 288 of 576.
  event.button.x = 500;
  event.button.y = 499;
  std::vector<InputEvent> events = Send(event);
  ASSERT_EQ(events.size(), 1u);
  EXPECT_EQ(events[0].kind, Kind::PointerDown);
  EXPECT_NEAR(events[0].position.x, 512, 1);
  EXPECT_NEAR(events[0].position.y, 288, 1);
  // The first row below the upper bar is the top of the picture. Pointer heights count upwards
  // from the lower edge, so this is 576.
  event.button.y = 218;
  EXPECT_NEAR(Send(event)[0].position.y, 576, 1);
  event.button.button = SDL_BUTTON_RIGHT;
  EXPECT_TRUE(Send(event).empty());
}

TEST_F(ShownWindow, NumbersFingersFromZeroAndReusesNumbers) {
  const auto touch = [&](Uint32 type, SDL_FingerID finger) {
    SDL_Event event{};
    event.type = type;
    event.tfinger.fingerId = finger;
    event.tfinger.x = event.tfinger.y = 0.5f;
    const std::vector<InputEvent> events = Send(event);
    // -1 stands for an event that was not reported.
    return events.empty() ? -1 : events[0].pointer;
  };
  // Finger 70 gets 0 and finger 0 gets 1, so an SDL id of 0 is a finger like another. When 70
  // lifts, its number is free for 71, while finger 0 keeps 1. Finger 99 was never down and is
  // ignored.
  EXPECT_EQ(touch(SDL_FINGERDOWN, 70), 0);
  EXPECT_EQ(touch(SDL_FINGERDOWN, 0), 1);
  EXPECT_EQ(touch(SDL_FINGERUP, 70), 0);
  EXPECT_EQ(touch(SDL_FINGERMOTION, 0), 1);
  EXPECT_EQ(touch(SDL_FINGERDOWN, 71), 0);
  EXPECT_EQ(touch(SDL_FINGERUP, 99), -1);
}

TEST_F(ShownWindow, DrawsOnAfterTheGraphicsDeviceWasLost) {
  const PicturePtr picture = Picture::Make(1, 1, {255, 0, 0, 255});
  // The first round ends with the reset and the second draws the same picture again. Textures do
  // not survive a reset, so they have to be made anew from the picture.
  for (int frame = 0; frame < 2; ++frame) {
    window->Begin().Image(picture, {-512, -288, 1024, 576});
    window->End();
    EXPECT_EQ(window->Capture()->At(500, 200), (Color{1, 0, 0, 1}));
    SDL_Event event{};
    event.type = SDL_RENDER_DEVICE_RESET;
    EXPECT_TRUE(Send(event).empty());
  }
}

}  // namespace
}  // namespace platform
