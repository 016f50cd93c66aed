#pragma once
#include "platform/ui/canvas.h"
#include "platform/ui/image.h"
#include "platform/ui/pointer.h"
#include "platform/ui/scroll_bar.h"

namespace ui {

// Shows a part of something larger, which is pulled about beneath it. Switched off it stands still.
class ScrollRect : public platform::Component, public DragHandler, public ScrollHandler {
 public:
  platform::Ref<platform::Object> content = scene["content"];
  // Bars are there where the layout has them, and where there is no layout.
  platform::Ref<ScrollBar> horizontalBar, verticalBar;
  bool horizontal = scene("horizontal", true);
  bool vertical = scene("vertical", true);
  bool hasInertia = scene("inertia", true);  // runs on when it is let go
  bool isElastic = scene("elastic", true);   // can be pulled past its edges, and springs back
  platform::Event<platform::Vec2> changed;   // the normalised position, whatever moved the content

  ScrollRect();

  template <class Function>
  platform::Token OnChange(const platform::Living* owner, Function function) {
    return changed.Add(owner, std::move(function));
  }

  void StopMovement() { speed_ = {}; }
  // 0, 0 shows the lower left end, 1, 1 the upper right one.
  platform::Vec2 NormalizedPosition() const;
  void SetNormalizedPosition(platform::Vec2 position);

  void OnDragPossible(PointerEvent& event) override;
  void OnBeginDrag(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;
  void OnEndDrag(PointerEvent& event) override;
  void OnScroll(PointerEvent& event) override;

  void OnCreated() override;
  void OnLateUpdate() override;
  void OnHidden() override;
  platform::Vec2 PlainSize() const override;
  bool ArrangesChildren() const override { return true; }
  void OnCopied(const Component& from) override;

 protected:
 private:
  // How far the content has to go to leave no gap, when it is moved by so much first.
  platform::Vec2 Gap(platform::Vec2 moved = {}) const;
  platform::Rect ContentRect() const;
  void MoveBy(platform::Vec2 delta);
  void ArrangeNewRows();
  void Settle(float seconds);
  void ShowBars();

  platform::Ref<Mask> mask_ = scene.Neighbour();
  platform::Ref<Image> ground_ = scene.Neighbour();  // catches the fingers between what stands there
  bool dragged_ = false;
  std::size_t rows_ = 0;  // when they were last arranged
  platform::Vec2 speed_;
  platform::Vec2 grabbed_, contentThen_;  // the finger and the content when the drag began
  platform::Vec2 contentBefore_, normalizedBefore_;
};

}  // namespace ui
