#pragma once
#include <cstdint>

#include "widgets/shown/image_widgets.h"

namespace Korvath {

// An image that is chosen by a key from the pictures in its layout. Where there is none for a key, it stays
// as it was.
class SwitchableImage : public Component {
 public:
  const Ref<ui::Image>& Image() const { return image; }
  void ChangeTexture(std::string_view key);
  void ChangeTexture(std::int64_t key);
  platform::SpritePtr GetTexture(std::string_view key) const;
  std::size_t GetListSize() const { return list.size(); }

 private:
  Ref<ui::Image> image = scene.Neighbour();
  std::vector<Types::KeySpritePair> list = scene["list"];
};

// "category" and two digits.
struct CategoryIcon : SwitchableImage {};
// "fire", "water", "wind", "thunder", "earth", "holy" and "dark".
struct AttributeIcon : SwitchableImage {};
// Waits for a layout that names it.
struct StatusIcon : SwitchableImage {};
// Waits for a layout that names it.
struct ChangeIcon : SwitchableImage {};
// Waits for a layout that names it.
struct RankIcon : SwitchableImage {};

// A tribe, by its number. Heroes of the others show none.
struct RaceIcon : SwitchableImage {
  void ChangeTexture(std::string_view key);
};

// Writes a number with pictures of digits.
// Waits for a layout that names it.
class NumberIconManager : public Component {
 public:
  void Setup(int num);

 private:
  Ref<Object> baseGrid = scene["baseGrid"];
  Template<SwitchableImage> digit = scene["digit"];
};

}  // namespace Korvath
