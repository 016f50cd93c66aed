#pragma once
#include "platform/base.h"

namespace Korvath {

// Shows the groups of pictures below it one after the other, each fading into the next.
// Waits for a layout that names it.
class ChangeAlternatelyAnime : public Component {
 public:
  void OnCreated() override;

 private:
  void FadeOut();
  void FadeIn();

  float changeMin = scene("changeMin", 1.5f);  // seconds
  std::vector<Ref<Object>> childList;
  std::size_t showElementNum = 0;
};

}  // namespace Korvath
