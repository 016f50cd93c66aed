/*
 * Checks how a hero's motions, layers and image folders are chosen. The fixture holds one hero and
 * its own master data; tests insert rows with AddLayer and AddMotion, and MotionHelper picks those
 * that fit the hero most closely. A zero in a row's card, job or side column makes it a general
 * row, used where nothing closer exists.
 */
#include "assets/motion_helper.h"

#include <gmock/gmock.h>

#include "platform/objects/frame.h"
#include "records/card.h"
#include "records/master_service.h"

namespace Korvath::Battle {
namespace {

using testing::ElementsAre;
using testing::Pair;

class MotionHelperTest : public testing::Test {
 protected:
  MotionHelperTest() {
    hero.cardId = 10015103;
    hero.jobId = 100;
    hero.jobRank = 1;
    hero.jobType = 4;
    hero.gender = 1;
    hero.weaponImageId = "w10203";
  }
  ~MotionHelperTest() override {
    // A frame runs after Destroy, so that work left to the frame is done before the next test
    // builds its own services.
    root.Destroy();
    platform::Frame::Run();
  }
  // Side 1 is the right, 2 the left and 0 both. The job columns are fixed to the hero's values, so
  // rows differ by card and side; order goes in as a number, the other columns as text.
  void AddLayer(std::string_view cardId, int side, std::string_view motion, std::string_view layer, int frame,
                int order) {
    const auto text = [](int number) { return std::to_string(number); };
    master.Get<Queries::JobEquipmentLayers>().Insert(JsonDictionary::Of({{"card_id", cardId},
                                                                         {"job_id", "100"},
                                                                         {"job_rank", "1"},
                                                                         {"job_type", "4"},
                                                                         {"gender", "1"},
                                                                         {"side", text(side)},
                                                                         {"animation_name", motion},
                                                                         {"layer", layer},
                                                                         {"frame", text(frame)},
                                                                         {"order", order}}));
  }
  void AddMotion(int cardId, int jobId, int jobRank, int gender, int frames) {
    const auto text = [](int number) { return std::to_string(number); };
    master.Get<Queries::JobAnimations>().Insert(JsonDictionary::Of({{"card_id", text(cardId)},
                                                                    {"job_id", text(jobId)},
                                                                    {"job_rank", text(jobRank)},
                                                                    {"gender", text(gender)},
                                                                    {"animation_name", "run"},
                                                                    {"frames", frames},
                                                                    {"loop", 1}}));
  }
  std::vector<std::string> LayersOn(std::string_view side) const {
    std::vector<std::string> names;
    for (const auto& row : MotionHelper::GetDefaultLayers(hero, side)) names.push_back(row->layer);
    return names;
  }

  Object& root = Object::Make("services");
  MasterService& master = root.Add<MasterService>();
  Models::Card hero;
};

TEST_F(MotionHelperTest, PrefersTheMotionOfTheHeroThenOfItsJob) {
  const auto frames = [this] {
    const auto data = MotionHelper::GetMotionData(hero, "run");
    return data ? data->frames : 0;
  };
  EXPECT_EQ(frames(), 0);
  AddMotion(0, 0, 0, 0, 10);
  EXPECT_EQ(frames(), 10);
  // The hero has rank 1, yet a row of its job at rank 2 beats the general one. The row with the
  // exact rank then beats this one.
  AddMotion(0, 100, 2, 1, 20);
  EXPECT_EQ(frames(), 20);
  AddMotion(0, 100, 1, 1, 30);
  EXPECT_EQ(frames(), 30);
  // A row of the hero's own card wins even though job 7 and gender 2 are not the hero's.
  AddMotion(10015103, 7, 1, 2, 40);
  EXPECT_EQ(frames(), 40);
}

TEST_F(MotionHelperTest, LayersOfOneSideComeBeforeThoseOfBoth) {
  AddLayer("0", 0, "idle", "weapon", 1, 3);
  EXPECT_THAT(LayersOn("right"), ElementsAre("weapon"));
  AddLayer("10015103", 1, "idle", "cloak", 1, 2);
  AddLayer("10015103", 0, "idle", "weapon", 1, 3);
  AddLayer("10015103", 0, "idle", "cloak", 1, 9);
  // Two cloak rows fit the right: the one for side 1 with order 2 is taken over the shared one
  // with order 9, so cloak precedes weapon at 3. The left has just the shared rows, 3 and then 9.
  EXPECT_THAT(LayersOn("right"), ElementsAre("cloak", "weapon"));
  EXPECT_THAT(LayersOn("left"), ElementsAre("weapon", "cloak"));
}

TEST_F(MotionHelperTest, LayersChangePlacesByFrameAndSide) {
  AddLayer("0", 0, "run", "weapon", 3, 2);
  AddLayer("0", 2, "run", "weapon", 3, 5);
  AddLayer("0", 0, "run", "weapon", 7, 4);
  AddLayer("0", 0, "run", "cloak", 1, 1);
  const MotionHelper::Layers rows = MotionHelper::GetLayers(hero, "run");
  // The last argument is added to each frame, so 3 and 7 become 13 and 17.
  EXPECT_THAT(MotionHelper::GetLayerOrders(rows, "weapon", "right", 10),
              ElementsAre(Pair(13, 2), Pair(17, 4)));
  // Frame 3 has a row for the left and uses its 5 as it stands; frame 7 has just the shared row,
  // whose 4 is negated for this side.
  EXPECT_THAT(MotionHelper::GetLayerOrders(rows, "weapon", "left", 0), ElementsAre(Pair(3, 5), Pair(7, -4)));
}

TEST_F(MotionHelperTest, NamesFoldersAndSheets) {
  EXPECT_EQ(MotionHelper::GetDir(hero, "left"), "10015103_1/enemy");
  EXPECT_EQ(MotionHelper::GetWeaponDir(hero, "right", "weapon_r"), "10010000_14_m_w10203/ally");
  // The weapon_r layer keeps w10203, while the cloak layer falls back to w10201.
  EXPECT_EQ(MotionHelper::GetWeaponDir(hero, "right", "cloak"), "10010000_14_m_w10201/ally");
  hero.jobRank = 2;
  EXPECT_EQ(MotionHelper::GetDir(hero, "right"), "10015103_4/ally");
  hero.cardId = 30010103;
  EXPECT_EQ(MotionHelper::GetDir(hero, "right"), "30010103/ally");
  EXPECT_EQ(MotionHelper::GetValidWeaponImageId("w10403", "weapon"), "w10401");
  EXPECT_EQ(MotionHelper::GetValidWeaponImageId("", "cloak"), "");
  // The part after the underscore is dropped, so backjump_out uses the backjump sheet; the layer's
  // name is appended after that.
  EXPECT_EQ(MotionHelper::GetMotionImageName("1/ally", "backjump_out", "weapon"), "1/ally/backjump_weapon");
  EXPECT_EQ(MotionHelper::GetMotionImageName("1/ally", "idle_action"), "1/ally/idle");
}

}  // namespace
}  // namespace Korvath::Battle
