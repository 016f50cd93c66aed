#pragma once
#include "platform/ui/selectable.h"

namespace ui {

class ToggleGroup;

// On or off. Its value changes with a press or by code, and tells of both alike.
class Toggle : public Selectable {
 public:
  std::string text = scene("text", "");
  // Shown while the toggle is on; only there when the layout has it, or code gives it.
  platform::Ref<Graphic> check;
  platform::Event<bool> changed;

  Toggle();

  bool IsOn() const { return on_; }
  void SetOn(bool on);
  // Nobody hears of it.
  void SetOnSilently(bool on);

  // Hears real changes only.
  template <class Function>
  platform::Token OnChange(const platform::Living* owner, Function function) {
    return changed.Add(owner, std::move(function));
  }
  // Hears the present value at once, and then every change.
  template <class Function>
  platform::Token Follow(const platform::Living* owner, Function function) {
    const platform::Callback<void(bool)> callback(owner, std::move(function));
    const platform::Token token = changed.Add(callback);
    callback(on_);
    return token;
  }

  // It joins the group above it by itself.
  void SetGroup(const platform::Ref<ToggleGroup>& group);

  void OnPointerClick(PointerEvent& event) override;
  void OnCreated() override;
  void OnDestroyed() override;
  platform::Vec2 PlainSize() const override;
  void OnCopied(const Component& from) override;

 protected:
  void DrawFace(platform::Painter& painter, const platform::Rect& rect, bool isPlain) override;
  bool IsTheChosenOne() const override { return on_; }

 private:
  friend class ToggleGroup;
  void Change(bool on, bool silently);
  void Show();

  bool on_ = scene("on", false);
  platform::Ref<ToggleGroup> group_;
};

}  // namespace ui
