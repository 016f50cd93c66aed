/*
 * Turns the server's account of a blow, a miss, a healing or a fall into commands, and plays them
 * on the units. Constructors run while a round is being built: they look up the unit, read the
 * values and ask for sprites. OnInitialize runs when a command's time comes and changes the unit's
 * life, soul and states. The unit's playDeathAnimation is set and cleared while building, so the
 * order in which blows and revivals are built matters.
 */
#include "assets/sprite_sheet_service.h"
#include "battle/command_builder.h"
#include "battle/debug_panel.h"
#include "battle/effects.h"
#include "battle/engine.h"
#include "battle/indicators.h"
#include "battle/ui_effects.h"
#include "battle/voices.h"
#include "records/card_helper.h"
#include "services/save_data_service.h"

// What a blow and a healing are made of. The server has decided all of it; the units only follow.
namespace Korvath::Battle {

namespace {

using Details = Models::Unit::Details;

BattleEngine& Engine() {
  return *BattleEngine::Instance();
}

// The unit is looked up when a command is built, so the unit manager must already hold the round's
// units; SetUpBattleScene reloads them before it builds the turns.
BattleUnit& UnitOf(const JsonDictionary& node) {
  return Engine().unitManager.Get(node.At("chara").As<int>());
}

// States that a command brings: nothing where it says nothing about them.
struct States {
  States(const JsonDictionary& node, const char* names, const char* details)
      : names(Reader(node).Items<std::string>(names)),
        details(Reader(node).RecsOfMaps<Models::BattleSituationBuffDetail>(details, Missing::AlwaysEmpty)) {}
  // Only the names decide: details that come without names are passed over, and the unit keeps the
  // states it has.
  explicit operator bool() const { return static_cast<bool>(names); }

  List<std::string> names;
  Details details;
};

class CommandUnitDamage : public Command {
 public:
  explicit CommandUnitDamage(const JsonDictionary& node)
      : unit(&UnitOf(node)),
        value(node.At("value").As<int>()),
        soul(node.GetObject("soul").As<int>()),
        attributeBonus(node.ContainsKey("attribute_bonus") ? node.GetObject("attribute_bonus").As<int>() : 1),
        critical(node.At("critical").As<bool>()),
        isSpecial(node.GetObject("is_special").As<bool>()),
        states(node, "states", "state_details"),
        buffs(node, "buffs", "buff_details"),
        debuffs(node, "debuffs", "debuff_details"),
        attribute(node.GetObject("attribute").ToString()),
        soundName(node.GetObject("sound_name").ToString()),
        drop(node.GetObject("drop")) {
    // Unlike the miss and the healing, this command does not call Finish in OnInitialize. It is
    // given six frames, and the same number goes into the length of the shake.
    breakType = BreakType::Manual;
    frameMax = 6;
    // Asked for at building, so that the wait for sheets that follows Build covers it and the blow
    // need not load anything itself.
    SpriteSheetService::Instance()->AddLoadable(*unit->model, "damage");
    if (!attribute.empty()) EffectSpawner::Instance()->PreLoad("attribute_effect/attribute_effect");
  }

 protected:
  void OnInitialize() override {
    EffectSpawner& effects = *EffectSpawner::Instance();
    const DamageSpawner& numbers = *DamageSpawner::Instance();
    const platform::Vec3 place = unit->board->object.WorldPosition(), foot = unit->FootPosition();
    numbers.SpawnDamage(place, value, critical, isSpecial, attribute);
    // Has to come before CalcLife, because Speak judges the dying voice by the life before the
    // blow and the value together.
    Speak();
    if (!attribute.empty()) effects.SpawnHitEffect(foot, attribute, attributeBonus);

    unit->model->CalcLife(-value);
    if (soul > 0) {
      unit->model->CalcSoul(-soul);
      effects.SpawnSoulEffect(foot);
      numbers.SpawnSoulDamage(place, soul);
    }
    if (states) unit->AddBadStates(states.names, states.details);
    if (buffs) unit->SetBuffs(buffs.names, buffs.details);
    if (debuffs) unit->SetDebuffs(debuffs.names, debuffs.details);
    // Comes after life, soul and states have changed, as does the log line, which therefore prints
    // the life that is left.
    unit->UpdateIndicator();
    DebugPanel::LogDamage(*unit, value, critical, states.names);

    unit->PlayMotion("damage");
    unit->board->ChangeColor("red");
    unit->Shake(frameMax / kFramesPerSecond);
    Engine().resources->LoadAndPlaySound(soundName);
    // A blow without a drop ends here. Otherwise the one number serves twice: as the rarity of the
    // box that is shown and of the one that is counted.
    if (drop.IsNothing()) return;
    effects.SpawnDropEffect(foot, drop.As<i64>());
    Engine().AddBox(drop.As<i32>());
  }

 private:
  void Speak() const {
    const Models::Unit& one = *unit->model;
    // One voice at most: the dying voice goes first, and the common damage voice is tried only
    // where that one is refused.
    if (BattleRules::CanPlayDyingVoice(one.nowLife, one.maxLife, value)) {
      Engine().resources->LoadAndPlayVoice(one.cardId, BattleRules::VoiceDying);
    } else if (BattleRules::CanPlayDamageVoice()) {
      Engine().resources->LoadAndPlayVoice(one.cardId, BattleRules::VoiceDamage);
    }
  }

  const Ref<BattleUnit> unit;
  int value, soul, attributeBonus;
  bool critical, isSpecial;
  States states, buffs, debuffs;
  std::string attribute, soundName;
  JsonObject drop;
};

class CommandUnitAvoid : public Command {
 public:
  explicit CommandUnitAvoid(const JsonDictionary& node) : unit(&UnitOf(node)) {}

 protected:
  void OnInitialize() override {
    DamageSpawner::Instance()->SpawnAvoid(unit->board->object.WorldPosition());
    if (BattleRules::CanPlayAvoidVoice()) {
      Engine().resources->LoadAndPlayVoice(unit->model->cardId, BattleRules::VoiceAvoid);
    }
    DebugPanel::LogAvoid(*unit);
    Finish();
  }

 private:
  const Ref<BattleUnit> unit;
};

class CommandErase : public Command {
 public:
  explicit CommandErase(const JsonDictionary& node) : unit(&UnitOf(node)) { unit->playDeathAnimation = true; }

 protected:
  void OnInitialize() override {
    unit->board->FadeOut();
    if (unit->model->isLeft() && CardHelper::IsEvil(unit->model->cardId)) {
      EffectSpawner::Instance()->SpawnDeadEffect(unit->FootPosition());
    }
    Finish();
  }

 private:
  const Ref<BattleUnit> unit;
};

class CommandDeathCutin : public Command {
 public:
  explicit CommandDeathCutin(i64 cardId) : cardId(cardId) {}

 protected:
  void OnInitialize() override {
    if (!SaveDataService::Instance()->GetValue(SaveDataKeys::EnableDeadEffect).As<bool>()) return Finish();
    // The command lasts until the effect calls back; with the setting switched off it is over at
    // once.
    UIEffectSpawner::Instance()->SpawnKOEffect(cardId, {this, [this] { Finish(); }});
  }

 private:
  i64 cardId;
};

class CommandRecovery : public Command {
 public:
  explicit CommandRecovery(const JsonDictionary& node)
      : unit(&UnitOf(node)),
        value(node.GetObject("value").As<int>()),
        revive(node.GetObject("revive").As<bool>()),
        isSpecial(node.GetObject("is_special").As<bool>()),
        states(node, "states", "state_details"),
        debuffs(node, "debuffs", "debuff_details"),
        soundName(node.GetObject("sound_name").ToString()) {
    // Example: a unit falls, is revived and falls again. The first fall sets playDeathAnimation,
    // this line clears it while the round is still being built, and the second deadly blow gets a
    // CommandErase of its own.
    if (revive) unit->playDeathAnimation = unit->playedDeathAnimation = false;  // it may fall once more
  }

 protected:
  void OnInitialize() override {
    if (revive) unit->Revive();
    if (states) unit->SetBadStates(states.names, states.details);
    if (debuffs) unit->SetDebuffs(debuffs.names, debuffs.details);
    unit->model->CalcLife(value);
    // A healing of 0 shows no number and logs nothing, but its states, its sound and a revival
    // still take effect.
    if (value > 0) {
      DamageSpawner::Instance()->SpawnRecovery(unit->board->object.WorldPosition(), value, isSpecial);
      DebugPanel::LogRecovery(*unit, value);
    }
    Engine().resources->LoadAndPlaySound(soundName);
    unit->UpdateIndicator();
    Finish();
  }

 private:
  const Ref<BattleUnit> unit;
  int value;
  bool revive, isSpecial;
  States states, debuffs;
  std::string soundName;
};

// The movie that goes with a blow or a healing.
CommandPtr MakeMovie(const JsonDictionary& node, const JsonObject& breakType, const JsonObject& blendMode,
                     const JsonObject& to) {
  const JsonObject type = node.GetObject("effect_type");
  JsonDictionary effect = JsonDictionary::Of({{"break_type", breakType},
                                              {"effect_type", type.IsNothing() ? JsonObject("unit") : type},
                                              {"effect_name", node.At("effect_name")},
                                              {"blend_mode", blendMode},
                                              {"chara", node.At("chara")}});
  if (!to.IsNothing()) effect.AddObject("to", to);
  return MakePresentation("effect", effect);
}

// Nobody waits for what happens in it, and it happens one after the other.
std::shared_ptr<CommandChain> MakeInterruption(CommandPtr first) {
  const auto chain = std::make_shared<CommandChain>(JsonDictionary::Of({{"break_type", "none"}}));
  chain->Entry(std::move(first));
  return chain;
}

}  // namespace

CommandPtr BuildDamage(const JsonDictionary& node) {
  const auto blow = std::make_shared<CommandSet>();
  // The value alone tells a miss: 0 or less gives a CommandUnitAvoid, and death, stun and the
  // movie are not looked at.
  if (node.At("value").As<int>() < 1) {
    blow->Entry(std::make_shared<CommandUnitAvoid>(node));
    return MakeInterruption(blow);
  }
  const JsonObject blend = node.GetObject("blend_mode"), to = node.GetObject("to");
  blow->Entry(std::make_shared<CommandUnitDamage>(node));
  blow->Entry(MakeMovie(node, "auto", blend.IsNothing() ? JsonObject("normal") : blend,
                        to.IsNothing() ? node.At("chara") : to));
  const std::shared_ptr<CommandChain> all = MakeInterruption(blow);

  const bool dies = node.GetObject("death").As<bool>();
  // Stun shares the fall with death: both play the "death" animation, but only death can add the
  // CommandErase that fades the figure out.
  if (!dies && !node.GetObject("stun").As<bool>()) return all;
  const std::shared_ptr<CommandChain> fall = MakeInterruption(MakePresentation(
      "animation", JsonDictionary::Of({{"animation_name", "death"}, {"chara", node.At("chara")}})));
  // Two deadly blows on one unit in a round give two falls but one CommandErase: building the
  // first sets the flag, and the second finds it set, unless a revival is built between them.
  if (dies && !UnitOf(node).playDeathAnimation) fall->Entry(std::make_shared<CommandErase>(node));
  all->Entry(fall);
  return all;
}

CommandPtr BuildRecovery(const JsonDictionary& node) {
  const auto all = std::make_shared<CommandSet>(node);
  all->Entry(std::make_shared<CommandRecovery>(node));
  if (!node.GetObject("effect_name").IsNothing()) {
    const JsonObject breakType = node.GetObject("break_type");
    // Unlike a blow, a healing with a movie takes its blend mode as given, and a missing `to`
    // stays missing instead of becoming the unit itself.
    all->Entry(MakeMovie(node, breakType.IsNothing() ? JsonObject("auto") : breakType, node.At("blend_mode"),
                         node.GetObject("to")));
  }
  return all;
}

CommandPtr MakeDeathCutin(i64 cardId) {
  return std::make_shared<CommandDeathCutin>(cardId);
}

}  // namespace Korvath::Battle
