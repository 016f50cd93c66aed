/*
 * Orders and narrows lists of heroes, equipment, items, ornaments, strategies and expeditions by
 * plain numbers. A sort turns its condition into a key, from a table of member pointers or in a
 * branch of its own, and hands it to Sorted, which does the ordering. Filters of heroes,
 * equipment, items and ornaments go through Filtered, which picks the Passes overload for the
 * record type; strategies and expeditions are tested in place. CardSort and CardFilter translate
 * the numbers of the sort window and then use SortCard and FilterCard. No state is kept between
 * calls.
 */
#include "widgets/sort/catalogues.h"

#include <algorithm>
#include <tuple>

#include "records/expedition.h"
#include "widgets/sort/list_choice_view.h"

namespace Korvath {

namespace {

using Models::Card;
using Models::Equipments;
using Models::ItemBox;
using Models::Ornament;
using Models::Strategy;

// Stable in both directions: what is equal keeps its order.
template <class T, class Key>
List<T> Sorted(const List<T>& list, i32 order, Key key) {
  // Every sort here ends in this check against SortCard's two values, so the order enums of the
  // other structs must keep 0 for ascending and 1 for descending.
  if (!list || (order != SortCard::TypeAscending && order != SortCard::TypeDescending)) return list;
  // The sort works on a list of its own, so the caller's list keeps its order. The records
  // themselves are shared, not copied.
  const List<T> sorted = List<T>::Of(*list);
  std::stable_sort(sorted.begin(), sorted.end(), [&](const Shared<T>& a, const Shared<T>& b) {
    // Descending swaps the two sides instead of negating the test, since a negated "less" would
    // call equal records smaller than each other and break the sort. Levels 3a, 1, 3b become 1,
    // 3a, 3b ascending and 3a, 3b, 1 descending.
    return order == SortCard::TypeAscending ? key(*a) < key(*b) : key(*b) < key(*a);
  });
  return sorted;
}

template <class T>
List<T> SortedBy(const List<T>& list, i32 order, i64 T::*field) {
  return Sorted(list, order, [field](const T& record) { return record.*field; });
}

template <class T, std::size_t Size>
bool IsIn(const std::array<T, Size>& table, i32 position) {
  // The sign is tested before the cast, because a negative number would turn into a huge unsigned
  // one.
  return position >= 0 && static_cast<std::size_t>(position) < Size;
}

// Indexed by SortCard::eConditionType, so the rows must stand in the order of that enum. The two
// null entries are TypeSyllabary (1) and TypeDeck (31), whose keys are no plain number fields;
// GetCardSortList must deal with both before it reads the table, as a null member pointer cannot
// be followed.
constexpr auto kCardKeys = std::to_array<i64 Card::*>({&Card::cardSeqId,      nullptr,
                                                       &Card::jobId,          &Card::generation,
                                                       &Card::tribe,          &Card::level,
                                                       &Card::trustLevel,     &Card::maxSoul,
                                                       &Card::soul,           &Card::maxHp,
                                                       &Card::attack,         &Card::mattack,
                                                       &Card::defense,        &Card::mdefense,
                                                       &Card::evasion,        &Card::critical,
                                                       &Card::attackFire,     &Card::attackWater,
                                                       &Card::attackWind,     &Card::attackThunder,
                                                       &Card::attackEarth,    &Card::attackHoly,
                                                       &Card::attackDark,     &Card::defenseFire,
                                                       &Card::defenseWater,   &Card::defenseWind,
                                                       &Card::defenseThunder, &Card::defenseEarth,
                                                       &Card::defenseHoly,    &Card::defenseDark,
                                                       &Card::cardId,         nullptr});
static_assert(kCardKeys.size() == SortCard::Conditions);
// Indexed by SortEquipments::eConditionType up to the one before TypeBase, in the same order.
constexpr auto kEquipmentKeys = std::to_array<i64 Equipments::*>(
    {&Equipments::equipmentSeqId, &Equipments::hp,           &Equipments::attack,
     &Equipments::mattack,        &Equipments::defense,      &Equipments::mdefense,
     &Equipments::evasion,        &Equipments::critical,     &Equipments::attackFire,
     &Equipments::attackWater,    &Equipments::attackWind,   &Equipments::attackThunder,
     &Equipments::attackEarth,    &Equipments::attackHoly,   &Equipments::attackDark,
     &Equipments::defenseFire,    &Equipments::defenseWater, &Equipments::defenseWind,
     &Equipments::defenseThunder, &Equipments::defenseEarth, &Equipments::defenseHoly,
     &Equipments::defenseDark});
static_assert(kEquipmentKeys.size() == SortEquipments::TypeBase);  // which has an order of its own

// A tuple compares from the left, so a later field only counts when all before it are equal:
// ascending, job 101 with rarity 5 stands before job 102 with rarity 1. The sequence id at the end
// settles what is still equal.
auto BaseOrder(const Equipments& piece) {
  return std::tuple(piece.job_id, piece.rarity, piece.attackFire, piece.attackWater, piece.attackWind,
                    piece.attackThunder, piece.attackEarth, piece.attackHoly, piece.attackDark,
                    piece.defenseFire, piece.defenseWater, piece.defenseWind, piece.defenseThunder,
                    piece.defenseEarth, piece.defenseHoly, piece.defenseDark, i64{piece.equipmentLevel},
                    piece.equipmentSeqId);
}

// Needs both: a hero without soul is not free even where the location is none, and so falls under
// the "No" filters that negate this.
bool IsFree(const Card& card) {
  return card.soul > 0 && card.location == Card::Constants::LocationTypeNon;
}

// TypeNone must not come here: it has no case and would end in the tribe comparison of the
// default. GetFilterCard keeps it out.
bool Passes(const Card& card, i32 type) {
  using F = FilterCard;
  switch (type) {
    case F::TypeNowDeck:
      return card.deckIndex != -1;
    case F::TypeFormation:
      return card.soul > 0 && (card.location == 0 || card.location == 1);
    case F::TypeCanPromoto:
      return card.canPromoto;
    case F::TypeJobBase:
      return card.jobRank == 1;
    case F::TypeJobSenior:
      return card.jobRank == 2 || card.jobRank == 3;
    case F::TypeLocked:
      return card.locked;
    case F::TypeNoLocked:
      return !card.locked;
    case F::TypeEquipmnets:
      return bool(card.equipmentList);
    case F::TypeNoEquipmnets:
      return !card.equipmentList;
    case F::TypeAssignment:
    case F::TypeAppoint:
      return IsFree(card);
    case F::TypeNoAssignment:
    case F::TypeNoAppoint:
      return !IsFree(card);
    case F::TypeNoSoul:
      return card.soul <= 0;
    case F::Generation_02:
    case F::Generation_03:
      // Relies on the two generations being neighbours in the enum: Generation_03 is one above
      // Generation_02 and gives 3.
      return card.generation == type - F::Generation_02 + 2;
    // Needs its own case, since its number lies above Job_101 and the default would take it for a
    // job.
    case F::Acquired:
      return card.acquired == 1;
    default:
      // Jobs and tribes are runs of neighbouring numbers. Job_103 is 22, and 22 - 20 + 101 gives
      // job 103; Tribe_02 is 18, below Job_101, and 18 - 17 + 1 gives tribe 2.
      if (type >= F::Job_101) return card.jobId == type - F::Job_101 + 101;
      return card.tribe == type - F::Tribe_01 + 1;
  }
}

// Knows TypeNone itself, so unlike the heroes' overload it may be called with it.
bool Passes(const Equipments& piece, i32 type) {
  using F = FilterEquipment;
  switch (type) {
    case F::TypeNone:
      return true;
    case F::IsEquipped:
      return piece.cardSeqId > 0;
    case F::IsNotEquipped:
      return piece.cardSeqId == 0;
    case F::Level_00:
    case F::Level_01:
    case F::Level_02:
      // Levels 0 to 2 match exactly, as Level_01 is 12 and 12 - 11 gives 1; the last filter,
      // Level_03, takes 3 and everything above.
      return piece.equipmentLevel == type - F::Level_00;
    case F::Level_03:
      return piece.equipmentLevel > 2;
    default:
      // What is left are the jobs, numbers 1 to 8: TypeSamurai is 3 and stands for job 103.
      return piece.job_id == type + 100;
  }
}

struct Range {
  i64 from = 0, to = 0;
};

// The sub-categories that an item filter lets through, by its number; the odd ones stand beside.
constexpr std::array<Range, 21> kItemRanges = {
    {{},           {1001, 1001}, {1101, 1101}, {1401, 1401}, {1501, 1501}, {1601, 1601}, {1701, 1701},
     {1301, 1301}, {3101, 3101}, {3001, 3001}, {3201, 3203}, {4001, 4001}, {4002, 4002}, {4003, 4003},
     {4004, 4004}, {5001, 5001}, {5002, 5002}, {},           {},           {3301, 3802}, {5003, 5003}}};

// The three numbers whose table rows are empty, 0, 17 and 18, must be answered before the lookup,
// or they would only match category 0. The table is read without a check of its own, so the type
// must already lie in 0 to 20, which GetFilterItem sees to.
bool Passes(const ItemBox& item, i32 type) {
  const i64 category = item.subCategory;
  if (type == FilterItem::TypeNone) return true;
  if (type == FilterItem::MaterialEtc)
    return category == 1001 || category == 1401 || category == 1711 || category == 1801;
  if (type == FilterItem::SupplyRenkin) return category == 3001 || category == 3101;
  // Both ends belong to the range: type 10 has {3201, 3203} and lets 3201, 3202 and 3203 through,
  // while most rows hold a single category.
  const Range& range = kItemRanges[type];
  return category >= range.from && category <= range.to;
}

// Looks at two fields: the carpet is known by objectType alone, the other three kinds are
// figurines told apart by type. Any other number lets every ornament pass.
bool Passes(const Ornament& piece, i32 type) {
  const bool isObject = piece.objectType == Ornament::Constants::objectTypeFigurine;
  switch (type) {
    case FilterItem::TypeSechi:
      return isObject && (piece.type == 1 || piece.type == 2);
    case FilterItem::TypeYuka:
      return piece.objectType == Ornament::Constants::ObjectTypeCarpet;
    case FilterItem::TypeUe:
      return isObject && piece.type == 3;
    case FilterItem::TypeMove:
      return isObject && piece.type == 4;
    default:
      return true;
  }
}

template <class T>
List<T> Filtered(const List<T>& list, i32 type) {
  // A null list comes back as null; otherwise the record type T decides which Passes is called.
  return list ? list.Where([type](const Shared<T>& record) { return Passes(*record, type); }) : list;
}

}  // namespace

// Names are compared as text, by their bytes. For the deck, an index of -1 becomes the largest
// unsigned value, so heroes without a deck stand last when ascending and first when descending.
List<Card> SortCard::GetCardSortList(const List<Card>& cardList, i32 conditionType, i32 orderType) {
  if (conditionType == TypeSyllabary)
    return Sorted(cardList, orderType, [](const Card& card) { return std::string_view(card.cardName); });
  // A hero without a deck comes after the last deck.
  if (conditionType == TypeDeck)
    return Sorted(cardList, orderType,
                  [](const Card& card) { return static_cast<std::uint64_t>(card.deckIndex); });
  return IsIn(kCardKeys, conditionType) ? SortedBy(cardList, orderType, kCardKeys[conditionType]) : cardList;
}

List<Card> FilterCard::GetFilterCard(const List<Card>& cardList, i32 type) {
  // An unknown number gives the list back as it came, instead of an empty one.
  return type != TypeNone && IsIn(NameList, type) ? Filtered(cardList, type) : cardList;
}

List<Equipments> SortEquipments::GetEquipmentSortList(const List<Equipments>& equipmentList,
                                                      i32 conditionType, i32 orderType) {
  // TypeBase has no row in the key table, so it has to be caught first; past this line it would
  // count as unknown and leave the list unsorted.
  if (conditionType == TypeBase) return Sorted(equipmentList, orderType, BaseOrder);
  return IsIn(kEquipmentKeys, conditionType)
             ? SortedBy(equipmentList, orderType, kEquipmentKeys[conditionType])
             : equipmentList;
}

List<Equipments> FilterEquipment::GetFilterList(const List<Equipments>& list, i32 type) {
  return IsIn(NameList, type) ? Filtered(list, type) : list;
}

List<ItemBox> SortItem::GetItemSortList(const List<ItemBox>& list, i32 conditionType, i32 orderType) {
  switch (conditionType) {
    case TypeGet:
      // The time of getting is compared as text, character by character.
      return Sorted(list, orderType, [](const ItemBox& item) { return std::string_view(item.getAt); });
    case TypePrice:
      return SortedBy(list, orderType, &ItemBox::price);
    case TypeQuantity:
      return SortedBy(list, orderType, &ItemBox::quantity);
    case TypeBase:
      return SortedBy(list, orderType, &ItemBox::itemId);
    default:
      return list;
  }
}

List<Ornament> SortItem::PalaceGetSortList(const List<Ornament>& list, i32 conditionType, i32 orderType) {
  switch (conditionType) {
    case TypeGet:
      return Sorted(list, orderType, [](const Ornament& piece) { return std::string_view(piece.getAt); });
    case TypeQuantity:
      return SortedBy(list, orderType, &Ornament::quantity);
    case TypeBase:
      // An ornament's itemId is text, unlike an item's, so "10" would stand before "9".
      return Sorted(list, orderType, [](const Ornament& piece) { return std::string_view(piece.itemId); });
    default:
      return list;
  }
}

List<ItemBox> FilterItem::GetFilterItem(const List<ItemBox>& itemList, i32 type) {
  return IsIn(NameList, type) ? Filtered(itemList, type) : itemList;
}

List<Ornament> FilterItem::PalaceGetFilterList(const List<Ornament>& itemList, i32 type) {
  // Only TypeNone and the four ornament kinds, 11 to 14, are filtered; the other item filters
  // leave ornaments as they are.
  return type == TypeNone || (type >= TypeSechi && type <= TypeMove) ? Filtered(itemList, type) : itemList;
}

List<Strategy> SortStrategy::GetStrategySortList(const List<Strategy>& list, i32 conditionType,
                                                 i32 orderType) {
  if (conditionType != TypeBase) return list;
  return Sorted(list, orderType,
                [](const Strategy& strategy) { return std::string_view(strategy.strategyId); });
}

List<Strategy> FilterStrategy::GetFilterItem(const List<Strategy>& list, i32 type) {
  if (!list) return list;
  return list.Where([type](const Shared<Strategy>& strategy) {
    // The hundreds of the id tell the kind: 312 / 100 is 3, which is TypeAkuryou. The id is read
    // before the type is looked at, so this happens for TypeNone as well.
    const i64 id = JsonObject(strategy->strategyId).As<i64>();
    return type == TypeNone || (IsIn(NameList, type) && id / 100 == type);
  });
}

List<Models::ExpeditionModel> SortExpedition::GetSortList(const List<Models::ExpeditionModel>& list,
                                                          i32 conditionType, i32 orderType) {
  // The condition is asked first, so when both numbers are unknown the answer is the empty list,
  // not null.
  if (conditionType != TypeDifficulty) return List<Models::ExpeditionModel>::Of();
  // Has to be caught here, because Sorted would hand back the unsorted list for such an order.
  if (orderType != TypeAscending && orderType != TypeDescending) return nullptr;
  return Sorted(list, orderType, [](const Models::ExpeditionModel& each) { return each.difficulty; });
}

List<Models::ExpeditionModel> FilterExpedition::GetFilter(const List<Models::ExpeditionModel>& list,
                                                          i32 type) {
  return list.Where([type](const Shared<Models::ExpeditionModel>& each) {
    // The filter's number is the difficulty itself, so TypeDifficult, 3, passes difficulty 3.
    return type == TypeNone || (IsIn(NameList, type) && each->difficulty == type);
  });
}

List<Card> CardSort::GetCardSortList(const List<Card>& list, i32 condition, i32 order) {
  using S = SortCard;
  // The window's first 16 numbers stand in another order than SortCard's: 2 is the level here but
  // 5 there. From 16 to 29 both agree and the number goes through unchanged. The first entry, -1,
  // fits no SortCard condition and is not reached, since GET returns before the lookup.
  constexpr std::array<i32, 16> keys = {-1,
                                        S::TypeSyllabary,
                                        S::TypeLevel,
                                        S::TypeJob,
                                        S::TypeTrust,
                                        S::TypeGeneration,
                                        S::TypeMaxSoul,
                                        S::TypeTribe,
                                        S::TypeSoul,
                                        S::TypeHp,
                                        S::TypeAttack,
                                        S::TypeEvasion,
                                        S::TypeMattack,
                                        S::TypeCritical,
                                        S::TypeDefence,
                                        S::TypeMdefence};
  // Unknown numbers must stop here, since the functions below would answer them with the unsorted
  // list instead of null. The order needs no translation: 0 and 1 mean the same in both enums.
  if (condition < 0 || condition >= Conditions || (order != ASCENDING && order != DESCENDING)) return nullptr;
  if (condition == GET) return SortedBy(list, order, &Card::str);
  // The elements have the same numbers.
  return S::GetCardSortList(list, IsIn(keys, condition) ? keys[condition] : condition, order);
}

List<Card> CardFilter::GetFilterCard(const List<Card>& list, i32 type) {
  // Type 0, the label for no filter, also gives an empty list here, unlike FilterCard::TypeNone,
  // which gives back all.
  if (type < 1 || !IsIn(FilterName, type)) return List<Card>::Of();
  // The window's filters 1 to 7 run parallel to FilterCard's 3 to 9: type 4 becomes 4 - 1 + 3 = 6,
  // TypeLocked.
  return FilterCard::GetFilterCard(list, type - 1 + FilterCard::TypeCanPromoto);
}

}  // namespace Korvath
