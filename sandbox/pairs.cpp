#include "sandbox/pairs.h"

namespace sandbox {

JsonDictionary Pair(const JsonObject& one, const JsonObject& other) {
  for (const JsonObject& pair : World::Instance().Table("heroes", "pairs")) {
    if ((Is(pair, "card_id", one) && Is(pair, "coupling_card_id", other)) ||
        (Is(pair, "card_id", other) && Is(pair, "coupling_card_id", one)))
      return pair.Dictionary();
  }
  return {};
}

static JsonDictionary Love(const Town& town, const JsonDictionary& pair) {
  for (const JsonObject& love : town.List("love")) {
    if (Is(love, "card_id", pair.GetObject("card_id")) &&
        Is(love, "coupling_card_id", pair.GetObject("coupling_card_id")))
      return love.Dictionary();
  }
  return {};
}

i64 LoveOf(const Town& town, const JsonDictionary& pair) {
  return Number(Love(town, pair), "card_love");
}

JsonDictionary GrowFonder(Town& town, const JsonObject& one, const JsonObject& other, i64 more,
                          const std::string& buildingId) {
  constexpr i64 kMostLove = 100;
  const JsonDictionary first = town.Hero(one), second = town.Hero(other);
  const JsonDictionary pair = Pair(first.GetObject("card_id"), second.GetObject("card_id"));
  if (pair.IsNothing()) return JsonDictionary::Of({});
  JsonDictionary love = Love(town, pair);
  if (love.IsNothing()) {
    love = Pick(pair, {"card_id", "coupling_card_id"});
    town.List("love").AddObject(love);
  }
  const i64 before = Number(love, "card_love"), now = std::min(kMostLove, before + more);
  if (now == before) return JsonDictionary::Of({});
  love.Set("card_love", now);
  JsonDictionary told =
      JsonDictionary::Of({{buildingId == "pavilion" ? "pavilion_get_love" : "guard_get_love", now - before},
                          {"add_value", now - before},
                          {"card_love", now}});
  JsonDictionary talk = pair.GetObject("talks")[buildingId].Dictionary();  // who speaks first stands first
  if (talk.IsNothing()) {
    talk = JsonDictionary::Of({{pair.GetObject("card_id").ToString(), pair.GetObject("message_1")},
                               {pair.GetObject("coupling_card_id").ToString(), pair.GetObject("message_2")}});
  }
  const JsonObject voice = World::Instance().File("heroes")["voices"]["tapped"];
  std::string which = "1";
  for (const auto& [cardId, message] : talk) {
    told.Set("card_" + which, town.HeroRecord(Is(first, "card_id", std::string(cardId)) ? first : second));
    told.Set("message_" + which, message);
    told.Set("voice_name_" + which, voice);
    which = "2";
  }
  const auto stories = pair.GetObject("quests").Collection();
  const i64 opened = std::ranges::count_if(stories, [&](const JsonObject& story) {
    return before < story["need_love"].As<i64>() && story["need_love"].As<i64>() <= now;
  });
  if (opened > 0) {
    constexpr i64 kLight = 50010005;
    town.GainItem(kLight, 1);
    JsonDictionary gift =
        Pick(World::Instance().Item(kLight), {"item_id", "icon_id", "item_name", "description"});
    Merge(told,
          JsonDictionary::Of({{"quest_opened", opened},
                              {"love_bonus_flag", true},
                              {"love_bonus", Merge(gift, JsonDictionary::Of({{"item_quantity", 1}}))}}));
  }
  return JsonDictionary::Of({{"love_raise", 1}, {"love", told}});
}

}  // namespace sandbox
