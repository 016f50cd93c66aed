/*
 * Fills the facility buildings from JSON and keeps them up to date. A garden, pavilion or smithy
 * can be made from its own JSON or from a plain FacilityBuilding, whose shared fields are then
 * copied over. The contents, such as seedbeds, rooms or recipes, arrive separately through the
 * setters, so a building made by copying has none until these are called.
 */
#include "records/facility.h"

#include "platform/text.h"

namespace Korvath::Models {

FacilityBuilding::FacilityBuilding(const JsonDictionary& from) : Model(from) {}
FacilityInfo::FacilityInfo(const JsonDictionary& from) : Model(from) {}

// The constructors that take a plain building rely on this list, so a field added to
// FacilityBuilding and left out here would be lost in garden, pavilion and smithy alike.
void FacilityBuilding::CopyData(const FacilityBuilding& building) {
  buildingId = building.buildingId;
  current = building.current;
  next = building.next;
  assign = building.assign;
  guard = building.guard;
  strategyData = building.strategyData;
}

void FacilityBuilding::UpdateStrategy(const JsonDictionary& from) {
  // The old strategy stays when none can be read. The local next hides the member of that name,
  // which is left untouched.
  if (const auto next = Reader(from).Rec<StrategyData>("strategy_data", When::Object)) strategyData = next;
}

FacilityGarden::FacilityGarden(const JsonDictionary& from) : FacilityBuilding(from) {}
FacilityGarden::FacilityGarden(const FacilityBuilding& building) {
  CopyData(building);
}

void FacilityGarden::setSeedbeds(const JsonCollection& rows) {
  seedbeds = ModelHelper::GetList<Seedbed>(rows);
}

void FacilityGarden::setSeeds(const JsonCollection& rows) {
  seeds = ModelHelper::GetList<Seed>(rows);
}

FacilityPavilion::FacilityPavilion(const JsonDictionary& from) : FacilityBuilding(from) {}
FacilityPavilion::FacilityPavilion(const FacilityBuilding& building) {
  CopyData(building);
}

void FacilityPavilion::setRooms(const JsonDictionary& from) {
  // With nothing to read, the present rooms and bed level stay.
  if (from.IsNothing()) return;
  const Reader in(from);
  maxBedLevel = in.I32("max_bed_level");
  rooms = in.Recs<Room>("rooms", Missing::Empty);
}

// A room's JSON holds its beds side by side with numbered keys, so a bed reads from the room's
// reader. For number 2 the keys are bed_2_status, card_seq_id_2, need_time_2 and so on; the number
// sits in the middle of some and at the end of others.
FacilityPavilion::Bed::Bed(const Reader& room, i32 number) : bedNumber(number) {
  const std::string n = platform::ToText(i64{number});
  bedStatus = room.I32("bed_" + n + "_status");
  bedLevel = room.I32("bed_" + n + "_level");
  bedName = room.Str("bed_" + n + "_name");
  bedImageId = room.Str("bed_" + n + "_image_id", "0");
  cardSeqId = room.Str("card_seq_id_" + n, "0");
  needTime = room.I32("need_time_" + n);
  completeAt = room.Time("complete_at_" + n);
  card = room.Rec<Card>("card_" + n);
}

FacilityPavilion::Room::Room(const JsonDictionary& from) : Model(from) {
  // An empty room keeps its default fields and gets no beds from here.
  if (from.IsNothing()) return;
  const auto first = New<Bed>(in, 1), second = New<Bed>(in, 2);
  *beds = {first, second};
  // The room is done only when the later of its two beds is.
  complete_at = std::max(first->completeAt, second->completeAt);
  const auto has = [&](i32 status) { return first->bedStatus == status || second->bedStatus == status; };
  // Recovery wins: with one bed recovering and the other complete, the room still counts as
  // recovering. If neither status occurs, roomStatus keeps its default.
  if (has(Constants::StatusBedRecovery)) {
    roomStatus = Constants::RoomStatusRecovery;
  } else if (has(Constants::StatusBedCompletion)) {
    roomStatus = Constants::RoomStatusCompletion;
  }
}

void FacilityPavilion::Room::SetRoomData(const JsonDictionary& from) {
  // Builds a whole new room, so beds, time and status change together and no old value lingers.
  if (!from.IsNothing()) *this = Room(from);
}

FacilitySmithy::FacilitySmithy(const JsonDictionary& from) : FacilityBuilding(from) {}
FacilitySmithy::FacilitySmithy(const FacilityBuilding& building) {
  CopyData(building);
}

void FacilitySmithy::setRecipes(const JsonCollection& rows) {
  // Returning here keeps the three lists from being emptied when no rows came.
  if (rows.IsNothing()) return;
  const List<Recipe> recipes = ModelHelper::GetList<Recipe>(rows);
  const auto ofPart = [&](i32 part) {
    // A recipe whose part is none of the three types ends up in no list.
    return recipes.Where([&](const auto& recipe) { return recipe->part == part; });
  };
  weaponRecipes = ofPart(Constants::TypeEquipmentWeapon);
  protectorRecipes = ofPart(Constants::TypeEquipmentProtector);
  accessoryRecipes = ofPart(Constants::TypeEquipmentAccessory);
}

}  // namespace Korvath::Models
