#pragma once
#include "platform/audio.h"
#include "platform/ui/button.h"
#include "platform/ui/movie_player.h"
#include "platform/ui/text.h"
#include "screens/view_base.h"

namespace Korvath {

// Shows that the ground carries, until the title screen stands in its place.
class SampleView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  void ShowPage(int next);

  Ref<ui::Text> pageText = scene["pageText"];
  std::array<Ref<ui::Text>, 4> rows = scene["rows"];
  Ref<Object> list = scene["list"];
  Ref<ui::Button> previous = scene["previous"];
  Ref<ui::Button> next = scene["next"];
  Ref<ui::Button> play = scene["play"];
  Ref<ui::MoviePlayer> movie = scene["movie"];
  Ref<platform::AudioSource> sound = scene["sound"];
  int page = 0;
};

}  // namespace Korvath
