/*
 * Finds a point in the opening between the left and right guards of the last tutorial window, and
 * tries a second one when nothing reacts to a press at the first.
 */
#include "services/tutorial_press.h"

#include "platform/ui/pointer.h"
#include "platform/ui/selectable.h"
#include "stage/modal_service.h"

namespace Korvath {

static bool IsToBePressed(platform::Vec2 place) {
  const Ref<Object> hit = ui::Pointer::ObjectAt(place);
  const Ref<ui::Selectable> control = hit ? hit->GetAbove<ui::Selectable>() : nullptr;
  return control && control->Reacts();
}

std::optional<platform::Vec2> WhereTheGuidePoints() {
  constexpr float kNotBetweenTiles = 3 / 8.0f, kNextTile = 5 / 8.0f;
  const auto guides = platform::All<TutorialWindow>();  // a battle brings its own
  if (guides.empty()) return {};
  const Ref<Object> left = guides.back()->object.Find("rayguard.left"),
                    right = guides.back()->object.Find("rayguard.right");
  if (!left || !left->IsShown()) return {};
  const float height = left->Size().y;  // beside the opening
  if (height <= 0) return platform::Vec2{20, 200};
  // Measured from the left guard's width towards the right guard: with a width of 100 and the
  // right one at 500, 3/8 lands at 250 and 5/8 at 350.
  const auto at = [&](float across) {
    return platform::Vec2{left->Size().x + (right->Position().x - left->Size().x) * across,
                          platform::kPictureSize.y + left->Position().y - height / 2};
  };
  // The second point is used only if it reacts and the first does not; if neither does, the first
  // is returned.
  const bool isTaken = !IsToBePressed(at(kNotBetweenTiles)) && IsToBePressed(at(kNextTile));
  return at(isTaken ? kNextTile : kNotBetweenTiles);
}

}  // namespace Korvath
