#pragma once
#include "platform/base.h"
#include "platform/ui/image.h"
#include "platform/ui/pointer.h"

namespace Korvath {

namespace Types {

// Some icons choose their picture from a list of these.
struct KeySpritePair : SceneRecord {
  std::string key = scene["key"];
  platform::SpritePtr sprite = scene["sprite"];
};

}  // namespace Types

// Shows a further image while the pointer is over it.
class MouseOnImageManager : public Component, public ui::PointerEnterHandler, public ui::PointerExitHandler {
 public:
  void OnPointerEnter(ui::PointerEvent&) override { mouseOnImage->object.SetActive(true); }
  void OnPointerExit(ui::PointerEvent&) override { mouseOnImage->object.SetActive(false); }

 private:
  Ref<ui::Image> mouseOnImage = scene["mouseOnImage"];
};

// Changes its picture while the pointer is over it.
// Waits for a layout that names it.
class Generation1MouseOn : public Component, public ui::PointerEnterHandler, public ui::PointerExitHandler {
 public:
  void OnPointerEnter(ui::PointerEvent&) override { image->sprite = mouseOn; }
  void OnPointerExit(ui::PointerEvent&) override { image->sprite = mouseOff; }

 private:
  Ref<ui::Image> image = scene["image"];
  platform::SpritePtr mouseOff = scene["mouseOff"];
  platform::SpritePtr mouseOn = scene["mouseOn"];
};

// Marks all panels of a deck as one that can be sent out, or not.
class PanelIconManager : public Component {
 public:
  void SetPanel(bool warning);

 private:
  Ref<Object> panelContainer = scene["panelContainer"];
  platform::SpritePtr usablepanel = scene["usablepanel"];
  platform::SpritePtr unusablePanel = scene["unusablePanel"];
};

// The picture of a button in the phone's home menu.
class SpHomeButton : public Component {
 public:
  enum class SpriteType : int { HOME, FORMATION, FACILITY, UNIT, GACHA, QUEST, COLLECTION };

  void SetSprite(SpriteType type);

 private:
  std::vector<platform::SpritePtr> Sprites = scene["Sprites"];
  Ref<ui::Image> image = scene.Neighbour();
};

}  // namespace Korvath
