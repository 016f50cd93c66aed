#pragma once
#include "home/home_chara.h"

namespace Korvath {

// Slides the home screen's controls away, so that the hero and the background can be seen: as they are, with
// nothing left on them, or turned for a phone that is held upright.
class HomeMenu : public Component {
 public:
  enum class MenuState : int { Menu, UiOff, FullDisp, Rotate };

  // A control that leaves the picture.
  struct MoveContext : SceneRecord {
    enum class Dir : std::uint8_t { Up, Down, Left, Right };
    std::string transform = scene["transform"];  // its path below the screen
    Dir dir = scene["dir"];
    bool validPC = scene("validPC", true);
    bool validSP = scene("validSP", true);
  };

  Callback<void()> onChange;  // when a slide begins, and when it ends

  // The controls are there and can be used.
  bool IsFree() const { return !isAnimation && menuState == MenuState::Menu; }

  void OnHomeButtonClick();
  void OnBackGroundButtonClick();
  void Rotate(bool on);
  void FullDisp(bool on);

  void OnCreated() override;

 private:
  Step PlayMenuAnimation();
  void Move(float distance) const;
  void ShowControls(bool shown);

  std::vector<MoveContext> moveList = scene["moveList"];
  Ref<Object> uioffRoot = scene["uioffRoot"];  // comes in while the others are away
  Ref<ui::Button> rotateButton = scene["rotateButton"];
  Ref<ui::Button> fulldispButton = scene["fulldispButton"];
  Ref<ui::Button> BackGroundButton = scene["BackGroundButton"];
  Ref<ui::Image> backGroundImage = scene["backGroundImage"];
  Ref<HomeChara> homeChara = scene["homeChara"];
  Ref<Object> rotateBg = scene["rotateBg"];  // fills what the turned background leaves
  // The turned hero stands in the middle, whole from hair to boots.
  platform::Vec2 uprightShift = scene("uprightShift", platform::Vec2{});
  float uprightScale = scene("uprightScale", 1.0f);
  MenuState menuState = MenuState::Menu;
  bool isAnimation = false;
};

}  // namespace Korvath

template <>
inline constexpr auto platform::kWords<Korvath::HomeMenu::MoveContext::Dir> =
    std::to_array<std::string_view>({"up", "down", "left", "right"});
