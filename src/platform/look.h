#pragma once
#include <cstdint>
#include <optional>
#include <string_view>

#include "platform/geometry.h"
#include "platform/picture.h"

// What widgets without a picture look like.
namespace platform::look {

// The screens' own texts are white, yellow and red, so the ground is dark.
inline constexpr Color kGround{0.086f, 0.110f, 0.149f, 1};
inline constexpr Color kPanel{0.133f, 0.169f, 0.224f, 1};
inline constexpr Color kLine{0.275f, 0.333f, 0.424f, 1};
inline constexpr Color kText{0.925f, 0.941f, 0.961f, 1};
inline constexpr Color kFaintText{0.580f, 0.635f, 0.710f, 1};
inline constexpr Color kAccent{0.216f, 0.467f, 0.612f, 1};
inline constexpr Color kFieldText{0.133f, 0.169f, 0.224f, 1};  // on input fields, which are light
inline constexpr Color kFieldHint{0.475f, 0.522f, 0.588f, 1};
inline constexpr Color kShade{0.031f, 0.043f, 0.063f, 0.6f};  // behind popups

// Readable sizes on the 1024 × 576 picture.
inline constexpr float kTextSize = 20, kSmallTextSize = 16, kTitleSize = 28;

enum class Part : std::uint8_t {
  Panel,
  Button,
  ButtonHighlighted,
  ButtonPressed,
  ButtonDisabled,
  ButtonChosen,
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

// Nine-slice sprites, drawn once. The native size is the smallest that looks right; marks, boxes and knobs
// are meant to be shown in it.
SpritePtr Get(Part part);

// As layouts name them: "panel", "buttonPressed" …, and "accent", "faintText" …; nothing for other names.
SpritePtr Named(std::string_view part);
std::optional<Color> NamedColor(std::string_view name);

}  // namespace platform::look
