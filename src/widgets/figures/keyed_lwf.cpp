/*
 * A key is looked up in the pairs from the scene, and the player loads the movie that the pair
 * names. A status badge makes a new widget for each key, because a player keeps the first clip it
 * has loaded.
 */
#include "widgets/figures/keyed_lwf.h"

#include "platform/objects/object_builder.h"

namespace Korvath {

namespace {

const platform::Part<BadgeLwf> badgeLwf;
const platform::Part<StatusBadge> statusBadge;
const platform::Part<RareLwf> rareLwf;
const platform::Part<QualityLwf> qualityLwf;

}  // namespace

void KeyedLwf::ChangeAnimation(std::string_view key, UILWFPlayer::OnLoad onLoad) {
  const auto pair = std::ranges::find(list, key, &KeyLwfPair::key);
  if (pair == list.end()) return;
  lwfPlayer->autoPlay = false;
  // A caller's callback takes the place of `OnLoadLwfPlayer`, which then does not run.
  if (!onLoad) onLoad = {this, [this](const Ref<Movie>&) { OnLoadLwfPlayer(); }};
  lwfPlayer->Load(pair->path, pair->linkageName, onLoad);
}

void BadgeLwf::OnLoadLwfPlayer() {
  lwfPlayer->player->Root()->Once("render", this, [this](Movie&) { lwfPlayer->SetRayCast(false); });
}

void StatusBadge::Show(std::string_view key) {
  object.DestroyChildren();
  object.SetActive(!key.empty());
  if (!key.empty()) badgePrefab.Create(&object)->ChangeAnimation(key);
}

void StatusBadge::Show(std::int64_t badge) {
  constexpr std::array<std::string_view, 4> kKeys = {"", "new", "success", "great"};
  // 1 gives "new" and 3 "great"; 0, negative numbers and 4 or more give the empty key, which hides
  // the badge.
  Show(badge > 0 && badge < std::ssize(kKeys) ? kKeys[badge] : "");
}

}  // namespace Korvath
