/*
 * Describes worship rooms, the objects placed in them, and the players and palaces that can be
 * visited. Each record reads its fields from one dictionary as it is built. The larger ones nest
 * the smaller: a visited palace holds rooms, and a room holds its carpets and furniture as
 * figurines. A missing key gives the field's default, which can differ between records that read
 * the same key.
 */
#pragma once
#include "core/model.h"

namespace Korvath::Models {

// One object as it stands in a worship room.
struct Figurine : Model {
  // The first pair belongs to `reversed`, the second group to `type`. Both contain a 1, so the two
  // must not be mixed.
  struct Constants {
    static constexpr i32 TypeReversedNormal = 0, TypeReversedMirror = 1;
    static constexpr i32 TypeFigurineNormal = 1, TypeFigurinePossess = 2, TypeFigurinePut = 3,
                         TypeFigurineMove = 4;
  };

  explicit Figurine(const JsonDictionary& from = {});
  // Gives an independent copy: the figurine's own fields are plain values, so moving the copy
  // leaves the original where it was.
  Shared<Figurine> Clone() const { return New<Figurine>(*this); }

  std::string figurineId = in.Str("figurine_id");
  std::string iconId = in.Str("icon_id");
  std::string figurineName = in.Str("figurine_name");
  // The cells that it covers, and the one where it stands.
  i32 gridDepth = in.I32("grid_depth");
  i32 gridWidth = in.I32("grid_width");
  i32 gridHeight = in.I32("grid_height");
  i32 gridX = in.I32("grid_x");
  i32 gridY = in.I32("grid_y");
  i32 reversed = in.I32("reversed");
  i32 heightPixel = in.I32("height_pixel");
  i32 passing = in.I32("passing");
  i32 animationFlg = in.I32("animation_flg");
  // A missing key gives 1, as 0 is none of the TypeFigurine constants. Ornament reads the same key
  // without this default.
  i32 type = in.I32("type", Constants::TypeFigurineNormal);
  std::string description = in.Str("description");
};

struct Room : Model {
  explicit Room(const JsonDictionary& from = {});
  // A room without a number counts as room 1.
  i32 roomNumber = in.I32("room_number", 1);
  i64 backgroundId = in.I64("background_id");
  i64 eightCrowId = in.I64("eight_crow_id");
  // Carpets and furniture are both figurines, and Figurine has no field to tell them apart, so the
  // list that holds an object is what says which it is.
  List<Figurine> carpets = in.Recs<Figurine>("carpets", Missing::AlwaysEmpty);
  List<Figurine> furnitures = in.Recs<Figurine>("furnitures", Missing::AlwaysEmpty);
};

// One kind of object that the player can place.
struct Ornament : Model {
  struct Constants {
    static constexpr i32 objectTypeFigurine = 1, ObjectTypeCarpet = 2;
  };

  explicit Ornament(const JsonDictionary& from = {});
  std::string itemId = in.Str("item_id");
  std::string figurineId = in.Str("figurine_id");
  i64 quantity = in.I64("quantity");
  bool newFlg = in.Flag("new");
  std::string iconId = in.Str("icon_id");
  std::string itemName = in.Str("item_name");
  i32 gridDepth = in.I32("grid_depth");
  i32 gridWidth = in.I32("grid_width");
  i32 gridHeight = in.I32("grid_height");
  i32 heightPixel = in.I32("height_pixel");
  i32 passing = in.I32("passing");
  // One of Ornament's own constants, 1 for a figurine and 2 for a carpet. A missing key gives 0,
  // which is neither.
  i32 objectType = in.I32("object_type");
  i32 type = in.I32("type");  // as in `Figurine::Constants`
  i32 animationFlg = in.I32("animation_flg");
  std::string description = in.Str("description");
  i32 setImpossibleFlg = in.I32("set_impossible_flg");
  std::string getAt = in.Str("get_at");
};

// Another player, whose rooms can be visited.
struct WorshipUser : Model {
  explicit WorshipUser(const JsonDictionary& from = {});
  i64 userId = in.I64("user_id");
  i32 likeType = in.I32("like_type");
  i64 targetUserId = in.I64("target_user_id");
  i32 division = in.I32("division");
  i64 mainCardId = in.I64("main_card_id");
  std::string nickname = in.Str("nickname");
  platform::DateTime createAt = in.Time("create_at");
  // True when the key is missing, while UserAppendix reads the same key as false.
  bool favoriteFlag = in.Flag("favorite_flag", true);
  // Of the main hero. Some answers name them otherwise.
  i64 rarity = in.I64(in.Object("rarity").IsNothing() ? "main_card_rarity" : "rarity");
  // Each key is chosen by itself: with `rarity` present and `color_type` absent, the rarity comes
  // from the short key and the colour from `main_card_color_type`.
  i32 colorType = in.I32(in.Object("color_type").IsNothing() ? "main_card_color_type" : "color_type");
};

// --- Palaces.

// Whether a palace is open to visitors, and how well it is liked.
struct PublishingStatus : Model {
  explicit PublishingStatus(const JsonDictionary& from = {});
  bool status = in.Flag("status");
  i64 likeTotal = in.I64("like_total");
  i64 beLikedTotal = in.I64("be_liked_total");
  i64 likeRemain = in.I64("like_remain");
};

// What the player has to do with the owner of a visited palace.
struct UserAppendix : Model {
  explicit UserAppendix(const JsonDictionary& from = {});
  i64 targetUserId = in.I64("target_user_id");
  i32 division = in.I32("division");
  bool favoriteFlag = in.Flag("favorite_flag");
  bool likeFlag = in.Flag("like_flag");
};

struct OpenNeedData : Model {
  explicit OpenNeedData(const JsonDictionary& from = {});
  i32 maxRoomCount = in.I32("max_room_count");
  // Not compared with `maxRoomCount` here; `needMagic` is read as sent, whether or not another
  // room can still be opened.
  i32 openedRoomCount = in.I32("opened_room_count");
  i32 needMagic = in.I32("need_magic");  // for the next room
};

// A visited palace.
struct FreindData : Model {
  // Knows the rarity and colour by their short keys only, where WorshipUser also accepts the
  // longer ones.
  struct Owner : Model {
    using Model::Model;
    i64 cardId = in.I64("main_card_id");
    i64 rarity = in.I64("rarity");
    i32 colorType = in.I32("color_type");
    std::string nickName = in.Str("nickname");
  };

  explicit FreindData(const JsonDictionary& from = {});
  List<Room> rooms = in.Recs<Room>("room_data", Missing::AlwaysEmpty);
  Shared<Owner> owner = in.Rec<Owner>("user_data");
  Shared<PublishingStatus> publishingStatus = in.Rec<PublishingStatus>("target_publishing_status");
  Shared<UserAppendix> userAppendix = in.Rec<UserAppendix>("user_appendix");
};

}  // namespace Korvath::Models
