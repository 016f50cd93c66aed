#include "platform/outside/notifications.h"

#include <dbus/dbus.h>

#include <algorithm>

#include "platform/system/clock.h"
#include "platform/system/device.h"

namespace platform {

namespace {

constexpr int kPatience = 1000;      // milliseconds for an answer
constexpr double kLongestWait = 30;  // seconds; a wait stands still while the machine sleeps

// The desktop's own service, as all desktops of freedesktop.org know it.
class Desktop {
 public:
  Desktop() {
    dbus_threads_init_default();
    connection_ = dbus_bus_get_private(DBUS_BUS_SESSION, nullptr);
    if (connection_) dbus_connection_set_exit_on_disconnect(connection_, false);
  }
  Desktop(const Desktop&) = delete;
  ~Desktop() {
    if (!connection_) return;
    dbus_connection_close(connection_);
    dbus_connection_unref(connection_);
  }

  bool Answers() {
    return Ask("GetServerInformation", [](DBusMessageIter&) {});
  }

  bool Show(const std::string& title, const std::string& message) {
    return Ask("Notify", [&](DBusMessageIter& words) {
      const auto add = [&](int type, auto value) { dbus_message_iter_append_basic(&words, type, &value); };
      const auto addNone = [&](int type, const char* of) {
        DBusMessageIter list;
        dbus_message_iter_open_container(&words, type, of, &list);
        dbus_message_iter_close_container(&words, &list);
      };
      add(DBUS_TYPE_STRING, device::kProductName);
      add(DBUS_TYPE_UINT32, dbus_uint32_t{0});  // takes the place of no other
      add(DBUS_TYPE_STRING, "");                // has no icon
      add(DBUS_TYPE_STRING, title.c_str());
      add(DBUS_TYPE_STRING, message.c_str());
      addNone(DBUS_TYPE_ARRAY, "s");
      addNone(DBUS_TYPE_ARRAY, "{sv}");
      add(DBUS_TYPE_INT32, dbus_int32_t{-1});  // stays as long as the desktop likes
    });
  }

 private:
  template <class Write>
  bool Ask(const char* operation, Write write) {
    if (!connection_) return false;
    constexpr const char* kName = "org.freedesktop.Notifications";
    DBusMessage* question =
        dbus_message_new_method_call(kName, "/org/freedesktop/Notifications", kName, operation);
    DBusMessageIter words;
    dbus_message_iter_init_append(question, &words);
    write(words);
    DBusMessage* answer =
        dbus_connection_send_with_reply_and_block(connection_, question, kPatience, nullptr);
    dbus_message_unref(question);
    if (!answer) return false;
    dbus_message_unref(answer);
    return true;
  }

  DBusConnection* connection_;
};

}  // namespace

DesktopNotifications::DesktopNotifications() : thread_([this] { Run(); }) {}

DesktopNotifications::~DesktopNotifications() {
  {
    const std::lock_guard one(mutex_);
    ends_ = true;
  }
  news_.notify_all();
  thread_.join();
}

void DesktopNotifications::SendAfter(std::int32_t id, const std::string& title, const std::string& message,
                                     std::int32_t seconds) {
  const std::lock_guard one(mutex_);
  waiting_[id] = {Clock::RealTime() + seconds, title, message};
  news_.notify_all();
}

void DesktopNotifications::Cancel(std::int32_t id) {
  const std::lock_guard one(mutex_);
  waiting_.erase(id);
}

bool DesktopNotifications::AreShown() {
  std::unique_lock one(mutex_);
  news_.wait(one, [&] { return service_ != Service::Asked; });
  return service_ == Service::Found;
}

void DesktopNotifications::Run() {
  Desktop desktop;
  const bool answers = desktop.Answers();
  std::unique_lock one(mutex_);
  service_ = answers ? Service::Found : Service::Missing;
  news_.notify_all();
  while (answers && !ends_) {
    const auto next =
        std::ranges::min_element(waiting_, {}, [](const auto& notice) { return notice.second.due; });
    if (next == waiting_.end()) {
      news_.wait(one);
    } else if (const double rest = next->second.due - Clock::RealTime(); rest > 0) {
      news_.wait_for(one, std::chrono::duration<double>(std::min(rest, kLongestWait)));
    } else {
      const Notice notice = waiting_.extract(next).mapped();
      one.unlock();
      desktop.Show(notice.title, notice.message);
      one.lock();
    }
  }
}

}  // namespace platform
