#pragma once
#include "platform/geometry.h"
#include "records/card.h"
#include "records/master_rows.h"

namespace Korvath::Models {

// One buff, debuff or bad state, as it is explained to the player.
struct BattleSituationBuffDetail : Model {
  explicit BattleSituationBuffDetail(const JsonDictionary& from = {});
  std::string type = in.Str("type", "mdefence");
  std::string value = in.Str("value", "0");
  std::string periodType = in.Str("period_type", "round");
  std::string periodCount = in.Str("period_count", "1");
  std::string description = in.Str("icon_description", "--");
};

// A fighter on the battle field. The server decides what happens to it; this keeps count within bounds.
struct Unit : Card {
  using Details = List<BattleSituationBuffDetail>;

  explicit Unit(const JsonDictionary& from = {});

  bool isLeft() const { return side == "left"; }  // an enemy
  bool isStun() const { return nowLife <= 0; }
  bool isDeath() const { return nowLife <= 0 && nowSoul <= 0; }
  platform::Vec2 center() const;

  bool staysAlive = false;  // keeps its last point of life, whatever happens
  void CalcLife(i64 change);
  void CalcSoul(i64 change);
  void Reset();
  void Revive() { ClearEffects(); }
  void ClearEffects();  // the details stay
  void SetBuffs(const List<std::string>& names) { buffs = names; }
  void SetDebuffs(const List<std::string>& names) { debuffs = names; }
  void SetBadStates(const List<std::string>& names) { badStates = names; }
  void SetBuffDetails(const Details& details) { buffDetails = details; }
  void SetDebuffDetails(const Details& details) { debuffDetails = details; }
  void SetBadStateDetails(const Details& details) { badStateDetails = details; }
  void AddBadStates(const List<std::string>& names);
  void AddBadStateDetails(const Details& details);

  List<std::string> animations = in.Items<std::string>("animations");
  i64 maxLife = in.Conv<i64>("max_life", 1);
  i64 nowLife = in.Conv<i64>("now_life", 1);
  i64 nowSoul = in.Conv<i64>("now_soul", 1);
  std::string side = in.Conv<std::string>("side");
  i64 skillId = in.Conv<i32>("skill_id");
  bool civilian = in.Conv<bool>("civilian");
  i64 attribute = in.Conv<i32>("attribute");
  List<std::string> buffs = in.Items<std::string>("buffs", Missing::AlwaysEmpty);
  Details buffDetails = in.RecsOfMaps<BattleSituationBuffDetail>("buff_details", Missing::AlwaysEmpty);
  List<std::string> debuffs = in.Items<std::string>("debuffs", Missing::AlwaysEmpty);
  Details debuffDetails = in.RecsOfMaps<BattleSituationBuffDetail>("debuff_details", Missing::AlwaysEmpty);
  List<std::string> badStates = in.Items<std::string>("states", Missing::AlwaysEmpty);
  Details badStateDetails = in.RecsOfMaps<BattleSituationBuffDetail>("state_details", Missing::AlwaysEmpty);
  Shared<Proportion> proportion = New<Proportion>(in.Object("proportion").Dictionary());
  std::string attackAttributeKey = in.Conv<std::string>("attack_attribute_key");
};

// An enemy of the castle.
struct MonstorCard : BattleTowerCard {
  explicit MonstorCard(const JsonDictionary& from = {});
  i64 iconId = in.I64("icon_id");  // the hero whose icon stands for it
};

}  // namespace Korvath::Models
