/*
 * Holds one deck as read from JSON, where each field fills itself by key from the reader while the
 * record is constructed.
 */
#pragma once
#include "core/model.h"
#include "records/card.h"

namespace Korvath::Models {

struct Deck : Model {
  explicit Deck(const JsonDictionary& from = {});
  i64 GetLevelSum() const;
  struct EventEquipmentActivateId : Model {
    using Model::Model;
    i64 eventId = in.I64("event_id");
  };

  i32 deckIndex = in.I32("deck_index");
  // Kept as text with "0" as its fallback, so compare it with strings, not numbers.
  std::string strategyId = in.Str("strategy_id", "0");
  std::string strategyName = in.Str("strategy_name");
  i32 maxExpandableDeckCapacity = in.I32("max_expandable_deck_capacity");
  List<Card> cards = in.Recs<Card>("cards", Missing::Empty);
  List<EventEquipmentActivateId> eventEquipmentActivateIds =
      in.Recs<EventEquipmentActivateId>("event_equipment_activate_ids", Missing::Empty);
};

}  // namespace Korvath::Models
