#include "sandbox/feature.h"

namespace sandbox {

namespace {

constexpr i64 kOwnWay = 100;  // from there the light or the dark leads to a higher job

JsonObject Gifts(Call& call) {
  return Map(World::Instance().Table("gifts", "gifts"), [&](const JsonObject& gift) {
    JsonDictionary record = Pick(gift.Dictionary(), {"item_id", "icon_id", "item_name", "description"});
    record.Set("quantity", call.town.Quantity(gift["item_id"]));
    return record;
  });
}

// What a hero loves counts twice. Fondness turns him to the light, unless he walks in the dark.
JsonObject Give(Call& call) {
  constexpr i64 kPolite = 0, kGlad = 2, kDelighted = 3, kFine = 25;
  Town& town = call.town;
  const i64 quantity = call.Int(2);
  const JsonDictionary gift = World::Instance().Item(call.Arg(1));
  JsonDictionary hero = town.Hero(call.Arg(0));
  if (quantity < 1 || !gift.ContainsKey("trust_exp")) throw Refused("this is no gift");
  town.GainItem(call.Arg(1), -quantity);
  const JsonDictionary before = Copy(hero);
  bool isLoved = false;
  for (const JsonObject& who : gift.GetObject("loved_by").Collection())
    isLoved = isLoved || who.ToString() == hero.GetObject("card_id").ToString();
  town.GainTrust(hero, Number(gift, "trust_exp") * quantity * (isLoved ? 2 : 1));
  if (Number(hero, "job_rank", 1) == 1) {
    const char* way = Number(hero, "chaos") > 0 ? "chaos" : "law";
    hero.Set(way, std::min(kOwnWay, Number(hero, way) + quantity));
    hero.Set("can_promote", Number(hero, way) >= kOwnWay);
  }
  town.SetLevel(hero, Number(hero, "level"));  // trust opens skills
  JsonDictionary answer =
      JsonDictionary::Of({{"gift_status", 1},
                          {"likes_and_dislikes", isLoved                              ? kDelighted
                                                 : Number(gift, "trust_exp") >= kFine ? kGlad
                                                                                      : kPolite},
                          {"diff_trust_level", Number(hero, "trust_level") - Number(before, "trust_level")},
                          {"card", town.HeroRecord(hero)}});
  const JsonCollection skills =
      Filter(town.HeroRecord(hero).GetObject("skills").Collection(), [&](const JsonObject& skill) {
        const JsonDictionary old =
            FindIn(before.GetObject("skills").Collection(), "skill_seq_id", skill["skill_seq_id"]);
        return skill["release_status"].As<bool>() && !old.GetObject("release_status").As<bool>();
      });
  if (skills.Count() > 0) answer.Set("skills", skills);
  return answer;
}

// The pairs in which a hero stands, with the stories that their affection has opened.
JsonObject Loves(Call& call) {
  JsonCollection loves = JsonCollection::Of({});
  for (const JsonObject& pair : World::Instance().Table("heroes", "pairs")) {
    if (!Is(pair, "card_id", call.Arg(0)) && !Is(pair, "coupling_card_id", call.Arg(0))) continue;
    i64 love = 0;
    for (const JsonObject& known : call.town.List("love")) {
      if (Is(known, "card_id", pair["card_id"]) && Is(known, "coupling_card_id", pair["coupling_card_id"]))
        love = known["card_love"].As<i64>();
    }
    loves.AddObject(
        JsonDictionary::Of({{"card_id_1", pair["card_id"]},
                            {"card_id_2", pair["coupling_card_id"]},
                            {"card_love", love},
                            {"has_quest", 1},
                            {"quest_list", Map(pair["quests"].Collection(), [&](const JsonObject& quest) {
                               JsonDictionary story = Copy(quest.Dictionary());
                               story.Set("quest_opened", love >= quest["need_love"].As<i64>());
                               return story;
                             })}}));
  }
  return loves;
}

// The book: heroes by their jobs. A page stays blank until its hero has come once.
JsonObject Book(Call& call) {
  constexpr i64 kVillains = 0, kFirst = 1, kOthers = 4;
  const i64 chapter = call.Int(0);
  const World& world = World::Instance();
  JsonDictionary book = JsonDictionary::Of({});
  const auto add = [&](const JsonDictionary& who, const std::string& part, bool isHero, bool isMet) {
    if (!book.ContainsKey(part)) book.Set(part, JsonCollection::Of({}));
    JsonDictionary page = Pick(who, {"card_id", "card_name", "rarity", "job_id", "tribe", "message",
                                     "description", "illustrator", "voice_actor"});
    page.Set("display_order", who.GetObject("card_id"));
    page.Set("card_type", isHero ? 1 : 2);
    page.Set("is_disp", isMet);
    page.Set("new",
             isHero && !call.town.state.GetObject("seen")[who.GetObject("card_id").ToString()].As<bool>());
    if (isHero) {
      JsonCollection voices = JsonCollection::Of({});
      for (const auto& [name, key] : world.File("heroes")["voices"].Dictionary()) {
        if (const JsonObject line = who.GetObject("lines")[name]; !line.IsNothing() && key.As<i64>() > 0)
          voices.AddObject(
              JsonDictionary::Of({{"voice_name", key}, {"description", line}, {"is_released", isMet}}));
      }
      page.Set("voices", voices);
    }
    book.GetObject(part).Collection().AddObject(page);
  };
  if (chapter == kVillains) {
    for (const char* table : {"enemies", "bosses"}) {
      for (const JsonObject& who : world.Table("spirits", table)) add(who.Dictionary(), table, false, true);
    }
  } else if (chapter == kOthers) {
    for (const JsonObject& who : world.Table("spirits", "kept")) add(who.Dictionary(), "kept", false, true);
  } else {
    for (const JsonObject& who : world.Table("heroes", "heroes")) {
      if ((who["generation"].As<i64>() == 1) != (chapter == kFirst)) continue;
      add(who.Dictionary(), who["job_id"].ToString(), true,
          !FindIn(call.town.List("cards"), "card_id", who["card_id"]).IsNothing());
    }
  }
  return book;
}

JsonObject SeePage(Call& call) {
  if (!call.town.state.ContainsKey("seen")) call.town.state.Set("seen", JsonDictionary::Of({}));
  call.town.state.GetObject("seen").Dictionary().Set(call.Text(0), true);
  return JsonDictionary::Of({{"result", true}});
}

const Commands bonds = {
    {"CardBook.get_cards", Book},
    {"CardBook.reset_new", SeePage},
    {"CardBox.get_need_cards_all",
     [](Call& call) -> JsonObject {
       return Map(call.town.List("cards"),
                  [&](const JsonObject& hero) { return call.town.HeroRecord(hero.Dictionary()); });
     }},
    {"CardGift.get_campaign",
     [](Call&) -> JsonObject {
       return JsonDictionary::Of({{"campaign_type", 0}});
     }},
    {"CardGift.get_gift", Gifts},
    {"CardGift.give_gift", Give},
    {"CardLove.get_love_list", Loves},
};

}  // namespace

}  // namespace sandbox
