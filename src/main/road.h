#pragma once
#include <set>
#include <string>
#include <vector>

#include "platform/base.h"
#include "platform/ui/hand.h"

namespace Korvath {

// Plays the game by itself, by touch as a player would, and leaves pictures on its way. What it does stands
// in a text of one action a line; content/roads/ has the ones that the tests play, and start.road says what a
// line can be.
class Road : public platform::Living {
 public:
  // With a path for it, the last picture shows where the road ends.
  Road(std::string text, std::string folder, std::string lastPicture = {})
      : text(std::move(text)), folder(std::move(folder)), lastPicture(std::move(lastPicture)) {}

  void Begin();
  bool IsOnTheWay() const { return play.IsRunning(); }
  bool HasArrived() const { return arrived; }
  const std::string& Line() const { return line; }  // the one that is played, or where the road ended

 private:
  using Words = std::vector<std::string>;

  Step Play();
  Step Do(Words words);
  // From the first frame to the home screen of a town that is far along.
  Step GoHome();
  Step PassNews();
  Step Learn();
  // Each waits until it can be done, and gives up after a while: the road then ends without arriving.
  Step See(Words screens);
  StepOf<Ref<Object>> Reach(Words fields);
  Step Tap(Words fields);
  static Step TakePicture(std::string path);

  std::string text, folder, lastPicture, line, copied;
  std::set<std::string> met;  // screens
  StepHandle play;
  ui::Hand hand;
  int pictures = 0;
  bool arrived = false;
};

}  // namespace Korvath
