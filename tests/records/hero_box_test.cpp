/*
 * Checks how CardBoxAll sorts a mixed card list into cards and crows, which lists its getters hand
 * out, and that CouplingCards keeps its pairs one way. Input is parsed from JSON, and lists are
 * reduced to card ids so that order counts too.
 */
#include <gmock/gmock.h>

#include "records/card_box_all.h"
#include "records/coupling_cards.h"

namespace Korvath::Models {
namespace {

using testing::ElementsAre;

std::vector<i64> Ids(const List<Card>& cards) {
  std::vector<i64> ids;
  for (const auto& card : cards) ids.push_back(card->cardId);
  return ids;
}

List<Card> Heroes() {
  return CardBoxAll(Json::Deserialize(R"({"cards":[{"card_id":1,"card_type":0},{"card_id":2,"card_type":8},)"
                                      R"({"card_id":3,"card_type":2}]})")
                        .Dictionary())
      .cards;
}

TEST(CardBoxAll, SortsHeroesFromCrows) {
  CardBoxAll box;
  EXPECT_TRUE(box.GetCrowAll());
  // Card 2, with card_type 8, goes to the crows, while types 0 and 2 stay in cards in input order.
  box.SetCardByCardType(Heroes(), AllUnitCardType::All);
  EXPECT_THAT(Ids(box.GetCardAll()), ElementsAre(1, 3));
  EXPECT_THAT(Ids(box.GetCrowAll()), ElementsAre(2));
  EXPECT_THAT(Ids(box.GetAllByCardType(AllUnitCardType::All)), ElementsAre(1, 3, 2));
  EXPECT_THAT(Ids(box.GetAllByCardType(static_cast<AllUnitCardType>(5))), ElementsAre());

  // Card stores the input unsorted and leaves the earlier crows alone, so GetAll gives 1, 2, 3 and
  // then the old 2.
  box.SetCardByCardType(Heroes(), AllUnitCardType::Card);
  EXPECT_THAT(Ids(box.GetAll()), ElementsAre(1, 2, 3, 2));
}

TEST(CardBoxAll, GivesItsOwnListsAway) {
  CardBoxAll box;
  box.GetCardAll()->push_back(New<Card>());
  box.GetAllByCardType(AllUnitCardType::Crow)->push_back(New<Card>());
  // GetAll builds a separate list, so clearing it leaves both stored lists at one entry.
  box.GetAll()->clear();
  EXPECT_EQ(box.cards.size(), 1);
  EXPECT_EQ(box.crows.size(), 1);
}

TEST(CouplingCards, PairInOneDirection) {
  CouplingCards pairs;
  EXPECT_FALSE(pairs.CheckCouplingCards(100, 200));
  pairs.CreateCouplingCards(Json::Deserialize(R"([{"card_id":100,"coupling_card_id":200},)"
                                              R"({"card_id":100,"coupling_card_id":300}])")
                                .Collection());
  EXPECT_THAT(pairs.GetCouplingCardIds(100), ElementsAre(200, 300));
  EXPECT_THAT(pairs.GetCouplingCardIds(200), ElementsAre());
  EXPECT_TRUE(pairs.CheckCouplingCards(100, 200));
  // Pairs are found from card_id only, so 200 leads nowhere.
  EXPECT_FALSE(pairs.CheckCouplingCards(200, 100));
}

}  // namespace
}  // namespace Korvath::Models
