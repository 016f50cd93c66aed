#include "sandbox/tutorials.h"

#include "sandbox/feature.h"
#include "sandbox/pavilion.h"
#include "sandbox/terms.h"

namespace sandbox {

namespace {

constexpr i64 kFirst = 1;

JsonCollection Open(const Town& town) {
  return town.Status().GetObject("tutorial_ids").Collection();
}

// The garden's lesson plants something in the second bed, that of the map leads to the first stage, and that
// of the castle to its first floor: whoever has done that knows how.
bool IsKnown(const Town& town, i64 lesson) {
  if (lesson == kMapLesson) return town.state.GetObject("quests").Dictionary().Count() > 0;
  if (lesson == kCastleLesson) {
    const JsonDictionary castle = town.state.GetObject("tower").Dictionary();
    return Number(castle, "tower_number_record") > 0 || castle.GetObject("crew").Collection().Count() > 0;
  }
  return lesson == kGardenLesson &&
         Number(FindIn(town.List("seedbeds"), "seedbed_number", 2), "seedbed_state") != 0;
}

// Only what nobody wears can be engraved, so the guide has brought a blade, and a stone if none is left.
void BringBlade(Town& town) {
  constexpr i64 kPlainSword = 10101101, kBlankSeal = 13010001;
  if (town.Quantity(kBlankSeal) == 0) town.GainItem(kBlankSeal, 1);
  const auto isFree = [](const JsonObject& piece) {
    return Is(piece, "equipment_id", kPlainSword) && piece["card_seq_id"].As<i64>() == 0;
  };
  if (std::ranges::none_of(town.List("equipments"), isFree)) town.GainEquipment(kPlainSword);
}

// Where a lesson leads, the builders are done by then.
void OpenHouse(Town& town, const char* id) {
  JsonDictionary house = FindIn(town.List("buildings"), "building_id", id);
  if (Is(house, "state", "1")) house.Set("state", "0");
}

JsonDictionary FirstRoom(const Town& town) {
  return FindIn(town.List("pavilion_rooms"), "room_number", 1);
}

// Somebody has to be sleepy when the pavilion is shown, its first room free, and nobody in the others, who
// would stand before him. False while all are away, or the builders there.
bool FindSleepyHero(Town& town) {
  if (Is(FindIn(town.List("buildings"), "building_id", "pavilion"), "state", "1")) return false;
  for (const JsonObject& room : town.List("pavilion_rooms")) GetUp(town, room.Dictionary());
  constexpr i64 kYawn = 5;
  const JsonCollection here = Filter(
      town.List("cards"), [](const JsonObject& hero) { return hero["location"].As<i64>() <= kInADeck; });
  if (here.Count() == 0) return false;
  const bool isFound = std::ranges::any_of(
      here, [](const JsonObject& hero) { return hero["soul"].As<i64>() < hero["max_soul"].As<i64>(); });
  if (!isFound) Add(here.At(0).Dictionary(), "soul", -kYawn);
  return true;
}

// Who has come back in the middle of the first one goes on behind the last point that was reached. Their
// numbers say nothing about their order: the birth is 6, the home after it 2.
JsonObject Enter(Call& call) {
  const JsonCollection commands =
      World::Instance().Story("tutorial-" + call.Text(0))["commands"].Collection();
  if (commands.IsNothing() || IsKnown(call.town, call.Int(0))) {  // nothing to tell: it is over at once
    return JsonDictionary::Of(
        {{"commands", JsonCollection::Of({JsonDictionary::Of({{"command_type", "complete"}})})}});
  }
  if (call.Int(0) == kTownLesson && !FindSleepyHero(call.town))  // it comes another time
    return JsonDictionary::Of({{"commands", JsonCollection::Of({})}});
  call.town.state.Set("lesson", call.Arg(0));
  if (call.Int(0) == kEngravingLesson) BringBlade(call.town);
  if (call.Int(0) == kGardenLesson) OpenHouse(call.town, "garden");
  if (call.Int(0) == kSmithyLesson || call.Int(0) == kEngravingLesson) OpenHouse(call.town, "smithy");
  const i64 reached = Number(FindIn(Open(call.town), "tutorial_id", call.Arg(0)), "tutorial_stage");
  std::size_t from = 0, at = 0;
  for (const JsonObject& command : commands) {
    ++at;
    if (Is(command, "command_type", "checkpoint") && command["point"].As<i64>() == reached) from = at;
  }
  JsonCollection rest = JsonCollection::Of({});
  for (at = from; at < commands.Count(); ++at) rest.AddObject(commands.At(at));
  return JsonDictionary::Of({{"commands", rest}});
}

const Commands tutorials = {
    {"Tutorial.enter", Enter},
    {"Tutorial.complete",
     [](Call& call) -> JsonObject {
       EndLesson(call.town, call.Arg(0));
       return true;
     }},
    {"Tutorial.set_first_tutorial_progress",
     [](Call& call) -> JsonObject {
       if (JsonDictionary first = FindIn(Open(call.town), "tutorial_id", kFirst); !first.IsNothing())
         first.Set("tutorial_stage", call.Arg(0));
       return true;
     }},
    {"Tutorial.quest_bet_full_recovery",
     [](Call& call) -> JsonObject {
       call.town.state.Set("jewels", nullptr);  // all of them are there again
       return true;
     }},
};

}  // namespace

void EndLesson(Town& town, const JsonObject& id) {
  if (id.As<i64>() == kTownLesson && Is(town.state, "lesson", id)) GetUp(town, FirstRoom(town));
  // Whoever passes over the rest while he says yes to the smithy's piece still gets it, until he is home.
  if (id.As<i64>() != kSmithyLesson) town.state.Set("lesson", nullptr);
  town.Status().Set("tutorial_ids",
                    Filter(Open(town), [&](const JsonObject& open) { return !Is(open, "tutorial_id", id); }));
}

// What was done in it is not done anew: whoever has planted something knows how. The first fight is explained
// by its lesson alone, which begins on the map, so the player is led there again.
void LeaveLesson(Town& town) {
  const JsonObject lesson = town.state.GetObject("lesson");
  if (Is(town.state, "lesson", kTownLesson)) GetUp(town, FirstRoom(town));
  if (Is(town.state, "lesson", kGardenLesson) && IsKnown(town, kGardenLesson)) EndLesson(town, lesson);
  if (Is(town.state.GetObject("sortie").Dictionary(), "quest_id",
         World::Instance().Table("places", "main_quests").At(0)["quest_id"]) &&
      !FindIn(Open(town), "tutorial_id", kMapLesson).IsNothing())
    town.state.Set("sortie", nullptr);
  town.state.Set("lesson", nullptr);
}

}  // namespace sandbox
