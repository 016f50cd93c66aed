/*
 * Reads the two answers about the birth of a hero: the draw itself with its cards and messages,
 * and the wait with its price in magic. Both are filled while they are constructed and need no
 * further call.
 */
#pragma once
#include "records/card.h"

namespace Korvath::Models {

// The birth of a hero.
struct GachaDraw : Model {
  struct Messages : Model {
    struct MessageInfo : Model {
      using Model::Model;
      i64 cardId = in.I64("card_id");
      std::string cardName = in.Str("card_name");
      std::string message = in.Str("message");
      // A number in spite of its name, so 64 bits and not text.
      i64 openVoiceName = in.I64("open_voice_name");
    };

    using Model::Model;
    i64 messageType = in.I64("message_type");
    std::string conversationId = in.Str("conversation_id");
    Shared<MessageInfo> message1 = in.Rec<MessageInfo>("message_1");
    Shared<MessageInfo> message2 = in.Rec<MessageInfo>("message_2");
    Shared<MessageInfo> bornMessage = in.Rec<MessageInfo>("born_message");
  };

  explicit GachaDraw(const JsonDictionary& from = {});
  List<Card> cards = in.Recs<Card>("cards");
  i64 needMagic = in.I64("need_magic");
  Shared<Messages> messages = in.Rec<Messages>("messages");
  // Stays a number, so compare it with 0 and do not expect a bool.
  i64 specialEffectFlg = in.I64("special_effect_flg");
};

// How long the next birth takes, and what it costs to have it at once.
struct GachaGetNeedMagic : Model {
  explicit GachaGetNeedMagic(const JsonDictionary& from = {});
  i64 needMagic = in.I64("need_magic");
  i64 needTime = in.I64("need_time");
  i64 restTime = in.I64("rest_time");
  // The key is spelled just like the field. Correcting only the key would make the read miss the
  // value.
  i64 overLimtTime = in.I64("over_limt_time");
  i64 overTime = in.I64("over_time");
};

}  // namespace Korvath::Models
