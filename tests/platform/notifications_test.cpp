#include "platform/outside/notifications.h"

#include <dbus/dbus.h>
#include <gmock/gmock.h>

#include <atomic>
#include <csignal>
#include <cstdio>
#include <vector>

#include "platform/system/clock.h"

namespace platform {
namespace {

// A session of its own, with a desktop that notes down what it is to show.
class Desktop {
 public:
  Desktop() {
    FILE* daemon = popen("dbus-daemon --session --fork --print-address=1 --print-pid=1", "r");
    char address[500] = "";
    if (!daemon || std::fscanf(daemon, "%499s %d", address, &daemon_) != 2)
      throw std::runtime_error("dbus-daemon does not start");
    pclose(daemon);
    setenv("DBUS_SESSION_BUS_ADDRESS", address, true);
    dbus_threads_init_default();
    connection_ = dbus_bus_get_private(DBUS_BUS_SESSION, nullptr);
    dbus_connection_set_exit_on_disconnect(connection_, false);
    dbus_bus_request_name(connection_, "org.freedesktop.Notifications", 0, nullptr);
    thread_ = std::thread([this] { Run(); });
  }
  ~Desktop() {
    ends_ = true;
    thread_.join();
    dbus_connection_close(connection_);
    dbus_connection_unref(connection_);
    kill(daemon_, SIGTERM);
  }
  std::vector<std::string> Shown() {
    const std::lock_guard one(mutex_);
    return shown_;
  }

 private:
  void Run() {
    while (!ends_ && dbus_connection_read_write(connection_, 20)) {
      while (DBusMessage* message = dbus_connection_pop_message(connection_)) {
        if (dbus_message_is_method_call(message, "org.freedesktop.Notifications", "Notify")) Note(message);
        if (dbus_message_get_type(message) == DBUS_MESSAGE_TYPE_METHOD_CALL) {
          DBusMessage* answer = dbus_message_new_method_return(message);
          dbus_connection_send(connection_, answer, nullptr);
          dbus_message_unref(answer);
        }
        dbus_message_unref(message);
      }
    }
  }
  void Note(DBusMessage* message) {
    const char *program = "", *icon = "", *title = "", *text = "";
    dbus_uint32_t replaced = 0;
    dbus_message_get_args(message, nullptr, DBUS_TYPE_STRING, &program, DBUS_TYPE_UINT32, &replaced,
                          DBUS_TYPE_STRING, &icon, DBUS_TYPE_STRING, &title, DBUS_TYPE_STRING, &text,
                          DBUS_TYPE_INVALID);
    const std::lock_guard one(mutex_);
    shown_.push_back(std::string(title) + ": " + text + " (" + dbus_message_get_signature(message) + ")");
  }

  int daemon_ = 0;
  DBusConnection* connection_ = nullptr;
  std::atomic<bool> ends_ = false;
  std::mutex mutex_;
  std::vector<std::string> shown_;
  std::thread thread_;
};

TEST(DesktopNotificationsTest, ComeWhenTheyAreDueByTheGamesClock) {
  VirtualTime time;
  Clock::Use(&time);
  Desktop desktop;
  DesktopNotifications notifications;
  ASSERT_TRUE(notifications.AreShown());
  notifications.SendAfter(1, "Korvath", "cancelled", 1);
  notifications.SendAfter(2, "Korvath", "replaced", 1);
  notifications.SendAfter(3, "Korvath", "much later", 3600);
  notifications.SendAfter(2, "Korvath", "back", 1);
  notifications.Cancel(1);
  time.SetLocal({2017, 1, 1});
  std::this_thread::sleep_for(std::chrono::milliseconds(1200));
  EXPECT_THAT(desktop.Shown(), testing::IsEmpty()) << "somebody has only set the wall clock";
  time.Advance(2);
  for (int i = 0; i < 1000 && desktop.Shown().empty(); ++i)
    std::this_thread::sleep_for(std::chrono::milliseconds(20));
  EXPECT_THAT(desktop.Shown(), testing::ElementsAre("Korvath: back (susssasa{sv}i)"));
  Clock::Use(nullptr);
}

}  // namespace
}  // namespace platform
