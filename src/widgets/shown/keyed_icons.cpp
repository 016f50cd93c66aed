/*
 * Picks sprites by text key from lists in the layout. Numeric keys are turned into text and take
 * the same path, and NumberIconManager builds a number from one such image per character.
 */
#include "widgets/shown/keyed_icons.h"

#include "platform/objects/object_builder.h"
#include "platform/text.h"

namespace Korvath {

namespace {

constexpr float kDigitWidth = 18;

const platform::Part<SwitchableImage> switchableImage;
const platform::Part<CategoryIcon> categoryIcon;
const platform::Part<AttributeIcon> attributeIcon;
const platform::Part<StatusIcon> statusIcon;
const platform::Part<ChangeIcon> changeIcon;
const platform::Part<RankIcon> rankIcon;
const platform::Part<RaceIcon> raceIcon;
const platform::Part<NumberIconManager> numberIconManager;

}  // namespace

void SwitchableImage::ChangeTexture(std::string_view key) {
  if (const platform::SpritePtr sprite = GetTexture(key)) image->sprite = sprite;
}

void SwitchableImage::ChangeTexture(std::int64_t key) {
  ChangeTexture(platform::ToText(key));
}

platform::SpritePtr SwitchableImage::GetTexture(std::string_view key) const {
  // The first entry with the key wins if the list holds duplicates.
  const auto pair = std::ranges::find(list, key, &Types::KeySpritePair::key);
  return pair != list.end() ? pair->sprite : nullptr;
}

// Not virtual: a call through SwitchableImage changes the picture but leaves the visibility alone.
void RaceIcon::ChangeTexture(std::string_view key) {
  SwitchableImage::ChangeTexture(key);
  object.SetActive(GetTexture(key) != nullptr);
}

void NumberIconManager::Setup(int num) {
  // Removes the digits of the previous number, which would otherwise stay under the new ones.
  baseGrid->DestroyChildren();
  const std::string digits = platform::ToText(std::int64_t{num});
  float x = kDigitWidth;
  // Runs from the last digit leftwards: for 305, the 5 stands at 18, the 0 at 0 and the 3 at -18.
  for (auto character = digits.rbegin(); character != digits.rend(); ++character, x -= kDigitWidth) {
    const Ref<SwitchableImage> image = digit.Create(baseGrid);
    image->ChangeTexture(std::string_view(&*character, 1));
    image->Image()->SetNativeSize();
    image->object.SetLocalPosition({x, 0});
  }
}

}  // namespace Korvath
