/*
 * Gives the numbers, labels and entry points for sorting and filtering heroes, equipment, items,
 * ornaments and strategies. In each struct an enum value is also the place of its label in
 * NameList, so a choice can be shown by its label and handed back as a bare number. The structs
 * hold no data and their functions are static, so nothing has to be built before a call. A sort
 * takes a condition and an order, a filter a single type; to do both, the result of one is passed
 * to the other.
 */
#pragma once
#include <array>
#include <string_view>

#include "records/equipments.h"
#include "records/item_box.h"
#include "records/strategy.h"
#include "records/worship.h"

// In what order lists can stand, and what can be left out of them. Conditions and filters are remembered by
// their numbers, so these never change. A number that says nothing gives back the very list that it was
// given.
namespace Korvath {

namespace Models {
// A declaration is enough, as this header only names Card inside List; whoever looks into a hero
// needs the full type.
struct Card;
}  // namespace Models

struct SortCard {
  // The order is shared with NameList and with the table of sort keys, so a new condition needs an
  // entry at the same place in all three. CardSort also passes its numbers 16 to 29 on unchanged
  // and relies on TypeAttackFire to TypeDefenceDark standing there.
  enum eConditionType : i32 {
    TypeGet = 0,
    TypeSyllabary,
    TypeJob,
    TypeGeneration,
    TypeTribe,
    TypeLevel,
    TypeTrust,
    TypeMaxSoul,
    TypeSoul,
    TypeHp,
    TypeAttack,
    TypeMattack,
    TypeDefence,
    TypeMdefence,
    TypeEvasion,
    TypeCritical,
    TypeAttackFire,
    TypeAttackWater,
    TypeAttackWind,
    TypeAttackThunder,
    TypeAttackEarth,
    TypeAttackHoly,
    TypeAttackDark,
    TypeDefenceFire,
    TypeDefenceWater,
    TypeDefenceWind,
    TypeDefenceThunder,
    TypeDefenceEarth,
    TypeDefenceHoly,
    TypeDefenceDark,
    TypeId,
    TypeDeck,
    // Not a condition but their count, 32; it has to stay last for the size checks to hold.
    Conditions
  };
  enum eOrderType : i32 { TypeAscending = 0, TypeDescending };
  // Labels are not unique: 2 (TypeJob) and 30 (TypeId) read the same, so a condition can't be
  // found again from its text.
  static constexpr auto NameList = std::to_array<std::string_view>(
      {"入手",         "五十音",       "兵種",         "世代",         "種族",         "Lv",
       "親愛度",       "最大魂",       "残り魂",       "体力",         "物攻",         "魔攻",
       "物防",         "魔防",         "回避",         "会心",         "攻撃属性：火", "攻撃属性：水",
       "攻撃属性：木", "攻撃属性：金", "攻撃属性：土", "攻撃属性：陽", "攻撃属性：陰", "防御耐性火",
       "防御耐性水",   "防御耐性木",   "防御耐性金",   "防御耐性土",   "防御耐性陽",   "防御耐性陰",
       "兵種",         "部隊"});
  static_assert(NameList.size() == Conditions);
  static constexpr std::array<std::string_view, 2> OrderNameList = {"▲昇順", "▼降順"};

  static List<Models::Card> GetCardSortList(const List<Models::Card>& cardList, i32 conditionType,
                                            i32 orderType);
};

struct FilterCard {
  // Three runs must stay unbroken, because the filter computes with them: the generations, the
  // tribes and the jobs. CardFilter likewise counts on TypeCanPromoto to TypeNoEquipmnets being
  // seven neighbours.
  enum eFilterType : i32 {
    TypeNone = 0,
    TypeNowDeck,
    TypeFormation,
    TypeCanPromoto,
    TypeJobBase,
    TypeJobSenior,
    TypeLocked,
    TypeNoLocked,
    TypeEquipmnets,
    TypeNoEquipmnets,
    TypeAssignment,
    TypeNoAssignment,
    TypeAppoint,
    TypeNoAppoint,
    TypeNoSoul,
    Generation_02,
    Generation_03,
    Tribe_01,
    Tribe_02,
    Tribe_03,
    Job_101,
    Job_102,
    Job_103,
    Job_104,
    Job_105,
    Job_106,
    Job_107,
    Job_108,
    // Stands after the jobs, outside their run; the filter gives it a case of its own.
    Acquired
  };
  // Its length is also the range check of the filter: a type beyond the last label leaves the list
  // unfiltered, even if the enum has it.
  static constexpr std::array<std::string_view, 29> NameList = {
      "絞り込みなし", "編成中",   "編成可能", "転身可能",   "基本職",    "上級職",     "施錠あり", "施錠なし",
      "装備あり",     "装備なし", "配属可能", "配属不可能", "指名可能",  "指名不可能", "戦闘不能", "桜代",
      "双代",         "神",       "人",       "妖",         "剣士",      "鬼人",       "侍",       "天将",
      "楽士",         "巫覡",     "星詠み",   "忍",         "獲得済英傑"};

  static List<Models::Card> GetFilterCard(const List<Models::Card>& cardList, i32 type);
};

struct SortEquipments {
  enum eConditionType : i32 {
    TypeGet = 0,
    TypeHp,
    TypeAttack,
    TypeMattack,
    TypeDefence,
    TypeMdefence,
    TypeEvasion,
    TypeCritical,
    TypeAttackFire,
    TypeAttackWater,
    TypeAttackWind,
    TypeAttackThunder,
    TypeAttackEarth,
    TypeAttackHoly,
    TypeAttackDark,
    TypeDefenceFire,
    TypeDefenceWater,
    TypeDefenceWind,
    TypeDefenceThunder,
    TypeDefenceEarth,
    TypeDefenceHoly,
    TypeDefenceDark,
    // Sorts by job, then rarity and further fields instead of a single one. It must stay right
    // behind the single-field conditions, whose key table ends where it begins.
    TypeBase,
    Conditions
  };
  enum eOrderType : i32 { TypeAscending = 0, TypeDescending };
  static constexpr auto NameList = std::to_array<std::string_view>(
      {"入手",         "体力",         "物攻",         "魔攻",         "物防",         "魔防",
       "回避",         "会心",         "攻撃属性：火", "攻撃属性：水", "攻撃属性：木", "攻撃属性：金",
       "攻撃属性：土", "攻撃属性：陽", "攻撃属性：陰", "防御耐性火",   "防御耐性水",   "防御耐性木",
       "防御耐性金",   "防御耐性土",   "防御耐性陽",   "防御耐性陰",   "兵種"});
  static_assert(NameList.size() == Conditions);

  static List<Models::Equipments> GetEquipmentSortList(const List<Models::Equipments>& equipmentList,
                                                       i32 conditionType, i32 orderType);
};

struct FilterEquipment {
  // Numbers 1 to 8 are jobs 101 to 108, found by adding 100, so nothing may be put in between
  // them.
  enum eFilterType : i32 {
    TypeNone = 0,
    TypeKenshi,
    TypeKijin,
    TypeSamurai,
    TypeTensho,
    TypeGakushi,
    TypeMiko,
    TypeHoshiYomi,
    TypeShinobi,
    IsEquipped,
    IsNotEquipped,
    Level_00,
    Level_01,
    Level_02,
    // Open upwards: level 3 and all above it, while the three before it each match one level.
    Level_03
  };
  static constexpr std::array<std::string_view, 15> NameList = {
      "絞り込みなし", "剣士",   "鬼人",   "侍",     "天将", "楽士", "巫覡",  "星詠み",
      "忍",           "装備中", "未装備", "型なし", "壱",   "弐",   "参以上"};

  static List<Models::Equipments> GetFilterList(const List<Models::Equipments>& list, i32 type);
};

// Items, and the ornaments of the worship rooms, which know a part of all this.
struct SortItem {
  // For ornaments TypePrice says nothing and gives back the list as it was.
  enum eConditionType : i32 { TypeGet = 0, TypePrice, TypeQuantity, TypeBase };
  enum eOrderType : i32 { TypeAscending = 0, TypeDescending };
  static constexpr std::array<std::string_view, 4> NameList = {"入手", "売却単価", "所持数", "種類"};

  static List<Models::ItemBox> GetItemSortList(const List<Models::ItemBox>& list, i32 conditionType,
                                               i32 orderType);
  static List<Models::Ornament> PalaceGetSortList(const List<Models::Ornament>& list, i32 conditionType,
                                                  i32 orderType);
};

struct FilterItem {
  // Serves items and ornaments alike; of these, only TypeSechi to TypeMove tell ornaments apart,
  // and the range check there needs the four to stay together.
  enum eFilterType : i32 {
    TypeNone = 0,
    TypeBaikyaku,
    TypeRenkin,
    TypeFacility,
    TypeSeisei,
    TypeGift,
    TypeTenshin,
    TypeKokuin,
    TypeSumi,
    TypeInko,
    TypeHaikeiEmaki,
    TypeSechi,
    TypeYuka,
    TypeUe,
    TypeMove,
    TypeToumyou,
    TypeEtc,
    // Together with SupplyRenkin below it gathers categories that form no single range, so both
    // are tested by hand, not through the table of ranges.
    MaterialEtc,
    SupplyRenkin,
    SupplyEtc,
    TypeFlashPoint
  };
  // Three entries, 16, 17 and 19, carry the same label, so only the number tells them apart.
  static constexpr std::array<std::string_view, 21> NameList = {
      "絞り込みなし", "売却素材", "錬金素材", "施設素材", "生成素材", "贈物",   "陰陽転身素材",
      "刻印",         "炭",       "印粉",     "背景絵巻", "設置型",   "床型",   "上置型",
      "移動型",       "灯明",     "その他",   "その他",   "錬金道具", "その他", "鶺鴒ノ火種"};

  static List<Models::ItemBox> GetFilterItem(const List<Models::ItemBox>& itemList, i32 type);
  static List<Models::Ornament> PalaceGetFilterList(const List<Models::Ornament>& itemList, i32 type);
};

struct SortStrategy {
  enum eConditionType : i32 { TypeBase = 0 };
  enum eOrderType : i32 { TypeAscending = 0, TypeDescending };
  static constexpr std::array<std::string_view, 1> NameList = {"種類"};

  // Any condition but TypeBase gives back the list; the ids are compared as text, not as numbers.
  static List<Models::Strategy> GetStrategySortList(const List<Models::Strategy>& list, i32 conditionType,
                                                    i32 orderType);
};

struct FilterStrategy {
  // Each kind but TypeNone is the hundreds part of a strategy's id, so 2 covers 200 to 299.
  enum eFilterType : i32 {
    TypeNone = 0,
    TypeCard,
    TypeJob,
    TypeAkuryou,
    TypeAttribute,
    TypeIjyou,
    TypeNouryoku
  };
  static constexpr std::array<std::string_view, 7> NameList = {"絞り込みなし", "英傑系", "兵種系", "悪霊系",
                                                               "属性系",       "異常系", "能力系"};

  // Nothing passes a filter that is none.
  static List<Models::Strategy> GetFilterItem(const List<Models::Strategy>& list, i32 type);
};

}  // namespace Korvath
