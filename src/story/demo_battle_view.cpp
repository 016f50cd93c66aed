/*
 * Opens the talk screen for the demo and feeds it a script fetched from the server. The context
 * given to that screen carries a callback, and it is this callback that starts Play(), so the
 * script is not asked for while this view is still loading. A separate window over the talk passes
 * a press of its skip button on to ModalService.
 */
#include "net/commands/quests.h"
#include "platform/objects/object_builder.h"
#include "platform/objects/scenes.h"
#include "services/rpc_service.h"
#include "stage/modal_service.h"
#include "stage/view_service.h"
#include "story/talk_view.h"

namespace Korvath {

// Has the story of the first night told, with its battles.
class DemoBattleView : public ViewBase {
 public:
  using Context = DemoBattleViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override {
    const Shared<Models::QuestShared> shared = New<Models::QuestShared>();
    shared->IsDemo = true;
    shared->DemoCount = 1;
    ViewService::Instance()->AddView(
        std::make_shared<TalkViewContext>(shared, Callback<void()>(this, [this] { StartStep(Play()); }),
                                          event.GetContext<Context>()->isDemoCollection));
    co_return;
  }

 private:
  Step Play() {
    const JsonCollection script =
        co_await AskList(Commands::DemoBattle::GetScenario(), "シナリオが取得できませんでした");
    const Ref<TalkView> talk = ViewService::GetView<TalkView>();
    co_await talk->LoadScripts(script, "");
    // Loading the script takes time, and the talk screen may have been closed by the end of it.
    if (talk) talk->Play();
  }
};

// Over that story: a way past it.
class PrologueTalkWindow : public Component {
 public:
  void OnCreated() override {
    skipButton->OnPress(this, [] { ModalService::Instance()->SkipPrologueClick(); });
  }

 private:
  Ref<ui::Button> skipButton = scene["skipButton"];
};

namespace {

const platform::Screen<DemoBattleView> screen("DemoBattleView");
const platform::Part<PrologueTalkWindow> window;

}  // namespace

}  // namespace Korvath
