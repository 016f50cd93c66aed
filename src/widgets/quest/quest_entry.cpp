#include "widgets/quest/quest_entry.h"

#include "contexts/quest.h"
#include "contexts/results.h"
#include "contexts/story.h"
#include "services/rpc_service.h"
#include "services/save_data_service.h"
#include "services/sound_service.h"
#include "stage/popups.h"
#include "stage/view_service.h"

namespace Korvath {

namespace {

// What was remembered may be what was refused.
void Forget(int questType) {
  using Type = Models::QuestStage::QuestType;
  const std::string road = questType == static_cast<int>(Type::Event)   ? "Festival"
                           : questType == static_cast<int>(Type::Daily) ? "Week"
                                                                        : "Quest";
  SaveDataService& settings = *SaveDataService::Instance();
  settings.SetValue("SelectKey" + road + "Part", nullptr);
  settings.SetValue("SelectKey" + road + "Stage", nullptr);
  settings.SetValue("SelectKey" + road + "Window", 0);
}

}  // namespace

Step EnterQuest(RpcCommand command, Shared<Models::QuestStage> stage, bool skipsStory, int deckIndex,
                Callback<void()> onAccepted) {
  const JsonObject answer = co_await RpcService::Instance()->CallWait(std::move(command));
  if (!answer.IsDictionary()) {
    const auto refusal = std::make_shared<MessageBoxViewContext>();
    refusal->message = "この討伐には、いま出撃できません。\n討伐を選び直してください。";
    co_await ShowUntilClosed(refusal);
    const auto quests = std::make_shared<QuestViewContext>();
    if (stage->questType == static_cast<int>(Models::QuestStage::QuestType::Card)) {
      quests->eStartWindow = QuestViewContext::StartWindowType::Lore;
    } else {
      Forget(stage->questType);
    }
    ViewService::Instance()->ChangeView(quests);
    co_return;
  }
  onAccepted();
  SoundService& sounds = *SoundService::Instance();
  co_await sounds.WaitFinishPlayingSoundEffect(SoundService::VOICE_01);
  sounds.StopVoice(SoundService::VOICE_01);
  sounds.Stop("", 1);
  const bool isOver = answer["battle_skip"].As<bool>();
  const auto shared = isOver ? New<Models::QuestShared>()
                             : New<Models::QuestShared>(answer.Dictionary(), skipsStory, deckIndex);
  shared->QuestTitle = stage->questName;
  shared->QuestType = stage->questType;
  shared->SelectDeckIndex = deckIndex;
  shared->Skip = skipsStory;
  // A hero's own story always ends with what it has brought.
  shared->IsTalkOnly =
      stage->scenarioFlg && stage->questType != static_cast<int>(Models::QuestStage::QuestType::Card);
  if (isOver) {
    ViewService::Instance()->ChangeView(std::make_shared<QuestResultViewContext>(answer, shared));
  } else {
    ViewService::Instance()->ChangeView(std::make_shared<TalkViewContext>(shared));
  }
}

}  // namespace Korvath
