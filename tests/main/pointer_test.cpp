#include <filesystem>
#include <set>

#include "main/road.h"
#include "platform/outside/web_view.h"
#include "platform/system/content.h"
#include "platform/system/window.h"
#include "platform/ui/button.h"
#include "platform/ui/canvas.h"
#include "platform/ui/scroll_bar.h"
#include "platform/ui/toggle.h"
#include "start/engine.h"
#include "support/client.h"
#include "widgets/pointer/hover.h"

namespace Korvath {
namespace {

using platform::Picture;
using platform::Vec2;

// Those of players.
std::vector<std::string> Roads() {
  std::vector<std::string> roads;
  for (const auto& file : std::filesystem::directory_iterator(SOURCE_DIR "/content/roads"))
    roads.push_back(file.path().stem());
  std::ranges::sort(roads);
  std::erase(roads, "devtools");
  return roads;
}

std::string PathOf(const Object& object) {
  return (object.Parent() ? PathOf(*object.Parent()) + "." : "") +
         object.name.substr(0, object.name.find('['));
}

// From black to white in a cell of a control.
float Contrast(const Picture& picture, const Object& control, Vec2 cell, float size) {
  constexpr float kStep = 2;
  float darkest = 1, brightest = 0;
  for (float y = 0; y < size; y += kStep) {
    for (float x = 0; x < size; x += kStep) {
      const Vec2 at = control.WorldMap().Apply(cell + Vec2{x, y}) + platform::kPictureSize * 0.5f;
      const platform::Color color =
          picture.At(static_cast<int>(at.x), static_cast<int>(platform::kPictureSize.y - at.y));
      const float light = (color.r + color.g + color.b) / 3;
      darkest = std::min(darkest, light), brightest = std::max(brightest, light);
    }
  }
  return brightest - darkest;
}

// The part of what the control shows of which nothing can be made out in the other picture.
float Lost(const Picture& whole, const Picture& other, const Object& control) {
  constexpr float kCell = 8, kDrawn = 0.2f, kPlain = 0.4f;
  const platform::Rect room = control.LocalRect();
  float drawn = 0, lost = 0;
  for (float y = room.y; y + kCell <= room.Top(); y += kCell) {
    for (float x = room.x; x + kCell <= room.Right(); x += kCell) {
      const float contrast = Contrast(whole, control, {x, y}, kCell);
      if (contrast < kDrawn) continue;
      ++drawn;
      if (Contrast(other, control, {x, y}, kCell) < kPlain * contrast) ++lost;
    }
  }
  return lost / std::max(drawn, 1.0f);
}

// Whether anything in the control, or just around it, looks otherwise in the other picture.
bool Answers(const Picture& whole, const Picture& other, const Object& control) {
  constexpr float kStep = 3, kSeen = 0.03f;
  const platform::Rect room = control.LocalRect();
  for (float y = room.y - kStep; y <= room.Top() + kStep; y += kStep) {
    for (float x = room.x - kStep; x <= room.Right() + kStep; x += kStep) {
      const Vec2 at = control.WorldMap().Apply({x, y}) + platform::kPictureSize * 0.5f;
      const auto color = [&](const Picture& picture) {
        return picture.At(static_cast<int>(at.x), static_cast<int>(platform::kPictureSize.y - at.y));
      };
      const platform::Color a = color(whole), b = color(other);
      if (std::abs(a.r - b.r) + std::abs(a.g - b.g) + std::abs(a.b - b.b) > kSeen) return true;
    }
  }
  return false;
}

// What is chosen already, what covers a whole scene, and places whose hero is told of elsewhere.
bool IsMeantToBeStill(const ui::Selectable& control) {
  const auto* button = dynamic_cast<const ui::Button*>(&control);
  const auto* toggle = dynamic_cast<const ui::Toggle*>(&control);
  const platform::SpritePtr& lit = control.Pictures().highlighted;
  const bool isChosen = (button && button->isChosen) || (lit && lit == control.image->sprite) ||
                        (toggle && toggle->IsOn() && control.Pictures().chosen);
  const Vec2 size = control.object.Size();
  return !control.Reacts() || isChosen || dynamic_cast<const ui::ScrollBar*>(&control) ||
         size.x * size.y > platform::kLayoutWidth * platform::kLayoutHeight / 3 ||
         control.object.Parent()->Get<HoverHandler>();
}

class PointerTest : public Client, public testing::WithParamInterface<std::string> {
 protected:
  PointerTest() {
    platform::WebViews::Use<platform::WebViewsStandIn>().areInTheGame = false;  // as on a road
    Engine::IsFirst = true;
    platform::Layouts::Set("Engine", "{}");
    Engine::Restart(false);
    NextFrame();
  }
  ~PointerTest() override { platform::WebViews::UseUsual(); }

  void Follow(const std::string& lines) {
    Road road(lines, "");
    for (road.Begin(); road.IsOnTheWay();) NextFrame();
    ASSERT_TRUE(road.HasArrived()) << road.Line();
  }

  void RestOnEverything() {
    std::vector<Ref<ui::Selectable>> controls;
    for (platform::Component* component : platform::AllComponents()) {
      auto* control = dynamic_cast<ui::Selectable*>(component);
      if (control && control->IsAlive() && IsWithinReach(control->object) && IsNew(*control))
        controls.emplace_back(control);
    }
    platform::PicturePtr before = See();
    for (const Ref<ui::Selectable>& control : controls) {
      if (!control || !IsWithinReach(control->object)) continue;
      RestOn(ui::Hand::MiddleOf(control->object));
      const platform::PicturePtr under = See();
      RestOn({-100, -100});
      const platform::PicturePtr after = See();
      if (!control) return;
      // What goes by itself does not come back.
      EXPECT_LT(std::min(Lost(*before, *under, control->object), Lost(*after, *under, control->object)), 0.2f)
          << "the pointer hides what it points at: " << PathOf(control->object);
      EXPECT_TRUE(IsMeantToBeStill(*control) || Answers(*before, *under, control->object))
          << "nothing tells that this can be pressed: " << PathOf(control->object);
      before = after;
    }
  }

 private:
  void RestOn(Vec2 place) {
    mouse.MoveTo(place);
    Wait(0.2);
  }
  static bool IsWithinReach(const Object& object) {
    const Ref<Object> hit = ui::Pointer::ObjectAt(ui::Hand::MiddleOf(object));
    return hit && hit->IsBelow(object);
  }
  // Of several rows that look alike one stands for all.
  static bool IsNew(const ui::Selectable& control) {
    static std::set<std::pair<std::string, const platform::Sprite*>> met;
    return met.emplace(PathOf(control.object), control.image ? control.image->Shown().get() : nullptr).second;
  }
  static platform::PicturePtr See() {
    static platform::Window window({.display = false});
    ui::Stage::Draw(window.Begin());
    window.End();
    return window.Capture();
  }

  ui::Hand mouse{ui::Hand::With::Mouse};
};

// Wherever a road takes a picture, the mouse rests on every control.
TEST_P(PointerTest, HidesNothingThatItPointsAt) {
  std::istringstream road(*platform::Content::Read("roads/" + GetParam() + ".road"));
  std::string lines;
  for (std::string line; std::getline(road, line);) {
    if (!line.starts_with("picture")) {
      if (!line.starts_with("#")) lines += line + "\n";
    } else if (lines.find("copy") == lines.npos) {  // the next road would not know what was copied
      ASSERT_NO_FATAL_FAILURE(Follow(std::exchange(lines, "")));
      RestOnEverything();
    }
  }
}

INSTANTIATE_TEST_SUITE_P(All, PointerTest, testing::ValuesIn(Roads()),
                         [](const auto& test) { return test.param; });

}  // namespace
}  // namespace Korvath
