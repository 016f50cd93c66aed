#include "platform/ui/ground.h"

#include <algorithm>

#include "platform/look.h"
#include "platform/painter.h"
#include "platform/ui/canvas.h"

namespace ui {

void Ground::Lay(platform::Object& screen) {
  const platform::Ref<Canvas> canvas = screen.GetBelow<Canvas>();
  (canvas ? canvas->object : screen).Add<Ground>().screen_ = &screen;
}

void Ground::OnLateUpdate() {
  constexpr float kSmallest = 0.4f, kStep = 0.9f;
  const float scale = screen_->Scale().x * kStep;
  const float bottom = screen_->LocalRect().y;
  const auto sticksOut = [&](const platform::Object* child) {
    return child->IsActive() && !child->IsPlaced() &&
           child->LocalPosition().y - child->Pivot().y * child->Size().y < bottom;
  };
  const std::vector<platform::Object*>& children = screen_->ChildrenInPlace();
  if (scale < kSmallest || std::none_of(children.begin(), children.end(), sticksOut)) return;
  screen_->SetScale({scale, scale, 1});
  screen_->SetSize(platform::kPictureSize * (1 / scale));
  screen_->ArrangeLater();
}

void Ground::Draw(platform::Painter& painter, const platform::Rect&) {
  const platform::Rect picture{-platform::kLayoutWidth / 2, -platform::kLayoutHeight / 2,
                               platform::kLayoutWidth, platform::kLayoutHeight};
  const platform::Painter::Scope scope(painter);
  painter.Move(painter.Map().Inverse());
  painter.Fill(picture, platform::look::kGround);
}

}  // namespace ui
