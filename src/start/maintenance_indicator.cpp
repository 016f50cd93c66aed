/*
 * Fills the next maintenance time into a text that serves as its own format, or hides the object
 * if no time is set. Without a valid user or status it leaves everything as the scene has it.
 */
#include "start/maintenance_indicator.h"

#include "platform/objects/object_builder.h"
#include "platform/text.h"
#include "services/user_service.h"

namespace Korvath {

namespace {

const platform::Part<MaintenanceIndicator> part;

}  // namespace

void MaintenanceIndicator::OnStarted() {
  if (!UserService::Valid() || !UserService::Instance()->status) return;
  const std::string time = UserService::Instance()->status->nextMaintenanceTime;
  if (!maintenaceText || time.empty()) return object.SetActive(false);
  // "14:00:00" without its seconds.
  const std::size_t minutes = time.find(':');
  // In "14:00:00" the second colon is at 5, which leaves "14:00". A time with fewer than two
  // colons gives npos, and substr then keeps it whole.
  const std::size_t seconds = minutes == time.npos ? time.npos : time.find(':', minutes + 1);
  maintenaceText->text = platform::Format(maintenaceText->text, time.substr(0, seconds));
}

}  // namespace Korvath
