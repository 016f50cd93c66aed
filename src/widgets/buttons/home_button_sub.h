#pragma once
#include "platform/ui/button.h"
#include "widgets/figures/lwf_player.h"
#include "widgets/pointer/hover.h"
#include "widgets/shown/image_widgets.h"

template <>
inline constexpr auto platform::kWords<Korvath::SpHomeButton::SpriteType> = std::to_array<std::string_view>(
    {"home", "formation", "facility", "unit", "gacha", "quest", "collection"});

namespace Korvath {

// The button that leads back from a feature's screen. Where to is up to the screen, which adds its handler.
class HomeButtonSub : public Component, public HoverHandler {
 public:
  Event<> onClickEvent;

  const Ref<ui::Button>& HomeButton() const { return homeButton; }
  const Ref<UILWFPlayer>& HomeButtonLwf() const { return homeButtonLwf; }

  void Setup();  // once, while the screen loads
  void OnClick() { onClickEvent(); }

  void OnCreated() override;
  void OnHover(bool isOver) override;

 private:
  Ref<ui::Button> homeButton = scene["homeButton"];
  Ref<UILWFPlayer> homeButtonLwf = scene["homeButtonLwf"];
  // Takes the place of the animation on screens whose layout has it.
  Template<SpHomeButton> spHomeButtonPrefab = scene["spHomeButtonPrefab"];
  SpHomeButton::SpriteType spButtonType = scene["spButtonType"];
  bool isLoad = false;
};

}  // namespace Korvath
