#pragma once
#include <span>

#include "platform/base.h"
#include "platform/ui/image.h"
#include "platform/ui/text.h"

namespace Korvath {

// A hint with its picture, for the time that loading takes.
class LoadingTipsWindow : public Component {
 public:
  // The numbers of the hints for a player of that level, from 1.
  static std::span<const int> TipsFor(std::int64_t userLevel);

  void OnCreated() override;

 private:
  Ref<ui::Image> tipsImage = scene["tipsImage"];
  Ref<ui::Text> tipsText = scene["tipsText"];
};

}  // namespace Korvath
