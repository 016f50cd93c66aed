/*
 * Pins the JSON key behind each listed field of the past event records, then checks how numbered
 * missions and prizes turn into lists. The first test gives each record a block in which rows,
 * pairing a member with its key, are chained onto Fields and closed by Check. The second test
 * reads a small answer and looks at the order and numbering of the lists.
 */
#include <gtest/gtest.h>

#include "records/field_rows.h"
#include "records/past_events.h"

namespace Korvath::Models {
namespace {

// clang-format off
TEST(PastEventFields, ReadTheirOwnKeys) {
  {
    using R = Event16072701::Mission::MissionChild;
    // The braces around each block let the alias R be declared anew for the next record.
    Fields<R>()
      (&R::description, "description")(&R::threshold, "threshold")(&R::progress, "progress")
      (&R::completed, "completed").Check();
  }
  {
    using R = Event16072701::Prize::PrizeChild;
    // Key and member share the spelling "recieved", so correcting only one of them would part the
    // field from its data. The list is read from the singular "prize" here, but from "prizes" in
    // the next block.
    Fields<R>()(&R::recieved, "recieved")(&R::prizeList, "prize").Check();
  }
  {
    using R = Event16072701GetPrize;
    Fields<R>()
      (&R::itemLimit, "item_limit")(&R::prizeList, "prizes", Missing::Empty)(&R::error, "error").Check();
  }
  {
    using R = Event16072701GetPrize::Prize;
    Fields<R>()
      (&R::itemId, "item_id")(&R::iconId, "icon_id")(&R::quantity, "quantity")(&R::itemName, "item_name").Check();
  }
  {
    using R = Event17010101Finish;
    Fields<R>()
      (&R::statusCode, "status_code")(&R::luckyBagName, "lucky_bag_name")
      (&R::prizeList, "prizes", Missing::Empty).Check();
  }
  {
    using R = Event17010101Finish::Prize;
    Fields<R>()
      (&R::type, "type")(&R::itemId, "item_id")(&R::itemName, "item_name")(&R::magicName, "magic_name")
      (&R::iconId, "icon_id")(&R::quantity, "quantity").Check();
  }
  {
    using R = Event17022201Get;
    Fields<R>()
      (&R::cardList, "cards", Missing::Empty)(&R::combiList, "victory_combinations", Missing::Empty)
      (&R::isNameSetting, "is_name_setting")(&R::isEnableHistory, "is_enable_history")
      (&R::isEnableVoteResult, "is_enable_vote_result").Check();
  }
  {
    using R = Event17022201Get::VictoryCombination;
    Fields<R>()(&R::cardId1, "card_id_1")(&R::cardId2, "card_id_2").Check();
  }
  {
    using R = Event17022201Pair;
    // Both cards repeat the same six keys with the suffix _1 or _2, so a member has to keep the
    // suffix of its own card.
    Fields<R>()
      (&R::cardId1, "card_id_1")(&R::cardName1, "card_name_1")(&R::jobId1, "job_id_1")
      (&R::generation1, "generation_1")(&R::rarity1, "rarity_1")(&R::tribe1, "tribe_1")
      (&R::cardId2, "card_id_2")(&R::cardName2, "card_name_2")(&R::jobId2, "job_id_2")
      (&R::generation2, "generation_2")(&R::rarity2, "rarity_2")(&R::tribe2, "tribe_2")
      (&R::votes, "votes").Check();
  }
  {
    using R = Event17022201History;
    Fields<R>()(&R::combiList, "vote_combinations", Missing::Empty).Check();
  }
  {
    using R = Event17022201History::VoteCombinations;
    Fields<R>()(&R::updateAt, "update_at").Check();
  }
  {
    using R = Event17022201Vote;
    Fields<R>()
      (&R::itemIconId, "item_icon_id")(&R::acquired, "acquired")(&R::ticketCount, "ticket_count")
      (&R::twitter, "twitter")(&R::line, "line").Check();
  }
  {
    using R = Event17022201VoteResult;
    Fields<R>()(&R::count, "count")(&R::voteResultList, "vote_result", Missing::Empty).Check();
  }
  {
    using R = Event17022201VoteResult::VoteResult;
    Fields<R>()
      (&R::type, "type")(&R::rank, "rank")(&R::voters, "voters")(&R::userList, "users", Missing::Empty).Check();
  }
  {
    using R = Event17022201VoteResult::VoteResult::User;
    // The key "nickname" is one word although the member has a capital N in the middle.
    Fields<R>()
      (&R::userId, "user_id")(&R::nickName, "nickname")(&R::votes, "votes")(&R::rank, "rank").Check();
  }
}
// clang-format on

TEST(PastEventFields, MissionsAndPrizesStandUnderTheirNumbers) {
  // The keys arrive as 13, 5, 2 and the list comes out as 2, 5, so the order is by number and not
  // by place in the answer. Mission 2 is as empty as 13, so it is the number 13 that keeps a
  // mission out, not its lack of content.
  const Event16072701 event(
      Json::Deserialize(
          R"({"missions": {"13": {}, "5": {"threshold": 7}, "2": {}}, "prizes": {"3": {"recieved": true}}})")
          .Dictionary());
  ASSERT_EQ(event.mission->missionList->size(), 2u);
  EXPECT_EQ(event.mission->missionList[0]->index, 2);
  EXPECT_EQ(event.mission->missionList[1]->index, 5);
  EXPECT_EQ(event.mission->missionList[1]->threshold, 7);
  ASSERT_EQ(event.prize->prizeList->size(), 1u);
  // The index comes from the key "3", not from the place in the list, which is 0.
  EXPECT_EQ(event.prize->prizeList[0]->index, 3);
  EXPECT_FALSE(Event16072701().mission);
}

}  // namespace
}  // namespace Korvath::Models
