#pragma once
#include "sandbox/records.h"

namespace sandbox {

// A special skill that the player used before a certain turn of a round.
struct SpecialUse {
  i64 turn = 0, slot = 0;
  i64 price = 0;  // only where its turn has to take it, for the round begins with it unpaid
};

// Whether one element hurts the other more.
bool Beats(std::string_view one, std::string_view other);

// What a skill of this level does, of a value that its text tells for the first.
i64 Taught(i64 value, i64 level);

// Fights one round out and writes down how it is shown. The same fighters, number and special skills always
// give the same round, so that one is told again from its middle when the player steps in.
//
// Fighters are unit records with their strength in them; the player's come first.
class Round {
 public:
  Round(JsonCollection units, i64 number, std::vector<SpecialUse> specials);

  // What the player sees from this turn on: "units" as they stand then, and "turns".
  JsonDictionary Play(i64 from);

  // Afterwards this one strikes all others down, as a story may want it. Gives the turn, for the others.
  JsonDictionary Overwhelm(i64 actor);

  // After it, the fighters as they are at its end.
  const JsonCollection& Units() const { return units_; }
  bool IsWon() const { return !Stands("left"); }
  bool IsLost() const { return !Stands("right"); }

  static void Fade(JsonDictionary unit);  // it mends; what others have done to it lasts for a round less

 private:
  struct Blow;
  JsonDictionary Unit(i64 at) const { return units_.At(at).Dictionary(); }
  i64 Chance(i64 turn, i64 draw) const;  // 0 to 99
  bool Stands(std::string_view side) const;
  bool IsUp(i64 at) const { return Number(Unit(at), "now_life") > 0; }
  std::vector<i64> Standing(std::string_view side) const;
  i64 Front(i64 actor) const;
  std::vector<i64> Targets(i64 actor, i64 range) const;

  void Begin();
  JsonDictionary Turn(i64 actor, i64 turn);
  JsonDictionary Miss(i64 actor, i64 turn);  // whoever cannot move
  JsonDictionary Suffer(i64 actor);          // nothing for who is well
  JsonDictionary Attack(i64 actor, i64 turn);
  JsonDictionary Skill(i64 actor, i64 turn, const JsonDictionary& skill);
  JsonDictionary Special(const SpecialUse& use);
  JsonDictionary Hit(i64 actor, i64 target, i64 turn, const Blow& blow);
  bool Rouse(i64 hero);
  JsonDictionary Heal(i64 target, i64 life, bool special, bool purifies);
  i64 Fallen() const;
  JsonDictionary Raise(i64 fallen, i64 percent);
  JsonObject Approach(i64 actor, i64 target) const;
  JsonObject Return(i64 actor, i64 target, bool cutsThrough) const;
  JsonDictionary Changed(i64 target, const char* movie, const char* sound) const;
  void Leave(i64 actor, const std::vector<i64>& targets, const JsonCollection& effects, i64 turn,
             std::vector<JsonObject>& shown, i64 level = 1);

  JsonCollection units_;
  i64 number_;
  std::vector<SpecialUse> specials_;
};

}  // namespace sandbox
