#pragma once
#include "platform/base.h"
#include "platform/ui/text.h"

namespace Korvath {

// Counts down to the end of something that the server runs. The device's date plays no part in it.
// Waits for a layout that names it.
class RestTimeViewer : public Component {
 public:
  using CountEndDelegate = Callback<void()>;

  // Shows a time from the first second on. Without any seconds it shows the end text and calls nothing.
  void Setup(std::string end, double seconds, CountEndDelegate onEnd);
  void Setup(std::string title, std::string end, double seconds, CountEndDelegate onEnd);
  void UpdateRestTime(double seconds);
  void SetText(std::string text, bool clear);  // `clear`: in yellow, as at the end
  void StopRestTime();

  void OnUpdate() override;

 private:
  void ShowTime(double seconds);

  Ref<ui::Text> restText = scene["restText"];
  std::string titleText = scene["titleText"];
  std::string endText = scene["endText"];
  CountEndDelegate delCountEnd;

  bool startFlag = false;
  double startTime = 0, restTime = 0;  // in real seconds, since the start and from there on
  double countedSeconds = 0;
};

}  // namespace Korvath
