#include "contexts/birth.h"
#include "contexts/bonds.h"
#include "contexts/devtools.h"
#include "contexts/home.h"
#include "contexts/quest.h"
#include "contexts/results.h"
#include "contexts/roster.h"
#include "contexts/shop.h"
#include "contexts/start.h"
#include "contexts/story.h"
#include "contexts/tower.h"
#include "contexts/worship.h"
#include "devtools/development_debug_service.h"
#include "devtools/tool_screen.h"
#include "platform/objects/object_builder.h"
#include "platform/ui/button.h"
#include "services/error_service.h"
#include "stage/view_service.h"

namespace Korvath::Development {

namespace {

// The first screen of a development build: straight to wherever somebody works.
class DebugMenuView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    Jump<MagicViewContext>("paymentTestButton");
    Jump<MovieViewContext>("openingMovieButton");
    Jump<TitleViewContext>("titleButton");
    Jump<HomeViewContext>("homeButton");
    Jump<AllUnitViewContext>("allUnitButton");
    Jump<TalkViewContext>("talkButton");
    Jump<TestSelectViewContext>("battleButton");
    Jump<QuestResultViewContext>("battleResultButton");
    Jump<GachaViewContext>("gachaButton");
    Jump<MailBox2ViewContext>("mailBox2Button");
    Jump<CardSaleBulkViewContext>("cardSaleBulkButton");
    Jump<SkillCheckerContext>("skillCheckerButton");
    Jump<CardGiftSelectCardViewContext>("GiftButton");
    Jump<PrologueViewContext>("PrologueButton");
    Jump<LoadingViewContext>("loadingButton");
    Jump<WorshipViewContext>("worshipButton");
    Jump<DebugSoundTestViewContext>("soundTestButton");
    Jump<BattleTowerViewContext>("battleTowerButton");
    On("errorButton", [] { ErrorService::ShowError(ErrorCode::Default); });
    On("error2Button", [] {
      try {
        throw std::runtime_error("an error to see what becomes of one");
      } catch (const std::exception& failure) {
        ErrorService::ShowError(ErrorCode::Default, failure.what());
      }
    });
    On("sampleButton", [] {
      if (const auto figures = platform::FindAnywhere<DevelopmentDebugService>()) figures->Toggle();
    });
    co_return;
  }

 private:
  template <class Context>
  void Jump(std::string_view name) {
    On(name, [] { ChangeView<Context>(); });
  }
  void On(std::string_view name, void (*press)()) {
    const auto button = std::ranges::find(buttons, name, [](const auto& one) { return one->object.name; });
    (*button)->OnPress(this, press);
  }

  // Those that nothing above speaks of do nothing.
  std::vector<Ref<ui::Button>> buttons = {scene["closeButton"],
                                          scene["changeFrameRateButton"],
                                          scene["testLWFButton"],
                                          scene["sampleButton"],
                                          scene["debugGuestIdSettingButton"],
                                          scene["deleteChacheButton"],
                                          scene["paymentTestButton"],
                                          scene["linkageButton"],
                                          scene["openingMovieButton"],
                                          scene["assetLoadButton"],
                                          scene["titleButton"],
                                          scene["homeButton"],
                                          scene["allUnitButton"],
                                          scene["talkButton"],
                                          scene["battleButton"],
                                          scene["battleResultButton"],
                                          scene["gachaButton"],
                                          scene["mailBox2Button"],
                                          scene["cardSaleBulkButton"],
                                          scene["skillCheckerButton"],
                                          scene["GiftButton"],
                                          scene["PrologueButton"],
                                          scene["loadingButton"],
                                          scene["errorButton"],
                                          scene["error2Button"],
                                          scene["worshipButton"],
                                          scene["soundTestButton"],
                                          scene["battleTowerButton"]};
};

// Opens a tool that no button of the menu's own leads to.
class ToolButton : public Component {
 public:
  void OnStarted() override {
    button->OnPress(this, [this] { ViewService::Instance()->ChangeView(view); });
  }

 private:
  std::string view = scene("view", "");
  Ref<ui::Button> button = scene.Neighbour();
};

const ToolScreen<DebugMenuView> screen("DebugMenuView");
const platform::Part<ToolButton> toolButton;

}  // namespace

}  // namespace Korvath::Development
