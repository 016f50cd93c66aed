/*
 * Holds four popups around quests: one for an interrupted quest, one after a defeat, one for
 * opening a festival part and one to confirm a timed quest. OnViewDidLoad fills the texts, ties
 * the buttons and returns; the work happens later, in the button callbacks. From there control
 * goes back to the opener through the context's callbacks, or on to another view. The Screen
 * objects at the end tie the classes to their view names.
 */
#include "contexts/battle.h"
#include "contexts/birth.h"
#include "contexts/quest.h"
#include "contexts/roster.h"
#include "contexts/story.h"
#include "net/commands/quests.h"
#include "platform/objects/scenes.h"
#include "platform/text.h"
#include "platform/ui/text.h"
#include "services/rpc_service.h"
#include "services/save_data_service.h"
#include "services/sound_service.h"
#include "stage/view_service.h"
#include "widgets/buttons/buttons.h"

namespace Korvath {

namespace {

// The player comes back while a quest is still under way.
class NotClearInformationPopUp : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    // Kept as a member because Stop needs it after this method has returned.
    context = event.GetContext<NotClearInformationPopUpContext>();
    stopButton->OnPress(this, [this] { Begin(Stop()); });
    replayButton->OnPress(this, [this] { Begin(Replay()); });
    co_return;
  }

 private:
  void Begin(Step step) {
    // Both buttons share one handle, so giving up and resuming cannot run side by side.
    if (!answering.IsRunning()) answering = StartStep(std::move(step));
  }
  Step Stop() {
    // The popup stays until the call for giving up has finished; only then does it go and the
    // opener hear of it.
    co_await RpcService::Instance()->CallWait(Commands::Quest::GiveUp());
    RemoveSelf();
    context->onCloseEvent();
  }
  Step Replay();

  Ref<ui::Button> stopButton = scene["stopButton"];
  Ref<ui::Button> replayButton = scene["replayButton"];
  std::shared_ptr<NotClearInformationPopUpContext> context;
  StepHandle answering;
};

Step NotClearInformationPopUp::Replay() {
  const std::string message = "討伐情報の取得に失敗しました";
  const JsonDictionary quest = co_await Ask(Commands::Quest::Restore(), message);
  // The sound is stopped only after the quest data has come, so it plays on during the wait.
  SoundService::Instance()->StopVoice(SoundService::VOICE_01);
  SoundService::Instance()->Stop("", 1);
  auto shared = New<Models::QuestShared>(quest);
  ViewService& views = *ViewService::Instance();
  // The order matters: a restored battle is resumed even if has_next is set, a further battle has
  // to be asked for first, and what remains goes to the talk view.
  if (shared->IsBattle) {
    views.ChangeView(std::make_shared<BattleViewContext>(shared));
  } else if (quest.GetObject("has_next").As<bool>()) {
    const JsonDictionary next = co_await Ask(Commands::Quest::Next(), message);
    // Skip and the deck index are carried over from the restored quest, and battle_scenario comes
    // from the first answer, not from next.
    views.ChangeView(std::make_shared<BattleViewContext>(New<Models::QuestShared>(
        next, shared->Skip, shared->SelectDeckIndex, quest.GetObject("battle_scenario"))));
  } else {
    views.ChangeView(std::make_shared<TalkViewContext>(shared));
  }
}

// After a defeat: how the player might become stronger.
class QuestFailedPopup : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent) override {
    allUnitButton->OnPress(this, [this] { Go<AllUnitViewContext>(); });
    gachaButton->OnPress(this, [this] { Go<GachaViewContext>(); });
    questButton->OnPress(this, [this] { Go<QuestViewContext>(); });
    closeButton->OnPress(this, [this] { Go<QuestViewContext>(); });
    co_return;
  }

 private:
  template <class Target>
  void Go() {
    // All four buttons come through here, the closing one too, so the checkbox is saved on each
    // way out before the view changes.
    SaveDataService::Instance()->SetValue(SaveDataKeys::QuestFailedPopupSkip, checkButton->Checked());
    ChangeView<Target>();
  }

  Ref<ui::Button> allUnitButton = scene["allUnitButton"];
  Ref<ui::Button> gachaButton = scene["gachaButton"];
  Ref<ui::Button> questButton = scene["questButton"];
  Ref<CheckBoxButton> checkButton = scene["checkButton"];
  Ref<ui::Button> closeButton = scene["closeButton"];
};

// A festival's part is opened for a while; that can be done a few times.
class QuestOpenPopUp : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto context = event.GetContext<QuestOpenPopUpContext>();
    countText->text = platform::Format("あと {0} 回 開放できます。", context->count);
    // The callback holds the context itself, so it can still be used after RemoveSelf. For a
    // festival part, OnOkEvent starts the request in MenuWindow::OpenPart.
    okButton->OnPress(this, [this, context] {
      RemoveSelf();
      context->OnOkEvent();
    });
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    co_return;
  }

 private:
  Ref<ui::Text> countText = scene["countText"];
  Ref<ui::Button> closeButton = scene["closeButton"];
  Ref<ui::Button> okButton = scene["okButton"];
};

class QuestLimitOpenConfirmPopup : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto context = event.GetContext<QuestLimitOpenConfirmPopupContext>();
    detailText->text = platform::Format("時間限定討伐では通常より\n多くの「{0}」が獲得できます", "蝶差金");
    limitText->text = "99";
    // Neither button calls RemoveSelf here; each only runs its action from the context.
    okButton->OnPress(this, [context] { context->okAction(); });
    cancelButton->OnPress(this, [context] { context->cancelAction(); });
    co_return;
  }

 private:
  Ref<ui::Text> detailText = scene["detailText"];
  Ref<ui::Text> limitText = scene["limitText"];
  Ref<ui::Button> okButton = scene["okButton"];
  Ref<ui::Button> cancelButton = scene["cancelButton"];
};

// The name equals what NotClearInformationPopUpContext::GetViewName returns; change both together.
const platform::Screen<NotClearInformationPopUp> notClear("NotClearInformationPopUp");
const platform::Screen<QuestFailedPopup> failed("QuestFailedPopup");
const platform::Screen<QuestOpenPopUp> open("QuestOpenPopUp");
const platform::Screen<QuestLimitOpenConfirmPopup> limit("QuestLimitOpenConfirmPopup");

}  // namespace

}  // namespace Korvath
