#include "sandbox/battle.h"
#include "sandbox/feature.h"
#include "sandbox/fighters.h"
#include "sandbox/pairs.h"
#include "sandbox/stages.h"

// The story of the first night, and all stories that can be read again.
namespace sandbox {

namespace {

// --- What has been seen.

JsonDictionary Entry(const JsonDictionary& quest) {
  JsonDictionary entry = JsonDictionary::Of({});
  for (const char* key : {"quest_id", "part_id", "chapter_id", "stage_id", "quest_name", "quest_type",
                          "part_name", "chapter_name"}) {
    entry.Set(key, quest.GetObject(key).ToString());
  }
  return entry;
}

bool IsSeen(const Town& town, const JsonObject& quest) {
  return town.state.GetObject("quests").Dictionary().ContainsKey(quest["quest_id"].ToString());
}

JsonDictionary MainStories(const Town& town) {
  JsonDictionary parts = JsonDictionary::Of({});
  for (const JsonObject& quest : World::Instance().Table("places", "main_quests")) {
    if (!IsSeen(town, quest)) continue;
    JsonDictionary part = Member(parts, quest["part_id"].ToString());
    part.Set("part_name", quest["part_name"]);
    JsonDictionary chapter = Member(Member(part, "chapters"), quest["chapter_id"].ToString());
    chapter.Set("chapter_name", quest["chapter_name"]);
    Member(chapter, "stages").Set(quest["stage_id"].ToString(), Entry(quest.Dictionary()));
  }
  return parts;
}

JsonCollection FestivalStories(const Town& town) {
  JsonDictionary parts = JsonDictionary::Of({});
  for (const JsonObject& quest : World::Instance().Table("places", "event_quests")) {
    if (!IsSeen(town, quest)) continue;
    JsonDictionary part = Member(parts, quest["part_id"].ToString());
    part.Set("part_name", quest["part_name"]);
    Member(part, "stages").Set(quest["quest_id"].ToString(), Entry(quest.Dictionary()));
  }
  JsonCollection list = JsonCollection::Of({});
  for (const auto& [id, part] : parts) list.AddObject(part);
  return list;
}

// Every hero who was born has told where from; some have told more.
JsonDictionary HeroStories(const Town& town) {
  JsonDictionary heroes = JsonDictionary::Of({});
  for (const JsonObject& owned : town.List("cards")) {
    const std::string id = owned["card_id"].ToString();
    const JsonDictionary hero = World::Instance().Hero(id);
    if (heroes.ContainsKey(id) || hero.GetObject("lines").IsNothing()) continue;
    JsonDictionary stories = Member(heroes, id);
    stories.Set("1", JsonDictionary::Of({{"quest_id", "born-" + id}, {"quest_name", "はじめまして"}}));
    if (owned["trust_level"].As<i64>() >= 5)
      stories.Set(
          "2", JsonDictionary::Of({{"quest_id", "fond-" + id}, {"quest_name", hero.GetObject("epithet")}}));
    if (id == "10125002")
      stories.Set("3", JsonDictionary::Of({{"quest_id", "hero-1"}, {"quest_name", "床下の木刀"}}));
    for (const JsonObject& quest : World::Instance().Table("places", "card_quests")) {
      if (Is(quest, "card_id", id) && IsSeen(town, quest))
        stories.Set(quest["quest_id"].ToString(), Entry(quest.Dictionary()));
    }
  }
  return heroes;
}

JsonDictionary PairStories(const Town& town) {
  JsonDictionary groups = JsonDictionary::Of({{"generation_2", JsonDictionary::Of({})},
                                              {"generation_3", JsonDictionary::Of({})},
                                              {"special", JsonDictionary::Of({})}});
  for (const JsonObject& pair : World::Instance().Table("heroes", "pairs")) {
    const JsonDictionary one = World::Instance().Hero(pair["card_id"]),
                         two = World::Instance().Hero(pair["coupling_card_id"]);
    const i64 love = LoveOf(town, pair.Dictionary());
    JsonCollection stories = JsonCollection::Of({});
    for (const JsonObject& quest : pair["quests"].Collection()) {
      if (quest["need_love"].As<i64>() > love) continue;
      JsonDictionary story = Pick(quest.Dictionary(), {"quest_id", "quest_name"});
      for (const auto& [which, hero] : {std::pair("1", one), std::pair("2", two)}) {
        story.Set(std::string("card_id_") + which, hero.GetObject("card_id"));
        story.Set(std::string("card_name_") + which, hero.GetObject("short_name"));
        story.Set(std::string("rarity_") + which, hero.GetObject("rarity"));
        story.Set(std::string("color_type_") + which, hero.GetObject("color_type").As<i64>());
        story.Set(std::string("tribe_") + which, hero.GetObject("tribe").ToString());
      }
      stories.AddObject(story);
    }
    if (stories.Count() == 0) continue;
    const i64 youngest = std::max(Number(one, "generation"), Number(two, "generation"));
    const char* group = Number(one, "generation") != Number(two, "generation") ? "special"
                        : youngest >= 3                                        ? "generation_3"
                                                                               : "generation_2";
    Member(groups, group)
        .Set(pair["card_id"].ToString() + "-" + pair["coupling_card_id"].ToString(), stories);
  }
  return groups;
}

// --- How it is told. What has no script of its own is told in the heroes' own words.

JsonCollection Spoken(const JsonDictionary& hero, const JsonObject& text) {
  return JsonCollection::Of({Line(1, "show_background", {"bg_town", "fade", "", "", 800}),
                             Line(2, "play_bgm", {"bgm_011"}),
                             Line(3, "enter_character",
                                  {JsonDictionary::Of({{"card_id", hero.GetObject("card_id")},
                                                       {"card_name", hero.GetObject("short_name")}}),
                                   "left", "normal", "c2", 400},
                                  text),
                             Line(4, "end", {})});
}

JsonObject Told(const std::string& id) {
  const World& world = World::Instance();
  for (const std::string& name : {id, "pair-" + id}) {
    if (world.HasStory(name)) return world.Story(name);
  }
  if (const std::size_t dash = id.find('-'); dash != id.npos) {
    const JsonDictionary hero = world.Hero(id.substr(dash + 1));
    return Spoken(hero, hero.GetObject("lines")[id.substr(0, dash)]);
  }
  const JsonDictionary quest = world.Quest(id);
  if (quest.IsNothing()) throw Refused("there is no such story");
  if (world.HasStory(StoryName(quest))) return world.Story(StoryName(quest));
  return JsonCollection::Of({Line(1, "show_background", {"bg_town", "fade", "", "", 800}),
                             Line(2, "text", {"narration"}, quest.GetObject("description")),
                             Line(3, "end", {})});
}

// --- The first night: the founders against what came through the gate.

constexpr i64 kLevel = 30;

// A fighter like another one, but for the face and the name.
struct Guise {
  i64 like, cardId;
  const char* name;
  i64 strength = 100;  // percent

  JsonDictionary Put(JsonDictionary unit) const {
    unit.Set("card_id", cardId);
    unit.Set("card_name", name);
    return unit;
  }
};

JsonDictionary Foe(const Guise& guise, i64 slot) {
  return guise.Put(EnemyFighter(JsonDictionary::Of({{"card_id", guise.like},
                                                    {"slot", slot},
                                                    {"leader", slot == 0},
                                                    {"level", kLevel},
                                                    {"strength", guise.strength}})));
}

JsonDictionary Own(Town& town, const JsonDictionary& hero, i64 slot) {
  town.SetLevel(hero, kLevel);
  return OwnFighter(town.HeroRecord(hero), slot, slot == 0);
}

JsonDictionary Friend(Town& town, i64 cardId, i64 slot) {
  JsonDictionary hero = town.GainHero(cardId);
  hero.Set("weapon_image_id", World::Instance().Hero(cardId).GetObject("weapon_image_id"));
  return Own(town, hero, slot);
}

// Both battles last two rounds, and end with the blow of the one who leads the shadows.
JsonObject DemoRound(Call& call) {
  constexpr i64 kFounders[] = {10115001, 10215001, 10615001, 10815001}, kTwoBodied = 209, kRounds = 4;
  const i64 number = call.Int(0);
  if (number > kRounds) throw Refused("that battle is over by then");
  const bool isSecond = number > 2;
  Town night(Copy(call.town.state));
  JsonCollection units = JsonCollection::Of({});
  i64 slot = 0;
  for (const i64 id : kFounders) units.AddObject(Friend(night, id, slot++));
  const i64 leader = slot;
  constexpr Guise kShadows{30311001, 30300000, "影の群れ", 200}, kImp{30111001, 30400000, "夜の小鬼"},
      kMoon{30313004, 29000002, "赤い月の影", 200};
  slot = 0;
  for (const Guise& foe : isSecond ? std::array{kMoon, kShadows, kImp} : std::array{kShadows, kImp, kImp})
    units.AddObject(Foe(foe, slot++));
  if (isSecond) units.At(leader).Dictionary().Set("job_id", kTwoBodied);
  JsonDictionary played;
  for (i64 round = isSecond ? 3 : 1; round <= number; ++round) {
    Round next(units, round, {});
    played = next.Play(0);
    if (round % 2 == 0) played.GetObject("turns")["children"].Collection().AddObject(next.Overwhelm(leader));
    units = next.Units();
  }
  played.Set("round", isSecond ? number - 2 : number);
  return played;
}

// --- The first battle of a new player. Three regulars of the tavern play the parts that the guide speaks of.

constexpr i64 kFallen = 2, kHope = 4;  // their slots
constexpr i64 kSpecialSkill = 1211;

// The heroes of the deck that was sent out, and the two who stand by them. The one with the special skill is
// the fifth to be chosen, where the guide points.
JsonCollection Party(const Call& call) {
  constexpr i64 kSlots[] = {0, 1, 3, 5}, kStandIns[] = {10224001, 10424001, 10324001};
  constexpr Guise kTesso{10333001, 10123002, "テッソ"}, kKuya{10633001, 10621002, "クウヤ"};
  Town field(Copy(call.town.state));
  const JsonCollection sent = field.Deck(Number(field.state.GetObject("sortie").Dictionary(), "deck_index"))
                                  .GetObject("cards")
                                  .Collection();
  JsonCollection party = JsonCollection::Of({});
  for (std::size_t at = 0; at < std::size(kSlots); ++at) {
    if (at < sent.Count()) {
      party.AddObject(Own(field, field.Hero(sent.At(at)), kSlots[at]));
    } else if (at < std::size(kStandIns)) {
      party.AddObject(Friend(field, kStandIns[at], kSlots[at]));
    }
  }
  for (const auto& [guise, slot] : {std::pair(kTesso, kFallen), std::pair(kKuya, kHope)}) {
    JsonDictionary unit = guise.Put(Friend(field, guise.like, slot));
    unit.Set("weapon_image_id", "");  // is part of the figure
    unit.Set("special_skill_id", kSpecialSkill);
    party.AddObject(unit);
  }
  for (const JsonObject& unit : party) {
    unit.Dictionary().Set("known", JsonCollection::Of({}));
    unit.Dictionary().Set("gifts", nullptr);
    unit.Dictionary().Set("evasion", 0);
  }
  return party;
}

// It is as good as lost until a special skill turns it. The gang guards the stage's own chests, and the
// result tells of who has fallen here.
JsonObject TutorialRound(Call& call) {
  constexpr i64 kTurningPoint = 2, kLastRound = 3, kFury = 8;
  constexpr Guise kGang[] = {{30112002, 30500000, "シュテン", 160}, {30111001, 30111001, "豆よけ小鬼", 160}};
  const i64 number = call.Int(0);
  if (number > kLastRound) throw Refused("that battle is over by then");
  JsonDictionary sortie = call.town.state.GetObject("sortie").Dictionary();
  JsonCollection units = Party(call);
  const i64 leader = static_cast<i64>(units.Count());
  i64 slot = 0;
  for (const Guise& foe : kGang) units.AddObject(Foe(foe, slot++));
  std::size_t guard = leader;
  for (const JsonObject& enemy : sortie.GetObject("units").Collection()) {
    if (Is(enemy, "side", "left") && guard < units.Count())
      units.At(guard++).Dictionary().Set("box", enemy["box"]);
  }
  const i64 price = Number(World::Instance().SpecialSkill(kSpecialSkill), "special_skill_point");
  JsonDictionary round;
  for (i64 at = 1; at <= number; ++at) {
    for (const JsonObject& unit : units) {
      JsonDictionary one = unit.Dictionary();
      // The one who leads them strikes once with all that he has.
      if (const bool leads = Is(one, "side", "left") && Is(one, "slot", 0); leads && at <= kTurningPoint)
        one.Set("attack", at == 1 ? Number(one, "attack") * kFury : Number(one, "attack") / kFury);
      if (at == kLastRound && Is(one, "side", "left") && Number(one, "now_life") > 0)
        one.Set("now_life", 1);  // it ends here
    }
    Round next(units, at,
               at == kTurningPoint ? std::vector{SpecialUse{0, kHope, price}} : std::vector<SpecialUse>{});
    round = next.Play(0);
    units = next.Units();
  }
  for (const JsonObject& unit : units) {
    if (unit["has_fallen"].As<bool>() && !sortie.IsNothing()) sortie.Set("fell", unit["card_id"]);
  }
  round.Set("round", number);
  // The last begins with what the one before has left.
  if (number <= kTurningPoint) round.Set("before_vitality", number == kTurningPoint ? 100 : 0);
  JsonDictionary skills = JsonDictionary::Of({});
  for (i64 at = 0; at < leader; ++at) skills.Set(units.At(at)["slot"].ToString(), 1);
  round.Set("special_skills", skills);
  return round;
}

JsonObject BeginStory(Call& call) {
  call.town.state.Set("reading", call.Arg(0));
  return Told(call.Text(0));
}

JsonObject GoOnWithStory(Call& call) {
  const World& world = World::Instance();
  const JsonObject id = call.town.state.GetObject("reading");
  const std::string ofPair = "pair-" + id.ToString();
  return world.Story((world.HasStory(ofPair) ? ofPair : StoryName(world.Quest(id))) + "-route-" +
                     call.Text(0));
}

JsonObject CloseStory(Call& call) {
  const std::string story = call.town.state.GetObject("reading").ToString();
  if (!story.empty()) Member(call.town.state, "read").Set(story, true);
  call.town.state.Set("reading", nullptr);
  return true;
}

// A pair is glad of whoever hears its story to the end, and has something for him at home.
JsonObject EndPairStory(Call& call) {
  JsonDictionary state = call.town.state;
  const JsonObject story = state.GetObject("reading");
  for (const JsonObject& pair : World::Instance().Table("heroes", "pairs")) {
    if (FindIn(pair["quests"].Collection(), "quest_id", story).IsNothing()) continue;
    JsonDictionary heard = Member(state, "heard");
    if (heard.ContainsKey(story.ToString())) continue;
    heard.Set(story.ToString(), true);
    if (!state.ContainsKey("thanks")) state.Set("thanks", JsonCollection::Of({}));
    state.GetObject("thanks").Collection().AddObject(
        Pick(pair.Dictionary(), {"card_id", "coupling_card_id"}));
  }
  return CloseStory(call);
}

const Commands stories = {
    {"ScenarioCollection.get_scenario_collections",
     [](Call& call) -> JsonObject {
       return JsonDictionary::Of({{"main_quests", MainStories(call.town)},
                                  {"card_quests", HeroStories(call.town)},
                                  {"event_quests", FestivalStories(call.town)},
                                  {"coupling_quests", PairStories(call.town)}});
     }},
    {"ScenarioCollection.get_card_quests",
     [](Call& call) -> JsonObject {
       return JsonDictionary::Of({{"cards", Map(call.town.List("cards"), [&](const JsonObject& owned) {
                                     return call.town.HeroRecord(owned.Dictionary());
                                   })}});
     }},
    {"ScenarioCollection.main_enter", BeginStory},
    {"ScenarioCollection.next", GoOnWithStory},
    {"CouplingQuest.main_enter", BeginStory},
    {"CouplingQuest.next", GoOnWithStory},
    {"CouplingQuest.finish", EndPairStory},
    {"CouplingQuest.give_up", CloseStory},
    {"DemoBattle.get_scenario", [](Call&) -> JsonObject { return World::Instance().Story("demo"); }},
    {"DemoBattle.get_battle", DemoRound},
    {"DemoBattle.get_tutorial_battle", TutorialRound},
};

}  // namespace

}  // namespace sandbox
