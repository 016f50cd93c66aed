#pragma once
#include "platform/drawing/look.h"
#include "platform/objects/callback.h"
#include "platform/ui/image.h"
#include "platform/ui/pointer.h"

namespace ui {

enum class WidgetState : std::uint8_t { Normal, Highlighted, Pressed, Disabled };

// Pictures that take the place of the widget's own one. Where one is missing, the colours show the state. The
// chosen one of several shows that whatever happens to it.
struct StatePictures {
  platform::SpritePtr highlighted, pressed, disabled, chosen;
};

struct StateColors {
  platform::Color normal{1, 1, 1, 1};
  platform::Color highlighted{0.92f, 0.92f, 0.92f, 1};
  platform::Color pressed{0.78f, 0.78f, 0.78f, 1};
  platform::Color disabled{0.78f, 0.78f, 0.78f, 0.5f};
  float fadeSeconds = 0.1f;
};

class Selectable;

// Draws what a widget shows without a picture of its own, and the texts on it.
class Face final : public Graphic {
 public:
  Face() { takesTouches = false; }
  void Draw(platform::Painter& painter, const platform::Rect& rect) override;

 private:
  friend class Selectable;
  Selectable* widget_ = nullptr;
};

// What can be pressed, and shows it. Base of all widgets that react; by itself it only looks the part.
class Selectable : public platform::Component,
                   public PointerEnterHandler,
                   public PointerExitHandler,
                   public PointerDownHandler,
                   public PointerUpHandler,
                   public PointerClickHandler {
 public:
  platform::Ref<Image> image = scene.Neighbour();  // shows the state; may be set to another one

  Selectable();

  // Greyed out when not. It still catches presses, and nothing comes of them.
  bool IsInteractable() const { return interactable_; }
  void SetInteractable(bool interactable);
  // The other switch leaves its look alone; presses then go to what lies around it.
  void SetTakesPresses(bool takes) { SetEnabled(takes); }
  // Whether a press does anything now, as far as the groups above allow it.
  bool Reacts() const;

  WidgetState State() const { return state_; }
  const StatePictures& Pictures() const { return pictures_; }
  void SetPictures(StatePictures pictures);
  const StateColors& Colors() const { return colors_; }
  void SetColors(const StateColors& colors);

  void OnPointerEnter(PointerEvent& event) override;
  void OnPointerExit(PointerEvent& event) override;
  void OnPointerDown(PointerEvent& event) override;
  void OnPointerUp(PointerEvent& event) override;
  void OnPointerClick(PointerEvent& event) override {}  // ends here, whatever lies around it

  void OnCreated() override;
  void OnUpdate() override;
  void OnHidden() override;
  void OnCopied(const Component& from) override;

 protected:
  // Called when the state changes, and once in the beginning.
  virtual void ShowState(WidgetState state, bool atOnce);
  // What the widget draws itself, over its picture. `isPlain`: it has none.
  virtual void DrawFace(platform::Painter& painter, const platform::Rect& rect, bool isPlain) {}
  // A part of the plain look, in the material of the image.
  void DrawPart(platform::Painter& painter, platform::look::Part part, const platform::Rect& rect,
                platform::Color color = {}) const;
  // One line, as large as suits the widget's height, smaller when it does not fit.
  void DrawWords(platform::Painter& painter, const platform::Rect& rect, const std::string& words,
                 platform::Color color, platform::TextAlign align = platform::TextAlign::MiddleCenter,
                 bool bold = false);
  float WordsSize() const;
  // The colour of words on the widget as it is now.
  platform::Color WordsColor() const;
  // Whether it is the one of several that counts.
  virtual bool IsTheChosenOne() const { return false; }
  bool IsPlain() const { return image && &image->object == &object && image->IsRoomLeft(); }

 private:
  friend class Face;
  WidgetState CurrentState() const;
  void Refresh();

  bool interactable_ = scene("interactable", true);
  float fontSize_ = scene("fontSize", 0.0f);
  platform::Color wordsColor_ = scene("textColor", platform::look::kText);
  platform::Color asleepColor_ = scene("disabledTextColor", platform::look::kAsleepText);
  StatePictures pictures_;
  StateColors colors_;
  WidgetState state_ = WidgetState::Normal;
  bool over_ = false, hovers_ = false, pressed_ = false, chosen_ = false;
  platform::TextLayout words_;
};

}  // namespace ui
