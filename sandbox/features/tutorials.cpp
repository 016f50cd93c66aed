#include "sandbox/feature.h"
#include "sandbox/pavilion.h"

namespace sandbox {

namespace {

constexpr i64 kFirst = 1, kMap = 2, kTown = 6, kGarden = 7, kSmithy = 8, kEngraving = 9;

JsonCollection Open(const Call& call) {
  return call.town.Status().GetObject("tutorial_ids").Collection();
}

// The garden's lesson plants something in the second bed, and that of the map leads to the first stage:
// whoever has done that knows how.
bool IsKnown(const Call& call) {
  if (call.Int(0) == kMap) return call.town.state.GetObject("quests").Dictionary().Count() > 0;
  return call.Int(0) == kGarden &&
         Number(FindIn(call.town.List("seedbeds"), "seedbed_number", 2), "seedbed_state") != 0;
}

// Only what nobody wears can be engraved, so the guide has brought a blade.
void BringBlade(Town& town) {
  constexpr i64 kPlainSword = 10101101;
  const auto isFree = [](const JsonObject& piece) {
    return Is(piece, "equipment_id", kPlainSword) && piece["card_seq_id"].As<i64>() == 0;
  };
  if (std::ranges::none_of(town.List("equipments"), isFree)) town.GainEquipment(kPlainSword);
}

// Where a lesson leads, the builders are done by then.
void OpenHouse(const Town& town, const char* id) {
  JsonDictionary house = FindIn(town.List("buildings"), "building_id", id);
  if (Is(house, "state", "1")) house.Set("state", "0");
}

// Somebody has to be sleepy when the pavilion is shown, and its first room free, also after a lesson that was
// left in the middle.
void FindSleepyHero(const Town& town) {
  GetUp(town, FindIn(town.List("pavilion_rooms"), "room_number", 1));
  constexpr i64 kYawn = 5, kInADeck = 1;
  const JsonCollection here = Filter(
      town.List("cards"), [](const JsonObject& hero) { return hero["location"].As<i64>() <= kInADeck; });
  const bool isFound = std::ranges::any_of(
      here, [](const JsonObject& hero) { return hero["soul"].As<i64>() < hero["max_soul"].As<i64>(); });
  if (!isFound && here.Count() > 0) Add(here.At(0).Dictionary(), "soul", -kYawn);
}

// Who has come back in the middle of the first one goes on behind the last point that was reached. Their
// numbers say nothing about their order: the birth is 6, the home after it 2.
JsonObject Enter(Call& call) {
  const JsonCollection commands =
      World::Instance().Story("tutorial-" + call.Text(0))["commands"].Collection();
  if (commands.IsNothing() || IsKnown(call)) {  // nothing to tell: it is over at once
    return JsonDictionary::Of(
        {{"commands", JsonCollection::Of({JsonDictionary::Of({{"command_type", "complete"}})})}});
  }
  call.town.state.Set("lesson", call.Arg(0));
  if (call.Int(0) == kEngraving) BringBlade(call.town);
  if (call.Int(0) == kTown) FindSleepyHero(call.town);
  if (call.Int(0) == kGarden) OpenHouse(call.town, "garden");
  if (call.Int(0) == kSmithy || call.Int(0) == kEngraving) OpenHouse(call.town, "smithy");
  const i64 reached = Number(FindIn(Open(call), "tutorial_id", call.Arg(0)), "tutorial_stage");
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
       call.town.state.Set("lesson", nullptr);
       call.town.Status().Set("tutorial_ids", Filter(Open(call), [&](const JsonObject& open) {
                                return !Is(open, "tutorial_id", call.Arg(0));
                              }));
       return true;
     }},
    {"Tutorial.set_first_tutorial_progress",
     [](Call& call) -> JsonObject {
       if (JsonDictionary first = FindIn(Open(call), "tutorial_id", kFirst); !first.IsNothing())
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

}  // namespace sandbox
