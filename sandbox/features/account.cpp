#include "platform/system/clock.h"
#include "sandbox/feature.h"

namespace sandbox {

namespace {

JsonObject AppInit(Call& call) {
  Add(call.town.state, "visits", 1);
  JsonDictionary body = call.Written("General.app_init").Dictionary();
  const World& world = World::Instance();
  body.Set("jobs", world.Table("heroes", "jobs"));
  body.Set("special_skills", world.Table("heroes", "special_skills"));
  Merge(body, world.File("heroes")["skill_names"].Dictionary());
  body.Set("user_settings", Json::Deserialize(call.account.GetObject("user_settings").ToString()));
  return body;
}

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

const Commands account = {
    {"General.app_init", AppInit},
    {"User.set_guest_name",
     [](Call& call) -> JsonObject {
       if (call.account.GetObject("nickname").ToString().empty()) OpenTutorials(call.town);
       call.account.Set("nickname", call.Arg(0));
       return call.Written("User.set_guest_name");
     }},
    {"User.set_user_settings",
     [](Call& call) -> JsonObject {
       call.account.Set("user_settings", call.Arg(0));
       return call.Written("User.set_user_settings");
     }},
};

}  // namespace

}  // namespace sandbox
