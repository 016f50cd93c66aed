/*
 * Reads what came of the fondness between two heroes: Love tells how it grew, and LoveBonus
 * describes a pair and its present to the player. Both number the heroes by key endings, "_1" and
 * "_2".
 */
#pragma once
#include "records/card.h"

namespace Korvath::Models {

// Two heroes that grew fonder of each other.
struct Love : Model {
  // Inside Love this name hides the LoveBonus below. The two are unrelated types, and their
  // quantities have different keys.
  struct LoveBonus : Model {
    using Model::Model;
    i64 itemId = in.I64("item_id");
    i64 iconId = in.I64("icon_id");
    i32 itemQuantity = in.I32("item_quantity");
    std::string itemName = in.Str("item_name");
    std::string description = in.Str("description");
  };

  explicit Love(const JsonDictionary& from = {});
  i32 guardGetLove = in.I32("guard_get_love");
  i32 pavilionGetLove = in.I32("pavilion_get_love");
  Shared<Card> card1 = in.Rec<Card>("card_1");
  Shared<Card> card2 = in.Rec<Card>("card_2");
  std::string message1 = in.Str("message_1");
  std::string message2 = in.Str("message_2");
  i32 needLove = in.I32("need_love");
  // A number, as is questOpened, while loveBonusFlag is a bool.
  i32 hasQuest = in.I32("has_quest");
  std::string questId = in.Str("quest_id", "0");
  i32 questOpened = in.I32("quest_opened");
  i32 cardLove = in.I32("card_love");
  i32 addValue = in.I32("add_value");
  // The key says "voice_name", but the value is read as a number.
  i64 voiceKey1 = in.I64("voice_name_1");
  i64 voiceKey2 = in.I64("voice_name_2");
  Shared<LoveBonus> loveBonus = in.Rec<LoveBonus>("love_bonus");
  bool loveBonusFlag = in.Flag("love_bonus_flag");
};

// What a fond pair has for the player.
struct LoveBonus : Model {
  // Chara fills it by position, so a new field or another order has to be matched there.
  struct CharaData {
    std::string cardName;
    i64 cardId = 0;
    i32 jobId = 0;
    i32 tribe = 0;
    i64 rarity = 0;
    i32 colorType = 0;
  };

  explicit LoveBonus(const JsonDictionary& from = {});
  // The hero's keys lie flat in the answer, set apart only by the ending, so there is no nested
  // record to read.
  CharaData charaData1 = Chara(in, "_1");
  CharaData charaData2 = Chara(in, "_2");
  i64 itemId = in.I64("item_id");
  i64 iconId = in.I64("icon_id");
  std::string itemName = in.Str("item_name");
  std::string description = in.Str("description");
  i32 quantity = in.I32("quantity");

 private:
  static CharaData Chara(const Reader& in, const std::string& ending);
};

}  // namespace Korvath::Models
