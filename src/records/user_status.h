/*
 * Maps the player's block of an answer onto typed fields, with a small record for each nested
 * block. The field initialisers read through the base's `in`, so building a UserStatus parses
 * everything at once, in the order of declaration. Update builds such a record anew and carries
 * over the rows marked as staying. The methods work on these fields alone and do not go back to
 * the dictionary.
 */
#pragma once
#include "core/model.h"

namespace Korvath::Models {

// The player's status, as the last answer described it. It rides on nearly every answer, so one odd value in
// it is passed over: it must never lock a player out.
struct UserStatus : Model {
  // Serves the strategy, smithy and garden blocks alike. The state stays as text and is not
  // checked here.
  struct FacilityState : Model {
    using Model::Model;
    std::string state = in.Str("state");
  };

  struct MailBoxCount : Model {
    using Model::Model;
    i32 count = in.I32("count");
    i32 receivedCount = in.I32("received_count");
  };

  // A banner of the home screen, and where a tap on it leads.
  struct EventBanner : Model {
    struct Constants {
      // Home is 0 here but 1 in BgmPlayerStatus, so the constants of one record must not be used
      // with another.
      static constexpr i32 DispIdHome = 0, DispIdWorship = 1;
      // A tap opens a screen, the link in `action`, or a web page.
      static constexpr i32 DestinationTypeIn = 1, DestinationTypeOut = 2, DestinationTypeWebView = 3;
    };
    struct Args : Model {
      using Model::Model;
      i32 tabId = in.I32("tab_id");
      i32 selectIdType = in.I32("select_id_type");
      std::string partId = in.Str("part_id");
    };

    using Model::Model;
    std::string eventId = in.Str("event_id");
    // One of the DestinationType constants; 0, which a missing key gives, is none of them.
    i32 destinationType = in.I32("destination_type");
    i32 dispId = in.I32("disp_id");
    std::string imgHash = in.Str("img_hash");
    std::string viewName = in.Str("view_name");
    bool clickable = in.Flag("clickable");
    bool popup = in.Flag("popup");
    Shared<Args> args = in.Rec<Args>("args");
    std::string action = in.Str("action");
    i32 generalId1 = in.I32("general_id_1");
    i32 generalId2 = in.I32("general_id_2");
  };

  struct MagicCampaignStatus : Model {
    using Model::Model;
    i64 quantity = in.I64("quantity");
    platform::DateTime startDate = in.Time("start_date");
    platform::DateTime endDate = in.Time("end_date");
  };

  struct TutorialData : Model {
    using Model::Model;
    i32 tutorialId = in.I32("tutorial_id");
    i32 tutorialStage = in.I32("tutorial_stage");
  };

  struct EventBadge : Model {
    // These ids are not those of EventPoints: home is 1 and quest 2 here, but 2 and 4 there.
    struct Constants {
      static constexpr i32 ViewIdHome = 1, ViewIdQuest = 2, ViewIdQuestSelect = 3, ViewIdSelectGift = 4,
                           ViewIdDeckSelect = 5, ViewIdAllUnit = 6, ViewIdAllUnitInfo = 7,
                           ViewIdSynthesis = 8;
    };

    using Model::Model;
    std::string eventId = in.Str("event_id");
    i32 viewId = in.I32("view_id");
    i32 setId = in.I32("set_id");
    i32 generalId1 = in.I32("general_id_1");
    i32 generalId2 = in.I32("general_id_2");
  };

  // A badge with a view name. The inherited constructor fills the badge's fields first, then
  // `viewName` is read from the same dictionary.
  struct EventButton : EventBadge {
    using EventBadge::EventBadge;
    std::string viewName = in.Str("view_name");
  };

  // Takes the same keys as EventBanner for the target, the image and the flags, but names the
  // flags `isPopup` and `isClick`, and has no event id and no action.
  struct IconData : Model {
    using Model::Model;
    i32 destinationType = in.I32("destination_type");
    i32 dispId = in.I32("disp_id");
    std::string imgHash = in.Str("img_hash");
    std::string viewName = in.Str("view_name");
    bool isPopup = in.Flag("popup");
    bool isClick = in.Flag("clickable");
    // Kept as plain text, where EventBanner reads the same key into a record.
    std::string args = in.Str("args");
  };

  // One amount of points, found by its icon or by its event. Several entries may share an event.
  struct EventPoints : Model {
    struct Constants {
      static constexpr i32 DispViewIdEventPage = 1, DispViewIdHome = 2, DispViewIdQuestSelect = 3,
                           DispViewIdQuest = 4;
      // Event and icon ids are compared as text by the lookups, so they are written as strings and
      // not as numbers.
      static constexpr std::string_view EventId16122801 = "16122801", EventId17011901 = "17011901",
                                        EventId17020801 = "17020801";
      static constexpr std::string_view IconIdSoujyu = "11050002", IconIdOkome = "11050003",
                                        IconIdYasai = "11050004", IconIdNiku = "11050005",
                                        IconIdGyokai = "11050006", IconIdKakao = "15070001",
                                        IconIdHiyaku = "11050008";
    };

    using Model::Model;
    std::string eventId = in.Str("event_id");
    std::string iconId = in.Str("icon_id");
    i64 quantity = in.I64("quantity");
    // Comes out as a list even without the key, since Numbers creates one first. Entries "1", "x"
    // and "4" give 1 and 4.
    List<i32> dispViewIds = Numbers(in, "disp_view_ids");
  };

  // The buttons of the header that an event lights.
  struct EventLightButtons : Model {
    struct Constants {
      static constexpr i32 LightButtonMission = 1, LightButtonShop = 2;
    };

    using Model::Model;
    std::string eventId = in.Str("event_id");
    // CheckLightButton searches these lists across all events, so a single event is enough to
    // light a button.
    List<i32> lightButtons = Numbers(in, "light_buttons");
  };

  struct BgmPlayerStatus : Model {
    struct Constants {
      static constexpr i32 DispIdHome = 1, DispIdBattle = 2;
    };

    using Model::Model;
    i32 dispId = in.I32("disp_id");
    // Without the key the track is bgm_001, not an empty name.
    std::string bgmFileName = in.Str("bgm_file_name", "bgm_001");
  };

  struct EventPopupCard : Model {
    using Model::Model;
    i64 cardId = in.I64("card_id");
    std::string cardName = in.Str("card_name");
    i64 tribe = in.I64("tribe");
    i64 rarity = in.I64("rarity");
    i32 colorType = in.I32("color_type");
  };

  struct EventPopup : Model {
    using Model::Model;
    // The constructor of UserStatus sorts by this once; changing it later does not move the popup.
    i32 index = in.I32("index");
    std::string title = in.Str("title");
    // Asked for with AlwaysEmpty, unlike the list of popups itself, which may be null.
    List<EventPopupCard> cardList = in.RecsOfMaps<EventPopupCard>("cards", Missing::AlwaysEmpty);
  };

  // Parses the fields through their initialisers, then sorts the popups. Without an argument the
  // fields take their defaults.
  explicit UserStatus(const JsonDictionary& from = {});
  // Reads again, into the same record. What a block leaves out is zero, but for a few rows that stay.
  void Update(const JsonDictionary& from);

  // Another name for `nickName`. It is returned by reference, so it changes with Update and must
  // not be used after the record is gone.
  const std::string& commonName() const { return nickName; }
  std::string questRestTimeString() const;  // in days, hours or minutes, rounded up
  // An active booster, or nothing.
  JsonDictionary GetEffect(i32 effectType) const;
  // Runs the whole search of GetEffect. Where the effect itself is needed too, call GetEffect once
  // and test its result.
  bool HasEffect(i32 effectType) const { return !GetEffect(effectType).IsNothing(); }
  // Takes the first entry with this icon and does not add up several. A result of 0 means either
  // no entry or no points.
  i64 GetEventPointQuentity(std::string_view iconId) const;
  i64 GetEventPointQuentityByIconId(std::string_view iconId) const { return GetEventPointQuentity(iconId); }
  // Takes only the first of the event's entries: with 30 points under one icon and 50 under
  // another, in that order, it gives 30. GetEventPoints shows them all.
  i64 GetEventPointQuentityByEventId(std::string_view eventId) const;
  // Keeps the order of `eventPointList`. The result holds the same shared entries, not copies of
  // them.
  List<EventPoints> GetEventPoints(std::string_view eventId) const;
  bool CheckLightButton(i32 lightButton) const;

  std::string nickName = in.Str("nickname");  // empty until the player has chosen one
  i64 deckMax = in.I64("deck_max");
  i64 deckCostMax = in.I64("deck_cost_max");
  // The level after any rise; the level-up window works back from it to the old one.
  i64 level = in.I64("level");
  i64 exp = in.I64("exp");
  i64 startExp = in.I64("start_exp");
  i64 nextExp = in.I64("next_exp");
  bool isCardQuestOpened = in.Flag("is_card_quest_opened");
  bool isExpeditionOpened = in.Flag("is_expedition_opened");
  bool isBattleFieldOpened = in.Flag("is_battlefield_opened");
  bool isBattleTowerOpened = in.Flag("is_battle_tower_opened");
  bool isCardGiftOpened = in.Flag("is_card_gift_opened");
  bool isMainQuestCleared = in.Flag("is_main_quest_cleared");
  bool isEventQuestCleared = in.Flag("is_event_quest_cleared");
  bool isCardQuestCleared = in.Flag("is_card_quest_cleared");
  bool isCouplingQuestCleared = in.Flag("is_coupling_quest_cleared");
  i64 tutorialStage = in.I64("tutorial_stage");
  bool isEventQuest = in.Flag("is_event_quest");
  List<TutorialData> tutorialIds = in.RecsOfMaps<TutorialData>("tutorial_ids", Missing::Empty);
  i64 cardCount = in.I64("card_count");
  i64 maxCardCount = in.I64("max_card_count");
  // Read from its own key and not worked out from the two counts above, so changing a count here
  // does not change the flag. The other isOver flags work the same way.
  bool isOverCardBox = in.Flag("is_over_card_box");
  i64 crowCount = in.I64("crow_count");
  i64 maxCrowCount = in.I64("max_crow_count");
  bool isOverCrowBox = in.Flag("is_over_crow_box");
  i32 weaponCount = in.I32("weapon_count");
  i32 maxWeaponCount = in.I32("max_weapon_count");
  bool isOverWeaponBox = in.Flag("is_over_weapon_box");
  i32 armorCount = in.I32("armor_count");
  i32 maxArmorCount = in.I32("max_armor_count");
  bool isOverArmorBox = in.Flag("is_over_armor_box");
  i64 accessoryCount = in.I64("accessory_count");
  i32 maxAccessoryCount = in.I32("max_accessory_count");
  bool isOverAccessoryBox = in.Flag("is_over_accessory_box");
  i64 itemCount = in.I64("item_count");
  i64 furnitureCount = in.I64("furniture_count");
  i64 maxItemCount = in.I64("max_item_count");
  i32 maxMaterialCount = in.I32("max_material_count");
  i32 maxSupplyCount = in.I32("max_supply_count");
  i32 maxFurnitureCount = in.I32("max_furniture_count");
  i32 maxBoosterCount = in.I32("max_booster_count");
  bool isOverMaterialBox = in.Flag("is_over_material_box");
  bool isOverSupplyBox = in.Flag("is_over_supply_box");
  bool isOverFurnitureBox = in.Flag("is_over_furniture_box");
  bool isOverBoosterBox = in.Flag("is_over_booster_box");
  bool isUnreadLoginBonus = in.Flag("unread_login_bonus");
  // A missing key gives 3203003 for each of the three backgrounds, not 0.
  i64 background1 = in.I64("background_1", 3203003);  // of the home screen
  i64 background2 = in.I64("background_2", 3203003);  // of the facility screen
  i64 background3 = in.I64("background_3", 3203003);
  i32 missionAttainsCount = in.I32("mission_attains_count");
  // The default of -1 tells a missing key from a quantity of 0.
  i64 magicCampaignqQuantity = in.I64("magic_campaign_quantity", -1);
  i32 newItemCount = in.I32("new_item_count");
  // In seconds, as the divisors in questRestTimeString show. Nothing here counts it down, so it is
  // as old as the last answer.
  i64 questRestTime = in.I64("quest_rest_time");
  Shared<FacilityState> strategy = in.Rec<FacilityState>("strategy", When::Object);
  Shared<FacilityState> smithy = in.Rec<FacilityState>("smithy", When::Object);
  Shared<FacilityState> garden = in.Rec<FacilityState>("garden", When::Object);
  Shared<MailBoxCount> mailBoxCount = in.Rec<MailBoxCount>("mail_box", When::Object);  // stays
  std::string requestAt = in.Str("request_at");                                        // the server's time
  // Kept as raw JSON, so GetEffect tests each entry for being a dictionary before it reads the
  // type.
  JsonCollection effects = in.Object("effects").Collection();
  JsonCollection events = in.Object("events").Collection();
  // Read without Missing::Empty, because Update has to tell a missing list, which keeps the old
  // rows, from one that came.
  List<EventBanner> eventBanners = in.Recs<EventBanner>("event_banners");  // stays
  List<EventBadge> eventBadges = in.Recs<EventBadge>("event_badge");       // stays
  List<EventButton> eventButtons = in.Recs<EventButton>("event_button");   // stays
  List<IconData> icons = in.Recs<IconData>("icons", Missing::Empty);
  // The point lookups walk this list without a null check, so a missing key must still give a
  // list.
  List<EventPoints> eventPointList = in.Recs<EventPoints>("event_points", Missing::Empty);
  List<EventLightButtons> eventLightButtonList =
      in.Recs<EventLightButtons>("event_light_buttons", Missing::Empty);
  List<BgmPlayerStatus> bgmPlayerStatusList =
      in.RecsOfMaps<BgmPlayerStatus>("bgm_player_status", Missing::Empty);
  JsonCollection eventAttains = in.Object("event_attains").Collection();
  // May be null, which the constructor tests before it sorts. Update builds its new record through
  // that constructor, so a fresh list is in order before it is taken over.
  List<EventPopup> eventPopupList = in.RecsOfMaps<EventPopup>("event_popup");  // by index; stays
  i64 mainCardId = in.I64("main_card_id");
  i32 mainCardTrustLevel = in.I32("main_card_trust_level");
  i64 mainCardRarity = in.I64("main_card_rarity");
  i32 mainCardColorType = in.I32("main_card_color_type");
  Shared<EventBanner> eventFixBanner = in.Rec<EventBanner>("event_fix_banner", When::Object);  // stays
  // Holds only the time of day, the last eight characters of the text, and is empty when the text
  // is shorter.
  std::string nextMaintenanceTime = TimeOfDay(in, "next_maintenance_time");  // stays when it comes as false
  Shared<MagicCampaignStatus> magicCampaignStatus =
      in.Rec<MagicCampaignStatus>("magic_campaign_status", When::Object);

 private:
  // Static and handed the reader, since the nested records call it while their own fields are
  // being built and have no UserStatus at hand.
  static List<i32> Numbers(const Reader& in, std::string_view key);
  static std::string TimeOfDay(const Reader& in, std::string_view key);
};

}  // namespace Korvath::Models
