#include "assets/lwf_bundle_loader.h"
#include "assets/sprite_sheet_service.h"
#include "battle/battle_view.h"
#include "contexts/devtools.h"
#include "devtools/development_service.h"
#include "devtools/tool_screen.h"
#include "platform/outside/mailbox.h"
#include "platform/ui/text_input.h"
#include "platform/ui/toggle.h"
#include "stage/modal_service.h"
#include "stage/view_service.h"

namespace Korvath::Development {

namespace {

using Battle::BattleEngine;
using Battle::BattleView;

// Plays one round in which every skill looks like the one that is checked.
class SkillChecker : public ViewBase {
 public:
  using Context = SkillCheckerContext;

  Step OnViewDidLoad(ViewLoadEvent event) override {
    SpriteSheetService::Instance()->isChecker = true;
    platform::Mailbox::Open("SkillChecker", "PlayByString",
                            {this, [this](const std::string& raw) { PlayByString(raw); }});
    gridButton->OnPress(this, [this] { grid->SetActive(!grid->IsActive()); });
    loadBgButton->OnPress(this, [this] { OnClickLoadBgButton(); });
    AddBattleView("");
    co_return;
  }
  // Battles of the game would look wrong otherwise.
  void OnViewWillRemove() override {
    SpriteSheetService::Instance()->isChecker = false;
    LWFBundleLoader::skillId = -1;
  }

 private:
  void AddBattleView(const std::string& backgroundName) {
    const auto shared = New<Models::QuestShared>();
    shared->IsChecker = true;
    shared->BackgroundName = backgroundName.empty() ? "background_001" : backgroundName;
    ViewService::Instance()->AddView(
        std::make_shared<BattleViewContext>(shared, Callback<void()>(this, [] {
                                              BattleEngine::Instance()->overlay->FadeOut(0.1f);
                                              DevelopmentService::ExternalCall("onAppReady");
                                            })));
  }

  void OnClickLoadBgButton() {
    const Ref<BattleView> battle = ViewService::GetView<BattleView>();
    if (!battle) return;  // it is on its way
    ViewService::Instance()->RemoveView(battle);
    AddBattleView(loadBgInput->Text());
  }

  void PlayByString(const std::string& raw) {
    const JsonObject script = Json::Deserialize(raw);
    const JsonDictionary battle = script["battle_info"].Dictionary();
    if (!battle.IsNothing() && BattleEngine::Valid())
      StartStep(InnerPlay(battle, script["skill_id"].As<i64>()));
  }

  Step InnerPlay(JsonDictionary battle, i64 skillId) {
    const Ref<BattleEngine> engine = BattleEngine::Instance();
    LWFBundleLoader::skillId = skillId;
    {
      const LoadingCover cover;
      SpriteSheetService& sheets = *SpriteSheetService::Instance();
      sheets.AddLoadableAllUnitAssets(battle, "");
      co_await sheets.LoadWait();
      co_await engine->resources->LoadVoices(battle);
      if (useUploaderToggle->IsOn()) {
        co_await LWFBundleLoader::LoadBytes(LWFBundleLoader::GetSkillLwfPath(skillId));
        co_await LWFBundleLoader::LoadTexture(LWFBundleLoader::GetSkillTexturePath(skillId));
      } else {
        engine->resources->AddLoadSkillLwf(skillId);
        co_await engine->resources->LoadSkillLwfWait();
      }
    }
    if (engine) co_await engine->PlayByScript(battle);
  }

  Ref<ui::Button> gridButton = scene["gridButton"];
  Ref<Object> grid = scene["grid"];
  Ref<ui::TextInput> loadBgInput = scene["loadBgInput"];
  Ref<ui::Button> loadBgButton = scene["loadBgButton"];
  Ref<ui::Toggle> useUploaderToggle = scene["useUploaderToggle"];
};

const ToolScreen<SkillChecker> screen("SkillChecker");

}  // namespace

}  // namespace Korvath::Development
