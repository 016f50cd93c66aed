/*
 * Keeps the visible state of a widget that can be pressed and turns it into a picture or a tint.
 * Pointer handlers set flags, CurrentState derives the state from them and from the groups above,
 * and Refresh calls ShowState only when the state or the choice has changed. Face is the graphic
 * that draws: it sets the tint and calls DrawFace, whose overrides can use DrawPart and DrawWords.
 * A class that overrides ShowState has to call this one, as it records the choice that Refresh
 * compares.
 */
#include "platform/ui/selectable.h"

#include "platform/ui/canvas.h"

namespace ui {

using platform::Object;
using platform::SpritePtr;

namespace {

constexpr float kSmallest = 14;  // letters that can be read
constexpr float kLit = 1.2f;     // under the mouse, where no picture shows it

}  // namespace

void Face::Draw(platform::Painter& painter, const platform::Rect& rect) {
  if (!widget_ || painter.IsHidden()) return;
  const bool isPlain = widget_->IsPlain();
  if (const platform::Ref<Image>& image = widget_->image; image && &image->object == &object) {
    // The plain look has a part for each state.
    const platform::Color tint = isPlain ? widget_->colors_.normal : image->Tint();
    // Only the alpha of the image's colour goes in here, as DrawPart adds its hue to the parts
    // alone and words keep theirs. Alphas of 0.5 and 0.8 draw the whole face at 0.4.
    painter.Multiply(tint.WithAlpha(tint.a * image->color.a));
  }
  widget_->DrawFace(painter, rect, isPlain);
}

Selectable::Selectable() {
  // A picture of the shared look brings its states.
  constexpr std::string_view kLook = "look/";
  const platform::LayoutNode* picture = platform::detail::FieldValue("picture");
  const std::string_view name = picture ? std::string_view(picture->text) : std::string_view();
  const auto state = [&](const char* suffix) {
    return name.starts_with(kLook) ? platform::look::InState(name.substr(kLook.size()), suffix) : nullptr;
  };
  pictures_ = {scene("highlighted", state("_hover")), scene("pressed", state("_pressed")),
               scene("disabled", state("_asleep")), scene("chosenPicture", state("_chosen"))};
  colors_.normal = scene("normalColor", colors_.normal);
  // Brighter than normal, in place of the 0.92 that StateColors holds by itself.
  colors_.highlighted = scene("highlightedColor", platform::Color{kLit, kLit, kLit, 1});
  colors_.pressed = scene("pressedColor", colors_.pressed);
  colors_.disabled = scene("disabledColor", colors_.disabled);
  colors_.fadeSeconds = scene("fadeSeconds", colors_.fadeSeconds);
  if (image) image->LeaveRoom();
  const platform::Ref<Face> face = scene.Neighbour();
  face->widget_ = this;
}

void Selectable::SetInteractable(bool interactable) {
  interactable_ = interactable;
  Refresh();
}

bool Selectable::Reacts() const {
  // Asked afresh, since state_ may be out of date when a group has just been switched.
  return IsEnabled() && CurrentState() != WidgetState::Disabled;
}

void Selectable::SetPictures(StatePictures pictures) {
  pictures_ = std::move(pictures);
  ShowState(state_, true);
}

void Selectable::SetColors(const StateColors& colors) {
  colors_ = colors;
  ShowState(state_, true);
}

void Selectable::OnPointerEnter(PointerEvent& event) {
  over_ = true;
  hovers_ = !event.touch;
  Refresh();
}

void Selectable::OnPointerExit(PointerEvent&) {
  over_ = false;
  Refresh();
}

void Selectable::OnPointerDown(PointerEvent&) {
  pressed_ = true;
  Refresh();
}

void Selectable::OnPointerUp(PointerEvent&) {
  pressed_ = false;
  Refresh();
}

void Selectable::OnCreated() {
  state_ = CurrentState();
  ShowState(state_, true);
}

void Selectable::OnUpdate() {
  Refresh();  // a group above may have changed its mind
}

// Comes back at rest. Only its own look: what a derived class makes of states is for those that are seen.
void Selectable::OnHidden() {
  // What hovers_ holds does not matter while over_ is false, and entering sets it anew.
  over_ = pressed_ = false;
  state_ = CurrentState();
  Selectable::ShowState(state_, true);
}

void Selectable::OnCopied(const Component& from) {
  const Selectable& other = static_cast<const Selectable&>(from);
  interactable_ = other.interactable_;
  pictures_ = other.pictures_;
  colors_ = other.colors_;
  fontSize_ = other.fontSize_;
  wordsColor_ = other.wordsColor_;
  asleepColor_ = other.asleepColor_;
  // The pointer flags are not copied, and the groups above may differ, so the state is worked out
  // here.
  state_ = CurrentState();
  ShowState(state_, true);
}

void Selectable::ShowState(WidgetState state, bool atOnce) {
  // Has to come before the return: without an image, Refresh would otherwise see the same change
  // of choice again in every update.
  chosen_ = IsTheChosenOne();
  if (!image) return;
  SpritePtr picture;
  platform::Color tint = colors_.normal;
  const auto show = [&](const SpritePtr& wanted, platform::Color color) {
    picture = wanted;
    // Where there is a picture the tint stays normal, so the state is not shown twice.
    if (!wanted) tint = color;
  };
  // Wins even over Disabled, and keeps the normal tint.
  if (chosen_ && pictures_.chosen) {
    picture = pictures_.chosen;
  } else if (state == WidgetState::Highlighted) {
    show(pictures_.highlighted, colors_.highlighted);
  } else if (state == WidgetState::Pressed) {
    show(pictures_.pressed, colors_.pressed);
  } else if (state == WidgetState::Disabled) {
    show(pictures_.disabled, colors_.disabled);
  }
  image->stateSprite = picture;
  image->CrossFade(tint, atOnce ? 0 : colors_.fadeSeconds);
}

void Selectable::DrawPart(platform::Painter& painter, platform::look::Part part, const platform::Rect& rect,
                          platform::Color color) const {
  // Its alpha fades everything here already.
  if (image) color = color * image->color.WithAlpha(1);
  const auto draw = [&] {
    painter.Image(platform::look::Get(part), rect, color, image ? image->material.get() : nullptr);
  };
  draw();
  // Buttons have a picture of their own for it.
  const bool isButton = part >= platform::look::Part::Button && part <= platform::look::Part::ButtonChosen;
  if (state_ != WidgetState::Highlighted || isButton) return;
  constexpr float kMore = 0.4f;  // the parts are dark
  const platform::Painter::Scope scope(painter);
  painter.SetBlend(platform::Blend::Add);
  // The same part is added once more at 0.4, so an opaque channel of 0.3 comes to 0.42.
  painter.Multiply({kMore, kMore, kMore, 1});
  draw();
}

void Selectable::DrawWords(platform::Painter& painter, const platform::Rect& rect, const std::string& words,
                           platform::Color color, platform::TextAlign align, bool bold) {
  const platform::TextStyle style{.size = WordsSize(),
                                  .align = align,
                                  .bold = bold,
                                  .wrap = false,
                                  .bestFit = true,
                                  .minSize = kSmallest};
  words_.Set(words, style, {rect.width, rect.height});
  words_.Draw(painter, {rect.x, rect.y}, color);
}

float Selectable::WordsSize() const {
  if (fontSize_ > 0) return fontSize_;
  const float height = object.Size().y;
  // A height of 40 gives 18; a fontSize above 0 has been taken before this.
  return height >= 56 ? 22 : height >= 44 ? platform::look::kTextSize : height >= 36 ? 18 : 16;
}

platform::Color Selectable::WordsColor() const {
  if (IsTheChosenOne()) return platform::look::kChosenText;
  return state_ == WidgetState::Disabled ? asleepColor_ : wordsColor_;
}

WidgetState Selectable::CurrentState() const {
  if (!interactable_) return WidgetState::Disabled;
  // Begins at the widget's own object and goes to the top; a single enabled group that forbids is
  // enough, and one further down cannot lift that. The cast relies on the role belonging to
  // CanvasGroup alone.
  for (const Object* at = &object; at; at = at->Parent()) {
    for (const Component* component : at->Components()) {
      if (component->role == platform::Role::CanvasGroup && component->IsEnabled() &&
          !static_cast<const CanvasGroup*>(component)->interactable) {
        return WidgetState::Disabled;
      }
    }
  }
  // Sliding off while pressed falls back to Highlighted, and sliding on again gives Pressed.
  if (pressed_ && over_) return WidgetState::Pressed;
  // A finger that is lifted does not leave, so only the mouse highlights what it does not press.
  return pressed_ || (over_ && hovers_) ? WidgetState::Highlighted : WidgetState::Normal;
}

void Selectable::Refresh() {
  const WidgetState now = CurrentState();
  if (now == state_ && chosen_ == IsTheChosenOne()) return;
  state_ = now;
  // What is not shown changes at once, so no fade is left to be seen when it appears.
  ShowState(now, !object.IsShown());
}

}  // namespace ui
