#include "platform/ui/ground.h"

#include "platform/look.h"
#include "platform/painter.h"
#include "platform/ui/canvas.h"

namespace ui {

void Ground::Lay(platform::Object& screen) {
  const platform::Ref<Canvas> canvas = screen.GetBelow<Canvas>();
  (canvas ? canvas->object : screen).Add<Ground>();
}

void Ground::Draw(platform::Painter& painter, const platform::Rect&) {
  const platform::Rect picture{-platform::kLayoutWidth / 2, -platform::kLayoutHeight / 2,
                               platform::kLayoutWidth, platform::kLayoutHeight};
  const platform::Painter::Scope scope(painter);
  painter.Move(painter.Map().Inverse());
  painter.Fill(picture, platform::look::kGround);
}

}  // namespace ui
