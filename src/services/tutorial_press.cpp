#include "services/tutorial_press.h"

#include "stage/modal_service.h"

namespace Korvath {

std::optional<platform::Vec2> WhereTheGuidePoints() {
  constexpr float kNotBetweenTiles = 3 / 8.0f;
  const auto guides = platform::All<TutorialWindow>();  // a battle brings its own
  if (guides.empty()) return {};
  const Ref<Object> left = guides.back()->object.Find("rayguard.left"),
                    right = guides.back()->object.Find("rayguard.right");
  if (!left || !left->IsShown()) return {};
  const float height = left->Size().y;  // beside the opening
  if (height <= 0) return platform::Vec2{20, 200};
  return platform::Vec2{left->Size().x + (right->Position().x - left->Size().x) * kNotBetweenTiles,
                        platform::kPictureSize.y + left->Position().y - height / 2};
}

}  // namespace Korvath
