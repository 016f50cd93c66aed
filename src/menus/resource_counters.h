#pragma once
#include "platform/base.h"
#include "platform/ui/image.h"
#include "platform/ui/pointer.h"
#include "platform/ui/text.h"
#include "records/user_resource.h"
#include "records/user_status.h"

namespace Korvath {

// What a gauge cannot say: how much there is, and how much fits.
class ExpTooltipWindow : public Component {
 public:
  void Setup(i64 current, i64 max);

 private:
  Ref<ui::Image> BaseWindow = scene["BaseWindow"];
  Ref<ui::Text> haveExpText = scene["haveExpText"];
  Ref<ui::Text> maxExpText = scene["maxExpText"];
};

// One of the town's resources. A bar over the gauge covers what is still free.
class ResourceIndicator : public Component, public ui::PointerEnterHandler, public ui::PointerExitHandler {
 public:
  void Refresh(i64 current, i64 max);

  void OnPointerEnter(ui::PointerEvent&) override;
  void OnPointerExit(ui::PointerEvent&) override { isOverButton = false; }

 private:
  Ref<ui::Text> resourceText = scene["resourceText"];
  Ref<ui::Image> gageImage = scene["gageImage"];
  Ref<Object> resourceBar = scene["resourceBar"];
  Ref<ExpTooltipWindow> tooltip = scene["tooltip"];
  platform::SpritePtr normalSprite = scene["normalSprite"];
  platform::SpritePtr limitSprite = scene["limitSprite"];  // while there is more than fits
  i64 curreent = 0, max = 0;
  bool isOverButton = false;
};

class ResourcesIndicator : public Component {
 public:
  void Initialize(const Models::UserResource& resource);
  static std::string GetResourceText(i64 value);  // shortened where it grows too long

 private:
  Ref<ui::Text> moneyText = scene["moneyText"];
  Ref<ui::Text> battleCoinText = scene["battleCoinText"];
  Ref<ui::Text> magicText = scene["magicText"];
  std::array<Ref<ResourceIndicator>, 4> indicators = scene["indicators"];
};

class TooltipPlayerExp : public Component {
 public:
  void Setup();

 private:
  Ref<ui::Text> maxLvText = scene["maxLvText"];
};

class PlayerLevelIndicator : public Component {
 public:
  i64 nextExp = -1, nowExp = -1, startExp = 0;

  void Initialize(const Models::UserStatus& status);

 private:
  Ref<ui::Text> nameText = scene["nameText"];
  Ref<ui::Text> lvText = scene["lvText"];
  Ref<Object> lvBarImage = scene["lvBarImage"];  // covers what is missing to the next level
  Ref<TooltipPlayerExp> tooltipPyalerExp = scene["tooltipPyalerExp"];
};

}  // namespace Korvath
