#include "platform/ui/ground.h"

#include "platform/look.h"
#include "platform/painter.h"

namespace ui {

void Ground::Draw(platform::Painter& painter, const platform::Rect&) {
  const platform::Rect picture{-platform::kLayoutWidth / 2, -platform::kLayoutHeight / 2,
                               platform::kLayoutWidth, platform::kLayoutHeight};
  const platform::Painter::Scope scope(painter);
  painter.Move(painter.Map().Inverse());
  painter.Fill(picture, platform::look::kGround);
}

}  // namespace ui
