/*
 * Reads the rewards for logging in, with one list for each kind of bonus. Each kind of day builds
 * on Gain, which holds what they have in common, and adds its own items and state. A day and its
 * Gain share one reader, so their keys lie side by side in the same object. The static helpers of
 * LoginBonus are private but serve the nested types during construction.
 */
#pragma once
#include "records/card.h"
#include "records/item_box.h"
#include "records/recipe.h"

namespace Korvath::Models {

// What the player gets for coming back, each kind in a list of its own.
struct LoginBonus : Model {
  // What every day may give.
  struct Gain : Model {
    using Model::Model;
    i64 money = in.I64("money");
    i64 magic = in.I64("magic");
    i64 battleCoin = in.I64("battle_coin");
    // "recipe" is a list in the answer in spite of its name; only its last entry is kept, and none
    // gives null.
    Shared<Recipe> recipe = LastRecipe(in);
    Shared<Card> card = in.Rec<Card>("card", When::Object);
  };

  // A day of the regular bonus.
  struct Bonus : Gain {
    using Gain::Gain;
    i64 indexNo = in.I64("index_no");
    // A raw number here and in the next two types; only MonthBonus gives its states names.
    i64 state = in.I64("state");
    i64 quantity = in.I64("quantity");
    Shared<ItemBox> item = in.Rec<ItemBox>("item");
  };

  // A bonus for a number of days in all.
  struct TotalBonus : Gain {
    using Gain::Gain;
    i64 loginTotal = in.I64("login_total");
    // Belongs to the goal of loginTotal days, not to a single day.
    i64 state = in.I64("state");
    i64 quantity = in.I64("quantity");
    Shared<ItemBox> item = in.Rec<ItemBox>("item");
  };

  // A day of an event's bonus, which a hero presents.
  struct SpecialBonus : Gain {
    using Gain::Gain;
    i64 indexNo = in.I64("index_no");
    i64 state = in.I64("state");
    i64 quantity1 = in.I64("quantity_1");
    Shared<ItemBox> item1 = in.Rec<ItemBox>("item_1");
    i64 quantity2 = in.I64("quantity2");  // so the server spells it
    Shared<ItemBox> item2 = in.Rec<ItemBox>("item_2");
    i64 imageId = in.I64("image_id");
    std::string message1 = in.Str("message_1");
    std::string message2 = in.Str("message_2");
    std::string emotionId1 = in.Str("emotion_id_1");
    std::string emotionId2 = in.Str("emotion_id_2");
    std::string characterName = in.Str("character_name");
  };
  using BeginnersBonus = SpecialBonus;

  struct MonthBonus : Gain {
    // The values are those of the answer, so they must not be renumbered.
    enum class State : i32 { NotGet = 0, CurrentGet = 1, AlreadyGet = 2, NextGet = 3 };
    // The quantity is what the bonus gives. It is kept beside the item because ItemBox has a
    // quantity of its own from another key.
    struct ItemData {
      Shared<ItemBox> item;
      i64 quantity = 0;
    };

    using Gain::Gain;
    i64 indexNo = in.I64("index_no");
    State state = in.Enum<State>("state");
    // Null when the day has no such item, even if a quantity was sent.
    Shared<ItemData> item1 = Item(in, "item_1", "quantity_1");
    Shared<ItemData> item2 = Item(in, "item_2", "quantity_2");

   private:
    static Shared<ItemData> Item(const Reader& in, std::string_view itemKey, std::string_view quantityKey);
  };

  explicit LoginBonus(const JsonDictionary& from = {});
  // The parts of the two dates, as they are written.
  std::string StartDateMonth() const { return DatePart(startDate, 1); }
  // DatePart counts the year as 0, the month as 1 and the day as 2, so "2017-04-29" gives "29".
  // The zero in front of a short number stays.
  std::string StartDateDay() const { return DatePart(startDate, 2); }
  std::string EndDateMonth() const { return DatePart(endDate, 1); }
  std::string EndDateDay() const { return DatePart(endDate, 2); }

  i64 totalCount = in.I64("total_count");
  i64 seqCount = in.I64("seq_count");
  // The key is "regular_bonus", though the field is spelled otherwise.
  List<Bonus> legularBonusList = in.Recs<Bonus>("regular_bonus");
  List<TotalBonus> totalBonusList = in.Recs<TotalBonus>("total_bonus");
  List<SpecialBonus> specialBonusList = in.Recs<SpecialBonus>("special_bonus");
  List<BeginnersBonus> beginnersBonusList = in.Recs<BeginnersBonus>("beginners_bonus");
  List<MonthBonus> monthBonusList = in.Recs<MonthBonus>("month_bonus");
  std::string eventId = in.Str("event_id");
  // The fallback has the full form, so that a missing date still splits into three parts and gives
  // "00" for month and day.
  std::string startDate = in.Str("start_date", "2000-00-00");
  std::string endDate = in.Str("end_date", "2000-00-00");
  std::string webUrl = in.Str("web_url");

 private:
  static Shared<Recipe> LastRecipe(const Reader& in);
  // Takes the date by value, since it strips the spaces from its own copy and leaves the field as
  // it was.
  static std::string DatePart(std::string date, std::size_t position);
};

}  // namespace Korvath::Models
