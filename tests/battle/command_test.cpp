#include "battle/command_builder.h"
#include "records/quest_shared.h"
#include "support/player_client.h"

namespace Korvath::Battle {

namespace {

// Two of each side on an empty field; the test brings the scripts.
class CommandTest : public PlayerClient {
 protected:
  CommandTest() {
    shared = New<Models::QuestShared>();
    shared->BackgroundName = "bg_shrine";
    shared->IsChecker = true;
    OpenBattle();
  }

  void Play(const std::string& turns) {
    constexpr const char* unit =
        R"({"card_id": %, "side": "%", "slot": %, "max_life": 100, "now_life": 100, "max_soul": 5, "now_soul": 5,
            "job_id": 101, "job_rank": 1, "job_type": 1, "gender": 1})";
    std::string units;
    for (const auto& [card, side, slot] :
         std::initializer_list<std::tuple<const char*, const char*, const char*>>{
             {"10125002", "right", "0"},
             {"10115001", "right", "1"},
             {"30111001", "left", "0"},
             {"30111001", "left", "2"}}) {
      std::string one = unit;
      for (const char* value : {card, side, slot}) one.replace(one.find('%'), 1, value);
      units += (units.empty() ? "" : ",") + one;
    }
    const JsonObject round = Json::Deserialize(R"({"units": [)" + units +
                                               R"(], "turns": {"command_type": "turns",
        "children": [)" + turns + "]}}");
    const StepHandle setUp = Engine().StartStep(Engine().PlayByScript(round.Dictionary()));
    WaitUntil([&] { return !setUp.IsRunning(); });
  }
  BattleUnit& Unit(int index) const { return Engine().unitManager.At(index); }

  // At 30 frames a second.
  int UpdatesUntil(const char* node, bool (Command::*holds)() const) {
    const CommandPtr command = CommandBuilder::Build(Json::Deserialize(node).Dictionary());
    for (int updates = 0; updates < 200; ++updates) {
      if (((*command).*holds)()) return updates;
      command->Update();
      NextFrame();
    }
    return -1;
  }
};

TEST_F(CommandTest, LastAsLongAsTheyShould) {
  Play("");
  const struct {
    const char* node;
    int triggered, finished;
  } cases[] = {
      {R"({"command_type": "wait"})", 0, 0},
      {R"({"command_type": "wait", "break_type": "manual", "frame": 20})", 21, 21},
      {R"({"command_type": "newer_than_this", "frame": 20})", 21, 21},
      {R"({"command_type": "newer_than_this"})", 0, 0},
      {R"({"command_type": "Shake", "value": 30, "break_type": "manual", "frame": 15})", 16, 16},
      {R"({"command_type": "SHAKE", "value": 30})", 0, 0},
      {R"({"command_type": "sound", "sound_name": ""})", 1, 1},
      {R"({"command_type": "animation", "chara": 0, "animation_name": "damage"})", 14, 14},
      {R"({"command_type": "backward", "chara": 0, "break_type": "manual"})", 0, 35},
      {R"({"command_type": "commands", "children": []})", 1, 1},
      {R"({"command_type": "commands", "break_type": "manual", "frame": 2, "children": [
          {"command_type": "wait", "break_type": "manual", "frame": 9}]})",
       3, 9},
      {R"({"command_type": "chain", "children": [{"command_type": "backward", "chara": 0, "break_type": "manual"},
          {"command_type": "wait", "break_type": "manual", "frame": 4}]})",
       4, 34},
      {R"({"command_type": "damage", "chara": 2, "value": 0})", 1, 1},
      {R"({"command_type": "recovery", "chara": 0, "value": 5})", 1, 1},
  };
  for (const auto& one : cases) {
    EXPECT_EQ(UpdatesUntil(one.node, &Command::IsTriggered), one.triggered) << one.node;
    EXPECT_EQ(UpdatesUntil(one.node, &Command::IsFinished), one.finished) << one.node;
  }
  for (const char* malformed :
       {R"({})", R"({"command_type": "commands"})", R"({"command_type": "alpha", "chara": 0})",
        R"({"command_type": "turn", "chara": 9})",
        R"({"command_type": "turn", "chara": 0, "targets": [4]})"}) {
    EXPECT_THROW(CommandBuilder::Build(Json::Deserialize(malformed).Dictionary()), std::exception)
        << malformed;
  }
}

TEST_F(CommandTest, BlowsChangeWhoIsHit) {
  Play(
      R"({"command_type": "turn", "chara": 0, "index": 0, "targets": [2], "command": {"command_type": "commands", "children": [
      {"command_type": "damage", "chara": 2, "value": 30, "critical": false, "soul": 2, "effect_name": "slash",
       "states": ["poison"], "drop": 3},
      {"command_type": "damage", "chara": 3, "value": 100, "critical": true, "effect_name": "slash", "death": true},
      {"command_type": "damage", "chara": 1, "value": 100, "critical": true, "effect_name": "slash", "stun": true}]}})");
  Wait(0.1);
  EXPECT_EQ(Unit(2).model->nowLife, 70);
  EXPECT_EQ(Unit(2).model->nowSoul, 3);
  EXPECT_EQ(Unit(2).model->badStates[0], "poison");
  EXPECT_EQ(shared->Boxes[3], 1);
  EXPECT_EQ(Unit(2).board->currentMotion, "damage");
  Wait(4);
  EXPECT_EQ(Unit(2).board->currentMotion, "idle");
  EXPECT_EQ(Unit(3).board->Alpha(), 0);
  EXPECT_EQ(Unit(1).board->currentMotion, "death");
  EXPECT_EQ(Unit(1).board->Alpha(), 1);
}

// One strikes for ten frames and then goes home for as long again.
std::string Turn(int chara, int index, const char* targets) {
  const std::string who = std::to_string(chara);
  return R"({"command_type": "turn", "add_vitality": 20, "chara": )" + who + R"(, "index": )" +
         std::to_string(index) + R"(, "targets": )" + targets +
         R"(, "command": {"command_type": "chain", "children": [
            {"command_type": "animation", "animation_name": "attack", "break_type": "manual", "frame": 10, "chara": )" +
         who +
         R"(}, {"command_type": "animation", "animation_name": "run", "break_type": "none", "chara": )" +
         who + "}]}}";
}

TEST_F(CommandTest, TurnsOverlapWhereTheyCan) {
  // The second one may begin while the first goes home; the third, of the same fighter, may not.
  Play(Turn(0, 0, "[2]") + "," + Turn(1, 1, "[3]") + "," + Turn(1, 2, "[3]"));
  const auto framesUntil = [&](int turn) {
    int frames = 0;
    for (; frames < 200 && Engine().commandManager.CurrentTurnIndex() <= turn; ++frames) NextFrame();
    return frames;
  };
  EXPECT_LE(framesUntil(0), 2);
  EXPECT_NEAR(framesUntil(1), 9, 2);
  EXPECT_EQ(Unit(0).board->currentMotion, "run");
  EXPECT_GT(framesUntil(2), 20);
  EXPECT_EQ(Engine().Vitality(), 40);  // of those that are over
}

TEST_F(CommandTest, TakesHalfAsLongAtDoubleSpeed) {
  const auto frames = [&](float speed) {
    Clock::SetTimeScale(speed);
    Wait(1);  // the smoothed time of a frame follows slowly
    Play(Turn(0, 0, "[2]") + "," + Turn(0, 1, "[2]"));
    int count = 0;
    for (; count < 300 && !Engine().commandManager.IsFinalTurn(); ++count) NextFrame();
    return count;
  };
  const int usual = frames(1);
  EXPECT_NEAR(frames(2), usual / 2, 2);
  Clock::SetTimeScale(1);
}

TEST_F(CommandTest, ThePlayerStopsItBetweenTwoTurns) {
  Play(Turn(0, 0, "[2]") + "," + Turn(1, 1, "[3]"));
  int pauses = 0;
  NextFrame();
  CommandManager& round = Engine().commandManager;
  round.Resume();  // without a pause it changes nothing
  for (int i = 0; i < 2; ++i) round.Pause({&listener, [&] { ++pauses; }});
  Wait(3);
  EXPECT_EQ(pauses, 1);
  EXPECT_EQ(round.CurrentTurnIndex(), 1);
  round.Resume();
  NextFrame();
  EXPECT_EQ(pauses, 2);
  round.Resume();
  Wait(0.2);
  EXPECT_EQ(round.CurrentTurnIndex(), 2);
  // Behind the last turn it stops at once, and the count stays.
  WaitUntil([&] { return round.IsFinalTurn(); });
  round.Pause({&listener, [&] { ++pauses; }});
  Wait(0.1);
  EXPECT_EQ(pauses, 3);
  EXPECT_EQ(round.CurrentTurnIndex(), 2);
  // Whoever asked and was not heard yet is heard in the next round.
  round.Pause({&listener, [&] { ++pauses; }});
  Play(Turn(0, 0, "[2]"));
  Wait(0.2);
  EXPECT_EQ(pauses, 4);
}

}  // namespace

}  // namespace Korvath::Battle
