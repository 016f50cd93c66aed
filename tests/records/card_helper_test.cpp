/*
 * Checks how an eight-character card id is read, edited and mapped to the ids of its pictures and
 * motions. The first character is the category, the fourth the generation and the fifth the
 * rarity. Results are compared as whole ids, so a change to another digit fails too.
 */
#include "records/card_helper.h"

#include <gmock/gmock.h>

namespace Korvath {
namespace {

TEST(CardHelperTest, ConvertsIdsForPicturesAndMotions) {
  struct Case {
    std::int64_t id, generation1, image3d, motion, image;
  };
  // A fifth digit 5 together with a last digit 1 leads back to generation 1: 10135671 becomes
  // 10115671, while 10135672 stays. For a companion, `image` turns category 2 into 1 and
  // generation 3 into 2, so 20135671 gives 10125671. Seven or nine digits give 0.
  for (const Case& card : std::initializer_list<Case>{
           {40125671, 10115671, 10125671, 10115671, 10125671},  // villain with digits 5 and 8 as 5 and 1
           {40124671, 10124671, 10124671, 10124671, 10124671},  // villain without
           {10135671, 10115671, 10135671, 10115671, 10135671},  // hero with them
           {10135672, 10135672, 10135672, 10135672, 10135672},
           {10134671, 10134671, 10134671, 10134671, 10134671},
           {20134672, 20134672, 20134672, 10124672, 10124672},  // companion
           {20135671, 20115671, 20135671, 10115671, 10125671},
           {30135671, 30115671, 30135671, 30115671, 30135671},  // evil
           {50135672, 50135672, 50135672, 50135672, 50135672},  // boss
           {-1234567, -1234567, -1234567, -1234567, -1234567},  // eight characters all the same
           {0, 0, 0, 0, 0},
           {9999999, 0, 0, 0, 0},
           {100000000, 0, 0, 0, 0},
       }) {
    EXPECT_EQ(CardHelper::ConvertGeneration1(card.id), card.generation1) << card.id;
    EXPECT_EQ(CardHelper::ConvertGeneration1New(card.id), card.generation1) << card.id;
    EXPECT_EQ(CardHelper::ConvertGeneration1Image3d(card.id), card.image3d) << card.id;
    EXPECT_EQ(CardHelper::ConvertGeneration1Image3dMotion(card.id), card.motion) << card.id;
    EXPECT_EQ(CardHelper::ConvertGeneration1Image3dImage(card.id), card.image) << card.id;
  }
}

TEST(CardHelperTest, TellsCategoriesApart) {
  // Evil and boss are asked both of the object and of the static function, so the word is missing
  // if the two disagree.
  const auto categories = [](std::int64_t id) {
    const CardHelper::CardIdInfo card(id);
    std::string text;
    if (card.IsHero()) text += "hero ";
    if (card.IsNpc()) text += "npc ";
    if (card.IsEvil() && CardHelper::IsEvil(id)) text += "evil ";
    if (card.IsVillain()) text += "villain ";
    if (card.IsBoss() && CardHelper::IsBoss(id)) text += "boss ";
    if (CardHelper::IsUnique(id)) text += "unique";
    return text;
  };
  EXPECT_EQ(categories(10110001), "hero ");
  EXPECT_EQ(categories(20110001), "npc unique");
  EXPECT_EQ(categories(30110001), "evil unique");
  EXPECT_EQ(categories(40110001), "villain ");
  EXPECT_EQ(categories(50110001), "boss unique");
  // A minus sign stands where the category would be, and a leading 3 counts for nothing in an id
  // of seven digits.
  EXPECT_EQ(categories(-1234567), "");
  EXPECT_EQ(categories(3011000), "");
}

TEST(CardHelperTest, ReadsAndWritesDigits) {
  CardHelper::CardIdInfo card(10123456);
  EXPECT_TRUE(card.IsValid);
  EXPECT_EQ(card.Generation(), '2');
  EXPECT_EQ(card.Rarity(), '3');
  card.SetRarity('5');
  EXPECT_EQ(card.ToId(), 10125456);
  // With a letter in it the id is no number any more, and ToId gives 0.
  card.SetRarity('x');
  EXPECT_EQ(card.ToId(), 0);

  // Setting a category does not make an invalid id valid: the getter still answers with a blank.
  CardHelper::CardIdInfo invalid(1);
  invalid.SetCategory('1');
  EXPECT_EQ(invalid.Category(), ' ');
  EXPECT_EQ(invalid.ToId(), 0);
}

}  // namespace
}  // namespace Korvath
