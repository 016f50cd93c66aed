#pragma once
#include "core/model.h"
#include "widgets/figures/uv_animator.h"

namespace Korvath::Models {
struct Card;
}  // namespace Korvath::Models

namespace Korvath::Development {

// Shows a hero as it moves in battle, dressed for its job and with its weapon. A phone shows it standing
// still.
class UVAnimationTester : public Component {
 public:
  // With `debug` its sheets come from where development tools put theirs.
  void Play(Shared<Models::Card> hero, bool looksLeft, std::string motionName, int startFrame, int frames,
            bool debug = false);
  // A hero that is put together by hand.
  void Play(i64 cardId, i64 rarity, i64 jobRank, i64 jobType, i64 gender, std::string weaponImageId,
            bool looksLeft, std::string motionName, int startFrame, int frames, bool debug = false);

  // Whether something has been shown.
  bool CheckLoad() const { return bLoad; }
  const Ref<Korvath::UVAnimator>& UVAnimator() const { return uvAnimator; }
  void SetAnimatorsColor(platform::Color color);
  void SetAnimatorsTint(platform::Color color);

 private:
  Step PlayInSteps(Shared<Models::Card> hero, std::string side, std::string motionName, int startFrame,
                   int frames, bool debug);
  Step LoadSprites(Shared<Models::Card> hero, std::string side, std::string motionName, bool debug,
                   std::string basePath);
  void SetUp(const Models::Card& hero, std::string_view side, std::string_view motionName, int startFrame,
             int frames);
  void PlayAll(int loop, int offsetFrame);
  void Reset();
  std::vector<Ref<Korvath::UVAnimator>> All() const;
  Ref<Korvath::UVAnimator> LayerAnimator(const std::string& layer);

  bool movesAlways = scene("movesAlways", false);           // on a phone too
  Ref<Korvath::UVAnimator> uvAnimator = scene.Neighbour();  // the body
  std::vector<Ref<Korvath::UVAnimator>> animators;          // its equipment, each named after its layer
  StepHandle playing;
  bool bLoad = false;
};

// A hero's moving figure on a screen. It is as small as in a battle, so layouts scale it up by hundreds.
struct HeroFigure : Component {
  Ref<UVAnimationTester> player = scene["player"];
};

}  // namespace Korvath::Development
