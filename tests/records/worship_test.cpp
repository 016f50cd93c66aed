#include "records/worship.h"

#include <gtest/gtest.h>

#include "records/field_rows.h"
#include "support/quiet.h"

namespace Korvath::Models {
namespace {

// clang-format off
TEST(WorshipFields, ReadTheirOwnKeys) {
  {
    using R = Room;
    Fields<R>()
      (&R::roomNumber, "room_number", 1)(&R::backgroundId, "background_id")
      (&R::eightCrowId, "eight_crow_id")(&R::furnitures, "furnitures", Missing::AlwaysEmpty)
      (&R::carpets, "carpets", Missing::AlwaysEmpty).Check();
  }
  {
    using R = Figurine;
    Fields<R>()
      (&R::figurineId, "figurine_id")(&R::iconId, "icon_id")(&R::figurineName, "figurine_name")
      (&R::gridDepth, "grid_depth")(&R::gridWidth, "grid_width")(&R::gridHeight, "grid_height")
      (&R::gridX, "grid_x")(&R::gridY, "grid_y")(&R::reversed, "reversed")(&R::heightPixel, "height_pixel")
      (&R::passing, "passing")(&R::animationFlg, "animation_flg")(&R::type, "type", 1)
      (&R::description, "description").Check();
  }
  {
    using R = Ornament;
    Fields<R>()
      (&R::itemId, "item_id")(&R::figurineId, "figurine_id")(&R::quantity, "quantity")(&R::newFlg, "new")
      (&R::iconId, "icon_id")(&R::itemName, "item_name")(&R::gridDepth, "grid_depth")
      (&R::gridWidth, "grid_width")(&R::gridHeight, "grid_height")(&R::heightPixel, "height_pixel")
      (&R::passing, "passing")(&R::objectType, "object_type")(&R::type, "type")
      (&R::animationFlg, "animation_flg")(&R::description, "description")
      (&R::setImpossibleFlg, "set_impossible_flg")(&R::getAt, "get_at").Check();
  }
  {
    using R = WorshipUser;
    Fields<R>()
      (&R::userId, "user_id")(&R::likeType, "like_type")(&R::targetUserId, "target_user_id")
      (&R::division, "division")(&R::mainCardId, "main_card_id")(&R::nickname, "nickname")
      (&R::favoriteFlag, "favorite_flag", true).Check();
  }
}
// clang-format on

JsonDictionary Read(std::string_view text) {
  return Json::Deserialize(text).Dictionary();
}

TEST(WorshipUser, TakesTheMainHeroFromOneOfTwoAnswers) {
  const Quiet quiet;
  const struct {
    const char* text;
    i64 rarity;
    i32 colorType;
  } cases[] = {
      {R"({"rarity": 3, "main_card_rarity": 4, "color_type": 1, "main_card_color_type": 2})", 3, 1},
      {R"({"rarity": null, "main_card_rarity": 4, "color_type": null, "main_card_color_type": 2})", 4, 2},
      {R"({"main_card_rarity": 4, "main_card_color_type": 2})", 4, 2},
      {"{}", 0, 0},
  };
  for (const auto& each : cases) {
    const WorshipUser user(Read(each.text));
    EXPECT_EQ(user.rarity, each.rarity) << each.text;
    EXPECT_EQ(user.colorType, each.colorType) << each.text;
  }
  EXPECT_EQ(WorshipUser(Read(R"({"create_at": "2017-04-29 10:00:00"})")).createAt,
            platform::DateTime(2017, 4, 29, 10));
}

TEST(Figurine, AMovedCloneLeavesTheOriginalInItsPlace) {
  const Quiet quiet;
  const Figurine figurine(Read(R"({"figurine_id": "7", "grid_x": 3})"));
  const Shared<Figurine> clone = figurine.Clone();
  EXPECT_EQ(clone->figurineId, "7");
  EXPECT_EQ(clone->gridX, 3);
  clone->gridX = 5;
  EXPECT_EQ(figurine.gridX, 3);
}

}  // namespace
}  // namespace Korvath::Models
