#pragma once
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "sandbox/world.h"

namespace sandbox {

constexpr i64 kAfterClassUp = 2;  // how "can_rarity_up" tells that a hero finds his way first

// A hero's own: those of the parents, or else what is told of whoever joins by a story.
JsonCollection RunesOf(const JsonDictionary& owned);

// A change that the server's rules do not allow. Nothing of the command has happened then.
struct Refused : std::runtime_error {
  explicit Refused(const std::string& why, int code = 500) : std::runtime_error(why), code(code) {}
  int code;
};

// What one player owns and has under way: world/player.json or new_player.json, and all that has changed
// since. What has a time keeps the moment of its end as "ends_at".
class Town {
 public:
  explicit Town(JsonDictionary state) : state(std::move(state)) {}
  // The state of a player who has just come; "new_player" begins at the beginning.
  static JsonDictionary Begin(std::string_view as = "player");

  JsonDictionary state;

  JsonCollection List(std::string_view name) const { return state.GetObject(name).Collection(); }
  JsonDictionary Resources() const { return state.GetObject("resources").Dictionary(); }
  JsonDictionary Status() const { return state.GetObject("status").Dictionary(); }

  // --- as owned; they throw for what the player does not own
  JsonDictionary Hero(const JsonObject& cardSeqId) const;
  JsonDictionary Equipment(const JsonObject& equipmentSeqId) const;
  JsonDictionary Deck(const JsonObject& deckIndex) const;
  i64 Quantity(const JsonObject& itemId) const;
  bool HasMet(const JsonObject& cardId) const;  // also whoever has left since
  bool IsHere(const JsonObject& cardId) const;  // or waits in a letter that is still to be opened

  // --- as answers tell them, with all that the records read
  JsonDictionary HeroRecord(const JsonDictionary& owned) const;
  JsonDictionary HeroRecord(i64 cardSeqId) const { return HeroRecord(Hero(cardSeqId)); }
  JsonDictionary EquipmentRecord(const JsonDictionary& owned, bool withWearer = true) const;
  // The hero's numbers, were the piece worn.
  JsonDictionary WouldBe(const JsonDictionary& owned, const JsonDictionary& equipment, i64 partSlot) const;
  JsonDictionary DeckRecord(const JsonDictionary& owned) const;
  JsonDictionary ItemRecord(const JsonDictionary& owned) const;
  JsonDictionary UserBlock() const;  // what every answer carries
  bool IsToBeGreeted() const;        // on the day's first visit, until it has happened
  // A thing that was used and still works, by "item_id" or its kind, "sub_category"; nothing when there is
  // none.
  JsonDictionary AtWork(std::string_view key, i64 value) const;

  // --- changes
  // "magic", "money", "resource_1" …, "battle_coin"; and {"item_id": …, "quantity": …}.
  void Pay(const JsonDictionary& price);  // all of it, or Refused
  void Gain(const JsonDictionary& reward);
  bool UseUp(JsonDictionary atWork);  // of what helps with so many pieces of work one; false for nothing
  void GainItem(const JsonObject& itemId, i64 quantity);  // below 0: takes away
  JsonDictionary GainHero(const JsonObject& cardId);      // level 1, as owned
  void RecordBirth(const JsonDictionary& hero, const JsonObject& parent, const JsonObject& other);
  // Waits among the presents for a month.
  void Send(const JsonDictionary& present);
  void SendHero(const JsonObject& cardId, const std::string& subject, const std::string& text, i64 level = 1);
  void Inherit(JsonDictionary hero, const JsonObject& skillId);  // a skill of other jobs
  void InheritUsual(const JsonDictionary& hero);                 // the one told of him, unless he has one
  JsonDictionary GainEquipment(const JsonObject& equipmentId, i64 level = 0);
  void GainExp(JsonDictionary hero, i64 exp);  // and levels with it
  void GainTrust(JsonDictionary hero, i64 exp);
  void GainUserExp(i64 exp);
  void SetLevel(JsonDictionary hero, i64 level);
  void Equip(JsonDictionary hero, JsonDictionary equipment, i64 partSlot);
  void TakeOff(JsonDictionary equipment);
  void Crowd(std::size_t heroes, std::size_t equipments);  // more than anybody could have, for measurements
  void RemoveHeroes(const std::vector<i64>& cardSeqIds);   // Refused for who is needed
  i64 NewId();

  // --- time
  static i64 Now();  // unix seconds
  static std::string TimeText(i64 unixSeconds);
  static std::string Today(i64 daysLater = 0);
  static bool WasToday(const JsonObject& day);         // or tomorrow, before the clock was set back
  static i64 Rest(const JsonDictionary& record);       // seconds until its "ends_at"
  static JsonDictionary Timed(JsonDictionary record);  // brings "rest_time" and "complete_at" up to date
  static void EndIn(Changeable auto&& record, i64 seconds) {
    record.Set("ends_at", Now() + seconds);
    record.Set("lasts", seconds);
    Timed(record);
  }
  void ShortenWaits();  // where the clock was set back: nothing takes longer than when it began
  // Dates of the tables, told from the day on which this player came.
  JsonObject Dated(const JsonObject& value) const;
};

}  // namespace sandbox
