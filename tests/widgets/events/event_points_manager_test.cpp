/*
 * Checks which event points the home screen shows, and in which text each quantity lands. The
 * status is put together from JSON fragments, and GoHome follows each SetStatus so that the screen
 * is built from the new data.
 */
#include "widgets/events/event_points_manager.h"

#include "home/home_client.h"

namespace Korvath {
namespace {

using EventPointsTest = HomeClient;

TEST_F(EventPointsTest, ShowsWhatBelongsOnTheScreen) {
  const std::string pot = R"({"icon_id": "11050003", "quantity": 1, "disp_view_ids": [2]},
                             {"icon_id": "11050004", "quantity": 2, "disp_view_ids": [2]},
                             {"icon_id": "11050005", "quantity": 3, "disp_view_ids": [2]},)";
  // Left open inside its list of view ids, so that each case can close it: 3 keeps this point off
  // the screen, 2 puts it on.
  const std::string fish = R"({"icon_id": "11050006", "quantity": 12345, "disp_view_ids": [)";
  const std::string bead = R"({"icon_id": "11050002", "quantity": 70, "disp_view_ids": ["2", 4]})";
  SetStatus(("{\"event_points\": [" + pot + fish + "3]}]}").c_str());
  GoHome();
  EXPECT_FALSE(IsShown("potEventPoint") || IsShown("eventPoint")) << "one of the four is missing";

  SetStatus(("{\"event_points\": [" + pot + fish + "2]}," + bead + "]}").c_str());
  GoHome();
  TakePicture("home_points");
  // Joined as strings, not summed: the slots hold 2, 3 and 1.
  EXPECT_EQ(Text("quantity1Text") + Text("quantity2Text") + Text("quantity4Text"), "231");
  EXPECT_EQ(Text("quantity3Text"), "12345");
  EXPECT_EQ(Text("quantityText"), "70");
}

}  // namespace
}  // namespace Korvath
