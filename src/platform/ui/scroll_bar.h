#pragma once
#include "platform/ui/selectable.h"

namespace ui {

// Which part of something long is shown. It disappears where all of it is.
class ScrollBar : public Selectable, public DragHandler {
 public:
  // Stretched over the part that is shown; only there when the layout has it.
  platform::Ref<platform::Object> handle;
  platform::Event<float> changed;  // by the player

  ScrollBar();

  void SetVertical(bool vertical) { vertical_ = vertical; }
  // 0 is the lower or left end, 1 the other one.
  float Value() const { return value_; }
  // The part of the whole that is shown.
  float PartShown() const { return part_; }
  void Show(float value, float part);

  void OnPointerDown(PointerEvent& event) override;
  void OnDragPossible(PointerEvent& event) override { event.waitsForDistance = false; }
  void OnDrag(PointerEvent& event) override;
  platform::Vec2 PlainSize() const override;

 protected:
  void DrawFace(platform::Painter& painter, const platform::Rect& rect, bool isPlain) override;

 private:
  float PlaceOf(const PointerEvent& event) const;  // 0 to 1 along the bar
  void MoveTo(float start);

  bool vertical_ = scene("vertical", false);
  float value_ = 0, part_ = 1;
  float grip_ = 0;  // from the knob's start to the finger
};

}  // namespace ui
