#pragma once
#include "platform/base.h"
#include "platform/drawing/movie.h"
#include "platform/ui/button.h"
#include "widgets/pointer/hover.h"

namespace Korvath {

// Goes with a side menu and can be pressed only while that is open. Its movie shows that the pointer is
// there.
class SideMoveButton : public Component, public HoverHandler {
 public:
  Callback<void()> onClickEvent;
  bool isOpen = false;

  void Setup(const Ref<platform::Movie>& clip);
  void SetOpenFlag(bool open);

  void OnCreated() override;
  void OnHover(bool isOver) override;

 private:
  Ref<ui::Button> subButton = scene.Neighbour();
  Ref<platform::Movie> movieClip;
  bool isLoad = false;
};

}  // namespace Korvath
