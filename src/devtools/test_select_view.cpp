#include "contexts/devtools.h"
#include "contexts/home.h"
#include "contexts/story.h"
#include "devtools/tool_screen.h"
#include "net/commands/quests.h"
#include "platform/text.h"
#include "platform/ui/button.h"
#include "platform/ui/text.h"
#include "platform/ui/text_input.h"
#include "platform/ui/toggle.h"
#include "services/rpc_service.h"
#include "services/sound_service.h"
#include "stage/view_service.h"

namespace Korvath::Development {

namespace {

// Leaves for any quest at once, whether it is open or not.
class TestSelectView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    button->OnPress(this, [this] { OnClickButton(); });
    HomeButton->OnPress(this, [] { ChangeView<HomeViewContext>(); });
    const Ref<RpcService> server = RpcService::Instance();
    const JsonObject hasQuest = co_await server->CallWait(Commands::Quest::HasQuest());
    if (hasQuest.As<bool>()) co_await server->CallWait(Commands::Quest::GiveUp());
  }

 private:
  void OnClickButton() {
    const std::optional<i32> deckNo = platform::ToInteger<i32>(deckNoUI->Text());
    if (deckNo) {
      StartStep(Exec(*deckNo - 1));
    } else {
      deckNoUI->BeginEdit();
    }
  }

  Step Exec(i32 deckIndex) {
    const JsonDictionary quest =
        co_await Ask(Commands::Quest::DebugEnter(questIdUI->Text(), deckIndex), "出撃できませんでした");
    SoundService& sounds = *SoundService::Instance();
    sounds.StopVoice(SoundService::VOICE_01);
    sounds.Stop("", 1);
    const auto shared = New<Models::QuestShared>(quest, SkipTpggle->IsOn(), deckIndex);
    shared->QuestTitle = quest.GetObject("quest_name").ToString();
    ViewService::Instance()->ChangeView(std::make_shared<TalkViewContext>(shared));
  }

  Ref<ui::TextInput> questIdUI = scene["questIdUI"];
  Ref<ui::TextInput> deckNoUI = scene["deckNoUI"];  // counted from 1
  Ref<ui::Button> button = scene["button"];
  Ref<ui::Button> HomeButton = scene["HomeButton"];
  Ref<ui::Toggle> SkipTpggle = scene["SkipTpggle"];
};

const ToolScreen<TestSelectView> screen("TestSelectView");

}  // namespace

}  // namespace Korvath::Development
