#pragma once
#include <string>

#include "platform/base.h"
#include "platform/ui/hand.h"

namespace Korvath {

// Plays the game by itself, by touch as a player would, and leaves a picture of each screen.
class Road : public platform::Living {
 public:
  explicit Road(std::string folder) : folder(std::move(folder)) {}

  void Begin();
  bool IsOnTheWay() const { return play.IsRunning(); }
  bool HasArrived() const { return arrived; }

 private:
  Step Play();
  // Each waits until it can be done, and gives up after a while: the road then ends without arriving.
  Step See(std::string screen);
  StepOf<std::string> SeeOneOf(std::vector<std::string> screens);
  StepOf<Ref<Object>> Reach(std::string field);
  Step Tap(std::string field);
  Step TakePicture(std::string name);

  std::string folder;
  StepHandle play;
  ui::Hand hand;
  int pictures = 0;
  bool arrived = false;
};

}  // namespace Korvath
