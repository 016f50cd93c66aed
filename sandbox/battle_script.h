#pragma once
#include <vector>

#include "sandbox/records.h"

// How a round is shown: the client's script for it, and where and with what its fighters stand.
namespace sandbox {

enum class Way { Stays, Runs, Leaps, Fades };  // how somebody comes to whom he strikes

// How a job fights: its weapon's sound and movie, whether it needs to come near, and what its blows may
// leave.
struct Weapon {
  i64 job;
  const char *sound, *movie;
  Way way;
  const char* leaves = "";
  i64 value = 0;
};
const Weapon& WeaponOf(const JsonDictionary& unit);

bool IsOwn(const JsonDictionary& unit);  // one of the player's

// Where somebody stands on the field, in cells. The enemies look the other way.
struct Place {
  double x, z;
};
Place PlaceOf(const JsonDictionary& unit);

i64 ShownSkill(i64 skill);  // by this number it has a name and a movie

using Members = std::initializer_list<std::pair<std::string_view, JsonObject>>;
JsonDictionary Node(const char* type, Members members);
// These last exactly so many frames, 30 a second.
JsonDictionary Timed(const char* type, i64 frames, Members members = {});
JsonDictionary Together(std::vector<JsonObject> children);
JsonDictionary InOrder(std::vector<JsonObject> children);
// The fighter moves, and after this wait everything else happens. What begins together with its parents
// counts its first frame several times, so the wait is longer than the motion takes to its blow.
JsonDictionary Strike(i64 actor, const char* motion, i64 frames, i64 hit, std::vector<JsonObject> blows);
JsonDictionary Voice(i64 actor, bool critical);
JsonDictionary Sigh(i64 actor);  // whose blow has met nobody
JsonDictionary Run(i64 actor, i64 frames, const JsonDictionary& to, bool isFromAfar = false);
JsonDictionary TurnOf(i64 actor, i64 turn, const std::vector<i64>& targets, i64 skill, i64 power,
                      const JsonObject& command);

}  // namespace sandbox
