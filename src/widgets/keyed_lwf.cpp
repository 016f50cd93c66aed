#include "widgets/keyed_lwf.h"

#include "platform/object_builder.h"

namespace Korvath {

namespace {

const platform::Part<BadgeLwf> badgeLwf;
const platform::Part<RareLwf> rareLwf;
const platform::Part<QualityLwf> qualityLwf;

}  // namespace

void KeyedLwf::ChangeAnimation(std::string_view key, UILWFPlayer::OnLoad onLoad) {
  const auto pair = std::ranges::find(list, key, &KeyLwfPair::key);
  if (pair == list.end()) return;
  lwfPlayer->autoPlay = false;
  if (!onLoad) onLoad = {this, [this](const Ref<Movie>&) { OnLoadLwfPlayer(); }};
  lwfPlayer->Load(pair->path, pair->linkageName, onLoad);
}

void BadgeLwf::OnLoadLwfPlayer() {
  lwfPlayer->player->Root()->Once("render", this, [this](Movie&) { lwfPlayer->SetRayCast(false); });
}

}  // namespace Korvath
