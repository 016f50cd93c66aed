#pragma once
#include "core/model.h"
#include "platform/base.h"
#include "platform/ui/text.h"

namespace Korvath {

namespace Models {
struct Card;
}  // namespace Models

// The values of the hero that the pointer is on.
class CardDetailWindow : public Component {
 public:
  void Setup(const Shared<Models::Card>& info);  // nothing hides it
  // Its upper left corner goes there, or as near as the screen allows.
  void PutAt(platform::Vec3 corner);

 private:
  Ref<ui::Text> nameText = scene["nameText"];
  Ref<ui::Text> levelText = scene["levelText"];
  Ref<ui::Text> soulText = scene.Optional("soulText");
  Ref<ui::Text> hpText = scene["hpText"];
  Ref<ui::Text> atackText = scene["atackText"];
  Ref<ui::Text> matackText = scene["matackText"];
  Ref<ui::Text> defenseText = scene["defenseText"];
  Ref<ui::Text> mdefenseText = scene["mdefenseText"];
  Ref<ui::Text> criticalText = scene["criticalText"];
  Ref<ui::Text> evasionText = scene["evasionText"];
};

}  // namespace Korvath
