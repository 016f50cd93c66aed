#include "stage/modal_service.h"

#include "core/config_service.h"
#include "platform/objects/layout.h"
#include "platform/objects/object_builder.h"
#include "platform/objects/scenes.h"
#include "platform/ui/canvas.h"
#include "services/user_service.h"
#include "stage/modal_black.h"
#include "support/client.h"

namespace Korvath {
namespace {

class ModalServiceTest : public Client {
 protected:
  bool IsCovered(std::string_view prefab) { return static_cast<bool>(modal.object.Child(prefab)); }
  ModalService& modal = *ModalService::Instance();
};

TEST_F(ModalServiceTest, ACoverStaysUntilTheLastRequestIsGivenBack) {
  modal.CloseLoading();
  modal.OpenLoading();
  modal.OpenLoading();
  modal.CloseLoading();
  EXPECT_TRUE(IsCovered("loadingPrefab"));
  TakePicture("loading");
  modal.CloseLoading();
  EXPECT_FALSE(IsCovered("loadingPrefab"));

  for (int i = 0; i < 3; ++i) modal.OpenLoadingFirst();
  TakePicture("loading_first");
  modal.CloseLoadingFirst(true);
  EXPECT_FALSE(IsCovered("loadingFirstPrefab"));
  modal.OpenLoadingLight();
  Wait(2);
  EXPECT_TRUE(modal.object.Find("loadingLightPrefab.sign.mark")->IsActive());
  TakePicture("loading_light");
  modal.CloseLoadingLight();

  LoadBundles({"Lwf"});
  modal.OpenLoading();
  Wait(2);
  EXPECT_FALSE(modal.object.Find("loadingPrefab.sign.mark")->IsActive()) << "the mascot is there now";
  TakePicture("loading_mascot");
  modal.CloseLoading();
  modal.OpenLoadingLight();
  Wait(2);
  TakePicture("loading_light_mascot");
  modal.OpenLoading();
  NextFrame();
  const Ref<ui::CanvasGroup> other = modal.object.Child("loadingPrefab")->Get<ui::CanvasGroup>();
  EXPECT_EQ(other->alpha, 0) << "one sign is enough";
  modal.CloseLoadingLight();
  NextFrame();
  EXPECT_EQ(other->alpha, 1);
}

TEST_F(ModalServiceTest, TipsAreForPlayersWhoKnowTheGameAndWhenTheyAreThere) {
  modal.OpenLoadingTips();
  modal.OpenLoadingTips();
  EXPECT_TRUE(IsCovered("loadingPrefab")) << "before the login";
  modal.CloseLoadingTips();
  EXPECT_TRUE(IsCovered("loadingPrefab"));
  modal.CloseLoadingTips();
  EXPECT_FALSE(IsCovered("loadingPrefab"));

  const auto setTutorials = [](const char* tutorials) {
    UserService::Instance()->status = New<Models::UserStatus>(Json::Deserialize(tutorials).Dictionary());
  };
  setTutorials(R"({"tutorial_ids": [{"tutorial_id": 3}, {"tutorial_id": 1}]})");
  modal.OpenLoadingTips();
  EXPECT_TRUE(IsCovered("loadingPrefab")) << "the first tutorial is open";
  modal.CloseLoadingTips();

  setTutorials(R"({"tutorial_ids": [{"tutorial_id": 3}]})");
  modal.OpenLoadingTips();
  modal.CloseLoadingTips();
  EXPECT_FALSE(IsCovered("loadingPrefab") || IsCovered("loadingTipsPrefab"));

  modal.LoadedTips = true;
  modal.OpenLoadingTips();
  modal.OpenLoading();
  EXPECT_TRUE(IsCovered("loadingTipsPrefab"));
  EXPECT_FALSE(IsCovered("loadingPrefab")) << "one cover is enough";
  modal.CloseLoadingTips();
  EXPECT_TRUE(IsCovered("loadingPrefab")) << "the call still waits";
  modal.CloseLoading();
  EXPECT_FALSE(IsCovered("loadingPrefab"));
}

Step WaitUnderCover() {
  const LoadingCover cover;
  co_await Seconds(10);
}

TEST_F(ModalServiceTest, AStoppedStepGivesItsCoverBack) {
  const StepHandle step = modal.StartStep(WaitUnderCover());
  EXPECT_TRUE(IsCovered("loadingPrefab"));
  step.Stop();
  EXPECT_FALSE(IsCovered("loadingPrefab"));
}

class Lesson : public TutorialWindow {
 public:
  void StartTutorial(std::int64_t tutorialId) override { id = tutorialId; }
  std::int64_t id = 0;
};
const platform::Part<Lesson> lesson;

TEST_F(ModalServiceTest, OneTutorialIsShownAtATime) {
  platform::Layouts::Set("ModalService", R"({"tutorialPrefab": {"type": "Lesson"}})");
  platform::Scenes::Restart("Game");
  const Ref<ModalService> modal = ModalService::Instance();
  const Ref<TutorialWindow> first = modal->OpenTutorial(2);
  const Ref<TutorialWindow> second = modal->OpenTutorial(3);
  EXPECT_FALSE(first);
  EXPECT_EQ(second.As<Lesson>()->id, 3);
  modal->CloseTutorial();
  EXPECT_FALSE(second);
  platform::Layouts::Forget();
}

TEST_F(ModalServiceTest, KeepsTheFirstPrologueWindowAndItsAction) {
  int skipped = 0;
  modal.SkipPrologueClick();
  modal.SetPrologueWindow({&modal, [&] { skipped = 1; }});
  modal.SetPrologueWindow({&modal, [&] { skipped = 2; }});
  modal.ClosePrologueWindow();
  modal.SkipPrologueClick();
  EXPECT_EQ(skipped, 1);
}

TEST_F(ModalServiceTest, OfWindowsOnEachOtherTheUppermostShades) {
  Object& lower = Object::Make("lower", &modal.object);
  Object& upper = Object::Make("upper", &modal.object);
  lower.Add<ModalBlack>();
  upper.Add<ModalBlack>();
  EXPECT_EQ(lower.Get<ui::CanvasGroup>()->alpha, 0);
  upper.Destroy();
  EXPECT_EQ(lower.Get<ui::CanvasGroup>()->alpha, 1);
}

TEST_F(ModalServiceTest, APopupsGroundIsDarkOnASmartphoneAndAStillPictureInTheBrowser) {
  Object& onPhone = Object::Make("black", &modal.object);
  EXPECT_EQ(onPhone.Add<ModalBlack>().imageUI->color, (platform::Color{0, 0, 0, 200 / 255.0f}));

  ConfigService::Instance().General.OSPlatform = Configs::General::kBrowser;
  const Ref<ui::Image> image = Object::Make("black", &modal.object).Add<ModalBlack>().imageUI;
  EXPECT_EQ(image->color.a, 0) << "it must not be in the picture itself";
  NextFrame();
  EXPECT_EQ(image->color.a, 1);
  ConfigService::Instance().General.OSPlatform = Configs::General::kAndroid;
}

TEST_F(ModalServiceTest, OnlyTheUppermostPopupShadesTheGame) {
  const auto alpha = [](const Object& ground) { return ground.Get<ui::CanvasGroup>()->alpha; };
  Object &lower = Object::Make("black", &modal.object), &upper = Object::Make("black", &modal.object);
  lower.Add<ModalBlack>();
  upper.Add<ModalBlack>();
  EXPECT_EQ(alpha(lower), 0);
  EXPECT_EQ(alpha(upper), 1);
  upper.Destroy();
  EXPECT_EQ(alpha(lower), 1);
}

}  // namespace
}  // namespace Korvath
