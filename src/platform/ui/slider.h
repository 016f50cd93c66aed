#pragma once
#include "platform/ui/selectable.h"

namespace ui {

// A value on a bar, from left to right. Players pull its knob; many only show how full something is.
class Slider : public Selectable, public DragHandler {
 public:
  // A picture that is filled up to the value, and an object that stands there; only where the layout has
  // them.
  platform::Ref<Image> fill;
  platform::Ref<platform::Object> handle;
  platform::Event<float> changed;

  Slider();

  float Value() const { return value_; }
  // Kept within the range; what is no number counts as the lower end.
  void SetValue(float value);
  void SetRange(float min, float max);
  // Where the value lies in the range, 0 to 1.
  float Part() const;

  // Hears real changes, by the player and by code.
  template <class Function>
  platform::Token OnChange(const platform::Living* owner, Function function) {
    return changed.Add(owner, std::move(function));
  }

  void OnPointerDown(PointerEvent& event) override;
  void OnDragPossible(PointerEvent& event) override { event.waitsForDistance = false; }
  void OnDrag(PointerEvent& event) override;
  void OnCreated() override;
  platform::Vec2 PlainSize() const override;
  void OnCopied(const Component& from) override;

 protected:
  void ShowState(WidgetState state, bool atOnce) override;
  void DrawFace(platform::Painter& painter, const platform::Rect& rect, bool isPlain) override;

 private:
  bool IsGauge() const;  // it only shows, and nobody can pull it
  float KnobX() const;
  float KnobWidth() const;
  void Follow(const PointerEvent& event);
  void Show();

  float min_ = scene("min", 0.0f), max_ = scene("max", 1.0f);
  float value_ = scene("value", 0.0f);
  float grip_ = 0;  // from the finger to the knob's middle
};

}  // namespace ui
