#pragma once
#include <cstdint>
#include <string>

#include "platform/outside/stand_in.h"
#include "platform/replaceable.h"

namespace platform {

// Notices that the device shows while the game may be closed. A new one replaces a waiting one of its id.
class Notifications : public Replaceable<Notifications>, public StandIn {
 public:
  void SendAfter(std::int32_t id, const std::string& title, const std::string& message,
                 std::int32_t seconds) {
    Record("SendAfter", id, title, message, seconds);
  }
  void Cancel(std::int32_t id) { Record("Cancel", id); }
};

}  // namespace platform
