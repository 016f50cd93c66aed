#include "sandbox/world.h"

#include <gtest/gtest.h>

namespace sandbox {
namespace {

constexpr const char* kFiles[] = {"heroes", "spirits", "equipment", "runes",  "items",
                                  "seeds",  "gifts",   "furniture", "places", "strategies",
                                  "shop",   "welcome", "palaces",   "player", "new_player"};

// Its records are handles: who changes one in an answer changes it for everybody. All tests that have run in
// this process are looked at.
class WorldStaysAsItIs : public testing::Environment {
 public:
  void SetUp() override {
    for (const char* file : kFiles) before.push_back(Text(file));
  }
  void TearDown() override {
    for (std::size_t i = 0; i < before.size(); ++i)
      EXPECT_TRUE(before[i] == Text(kFiles[i]))
          << "a test has changed records of world/" << kFiles[i] << ".json";
  }

 private:
  static std::string Text(const char* file) { return Json::Serialize(World::Instance().File(file)); }
  std::vector<std::string> before;
};

const testing::Environment* const environment = testing::AddGlobalTestEnvironment(new WorldStaysAsItIs);

}  // namespace
}  // namespace sandbox
