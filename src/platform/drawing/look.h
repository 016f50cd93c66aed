#pragma once
#include <cstdint>
#include <optional>
#include <string_view>

#include "platform/drawing/picture.h"
#include "platform/geometry.h"

// The shared look, night lacquer and gold. Its pictures are drawn by tools/pictures/make_look.py.
namespace platform::look {

constexpr Color Rgb(std::uint32_t rgb) {
  const auto part = [rgb](int shift) { return static_cast<float>(rgb >> shift & 0xff) / 255; };
  return {part(16), part(8), part(0), 1};
}

inline constexpr Color kGround = Rgb(0x0c0f24);  // where nothing is drawn
inline constexpr Color kText = Rgb(0xfff4dc), kFaintText = Rgb(0xb4bbdd), kAsleepText = Rgb(0x8f96b8);
inline constexpr Color kChosenText = Rgb(0xffe9b0);
inline constexpr Color kFieldText = Rgb(0x2b1607), kFieldHint = Rgb(0x75603f);  // on paper and gold
inline constexpr Color kAccent = Rgb(0x3c52b0);
inline constexpr Color kAlarm = Rgb(0xff9c86);  // what is lacking or went wrong

inline constexpr float kTextSize = 20;

// What widgets without a picture of their own show.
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
  GaugeFill,
  SliderKnob,
  InputField,
  InputFieldFocused,
  DropDownArrow,
  ScrollBar,
  ScrollKnob,
  Missing,  // stands for a picture that could not be loaded
};
SpritePtr Get(Part part);

// A picture of the look by its name ("row", "main_hover"), with the edges that keep their size; nothing for
// other names.
SpritePtr Named(std::string_view name);
// The same control in another state ("_hover", "_pressed", "_asleep", "_chosen"); nothing where it has none.
SpritePtr InState(std::string_view name, std::string_view state);
// Its colours as layouts name them: "gold", "mist" …
std::optional<Color> NamedColor(std::string_view name);

}  // namespace platform::look
