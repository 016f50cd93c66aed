#pragma once
#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace platform {

// A date and a time of day as the wall clock shows them. No time zone is ever converted.
class DateTime {
 public:
  DateTime() = default;  // 1970-01-01 00:00:00
  DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);

  // "YYYY-MM-DD hh:mm" with or without ":ss"; the date also with "/", before the time also a "T".
  // Nothing when the text is anything else, or no day that exists.
  static std::optional<DateTime> Read(std::string_view text);

  int Year() const;
  int Month() const;
  int Day() const;
  int Hour() const;
  int Minute() const;
  int Second() const;
  int Weekday() const;  // 0 is Sunday

  // yyyy or yy, M, d, H, m and s stand for the parts, doubled (MM) for at least two digits; all else stays.
  std::string Format(std::string_view pattern) const;

  DateTime operator+(std::int64_t seconds) const;
  DateTime operator-(std::int64_t seconds) const { return *this + -seconds; }
  std::int64_t operator-(DateTime other) const { return seconds_ - other.seconds_; }  // in seconds
  friend auto operator<=>(DateTime, DateTime) = default;

 private:
  std::int64_t seconds_ = 0;
};

}  // namespace platform
