#include "platform/system/date_time.h"

#include <charconv>
#include <chrono>

namespace platform {

namespace {

constexpr std::int64_t kDay = 24 * 60 * 60;

std::int64_t DayOf(std::int64_t seconds) {
  return (seconds >= 0 ? seconds : seconds - kDay + 1) / kDay;
}

std::chrono::year_month_day DateOf(std::int64_t seconds) {
  return std::chrono::sys_days(std::chrono::days(DayOf(seconds)));
}

std::int64_t TimeOfDay(std::int64_t seconds) {
  return seconds - DayOf(seconds) * kDay;
}

// Takes a number of exactly `digits` digits off the front.
bool Take(std::string_view& text, std::size_t digits, int& number) {
  if (text.size() < digits) return false;
  const auto [end, error] = std::from_chars(text.data(), text.data() + digits, number);
  if (error != std::errc() || end != text.data() + digits || text[0] == '-') return false;
  text.remove_prefix(digits);
  return true;
}

bool Take(std::string_view& text, std::string_view oneOf) {
  if (text.empty() || oneOf.find(text[0]) == std::string_view::npos) return false;
  text.remove_prefix(1);
  return true;
}

}  // namespace

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second) {
  const std::chrono::sys_days date = std::chrono::year(year) / month / day;
  seconds_ = date.time_since_epoch().count() * kDay + hour * 3600 + minute * 60 + second;
}

std::optional<DateTime> DateTime::Read(std::string_view text) {
  int year, month, day, hour = 0, minute = 0, second = 0;
  if (!Take(text, 4, year) || !Take(text, "-/") || !Take(text, 2, month) || !Take(text, "-/") ||
      !Take(text, 2, day)) {
    return std::nullopt;
  }
  const bool hasTime = !text.empty();
  if (hasTime && (!Take(text, " T") || !Take(text, 2, hour) || !Take(text, ":") || !Take(text, 2, minute))) {
    return std::nullopt;
  }
  if (!text.empty() && (!Take(text, ":") || !Take(text, 2, second))) return std::nullopt;
  const bool exists = year > 0 && (std::chrono::year(year) / month / day).ok();
  if (!text.empty() || !exists || hour > 23 || minute > 59 || second > 59) return std::nullopt;
  return DateTime(year, month, day, hour, minute, second);
}

int DateTime::Year() const {
  return static_cast<int>(DateOf(seconds_).year());
}
int DateTime::Month() const {
  return static_cast<int>(static_cast<unsigned>(DateOf(seconds_).month()));
}
int DateTime::Day() const {
  return static_cast<int>(static_cast<unsigned>(DateOf(seconds_).day()));
}
int DateTime::Hour() const {
  return static_cast<int>(TimeOfDay(seconds_) / 3600);
}
int DateTime::Minute() const {
  return static_cast<int>(TimeOfDay(seconds_) / 60 % 60);
}
int DateTime::Second() const {
  return static_cast<int>(TimeOfDay(seconds_) % 60);
}
int DateTime::Weekday() const {
  return static_cast<int>(
      std::chrono::weekday(std::chrono::sys_days(std::chrono::days(DayOf(seconds_)))).c_encoding());
}

std::string DateTime::Format(std::string_view pattern) const {
  std::string result;
  while (!pattern.empty()) {
    const char letter = pattern[0];
    const std::size_t length = std::min(pattern.find_first_not_of(letter), pattern.size());
    int part = 0;
    switch (letter) {
      case 'y':
        part = length > 2 ? Year() : Year() % 100;
        break;
      case 'M':
        part = Month();
        break;
      case 'd':
        part = Day();
        break;
      case 'H':
        part = Hour();
        break;
      case 'm':
        part = Minute();
        break;
      case 's':
        part = Second();
        break;
      default:
        result += letter;
        pattern.remove_prefix(1);
        continue;
    }
    const std::string digits = std::to_string(part);
    if (digits.size() < length) result.append(length - digits.size(), '0');
    result += digits;
    pattern.remove_prefix(length);
  }
  return result;
}

DateTime DateTime::operator+(std::int64_t seconds) const {
  DateTime moved;
  moved.seconds_ = seconds_ + seconds;
  return moved;
}

}  // namespace platform
