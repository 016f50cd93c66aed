#pragma once
#include "platform/objects/easing.h"
#include "widgets/lists/flick_handler.h"

namespace Korvath {

// Pictures side by side, of which one is on show. It goes on by itself; buttons and flicks turn it too.
//
// They stand in `scrollContent`, which is as wide as one: the one on show at 0, the others follow in the
// order of the children. What has gone out on the left comes last.
class TurningStrip : public Component {
 public:
  void OnClickSelectButton(int index) { Move(index, index - m_nowIndex); }
  void OnFlick(FlickHandler::Param flick);
  int GetNowIndex() const { return m_nowIndex; }

  void OnUpdate() override;

 protected:
  struct Pace {
    float secondsOnShow, slideSeconds;
    platform::Ease slide;
    int moveFrames;  // to the one that the player has chosen
  };
  explicit TurningStrip(Pace pace) : pace(pace) {}

  virtual void OnTurned() = 0;                      // another one is on show
  void Place(Object& picture, int position) const;  // counted from the one on show
  void AddPicture(Object& picture) { pictures.emplace_back(&picture); }
  int Count() const { return static_cast<int>(pictures.size()); }
  void Begin();  // all are there

  const Pace pace;
  Ref<FlickHandler> flick = scene["flick"];
  Ref<Object> scrollContent = scene["scrollContent"];
  Ref<Object> selectButtonGrid = scene["selectButtonGrid"];

 private:
  float Width() const { return scrollContent->Size().x; }
  void Move(int index, int steps);
  // Going on by itself: the wait, the slide, and the end of it.
  void ChangeContent1();
  void ChangeContent2();
  void ChangeContent3();

  std::vector<Ref<Object>> pictures;
  int m_nowIndex = 0;
  bool m_isButtonMove = false, m_isAutoMove = false;
  int m_buttonMoveCount = 0;       // frames
  float m_buttonMoveDistance = 0;  // to the left
};

}  // namespace Korvath
