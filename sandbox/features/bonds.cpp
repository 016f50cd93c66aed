#include "sandbox/calendar.h"
#include "sandbox/feature.h"
#include "sandbox/missions.h"
#include "sandbox/pairs.h"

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

// --- The festival of presents. Those of the cherry generation take part, and thank who comes as far as one
// can.

constexpr i64 kFestivalExp = 10, kFestivalLevels = 50, kFestivalEnd = kFestivalExp * kFestivalLevels;
constexpr const char* kFestival = "17020801";

// What was given at the last one is forgotten by the next.
void BeginAnew(const Event& festival, JsonDictionary hero) {
  if (Number(hero, "festival_round") == festival.round) return;
  Merge(hero, JsonDictionary::Of(
                  {{"festival_round", festival.round}, {"event_trust_exp", 0}, {"festival_thanked", false}}));
}

JsonDictionary AtFestival(const Town& town, const JsonDictionary& hero) {
  constexpr i64 kCherry = 2, kNotYet = 1, kOnTheWay = 2, kThanked = 3, kReady = 4;
  const Event festival(town, "event_id", kFestival);
  JsonDictionary record = town.HeroRecord(hero);
  if (festival.rest == 0 || Number(record, "generation") != kCherry) return record;
  BeginAnew(festival, record);
  const i64 exp = Number(record, "event_trust_exp");
  record.Set("event_trust_exp", exp);
  record.Set("event_trust_level", exp / kFestivalExp);
  record.Set("end_event_trust_exp", kFestivalEnd);
  record.Set("valentine_status", festival.day < Number(festival.entry, "thanks_from") ? kNotYet
                                 : record.GetObject("festival_thanked").As<bool>()    ? kThanked
                                 : exp >= kFestivalEnd                                ? kReady
                                                                                      : kOnTheWay);
  return record;
}

// A hero's letter. It can be read again in the book.
JsonDictionary Write(Town& town, const JsonDictionary& hero, const JsonObject& itemId, const char* title,
                     i64 manner) {
  const JsonDictionary writer = World::Instance().Hero(hero.GetObject("card_id"));
  const JsonDictionary letter =
      JsonDictionary::Of({{"event_id", kFestival},
                          {"item_id", itemId},
                          {"item_name", title},
                          {"card_id", writer.GetObject("card_id")},
                          {"card_name", writer.GetObject("card_name")},
                          {"message", writer.GetObject("lines")[manner == 1 ? "fond" : "gift"]},
                          {"animation_status", manner}});
  if (town.List("letters").IsNothing()) town.state.Set("letters", JsonCollection::Of({}));
  town.List("letters").AddObject(letter);
  return letter;
}

JsonObject ThankForAll(Call& call) {
  const JsonObject cake = 16010010;
  JsonDictionary hero = call.town.Hero(call.Arg(0));
  if (Number(AtFestival(call.town, hero), "valentine_status") != 4)
    throw Refused("there is nothing to thank for");
  hero.Set("festival_thanked", true);
  call.town.GainItem(cake, 3);
  JsonDictionary prize =
      Pick(World::Instance().Item(cake), {"item_id", "icon_id", "item_name", "description"});
  prize.Set("quantity", 3);
  return JsonDictionary::Of(
      {{"prize", prize}, {"event_message_info", Write(call.town, hero, cake, "花贈り祭\\nお返しの品", 1)}});
}

void SendPrize(Town& town, const JsonDictionary& hero, const JsonDictionary& prize) {
  const bool isMoney = prize.ContainsKey("money");
  const std::string name =
      World::Instance().Hero(hero.GetObject("card_id")).GetObject("card_name").ToString();
  town.Send(JsonDictionary::Of({{"subject", "花贈り祭のお礼"},
                                {"mail_text", name + "からです。贈り物のお礼に、どうぞ。"},
                                {"obtain_type", isMoney ? "money" : "item"},
                                {"obtain_name", isMoney ? JsonObject("界貨") : prize.GetObject("item_name")},
                                {"obtain_count", prize.GetObject(isMoney ? "money" : "quantity")},
                                {"icon_id", isMoney ? JsonObject(60020001) : prize.GetObject("item_id")},
                                {"rarity", 0}}));
}

// Every tenth level brings something. A gift that raises the hero's trust, too, tells of nothing else: then
// the prize comes as a parcel.
void Celebrate(Town& town, JsonDictionary hero, i64 exp, JsonDictionary answer) {
  constexpr i64 kStep = 10;
  const Event festival(town, "event_id", kFestival);
  if (Number(AtFestival(town, hero), "end_event_trust_exp") == 0) return;
  BeginAnew(festival, hero);
  const i64 before = Number(hero, "event_trust_exp");
  if (before >= kFestivalEnd) return;
  hero.Set("event_trust_exp", std::min(kFestivalEnd, before + exp));
  const i64 from = before / kFestivalExp, to = Number(hero, "event_trust_exp") / kFestivalExp;
  JsonCollection prizes = JsonCollection::Of({});
  for (i64 level = (from / kStep + 1) * kStep; level <= to; level += kStep) {
    const bool isMoney = level / kStep % 2 == 0;
    const i64 itemId = 16010001 + level / kStep;
    JsonDictionary prize =
        isMoney ? JsonDictionary::Of(
                      {{"money", level * 100}, {"description", "祭りの屋台で、ひと回り遊べるほど。"}})
                : Pick(World::Instance().Item(itemId), {"item_id", "icon_id", "item_name", "description"});
    if (!isMoney) prize.Set("quantity", 2);
    if (Number(answer, "diff_trust_level") != 0) {
      SendPrize(town, hero, prize);
      continue;
    }
    town.Gain(Pick(prize, {"money", "item_id", "quantity"}));
    prize.Set("event_trust_level", level);
    prizes.AddObject(prize);
  }
  answer.Set("gift_status", 2);
  answer.Set("diff_event_trust_level", to - from);
  if (prizes.Count() > 0) answer.Set("event_trust_level_prizes", prizes);
  if (to < kFestivalLevels) return;
  answer.Set("max_event_trust_level_status", festival.day < Number(festival.entry, "thanks_from") ? 1 : 2);
  answer.Set("event_message_info", Write(town, hero, 16010001, "花贈り祭\\n贈物をありがとう", 2));
}

// --- What heroes say, and how close one must be to hear it.

struct Occasion {
  const char *line, *name;
  i64 trust = 0;
};
constexpr Occasion kOccasions[] = {{"born", "誕生したとき"},        {"greeting", "あいさつ"},
                                   {"tapped", "ふれたとき"},        {"sortie", "旅立ちのとき"},
                                   {"victory", "討伐に勝ったとき"}, {"defeat", "討伐に敗れたとき"},
                                   {"level_up", "成長したとき"},    {"gift", "贈物をもらったとき"},
                                   {"silence", "静かなとき", 5},    {"fond", "ふたりのとき", 15}};

JsonCollection Voices(const JsonDictionary& who, i64 trust) {
  JsonCollection voices = JsonCollection::Of({});
  for (const Occasion& occasion : kOccasions) {
    const bool isHeard = trust >= occasion.trust;
    voices.AddObject(JsonDictionary::Of(
        {{"voice_name", World::Instance().File("heroes")["voices"][occasion.line]},
         {"description", isHeard ? occasion.name : "親愛度" + std::to_string(occasion.trust) + "で聞けます"},
         {"is_released", isHeard}}));
  }
  return who.GetObject("lines").IsNothing() ? JsonCollection::Of({}) : voices;
}

// In thousandths. Some heroes are such good company that all others grow fond faster.
i64 TrustRate(const Town& town) {
  constexpr i64 kQuickerTrust = 4;
  i64 rate = 1000;
  for (const JsonObject& owned : town.List("cards")) {
    for (const JsonObject& effect :
         World::Instance().Hero(owned["card_id"]).GetObject("special_effects").Collection()) {
      if (effect["effect_type"].As<i64>() == kQuickerTrust)
        rate = std::max(rate, effect["effect_rate"].As<i64>());
    }
  }
  return rate;
}

// What a hero loves counts twice. Fondness turns him to the light, unless he walks in the dark.
JsonObject Give(Call& call) {
  constexpr i64 kPolite = 0, kAtALoss = 1, kGlad = 2, kDelighted = 3, kFine = 25, kDull = 10, kOwnStory = 5,
                kTurn = 2;
  Town& town = call.town;
  const i64 quantity = call.Int(2);
  const JsonDictionary gift = World::Instance().Item(call.Arg(1));
  JsonDictionary hero = town.Hero(call.Arg(0));
  if (quantity < 1 || !gift.ContainsKey("trust_exp")) throw Refused("this is no gift");
  town.GainItem(call.Arg(1), -quantity);
  CountForMissions(town, "Given/" + call.Arg(1).ToString() + "/" + hero.GetObject("card_id").ToString());
  const JsonDictionary before = Copy(hero), who = World::Instance().Hero(hero.GetObject("card_id"));
  bool isLoved = false;
  for (const JsonObject& lover : gift.GetObject("loved_by").Collection())
    isLoved = isLoved || lover.ToString() == hero.GetObject("card_id").ToString();
  const i64 fine = Number(gift, "trust_exp"),
            exp = fine * quantity * (isLoved ? 2 : 1) * TrustRate(town) / 1000;
  town.GainTrust(hero, exp);
  if (Number(hero, "job_rank", 1) == 1) {
    const JsonDictionary told = town.HeroRecord(hero);  // some begin in the dark
    const char* way = Number(told, "law") == 0 && Number(told, "chaos") > 0 ? "chaos" : "law";
    hero.Set(way, std::min(kOwnWay, Number(told, way) + kTurn * quantity));
    hero.Set("can_promote", Number(hero, way) >= kOwnWay);
  }
  town.SetLevel(hero, Number(hero, "level"));  // trust opens skills
  const i64 from = Number(before, "trust_level"), to = Number(hero, "trust_level");
  const auto opens = [&](i64 level) { return from < level && level <= to; };
  // Heroes of five stars are hard to please: a plain gift leaves them at a loss, but not from a new friend.
  const bool isAtALoss = fine <= kDull && Number(who, "rarity") >= 5 && from >= kOwnStory;
  JsonDictionary answer = JsonDictionary::Of({{"gift_status", 1},
                                              {"likes_and_dislikes", isLoved         ? kDelighted
                                                                     : fine >= kFine ? kGlad
                                                                     : isAtALoss     ? kAtALoss
                                                                                     : kPolite},
                                              {"diff_trust_level", to - from}});
  Celebrate(town, hero, exp, answer);
  JsonCollection voices = JsonCollection::Of({});
  for (const Occasion& occasion : kOccasions) {
    if (occasion.trust > 0 && opens(occasion.trust))
      voices.AddObject(JsonDictionary::Of({{"description", occasion.name}, {"trust_level", occasion.trust}}));
  }
  if (voices.Count() > 0) answer.Set("voices", voices);
  if (opens(kOwnStory))
    answer.Set("card_quests", JsonCollection::Of({JsonDictionary::Of(
                                  {{"quest_id", 1}, {"quest_name", who.GetObject("epithet")}})}));
  if (to > from && hero.GetObject("provisional").As<bool>()) {
    hero.Set("provisional", false);
    JsonDictionary joined = Pick(who, {"card_id", "rarity"});
    joined.Set("message", who.GetObject("card_name").ToString() + "が正式に仲間になりました");
    answer.Set("event_get_card_info", joined);
  }
  const JsonDictionary record = AtFestival(town, hero);
  const JsonCollection skills = Filter(record.GetObject("skills").Collection(), [&](const JsonObject& skill) {
    const JsonDictionary old =
        FindIn(before.GetObject("skills").Collection(), "skill_seq_id", skill["skill_seq_id"]);
    return skill["release_status"].As<bool>() && !old.GetObject("release_status").As<bool>();
  });
  if (skills.Count() > 0) answer.Set("skills", skills);
  answer.Set("card", record);
  return answer;
}

// The pairs in which a hero stands, with the stories that their affection has opened.
JsonObject Loves(Call& call) {
  JsonCollection loves = JsonCollection::Of({});
  const JsonObject read = call.town.state.GetObject("read");
  for (const JsonObject& pair : World::Instance().Table("heroes", "pairs")) {
    if (!Is(pair, "card_id", call.Arg(0)) && !Is(pair, "coupling_card_id", call.Arg(0))) continue;
    const i64 love = LoveOf(call.town, pair.Dictionary());
    loves.AddObject(
        JsonDictionary::Of({{"card_id_1", pair["card_id"]},
                            {"card_id_2", pair["coupling_card_id"]},
                            {"card_love", love},
                            {"has_quest", pair["quests"].Collection().Count() > 0 ? 1 : 0},
                            {"quest_list", Map(pair["quests"].Collection(), [&](const JsonObject& quest) {
                               JsonDictionary story = Copy(quest.Dictionary());
                               const bool isOpen = love >= quest["need_love"].As<i64>();
                               story.Set("quest_opened", isOpen);
                               story.Set("new", isOpen && read[quest["quest_id"].ToString()].IsNothing());
                               return story;
                             })}}));
  }
  return loves;
}

// When those of one kind were born, and of whom; the latest first.
JsonCollection Births(const Town& town, const JsonObject& cardId) {
  std::vector<JsonObject> births;
  for (const JsonObject& born : town.List("born")) {
    if (!Is(born, "card_id", cardId)) continue;
    std::string day = born["create_at"].ToString();
    std::ranges::replace(day, '-', '/');
    JsonDictionary birth = JsonDictionary::Of({{"create_at", day}});
    for (const char* which : {"1", "2"}) {
      const JsonDictionary parent = World::Instance().Hero(born[std::string("parent_") + which]);
      birth.Set(std::string("parent_tribe_id_") + which, parent.GetObject("tribe").ToString());
      birth.Set(std::string("parent_card_name_") + which, parent.GetObject("card_name"));
    }
    birth.Set("is_have", !FindIn(town.List("cards"), "card_seq_id", born["card_seq_id"]).IsNothing());
    births.insert(births.begin(), birth);
  }
  return JsonCollection::Of(births);
}

// The book: heroes by their jobs. A page stays blank until its hero has come once; the founders are known to
// everybody.
JsonObject Book(Call& call) {
  constexpr i64 kVillains = 0, kFirst = 1, kOthers = 4;
  const i64 chapter = call.Int(0);
  const World& world = World::Instance();
  JsonDictionary book = JsonDictionary::Of({});
  const auto add = [&](const JsonDictionary& who, const std::string& part, bool isHero, bool isMet) {
    if (!book.ContainsKey(part)) book.Set(part, JsonCollection::Of({}));
    const JsonObject id = who.GetObject("card_id");
    JsonDictionary page = Pick(who, {"card_id", "card_name", "rarity", "color_type", "job_id", "tribe",
                                     "message", "description", "illustrator", "voice_actor"});
    page.Set("display_order", id);
    page.Set("card_type", isHero ? 1 : 2);
    page.Set("is_disp", isMet);
    page.Set("new", isHero && isMet && !call.town.state.GetObject("seen")[id.ToString()].As<bool>());
    if (isHero) {
      i64 trust = 0;
      for (const JsonObject& owned : call.town.List("cards")) {
        if (Is(owned, "card_id", id)) trust = std::max(trust, owned["trust_level"].As<i64>());
      }
      page.Set("voices", Voices(who, trust));
      const JsonCollection letters = Filter(
          call.town.List("letters"), [&](const JsonObject& letter) { return Is(letter, "card_id", id); });
      if (letters.Count() > 0) page.Set("messages", letters);
      const JsonCollection births = Births(call.town, id);
      page.Set("histories", births);
      page.Set("is_get_reborn", births.Count() > 0 ? 1 : 0);  // asked of founders only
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
          chapter == kFirst || call.town.HasMet(who["card_id"]));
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
                  [&](const JsonObject& hero) { return AtFestival(call.town, hero.Dictionary()); });
     }},
    {"CardGift.get_campaign",
     [](Call& call) -> JsonObject {
       const bool isOn = Event(call.town, "event_id", kFestival).rest > 0;
       return JsonDictionary::Of({{"campaign_type", isOn ? 1 : 0}});
     }},
    {"CardGift.get_gift", Gifts},
    {"CardGift.give_gift", Give},
    {"CardLove.get_love_list", Loves},
    {"Event17020801.get_trust_max_prize", ThankForAll},
};

}  // namespace

}  // namespace sandbox
