/*
 * Checks what a player is shown of an event point prize: its name and quantity, the points still
 * missing to the next one, and its icon. The first tests need only a prize read from JSON and
 * compare numbers and texts, mostly at the limits where a text is shortened. The icon test also
 * needs a layout, an object tree and a loaded bundle, and looks at the sprite that SetIconSprite
 * leaves behind.
 */
#include "records/event_point_prize.h"

#include <gtest/gtest.h>

#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "platform/objects/layout.h"
#include "platform/text.h"
#include "support/client.h"
#include "widgets/events/event_prize_icon.h"

namespace Korvath::Models {
namespace {

EventPointPrize Prize(std::string_view text) {
  return EventPointPrize(Json::Deserialize(text).Dictionary());
}

TEST(EventPointPrize, IsNamedByItsKind) {
  // The prize type chooses which name key is read: item, recipe, card or quest for 1 to 4. Type 5
  // has no name even though item_name is given, so its complete name is just "x3". The short
  // quantity stops at 999, and 1500 becomes "999＋", but the complete name keeps the full 1500.
  const struct {
    const char* text;
    std::string name, completeName, quantity;
  } cases[] = {
      {R"({"prize_type":1,"item_name":"薬","quantity":1500,"item_icon_id":5})", "薬", "薬x1500", "999＋"},
      {R"({"prize_type":1,"item_name":"銭","quantity":1,"item_icon_id":60020001})", "銭", "銭", ""},
      {R"({"prize_type":2,"recipe_name":"巻物","quantity":2})", "巻物", "巻物x2", "2"},
      {R"({"prize_type":3,"card_name":"剣士","quantity":999})", "剣士", "剣士x999", "999"},
      {R"({"prize_type":4,"quest_name":"山道"})", "山道", "山道", "0"},
      {R"({"prize_type":5,"item_name":"薬","quantity":3})", "", "x3", "3"},
  };
  for (const auto& each : cases) {
    const EventPointPrize prize = Prize(each.text);
    EXPECT_EQ(prize.GetName(), each.name) << each.text;
    EXPECT_EQ(prize.GetCompleteName(), each.completeName) << each.text;
    EXPECT_EQ(prize.GetQuantityString(), each.quantity) << each.text;
  }
}

// The distance is total_point less now_quantity and never below 0: 150 - 120 is 30, while 100 -
// 120 gives 0, as does a missing or null next prize. Texts change to the shortened form at
// 1000000000; 999999999 is still written out. In the last row 5 + 9223372036854775807 does not fit
// into 64 bits, and the result stays at the maximum.
TEST(EventPointPrize, CountsThePointsToTheNextPrize) {
  const struct {
    const char* text;
    i64 next;
    std::string nextText, nowText;
  } cases[] = {
      {R"({"now_quantity":120})", 0, "0", "120"},
      {R"({"now_quantity":120,"next_prize":null})", 0, "0", "120"},
      {R"({"now_quantity":120,"next_prize":{"total_point":100}})", 0, "0", "120"},
      {R"({"now_quantity":120,"next_prize":{"total_point":"150"}})", 30, "30", "120"},
      {R"({"now_quantity":120,"next_prize":{"total_point":1000000120}})", 1'000'000'000, "99999999+", "120"},
      {R"({"now_quantity":999999999})", 0, "0", "999999999"},
      {R"({"now_quantity":1000000000})", 0, "0", "99999999+"},
      {R"({"now_quantity":-9223372036854775807,"next_prize":{"total_point":5}})",
       std::numeric_limits<i64>::max(), "99999999+", "-9223372036854775807"},
  };
  for (const auto& each : cases) {
    const EventPointPrize prize = Prize(each.text);
    EXPECT_EQ(prize.GetNextQuantity(), each.next) << each.text;
    EXPECT_EQ(prize.GetNextQuantityString(), each.nextText) << each.text;
    EXPECT_EQ(prize.GetNowQuantityString(), each.nowText) << each.text;
  }
}

// Only 1 means received, so 2 does not count. Without a tab category the prize belongs to Easy.
TEST(EventPointPrize, ReadsTheFieldsWithRulesOfTheirOwn) {
  EXPECT_TRUE(Prize(R"({"received":1})").received);
  EXPECT_FALSE(Prize(R"({"received":2})").received);
  EXPECT_TRUE(Prize(R"({"pickup_flg":"1"})").isPickUp);
  EXPECT_EQ(Prize("{}").tabCategory, EventPointPrize::TabCategory::Easy);
  EXPECT_EQ(Prize(R"({"tab_category":3})").tabCategory, EventPointPrize::TabCategory::Hard);
}

struct EventPointPrizeIcon : Client {};

TEST_F(EventPointPrizeIcon, IsThePictureOfWhatThePrizeIs) {
  platform::Layouts::Set(
      "SwitchableImage",
      R"({"list": [{"key": "money", "sprite": "ring"}, {"key": "5", "sprite": "spark"}]})");
  Object& root = Object::Make("root");
  // Each icon starts out with the money picture, so a later case fails if SetIconSprite leaves the
  // old sprite in place.
  const auto show = [&](std::string_view text) {
    const Ref<SwitchableImage> icon = &Object::Make("icon", &root).Add<SwitchableImage>();
    icon->ChangeTexture("money");
    SetIconSprite(Prize(text), icon);
    return icon;
  };
  // A resource has a picture in the layout too.
  const auto money = show(R"({"prize_type":1,"item_icon_id":60020001})");
  EXPECT_EQ(money->Image()->sprite, money->GetTexture("money"));
  LoadBundles({"Icons"});
  // The test stops here without the picture, as the comparisons below would mean nothing against a
  // null one.
  const PicturePtr itemIcon = AssetBundleService::LoadAsset<Picture>(ImageHelper::GetItemIconPath(1));
  ASSERT_TRUE(itemIcon);
  // Items and recipes take their icons from the same place: id 1 gives the same texture for both.
  for (const char* text :
       {R"({"prize_type":1,"item_icon_id":1})", R"({"prize_type":2,"recipe_icon_id":1})"}) {
    const SpritePtr sprite = show(text)->Image()->sprite;
    EXPECT_TRUE(sprite && sprite->Texture() == itemIcon) << text;
  }
  // An id without a picture clears the sprite, while a quest prize hides the whole object.
  EXPECT_FALSE(show(R"({"prize_type":1,"item_icon_id":99})")->Image()->sprite);
  EXPECT_FALSE(show(R"({"prize_type":4})")->object.IsActive());
  // Type 5 finds its picture in the layout under the key "5".
  const auto other = show(R"({"prize_type":5})");
  EXPECT_EQ(other->Image()->sprite, other->GetTexture("5"));
  // Destroying the root takes the icons made under it along, and the layout is dropped so that it
  // does not outlast the test.
  root.Destroy();
  platform::Layouts::Forget();
}

}  // namespace
}  // namespace Korvath::Models
