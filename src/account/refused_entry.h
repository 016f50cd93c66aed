#pragma once
#include "platform/base.h"
#include "platform/ui/text_input.h"

namespace Korvath {

// A field whose text was refused is reddish until the player changes it.
inline void TintEntry(const Ref<ui::TextInput>& field, bool isRefused) {
  field->image->color = isRefused ? platform::Color{1, 205 / 255.0f, 205 / 255.0f, 1} : platform::Color();
}

}  // namespace Korvath
