#pragma once
#include <condition_variable>
#include <cstdint>
#include <map>
#include <mutex>
#include <string>
#include <thread>

#include "platform/outside/stand_in.h"
#include "platform/replaceable.h"

namespace platform {

// Notices that the device shows while the game may be closed. A new one replaces a waiting one of its id.
class Notifications : public Replaceable<Notifications>, public StandIn {
 public:
  virtual void SendAfter(std::int32_t id, const std::string& title, const std::string& message,
                         std::int32_t seconds) {
    Record("SendAfter", id, title, message, seconds);
  }
  virtual void Cancel(std::int32_t id) { Record("Cancel", id); }
  // Whether anybody would see them.
  virtual bool AreShown() { return true; }
};

// Shows them through the desktop's own service for as long as the program runs, also while it is minimized
// and no frame passes.
class DesktopNotifications : public Notifications {
 public:
  DesktopNotifications();
  ~DesktopNotifications() override;

  void SendAfter(std::int32_t id, const std::string& title, const std::string& message,
                 std::int32_t seconds) override;
  void Cancel(std::int32_t id) override;
  bool AreShown() override;

 private:
  struct Notice {
    double due;  // by the game's clock, which nobody sets and which goes on while the machine sleeps
    std::string title, message;
  };
  void Run();

  std::mutex mutex_;
  std::condition_variable news_;
  std::map<std::int32_t, Notice> waiting_;
  enum class Service { Asked, Found, Missing } service_ = Service::Asked;
  bool ends_ = false;
  std::thread thread_;
};

}  // namespace platform
