#pragma once
#include "platform/base.h"
#include "platform/ui/image.h"
#include "platform/ui/pointer.h"

namespace Korvath {

// Lies behind a popup, over the whole picture, and closes it when it is tapped.
class PopupBackground : public Component, public ui::PointerClickHandler {
 public:
  bool CloseOnClick = scene("CloseOnClick", true);
  platform::Event<> OnClick;

  void OnCreated() override { object.SetSize(platform::kPictureSize); }
  void OnPointerClick(ui::PointerEvent& event) override;

 private:
  Ref<ui::Image> image = scene.Neighbour();  // takes the touches
};

}  // namespace Korvath
