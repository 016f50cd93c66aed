#include "platform/system/clock.h"
#include "platform/text.h"
#include "sandbox/feature.h"

namespace sandbox {

namespace {

// Some lessons come only with what a stage opens.
bool IsDue(const Town& town, i64 lesson) {
  for (const JsonObject& opening : World::Instance().Table("places", "openings")) {
    for (const JsonObject& id : opening["lessons"].Collection()) {
      if (id.As<i64>() == lesson)
        return town.state.GetObject("quests").Dictionary().ContainsKey(opening["quest_id"].ToString());
    }
  }
  return true;
}

// A new player is led by the hand.
void OpenTutorials(Town& town) {
  JsonCollection open = JsonCollection::Of({});
  constexpr i64 kLast = 40, kPalace = 30;  // the palace tells by itself
  for (i64 id = 1; id <= kLast; ++id) {
    if (id == kPalace || (IsDue(town, id) && World::Instance().HasStory("tutorial-" + std::to_string(id))))
      open.AddObject(JsonDictionary::Of({{"tutorial_id", id}, {"tutorial_stage", 1}}));
  }
  town.Status().Set("tutorial_ids", open);
  if (town.List("cards").Count() == 0)  // the town begins with its name
    Member(town.state, "history").Set("create_at", platform::Clock::Now().Format("yyyy/MM/dd"));
}

bool HasName(const Call& call) {
  return !call.account.GetObject("nickname").ToString().empty();
}

// The first heroes still wait for a player whom nobody leads to them. Earlier versions could keep a name
// without the town that begins with it.
bool HasLostTheWay(const Town& town) {
  return town.List("companions").Count() > 0 && !town.Status().ContainsKey("tutorial_ids");
}

JsonObject AppInit(Call& call) {
  Add(call.town.state, "visits", 1);
  if (HasName(call) && HasLostTheWay(call.town)) OpenTutorials(call.town);
  JsonDictionary body = call.Written("General.app_init").Dictionary();
  const World& world = World::Instance();
  body.Set("jobs", world.Table("heroes", "jobs"));
  body.Set("special_skills", world.Table("heroes", "special_skills"));
  Merge(body, world.File("heroes")["skill_names"].Dictionary());
  body.Set("user_settings", Json::Deserialize(call.account.GetObject("user_settings").ToString()));
  return body;
}

using Characters = std::pair<char32_t, char32_t>;  // the first and the last of a row

bool IsAmong(std::initializer_list<Characters> rows, char32_t one) {
  return std::ranges::any_of(rows,
                             [one](const Characters& row) { return row.first <= one && one <= row.second; });
}

// A name stays for ever, and others read it, too.
JsonObject JudgeName(const std::string& name) {
  enum : int { Success, Invalid, LimitOver };
  constexpr std::size_t kLongest = 10;
  const auto result = [](int code) { return JsonDictionary::Of({{"result_code", code}}); };
  bool isSeen = false;
  for (std::string_view rest = name; !rest.empty();) {
    const char32_t one = platform::TakeCharacter(rest);
    const bool turnsOrEndsLines = IsAmong({{0, 0x1F}, {0x7F, 0x9F}, {0x2028, 0x202E}, {0x2066, 0x2069}}, one);
    if (turnsOrEndsLines || one == '<' || one == '>') return result(Invalid);
    isSeen = isSeen || !IsAmong({{0x20, 0x20},
                                 {0xA0, 0xA0},
                                 {0xAD, 0xAD},
                                 {0x115F, 0x1160},
                                 {0x2000, 0x200F},
                                 {0x202F, 0x202F},
                                 {0x205F, 0x2064},
                                 {0x2800, 0x2800},
                                 {0x3000, 0x3000},
                                 {0x3164, 0x3164},
                                 {0xFE00, 0xFE0F},
                                 {0xFEFF, 0xFEFF},
                                 {0xFFA0, 0xFFA0}},
                                one);
  }
  if (!isSeen) return result(Invalid);
  return result(platform::CountCharacters(name) > kLongest ? LimitOver : Success);
}

const Commands account = {
    {"General.app_init", AppInit},
    {"User.check_available_nickname", [](Call& call) -> JsonObject { return JudgeName(call.Text(0)); }},
    {"User.set_guest_name",
     [](Call& call) -> JsonObject {
       const JsonObject judged = JudgeName(call.Text(0));
       if (judged["result_code"].As<int>() != 0) return judged;
       if (!HasName(call)) OpenTutorials(call.town);
       call.account.Set("nickname", call.Arg(0));
       return judged;
     }},
    {"User.set_user_settings",
     [](Call& call) -> JsonObject {
       call.account.Set("user_settings", call.Arg(0));
       return call.Written("User.set_user_settings");
     }},
};

}  // namespace

}  // namespace sandbox
