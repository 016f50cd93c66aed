#pragma once
#include <array>

#include "platform/base.h"
#include "platform/ui/text.h"

namespace ui {
class MoviePlayer;
}

namespace Korvath {

// The sign of the loading covers: the mascot, and a text whose dots run.
class LoadingLogo : public Component {
 public:
  Ref<ui::Text> loadingText = scene["loadingText"];
  Ref<ui::MoviePlayer> mascot = scene["mascot"];
  Ref<Object> mark = scene["mark"];  // until the mascot has been downloaded
  float DotCount = 0;
  float delay = scene("delay", 0.0f);  // seconds until it is seen, for waits that are mostly short

  void OnCreated() override;
  void OnUpdate() override;

 protected:
  using Pattern = std::array<std::string_view, 4>;
  static constexpr Pattern pattern{"只今読込中", "只今読込中・", "只今読込中・・", "只今読込中・・・"};
  const Pattern* currentPattern = &pattern;

 private:
  Step ShowMascot();
};

// That of the first start, which comes before the player has chosen anything.
class LoadingLogoLight : public LoadingLogo {
 public:
  void NoJP() {
    currentPattern = &patternNoJP;
    loadingText->text = "";
  }

 private:
  static constexpr Pattern patternNoJP{"", ".", ". .", ". . ."};
};

}  // namespace Korvath
