/*
 * Checks the rules that turn ids and settings into paths: joining pieces, cutting extensions,
 * padding numbers and choosing portraits. Results are compared as text and no picture is loaded.
 * The asset address and the platform come from one shared ConfigService, so the tests that depend
 * on them set them first.
 */
#include <gmock/gmock.h>

#include "assets/image_helper.h"
#include "core/config_service.h"
#include "core/path_helper.h"

namespace Korvath {
namespace {

TEST(PathHelperTest, JoinsPieces) {
  EXPECT_EQ(PathHelper::Combine(), "");
  // A single piece keeps its slashes. Between pieces the slashes shrink to one, and an empty piece
  // adds none.
  EXPECT_EQ(PathHelper::Combine("/a/"), "/a/");
  EXPECT_EQ(PathHelper::Combine("a/", "/b/", ""), "a/b");
  EXPECT_EQ(PathHelper::Combine("https://game.example/", std::string("android"), "/raw"),
            "https://game.example/android/raw");
  ConfigService::Instance().General.AssetUri = "https://game.example/bundle/";
  EXPECT_EQ(PathHelper::GetAssetPath(), "https://game.example/bundle/android");
}

TEST(PathHelperTest, CutsTheExtensionOffTheLastPart) {
  // The cut is made at the last dot after the last slash: c.d.png loses just .png, and a.b/c stays
  // whole because its dot belongs to the folder.
  for (const auto& [path, without] : std::map<std::string, std::string>{
           {"1234/1234.png", "1234/1234"}, {"a.b/c.d.png", "a.b/c.d"}, {"a.b/c", "a.b/c"}, {"", ""}}) {
    EXPECT_EQ(PathHelper::GetPathWithoutExtension(path), without);
  }
}

TEST(ImageHelperTest, WritesNumbersAsTheFilesHaveThem) {
  EXPECT_EQ(ImageHelper::GetItemIconPath(5), "Icons/ItemImages/Raw/5.png");
  // A 1 is written before the number padded to three digits; 1000 is not added. So 5 gives 1005,
  // but 1234 gives 11234.
  EXPECT_EQ(ImageHelper::GetPartButtonIconPath(5), "QuestTitles/PartImages/Raw/1005.png");
  EXPECT_EQ(ImageHelper::GetPartButtonIconPath(1234), "QuestTitles/PartImages/Raw/11234.png");
  EXPECT_EQ(ImageHelper::GetLoadingTips(7), "LoadingTips/Images/Raw/tips_07.png");
  EXPECT_EQ(ImageHelper::GetLoadingTips(10), "LoadingTips/Images/Raw/tips_10.png");
  EXPECT_EQ(ImageHelper::GetAttributeIconPath(3), "Common/Images/icon/Raw/attribute/icon_attribute03.png");
  EXPECT_EQ(ImageHelper::GetRoundTextImage(2), "BattleImages/Images/Raw/font/sortie_text02.png");
  EXPECT_EQ(ImageHelper::GetDamageNumber(4, "red"), "BattleImages/Images/Raw/font/hit_text_red04.png");
  EXPECT_EQ(ImageHelper::GetFurnitureAnimetionPath(8), "Furniture/Animations/8/8.prefab");
  EXPECT_EQ(ImageHelper::GetEventButtonPath("16070101", 2, 3, "on"), "EventButton/16070101/Raw/2_3_on.png");
  EXPECT_EQ(ImageHelper::GetActiveSkillNameImage(9, true), "SkillNames/Enemy/Raw/9.png");
}

TEST(ImageHelperTest, ChoosesAHerosPortraitByRarity) {
  struct Case {
    std::int64_t cardId, rarity;
    std::int32_t colorType;
    const char* path;
  };
  // Rarities 1 and 2 give _1 and 4 gives _2; at 5 the colours 0, 1 and 2 give _3, _4 and _0. A
  // villain's leading 4 becomes 1. With rarity 0 its id decides, so 40125341 with colour 1 gets _4
  // as rarity 5 would, while a rarity passed in wins: 40124345 with 1 gets _1.
  for (const Case& card : std::initializer_list<Case>{
           {10112345, 1, 0, "Characters/chara_r_s/Raw/10112345_1.png"},
           {10112345, 2, 1, "Characters/chara_r_s/Raw/10112345_1.png"},
           {10112345, 4, 0, "Characters/chara_r_s/Raw/10112345_2.png"},
           {10112345, 5, 0, "Characters/chara_r_s/Raw/10112345_3.png"},
           {10112345, 5, 1, "Characters/chara_r_s/Raw/10112345_4.png"},
           {10112345, 5, 2, "Characters/chara_r_s/Raw/10112345_0.png"},
           {10112345, 0, 0, "Characters/chara_r_s/Raw/10112345_0.png"},
           {40124345, 0, 0, "Characters/chara_r_s/Raw/10124345_2.png"},  // a villain of rarity 4
           {40125341, 0, 1, "Characters/chara_r_s/Raw/10115341_4.png"},
           {40124345, 1, 0, "Characters/chara_r_s/Raw/10124345_1.png"},
       }) {
    EXPECT_EQ(ImageHelper::GetCardIconSPath(card.cardId, card.rarity, card.colorType), card.path);
  }
  EXPECT_EQ(ImageHelper::GetCardIconLPath(10112345, 1, 0), "Characters/chara_r_l/Raw/10112345_1.png");
}

TEST(ImageHelperTest, FindsPicturesUnderTheFirstGeneration) {
  // Both the leading 4 and the fourth digit 2 of 40125341 become 1, which gives 10115341. The
  // special picture below keeps the id unchanged.
  EXPECT_EQ(ImageHelper::GetCharacterUpPath(40125341), "CharactersUp/10115341/Raw/chara_up.png");
  EXPECT_EQ(ImageHelper::GetCharacterSpecial(40125341), "CharactersSpecial/40125341/Raw/chara_special.png");
  EXPECT_EQ(ImageHelper::GetCharacterFullPath(40125341, FacePattern::Special6),
            "CharactersFull/10115341/Raw/special6.png");
  EXPECT_EQ(ImageHelper::GetCollectionCardImage(10112345, FacePattern::Base),
            "CharactersCollection/10112345/Raw/base.png");
  // A value that is none of the named patterns is written as its number.
  EXPECT_EQ(ImageHelper::GetCollectionCardImage(10112345, FacePattern(-1)),
            "CharactersCollection/10112345/Raw/-1.png");
}

TEST(ImageHelperTest, TheSmartphoneBuildHasTutorialPicturesOfItsOwn) {
  Configs::General& general = ConfigService::Instance().General;
  general.OSPlatform = Configs::General::kBrowser;
  EXPECT_EQ(ImageHelper::GetTutorialImagePath(3, "top"), "TutorialImages/3/top.png");
  general.OSPlatform = Configs::General::kAndroid;
  EXPECT_EQ(ImageHelper::GetTutorialImagePath(3, "top"), "TutorialImages_SP/3/top.png");
}

}  // namespace
}  // namespace Korvath
