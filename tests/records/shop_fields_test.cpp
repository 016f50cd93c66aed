#include <gtest/gtest.h>

#include "records/field_rows.h"
#include "records/gacha.h"
#include "records/gift.h"
#include "records/item_box.h"
#include "records/shop.h"

namespace Korvath::Models {
namespace {

// clang-format off
TEST(ShopFields, ReadTheirOwnKeys) {
  {
    using R = Shop;
    Fields<R>()
      (&R::itemShopId, "item_shop_id", "0")(&R::iconId, "icon_id", "0")(&R::category, "category")
      (&R::type, "type")(&R::priority, "priority")(&R::name, "name")(&R::description, "description")
      (&R::goodsId, "goods_id", "0")(&R::buyLimit, "buy_limit", -1)(&R::priceValue, "price_value")
      (&R::priceType, "price_type")(&R::saleMark, "sale_mark")(&R::usingAutomatic, "using_automatic")
      (&R::iconType, "icon_type")(&R::boughtCount, "bought_count")
      (&R::canPurchaseCount, "can_purchase_count")(&R::soldOutFlg, "sold_out_flg")(&R::newFlg, "new")
      (&R::cardId, "card_id")(&R::rarity, "rarity")(&R::colorType, "color_type").Check();
  }
  {
    using R = Magic;
    Fields<R>()
      (&R::magicShopId, "magic_shop_id", "0")(&R::available, "available", 1)
      (&R::dispPriority, "disp_priority")(&R::quantity, "quantity")(&R::newQuantity, "new_quantity")
      (&R::price, "price")(&R::name, "name", "0")(&R::description, "description", "0")
      (&R::iconId, "icon_id", "0")(&R::saleType, "discount", "0")
      (&R::dravikImageUrl, "dravik_image_url", "0")(&R::gameImageUrl, "game_image_url", "0")
      (&R::bargain, "bargain")(&R::skuId, "sku_id", "0")(&R::iconType, "icon_type")
      (&R::product_id, "product_id", "0").Check();
  }
  {
    using R = MagicWeekPrize;
    Fields<R>()
      (&R::buyPrizeRestTime, "buy_prize_rest_time", -1)(&R::prizes, "prizes", Missing::AlwaysEmpty).Check();
  }
  {
    using R = MagicWeekPrize::Prize;
    Fields<R>()
      (&R::prizeId, "prize_id")(&R::prizeType, "prize_type")(&R::itemId, "item_id")
      (&R::itemName, "item_name")(&R::itemIconId, "item_icon_id")(&R::cardId, "card_id")
      (&R::cardName, "card_name")(&R::quantity, "quantity").Check();
  }
  {
    using R = GachaDraw;
    Fields<R>()
      (&R::cards, "cards")(&R::needMagic, "need_magic")(&R::messages, "messages")
      (&R::specialEffectFlg, "special_effect_flg").Check();
  }
  {
    using R = GachaDraw::Messages;
    Fields<R>()
      (&R::messageType, "message_type")(&R::conversationId, "conversation_id")(&R::message1, "message_1")
      (&R::message2, "message_2")(&R::bornMessage, "born_message").Check();
  }
  {
    using R = GachaDraw::Messages::MessageInfo;
    Fields<R>()
      (&R::cardId, "card_id")(&R::cardName, "card_name")(&R::message, "message")
      (&R::openVoiceName, "open_voice_name").Check();
  }
  {
    using R = GachaGetNeedMagic;
    Fields<R>()
      (&R::needMagic, "need_magic")(&R::needTime, "need_time")(&R::restTime, "rest_time")
      (&R::overLimtTime, "over_limt_time")(&R::overTime, "over_time").Check();
  }
  {
    using R = ItemBox;
    Fields<R>()
      (&R::itemId, "item_id")(&R::imageId, "image_id")(&R::iconId, "icon_id", "0")
      (&R::maxQuantity, "max_quantity")(&R::quantity, "quantity")(&R::multipleUse, "multiple_use")
      (&R::usableType, "usable_type")(&R::category, "category")(&R::subCategory, "sub_category")
      (&R::itemName, "item_name")(&R::description, "description")(&R::useText, "use_text")
      (&R::price, "price")(&R::getAt, "get_at")(&R::newFlg, "new")(&R::effectType, "effect_type")
      (&R::canUse, "can_use")(&R::expireDate, "expire_date")(&R::stackCount, "stack_count").Check();
  }
  {
    using R = GiftGet;
    Fields<R>()
      (&R::itemId, "item_id")(&R::iconId, "icon_id")(&R::itemName, "item_name")
      (&R::description, "description")(&R::quantity, "quantity").Check();
  }
  {
    using R = GiftGetCampaign;
    Fields<R>()
      (&R::boostTrustExp, "boost_trust_exp")(&R::boostLightPoint, "boost_light_point")
      (&R::boostDarkPoint, "boost_dark_point")(&R::targetTribe1, "target_tribe_1")
      (&R::targetTribe2, "target_tribe_2")(&R::expireDate, "expire_date").Check();
  }
  {
    using R = GiftGive;
    Fields<R>()
      (&R::giftStatus, "gift_status")(&R::likesAndDislikes, "likes_and_dislikes")(&R::voiceList, "voices")
      (&R::skillList, "skills")(&R::cardQuestList, "card_quests")
      (&R::eventGetardInfo, "event_get_card_info")(&R::eventMessageInfo, "event_message_info")
      (&R::diffTrustLevel, "diff_trust_level")(&R::diffEventTrustLevel, "diff_event_trust_level")
      (&R::eventTrustLevelPrizeList, "event_trust_level_prizes")
      (&R::maxEventTrustLevelStatus, "max_event_trust_level_status")(&R::card, "card").Check();
  }
  {
    using R = GiftGive::Voice;
    Fields<R>()
      (&R::openVoiceName, "open_voice_name")(&R::description, "description")
      (&R::trustLevel, "trust_level").Check();
  }
  {
    using R = GiftGive::CardQuest;
    Fields<R>()
      (&R::questId, "quest_id")(&R::questName, "quest_name").Check();
  }
  {
    using R = GiftGive::EventGetardInfo;
    Fields<R>()
      (&R::cardId, "card_id")(&R::message, "message")(&R::rarity, "rarity")
      (&R::colorType, "color_type").Check();
  }
  {
    using R = GiftGive::EventTrustLevelPrize;
    Fields<R>()
      (&R::eventTrustLevel, "event_trust_level")(&R::itemId, "item_id")(&R::iconId, "icon_id")
      (&R::itemName, "item_name")(&R::quantity, "quantity")(&R::money, "money")
      (&R::description, "description").Check();
  }
  {
    using R = Shop::Price;
    Fields<R>()
      (&R::itemShopId, "item_shop_id", "0")(&R::goodsId, "goods_id", "0")(&R::description, "description")
      (&R::priceValue, "price_value")(&R::priceType, "price_type")(&R::type, "type").Check();
  }
}

}  // namespace
}  // namespace Korvath::Models
