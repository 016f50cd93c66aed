#pragma once
#include <string_view>
#include <vector>

#include "platform/base.h"
#include "platform/ui/image.h"

namespace Korvath {

// A picture chosen by its key, with the heroes who may speak before it.
class LoadBackGround : public Component {
 public:
  struct LoadBackGroundData : SceneRecord {
    std::string key = scene["key"];
    platform::PicturePtr texture = scene["texture"];
    std::vector<std::int32_t> cardId = scene["cardId"];
  };

  Ref<ui::RawImage> image = scene.Neighbour();
  std::vector<LoadBackGroundData> list = scene["list"];

  // Gives the heroes. An unknown key leaves the picture and gives 0, which is nobody.
  std::vector<std::int32_t> ChangeBackGround(std::string_view key);
};

// A picture chosen by its key; nothing is shown for an unknown one.
// Waits for a layout that names it.
class LoadingTexture : public Component {
 public:
  struct KeySpritePair : SceneRecord {
    std::string key = scene["key"];
    platform::PicturePtr texture = scene["texture"];
  };

  Ref<ui::RawImage> image = scene.Neighbour();
  std::vector<KeySpritePair> list = scene["list"];

  void ChangeTexture(std::string_view key);
};

}  // namespace Korvath
