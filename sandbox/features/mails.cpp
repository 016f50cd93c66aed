#include "platform/system/clock.h"
#include "sandbox/feature.h"
#include "sandbox/goods.h"

namespace sandbox {

namespace {

constexpr i64 kWeek = 7 * 24 * 3600;

// What nobody fetched in time is gone, and what was received is remembered for a week.
void DropOld(Town& town) {
  const platform::DateTime now = platform::Clock::Now();
  town.state.Set("mails", Filter(town.List("mails"), [&](const JsonObject& mail) {
                   const bool isOpened = mail["opened"].As<i64>() == 1;
                   const auto end =
                       platform::DateTime::Read(mail[isOpened ? "update_at" : "expire_date"].ToString());
                   return !end || now < *end + (isOpened ? kWeek : 0);
                 }));
}

void Gain(Town& town, const JsonDictionary& mail) {
  const std::string type = mail.GetObject("obtain_type").ToString();
  if (type == "item") return town.GainItem(mail.GetObject("icon_id"), Number(mail, "obtain_count"));
  if (type != "card") return town.Gain(JsonDictionary::Of({{type, mail.GetObject("obtain_count")}}));
  for (i64 count = Number(mail, "obtain_count"); count > 0; --count) {
    const JsonDictionary hero = town.GainHero(mail.GetObject("icon_id"));
    if (const i64 level = Number(mail, "level"); level > 1) town.SetLevel(hero, level);
  }
}

bool HasRoom(const Town& town, const JsonDictionary& mail) {
  const JsonObject id = mail.GetObject("icon_id"), none = 0;
  if (Is(mail, "obtain_type", "item")) return RoomFor(town, id, none) == Room::Enough;
  return !Is(mail, "obtain_type", "card") || RoomFor(town, none, id) == Room::Enough;
}

JsonObject Open(Call& call) {
  JsonCollection statuses = JsonCollection::Of({});
  i64 received = 0;
  for (const i64 id : call.Ints(0)) {
    JsonDictionary mail = FindIn(call.town.List("mails"), "mail_id", id);
    if (mail.IsNothing() || Number(mail, "opened") == 1) throw Refused("there is no such present");
    const bool hasRoom = HasRoom(call.town, mail);
    if (hasRoom) {
      Gain(call.town, mail);
      mail.Set("opened", 1);
      mail.Set("update_at", Town::TimeText(Town::Now()));
      ++received;
    }
    statuses.AddObject(JsonDictionary::Of({{"mail_id", id}, {"received", hasRoom ? 1 : 0}}));
  }
  return JsonDictionary::Of({{"opened_count", static_cast<i64>(statuses.Count())},
                             {"received_count", received},
                             {"status_list", statuses}});
}

// What ends first comes first, and of the received what came last.
JsonObject Subjects(Call& call) {
  std::vector<JsonObject> sorted;
  for (const JsonObject& mail : call.town.List("mails")) sorted.push_back(mail);
  const auto isOpened = [](const JsonObject& mail) { return mail["opened"].As<i64>() == 1; };
  std::ranges::stable_sort(sorted, [&](const JsonObject& one, const JsonObject& other) {
    if (isOpened(one) != isOpened(other)) return isOpened(other);
    return isOpened(one) ? one["update_at"].ToString() > other["update_at"].ToString()
                         : one["expire_date"].ToString() < other["expire_date"].ToString();
  });
  JsonCollection mails = JsonCollection::Of({});
  for (const JsonObject& mail : sorted) mails.AddObject(mail);
  return mails;
}

const Commands mails = {
    {"MailBox.update",
     [](Call& call) -> JsonObject {
       DropOld(call.town);
       return true;
     }},
    {"MailBox.get_summary", [](Call& call) { return call.town.UserBlock().GetObject("status")["mail_box"]; }},
    {"MailBox.get_subjects", Subjects},
    {"MailBox.open", Open},
};

}  // namespace

}  // namespace sandbox
