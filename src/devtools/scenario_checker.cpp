#include "contexts/devtools.h"
#include "devtools/development_service.h"
#include "devtools/tool_screen.h"
#include "platform/outside/mailbox.h"
#include "stage/view_service.h"
#include "story/talk_view.h"

namespace Korvath::Development {

namespace {

// Plays a story that is handed over as text. No server is asked: at a fork it waits for the next text.
class ScenarioChecker : public ViewBase {
 public:
  using Context = ScenarioCheckerContext;

  Step OnViewDidLoad(ViewLoadEvent event) override {
    TalkViewContext::state.isChecker = true;
    platform::Mailbox::Open("ScenarioChecker", "PlayByString",
                            {this, [this](const std::string& raw) { StartStep(InnerPlay(raw)); }});
    ViewService::Instance()->AddView(
        std::make_shared<TalkViewContext>(nullptr, Callback<void()>(this, [this] { OnTalkViewAdded(); })));
    co_return;
  }
  // Stories of the game would end here otherwise.
  void OnViewWillRemove() override { TalkViewContext::ResetStaticParam(); }

 private:
  void OnTalkViewAdded() {
    const Ref<TalkView> talk = ViewService::GetView<TalkView>();
    talk->OnNextCommandEvent.Add(
        this, [this](int routeNum, const std::string& jumpId) { OnNextCommand(routeNum, jumpId); });
    talk->endCallback = {this, [] { ChangeView<Context>(); }};
    DevelopmentService::ExternalCall("onAppReady");
  }

  Step InnerPlay(std::string raw) {
    const JsonCollection script = Json::Deserialize(raw).Collection();
    const Ref<TalkView> talk = ViewService::GetView<TalkView>();
    if (script.IsNothing() || !talk) co_return;
    co_await talk->LoadScripts(script, jumpId);
    if (talk) talk->Play();
  }

  void OnNextCommand(int routeNum, const std::string& jumpId) {
    this->jumpId = jumpId;
    DevelopmentService::ExternalCall("onNextCommand", {std::int64_t{routeNum}, jumpId});
  }

  std::string jumpId;  // of the last choice: where the next text begins
};

const ToolScreen<ScenarioChecker> screen("ScenarioChecker");

}  // namespace

}  // namespace Korvath::Development
