/*
 * Hands out the pictures and colours that widgets are drawn with, loading a picture at its first
 * request and keeping it as a sprite. Get turns a Part into a name and passes it to Named, which
 * joins the picture with its nine-slice edges from parts.json. InState asks the same table whether
 * a control has a picture for some state. A picture that could not be loaded is not remembered, so
 * a later call tries again.
 */
#include "platform/drawing/look.h"

#include <array>
#include <map>

#include "platform/objects/layout.h"
#include "platform/objects/scene_fields.h"
#include "platform/system/content.h"

namespace platform::look {

namespace {

constexpr float kDensity = 2;  // pixels for one layout unit

// In the order of `Part`.
constexpr auto kParts = std::to_array<std::string_view>(
    {"row", "normal", "normal_hover", "normal_pressed", "normal_asleep", "half_on", "check", "check_on",
     "track", "gauge_full", "gauge", "knob", "field", "field_active", "arrow", "scroll", "scroll_knob"});

// The border is in picture pixels and already includes the overhang, while the overhang itself
// stays in layout units.
struct Edges {
  Border border;
  float overhang = 0;
};

// What make_look.py tells of each nine-slice picture, in layout units.
std::map<std::string, Edges, std::less<>> ReadEdges() {
  std::map<std::string, Edges, std::less<>> all;
  LayoutNode root;
  if (!ParseLayout(Content::Read("pictures/look/parts.json").value_or("{}"), root)) return all;
  for (const auto& [name, part] : root.members) {
    std::array<float, 4> border{};
    const std::vector<LayoutNode>& told = part["border"].items;
    for (std::size_t i = 0; i < border.size() && i < told.size(); ++i)
      border[i] = static_cast<float>(told[i].number);
    Edges& edges = all[name];
    edges.overhang = static_cast<float>(part["out"].number);
    // With a border of 8 units and an overhang of 3 this gives (8 + 3) * 2 = 22 pixels. The
    // overhang must be set before the first call.
    const auto pixels = [&](float units) { return (units + edges.overhang) * kDensity; };
    const auto [left, top, right, bottom] = border;
    // The file lists left, top, right, bottom, so top and bottom change places here.
    edges.border = {pixels(left), pixels(bottom), pixels(right), pixels(top)};
  }
  return all;
}

const std::map<std::string, Edges, std::less<>>& AllEdges() {
  static std::map<std::string, Edges, std::less<>> all;
  // An empty table counts as not read yet and is read again at the next call.
  if (all.empty()) all = ReadEdges();
  return all;
}

SpritePtr Missing() {
  static const SpritePtr grey =
      Sprite::Whole(Picture::Make(1, 1, std::vector<std::uint8_t>{0x35, 0x3d, 0x6b, 0xff}));
  return grey;
}

}  // namespace

SpritePtr Get(Part part) {
  static std::array<SpritePtr, kParts.size()> sprites;
  const auto index = static_cast<std::size_t>(part);
  // Part::Missing equals the size of kParts, so it ends here as well.
  if (index >= kParts.size()) return Missing();
  if (!sprites[index]) sprites[index] = Named(kParts[index]);
  // The grey picture is not stored in the slot, which leaves room for the real one later.
  return sprites[index] ? sprites[index] : Missing();
}

SpritePtr Named(std::string_view name) {
  static std::map<std::string, SpritePtr, std::less<>> sprites;
  if (const auto found = sprites.find(name); found != sprites.end()) return found->second;
  const SpritePtr whole = Content::Sprite("look/" + std::string(name));
  if (!whole) return nullptr;
  const auto found = AllEdges().find(name);
  const Edges edges = found == AllEdges().end() ? Edges() : found->second;
  return sprites[std::string(name)] = Sprite::Make(whole->Texture(), whole->Pixels(), {0.5f, 0.5f},
                                                   edges.border, 100 * kDensity, edges.overhang);
}

SpritePtr InState(std::string_view name, std::string_view state) {
  const std::string whole = std::string(name) + std::string(state);
  // Asking the table first avoids a search for a picture that a control without this state does
  // not have.
  return AllEdges().contains(whole) ? Named(whole) : nullptr;
}

std::optional<Color> NamedColor(std::string_view name) {
  constexpr auto kNames = std::to_array<std::pair<std::string_view, Color>>(
      {{"cream", kText},
       {"mist", kFaintText},
       {"asleep", kAsleepText},
       {"gold", Rgb(0xf2c14e)},
       {"goldPale", kChosenText},
       {"alarm", kAlarm},
       {"sky", Rgb(0x6cc7e8)},
       {"sumi", kFieldText},
       {"paperHint", kFieldHint},
       {"paper", Rgb(0xfbf3df)},
       {"vermilion", Rgb(0xb5392f)},
       {"ink", Rgb(0x0a0c1a)},
       {"night", Rgb(0x1a2049)},
       {"lacquer", kGround},
       {"line", Rgb(0x39437a)},
       {"shade", {5 / 255.0f, 6 / 255.0f, 15 / 255.0f, 0.7f}}});
  for (const auto& [known, color] : kNames) {
    if (known == name) return color;
  }
  return std::nullopt;
}

}  // namespace platform::look
