#include "assets/asset_bundle_service.h"
#include "contexts/devtools.h"
#include "devtools/tool_screen.h"
#include "platform/objects/object_builder.h"
#include "platform/system/audio.h"
#include "platform/text.h"
#include "platform/ui/button.h"
#include "services/sound_service.h"

namespace Korvath::Development {

namespace {

class DebugSoundTestView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    for (int no = 1; const Ref<ui::Button>& button : bgmButtons) {
      button->OnPress(this, [this, no] { OnClickBgmButton(no); });
      ++no;
    }
    co_return;
  }

 private:
  void OnClickBgmButton(int no) { SoundService::Instance()->Play(platform::Format("bgm_{0:000}", no)); }

  std::array<Ref<ui::Button>, 16> bgmButtons = {
      {scene["bgm_001Button"], scene["bgm_002Button"], scene["bgm_003Button"], scene["bgm_004Button"],
       scene["bgm_005Button"], scene["bgm_006Button"], scene["bgm_007Button"], scene["bgm_008Button"],
       scene["bgm_009Button"], scene["bgm_010Button"], scene["bgm_011Button"], scene["bgm_012Button"],
       scene["bgm_013Button"], scene["bgm_014Button"], scene["bgm_015Button"], scene["bgm_016Button"]}};
};

const ToolScreen<DebugSoundTestView> screen("DebugSoundTestView");

// Sounds that a button might get, to be heard one after the other.
class TestSounds : public SingletonComponent<TestSounds> {
 public:
  void PlayNextDecideSound() { Play(GetNext(decides)); }
  void PlayNextCancelSound() { Play(GetNext(cancels)); }

  void OnStarted() override {
    if (decideButton) decideButton->OnPress(this, [this] { PlayNextDecideSound(); });
  }

 private:
  // One place for both lists, so the one goes on where the other was.
  std::string GetNext(const std::vector<std::string>& sounds) {
    if (++index >= static_cast<int>(sounds.size())) index = 0;
    return sounds.empty() ? "" : sounds[index];
  }
  // Each sounds to its end, so each has a source of its own.
  void Play(const std::string& name) {
    const auto clip = AssetBundleService::LoadAsset<platform::audio::Clip>("SystemSE/" + name + ".wav");
    if (!clip) return;
    std::erase_if(shots, [](const auto& shot) { return !shot->IsPlaying(); });
    shots.push_back(std::make_unique<platform::audio::Source>());
    shots.back()->SetClip(clip);
    shots.back()->PlayOnce();
  }

  std::vector<std::string> decides = scene["decides"];
  std::vector<std::string> cancels = scene["cancels"];
  Ref<ui::Button> decideButton = scene.Optional("decideButton");
  int index = 0;
  std::vector<std::unique_ptr<platform::audio::Source>> shots;
};

class TestSoundCancelButton : public Component {
 public:
  void OnStarted() override {
    button->OnPress(this, [] { TestSounds::Instance()->PlayNextCancelSound(); });
  }

 private:
  Ref<ui::Button> button = scene.Neighbour();
};

const platform::Part<TestSounds> sounds;
const platform::Part<TestSoundCancelButton> cancelButton;

}  // namespace

}  // namespace Korvath::Development
