#pragma once
#include <cstdint>

#include "platform/geometry.h"
#include "platform/picture.h"

// What widgets without a picture look like.
namespace platform::look {

// One calm set of colours for everything that is drawn without pictures.
inline constexpr Color kGround{0.937f, 0.929f, 0.906f, 1};
inline constexpr Color kPanel{0.988f, 0.984f, 0.969f, 1};
inline constexpr Color kLine{0.741f, 0.722f, 0.671f, 1};
inline constexpr Color kText{0.184f, 0.200f, 0.235f, 1};
inline constexpr Color kFaintText{0.502f, 0.510f, 0.533f, 1};
inline constexpr Color kAccent{0.180f, 0.392f, 0.502f, 1};
inline constexpr Color kAccentText{1, 1, 1, 1};
inline constexpr Color kShade{0.110f, 0.125f, 0.157f, 0.6f};  // behind popups

enum class Part : std::uint8_t {
  Panel,
  Button,
  ButtonHighlighted,
  ButtonPressed,
  ButtonDisabled,
  ToggleBox,
  ToggleCheck,
  SliderBar,
  SliderFill,
  SliderKnob,
  InputField,
  InputFieldFocused,
  DropDownArrow,
  ScrollBar,
  ScrollKnob,
  Missing,  // stands for a picture that could not be loaded
};

// Nine-slice sprites, drawn once. Their native size is the smallest that looks right.
SpritePtr Get(Part part);

}  // namespace platform::look
