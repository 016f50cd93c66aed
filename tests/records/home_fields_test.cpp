/*
 * Pins the JSON keys of the report, login bonus, mail, mission, poster, history and love records
 * in the same way as the hero fields: one block per type, rows of member and key, then Check().
 * Values that need more than a key lookup have no row here and are tested with real JSON in the
 * home records tests, such as the recipe of a login bonus or the opened flag of a mail. A new
 * plain field belongs in the block of its own type, nested types included.
 */
#include <gtest/gtest.h>

#include "records/field_rows.h"
#include "records/history_data.h"
#include "records/home_report.h"
#include "records/login_bonus.h"
#include "records/love.h"
#include "records/mail.h"
#include "records/mission.h"
#include "records/poster.h"

namespace Korvath::Models {
namespace {

// clang-format off
TEST(HomeFields, ReadTheirOwnKeys) {
  {
    using R = HomeReport;
    // kaakunReport reads navi, so a search for the member name will not find the key. The report
    // list is marked Missing::AlwaysEmpty, like the lists of CardBoxAll.
    Fields<R>()
      (&R::kaakunReport, "navi")(&R::changeMarkId, "change_mark_id")
      (&R::reports, "report_list", Missing::AlwaysEmpty).Check();
  }
  {
    using R = HomeReport::Report;
    Fields<R>()
      (&R::reportId, "report_id", "0")(&R::message, "message")(&R::destinationType, "destination")
      (&R::cardSeqId, "card_seq_id").Check();
  }
  {
    using R = LoginBonus;
    // Dates without a key become "2000-00-00", which still has three parts, so StartDateMonth and
    // StartDateDay give "00" for it and not empty text.
    Fields<R>()
      (&R::totalCount, "total_count")(&R::seqCount, "seq_count")(&R::legularBonusList, "regular_bonus")
      (&R::totalBonusList, "total_bonus")(&R::specialBonusList, "special_bonus")
      (&R::beginnersBonusList, "beginners_bonus")(&R::monthBonusList, "month_bonus")
      (&R::eventId, "event_id")(&R::startDate, "start_date", "2000-00-00")
      (&R::endDate, "end_date", "2000-00-00")(&R::webUrl, "web_url").Check();
  }
  {
    using R = LoginBonus::Bonus;
    // The recipe is not listed because it comes from an array of which only the last entry is
    // kept.
    Fields<R>()
      (&R::state, "state")(&R::money, "money")(&R::magic, "magic")(&R::battleCoin, "battle_coin")
      (&R::card, "card")(&R::quantity, "quantity")(&R::item, "item")(&R::indexNo, "index_no").Check();
  }
  {
    using R = LoginBonus::SpecialBonus;
    // The second quantity is read from quantity2, without the underscore that quantity_1 and
    // item_2 have.
    Fields<R>()
      (&R::indexNo, "index_no")(&R::state, "state")(&R::money, "money")(&R::magic, "magic")
      (&R::battleCoin, "battle_coin")(&R::card, "card")(&R::quantity1, "quantity_1")(&R::item1, "item_1")
      (&R::item2, "item_2")(&R::imageId, "image_id")(&R::message1, "message_1")(&R::message2, "message_2")
      (&R::emotionId1, "emotion_id_1")(&R::emotionId2, "emotion_id_2")(&R::characterName, "character_name")
      (&R::quantity2, "quantity2").Check();
  }
  {
    using R = LoginBonus::MonthBonus;
    // state, item1 and item2 have no rows because they are an enum and two item and quantity
    // pairs.
    Fields<R>()
      (&R::indexNo, "index_no")(&R::money, "money")(&R::magic, "magic")(&R::battleCoin, "battle_coin")
      (&R::card, "card").Check();
  }
  {
    using R = Mail;
    // The two dates fall back to text made of zeros, so they are not empty when the key is absent.
    // icon_id falls back to a number, unlike the "0" text used for the icon of a Rune.
    Fields<R>()
      (&R::mailId, "mail_id")(&R::subject, "subject")(&R::mailText, "mail_text")
      (&R::expireDate, "expire_date", "0000-00-00 00:00:00")
      (&R::updateAt, "update_at", "0000-00-00 00:00:00")(&R::obtainType, "obtain_type")
      (&R::obtainName, "obtain_name")(&R::obtainCount, "obtain_count")(&R::obtainNum, "obtain_num")
      (&R::iconId, "icon_id", 10000000)(&R::rarity, "rarity")(&R::colorType, "color_type").Check();
  }
  {
    using R = ResultsOfOpening;
    // One letter separates this type from ResultOfOpening below: this one holds the counts and the
    // status list, the other a single mail.
    Fields<R>()
      (&R::openedCount, "opened_count")(&R::receivedCount, "received_count")
      (&R::statusList, "status_list", Missing::AlwaysEmpty).Check();
  }
  {
    using R = ResultOfOpening;
    Fields<R>()
      (&R::mailId, "mail_id").Check();
  }
  {
    using R = Mission;
    // expire_date has no third argument here, while the same key in Mail has one. Whether a
    // mission ends is a key of its own, has_expire_date.
    Fields<R>()
      (&R::missionId, "mission_id")(&R::description, "description")(&R::missionType, "mission_type")
      (&R::categoryType, "category_type")(&R::hasExpireDate, "has_expire_date")
      (&R::expireDate, "expire_date")(&R::attained, "attained")(&R::confirmed, "confirmed")
      (&R::resource1, "resource_1")(&R::resource2, "resource_2")(&R::resource3, "resource_3")
      (&R::resource4, "resource_4")(&R::money, "money")(&R::magic, "magic")(&R::battleCoin, "battle_coin")
      (&R::itemId1, "item_id_1")(&R::itemName1, "item_name_1")(&R::itemIconId1, "item_icon_id_1")
      (&R::itemQuantity1, "item_quantity_1")(&R::itemId2, "item_id_2")(&R::itemName2, "item_name_2")
      (&R::itemIconId2, "item_icon_id_2")(&R::itemQuantity2, "item_quantity_2")(&R::keepCount, "keep_count")
      (&R::needCount, "need_count")(&R::itemLimit, "item_limit")(&R::cardLimit, "card_limit")
      (&R::cardId, "card_id")(&R::cardName, "card_name")(&R::cardQuantity, "card_quantity")
      (&R::rarity, "rarity")(&R::colorType, "color_type").Check();
  }
  {
    using R = Poster;
    // url is the value as sent; GetUrl puts the server address and the platform in front of it.
    Fields<R>()
      (&R::posterId, "poster_id")(&R::imageId, "image_id")(&R::url, "url")(&R::imageUrl, "image_url")
      (&R::informationId, "information_id")(&R::hash, "hash").Check();
  }
  {
    using R = HistoryData;
    // The nickname falls back to thirteen kana, so this source has to stay in UTF-8 for the
    // comparison to hold. dataDiff reads date_diff.
    Fields<R>()
      (&R::nickname, "nickname", "あいうえおかきくけこさしす")(&R::level, "level")(&R::createAt, "create_at")
      (&R::dataDiff, "date_diff")(&R::questCount, "quest_count")
      (&R::expeditionFinishCount, "expedition_finish_count")(&R::recipeCount, "recipe_count")
      (&R::cardQuestOpenedCount, "card_quest_opened_count")
      (&R::couplingQuestOpenedCount, "coupling_quest_opened_count")
      (&R::monsterAllKillCount, "monster_all_kill_count")(&R::mainCardName, "main_card_name")
      (&R::battleTowerHighNumber, "battle_tower_high_number")
      (&R::battleTowerTotalNumber, "battle_tower_total_number").Check();
  }
  {
    using R = HistoryData::CardQuestCount;
    // Both texts fall back to "0", the name included, so an empty name is not the sign of a
    // missing count.
    Fields<R>()
      (&R::cardId, "card_id", "0")(&R::cardName, "card_name", "0")(&R::questCount, "quest_count").Check();
  }
  {
    using R = Love;
    // The voice keys are read from voice_name_1 and voice_name_2, and quest_id is text that falls
    // back to "0".
    Fields<R>()
      (&R::guardGetLove, "guard_get_love")(&R::pavilionGetLove, "pavilion_get_love")(&R::card2, "card_2")
      (&R::message1, "message_1")(&R::message2, "message_2")(&R::needLove, "need_love")
      (&R::hasQuest, "has_quest")(&R::questId, "quest_id", "0")(&R::questOpened, "quest_opened")
      (&R::cardLove, "card_love")(&R::addValue, "add_value")(&R::voiceKey1, "voice_name_1")
      (&R::voiceKey2, "voice_name_2")(&R::loveBonus, "love_bonus")(&R::loveBonusFlag, "love_bonus_flag")
      (&R::card1, "card_1").Check();
  }
  {
    using R = Love::LoveBonus;
    Fields<R>()
      (&R::itemId, "item_id")(&R::iconId, "icon_id")(&R::itemQuantity, "item_quantity")
      (&R::itemName, "item_name")(&R::description, "description").Check();
  }
  {
    using R = LoveBonus;
    // Differs from Love::LoveBonus above, which reads item_quantity where this one reads quantity.
    Fields<R>()
      (&R::itemId, "item_id")(&R::iconId, "icon_id")(&R::itemName, "item_name")
      (&R::description, "description")(&R::quantity, "quantity").Check();
  }
  {
    using R = LoginBonus::TotalBonus;
    Fields<R>()
      (&R::loginTotal, "login_total")(&R::state, "state")(&R::money, "money")(&R::quantity, "quantity")
      (&R::item, "item").Check();
  }
  {
    using R = HistoryData::QuestProgress;
    Fields<R>()
      (&R::partId, "part_id")(&R::chapterId, "chapter_id")(&R::stageId, "stage_id").Check();
  }
  {
    using R = HistoryData::QuestTargetCount;
    Fields<R>()
      (&R::rank1Count, "rank_1_count")(&R::rank2Count, "rank_2_count")
      (&R::rank3Count, "rank_3_count").Check();
  }
  {
    using R = HistoryData::CollectionData;
    // Holds both counts, though an entry may bring only one; the other then stays 0.
    Fields<R>()
      (&R::collectCount, "collect_count")(&R::totalCount, "total_count").Check();
  }
}

}  // namespace
}  // namespace Korvath::Models
