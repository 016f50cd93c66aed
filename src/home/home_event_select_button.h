#pragma once
#include "platform/base.h"
#include "platform/ui/button.h"

namespace Korvath {

// Stands for one banner of the carousel: lit while that is on show, else it leads to it.
class HomeEventSelectButton : public Component {
 public:
  void SetIndex(int index) { this->index = index; }
  void SetEventClick(Callback<void(int)> callback) { eventClick = std::move(callback); }
  void SetButtonEnabled(bool enabled);
  void OnClickButton() { eventClick(index); }

  void OnCreated() override;

 private:
  Ref<ui::Button> button = scene.Neighbour();
  Ref<ui::Image> image = scene["image"];
  platform::SpritePtr onSprite = scene["onSprite"];
  platform::SpritePtr offSprite = scene["offSprite"];
  int index = 0;
  Callback<void(int)> eventClick;
};

}  // namespace Korvath
