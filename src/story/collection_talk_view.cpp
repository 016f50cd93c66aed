#include "net/commands/quests.h"
#include "platform/objects/scenes.h"
#include "services/rpc_service.h"
#include "services/sound_service.h"
#include "stage/view_service.h"
#include "story/talk_view.h"

namespace Korvath {

// Has one story told outside its quest, and leads back to where it was chosen.
class CollectionTalkView : public ViewBase {
 public:
  using Context = CollectionTalkViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override {
    context = event.GetContext<Context>();
    TalkState& state = TalkViewContext::state;
    state.isChecker = false;
    state.isCouplingQuest =
        IsLove() || context->type == Context::CollectionType::ScenarioCollectionCouplingQuest;
    state.isCollection = !IsLove();
    ViewService::Instance()->AddView(std::make_shared<TalkViewContext>(
        nullptr, Callback<void()>(this, [this] { StartStep(InnerPlay()); })));
    co_return;
  }
  // An error takes the player away in the middle of it. The next story is a quest's own again.
  void OnDestroyed() override {
    if (!isEnded) TalkViewContext::ResetStaticParam();
  }

 private:
  bool IsLove() const { return context->type == Context::CollectionType::CardLove; }

  Step InnerPlay() {
    const JsonCollection script =
        co_await AskList(IsLove() ? Commands::CouplingQuest::MainEnter(context->questId)
                                  : Commands::ScenarioCollection::MainEnter(context->questId),
                         "シナリオが取得できませんでした");
    SoundService& sounds = *SoundService::Instance();
    sounds.StopVoice(SoundService::VOICE_01);
    sounds.Stop("", 1);
    const Ref<TalkView> talk = ViewService::GetView<TalkView>();
    talk->endCallback = {this, [this] { End(); }};
    co_await talk->LoadScripts(script, "");
    if (talk) talk->Play();
  }

  void End() {
    if (std::exchange(isEnded, true)) return;
    const bool isGiveUp = TalkViewContext::state.isGiveUp;
    TalkViewContext::ResetStaticParam();
    if (IsLove()) {
      // Nobody waits for the answer, and this screen is gone by then.
      RpcService::Instance()->Call(isGiveUp ? Commands::CouplingQuest::GiveUp()
                                            : Commands::CouplingQuest::Finish());
    }
    if (context->next) {
      ViewService::Instance()->ChangeView(context->next);
    } else {
      ChangeView<ScenarioCollectionViewContext>();
    }
  }

  std::shared_ptr<Context> context;
  bool isEnded = false;
};

namespace {

const platform::Screen<CollectionTalkView> screen("CollectionTalkView");

}  // namespace

}  // namespace Korvath
