#include "platform/look.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace platform::look {

namespace {

// Pixels for one unit, so that parts stay sharp in large windows.
constexpr int kDensity = 2;

constexpr Color kButtonTop{0.255f, 0.533f, 0.690f, 1}, kButtonBottom{0.200f, 0.435f, 0.573f, 1};
constexpr Color kChosenTop{0.729f, 0.549f, 0.235f, 1}, kChosenBottom{0.612f, 0.435f, 0.157f, 1};
constexpr Color kChosenLine{0.902f, 0.769f, 0.486f, 1};
constexpr Color kDeep{0.063f, 0.082f, 0.114f, 1};
constexpr Color kField{0.973f, 0.980f, 0.988f, 1};
constexpr Color kBright{0.478f, 0.769f, 0.918f, 1};

Color Mix(Color a, Color b, float part) {
  const auto mix = [&](float x, float y) { return x + (y - x) * part; };
  return {mix(a.r, b.r), mix(a.g, b.g), mix(a.b, b.b), mix(a.a, b.a)};
}

// How much of a pixel lies inside a shape whose edge is `distance` units away; negative is inside.
float Cover(float distance) {
  return std::clamp(0.5f - distance * kDensity, 0.0f, 1.0f);
}

// `paint` gives the colour at a place counted in units from the middle, y up.
template <class Paint>
SpritePtr Draw(Vec2 size, float border, Paint paint) {
  const int width = static_cast<int>(size.x) * kDensity, height = static_cast<int>(size.y) * kDensity;
  std::vector<std::uint8_t> pixels;
  for (int y = 0; y < height; ++y) {
    for (int x = 0; x < width; ++x) {
      const Color color = paint(Vec2{(x + 0.5f) / kDensity - size.x / 2, size.y / 2 - (y + 0.5f) / kDensity});
      for (float part : {color.r, color.g, color.b, color.a}) {
        pixels.push_back(static_cast<std::uint8_t>(std::lround(std::clamp(part, 0.0f, 1.0f) * 255)));
      }
    }
  }
  const float edge = border * kDensity;
  return Sprite::Make(Picture::Make(width, height, pixels), {0, 0, width, height}, {0.5f, 0.5f},
                      {edge, edge, edge, edge}, 100.0f * kDensity);
}

struct Box {
  Vec2 size;
  float radius;
  Color top, bottom, line;
  float lineWidth = 1;
};

SpritePtr Draw(const Box& box) {
  const float border = std::min(box.radius + 2, box.size.x / 2 - 1);
  return Draw(box.size, border, [&](Vec2 at) {
    const Vec2 out{std::abs(at.x) - box.size.x / 2 + box.radius,
                   std::abs(at.y) - box.size.y / 2 + box.radius};
    const float distance = std::hypot(std::max(out.x, 0.0f), std::max(out.y, 0.0f)) +
                           std::min(std::max(out.x, out.y), 0.0f) - box.radius;
    // The slope lies in the middle slice, so that it fills a box of any height.
    const float slope = std::clamp((at.y + box.size.y / 2 - border) / (box.size.y - 2 * border), 0.0f, 1.0f);
    const Color fill = Mix(box.bottom, box.top, slope);
    Color color = box.lineWidth > 0 ? Mix(box.line, fill, Cover(distance + box.lineWidth)) : fill;
    color.a *= Cover(distance);
    return color;
  });
}

// A bent line through three places.
SpritePtr DrawMark(Vec2 size, std::array<Vec2, 3> places, float width, Color color) {
  return Draw(size, 0, [&](Vec2 at) {
    float distance = INFINITY;
    for (int i = 0; i < 2; ++i) {
      const Vec2 along = places[i + 1] - places[i], from = at - places[i];
      const float part = std::clamp(
          (from.x * along.x + from.y * along.y) / (along.x * along.x + along.y * along.y), 0.0f, 1.0f);
      distance = std::min(distance, (from - along * part).Length());
    }
    return color.WithAlpha(Cover(distance - width / 2));
  });
}

SpritePtr Make(Part part) {
  const auto button = [](Color tone, float amount) {
    return Draw(Box{{28, 28},
                    7,
                    Mix(kButtonTop, tone, amount),
                    Mix(kButtonBottom, tone, amount),
                    Mix(kButtonTop, Mix(tone, {1, 1, 1, 1}, 0.3f), 0.35f)});
  };
  switch (part) {
    case Part::Panel:
      return Draw(Box{{32, 32}, 10, kPanel, kPanel, kLine});
    case Part::Button:
      return button({1, 1, 1, 1}, 0);
    case Part::ButtonHighlighted:
      return button({1, 1, 1, 1}, 0.16f);
    case Part::ButtonPressed:
      return button(kDeep, 0.32f);
    case Part::ButtonDisabled:
      return Draw(Box{{28, 28}, 7, {0.200f, 0.239f, 0.298f, 1}, {0.180f, 0.216f, 0.271f, 1}, kLine});
    case Part::ButtonChosen:
      return Draw(Box{{28, 28}, 7, kChosenTop, kChosenBottom, kChosenLine});
    case Part::ToggleBox:
      return Draw(Box{{26, 26}, 6, kDeep, kDeep, kFaintText, 1.5f});
    case Part::ToggleCheck:
      return DrawMark({26, 26}, {Vec2{-6, 0.5f}, Vec2{-1.8f, -4.2f}, Vec2{6.2f, 5}}, 3.4f, kBright);
    case Part::SliderBar:
      return Draw(Box{{12, 10}, 5, kDeep, kDeep, kLine});
    case Part::SliderFill:
      return Draw(Box{{12, 10}, 5, kBright, kBright, kBright, 0});
    case Part::SliderKnob:
      return Draw(Box{{24, 24}, 12, kText, kText, kAccent, 2});
    case Part::InputField:
      return Draw(Box{{24, 24}, 6, kField, kField, kFaintText});
    case Part::InputFieldFocused:
      return Draw(Box{{24, 24}, 6, kField, kField, kBright, 2});
    case Part::DropDownArrow:
      return DrawMark({20, 20}, {Vec2{-5, 2.5f}, Vec2{0, -2.5f}, Vec2{5, 2.5f}}, 2.4f, kText);
    case Part::ScrollBar:
      return Draw(Box{{8, 12}, 4, kDeep, kDeep, kDeep, 0});
    case Part::ScrollKnob:
      return Draw(Box{{8, 12}, 4, kFaintText, kFaintText, kFaintText, 0});
    case Part::Missing:
      return Draw(Box{{20, 20}, 4, {0.243f, 0.286f, 0.353f, 1}, {0.204f, 0.243f, 0.302f, 1}, kLine});
  }
  return nullptr;
}

}  // namespace

SpritePtr Get(Part part) {
  static std::array<SpritePtr, static_cast<std::size_t>(Part::Missing) + 1> parts;
  SpritePtr& sprite = parts.at(static_cast<std::size_t>(part));
  if (!sprite) sprite = Make(part);
  return sprite;
}

SpritePtr Named(std::string_view part) {
  constexpr auto kNames = std::to_array<std::string_view>(
      {"panel", "button", "buttonHighlighted", "buttonPressed", "buttonDisabled", "buttonChosen", "toggleBox",
       "toggleCheck", "sliderBar", "sliderFill", "sliderKnob", "inputField", "inputFieldFocused",
       "dropDownArrow", "scrollBar", "scrollKnob", "missing"});
  const auto found = std::find(kNames.begin(), kNames.end(), part);
  return found == kNames.end() ? nullptr : Get(static_cast<Part>(found - kNames.begin()));
}

std::optional<Color> NamedColor(std::string_view name) {
  constexpr auto kNames = std::to_array<std::pair<std::string_view, Color>>({{"ground", kGround},
                                                                             {"panel", kPanel},
                                                                             {"line", kLine},
                                                                             {"text", kText},
                                                                             {"faintText", kFaintText},
                                                                             {"accent", kAccent},
                                                                             {"shade", kShade}});
  for (const auto& [known, color] : kNames) {
    if (known == name) return color;
  }
  return std::nullopt;
}

}  // namespace platform::look
