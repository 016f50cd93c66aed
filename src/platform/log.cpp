#include "platform/log.h"

#include <cxxabi.h>

#include <cstdio>
#include <cstdlib>
#include <set>

template class platform::Event<>;

namespace platform::detail {

std::uint64_t NextToken() {
  static std::uint64_t last = 0;
  return ++last;
}

void ReportListenerException(const std::type_info* owner) {
  log::CurrentException("callback", owner);
}

}  // namespace platform::detail

namespace platform::log {

namespace {

bool enabled = true;
int depth = 0;

constexpr const char* kNames[] = {"error", "assert", "warning", "log", "exception"};

bool IsPrinted(const Entry& entry) {
  if (entry.type != LogType::Warning) return true;
  if (!unprinted.empty() && entry.text.find(unprinted) != std::string::npos) return false;
  // Once, or nobody finds what else there is.
  static std::set<std::string> warned;
  return warned.insert(entry.text).second;
}

}  // namespace

Event<const Entry&>& Written() {
  static Event<const Entry&> written;
  return written;
}

void Enable(bool on) {
  enabled = on;
}
bool IsEnabled() {
  return enabled;
}

void Write(LogType type, std::string text, std::string trace) {
  const bool isHeard = enabled || type == LogType::Exception;
  if (!isHeard && type != LogType::Error) return;
  const Entry entry{type, std::move(text), std::move(trace)};
  if (IsPrinted(entry)) {
    std::fprintf(stderr, "[%s] %s%s%s\n", kNames[static_cast<int>(type)], entry.text.c_str(),
                 entry.trace.empty() ? "" : " -- ", entry.trace.c_str());
  }
  if (!isHeard) return;
  // A listener that logs on every line it hears would never return.
  if (depth >= 4) return;
  ++depth;
  Written()(entry);
  --depth;
}

void CurrentException(std::string_view where) {
  try {
    throw;
  } catch (const std::exception& failure) {
    Write(LogType::Exception, TypeName(typeid(failure)) + ": " + failure.what(), "in " + std::string(where));
  } catch (...) {
    Write(LogType::Exception, "unknown exception", "in " + std::string(where));
  }
}

void CurrentException(std::string_view what, const std::type_info* owner) {
  CurrentException(owner ? std::string(what) + " of " + TypeName(*owner) : std::string(what));
}

std::string TypeName(const std::type_info& type) {
  int status = 0;
  char* name = abi::__cxa_demangle(type.name(), nullptr, nullptr, &status);
  std::string result = status == 0 && name ? name : type.name();
  std::free(name);
  return result;
}

}  // namespace platform::log
