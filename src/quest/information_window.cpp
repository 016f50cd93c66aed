/*
 * Shows the chosen quest stage beside the stage list and leads into it. InformationWindow::Setup
 * stores the stage in info, fills the texts and hands the same stage to the target and item
 * panels, so it has to run before a button is pressed. The two panel buttons go through Toggle and
 * Open, which keep at most one panel visible. The unit button leads to the deck view that suits
 * the quest type or, for a story without a battle, straight to the enter request.
 */
#include "quest/information_window.h"

#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "contexts/deck.h"
#include "net/commands/quests.h"
#include "platform/objects/object_builder.h"
#include "services/save_data_service.h"
#include "services/tutorial_service.h"
#include "stage/view_service.h"
#include "widgets/quest/quest_entry.h"

namespace Korvath {

namespace {

using Models::QuestStage;
using QuestType = QuestStage::QuestType;

constexpr float kOneTarget = 87;  // on the gauge
constexpr platform::Color kReached, kAhead{0.3f, 0.3f, 0.3f, 1};

const platform::Part<TargetWindow> targetWindow;
const platform::Part<GetItemModel> getItemModel;
const platform::Part<GetItemWindow> getItemWindow;
const platform::Part<InformationWindow> informationWindow;

}  // namespace

void TargetWindow::Setup(const QuestStage& stage) {
  const bool isAny = !stage.targets.empty();
  informationText->object.SetActive(!isAny);
  TargetDataObject->SetActive(isAny);
  int reached = 0;
  for (std::size_t row = 0; row < targets.size(); ++row) {
    targets[row]->object.SetActive(row < stage.targets.size());
    // The size check comes first, so setup is not called for a row without a target. Its result is
    // counted in reached, which the bars and prizes below depend on.
    if (row < stage.targets.size() && targets[row]->setup(stage.targets[row])) ++reached;
  }
  // These must not fall from plum to pine, since the first place above the bar's index wins. With
  // 2, 4 and 5, bars 0 and 1 get sprite 0, bars 2 and 3 sprite 1, bar 4 sprite 2, and bar 5 finds
  // none and is hidden.
  const int places[] = {stage.plumPosition, stage.bambooPosition, stage.pinePosition};
  for (int bar = 0; bar < std::ssize(bars); ++bar) {
    const auto rank = std::ranges::find_if(places, [=](int place) { return bar < place; }) - places;
    bars[bar]->object.SetActive(rank < std::ssize(places));
    if (rank < std::ssize(places)) bars[bar]->sprite = barSprites[rank];
    // Bars light up from the left by count, not by row: if only the third target is met, bar 0 is
    // lit.
    bars[bar]->color = bar < reached ? kReached : kAhead;
  }
  for (std::size_t rank = 0; rank < achievements.size(); ++rank) {
    // Only x moves: a place of 4 gives 4 * 87 = 348, while y stays as it was.
    rankObjects[rank]->SetPosition(
        {static_cast<float>(places[rank]) * kOneTarget, rankObjects[rank]->Position().y});
    achievements[rank]->object.SetActive(rank < stage.rankPrize.size());
    if (rank < stage.rankPrize.size())
      achievements[rank]->setup(stage.rankPrize[rank], reached >= places[rank]);
  }
}

void GetItemModel::Setup(const QuestStage::Drop& drop) {
  constexpr std::string_view kTreasures[] = {"", "blonze", "silver", "gold", "black"};
  using Constants = QuestStage::Constants;
  const bool isRecipe = drop.treasureType == Constants::TypeTreasureRecipe;
  treasureNameText->text = drop.itemName;
  compImage->SetActive(isRecipe && drop.rarity == 4 && drop.acquired == Constants::AcquiredItem);
  // The clamp keeps the index inside the five names: rarity 3 gives gold, and 6 is held at black.
  treasure->ChangeTexture(kTreasures[std::clamp(drop.rarity, 0, 4)]);
  // Recipes share two sprites, the rare one from rarity 3 up; other drops load an icon by their
  // id.
  itemImage->sprite = isRecipe ? (drop.rarity > 2 ? rareSprite : normalSprite)
                               : AssetBundleService::LoadAsset<Sprite>(
                                     ImageHelper::GetItemIconPath(JsonObject(drop.iconId).As<i64>()));
}

void GetItemWindow::Setup(const QuestStage& stage) {
  scrollPager->SetForcePageOne();
  // The rows of the previous stage have to go first, or the new ones would be added to them.
  scrollPager->AllChildDestroy();
  informationText->object.SetActive(stage.rareDrops.empty());
  for (const auto& drop : stage.rareDrops) {
    const Ref<GetItemModel> row = getItemPrefab.Create();
    scrollPager->SetChild(row->object);
    row->Setup(*drop);
  }
  scrollPager->SetButtonFallNoShow();
}

// --- The stage.

void InformationWindow::OnCreated() {
  targetWindow->object.SetActive(false);
  getItemWindow->object.SetActive(false);
  targetButton->OnPress(this, [this] { Toggle(targetWindow->object); });
  getItemButton->OnPress(this, [this] { Toggle(getItemWindow->object); });
  unitButton->OnPress(this, [this] { OnClickUnitButton(); });
}

void InformationWindow::Setup(Shared<QuestStage> stage) {
  info = std::move(stage);
  titleText->text = info->questName;
  detailText->text = info->description;
  properLevelText->text = info->targetLv < 1 ? "問わず" : std::to_string(info->targetLv);
  unitButton->text = IsReadOnly() ? "物語を読む" : "部隊選択";
  // A closed stage can still be looked at, but its button is locked and closedText tells how it
  // opens.
  unitButton->SetInteractable(info->opened);
  closedText->object.SetActive(!info->opened);
  closedText->text = info->questType == static_cast<int>(QuestType::Event) ? "祭事の報酬で開きます"
                                                                           : "ひとつ前に勝つと出撃できます";
  targetWindow->Setup(*info);
  getItemWindow->Setup(*info);
}

// A hero's own story needs that hero in the deck, even where nobody fights.
bool InformationWindow::IsReadOnly() const {
  return info->scenarioFlg && info->questType != static_cast<int>(QuestType::Card);
}

// One of the two at most is open, whichever stage is chosen.
void InformationWindow::Open(const Object* panel) {
  // Addresses are compared, so nullptr matches neither panel and closes both.
  targetWindow->object.SetActive(panel == &targetWindow->object);
  getItemWindow->object.SetActive(panel == &getItemWindow->object);
  targetButton->isChosen = targetWindow->object.IsActive();
  getItemButton->isChosen = getItemWindow->object.IsActive();
}

void InformationWindow::Toggle(const Object& panel) {
  Open(panel.IsActive() ? nullptr : &panel);
  TutorialService::Instance()->OnCheckPoint();
}

void InformationWindow::OnClickUnitButton() {
  onClickFormationSelectEvent(info);
  if (!IsReadOnly()) return OpenDeckSelect();
  // A second press while the request is still running is dropped, so the quest is not entered
  // twice.
  if (!entering.IsRunning()) entering = StartStep(RequestEnter());
}

void InformationWindow::OpenDeckSelect() {
  const auto open = [this](std::shared_ptr<DeckChoiceContext> choice) {
    choice->data = info;
    choice->onCloseEvent = {this, [] {}};  // the map lies below
    ViewService::Instance()->AddView(choice);
  };
  switch (static_cast<QuestType>(info->questType)) {
    case QuestType::Daily:
      return open(std::make_shared<DeckSelectWeekViewContext>());
    case QuestType::Event:
      return open(std::make_shared<DeckSelectFestivalViewContext>());
    case QuestType::Card:
      return open(std::make_shared<DeckSelectLoreViewContext>());
    default:
      return open(std::make_shared<DeckSelectViewContext>());
  }
}

// A story without a battle needs no deck: the one that was chosen last goes.
Step InformationWindow::RequestEnter() {
  const i64 quest = JsonObject(info->questId).As<i64>();
  const int deck = SaveDataService::Instance()->GetValue(SaveDataKeys::SelectKeyDeckSelectTab).As<int>();
  // The main quest's command is the starting value; Daily and Event replace it, and a type outside
  // these three leaves without a request.
  RpcCommand command = Commands::Quest::MainEnter(quest, deck, false, 0, 0, 0, false);
  switch (static_cast<QuestType>(info->questType)) {
    case QuestType::Main:
      break;
    case QuestType::Daily:
      command = Commands::Quest::DailyEnter(quest, deck, false, 0, false);
      break;
    case QuestType::Event:
      command = Commands::Quest::EventEnter(quest, deck, false, 0, false);
      break;
    default:
      co_return;
  }
  co_await EnterQuest(std::move(command), info, false, deck);
}

}  // namespace Korvath
