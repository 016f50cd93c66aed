#include "platform/system/clock.h"
#include "sandbox/feature.h"
#include "sandbox/reports.h"
#include "sandbox/tutorials.h"

namespace sandbox {

namespace {

constexpr i64 kLight = 50010001;

// What pairs have for the player, who has heard their story.
JsonCollection Presents(const Town& town) {
  return Map(town.List("thanks"), [](const JsonObject& pair) {
    const World& world = World::Instance();
    JsonDictionary present = Pick(world.Item(kLight), {"item_id", "icon_id", "item_name", "description"});
    present.Set("quantity", 1);
    for (const auto& [who, ending] : {std::pair{"card_id", "_1"}, {"coupling_card_id", "_2"}}) {
      const JsonDictionary hero = world.Hero(pair[who]);
      for (const char* key : {"card_id", "card_name", "job_id", "tribe", "rarity", "color_type"})
        present.Set(std::string(key) + ending, hero.GetObject(key));
    }
    return present;
  });
}

// On the day's first visit: which place of the weekdays opens today.
JsonCollection Posters(const Town& town) {
  if (!town.IsToBeGreeted()) return JsonCollection::Of({});
  const std::string today = std::to_string(platform::Clock::Now().Weekday());
  return JsonCollection::Of(
      {JsonDictionary::Of({{"poster_id", today}, {"image_url", "banner/weekday_" + today + ".png"}})});
}

const Commands home = {
    {"Home.get",
     [](Call& call) -> JsonObject {
       LeaveLesson(call.town);
       Commands::Find("MailBox.update")(call);  // what has ended is not reported
       JsonDictionary body = JsonDictionary::Of(
           {{"report", ReportsFor(call.town, !call.Arg(0).As<bool>())}, {"poster", Posters(call.town)}});
       body.Set("has_quest", !call.town.state.GetObject("sortie").IsNothing());
       body.Set("has_battle_tower", !call.town.state.GetObject("tower")["fight"].IsNothing());
       if (const JsonCollection presents = Presents(call.town); presents.Count() > 0)
         body.Set("love_bonus", presents);
       return body;
     }},
    {"CardLove.receive_love_bonus",
     [](Call& call) -> JsonObject {
       if (const auto count = static_cast<i64>(call.town.List("thanks").Count()); count > 0)
         call.town.GainItem(kLight, count);
       call.town.state.Set("thanks", nullptr);
       return true;
     }},
};

}  // namespace

}  // namespace sandbox
