#pragma once
#include <optional>

#include "platform/base.h"
#include "platform/ui/text.h"

namespace Korvath {

// A message with the answers that the caller allows.
// Waits for a layout that names it.
class PopupMessage : public Component {
 public:
  enum Type : int { None = 0, Yes = 1, No = 2, Ok = 4, Cancel = 8 };

  // `types` is a sum. A tap beside the window runs `backAction`, or closes the screen where there is none.
  void Show(const std::string& message, int types, Callback<void(Type)> buttonAction,
            Callback<void()> backAction = {}, std::optional<platform::Vec2> windowSize = {});

 private:
  Ref<Object> window = scene["window"];
  Ref<ui::Text> text = scene["text"];
  Ref<Object> buttonRoot = scene["buttonRoot"];  // holds a button for each type, by its name
};

}  // namespace Korvath
