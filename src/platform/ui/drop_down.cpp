#include "platform/ui/drop_down.h"

#include "platform/ui/scroll_rect.h"

namespace ui {

namespace look = platform::look;
using platform::Object;
using platform::Rect;
using platform::Ref;
using platform::Vec2;

namespace {

constexpr Vec2 kPlainSize{180, 44};
constexpr float kMargin = 12, kArrowRoom = 32, kRowHeight = 40, kBorder = 4;
constexpr int kListOrder = 20000;  // above every screen and popup

// Lies under the open list, over all else: a press beside the list closes it.
class Beside : public platform::Component, public PointerDownHandler, public PointerClickHandler {
 public:
  void OnPointerDown(PointerEvent&) override { object.Destroy(); }
  void OnPointerClick(PointerEvent&) override {}
};

class Option : public Selectable {
 public:
  std::string text;
  bool isChosen = false;
  platform::Callback<void()> choose;

  void OnPointerClick(PointerEvent&) override { choose(); }

 protected:
  void DrawFace(platform::Painter& painter, const Rect& rect, bool) override {
    if (State() != WidgetState::Normal) painter.Fill(rect, look::kAccent);
    if (isChosen) painter.Fill({rect.x, rect.y, 4, rect.height}, look::kText);
    DrawWords(painter, {rect.x + kMargin, rect.y, rect.width - 2 * kMargin, rect.height}, text, look::kText,
              platform::TextAlign::MiddleLeft);
  }
};

Object& Make(const char* name, Object* parent, Vec2 size) {
  Object& object = Object::Make(name, parent);
  object.SetSize(size);
  return object;
}

}  // namespace

void DropDown::SetOptions(std::vector<std::string> options) {
  Close();
  options_ = std::move(options);
  value_ = std::clamp(value_, 0, std::max(0, static_cast<int>(options_.size()) - 1));
}

void DropDown::SetValue(int index) {
  if (options_.empty()) return;
  index = std::clamp(index, 0, static_cast<int>(options_.size()) - 1);
  if (index == value_) return;
  value_ = index;
  changed(index);
}

std::string DropDown::Text() const {
  return options_.empty() ? std::string() : options_[value_];
}

void DropDown::OnPointerClick(PointerEvent&) {
  if (Reacts()) Open();
}

void DropDown::Open() {
  if (IsOpen() || options_.empty()) return;
  Object& cover = Make("dropDownList", nullptr, platform::kPictureSize);
  list_ = &cover;
  cover.Add<Canvas>().sortOrder = kListOrder;
  cover.Add<Image>().LeaveRoom();
  cover.Add<Beside>();

  // Below the widget, or above it where there is more room.
  const Rect own = object.LocalRect();
  const platform::Affine map = object.WorldMap();
  const Vec2 low = map.Apply({own.x, own.y}), high = map.Apply({own.Right(), own.Top()});
  const float below = low.y + platform::kPictureSize.y / 2, above = platform::kPictureSize.y / 2 - high.y;
  const float wanted = kRowHeight * static_cast<float>(options_.size()) + 2 * kBorder;
  const bool opensDown = below >= std::min(wanted, above);
  const Vec2 size{std::max(high.x - low.x, kPlainSize.x),
                  std::min(wanted, std::max(kRowHeight, opensDown ? below : above))};
  Object& panel = Make("panel", &cover, size);
  panel.SetPosition({low.x + size.x / 2, opensDown ? low.y - size.y / 2 : high.y + size.y / 2});
  panel.Add<Image>().sprite = look::Get(look::Part::Panel);

  Object& view = Make("view", &panel, size - Vec2{2 * kBorder, 2 * kBorder});
  ScrollRect& scroll = view.Add<ScrollRect>();
  scroll.horizontal = false;
  const float width = view.Size().x;
  scroll.content->SetSize({width, wanted - 2 * kBorder});
  for (int i = 0; i < static_cast<int>(options_.size()); ++i) {
    Object& row = Make("option", scroll.content.Get(), {width, kRowHeight});
    row.SetAnchors({0, 1}, {0, 1});
    row.SetPosition({width / 2, -kRowHeight * (static_cast<float>(i) + 0.5f)});
    Option& option = row.Add<Option>();
    option.text = options_[i];
    option.isChosen = i == value_;
    option.choose = {this, [this, i] {
                       Close();
                       SetValue(i);
                     }};
  }
  const float spare = scroll.content->Size().y - view.Size().y;
  const float middle = kRowHeight * (static_cast<float>(value_) + 0.5f) - view.Size().y / 2;
  if (spare > 0) scroll.SetNormalizedPosition({0, 1 - std::clamp(middle / spare, 0.0f, 1.0f)});
}

void DropDown::Close() {
  if (list_) list_->Destroy();
}

void DropDown::OnHidden() {
  Selectable::OnHidden();
  Close();
}

Vec2 DropDown::PlainSize() const {
  return IsPlain() ? kPlainSize : Vec2{};
}

void DropDown::OnCopied(const Component& from) {
  const DropDown& other = static_cast<const DropDown&>(from);
  Selectable::OnCopied(from);
  options_ = other.options_;
  value_ = other.value_;
}

void DropDown::DrawFace(platform::Painter& painter, const Rect& rect, bool isPlain) {
  const platform::Color color = State() == WidgetState::Disabled ? look::kFaintText : look::kText;
  if (isPlain) {
    DrawPart(painter, look::Part::Panel, rect);
    const platform::SpritePtr arrow = look::Get(look::Part::DropDownArrow);
    const Vec2 size = arrow->NativeSize();
    DrawPart(painter, look::Part::DropDownArrow,
             {rect.Right() - (kArrowRoom + size.x) / 2, rect.Center().y - size.y / 2, size.x, size.y}, color);
  }
  DrawWords(painter, {rect.x + kMargin, rect.y, rect.width - kMargin - kArrowRoom, rect.height}, Text(),
            color, platform::TextAlign::MiddleLeft);
}

}  // namespace ui
