#pragma once
#include "platform/ui/slider.h"
#include "platform/ui/text.h"
#include "records/card_growth.h"
#include "widgets/heroes/card_icon.h"

namespace Korvath {

// Rises to where the experience now is, through every level on the way.
class QuestResultExpGuage : public Component {
 public:
  enum class Move { OnTheWay, LevelUp, Over };

  void SetExpInfo(i64 startExp, i64 nowExp, i64 nextExp);  // stands still
  void SetExpAnimation(const Models::GrowthCard& growth);
  Move MoveGage();  // a step of it
  void EndMoveGage();

 private:
  static float Part(i64 start, i64 now, i64 next);

  Ref<ui::Slider> slider = scene["slider"];
  float end = 0;
  i64 levels = 0;  // still to rise through
};

// What a sortie has taught one hero.
class QuestResultDeckCharFrame : public Component {
 public:
  void Setup(const Shared<Models::GrowthCard>& growth);
  void EndAnimation();

 private:
  Step Play();
  void ShowLevelUp();
  void ShowMarks();

  Ref<ui::Image> cardFrame = scene["cardFrame"];
  Ref<JobMark> jobIcon = scene["jobIcon"];
  Ref<SwitchableImage> deckIndexIcon = scene["deckIndexIcon"];
  Ref<Object> impossibilityIcon = scene["impossibilityIcon"];
  Ref<Object> levelRiseIcon = scene["levelRiseIcon"];
  Ref<Object> veryIcon = scene["veryIcon"];
  Ref<Object> promotoIcon = scene["promotoIcon"];
  Ref<Object> shine = scene["shine"];
  Ref<QuestResultExpGuage> expGuage = scene["expGuage"];
  Ref<ui::Text> levelText = scene["levelText"];
  Ref<ui::Text> expText = scene["expText"];
  Ref<ui::Text> soulText = scene["soulText"];
  std::array<Ref<ui::Text>, 7> values = scene["values"];  // of the hero, as they are listed
  std::array<Ref<ui::Text>, 7> gains = scene["gains"];
  Shared<Models::GrowthCard> growth;
  StepHandle playing;
};

}  // namespace Korvath
