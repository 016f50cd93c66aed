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

JsonDictionary Love(const Town& town, const JsonDictionary& pair) {
  for (const JsonObject& love : town.List("love")) {
    if (Is(love, "card_id", pair.GetObject("card_id")) &&
        Is(love, "coupling_card_id", pair.GetObject("coupling_card_id")))
      return love.Dictionary();
  }
  const JsonDictionary love = Pick(pair, {"card_id", "coupling_card_id"});
  town.List("love").AddObject(love);
  return love;
}

JsonDictionary GrowFonder(Town& town, const JsonObject& one, const JsonObject& other, i64 more,
                          const std::string& together) {
  constexpr i64 kMostLove = 100;
  const JsonDictionary first = town.Hero(one), second = town.Hero(other);
  const JsonDictionary pair = Pair(first.GetObject("card_id"), second.GetObject("card_id"));
  if (pair.IsNothing()) return JsonDictionary::Of({});
  JsonDictionary love = Love(town, pair);
  const i64 before = Number(love, "card_love"), now = std::min(kMostLove, before + more);
  if (now == before) return JsonDictionary::Of({});
  love.Set("card_love", now);
  const bool isInOrder = Is(pair, "card_id", first.GetObject("card_id"));
  JsonDictionary told =
      Merge(Copy(Pick(pair, {"message_1", "message_2"})),
            JsonDictionary::Of({{"card_1", town.HeroRecord(isInOrder ? first : second)},
                                {"card_2", town.HeroRecord(isInOrder ? second : first)},
                                {together == "rest" ? "pavilion_get_love" : "guard_get_love", now - before},
                                {"add_value", now - before},
                                {"card_love", now}}));
  const auto stories = pair.GetObject("quests").Collection();
  const i64 opened = std::ranges::count_if(stories, [&](const JsonObject& story) {
    return before < story["need_love"].As<i64>() && story["need_love"].As<i64>() <= now;
  });
  if (opened > 0) {
    constexpr i64 kLight = 50010005;
    town.GainItem(kLight, 1);
    const JsonDictionary gift =
        Pick(World::Instance().Item(kLight), {"item_id", "icon_id", "item_name", "description"});
    Merge(told,
          JsonDictionary::Of({{"quest_opened", opened},
                              {"love_bonus_flag", true},
                              {"love_bonus", Merge(gift, JsonDictionary::Of({{"item_quantity", 1}}))}}));
  }
  return JsonDictionary::Of({{"love_raise", 1}, {"love", told}});
}

}  // namespace sandbox
