#pragma once
#include "platform/ui/selectable.h"

namespace ui {

// One of several texts, chosen from a list that opens over the screen.
class DropDown : public Selectable {
 public:
  platform::Event<int> changed;

  const std::vector<std::string>& Options() const { return options_; }
  // The choice stays where it is, as far as there is still an option.
  void SetOptions(std::vector<std::string> options);
  void Clear() { SetOptions({}); }

  int Value() const { return value_; }
  // Kept within the options; without any, nothing happens.
  void SetValue(int index);
  // Nothing where there is no option.
  std::string Text() const;

  // Hears real changes, by the player and by code.
  template <class Function>
  platform::Token OnChange(const platform::Living* owner, Function function) {
    return changed.Add(owner, std::move(function));
  }

  void Open();
  void Close();
  bool IsOpen() const { return static_cast<bool>(list_); }

  void OnPointerClick(PointerEvent& event) override;
  void OnHidden() override;
  void OnDestroyed() override { Close(); }
  platform::Vec2 PlainSize() const override;
  void OnCopied(const Component& from) override;

 protected:
  void DrawFace(platform::Painter& painter, const platform::Rect& rect, bool isPlain) override;

 private:
  std::vector<std::string> options_ = scene["options"];
  int value_ = 0;
  platform::Ref<platform::Object> list_;
};

}  // namespace ui
