/*
 * Counts down by comparing the unscaled clock with a stored start, so uneven frames do not add up
 * to an error. Setup stores the texts and the callback and starts the count through
 * UpdateRestTime; OnUpdate then rewrites the text when a further whole second has passed, until
 * the end text appears and the callback runs.
 */
#include "widgets/shown/rest_time_viewer.h"

#include "core/time_helper.h"
#include "platform/objects/object_builder.h"

namespace Korvath {

namespace {

constexpr platform::Color kWhite{1, 1, 1, 1}, kYellow{1, 0.92156863f, 0.015686275f, 1};

const platform::Part<RestTimeViewer> part;

}  // namespace

void RestTimeViewer::Setup(std::string end, double seconds, CountEndDelegate onEnd) {
  Setup(titleText, std::move(end), seconds, std::move(onEnd));
}

void RestTimeViewer::Setup(std::string title, std::string end, double seconds, CountEndDelegate onEnd) {
  restText->color = kWhite;
  titleText = std::move(title);
  endText = std::move(end);
  delCountEnd = std::move(onEnd);
  // Cleared first, so that the check below tells whether UpdateRestTime has started a new count.
  startFlag = false;
  UpdateRestTime(seconds);
  if (!startFlag) restText->text = endText;
}

void RestTimeViewer::UpdateRestTime(double seconds) {
  // Turns away zero, negative values and NaN; a count already running goes on unchanged.
  if (!(seconds > 0)) return;
  startFlag = true;
  startTime = Clock::UnscaledTime();
  restTime = seconds;
  countedSeconds = 0;
}

void RestTimeViewer::SetText(std::string text, bool clear) {
  endText = std::move(text);
  restText->text = endText;
  restText->color = clear ? kYellow : kWhite;
}

void RestTimeViewer::StopRestTime() {
  if (!std::exchange(startFlag, false)) return;
  restText->text.clear();
}

void RestTimeViewer::OnUpdate() {
  if (!startFlag) return;
  // The small addition makes 2.9995 seconds count as 3.
  const double passed = std::floor(Clock::UnscaledTime() - startTime + 0.001);
  // From 10 seconds, 9 passed still shows 1, and 10 passed ends the count.
  if (restTime - passed < 1) {
    // Cleared before the callback, which may start another count.
    startFlag = false;
    SetText(endText, true);
    delCountEnd();
  } else if (passed > countedSeconds) {
    countedSeconds = passed;
    ShowTime(restTime - passed);
  }
}

void RestTimeViewer::ShowTime(double seconds) {
  restText->text = titleText + " " + TimeText(static_cast<std::int64_t>(seconds));
}

}  // namespace Korvath
