#pragma once
#include "core/model.h"

namespace Korvath::Models {

// The event message of a hero.
struct EventMessageInfo : Model {
  explicit EventMessageInfo(const JsonDictionary& from = {});
  std::string eventId = in.Str("event_id");
  i64 itemId = in.I64("item_id");
  i64 cardId = in.I64("card_id");
  std::string cardName = in.Str("card_name");
  std::string message = in.Str("message");
  i32 animationStatus = in.I32("animation_status");  // names the screen that plays it
};

// A prize with the message that presents it.
struct EventPrize : Model {
  explicit EventPrize(const JsonDictionary& from = {});
  struct Prize : Model {
    using Model::Model;
    i64 itemId = in.I64("item_id");
    i64 iconId = in.I64("icon_id");
    std::string itemName = in.Str("item_name");
    i64 quantity = in.I64("quantity");
    std::string description = in.Str("description");
  };

  Shared<Prize> prize = in.Rec<Prize>("prize");
  Shared<EventMessageInfo> messageInfo = in.Rec<EventMessageInfo>("event_message_info");
};

}  // namespace Korvath::Models
