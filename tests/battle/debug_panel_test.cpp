#include "battle/debug_panel.h"

#include "core/config_service.h"
#include "support/player_client.h"

namespace Korvath::Battle {
namespace {

class DebugPanelTest : public PlayerClient {
 protected:
  void OpenChecker(bool isDevelopment) {
    ConfigService::Instance().General.IsDevelopment = isDevelopment;
    shared = New<Models::QuestShared>();
    shared->BackgroundName = "bg_shrine";
    shared->IsChecker = true;
    OpenBattle();
  }
  ~DebugPanelTest() override { ConfigService::Instance().General.IsDevelopment = false; }
};

TEST_F(DebugPanelTest, IsThereInDevelopmentBuildsOnly) {
  OpenChecker(false);
  EXPECT_FALSE(DebugPanel::Valid());
  DebugPanel::Log("nobody reads this");
  OpenChecker(true);
  EXPECT_TRUE(DebugPanel::Valid());
  EXPECT_FALSE(IsShown("debugTextUI")) << "whoever looks at an effect sees the field alone";
}

TEST_F(DebugPanelTest, TellsWhatHappensAndForgetsTheOldest) {
  OpenChecker(true);
  BattleUnit hero(
      Json::Deserialize(R"({"card_id": 10125002, "card_name": "ハヤテ", "side": "right", "slot": 1,
      "max_life": 900, "now_life": 650, "max_soul": 5, "now_soul": 4, "job_id": 101, "job_rank": 1, "job_type": 1,
      "gender": 1})")
          .Dictionary());
  DebugPanel::LogDamage(hero, 250, true, List<std::string>::Of({"毒", "眠り"}));
  EXPECT_EQ(Text("debugTextUI"),
            "<color=red>right:1 ハヤテ に 250 の 会心ダメージ。 HP:650/900 SP:4/5 効果: 毒 眠り</color>\n");
  DebugPanel::Log(std::string(600, 'a'));
  EXPECT_EQ(Text("debugTextUI"), std::string(511, 'a') + "\n");
  std::string wide;
  for (int i = 0; i < 300; ++i) wide += "𠮷";  // each counts two
  DebugPanel::Log(wide);
  EXPECT_EQ(Text("debugTextUI").size(), 255u * 4 + 1);
}

}  // namespace
}  // namespace Korvath::Battle
