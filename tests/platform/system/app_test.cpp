#include "platform/system/app.h"

#include <gtest/gtest.h>

#include "platform/objects/object_builder.h"
#include "platform/system/clock.h"
#include "platform/system/files.h"
#include "platform/ui/image.h"
#include "platform/ui/pointer.h"
#include "support/temporary_folder.h"

namespace platform {
namespace {

struct Button : Component, ui::PointerClickHandler {
  Ref<ui::Image> image = scene.Neighbour();
  int clicks = 0, pauses = 0, resumes = 0;
  void OnPointerClick(ui::PointerEvent&) override { ++clicks; }
  void OnPaused(bool paused) override { ++(paused ? pauses : resumes); }
};

// The game's layouts name it on every button.
struct ButtonClickSEPlayer : Component {};
const Part<ButtonClickSEPlayer> clickSound;

TEST(App, RunsUntilSomebodyQuitsAndShowsWhatWasDrawn) {
  VirtualTime time;
  Clock::Use(&time);
  App app({.display = false});
  Object& object = Object::Make("button");
  object.SetSize({100, 100});
  Button& button = object.Add<Button>();
  button.image->color = {1, 0, 0, 1};

  using Kind = InputEvent::Kind;
  for (const Kind kind : {Kind::PointerDown, Kind::PointerUp, Kind::Pause, Kind::Resume, Kind::Quit}) {
    app.Window().Inject({.kind = kind, .position = {500, 300}});
  }
  Clock::SetTargetFrameRate(5);
  app.Run();
  EXPECT_EQ(button.clicks, 1);
  EXPECT_EQ(button.pauses, 1);
  EXPECT_EQ(button.resumes, 1);
  EXPECT_EQ(app.Window().FrameRate(), 30) << "fewer pictures, but not fewer frames";
  EXPECT_EQ(App::Capture()->At(512, 288), Color(1, 0, 0, 1));

  const test::TemporaryFolder folder;
  EXPECT_TRUE(app.SavePicture(folder / "screen.png"));
  EXPECT_TRUE(Picture::Decode(files::Read(folder / "screen.png").value()));

  object.Destroy();
  Object::FreeDestroyed();
  Clock::SetTargetFrameRate(30);
  Clock::Use(nullptr);
}

}  // namespace
}  // namespace platform
