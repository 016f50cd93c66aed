#include "records/battle_unit.h"

namespace Korvath::Models {

namespace {

i64 Add(i64 value, i64 change) {
  i64 sum;
  if (!__builtin_add_overflow(value, change, &sum)) return sum;
  return change > 0 ? std::numeric_limits<i64>::max() : std::numeric_limits<i64>::min();
}

template <class T>
void Append(List<T>& list, const List<T>& more) {
  if (!list) list = List<T>::Of();
  const std::vector<typename List<T>::Item> items(more.begin(), more.end());  // it may be the same list
  list->insert(list->end(), items.begin(), items.end());
}

}  // namespace

BattleSituationBuffDetail::BattleSituationBuffDetail(const JsonDictionary& from) : Model(from) {}

platform::Vec2 Unit::center() const {
  return {static_cast<float>(proportion->x), static_cast<float>(proportion->y)};
}

void Unit::CalcLife(i64 change) {
  nowLife = Add(nowLife, change);
  if (nowLife >= maxLife) {
    nowLife = maxLife;
  } else if (nowLife <= 0) {
    nowLife = 0;
    ClearEffects();
  }
  if (nowLife == 0 && staysAlive) nowLife = 1;
}

void Unit::CalcSoul(i64 change) {
  nowSoul = std::max<i64>(Add(nowSoul, change), 0);
}

void Unit::Reset() {
  nowLife = maxLife;
  ClearEffects();
}

void Unit::ClearEffects() {
  buffs = List<std::string>::Of();
  debuffs = List<std::string>::Of();
  badStates = List<std::string>::Of();
}

void Unit::AddBadStates(const List<std::string>& names) {
  Append(badStates, names);
}
void Unit::AddBadStateDetails(const Details& details) {
  Append(badStateDetails, details);
}

MonstorCard::MonstorCard(const JsonDictionary& from) : BattleTowerCard(from) {
  colorType = 0;
}

}  // namespace Korvath::Models
