/*
 * Checks how rows of stages become stages, chapters and parts, and how rank, novelty, opening and
 * rest time pass between these levels. Row and Rows build the JSON text, which SetQuestData,
 * SetFestivalData or SetWeekData then groups by part and chapter. The getters look the result up
 * by ids given as text. The order of calls matters in the festival test, where each UpdateTime
 * counts from the last data or reset.
 */
#include "records/quest_map.h"

#include <gtest/gtest.h>

#include "platform/text.h"
#include "support/quiet.h"

namespace Korvath::Models {
namespace {

JsonObject Read(const std::string& text) {
  return Json::Deserialize(text);
}

// A row of a list of stages: one of "new" ones, stories ("story"), and battles by their rank.
std::string Row(i64 part, i64 chapter, i64 stage, const std::string& kind, const std::string& more = {}) {
  // This is the state of a story, and of any kind not matched below.
  std::string state = R"("new": 0, "scenario_flg": 1)";
  if (kind == "new") state = R"("new": 1)";
  if (kind == "0" || kind == "1" || kind == "2") {
    // The prizes come with rank ids 3, 2, 1, and a point of 1 marks those reached, 9 the others.
    // For kind "1" the points are 1, 1, 9, which the tests expect to be read as rank 1.
    state = R"("new": 0, "target": [{"target_clear": "1"}], "rank_prize": [)";
    for (int rank = 0; rank <= 2; ++rank) {
      state += (rank ? R"(, {"rank_id": )" : R"({"rank_id": )") + std::to_string(3 - rank) +
               R"(, "point": )" + (rank <= std::stoi(kind) ? "1}" : "9}");
    }
    state += "]";
  }
  // The part id is text while chapter and stage are numbers, so both forms get read. The text in
  // more goes in as it stands and has to begin with a comma.
  return platform::Format(R"({{"part_id": "{0}", "chapter_id": {1}, "stage_id": {2}, {3}{4}}})", part,
                          chapter, stage, state, more);
}

JsonCollection Rows(const std::vector<std::string>& rows) {
  std::string text;
  // The opening bracket comes with the first row, so at least one is needed. Rows are joined as
  // raw text, which lets a test slip in something that is no stage, such as "5".
  for (const std::string& row : rows) text += (text.empty() ? "[" : ",") + row;
  return Read(text + "]").Collection();
}

class QuestMapTest : public testing::Test {
  const Quiet quiet;
};

TEST_F(QuestMapTest, StagesCountTheirTargetsAndOrderTheirPrizes) {
  // Of the four targets, "1" and 3 count as cleared, while "0" and "x" do not, hence 2.
  const QuestStage stage(
      Read(R"({"target": [{"target_clear": "0"}, {"target_clear": "1"}, {"target_clear": 3},
      {"target_clear": "x"}], "rank_prize": [{"rank_id": 1}, {"rank_id": 3, "point": 1}, {"rank_id": 2},
      {"rank_id": 3, "point": 2}], "battle_flg": 2, "rare_drops": [
      {"item_id": "5", "item_name": "a", "item_icon_id": "50", "recipe_id": "6", "acquired": 1},
      {"recipe_id": "6", "recipe_name": "b", "recipe_icon_id": "60", "acquired": 1}, {}]})")
          .Dictionary());
  EXPECT_EQ(stage.clearCount, 2);
  EXPECT_EQ(stage.rank, -1);
  // A battle_flg of 2 is not taken as true.
  EXPECT_FALSE(stage.battleFlg);
  EXPECT_FALSE(stage.scenarioFlg);
  std::vector<std::pair<i32, i32>> prizes;
  for (const auto& prize : stage.rankPrize) prizes.emplace_back(prize->rankId, prize->point);
  // Prizes run from the highest rank id to the lowest, and the two with rank id 3 keep the order
  // of the answer, so the sort must be stable. A missing point reads as 0.
  EXPECT_EQ(prizes, (std::vector<std::pair<i32, i32>>{{3, 1}, {3, 2}, {2, 0}, {1, 0}}));
  std::string drops;
  for (const auto& drop : stage.rareDrops) {
    drops += platform::Format("{0} {1} {2} {3} {4}|", drop->treasureType, drop->itemId, drop->itemName,
                              drop->iconId, drop->acquired);
  }
  // With an item id the item's keys win and the kind is 0, and acquired stays 0 although the row
  // says 1. Without one the recipe's keys are used, the kind is 1 and acquired counts. The empty
  // drop has no id or name, and icon 0.
  EXPECT_EQ(drops, "0 5 a 50 0|1 6 b 60 1|0   0 0|");

  const QuestStage empty;
  EXPECT_EQ(empty.rank, -1);
  EXPECT_FALSE(empty.isNew || empty.battleFlg || empty.targets || empty.rareDrops);
  EXPECT_TRUE(empty.specialEffects);
}

TEST_F(QuestMapTest, AHerosStageFindsItsRankAtOnce) {
  const auto stage = [](const std::string& kind) {
    return LoreStage(Read(Row(7, 1, 1, kind, R"(, "battle_flg": 1, "special_effects": [{}], "need_deck_lv": 9,
        "card_id": "10325001")"))
                         .Dictionary());
  };
  EXPECT_EQ(stage("new").rank, -1);
  EXPECT_EQ(stage("story").rank, 2);
  EXPECT_EQ(stage("1").rank, 1);
  EXPECT_EQ(stage("1").clearCount, 1);
  EXPECT_EQ(stage("1").loreCardId, "10325001");
  EXPECT_FALSE(stage("1").battleFlg) << "whatever the row says";
  // The row holds part 7, deck level 9 and one special effect, so a sum of 0 shows that none of
  // them was read.
  EXPECT_EQ(stage("1").partId + stage("1").needDeckLv + stage("1").specialEffects.size(), 0);
}

TEST_F(QuestMapTest, PartsAndChaptersSumUpTheirStages) {
  // As all rows belong to one chapter, part and chapter must agree on rank and novelty; only their
  // opening is expected separately.
  struct Case {
    const char* what;
    std::vector<std::string> rows;  // all of one chapter
    bool isNew;
    i32 rank;
    bool partOpen = true, chapterOpen = true;
  };
  const std::string chapterClosed = R"(, "chapter_opened": 0)", partClosed = R"(, "part_opened": 0)";
  // The lowest rank decides, wherever it stands: 2 and 1 give 1 in both orders. A new stage brings
  // the rank to 0, but only one in last place makes the whole new. A closed chapter lowers two
  // stages at their best from 2 to 1 and closes the part as well, while a closed part leaves its
  // chapter open.
  const Case cases[] = {
      {"all at their best", {Row(1, 1, 1, "2"), Row(1, 1, 2, "story")}, false, 2},
      {"one a rank below", {Row(1, 1, 1, "1"), Row(1, 1, 2, "2")}, false, 1},
      {"one a rank below, after the best", {Row(1, 1, 1, "2"), Row(1, 1, 2, "1")}, false, 1},
      {"the last is new", {Row(1, 1, 1, "2"), Row(1, 1, 2, "new")}, true, 0},
      {"a new one before a cleared one", {Row(1, 1, 1, "new"), Row(1, 1, 2, "2")}, false, 0},
      {"closed", {Row(1, 1, 1, "2", chapterClosed), Row(1, 1, 2, "2")}, false, 1, false, false},
      {"only its part closed", {Row(1, 1, 1, "1", partClosed)}, false, 1, false, true},
  };
  for (const Case& c : cases) {
    QuestInfo info;
    info.SetQuestData(Rows(c.rows));
    const auto part = info.getPart("1");
    const auto chapter = info.getChapter("1", "1");
    EXPECT_EQ(part->isNew, c.isNew) << c.what;
    EXPECT_EQ(chapter->isNew, c.isNew) << c.what;
    EXPECT_EQ(part->rank, c.rank) << c.what;
    EXPECT_EQ(chapter->rank, c.rank) << c.what;
    EXPECT_EQ(part->isOpen, c.partOpen) << c.what;
    EXPECT_EQ(chapter->isOpen, c.chapterOpen) << c.what;
  }
}

TEST_F(QuestMapTest, AListOfStagesBecomesPartsAndChapters) {
  QuestInfo info;
  EXPECT_FALSE(info.getPart("1") || info.getChapters("1") || info.getStages("1", "1"));
  // The three odd rows in the middle leave no part or chapter of their own. Once part 2 has begun,
  // the stages numbered 9 come too late for part 1, so rows must arrive grouped by part.
  info.SetQuestData(
      Rows({Row(1, 1, 1, "2"), Row(1, 1, 2, "2"), "5", "{}", R"({"part_id": 1})", Row(1, 2, 3, "1"),
            Row(2, 1, 4, "new"), Row(1, 1, 9, "2"), Row(1, 1, 9, "2"), Row(1, 1, 9, "2")}));
  ASSERT_EQ(info.parts.size(), 2u);
  ASSERT_EQ(info.getChapters("1").size(), 2u);
  EXPECT_EQ(info.getChapters("2").size(), 1u);
  ASSERT_EQ(info.getStages("1", "1").size(), 2u) << "rows that return to an earlier part are dropped";
  EXPECT_EQ(info.getStages("1", "1")[1]->stageId, 2);
  EXPECT_EQ(info.getChapter("1", "1")->rank, 2);
  // Chapter 1 has rank 2, but the one stage of chapter 2 has rank 1 and pulls the part down.
  EXPECT_EQ(info.getPart("1")->rank, 1);
  EXPECT_FALSE(info.getStages("1", "") || info.getStages("", "1") || info.getStages("1", "7"));
  // Null leaves the parts already read in place.
  info.SetQuestData(nullptr);
  EXPECT_EQ(info.parts.size(), 2u);
}

TEST_F(QuestMapTest, FestivalsCountDownAndCanBeOpened) {
  const auto timed = [](i64 part, i64 seconds) {
    return platform::Format(R"({{"part_id": "{0}", "quest_rest_time": {1}}})", part, seconds);
  };
  FestivalInfo info;
  EXPECT_FALSE(info.UpdateTime(1));
  info.SetFestivalData(Rows({timed(1, 30), timed(2, 90), timed(3, 0)}));
  // The count is the longest rest time of 30, 90 and 0.
  EXPECT_EQ(info.restCount, 90);
  ASSERT_TRUE(info.getChapter("1", "0")) << "stages without a chapter stand in chapter 0";
  EXPECT_TRUE(info.getStages("1", "0")[0]->isRestTime && info.getChapter("1", "0")->isRestTime);
  EXPECT_FALSE(info.UpdateTime(29));
  // The argument is the time passed since the data was set, not a step. Part 1 runs out at 30 and
  // is reported by that call alone; at 31 part 2 shows 90 - 31 = 59.
  EXPECT_TRUE(info.UpdateTime(30));
  EXPECT_FALSE(info.UpdateTime(31)) << "it is told once";
  EXPECT_EQ(info.getPart("2")->questRestTimeView, 59);
  // A reset makes the time left the new starting point, so one second later the view shows 58 and
  // not 89.
  info.ResetTime();
  EXPECT_EQ(info.restCount, 59);
  EXPECT_FALSE(info.UpdateTime(1));
  EXPECT_EQ(info.getPart("2")->questRestTimeView, 58);

  const auto part = info.getPart("3");
  // The part is updated in place and returned, so pointers already held see the new time. Its
  // chapter and stage are marked along with it.
  EXPECT_EQ(info.UpdateLockData("3", Read(R"({"quest_rest_time": 600})").Dictionary()), part);
  EXPECT_EQ(part->questRestTimeView, 600);
  const auto stage = info.getStages("3", "0")[0];
  EXPECT_TRUE(part->isRestTime && info.getChapter("3", "0")->isRestTime && stage->isRestTime);
  EXPECT_EQ(part->openLimitCount + info.getChapter("3", "0")->openLimitCount + stage->openLimitCount, 3);
  // Null data and an unknown part both give nothing back.
  EXPECT_FALSE(info.UpdateLockData("3", nullptr) || info.UpdateLockData("8", JsonDictionary::Of({})));
}

TEST_F(QuestMapTest, AWeekShowsItsBadgeWhileNoPartIsClosed) {
  WeekInfo info;
  info.SetWeekData(Rows({Row(1, 1, 1, "2"), Row(1, 2, 2, "2"), Row(2, 1, 3, "new")}));
  EXPECT_TRUE(info.isBadge);
  // A week's stages are asked for by part alone, so those of chapters 1 and 2 come together.
  EXPECT_EQ(info.getStages("1").size(), 2u);
  EXPECT_EQ(info.getPart("1")->rank, 2);
  // A second call replaces the first. One disabled part is enough to take the badge away, though
  // part 2 itself stays enabled.
  info.SetWeekData(Rows({Row(1, 1, 1, "2", R"(, "is_disable": 1)"), Row(2, 1, 3, "new")}));
  EXPECT_FALSE(info.isBadge);
  EXPECT_TRUE(info.getPart("1")->isDisable);
  EXPECT_FALSE(info.getPart("2")->isDisable);
}

}  // namespace
}  // namespace Korvath::Models
