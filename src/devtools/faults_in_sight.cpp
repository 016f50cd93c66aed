#include "devtools/faults_in_sight.h"

#include <array>
#include <cmath>
#include <map>
#include <regex>

#include "core/config_service.h"
#include "core/model.h"
#include "platform/drawing/look.h"
#include "platform/drawing/painter.h"
#include "platform/drawing/text_layout.h"
#include "platform/text.h"
#include "platform/ui/drawn.h"
#include "platform/ui/slider.h"
#include "platform/ui/text.h"
#include "platform/ui/toggle.h"
#include "services/tutorial_press.h"
#include "stage/modal_service.h"
#include "stage/view_service.h"
#include "widgets/lists/page_scroll_rects.h"
#include "widgets/lists/pager_variants.h"

namespace Korvath::Development {

namespace {

using platform::Affine;
using platform::Color;
using platform::Rect;
using platform::Vec2;
using ui::Drawn;

constexpr float kSeen = 0.1f, kOpaque = 0.9f;    // alphas
constexpr float kWhole = 0.9f;                   // of an item
constexpr float kOverlap = 0.3f;                 // of a text
constexpr float kEdge = 1, kFlick = 200;         // units
constexpr float kContrast = 3, kGround = 0.15f;  // of light to dark; of a letter's room

// What is meant to be so: a part of the name of what is wrong, and a part of its fault.
struct Meant {
  std::string_view name, fault;
};
constexpr Meant kMeant[] = {
    // Hints lie over a screen while somebody asks for them, and a skill's pictures over a fight.
    {"", "ooltip"},
    {"", "tooptip"},
    {"", "cardDetailWindow"},
    {"", "itemOnFrame"},
    {"", "heroInfo"},
    {"", "engine.presentations"},
    {"", "Game.modalService"},  // the guide leaves one thing free
    {"", "tapEffectPrefab"},    // where the player has just tapped
    {"", "blackImage covers"},  // a screen fades in
    {"", "tapEffectService"},   // sparks where a finger was
    // What lies over the button does the same.
    {"].button", "].card.button lies"},
    {"selectButton", "frame.tile"},
    {"equimentsButton", "equipmentsIconPrefab"},  // icons on a row tell of themselves
    {"runeButton", "ownRunePrefab"},
    {"", "retryTutorialNextButton"},           // takes the place of both buttons in the lesson
    {"", "tutorialRetryGuard lies"},           // where there is no way back
    {"BackGroundButton", "charaButton lies"},  // the room around the hero
    {"clickableArea", "selectionManager"},     // answers lie over the story, which goes on with a tap
    {"beforeText", "lineTransform covers"},    // the old price is struck out
    {"eventFixBanner", "informationWindow"},   // a stage is told over the map's banner
    {"panel.hint", "operationField"},          // read until something is chosen
    {"eventBannerManager", "nobody hears"},    // a single banner has no neighbours
    {"panels[", "achievementIcon covers"},     // the stamp on what is done
    {"deckSelectJewel.none", "rows["},         // only read where there are no rows
    {"stateText", ""},                         // runs through its window
    {"battleTowerLavel", "no picture"},        // the lock of a closed castle
    {"generationIcon", "no picture"},          // the first generation has no mark
    {"effectImage", "no picture"},             // some effects are told in words alone
    {"gachaEffectPanel", "no picture"},        // white light
};

Rect Bounds(const Affine& map, const Rect& rect) {
  Vec2 low = map.Apply({rect.x, rect.y}), high = low;
  for (Vec2 corner : {Vec2{rect.x, rect.Top()}, Vec2{rect.Right(), rect.y}, Vec2{rect.Right(), rect.Top()}}) {
    const Vec2 place = map.Apply(corner);
    low = {std::min(low.x, place.x), std::min(low.y, place.y)};
    high = {std::max(high.x, place.x), std::max(high.y, place.y)};
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

// How much of the first lies in the second.
float PartWithin(const Rect& rect, const Rect& room) {
  const float width = std::min(rect.Right(), room.Right()) - std::max(rect.x, room.x);
  const float height = std::min(rect.Top(), room.Top()) - std::max(rect.y, room.y);
  const float whole = rect.width * rect.height;
  return width <= 0 || height <= 0 || whole <= 0 ? 0 : width * height / whole;
}

// Where in a sprite's cut, from 0 to `pixels`, a point of a stretched box shows.
float PixelAt(float at, float size, float low, float high, float pixels, float unit) {
  if (at < low * unit) return at / unit;
  if (at > size - high * unit) return pixels - (size - at) / unit;
  const float middle = size - (low + high) * unit;
  return middle <= 0 ? low : low + (at - low * unit) / middle * (pixels - low - high);
}

float AlphaOf(const platform::SpritePtr& sprite, const Rect& box, Vec2 point, bool simple) {
  const float over = sprite->Overhang(), unit = 100 / sprite->PixelsPerUnit();
  const Vec2 at{point.x - box.x + over, point.y - box.y + over};
  const Vec2 size{box.width + 2 * over, box.height + 2 * over};
  const platform::Cut& cut = sprite->Pixels();
  const platform::Border edges = simple ? platform::Border{} : sprite->Edges();
  const float x = PixelAt(at.x, size.x, edges.left, edges.right, static_cast<float>(cut.width), unit);
  const float y = PixelAt(at.y, size.y, edges.bottom, edges.top, static_cast<float>(cut.height), unit);
  return sprite->Texture()->At(cut.x + static_cast<int>(x), cut.y + cut.height - 1 - static_cast<int>(y)).a;
}

// Whether nothing of what lies below it can be seen there.
bool Hides(const Drawn& item, Vec2 place) {
  if (item.component->role != platform::Role::Graphic || !item.clip.Contains(place)) return false;
  const ui::Graphic& graphic = static_cast<const ui::Graphic&>(*item.component);
  const float alpha = item.alpha * graphic.color.a * graphic.Tint().a;
  const Rect box = graphic.object.LocalRect();
  const Vec2 point = item.map.Inverse().Apply(place);
  if (alpha < kOpaque || item.map.Determinant() == 0 || !box.Contains(point)) return false;
  if (const auto* picture = dynamic_cast<const ui::RawImage*>(&graphic)) return picture->texture != nullptr;
  const auto* image = dynamic_cast<const ui::Image*>(&graphic);
  if (!image || image->fillAmount < 1 || image->keepsAspect) return false;
  if (image->Shown()) return alpha * AlphaOf(image->Shown(), box, point, image->simple) >= kOpaque;
  if (image->IsRoomLeft()) return image->Get<ui::Button>() != nullptr;  // its plain look
  return image->color != Color();                                       // a box
}

class Look {
 public:
  Look(const ViewBase& view, const platform::PicturePtr& drawn)
      : view(view), items(ui::EverythingDrawn()), drawn(drawn) {}

  std::vector<std::string> Faults() {
    for (std::size_t i = 0; i < items.size(); ++i) {
      const Drawn& item = items[i];
      if (!item.component->object.IsBelow(view.object) || item.alpha < kSeen) continue;
      if (const auto* image = dynamic_cast<const ui::Image*>(item.component)) LookAt(*image);
      if (const auto* text = dynamic_cast<const ui::Text*>(item.component)) Read(*text, i);
    }
    Compare();
    const auto each = [this]<class T>(void (Look::*look)(T&)) {
      for (const Ref<T>& part : view.object.AllBelow<T>(false)) (this->*look)(*part);
    };
    each(&Look::Press);
    each(&Look::Touch);
    each(&Look::Turn);
    each(&Look::TurnRows);
    each(&Look::Pull);
    return std::move(faults);
  }

 private:
  std::string NameOf(const Object& object) const {
    std::string name = object.name;
    for (const Object* at = object.Parent(); at && at != &view.object; at = at->Parent()) {
      name = at->name + "." + name;
    }
    return name;
  }

  void Report(const Object& object, const std::string& fault) {
    const std::string name = NameOf(object);
    const bool isMeant = std::ranges::any_of(kMeant, [&](const Meant& meant) {
      return name.find(meant.name) != name.npos && fault.find(meant.fault) != fault.npos;
    });
    const std::string line = view.object.name + " " + name + ": " + fault;
    if (!isMeant && std::ranges::find(faults, line) == faults.end()) faults.push_back(line);
  }

  // --- pictures
  void LookAt(const ui::Image& image) {
    if (image.color.a < kSeen) return;
    if (image.Shown() == platform::look::Get(platform::look::Part::Missing)) {
      Report(image.object, "its picture could not be loaded");
    } else if (IsBare(image) || (!image.Shown() && image.PlainSize() != Vec2())) {
      Report(image.object, "shows nothing but the name of its field");
    } else if (!image.Shown() && !image.IsRoomLeft() && image.color == Color() && !image.TakesTouches()) {
      Report(image.object, "has no picture");
    }
  }

  // A control with neither a picture nor words.
  static bool IsBare(const ui::Image& image) {
    if (image.Shown() || !image.IsRoomLeft() || image.Get<ui::Text>()) return false;
    const Ref<ui::Button> button = image.Get<ui::Button>();
    const Ref<ui::Toggle> toggle = image.Get<ui::Toggle>();
    const std::size_t parts = image.object.ChildCount();
    return (button && button->text.empty() && !button->sign && parts == 0) ||
           (toggle && toggle->text.empty() && parts == (toggle->check ? 1u : 0u));
  }

  // --- words
  static Rect Letters(const ui::Text& text) {
    const Rect box = text.object.LocalRect();
    platform::TextLayout layout;
    layout.Set(text.text, text.style, {box.width, box.height});
    const Vec2 size = layout.Size();
    const int place = static_cast<int>(text.style.align);
    return {box.x + (box.width - size.x) * static_cast<float>(place % 3) / 2,
            box.y + (box.height - size.y) * static_cast<float>(2 - place / 3) / 2, size.x, size.y};
  }

  void Read(const ui::Text& text, std::size_t index) {
    const Drawn& item = items[index];
    if (text.text.find_first_not_of(" \n") == std::string::npos || text.color.a * item.alpha < kSeen) return;
    const Rect letters = Letters(text), box = text.object.LocalRect();
    const float within = PartWithin(Bounds(item.map, letters), item.clip);
    if (within <= 0 || IsBehindWindow(index)) return;
    if (within < 0.95f) Report(text.object, "is cut off: " + text.text);
    if (text.text.find(" → ") != std::string::npos) {
      static const std::regex kStep("([0-9.]*[0-9])[^0-9]* → [^0-9]*([0-9.]*[0-9])");
      std::smatch step;
      if (std::regex_search(text.text, step, kStep) && std::stod(step[1]) >= std::stod(step[2]))
        Report(text.object, "does not grow: " + text.text);
    }
    const float size = text.style.size;
    if (!text.plate && (letters.width > box.width + size / 4 || letters.height > box.height + size / 2)) {
      Report(text.object, "is larger than its box: " + text.text);
    }
    const bool isWhole = LookForCover(text.object, index, letters, text.text) && !IsUnderHint(index);
    for (const Color color : isWhole ? ColorsOf(text) : std::vector<Color>())
      LookAtGround(text.object, item, letters, size, color * text.Tint(), text.text);
    const Rect place = Bounds(item.map, letters);
    for (const auto& [other, there] : written) {
      if (std::max(PartWithin(place, there), PartWithin(there, place)) > kOverlap)
        Report(other->object, NameOf(text.object) + " is written over it: " + other->text);
    }
    written.emplace_back(&text, place);
  }

  // Words on a plate lie over it.
  bool IsUnderHint(std::size_t index) const {
    const Rect place =
        Bounds(items[index].map, Letters(static_cast<const ui::Text&>(*items[index].component)));
    return std::any_of(
        items.begin() + static_cast<std::ptrdiff_t>(index) + 1, items.end(), [&](const Drawn& above) {
          const auto* hint = dynamic_cast<const ui::Text*>(above.component);
          if (!hint || !hint->plate || hint->text.empty()) return false;
          const Rect words = Letters(*hint);
          const Vec2 edge = hint->platePadding;
          return PartWithin(place, Bounds(above.map, {words.x - edge.x, words.y - edge.y,
                                                      words.width + 2 * edge.x, words.height + 2 * edge.y})) >
                 0;
        });
  }

  // Its own, and those of its marks.
  static std::vector<Color> ColorsOf(const ui::Text& text) {
    constexpr std::string_view kMark = "<color=";
    if (!text.style.markup) return {text.color};
    std::vector<Color> colors;
    if (!text.text.starts_with(kMark)) colors.push_back(text.color);
    for (std::size_t at = text.text.find(kMark); at != std::string::npos;
         at = text.text.find(kMark, at + 1)) {
      const std::size_t begin = at + kMark.size();
      if (const auto color = platform::ParseColor(text.text.substr(begin, text.text.find('>', at) - begin)))
        colors.push_back(color->WithAlpha(color->a * text.color.a));
    }
    return colors;
  }

  float PixelsPerUnit() const { return static_cast<float>(drawn->Width()) / platform::kLayoutWidth; }
  std::pair<int, int> PixelAt(Vec2 place) const {
    const Vec2 pixel =
        Vec2{place.x + platform::kLayoutWidth / 2, platform::kLayoutHeight / 2 - place.y} * PixelsPerUnit();
    return {std::clamp(static_cast<int>(pixel.x), 0, drawn->Width()),
            std::clamp(static_cast<int>(pixel.y), 0, drawn->Height())};
  }

  // Around each letter something has to be much lighter or darker: the ground, or an outline.
  void LookAtGround(const Object& object, const Drawn& item, const Rect& letters, float size, Color color,
                    const std::string& words) {
    // It may be fading, or a lesson leaves all in the dark but what it points at.
    if (!drawn || item.alpha < kOpaque || WhereTheGuidePoints()) return;
    const Rect place = Bounds(item.map, letters);
    const auto [left, bottom] = PixelAt(Vec2{place.x, place.y});
    const auto [right, top] = PixelAt(Vec2{place.Right(), place.Top()});
    const int letter = std::max(static_cast<int>(size * item.map.a * PixelsPerUnit()), 1);
    const float enough = kGround * std::min(1.0f, platform::look::kTextSize / size);  // edges are thin
    int faint = 0, all = 0;
    for (int x = left; x < right; x += letter, ++all) {
      int apart = 0, pixels = 0;
      for (int y = top; y < bottom; ++y) {
        const std::uint32_t* row = drawn->Texels() + static_cast<std::ptrdiff_t>(y) * drawn->Width();
        for (int at = x; at < std::min(x + letter, right); ++at, ++pixels) apart += AreApart(color, row[at]);
      }
      if (static_cast<float>(apart) < enough * static_cast<float>(pixels)) ++faint;
    }
    if (faint > all / 4) Report(object, "can hardly be read: " + words);
  }

  // Whether a colour on that ground has the contrast that reading needs.
  static bool AreApart(Color color, std::uint32_t ground) {
    static const std::array<float, 256> kLight = [] {
      std::array<float, 256> light{};
      for (int i = 0; i < 256; ++i) light[i] = std::pow(static_cast<float>(i) / 255, 2.2f);
      return light;
    }();
    constexpr std::array<float, 3> kWeights{0.2126f, 0.7152f, 0.0722f};
    const std::array<float, 3> own{color.r, color.g, color.b};
    float above = 0.05f, below = 0.05f;
    for (int i = 0; i < 3; ++i) {
      const float part = static_cast<float>(ground >> 8 * i & 0xff);
      const float mixed = own[i] * 255 * color.a + part * (1 - color.a);
      above += kWeights[i] * kLight[std::clamp(static_cast<int>(mixed), 0, 255)];
      below += kWeights[i] * kLight[static_cast<int>(part)];
    }
    return std::max(above, below) >= kContrast * std::min(above, below);
  }

  // Nothing opaque hides more than a letter or two. False when it hides anything at all.
  bool LookForCover(const Object& object, std::size_t index, const Rect& letters, const std::string& words) {
    constexpr int kColumns = 24, kRows = 3;
    const Drawn& item = items[index];
    int hidden = 0;
    const Object* cover = nullptr;
    for (int i = 0; i < kColumns * kRows; ++i) {
      const Vec2 part{(static_cast<float>(i % kColumns) + 0.5f) / kColumns,
                      0.3f + 0.2f * static_cast<float>(i / kColumns)};
      const Vec2 place =
          item.map.Apply(Vec2{letters.x, letters.y} + Vec2{letters.width, letters.height} * part);
      const auto above = std::find_if(
          items.begin() + static_cast<std::ptrdiff_t>(index) + 1, items.end(), [&](const Drawn& other) {
            return !other.component->object.IsBelow(object) && Hides(other, place);
          });
      if (above == items.end() || !item.clip.Contains(place)) continue;
      cover = &above->component->object;
      ++hidden;
    }
    if (hidden > kColumns * kRows / 12) Report(object, NameOf(*cover) + " covers it: " + words);
    return hidden == 0;
  }

  // Something that takes all touches lies between it and the player.
  bool IsBehindWindow(std::size_t index) const {
    for (std::size_t above = index + 1; above < items.size(); ++above) {
      const Drawn& item = items[above];
      if (item.component->role != platform::Role::Graphic || !item.touchable) continue;
      if (items[index].component->object.IsBelow(item.component->object)) continue;
      const Rect rect = Bounds(item.map, item.component->object.LocalRect());
      if (rect.width * rect.height < 0.8f * platform::kPictureSize.x * platform::kPictureSize.y) continue;
      if (static_cast<const ui::Graphic*>(item.component)->TakesTouches()) return true;
    }
    return false;
  }

  // --- now and later
  struct Told {
    const Object* object = nullptr;
    std::string words, pictures;

    // The first number, and how it changes: "120(-20)".
    std::optional<std::pair<i64, i64>> Number() const {
      static const std::regex kMarks("<[^>]*>"), kNumber("([0-9]+)[^(]*(?:[(]([+-][0-9]+)[)])?");
      std::smatch found;
      const std::string plain = std::regex_replace(words, kMarks, "");
      if (!std::regex_search(plain, found, kNumber)) return std::nullopt;
      return std::pair{std::stoll(found[1]), found[2].matched ? std::stoll(found[2]) : 0};
    }
  };

  // Fields say in their names which is which: "beforeMagicText", "afterMagicText".
  void Compare() {
    const auto isOneOfTwo = [](std::string_view name) {
      const std::size_t when = name.starts_with("before") ? 6 : name.starts_with("after") ? 5 : name.size();
      return when < name.size() && name[when] >= 'A' && name[when] <= 'Z';
    };
    std::map<std::string, Told> told;
    for (const Drawn& item : items) {
      const Object& object = item.component->object;
      if (!object.IsBelow(view.object) || item.alpha < kSeen) continue;
      for (const Object* at = &object; at != &view.object; at = at->Parent()) {
        if (!isOneOfTwo(at->name)) continue;
        Told& all = told[NameOf(*at)];
        all.object = at;
        if (const auto* text = dynamic_cast<const ui::Text*>(item.component)) all.words += text->text;
        const auto* image = dynamic_cast<const ui::Image*>(item.component);
        if (image && image->Shown()) {
          const platform::Cut& cut = image->Shown()->Pixels();
          all.pictures += platform::Format("{0}:{1}:{2} ", image->Shown()->Texture()->Id(), cut.x, cut.y);
        }
      }
    }
    for (const auto& [name, now] : told) {
      const std::size_t place = name.rfind("before");
      if (place == name.npos) continue;
      const auto other = told.find(std::string(name).replace(place, 6, "after"));
      if (other == told.end()) continue;
      const Told& later = other->second;
      if (!now.pictures.empty() && now.pictures == later.pictures && now.words == later.words)
        Report(*later.object, "shows what was there before");
      const auto from = now.Number(), to = later.Number();
      if (from && to && (from->second || to->second) && from->first + from->second != to->first - to->second)
        Report(*later.object, "does not follow from " + now.words + ": " + later.words);
    }
  }

  // --- controls
  void Press(ui::Selectable& control) {
    const Object& object = control.object;
    const bool isGauge =
        dynamic_cast<const ui::Slider*>(&control) && control.image && control.image->takesTouches == false;
    const auto own =
        std::ranges::find(items, &object, [](const Drawn& item) { return &item.component->object; });
    if (!control.Reacts() || isGauge || own == items.end() || own->alpha < kSeen || !own->touchable) return;
    const Rect box = object.LocalRect();
    const std::ptrdiff_t index = own - items.begin();
    if (!own->clip.Contains(own->map.Apply(box.Center())) || IsBehindWindow(index)) return;
    const Object* met = Met(own->map.Apply(box.Center()));
    const bool hasPicture = control.image && control.image->Shown() && control.image->color.a >= kSeen;
    if (hasPicture && !control.Pictures().highlighted && control.Colors().highlighted.a < kSeen) {
      Report(object, "vanishes under the mouse");
    }
    if (!met) {
      Report(object, "takes no touches");
    } else if (!met->IsBelow(object)) {
      Report(object, NameOf(*met) + " lies over its middle");
    } else if (const auto* button = dynamic_cast<const ui::Button*>(&control);
               button && !button->text.empty()) {
      // Its words shrink to fit, down to what can be read.
      constexpr float kSmallest = 14;
      const float width = platform::PreferredWidth(button->text, {.size = kSmallest, .wrap = false});
      const Vec2 middle = box.Center();
      if (width > box.width) Report(object, "has no room for its words: " + button->text);
      LookForCover(object, index, {middle.x - width / 2, middle.y - kSmallest / 2, width, kSmallest},
                   button->text);
    }
  }

  // What a finger touches there.
  const Object* Met(Vec2 place) const {
    const auto met =
        std::find_if(items.rbegin(), items.rend(), [&](const Drawn& item) { return item.Catches(place); });
    return met == items.rend() ? nullptr : &met->component->object;
  }

  // Wherever a finger begins in the area, nothing else may take the drag.
  void Touch(FlickHandler& flicks) {
    constexpr int kSide = 5;
    const Object& area = flicks.object;
    if (!flicks.IsHeard()) Report(area, "waits for flicks, and nobody hears them");
    const auto lowest =
        std::ranges::find_if(items, [&](const Drawn& item) { return item.component->object.IsBelow(area); });
    const bool isEmpty = lowest == items.end() && area.ChildCount() > 0;
    if (isEmpty || (lowest != items.end() && IsBehindWindow(lowest - items.begin()))) return;
    const Rect rect = area.LocalRect();
    const Vec2 edge = platform::kPictureSize * 0.5f;
    if (PartWithin(Bounds(area.WorldMap(), rect), {-edge.x, -edge.y, 2 * edge.x, 2 * edge.y}) < 0.5f) return;
    int heard = 0;
    for (int i = 0; i < kSide * kSide; ++i) {
      const Vec2 part{(static_cast<float>(i % kSide) + 0.5f) / kSide,
                      (static_cast<float>(i / kSide) + 0.5f) / kSide};
      const Object* at =
          Met(area.WorldMap().Apply(Vec2{rect.x, rect.y} + Vec2{rect.width, rect.height} * part));
      if (at && at->IsBelow(ModalService::Instance()->object)) return;  // the guide leaves one thing free
      while (at && !at->Get<ui::DragHandler>()) at = at->Parent();
      if (at == &area) ++heard;
    }
    if (heard < kSide * kSide / 2) Report(area, "waits for flicks, and a finger hardly reaches it");
  }

  static void Flick(FlickHandler& flicks, float way) {
    ui::PointerEvent finger;
    finger.position = platform::kPictureSize * 0.5f;
    flicks.OnBeginDrag(finger);
    finger.position.x += way;
    flicks.OnEndDrag(finger);
  }

  // --- lists
  // Once around, which ends where it began.
  void Turn(GridPager& pager) {
    const Ref<ui::Grid>& grid = pager.Content();
    const auto items = [&] {
      grid->ArrangeNow();
      return grid->object.ChildrenInPlace();
    };
    const Object& window = pager.ScrollRect()->object;
    const int pages = pager.GetMaxPageNum();
    const Ref<ui::Button>& next = pager.RightButton();
    if (pages > 1 && !(next && next->object.IsShown() && next->image->IsEnabled())) {
      Report(window, "has a second page, and no button leads there");
    }
    SeeAll(window, pages, items, [&] {
      if (next) next->pressed();
    });
    if (pages < 2 || !pager.FlickEnable || !IsPhone()) return;
    const int page = pager.GetPageNum();
    Ref<FlickHandler> flicks = pager.Get<FlickHandler>();
    if (!flicks) flicks = window.Get<FlickHandler>();
    if (flicks) Flick(*flicks, -kFlick);
    if (pager.GetPageNum() == page) return Report(window, "no flick turns its pages");
    Flick(*flicks, kFlick);
  }

  void TurnRows(ScrollScenarioPager& pager) {
    const Ref<ui::Column> rows = pager.Content();
    const auto items = [&] {
      rows->ArrangeNow();
      std::vector<Object*> all;
      for (const Object* row : rows->object.ChildrenInPlace())
        std::ranges::copy(row->ChildrenInPlace(), std::back_inserter(all));
      return all;
    };
    SeeAll(*rows->object.Parent(), pager.PageMax(), items, [&] { pager.Turn(1); });
  }

  template <class Items, class Next>
  void SeeAll(const Object& window, int pages, Items items, Next next) {
    std::map<const Object*, bool> seen;  // whole
    for (; pages > 0; --pages) {
      const std::vector<Object*> now = items();
      const Rect room = Bounds(window.WorldMap(), window.LocalRect());
      for (const Object* item : now) {
        if (!item->IsActive()) continue;
        const Rect rect = Bounds(item->WorldMap(), item->LocalRect());
        const float part = PartWithin(rect, room);
        seen[item] |= part > kWhole;
        if (part < kWhole && part * rect.height > kEdge) Report(window, "half a row shows below a page");
      }
      next();
    }
    const auto lost = std::ranges::count(seen, false, [](const auto& item) { return item.second; });
    if (lost > 0) Report(window, platform::Format("{0} of {1} items are on no page", lost, seen.size()));
  }

  // What is pulled about shows all that stands in it, and pages side by side each in its turn.
  void Pull(ui::ScrollRect& list) {
    const auto* pages = dynamic_cast<const PagedScrollRect*>(&list);
    if (!list.content || (!pages && !list.horizontal && !list.vertical)) return;
    const Object& content = *list.content;
    const Rect view = Bounds(list.object.WorldMap(), list.object.LocalRect());
    const Rect whole = Bounds(content.WorldMap(), content.LocalRect());
    Rect room = view;
    if (pages || list.horizontal) room.x = whole.x, room.width = std::max(whole.width, view.width);
    if (!pages && list.vertical)
      room.height = std::max(whole.height, view.height), room.y = whole.Top() - room.height;
    int lost = 0;
    const std::vector<Object*> items = content.ChildrenInPlace();
    for (const Object* item : items) {
      if (item->IsActive() && PartWithin(Bounds(item->WorldMap(), item->LocalRect()), room) < kWhole) ++lost;
    }
    if (lost > 0)
      Report(list.object, platform::Format("{0} of {1} items are out of reach", lost, items.size()));
  }

  const ViewBase& view;
  const std::vector<Drawn> items;
  const platform::PicturePtr drawn;
  std::vector<std::pair<const ui::Text*, Rect>> written;  // what has been read, and where it stands
  std::vector<std::string> faults;
};

}  // namespace

std::vector<std::string> FaultsInSight(const platform::PicturePtr& drawn) {
  std::vector<Ref<ViewBase>> views = ViewService::GetViews<ViewBase>();
  std::erase_if(views,
                [](const Ref<ViewBase>& view) { return view->object.Parent() || !view->object.IsShown(); });
  if (views.empty() || ViewService::Instance()->IsOpening()) return {};
  return Look(*views.back(), drawn).Faults();
}

}  // namespace Korvath::Development
