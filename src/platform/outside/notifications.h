#pragma once
#include <cstdint>
#include <string>

#include "platform/outside/stand_in.h"
#include "platform/replaceable.h"

namespace platform {

// Notices that the device shows while the game may be closed. A new one replaces a waiting one of its id.
class Notifications : public Replaceable<Notifications> {
 public:
  virtual void SendAfter(std::int32_t id, const std::string& title, const std::string& message,
                         std::int32_t seconds) = 0;
  virtual void Cancel(std::int32_t id) = 0;

  static std::unique_ptr<Notifications> MakeUsual();
};

class NotificationsStandIn : public Notifications, public StandIn {
 public:
  void SendAfter(std::int32_t id, const std::string& title, const std::string& message,
                 std::int32_t seconds) override {
    Record("SendAfter", id, title, message, seconds);
  }
  void Cancel(std::int32_t id) override { Record("Cancel", id); }
};

inline std::unique_ptr<Notifications> Notifications::MakeUsual() {
  return std::make_unique<NotificationsStandIn>();
}

}  // namespace platform
