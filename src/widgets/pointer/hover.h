#pragma once
#include "core/config_service.h"
#include "platform/ui/pointer.h"

namespace Korvath {

// Hears when the pointer comes and when it has gone. On a phone a lifted finger does not leave what it
// touched; here it has gone, too.
class HoverHandler : public ui::PointerEnterHandler,
                     public ui::PointerExitHandler,
                     public ui::PointerUpHandler {
 public:
  void OnPointerEnter(ui::PointerEvent&) final { Tell(true); }
  void OnPointerExit(ui::PointerEvent&) final { Tell(false); }
  void OnPointerUp(ui::PointerEvent&) final {
    if (IsPhone()) Tell(false);
  }

 protected:
  ~HoverHandler() = default;
  virtual void OnHover(bool isOver) = 0;

 private:
  // A finger that comes again has not always left in between; what it opened may have been closed since.
  void Tell(bool isOver) {
    if (std::exchange(wasOver, isOver) || isOver) OnHover(isOver);
  }

  bool wasOver = false;
};

}  // namespace Korvath
