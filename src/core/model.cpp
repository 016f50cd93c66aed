/*
 * Reads single members of a map for records, testing `from_` first so that a record made from
 * nothing gets zeros and empty texts, not the defaults.
 */
#include "core/model.h"

#include "platform/log.h"
#include "platform/system/clock.h"
#include "platform/text.h"

namespace Korvath {

i64 Reader::I64(std::string_view key, i64 otherwise) const {
  return from_ ? from_->GetValue(key, otherwise) : 0;
}

i32 Reader::I32(std::string_view key, i32 otherwise) const {
  // 4294967297 comes out as 1.
  return static_cast<i32>(I64(key, otherwise));
}

std::string Reader::Str(std::string_view key, std::string_view otherwise) const {
  return from_ ? from_->GetValue(key, otherwise) : std::string();
}

bool Reader::Flag(std::string_view key, bool otherwise) const {
  return from_ && from_->GetValue(key, otherwise);
}

platform::DateTime Reader::Time(std::string_view key) const {
  if (!from_) return {};
  const JsonObject member = Object(key);
  if (const auto time = platform::DateTime::Read(member.ToString())) return *time;
  // A missing or null date passes without this warning; both cases then get the current time.
  if (!member.IsNothing()) WarnOfKind(key);
  return platform::Clock::Now();
}

JsonObject Reader::Object(std::string_view key) const {
  return from_ ? from_->GetObject(key) : JsonObject();
}

bool Reader::IsOpen(std::string_view key, When gate) const {
  const JsonObject* member = Find(key);
  if (!member) return false;
  if (gate == When::Present || member->IsNothing()) return gate == When::Present;
  // The member is not null here: the number 5 passes `NotNull`, but under `Object` it warns and
  // gives no record.
  if (gate == When::NotNull || member->IsDictionary()) return true;
  WarnOfKind(key);
  return false;
}

void Reader::WarnOfKind(std::string_view key) {
  platform::log::Warning([&] { return platform::Format("'{0}' is of the wrong kind.", key); });
}

}  // namespace Korvath
