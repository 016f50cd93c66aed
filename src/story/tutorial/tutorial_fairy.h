#pragma once
#include "platform/base.h"
#include "platform/ui/text.h"
#include "widgets/figures/lwf_player.h"

namespace Korvath::Tutorial {

// The guide: a figure with a face, what it says, and a mark that asks for a tap.
class TutorialFairy : public Component {
 public:
  void Setup();
  void SetActive(bool active);
  bool GetActive() const { return isActive; }
  void SetMessage(const std::string& text);                 // shows the figure as well
  void AskForTap(bool asks) { nextMark->SetActive(asks); }  // not while one certain control has to be pressed
  float Reach() const;                                      // how far the words hang down
  void SetMirror(bool mirror);                              // it looks the other way
  void StandAside(float by);                                // beside the middle of its words
  void ChangeFace(std::string label);                       // as soon as the figure is there

 private:
  void ShowFace();

  Ref<Object> kaakunObject = scene["kaakunObject"];
  Ref<UILWFPlayer> kaakunLwf = scene["kaakunLwf"];
  Ref<Object> paper = scene["paper"];
  Ref<Object> nextMark = scene["nextMark"];
  Ref<ui::Text> message = scene["message"];
  Ref<Movie> kaakunFaceMovie;
  std::string face;
  bool isActive = false, isLoad = false, isMirror = false;
};

}  // namespace Korvath::Tutorial
