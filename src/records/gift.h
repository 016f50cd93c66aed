/*
 * Reads the answers around gifts: the gifts a player owns, the days on which they do more, and the
 * outcome of giving one. GiftGive is the largest, since one gift can raise trust and open voices,
 * skills and quests, and can bring event prizes or another hero. Nested records read from their
 * own part of the answer.
 */
#pragma once
#include "records/card.h"
#include "records/event_prize.h"

namespace Korvath::Models {

// One kind of gift that the player owns.
struct GiftGet : Model {
  explicit GiftGet(const JsonDictionary& from = {});
  i64 itemId = in.I64("item_id");
  i64 iconId = in.I64("icon_id");
  std::string itemName = in.Str("item_name");
  std::string description = in.Str("description");
  i64 quantity = in.I64("quantity");
};

// Days on which gifts do more.
struct GiftGetCampaign : Model {
  explicit GiftGetCampaign(const JsonDictionary& from = {});
  // The three boosts are whole numbers, so a fraction cannot be held here.
  i64 boostTrustExp = in.I64("boost_trust_exp");
  i64 boostLightPoint = in.I64("boost_light_point");
  i64 boostDarkPoint = in.I64("boost_dark_point");
  bool targetTribe1 = in.Flag("target_tribe_1");
  bool targetTribe2 = in.Flag("target_tribe_2");
  bool targetTribe3 = in.Flag("target_tribe_3");
  // Kept as text, as it was sent; it must be parsed before it can be compared with a clock.
  std::string expireDate = in.Str("expire_date");
};

// What a gift did to a hero.
struct GiftGive : Model {
  struct Constants {
    // Values for giftStatus, which is a plain i32. They start at 1, so 0 is neither of them.
    static constexpr i32 GiftStatusNormal = 1, GiftStatusValentine = 2;
    // Values for maxEventTrustLevelStatus. Here 0 does have a meaning, none.
    static constexpr i32 MaxEventTrustLevelStatusNone = 0, MaxEventTrustLevelStatusBefore = 1,
                         MaxEventTrustLevelStatusAfter = 2;
  };

  struct Voice : Model {
    using Model::Model;
    i64 openVoiceName = in.I64("open_voice_name");
    std::string description = in.Str("description");
    i64 trustLevel = in.I64("trust_level");
  };

  struct CardQuest : Model {
    using Model::Model;
    i64 questId = in.I64("quest_id");
    std::string questName = in.Str("quest_name");
  };

  // A hero that came for the gift.
  struct EventGetardInfo : Model {
    using Model::Model;
    i64 cardId = in.I64("card_id");
    std::string message = in.Str("message");
    i64 rarity = in.I64("rarity");
    i32 colorType = in.I32("color_type");
  };

  // A prize for reaching an event trust level. Item and money stand side by side, so look at both
  // amounts before showing either.
  struct EventTrustLevelPrize : Model {
    using Model::Model;
    i64 eventTrustLevel = in.I64("event_trust_level");
    i64 itemId = in.I64("item_id");
    i64 iconId = in.I64("icon_id");
    std::string itemName = in.Str("item_name");
    i64 quantity = in.I64("quantity");
    i64 money = in.I64("money");
    std::string description = in.Str("description");
  };

  explicit GiftGive(const JsonDictionary& from = {});
  i32 giftStatus = in.I32("gift_status");
  i64 likesAndDislikes = in.I64("likes_and_dislikes");
  // What the gift opened.
  List<Voice> voiceList = in.Recs<Voice>("voices");
  List<Skill> skillList = in.Recs<Skill>("skills");
  List<CardQuest> cardQuestList = in.Recs<CardQuest>("card_quests");
  // The key has "get_card" where the type and the field have "Getard", so a search for one does
  // not find the other.
  Shared<EventGetardInfo> eventGetardInfo = in.Rec<EventGetardInfo>("event_get_card_info");
  Shared<EventMessageInfo> eventMessageInfo = in.Rec<EventMessageInfo>("event_message_info");
  // The change and not the new level. Ordinary trust and event trust are counted apart.
  i64 diffTrustLevel = in.I64("diff_trust_level");
  i64 diffEventTrustLevel = in.I64("diff_event_trust_level");
  List<EventTrustLevelPrize> eventTrustLevelPrizeList =
      in.Recs<EventTrustLevelPrize>("event_trust_level_prizes");
  i32 maxEventTrustLevelStatus = in.I32("max_event_trust_level_status");
  Shared<Card> card = in.Rec<Card>("card");
};

}  // namespace Korvath::Models
