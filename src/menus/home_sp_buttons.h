#pragma once
#include "platform/base.h"
#include "platform/ui/button.h"

namespace Korvath {

// The phone's large buttons for missions, the shop and the presents, with what waits behind each.
class HomeSpButtons : public Component {
 public:
  enum class SpButtonType : int { Mission, Inventory, Shop, Option, MailBox, News, Title, Identification };

  void Setup();
  void OnClickSpButton(SpButtonType type);
  void RequestNotification();
  // The global menu has closed, from which the same windows are opened.
  void UpdateNotification();

  Event<> onWindowClosed;  // perhaps something was received there

 private:
  Ref<ui::Button> missionButton = scene["missionButton"];
  Ref<ui::Button> shopButton = scene["shopButton"];
  Ref<ui::Button> mailBoxButton = scene["mailBoxButton"];
  Ref<Object> missionBadgeObject = scene["missionBadgeObject"];
  Ref<Object> mainBoxBadgeObject = scene["mainBoxBadgeObject"];
  Ref<Object> shopBadgeObject = scene["shopBadgeObject"];
  // While an event asks for attention.
  Ref<Object> missionButtonEffect = scene["missionButtonEffect"];
  Ref<Object> shopButtonEffect = scene["shopButtonEffect"];
};

}  // namespace Korvath
