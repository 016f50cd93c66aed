/*
 * Swaps the picture of an image for the entry of a scene list that has the given key. Both
 * components search through FindKey, which takes the first match, and differ in what an unknown
 * key does.
 */
#include "start/loading_back_ground.h"

#include "platform/objects/object_builder.h"

namespace Korvath {

namespace {

const platform::Part<LoadBackGround> backGround;
const platform::Part<LoadingTexture> texture;

template <class List>
auto FindKey(List& list, std::string_view key) {
  return std::ranges::find(list, key, [](const auto& entry) { return std::string_view(entry.key); });
}

}  // namespace

std::vector<std::int32_t> LoadBackGround::ChangeBackGround(std::string_view key) {
  const auto found = FindKey(list, key);
  if (found == list.end()) return {0};
  image->texture = found->texture;
  return found->cardId;
}

void LoadingTexture::ChangeTexture(std::string_view key) {
  const auto found = FindKey(list, key);
  if (found != list.end()) image->texture = found->texture;
  // The search result decides both ways, so a known key also brings back an image that an unknown
  // one had hidden.
  image->object.SetActive(found != list.end());
}

}  // namespace Korvath
