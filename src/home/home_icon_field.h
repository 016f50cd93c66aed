#pragma once
#include "platform/base.h"
#include "platform/ui/button.h"
#include "records/user_status.h"

namespace Korvath {

// An icon of the server's choice, which opens a screen.
class HomeIconImage : public Component {
 public:
  void Setup(Shared<Models::UserStatus::IconData> data) { iconData = std::move(data); }
  Step SetIcon();  // ends when the picture is there, or does not come
  void OnClickButton();

  void OnCreated() override;

 private:
  Ref<ui::Image> iconImage = scene["iconImage"];
  Ref<ui::Button> iconButton = scene["iconButton"];
  Shared<Models::UserStatus::IconData> iconData;
};

// The row of them, as the player's status has it when the row is built.
class HomeIconField : public Component {
 public:
  // Builds it anew, one icon after the other. What an earlier call still builds ends there.
  StepHandle Setup();

 private:
  Step Build();

  std::vector<Ref<Object>> iconParents = scene["iconParents"];  // a place for each
  Template<HomeIconImage> iconPrefab = scene["iconPrefab"];
  StepHandle building;
};

}  // namespace Korvath
