#include "platform/ui/ground.h"

#include <algorithm>

#include "platform/drawing/look.h"
#include "platform/drawing/painter.h"

namespace ui {

void Ground::OnLateUpdate() {
  constexpr float kSmallest = 0.4f, kStep = 0.9f;
  const float scale = object.Scale().x * kStep;
  const float bottom = object.LocalRect().y;
  const auto sticksOut = [&](const platform::Object* child) {
    return child->IsActive() && !child->IsPlaced() &&
           child->LocalPosition().y - child->Pivot().y * child->Size().y < bottom;
  };
  const std::vector<platform::Object*>& children = object.ChildrenInPlace();
  if (scale < kSmallest || std::none_of(children.begin(), children.end(), sticksOut)) return;
  object.SetScale({scale, scale, 1});
  object.SetSize(platform::kPictureSize * (1 / scale));
  object.ArrangeLater();
}

void Ground::Draw(platform::Painter& painter, const platform::Rect&) {
  const platform::Rect picture{-platform::kLayoutWidth / 2, -platform::kLayoutHeight / 2,
                               platform::kLayoutWidth, platform::kLayoutHeight};
  const platform::Painter::Scope scope(painter);
  painter.Move(painter.Map().Inverse());
  painter.Fill(picture, platform::look::kGround);
}

}  // namespace ui
