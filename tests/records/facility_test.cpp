/*
 * Checks the parts of the facility records that a table of keys cannot describe: building ids,
 * parts handed from a common building to a special one, lists that setters replace or keep, and
 * values gathered from numbered keys. Each test reads a small JSON answer, passes it to a
 * constructor or setter and looks at the result. Null and values of the wrong kind are mixed in,
 * because the setters treat them differently.
 */
#include "records/facility.h"

#include <gtest/gtest.h>

#include "platform/text.h"
#include "support/quiet.h"

namespace Korvath::Models {
namespace {

using Building = FacilityBuilding::Constants;

// Returns the bare object, so that the caller picks Dictionary() for a record or Collection() for
// a list.
JsonObject Read(std::string_view text) {
  return Json::Deserialize(text);
}

// The framework makes a new fixture for each test, so `quiet` lives from before the test body
// until after it.
class FacilityTest : public testing::Test {
  const Quiet quiet;
};

TEST_F(FacilityTest, BuildingsWithoutAnAnswerHaveOnlyTheirIds) {
  // A value that is no object leaves the part null, as for the smithy's current. Worship takes
  // nothing from its answer, neither the id "x" nor the current state, and history exists without
  // any key.
  const FacilityInfo info(Read(R"({"smithy": {"building_id": "smithy", "current": 1}, "storage": null,
               "worship": {"building_id": "x", "current": {}}})")
                              .Dictionary());
  EXPECT_EQ(info.smithy->buildingId, "smithy");
  EXPECT_FALSE(info.smithy->current);
  EXPECT_FALSE(info.storage);
  EXPECT_EQ(info.worship->buildingId, "worship");
  EXPECT_FALSE(info.worship->current);
  EXPECT_EQ(info.history->buildingId, "history");
}

TEST_F(FacilityTest, SpecialBuildingsTakeOverACommonOne) {
  FacilityBuilding building(Read(R"({"building_id": "garden", "current": {"level": 3}, "next": {},
      "assign": {}, "guard": {}, "strategy_data": {"strategy_point": 4}})")
                                .Dictionary());
  // The garden gets the parts that the building already holds. Its own seedbeds stay null until
  // setSeedbeds is called.
  const FacilityGarden garden(building);
  EXPECT_EQ(garden.buildingId, "garden");
  EXPECT_EQ(garden.current, building.current);
  EXPECT_EQ(garden.next, building.next);
  EXPECT_EQ(garden.assign, building.assign);
  EXPECT_EQ(garden.guard, building.guard);
  EXPECT_EQ(garden.strategyData, building.strategyData);
  EXPECT_FALSE(garden.seedbeds);

  // A strategy that is no object, or no answer at all, keeps the old points; only a real object
  // replaces them.
  building.UpdateStrategy(Read(R"({"strategy_data": 1})").Dictionary());
  building.UpdateStrategy(nullptr);
  EXPECT_EQ(building.strategyData->strategyPoint, 4);
  building.UpdateStrategy(Read(R"({"strategy_data": {"strategy_point": 5}})").Dictionary());
  EXPECT_EQ(building.strategyData->strategyPoint, 5);
}

TEST_F(FacilityTest, SeedbedsAreReplacedByEveryAnswer) {
  FacilityGarden garden;
  // Each element makes a seedbed, even the plain 5, so that positions in the list match the
  // answer. Only an emission_flg of 0 turns the flag off; 2 or a missing key leaves it on.
  garden.setSeedbeds(
      Read(R"([{"emission_flg": 0, "complete_at": "2017-04-29 10:00:00"}, {"emission_flg": 2}, {}, 5])")
          .Collection());
  ASSERT_EQ(garden.seedbeds.size(), 4);
  EXPECT_FALSE(garden.seedbeds[0]->emissionFlg);
  EXPECT_EQ(garden.seedbeds[0]->completeAt, platform::DateTime(2017, 4, 29, 10));
  EXPECT_TRUE(garden.seedbeds[1]->emissionFlg);
  EXPECT_TRUE(garden.seedbeds[2]->emissionFlg);
  // Null replaces the seedbeds with an empty list, whereas setRooms keeps the old rooms on null.
  garden.setSeedbeds(nullptr);
  EXPECT_TRUE(garden.seedbeds && garden.seedbeds.empty());
  garden.setSeeds(Read(R"([{"item_id": 7}])").Collection());
  EXPECT_EQ(garden.seeds[0]->itemId, "7");
}

TEST_F(FacilityTest, ARoomIsAsBusyAsItsBeds) {
  // One bed in recovery, status 1, decides for the whole room, even next to a completed one: 2 and
  // 1 give recovery. Without such a bed a 2 gives completion, and -1 or 0 in both leaves the room
  // free.
  const struct {
    const char* text;
    i32 status;
  } cases[] = {
      {R"({"bed_1_status": -1, "bed_2_status": 1})", Building::RoomStatusRecovery},
      {R"({"bed_1_status": 2, "bed_2_status": 1})", Building::RoomStatusRecovery},
      {R"({"bed_1_status": 0, "bed_2_status": 2})", Building::RoomStatusCompletion},
      {R"({"bed_1_status": -1, "bed_2_status": 0})", Building::RoomStatusFree},
      {"{}", Building::RoomStatusFree},
  };
  for (const auto& each : cases) {
    const FacilityPavilion::Room room(Read(each.text).Dictionary());
    EXPECT_EQ(room.roomStatus, each.status) << each.text;
    // Both beds exist even when the answer names neither.
    EXPECT_EQ(room.beds.size(), 2) << each.text;
  }
}

TEST_F(FacilityTest, ARoomIsRefilledInPlace) {
  FacilityPavilion pavilion;
  // The number stands in the middle of some keys and at the end of others, as in bed_1_level and
  // need_time_1. All values differ between the beds, so mixing up two keys shows in the text
  // below.
  pavilion.setRooms(Read(R"({"max_bed_level": 2, "rooms": [{
      "bed_1_status": 1, "bed_1_level": 2, "bed_1_name": "a", "bed_1_image_id": 11, "card_seq_id_1": 21,
      "need_time_1": 31, "complete_at_1": "2017-04-29 10:30:00", "card_1": {"card_id": 41},
      "bed_2_status": 2, "bed_2_level": 3, "bed_2_name": "b", "bed_2_image_id": 12, "card_seq_id_2": 22,
      "need_time_2": 32, "complete_at_2": "2017-04-29 10:00:00", "card_2": null}]})")
                        .Dictionary());
  EXPECT_EQ(pavilion.maxBedLevel, 2);
  const Shared<FacilityPavilion::Room> room = pavilion.rooms[0];
  std::string beds;
  for (const auto& bed : room->beds) {
    // A bed without a card is written as -1.
    beds += platform::Format("{0} {1} {2} {3} {4} {5} {6} {7}|", bed->bedNumber, bed->bedStatus,
                             bed->bedLevel, bed->bedName, bed->bedImageId, bed->cardSeqId, bed->needTime,
                             bed->card ? bed->card->cardId : -1);
  }
  EXPECT_EQ(beds, "1 1 2 a 11 21 31 41|2 2 3 b 12 22 32 -1|");
  // The room takes the time of bed 1, which is the one in recovery and also the later of the two.
  EXPECT_EQ(room->complete_at, platform::DateTime(2017, 4, 29, 10, 30));

  // Null leaves the room as it was, but an object without bed keys resets its status to free.
  room->SetRoomData(nullptr);
  EXPECT_EQ(room->roomStatus, Building::RoomStatusRecovery);
  room->SetRoomData(Read(R"({"rest_time": 5})").Dictionary());
  EXPECT_EQ(room->roomStatus, Building::RoomStatusFree);
  // Read through the pavilion to show that the room was refilled and not replaced: `room` is still
  // the one in its list.
  EXPECT_EQ(pavilion.rooms[0]->restTime, 5);
  pavilion.setRooms(nullptr);
  EXPECT_EQ(pavilion.rooms.size(), 1);
  // An object without rooms is an answer and empties the list, which is not the same as null
  // above.
  pavilion.setRooms(JsonDictionary::Of({}));
  EXPECT_TRUE(pavilion.rooms && pavilion.rooms.empty());
}

TEST_F(FacilityTest, RecipesAreSortedByPart) {
  FacilitySmithy smithy;
  // Two recipes have part 0 and become weapons in their old order. Of the five, four end up in the
  // three lists. The null that follows must not clear them.
  smithy.setRecipes(
      Read(R"([{"part": 0, "recipe_id": 1}, {"part": 2}, {"part": 1}, {"part": 3}, {"part": 0}])")
          .Collection());
  smithy.setRecipes(nullptr);
  ASSERT_EQ(smithy.weaponRecipes.size(), 2);
  EXPECT_EQ(smithy.weaponRecipes[0]->recipeId, "1");
  EXPECT_EQ(smithy.protectorRecipes.size(), 1);
  EXPECT_EQ(smithy.accessoryRecipes.size(), 1);
}

TEST_F(FacilityTest, ARecipeNamesUpToTwoMaterials) {
  // The second material counts only if the first has an id that is neither null nor "0": an id of
  // 6 in second place alone gives no materials. A missing name is empty, hence the two spaces in
  // "6  0 0".
  const struct {
    const char* text;
    std::string materials;
  } cases[] = {
      {R"({"material_id_1": 5, "material_name_1": "a", "quantity_1": 2, "owned_1": 3, "material_id_2": "6"})",
       "5 a 2 3|6  0 0|"},
      {R"({"material_id_1": 5, "material_id_2": "0"})", "5  0 0|"},
      {R"({"material_id_1": "0", "material_id_2": "6"})", ""},
      {R"({"material_id_1": null, "material_id_2": "6"})", ""},
      {R"({"material_id_2": "6"})", ""},
  };
  for (const auto& each : cases) {
    std::string materials;
    for (const auto& material : Recipe(Read(each.text).Dictionary()).needMaterials) {
      materials += platform::Format("{0} {1} {2} {3}|", material->materialId, material->materialName,
                                    material->quantity, material->owned);
    }
    EXPECT_EQ(materials, each.materials) << each.text;
  }
}

TEST_F(FacilityTest, ARecipeLevelHasTheAttributesThatItNames) {
  const auto list = [](const List<Recipe::Attribute>& attributes) {
    std::string text;
    for (const auto& each : attributes)
      text += platform::Format("{0}={1} ", each->attributeType, each->value);
    return text;
  };
  // Types run from 0 for fire to 6 for dark. A value of 0 is kept, as "6=0" shows, but the -1 for
  // defense_fire is left out just like a missing key. The plain 7 still makes a level, with no
  // attributes.
  const Recipe recipe(Read(R"({"level_parameters": [{"attack_fire": 10, "attack_dark": 0, "defense_fire": -1,
      "defense_water": 1, "defense_wind": 2, "defense_thunder": 3, "defense_earth": 4, "defense_holy": 5},
      {"attack_water": 1, "attack_wind": 2, "attack_thunder": 3, "attack_earth": 4, "attack_holy": 5,
      "defense_dark": 6}, 7]})")
                          .Dictionary());
  EXPECT_EQ(list(recipe.levelParameters[0]->attributeAttackList), "0=10 6=0 ");
  EXPECT_EQ(list(recipe.levelParameters[0]->attributeDefenseList), "1=1 2=2 3=3 4=4 5=5 ");
  EXPECT_EQ(list(recipe.levelParameters[1]->attributeAttackList), "1=1 2=2 3=3 4=4 5=5 ");
  EXPECT_EQ(list(recipe.levelParameters[1]->attributeDefenseList), "6=6 ");
  EXPECT_EQ(list(recipe.levelParameters[2]->attributeAttackList), "");
}

}  // namespace
}  // namespace Korvath::Models
