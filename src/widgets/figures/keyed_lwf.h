#pragma once
#include "widgets/figures/lwf_player.h"

namespace Korvath {

// Picks a movie by a short key. The first one that is picked stays: each badge is a widget of its own.
class KeyedLwf : public Component {
 public:
  struct KeyLwfPair : SceneRecord {
    std::string key = scene["key"];
    std::string path = scene["path"];
    std::string linkageName = scene["linkageName"];
  };

  Ref<UILWFPlayer> lwfPlayer = scene.Neighbour();

  // A key that stands in no pair changes nothing.
  void ChangeAnimation(std::string_view key, UILWFPlayer::OnLoad onLoad = {});

 protected:
  // Without a callback of the caller's.
  virtual void OnLoadLwfPlayer() {}

 private:
  std::vector<KeyLwfPair> list = scene["list"];
};

// "new", "success" and "great" on buttons, which are pressed through it.
class BadgeLwf : public KeyedLwf {
 protected:
  void OnLoadLwfPlayer() override;
};

// The place of a button's badge; each time it is shown it is a fresh one.
class StatusBadge : public Component {
 public:
  void Show(std::string_view key);  // an empty one takes it away
  void Show(std::int64_t badge);    // as the server numbers them, from 1

 private:
  Template<BadgeLwf> badgePrefab = scene["badgePrefab"];
};

// How rare a hero is.
class RareLwf : public BadgeLwf {};

// How well an item has turned out: "1", "2" or "3".
class QualityLwf : public KeyedLwf {};

}  // namespace Korvath
