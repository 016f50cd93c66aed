#pragma once
#include "platform/ui/button.h"
#include "platform/ui/text.h"
#include "stage/view_base.h"
#include "widgets/figures/ui_character.h"

namespace Korvath {

// The moment in which a hero grows, and what he says of it; then a touch leads to the result.
class GrowthEffect : public ViewBase {
 protected:
  static constexpr float kFrame = 1 / 30.0f;  // of the movies that the scenes were timed with

  // The presentation runs when the hero's pictures are there. Without a voice he speaks silently.
  Step Begin(i64 cardId, std::string name, std::string words, i64 voice);
  virtual Step Play() = 0;
  virtual void GoOn() = 0;

  Ref<UICharacter> uiCharacter = scene["uiCharacter"];
  Ref<ui::Image> effectWhite = scene["effectWhite"];

 private:
  Step PlayAndSpeak(i64 cardId, i64 voice);

  Ref<Object> talkFrame = scene["talkFrame"];
  Ref<ui::Text> nameText = scene["nameText"];
  Ref<ui::Text> talkText = scene["talkText"];
  Ref<ui::Button> nextButton = scene["nextButton"];
};

// Out of nothing, larger than it is, onto its place.
void Appear(Object& part, float from = 1.7f);

}  // namespace Korvath
