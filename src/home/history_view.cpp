#include "contexts/home.h"
#include "net/commands/home.h"
#include "platform/objects/scenes.h"
#include "platform/text.h"
#include "platform/ui/button.h"
#include "platform/ui/text.h"
#include "records/history_data.h"
#include "services/rpc_service.h"
#include "services/sound_service.h"
#include "services/user_service.h"
#include "widgets/figures/ui_character.h"

namespace Korvath {

// All that the player has done so far.
class HistoryView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    Setup(Models::HistoryData(co_await Ask(Commands::History::GetAll())));
  }

 private:
  void Setup(const Models::HistoryData& history);
  void ShowHero();
  static std::string ShortName(const std::string& name);

  Ref<UICharacterUp> uiCharacter = scene["uiCharacter"];
  Ref<ui::Text> mainCharaNameText = scene["mainCharaNameText"];
  Ref<ui::Text> playerNameText = scene["playerNameText"];
  Ref<ui::Text> playerLvText = scene["playerLvText"];
  Ref<ui::Text> playerStartText = scene["playerStartText"];
  Ref<ui::Text> playerPlayText = scene["playerPlayText"];
  Ref<ui::Text> progressionText = scene["progressionText"];
  Ref<ui::Text> questCompCountText = scene["questCompCountText"];
  Ref<ui::Text> questCountText = scene["questCountText"];
  Ref<ui::Text> expeditionCompCountText = scene["expeditionCompCountText"];
  Ref<ui::Text> specialRecipeCountText = scene["specialRecipeCountText"];
  Ref<ui::Text> clearUmeText = scene["clearUmeText"];
  Ref<ui::Text> clearTakeText = scene["clearTakeText"];
  Ref<ui::Text> clearMatsuText = scene["clearMatsuText"];
  Ref<ui::Text> battletowerPositionText = scene["battletowerPositionText"];
  Ref<ui::Text> battletowerTotalPositionText = scene["battletowerTotalPositionText"];
  Ref<ui::Text> bestQuestCharaName = scene["bestQuestCharaName"];
  Ref<ui::Text> bestGeneralCharaName = scene["bestGeneralCharaName"];
  Ref<ui::Text> bestKnockCharaName = scene["bestKnockCharaName"];
  Ref<ui::Text> openCharaText = scene["openCharaText"];
  Ref<ui::Text> openPairText = scene["openPairText"];
  Ref<ui::Text> allCharaText = scene["allCharaText"];
  std::array<Ref<ui::Text>, 8> familyTexts = scene["familyTexts"];  // in the order of the jobs
  Ref<ui::Button> closeButton = scene["closeButton"];
};

std::string HistoryView::ShortName(const std::string& name) {
  constexpr std::size_t kLongest = 13;
  if (platform::CountUtf16(name) <= kLongest) return name;
  std::string shown;
  for (const std::string_view character : platform::SplitCharacters(name)) {
    if (platform::CountUtf16(shown) + platform::CountUtf16(character) > kLongest) break;
    shown += character;
  }
  return shown + "...";
}

void HistoryView::ShowHero() {
  constexpr i64 kVoice = 10040001;
  const Models::UserStatus& status = *UserService::Instance()->status;
  uiCharacter->ShowCard(status.mainCardId, status.mainCardRarity);
  playerNameText->text = ShortName(status.nickName);
  SoundService::Instance()->LoadAndPlay_Voice(status.mainCardId, kVoice);
}

void HistoryView::Setup(const Models::HistoryData& history) {
  const auto count = [](std::string_view unit, i64 number) {
    return platform::Format("{0:#,0}{1}", number, unit);
  };
  const auto collected = [](const Models::HistoryData::CollectionData& family) {
    return platform::Format("{0}/{1}", family.collectCount, family.totalCount);
  };
  ShowHero();
  mainCharaNameText->text = history.mainCardName;
  playerLvText->text = platform::ToText(i64{history.level});
  playerStartText->text = history.createAt;
  playerPlayText->text = count("日", history.dataDiff);
  const auto& progress = history.questProgress;
  progressionText->text =
      platform::Format("{0}部{1}章{2}話", progress.partId, progress.chapterId, progress.stageId);
  questCompCountText->text = count("回", history.questCount);
  questCountText->text = count("体", history.monsterAllKillCount);
  expeditionCompCountText->text = count("回", history.expeditionFinishCount);
  specialRecipeCountText->text = count("種", history.recipeCount);
  clearUmeText->text = count("達成", history.questTargetCount.rank3Count);
  clearTakeText->text = count("達成", history.questTargetCount.rank2Count);
  clearMatsuText->text = count("達成", history.questTargetCount.rank1Count);
  battletowerPositionText->text = count("階層", history.battleTowerHighNumber);
  battletowerTotalPositionText->text = count("階層", history.battleTowerTotalNumber);
  bestQuestCharaName->text = history.cardQuestCount.cardName;
  bestGeneralCharaName->text = history.cardLeaderQuestCount.cardName;
  bestKnockCharaName->text = history.cardMonsterKillCount.cardName;
  openCharaText->text = count("開放", history.cardQuestOpenedCount);
  openPairText->text = count("開放", history.couplingQuestOpenedCount);
  const auto& families = history.collectCardCounts;
  allCharaText->text = collected(families.allChara);
  const Models::HistoryData::CollectionData* const inOrder[] = {
      &families.swordsman, &families.demon,  &families.samurai, &families.heaven,
      &families.musician,  &families.shaman, &families.star,    &families.shinobi};
  for (int at = 0; at < std::ssize(familyTexts); ++at) familyTexts[at]->text = collected(*inOrder[at]);
}

namespace {

const platform::Screen<HistoryView> screen("HistoryView");

}  // namespace

}  // namespace Korvath
