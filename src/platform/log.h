#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>

#include "platform/objects/callback.h"

namespace platform {

enum class LogType : int { Error = 0, Assert = 1, Warning = 2, Log = 3, Exception = 4 };

}  // namespace platform

namespace platform::log {

struct Entry {
  LogType type;
  std::string text;
  std::string trace;  // where it came from, as far as known
};

// Everybody who hears of log lines. Exceptions arrive here even while explicit log calls are muted.
Event<const Entry&>& Written();

// Mutes and unmutes Info, Warning and Error. What nobody caught is always heard.
void Enable(bool on);
bool IsEnabled();
// Warnings with these words are heard and not printed.
inline std::string_view unprinted;

void Write(LogType type, std::string text, std::string trace = {});

inline void Info(std::string text) {
  Write(LogType::Log, std::move(text));
}
inline void Warning(std::string text) {
  Write(LogType::Warning, std::move(text));
}
inline void Error(std::string text) {
  Write(LogType::Error, std::move(text));
}

// The text is only built while somebody listens: a hero list can warn thousands of times.
template <class Text>
requires std::is_invocable_r_v<std::string, Text>
void Warning(Text text) {
  if (IsEnabled()) Write(LogType::Warning, text());
}

// Reports the exception being handled; call it from a catch block.
void CurrentException(std::string_view where);

// The same, with the class of the object that the work belongs to, where that is known.
void CurrentException(std::string_view what, const std::type_info* owner);

// Runs one unit of work at a border of the frame: what it throws ends it alone and is reported.
// True when it ran to its end.
template <class Work>
bool Guard(std::string_view where, Work&& work) {
  try {
    work();
    return true;
  } catch (...) {
    CurrentException(where);
    return false;
  }
}

// A class name as a person would write it.
std::string TypeName(const std::type_info& type);

}  // namespace platform::log
