/*
 * Holds the answers of several event commands as records that read themselves from JSON while they
 * are built. Most fields are plain reads by key; Event16072701 alone needs a constructor body, for
 * its numbered missions and prizes. The vote records share Event17022201Pair, to which history and
 * results add their own fields.
 */
#pragma once
#include "records/card.h"

namespace Korvath::Models {

// What the commands of festivals answered that had screens of their own.

// Missions to do together, and their prizes.
struct Event16072701 : Model {
  // A plain holder, not a Model: it reads nothing itself, and the constructor of Event16072701
  // fills its list.
  struct Mission {
    struct MissionChild : Model {
      // The number is the name of the member this came from, counted from 1. It is passed in
      // because the object below that name does not supply it here.
      explicit MissionChild(const JsonDictionary& from = {}, i64 number = 0) : Model(from), index(number) {}
      i64 index;
      std::string description = in.Str("description");
      i64 threshold = in.I64("threshold");
      i64 progress = in.I64("progress");
      bool completed = in.Flag("completed");
    };
    List<MissionChild> missionList = List<MissionChild>::Of();
  };
  struct Prize {
    struct PrizeChild : Model {
      // One item of a prize. Event16072701GetPrize uses the same type for what was handed out, so
      // a changed key here affects both answers.
      struct PrizeChildChild : Model {
        using Model::Model;
        i64 itemId = in.I64("item_id");
        i64 iconId = in.I64("icon_id");
        i64 quantity = in.I64("quantity");
        std::string itemName = in.Str("item_name");
      };
      explicit PrizeChild(const JsonDictionary& from = {}, i64 number = 0) : Model(from), index(number) {}
      bool recieved = in.Flag("recieved");
      i64 index;
      // A prize can hold several items, under the singular key "prize".
      List<PrizeChildChild> prizeList = in.Recs<PrizeChildChild>("prize");
    };
    List<PrizeChild> prizeList = List<PrizeChild>::Of();
  };

  explicit Event16072701(const JsonDictionary& from = {});
  i64 missionCompleteCount = in.I64("mission_complete_count");
  // These two start as null and are set in the constructor body, after the plain fields have been
  // read. Test them before use, as an answer without the object leaves them so.
  Shared<Mission> mission;
  Shared<Prize> prize;
};

struct Event16072701GetPrize : Model {
  using Prize = Event16072701::Prize::PrizeChild::PrizeChildChild;
  using Model::Model;
  i64 itemLimit = in.I64("item_limit");
  List<Prize> prizeList = in.Recs<Prize>("prizes", Missing::Empty);
  std::string error = in.Str("error");
};

// What was in a lucky bag.
struct Event17010101Finish : Model {
  // Item and magic fields are both read whatever `type` says, so whoever shows a prize has to look
  // at `type` first.
  struct Prize : Model {
    struct Constants {
      static constexpr i64 TypeItem = 1, TypeMagic = 2;
    };
    using Model::Model;
    i64 type = in.I64("type");
    i64 itemId = in.I64("item_id");
    std::string itemName = in.Str("item_name");
    std::string magicName = in.Str("magic_name");
    i64 iconId = in.I64("icon_id");
    i64 quantity = in.I64("quantity");
  };
  using Model::Model;
  i64 statusCode = in.I64("status_code");
  std::string luckyBagName = in.Str("lucky_bag_name");
  List<Prize> prizeList = in.Recs<Prize>("prizes", Missing::Empty);
};

// The players voted for pairs of heroes.
struct Event17022201Get : Model {
  // Holds only the ids of the two cards, not the cards themselves.
  struct VictoryCombination : Model {
    using Model::Model;
    i64 cardId1 = in.I64("card_id_1"), cardId2 = in.I64("card_id_2");
  };
  using Model::Model;
  List<Card> cardList = in.Recs<Card>("cards", Missing::Empty);
  List<VictoryCombination> combiList = in.Recs<VictoryCombination>("victory_combinations", Missing::Empty);
  // These three are kept as numbers and not turned into bool as Flag fields are.
  i32 isNameSetting = in.I32("is_name_setting");
  i32 isEnableHistory = in.I32("is_enable_history");
  i32 isEnableVoteResult = in.I32("is_enable_vote_result");
};

// Both heroes lie in one flat object, told apart by the suffix 1 or 2, and `votes` belongs to the
// pair.
struct Event17022201Pair : Model {
  using Model::Model;
  i64 cardId1 = in.I64("card_id_1");
  std::string cardName1 = in.Str("card_name_1");
  i32 jobId1 = in.I32("job_id_1");
  i32 generation1 = in.I32("generation_1");
  i32 rarity1 = in.I32("rarity_1");
  i32 tribe1 = in.I32("tribe_1");
  i64 cardId2 = in.I64("card_id_2");
  std::string cardName2 = in.Str("card_name_2");
  i32 jobId2 = in.I32("job_id_2");
  i32 generation2 = in.I32("generation_2");
  i32 rarity2 = in.I32("rarity_2");
  i32 tribe2 = in.I32("tribe_2");
  i64 votes = in.I64("votes");
};

struct Event17022201History : Model {
  // The inherited constructors pass the JSON to the pair first; then the added field is read from
  // the same object.
  struct VoteCombinations : Event17022201Pair {
    using Event17022201Pair::Event17022201Pair;
    std::string updateAt = in.Str("update_at");
  };
  using Model::Model;
  List<VoteCombinations> combiList = in.Recs<VoteCombinations>("vote_combinations", Missing::Empty);
};

struct Event17022201Vote : Model {
  using Model::Model;
  i64 itemIconId = in.I64("item_icon_id");
  i32 acquired = in.I32("acquired");
  i64 ticketCount = in.I64("ticket_count");
  std::string twitter = in.Str("twitter");
  std::string line = in.Str("line");
};

struct Event17022201VoteResult : Model {
  // Adds the standing of a pair to its heroes. The `votes` of the pair come from the base, while
  // each User below has votes and a rank of its own.
  struct VoteResult : Event17022201Pair {
    struct Constants {
      static constexpr i32 VoteTypeAllCount = 1, VoteTypePeople = 2;
    };
    struct User : Model {
      using Model::Model;
      i64 userId = in.I64("user_id");
      std::string nickName = in.Str("nickname");
      i64 votes = in.I64("votes");
      i32 rank = in.I32("rank");
    };
    using Event17022201Pair::Event17022201Pair;
    i32 type = in.I32("type");
    i32 rank = in.I32("rank");
    i64 voters = in.I64("voters");
    List<User> userList = in.Recs<User>("users", Missing::Empty);
  };
  using Model::Model;
  i32 count = in.I32("count");
  List<VoteResult> voteResultList = in.Recs<VoteResult>("vote_result", Missing::Empty);
};

}  // namespace Korvath::Models
