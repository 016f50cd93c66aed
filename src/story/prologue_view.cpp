/*
 * Tells the prologue in timed pictures and lines while the bundles for the first battles load.
 * Load() and Tell() run side by side, and both end in OnComplete(), which opens the demo battle
 * when the story is over and the bundles are there. If the story ends first, a cover with tips
 * fills the rest of the wait; if loading ends first, a skip button appears.
 */
#include "contexts/story.h"
#include "platform/objects/object_builder.h"
#include "platform/objects/scenes.h"
#include "platform/objects/tween.h"
#include "platform/text.h"
#include "platform/ui/button.h"
#include "services/asset_bundle_load_helper.h"
#include "services/sound_service.h"
#include "stage/modal_service.h"
#include "stage/view_service.h"

namespace Korvath {

namespace {

namespace tween = platform::tween;

// What the first battles need: the eight founders, whom they meet, and three who stand on both sides.
constexpr const char* kBundles[] = {
    "CharactersFull/10815001",
    "Voice/10815001",
    "UnitImages/10825001_3/ally",
    "UnitImages/10825001_23_m_w101_0/ally",
    "UnitImages/10825001_23_m_w101_1/ally",
    "SkillLwf/90821502",
    "CharactersFull/10315001",
    "Voice/10315001",
    "UnitImages/10325001_3/ally",
    "UnitImages/10325001_23_m_w101_0/ally",
    "UnitImages/10325001_23_m_w101_1/ally",
    "SkillLwf/90321502",
    "CharactersFull/10215001",
    "Voice/10215001",
    "UnitImages/10225001_3/ally",
    "UnitImages/10225001_23_m_w101_0/ally",
    "UnitImages/10225001_23_m_w101_1/ally",
    "SkillLwf/90221502",
    "CharactersFull/10515001",
    "Voice/10515001",
    "UnitImages/10525001_2/ally",
    "UnitImages/10525001_22_m_w101_0/ally",
    "UnitImages/10525001_22_m_w101_1/ally",
    "SkillLwf/90521501",
    "CharactersFull/10615001",
    "Voice/10615001",
    "UnitImages/10625001_2/ally",
    "UnitImages/10625001_22_m_w101_0/ally",
    "UnitImages/10625001_22_m_w101_1/ally",
    "SkillLwf/90622502",
    "CharactersFull/10715001",
    "Voice/10715001",
    "UnitImages/10725001_2/ally",
    "UnitImages/10725001_22_m_w101_0/ally",
    "UnitImages/10725001_22_m_w101_1/ally",
    "SkillLwf/90722501",
    "CharactersFull/10115001",
    "Voice/10115001",
    "UnitImages/10125001_2/ally",
    "UnitImages/10125001_22_m_w101_0/ally",
    "UnitImages/10125001_22_m_w101_1/ally",
    "SkillLwf/90121501",
    "CharactersFull/10415001",
    "Voice/10415001",
    "UnitImages/10425001_2/ally",
    "UnitImages/10425001_22_m_w101_0/ally",
    "UnitImages/10425001_22_m_w101_1/ally",
    "SkillLwf/90421501",
    "CharactersFull/30300000",
    "UnitImages/30300000/enemy",
    "SkillLwf/20300001",
    "UnitImages/30400000/enemy",
    "SkillLwf/20400011",
    "CharactersFull/29000002",
    "UnitImages/29000002/enemy",
    "ExcludeUnitImages",
    "SkillLwf/30010003",
    "CharactersFull/10123001",
    "Voice/10123001",
    "UnitImages/10123001_1/ally",
    "UnitImages/10123001_1/enemy",
    "UnitImages/10120000_11_m_w101_1/ally",
    "UnitImages/10120000_11_m_w101_1/enemy",
    "CharactersFull/10621001",
    "Voice/10621001",
    "UnitImages/10621001_1/ally",
    "UnitImages/10621001_1/enemy",
    "UnitImages/10620000_11_m_w101_1/ally",
    "UnitImages/10620000_11_m_w101_1/enemy",
    "CharactersFull/10721002",
    "Voice/10721002",
    "UnitImages/10721002_1/ally",
    "UnitImages/10721002_1/enemy",
    "UnitImages/10720000_11_m_w101_1/ally",
    "UnitImages/10720000_11_m_w101_1/enemy",
};

// Brings them into the cache. What this version of the assets does not have is left out.
class PrologueBundleLoadHelper : public AssetBundleLoadHelperBase {
 public:
  // Wanted() has to be static, as it runs before the base class is constructed.
  PrologueBundleLoadHelper() : AssetBundleLoadHelperBase(Wanted()) {}

 private:
  static std::vector<LoadInfo> Wanted() {
    std::vector<LoadInfo> wanted;
    for (const std::string bundle : kBundles) {
      // Voices count only with IsLoadVoice on. With it off, "Voice/10815001" is dropped here,
      // while "CharactersFull/10815001" goes on to the check that it exists.
      const bool isWanted = AssetBundleService::Instance()->IsLoadVoice || !bundle.starts_with("Voice/");
      if (isWanted && AssetBundleService::ExistAssetBundle(
                          AssetBundleManager::AssetBundleHelper::PathToAssetBundleName(bundle)))
        wanted.push_back({bundle});
    }
    return wanted;
  }
};

}  // namespace

// One line of the prologue: it rises into its place.
class PrologueLine : public Component {
 public:
  // Fifteen frames at eleven a second, about 1.36 seconds. The starting height and alpha are not
  // set here but come from the scene, so a line that is already in place would not rise a second
  // time.
  void Enter() {
    constexpr float kSeconds = 15 / 11.0f, kPlace = 10;
    tween::LocalY(*words, kPlace, kSeconds).Ease(platform::ease::CircularOut);
    tween::Alpha(*words, 1, kSeconds).Ease(platform::ease::CircularOut);
  }
  void FadeOut(float seconds) { tween::Alpha(*words, 0, seconds); }

 private:
  Ref<Object> words = scene["words"];
};

// How it all began, told in six pictures while the first battles are downloaded.
class PrologueView : public ViewBase {
 public:
  using Context = PrologueViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override {
    SoundService::Instance()->Play(BgmKeys::ScenarioSerious);
    isDemoCollection = event.GetContext<Context>()->isDemoCollection;
    skipButton->OnPress(this, [this] { AnimeEnd(); });
    skipButton->object.SetActive(false);
    // Not awaited, so that the screen can appear and the story begin during the download.
    StartStep(Load());
    co_return;
  }
  // The handle is kept so that OnComplete() can stop the story when it is skipped.
  void OnViewDidAdd(ViewLoadEvent) override { sequence = StartStep(Tell()); }

 private:
  static constexpr float FlashFrameRate = 11;
  static constexpr int kFade = 5;

  Step Load() {
    co_await loadHelper.LoadWait();  // the story covers the wait
    skipButton->object.SetActive(true);
    completeLoad = true;
    OnComplete();
  }

  // Reached from the end of Tell() or from the skip button. The button is hidden until loading is
  // done, so a skip leaves at once, and the tips are needed only after a story that was told to
  // its end.
  void AnimeEnd() {
    if (!completeLoad) tips.emplace();
    completeAnim = true;
    OnComplete();
  }

  // The screen lives on while it fades, and is left once.
  void OnComplete() {
    // The order of the tests matters: isOver is set only once both parts are done. If the story
    // ends first, the call stops at completeLoad and leaves isOver false, so the later call from
    // Load() still gets through. A press on skip during the fade then finds it true and does
    // nothing.
    if (!completeLoad || !completeAnim || std::exchange(isOver, true)) return;
    sequence.Stop();
    tips.reset();
    const auto demo = std::make_shared<DemoBattleViewContext>();
    demo->isDemoCollection = isDemoCollection;
    ViewService::Instance()->ChangeView(demo);
  }

  // --- The sequence, in frames of eleven a second.

  static auto Frames(int frames) { return Seconds(static_cast<float>(frames) / FlashFrameRate); }
  // The same span that Frames() waits for, as a number for the tweens: 22 frames make 2 seconds.
  static float Long(int frames) { return static_cast<float>(frames) / FlashFrameRate; }
  // Starts the fade and returns at once. It serves for fading out too, and the picture then stays
  // active at alpha 0.
  static void Show(const Ref<ui::Image>& picture, float alpha, int frames) {
    picture->object.SetActive(true);
    tween::Alpha(*picture, alpha, Long(frames));
  }
  // One line after the other, each with the time until what follows it.
  Step Lines(std::vector<Ref<PrologueLine>> lines, std::vector<int> frames, std::size_t first = 0) {
    // The number of waits decides how many lines enter, so the list must hold at least first +
    // frames.size() of them.
    for (std::size_t at = 0; at < frames.size(); ++at) {
      lines[first + at]->Enter();
      co_await Frames(frames[at]);
    }
  }
  // In Tell() the last wait before a call is 30 frames or more, twice what Enter() takes, so the
  // lines on show have finished entering.
  static void FadeOut(const std::vector<Ref<PrologueLine>>& lines, int frames = kFade) {
    for (const Ref<PrologueLine>& line : lines) line->FadeOut(Long(frames));
  }

  Step Tell() {
    tween::ScaleXY(scene1Bg->object, 1.39f, Long(30));
    co_await Lines(scene1Text, {9, 20, 10, 51});
    Show(scene1Bg, 0, kFade);
    FadeOut(scene1Text);

    // Not awaited, so this picture comes up while the first one is still fading; its first line
    // follows after 10 of the 39 frames.
    Show(scene2Bg, 1, 39);
    co_await Frames(10);
    co_await Lines(scene2Text, {11, 19, 10, 10, 10, 60});
    Show(scene2Bg, 0, kFade);
    FadeOut(scene2Text);

    scene3Bg1->object.SetActive(true);
    co_await Frames(10);
    Show(scene3Bg2, 1, 10);
    co_await Lines(scene3Text, {10, 10, 20, 10, 54});
    // Switched off before the second picture fades, or it would stay on view by itself.
    scene3Bg1->object.SetActive(false);
    Show(scene3Bg2, 0, kFade);
    FadeOut(scene3Text);

    scene4Bg->object.SetActive(true);
    Show(scene4Black, 0.6f, 53);
    co_await Frames(10);
    co_await Lines(scene4Text, {20, 10, 30});
    Show(scene4Black, 0, kFade);
    // This goes to the whole list, including the lines that have yet to enter. The fade takes 5
    // frames and the wait below 10, so it is over before their Enter() begins.
    FadeOut(scene4Text);
    co_await Frames(10);
    // The second half of the same list: 3 is the index of the first line, so the lines at 3, 4 and
    // 5 enter.
    co_await Lines(scene4Text, {10, 10, 60}, 3);
    scene4Bg->object.SetActive(false);
    FadeOut(scene4Text);
    co_await Frames(1);

    scene5Bg->object.SetActive(true);
    co_await Frames(14);
    co_await Lines(scene5Text, {45});
    // Called directly because Show() sets no easing; the picture is already active.
    tween::Alpha(*scene5Bg, 0, Long(9)).Ease(platform::ease::CircularOut);
    FadeOut(scene5Text, 4);

    scene6Bg->object.SetActive(true);
    co_await Frames(19);
    co_await Lines(scene6Text, {10, 45});
    Show(scene6Bg, 0, kFade);
    FadeOut(scene6Text);
    // Lets the last fade finish, since AnimeEnd() may change the screen at once.
    co_await Frames(kFade);
    AnimeEnd();
  }

  Ref<ui::Image> scene1Bg = scene["scene1Bg"];
  Ref<ui::Image> scene2Bg = scene["scene2Bg"];
  Ref<ui::Image> scene3Bg1 = scene["scene3Bg1"], scene3Bg2 = scene["scene3Bg2"];
  Ref<ui::Image> scene4Bg = scene["scene4Bg"], scene4Black = scene["scene4Black"];
  Ref<ui::Image> scene5Bg = scene["scene5Bg"];
  Ref<ui::Image> scene6Bg = scene["scene6Bg"];
  // Tell() fixes the least number of lines for each list: 4, 6, 5, 6, 1 and 2.
  std::vector<Ref<PrologueLine>> scene1Text = scene["scene1Text"], scene2Text = scene["scene2Text"],
                                 scene3Text = scene["scene3Text"], scene4Text = scene["scene4Text"],
                                 scene5Text = scene["scene5Text"], scene6Text = scene["scene6Text"];
  Ref<ui::Button> skipButton = scene["skipButton"];

  PrologueBundleLoadHelper loadHelper;
  std::optional<LoadingTipsCover> tips;
  StepHandle sequence;
  bool completeAnim = false, completeLoad = false, isOver = false, isDemoCollection = false;
};

namespace {

const platform::Part<PrologueLine> line;
const platform::Screen<PrologueView> screen("PrologueView");

}  // namespace

}  // namespace Korvath
