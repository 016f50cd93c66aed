#include <set>

#include "sandbox/feature.h"
#include "sandbox/terms.h"

namespace sandbox {

namespace {

constexpr i64 kCarpet = 2, kPossess = 2, kPut = 3, kMove = 4;  // kinds of furniture
constexpr const char* kLayers[] = {"carpets", "furnitures"};

JsonDictionary Rules() {
  return World::Instance().Table("palaces", "rules").At(0).Dictionary();
}

// How the player stands with the neighbours.
JsonDictionary Palace(const Call& call) {
  if (!call.town.state.ContainsKey("palace")) {
    const JsonObject start = World::Instance().Table("palaces", "start").At(0);
    call.town.state.Set("palace", Copy(call.town.Dated(start).Dictionary()));
  }
  return call.town.state.GetObject("palace").Dictionary();
}

JsonDictionary Neighbour(const JsonObject& userId) {
  const JsonDictionary found = FindIn(World::Instance().Table("palaces", "palaces"), "user_id", userId);
  if (found.IsNothing()) throw Refused("nobody has the number " + userId.ToString());
  return found;
}

JsonDictionary Among(const Call& call, const char* list, const JsonObject& userId) {
  return FindIn(Palace(call).GetObject(list).Collection(), "user_id", userId);
}

bool IsPraisedToday(const JsonObject& praise) {
  return Town::WasToday(praise["create_at"].ToString().substr(0, Town::Today().size()));
}

// Each neighbour once, the newest first, and how often it has been.
void Note(const Call& call, const char* list, const JsonObject& userId) {
  const JsonDictionary before = Among(call, list, userId);
  const i64 times = before.IsNothing() ? 0 : Number(before, "times", 1);
  JsonCollection notes = JsonCollection::Of({JsonDictionary::Of(
      {{"user_id", userId}, {"create_at", Town::TimeText(Town::Now())}, {"times", times + 1}})});
  for (const JsonObject& note : Palace(call).GetObject(list).Collection()) {
    if (!Is(note, "user_id", userId)) notes.AddObject(note);
  }
  Palace(call).Set(list, notes);
}

// A neighbour whom the player has praised comes to see the player's own rooms on another day, when their door
// is open.
void ReturnVisits(const Call& call) {
  JsonDictionary own = Palace(call);
  if (!own.GetObject("published").As<bool>()) return;
  for (const JsonObject& praise : own.GetObject("liked").Collection()) {
    const JsonObject answer = Among(call, "be_liked", praise["user_id"]);
    if (IsPraisedToday(praise) || answer["create_at"].ToString() > praise["create_at"].ToString()) continue;
    Note(call, "be_liked", praise["user_id"]);
    Add(own, "be_liked_total", 1);
  }
}

// --- Rooms.

JsonObject PieceRecord(const JsonObject& placed) {
  const JsonDictionary type = World::Instance().Item(placed["item_id"]);
  JsonDictionary record = Merge(Pick(type, {"icon_id", "description", "grid_width", "grid_depth",
                                            "grid_height", "height_pixel", "animation_flg", "type"}),
                                Copy(placed.Dictionary()));
  record.Set("figurine_name", type.GetObject("item_name"));
  return record;
}

JsonObject RoomRecord(const JsonObject& room) {
  constexpr i64 kSkies = 32040000;  // one for each room
  JsonDictionary record = Copy(room.Dictionary());
  if (Number(record, "background_id") == 0)
    record.Set("background_id", kSkies + Number(record, "room_number"));
  for (const char* layer : kLayers) record.Set(layer, Map(room[layer].Collection(), PieceRecord));
  return record;
}

JsonDictionary Room(const Call& call, const JsonObject& number) {
  const JsonDictionary room = FindIn(call.town.List("rooms"), "room_number", number);
  if (room.IsNothing()) throw Refused("there is no room " + number.ToString());
  return room;
}

i64 Placed(const Call& call, const JsonObject& itemId) {
  i64 count = 0;
  for (const JsonObject& room : call.town.List("rooms")) {
    for (const char* layer : kLayers) {
      for (const JsonObject& piece : room[layer].Collection()) count += Is(piece, "item_id", itemId);
    }
  }
  return count;
}

std::set<std::pair<i64, i64>> Cells(const JsonDictionary& piece) {
  const JsonDictionary type = World::Instance().Item(piece.GetObject("item_id"));
  i64 wide = Number(type, "grid_width", 1), deep = Number(type, "grid_depth", 1);
  if (Number(piece, "reversed") == 1) std::swap(wide, deep);
  std::set<std::pair<i64, i64>> cells;
  for (i64 x = 0; x < wide; ++x) {
    for (i64 y = 0; y < deep; ++y) cells.emplace(Number(piece, "grid_x") - x, Number(piece, "grid_y") - y);
  }
  return cells;
}

// A piece needs cells of its own; some stand on others, and some walk.
void CheckPlace(const JsonCollection& layer, const JsonDictionary& piece) {
  const auto kind = [](const JsonObject& one) {
    return Number(World::Instance().Item(one["item_id"]), "type", 1);
  };
  const std::set<std::pair<i64, i64>> wanted = Cells(piece);
  for (const auto& [x, y] : wanted) {
    if (x < 0 || y < 0 || x > 11 || y > 13) throw Refused("that is outside the room");
  }
  const i64 own = kind(piece);
  for (const JsonObject& other : layer) {
    const i64 theirs = kind(other);
    if (Is(other, "figurine_id", piece.GetObject("figurine_id")) || own == kMove || theirs == kMove) continue;
    if ((own == kPut && theirs == kPossess) || (own == kPossess && theirs == kPut)) continue;
    for (const auto& cell : Cells(other.Dictionary())) {
      if (wanted.contains(cell)) throw Refused("something stands there");
    }
  }
}

JsonObject Objects(Call& call) {
  JsonCollection free = JsonCollection::Of({});
  for (const JsonObject& owned : call.town.List("furniture")) {
    const i64 count = owned["quantity"].As<i64>() - Placed(call, owned["item_id"]);
    if (count < 1) continue;
    JsonDictionary record = Merge(Copy(World::Instance().Item(owned["item_id"])), Copy(owned.Dictionary()));
    record.Set("quantity", count);
    record.Set("set_impossible_flg",
               Is(owned, "item_id", kGramophone) && Placed(call, kGramophone) > 0 ? 1 : 0);
    free.AddObject(record);
    if (call.Arg(0).As<bool>()) owned.Dictionary().Set("new", false);
  }
  return free;
}

JsonObject Set(Call& call) {
  const JsonObject item = call.Arg(1);
  if (call.town.Quantity(item) <= Placed(call, item)) throw Refused("no such piece is left");
  if (item.ToString() == kGramophone && Placed(call, item) > 0) throw Refused("there is music already");
  const bool isCarpet = Number(World::Instance().Item(item), "object_type") == kCarpet;
  const JsonDictionary piece = JsonDictionary::Of({{"figurine_id", std::to_string(call.town.NewId())},
                                                   {"item_id", item},
                                                   {"grid_x", call.Arg(2)},
                                                   {"grid_y", call.Arg(3)},
                                                   {"reversed", call.Arg(4).As<bool>() ? 1 : 0}});
  const JsonDictionary room = Room(call, call.Arg(0));
  JsonCollection layer = room.GetObject(kLayers[isCarpet ? 0 : 1]).Collection();
  CheckPlace(layer, piece);
  layer.AddObject(piece);
  return PieceRecord(piece);
}

JsonObject Move(Call& call) {
  for (const JsonObject& room : call.town.List("rooms")) {
    for (const char* layer : kLayers) {
      JsonDictionary piece = FindIn(room[layer].Collection(), "figurine_id", call.Arg(0));
      if (piece.IsNothing()) continue;
      piece.Set("grid_x", call.Arg(1));
      piece.Set("grid_y", call.Arg(2));
      piece.Set("reversed", call.Arg(3).As<bool>() ? 1 : 0);
      CheckPlace(room[layer].Collection(), piece);
      return PieceRecord(piece);
    }
  }
  throw Refused("there is no piece " + call.Text(0));
}

JsonObject Unset(Call& call) {
  for (const JsonObject& room : call.town.List("rooms")) {
    for (const char* layer : kLayers) {
      const JsonCollection pieces = room[layer].Collection();
      if (FindIn(pieces, "figurine_id", call.Arg(0)).IsNothing()) continue;
      room.Dictionary().Set(layer, Filter(pieces, [&](const JsonObject& piece) {
                              return !Is(piece, "figurine_id", call.Arg(0));
                            }));
      return JsonDictionary::Of({{"result", true}});
    }
  }
  throw Refused("there is no piece " + call.Text(0));
}

JsonDictionary OpenNeed(const Call& call) {
  return JsonDictionary::Of({{"max_room_count", Rules().GetObject("max_room_count")},
                             {"opened_room_count", static_cast<i64>(call.town.List("rooms").Count())},
                             {"need_magic", Rules().GetObject("need_magic")}});
}

JsonObject OpenRoom(Call& call) {
  const i64 next = static_cast<i64>(call.town.List("rooms").Count()) + 1;
  if (call.Int(0) != next || next > Number(Rules(), "max_room_count"))
    throw Refused("no such room is to be had");
  call.town.Pay(JsonDictionary::Of({{"magic", Rules().GetObject("need_magic")}}));
  const JsonDictionary room =
      JsonDictionary::Of({{"room_number", next},
                          {"background_id", 0},
                          {"eight_crow_id", call.town.List("rooms").At(0)["eight_crow_id"]},
                          {"carpets", JsonCollection::Of({})},
                          {"furnitures", JsonCollection::Of({})}});
  call.town.List("rooms").AddObject(room);
  return JsonDictionary::Of({{"open_need_data", OpenNeed(call)}, {"open_room_data", RoomRecord(room)}});
}

// --- Neighbours.

JsonDictionary Publishing(const Call& call) {
  const JsonDictionary own = Palace(call);
  const i64 given = std::ranges::count_if(own.GetObject("liked").Collection(), IsPraisedToday);
  return JsonDictionary::Of({{"status", own.GetObject("published")},
                             {"like_total", own.GetObject("like_total")},
                             {"be_liked_total", own.GetObject("be_liked_total")},
                             {"like_remain", std::max<i64>(0, Number(Rules(), "likes") - given)}});
}

JsonObject Visit(const Call& call, const JsonDictionary& palace) {
  const JsonObject id = palace.GetObject("user_id");
  if (!palace.GetObject("published").As<bool>()) return JsonDictionary::Of({{"result", false}});
  const JsonDictionary praise = Among(call, "liked", id);
  const i64 praises = praise.IsNothing() ? 0 : Number(praise, "times", 1);
  return JsonDictionary::Of(
      {{"result", true},
       {"room_data", Map(palace.GetObject("rooms").Collection(), RoomRecord)},
       {"user_data", Pick(palace, {"main_card_id", "rarity", "color_type", "nickname"})},
       {"target_publishing_status",
        JsonDictionary::Of(
            {{"status", true}, {"be_liked_total", Number(palace, "be_liked_total") + praises}})},
       {"user_appendix", JsonDictionary::Of({{"target_user_id", id},
                                             {"division", palace.GetObject("division")},
                                             {"favorite_flag", !Among(call, "favorites", id).IsNothing()},
                                             {"like_flag", IsPraisedToday(praise)}})}});
}

// Another one each time.
JsonObject VisitAny(Call& call) {
  if (!Palace(call).GetObject("published").As<bool>()) throw Refused("who hides does not visit");
  const JsonCollection open = Filter(World::Instance().Table("palaces", "palaces"),
                                     [](const JsonObject& palace) { return palace["published"].As<bool>(); });
  const i64 visits = Number(Palace(call), "visits");
  Add(Palace(call), "visits", 1);
  return Visit(call, open.At(visits % open.Count()).Dictionary());
}

JsonCollection People(const Call& call, const char* list) {
  return Map(Palace(call).GetObject(list).Collection(), [&](const JsonObject& entry) {
    const JsonDictionary palace = Neighbour(entry["user_id"]);
    JsonDictionary record = Pick(palace, {"division", "nickname", "main_card_id", "rarity", "color_type"});
    record.Set("target_user_id", entry["user_id"]);
    record.Set("create_at", entry["create_at"]);
    record.Set("favorite_flag", !Among(call, "favorites", entry["user_id"]).IsNothing());
    return record;
  });
}

bool AreFavoritesFull(const Call& call) {
  return static_cast<i64>(Palace(call).GetObject("favorites").Collection().Count()) >=
         Number(Rules(), "favorite_max");
}

JsonDictionary Favorites(const Call& call) {
  return JsonDictionary::Of({{"favorites", People(call, "favorites")},
                             {"limit_flag", AreFavoritesFull(call)},
                             {"favorite_max", Rules().GetObject("favorite_max")}});
}

const Commands worship = {
    {"Palace.get_map_settings",
     [](Call& call) -> JsonObject {
       ReturnVisits(call);
       return JsonDictionary::Of({{"room_data", Map(call.town.List("rooms"), RoomRecord)},
                                  {"open_need_data", OpenNeed(call)},
                                  {"publishing_status", Publishing(call)}});
     }},
    {"Palace.get_objects", Objects},
    {"Palace.set_object", Set},
    {"Palace.move_object", Move},
    {"Palace.unset_object", Unset},
    {"Palace.unset_all_object",
     [](Call& call) -> JsonObject {
       JsonDictionary room = Room(call, call.Arg(0));
       for (const char* layer : kLayers) room.Set(layer, JsonCollection::Of({}));
       return JsonDictionary::Of({{"result", true}});
     }},
    {"Palace.open_room", OpenRoom},
    {"Palace.get_random_info", VisitAny},
    {"Palace.get_target_info", [](Call& call) { return Visit(call, Neighbour(call.Arg(0))); }},
    {"Palace.set_publishing_status",
     [](Call& call) -> JsonObject {
       Palace(call).Set("published", call.Int(0) == 1);
       return JsonDictionary::Of({{"publishing_status", Publishing(call)}});
     }},
    {"Palace.get_all_target_users",
     [](Call& call) -> JsonObject {
       JsonDictionary all = Favorites(call);
       all.Set("liked", People(call, "liked"));
       all.Set("be_liked", People(call, "be_liked"));
       return all;
     }},
    {"Palace.add_favorite_user",
     [](Call& call) -> JsonObject {
       if (AreFavoritesFull(call)) return false;
       Neighbour(call.Arg(0));
       Note(call, "favorites", call.Arg(0));
       return Favorites(call);
     }},
    {"Palace.delete_favorite_user",
     [](Call& call) -> JsonObject {
       Palace(call).Set("favorites",
                        Filter(Palace(call).GetObject("favorites").Collection(),
                               [&](const JsonObject& entry) { return !Is(entry, "user_id", call.Arg(0)); }));
       return Favorites(call);
     }},
    {"Palace.add_like",
     [](Call& call) -> JsonObject {
       Neighbour(call.Arg(0));
       if (IsPraisedToday(Among(call, "liked", call.Arg(0)))) throw Refused("once a day is enough");
       Note(call, "liked", call.Arg(0));
       Add(Palace(call), "like_total", 1);
       const JsonDictionary reward = Pick(Rules(), {"battle_coin"});
       call.town.Gain(reward);
       return JsonDictionary::Of({{"rewards", reward}, {"publishing_status", Publishing(call)}});
     }},
};

}  // namespace

}  // namespace sandbox
