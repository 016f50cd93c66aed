#include <gtest/gtest.h>

#include "records/field_rows.h"
#include "records/user_resource.h"
#include "records/user_status.h"

namespace Korvath::Models {
namespace {

// clang-format off
TEST(UserFields, ReadTheirOwnKeys) {
  {
    using R = UserStatus;
    Fields<R>()
      (&R::nickName, "nickname")(&R::deckMax, "deck_max")(&R::deckCostMax, "deck_cost_max")
      (&R::level, "level")(&R::exp, "exp")(&R::mailBoxCount, "mail_box")(&R::eventBanners, "event_banners")
      (&R::eventBadges, "event_badge")(&R::eventButtons, "event_button")(&R::eventFixBanner, "event_fix_banner")
      (&R::startExp, "start_exp")(&R::nextExp, "next_exp")(&R::isCardQuestOpened, "is_card_quest_opened")
      (&R::isExpeditionOpened, "is_expedition_opened")(&R::isBattleFieldOpened, "is_battlefield_opened")
      (&R::isBattleTowerOpened, "is_battle_tower_opened")(&R::isCardGiftOpened, "is_card_gift_opened")
      (&R::isMainQuestCleared, "is_main_quest_cleared")(&R::isEventQuestCleared, "is_event_quest_cleared")
      (&R::isCardQuestCleared, "is_card_quest_cleared")
      (&R::isCouplingQuestCleared, "is_coupling_quest_cleared")(&R::tutorialStage, "tutorial_stage")
      (&R::isEventQuest, "is_event_quest")(&R::cardCount, "card_count")(&R::maxCardCount, "max_card_count")
      (&R::isOverCardBox, "is_over_card_box")(&R::crowCount, "crow_count")
      (&R::maxCrowCount, "max_crow_count")(&R::isOverCrowBox, "is_over_crow_box")
      (&R::weaponCount, "weapon_count")(&R::maxWeaponCount, "max_weapon_count")
      (&R::isOverWeaponBox, "is_over_weapon_box")(&R::armorCount, "armor_count")
      (&R::maxArmorCount, "max_armor_count")(&R::isOverArmorBox, "is_over_armor_box")
      (&R::accessoryCount, "accessory_count")(&R::maxAccessoryCount, "max_accessory_count")
      (&R::isOverAccessoryBox, "is_over_accessory_box")(&R::itemCount, "item_count")
      (&R::furnitureCount, "furniture_count")(&R::maxItemCount, "max_item_count")
      (&R::maxMaterialCount, "max_material_count")(&R::maxSupplyCount, "max_supply_count")
      (&R::maxFurnitureCount, "max_furniture_count")(&R::maxBoosterCount, "max_booster_count")
      (&R::isOverMaterialBox, "is_over_material_box")(&R::isOverSupplyBox, "is_over_supply_box")
      (&R::isOverFurnitureBox, "is_over_furniture_box")(&R::isOverBoosterBox, "is_over_booster_box")
      (&R::isUnreadLoginBonus, "unread_login_bonus")(&R::background1, "background_1", 3203003)
      (&R::background2, "background_2", 3203003)(&R::background3, "background_3", 3203003)
      (&R::missionAttainsCount, "mission_attains_count")
      (&R::magicCampaignqQuantity, "magic_campaign_quantity", -1)(&R::newItemCount, "new_item_count")
      (&R::questRestTime, "quest_rest_time")(&R::strategy, "strategy")(&R::smithy, "smithy")
      (&R::garden, "garden")(&R::requestAt, "request_at")(&R::icons, "icons", Missing::Empty)
      (&R::eventPointList, "event_points", Missing::Empty)
      (&R::eventLightButtonList, "event_light_buttons", Missing::Empty)(&R::mainCardId, "main_card_id")
      (&R::mainCardTrustLevel, "main_card_trust_level")(&R::mainCardRarity, "main_card_rarity")
      (&R::mainCardColorType, "main_card_color_type")
      (&R::magicCampaignStatus, "magic_campaign_status").Check();
  }
  {
    using R = UserStatus::FacilityState;
    Fields<R>()
      (&R::state, "state").Check();
  }
  {
    using R = UserStatus::MailBoxCount;
    Fields<R>()
      (&R::count, "count")(&R::receivedCount, "received_count").Check();
  }
  {
    using R = UserStatus::EventBanner;
    Fields<R>()
      (&R::eventId, "event_id")(&R::destinationType, "destination_type")(&R::dispId, "disp_id")
      (&R::imgHash, "img_hash")(&R::viewName, "view_name")(&R::clickable, "clickable")(&R::popup, "popup")
      (&R::args, "args")(&R::action, "action")(&R::generalId1, "general_id_1")
      (&R::generalId2, "general_id_2").Check();
  }
  {
    using R = UserStatus::EventBanner::Args;
    Fields<R>()
      (&R::tabId, "tab_id")(&R::selectIdType, "select_id_type")(&R::partId, "part_id").Check();
  }
  {
    using R = UserStatus::MagicCampaignStatus;
    Fields<R>()
      (&R::quantity, "quantity").Check();
  }
  {
    using R = UserStatus::TutorialData;
    Fields<R>()
      (&R::tutorialId, "tutorial_id")(&R::tutorialStage, "tutorial_stage").Check();
  }
  {
    using R = UserStatus::EventBadge;
    Fields<R>()
      (&R::eventId, "event_id")(&R::viewId, "view_id")(&R::setId, "set_id")(&R::generalId1, "general_id_1")
      (&R::generalId2, "general_id_2").Check();
  }
  {
    using R = UserStatus::EventButton;
    Fields<R>()
      (&R::eventId, "event_id")(&R::viewId, "view_id")(&R::setId, "set_id")(&R::generalId1, "general_id_1")
      (&R::generalId2, "general_id_2")(&R::viewName, "view_name").Check();
  }
  {
    using R = UserStatus::IconData;
    Fields<R>()
      (&R::destinationType, "destination_type")(&R::dispId, "disp_id")(&R::imgHash, "img_hash")
      (&R::viewName, "view_name")(&R::isPopup, "popup")(&R::isClick, "clickable")(&R::args, "args").Check();
  }
  {
    using R = UserStatus::EventPoints;
    Fields<R>()
      (&R::eventId, "event_id")(&R::iconId, "icon_id")(&R::quantity, "quantity").Check();
  }
  {
    using R = UserStatus::EventLightButtons;
    Fields<R>()
      (&R::eventId, "event_id").Check();
  }
  {
    using R = UserStatus::BgmPlayerStatus;
    Fields<R>()
      (&R::dispId, "disp_id")(&R::bgmFileName, "bgm_file_name", "bgm_001").Check();
  }
  {
    using R = UserStatus::EventPopup;
    Fields<R>()
      (&R::index, "index")(&R::title, "title").Check();
  }
  {
    using R = UserStatus::EventPopupCard;
    Fields<R>()
      (&R::cardId, "card_id")(&R::cardName, "card_name")(&R::tribe, "tribe")(&R::rarity, "rarity")
      (&R::colorType, "color_type").Check();
  }
  {
    using R = UserResource;
    Fields<R>()
      (&R::magic, "magic")(&R::money, "money")(&R::resource1, "resource_1")(&R::resource2, "resource_2")
      (&R::resource3, "resource_3")(&R::resource4, "resource_4")(&R::battleCoin, "battle_coin")
      (&R::maxResource1, "max_resource_1")(&R::maxResource2, "max_resource_2")
      (&R::maxResource3, "max_resource_3")(&R::maxResource4, "max_resource_4")
      (&R::maxBattleCoin, "max_battle_coin")(&R::maxMoney, "max_money")(&R::free, "free")(&R::pay, "pay")
      (&R::lapisLazuli, "lapis_lazuli").Check();
  }
  {
    using R = ExternalServiceStatus;
    Fields<R>()
      (&R::isOrvaneActive, "orvane_pass").Check();
  }
}

}  // namespace
}  // namespace Korvath::Models
