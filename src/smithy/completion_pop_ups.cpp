#include "assets/sounds.h"
#include "platform/objects/object_builder.h"
#include "platform/objects/scenes.h"
#include "services/sound_service.h"
#include "services/tutorial_service.h"
#include "services/user_service.h"
#include "smithy/smithy_fields.h"
#include "stage/view_service.h"
#include "widgets/figures/keyed_lwf.h"

namespace Korvath {

namespace {

// Plain, graded, or as good as it gets.
std::string GradeOf(const Models::Equipments& piece) {
  return piece.equipmentLevel <= 0 ? "1" : piece.equipmentLevel < piece.maxLevel ? "2" : "3";
}

// --- The hammer falls.

class EquipmentResultLwf : public KeyedLwf {};
const platform::Part<EquipmentResultLwf> resultLwf;

class SmithyAnimationPopUp : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    context = event.GetContext<SmithyAnimationPopUpContext>();
    closeButton->OnPress(this, [this] {
      SoundService::Instance()->StopSe(SoundService::COMMON);
      End();
    });
    closeButton->object.SetActive(!TutorialService::Instance()->already());  // a lesson has its own
    pieceImage->sprite = EquipmentSprite(context->completion->equipment->iconId);
    result->ChangeAnimation(GradeOf(*context->completion->equipment),
                            {this, [this](const Ref<Movie>& movie) {
                               movie->AddHandler("enterFrame", this, [this](Movie& now) {
                                 if (now.CurrentFrame() >= now.TotalFrames()) End();
                               });
                             }});
    SoundService::Instance()->PlaySe(Sounds::kHammer);
    co_return;
  }

 private:
  // Skipped or seen to its end, it hands over once, and stays until the piece is there.
  void End() {
    if (std::exchange(isOver, true)) return;
    if (result->lwfPlayer->CurrentMovie) result->lwfPlayer->Stop();
    StartStep(ShowPiece());
  }
  Step ShowPiece() {
    context->completion->completeLoadEvent.Add(this, [this] { stage->SetActive(false); });
    co_await ShowUntilClosed(context->completion);
    RemoveSelf();
  }

  Ref<Object> stage = scene["stage"];
  Ref<ui::Image> pieceImage = scene["pieceImage"];
  Ref<EquipmentResultLwf> result = scene["result"];
  Ref<ui::Button> closeButton = scene["closeButton"];
  std::shared_ptr<SmithyAnimationPopUpContext> context;
  bool isOver = false;
};

// --- What has been made.

class SmithyCompletionPopUp : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    context = event.GetContext<SmithyCompletionPopUpContext>();
    const Models::Equipments& piece = *context->equipment;
    closeButton->OnPress(this, [this] { Close(); });
    retryButton->OnPress(this, [this] {
      context->isRetried = true;
      Close();
    });
    retryButton->SetInteractable(
        SmithyResourceField::HasMaterials({.materials = context->recipe->needMaterials}));
    equipmentImage->sprite = EquipmentSprite(piece.iconId);
    equipmentNameText->text = piece.equipmentName;
    equipmentLevelIcon->Setup(context->equipment);
    performanceField->Show(piece);
    runeField->Show(piece);
    co_return;
  }

  void OnViewDidAdd(ViewLoadEvent) override {
    context->completeLoadEvent();
    const Models::Equipments& piece = *context->equipment;
    const i32 level = piece.equipmentLevel;
    const std::string grade = GradeOf(piece);
    if (grade == "3") {
      Speak(10130003);
    } else if (level == 3 || level == 4) {
      Speak(level == 4 ? 10130002 : 10130001);
    }
    SoundService::Instance()->PlaySe(grade == "1"   ? Sounds::kMade
                                     : grade == "2" ? Sounds::kMadeWell
                                                    : Sounds::kMadeBest,
                                     SoundService::COMMON,
                                     {this, [this, grade, level] {
                                        if (grade == "1") return;
                                        SoundService::Instance()->PlaySe(Sounds::kSeal);
                                        quality->ChangeAnimation(grade == "3" ? "3" : level == 1 ? "1" : "2");
                                      }});
  }

 private:
  static void Speak(i64 line) {
    SoundService::Instance()->LoadAndPlay_Voice(UserService::Instance()->status->mainCardId, line);
  }
  void Close() {
    SoundService::Instance()->StopSe(SoundService::COMMON);
    RemoveSelf();
  }

  Ref<ui::Image> equipmentImage = scene["equipmentImage"];
  Ref<ui::Text> equipmentNameText = scene["equipmentNameText"];
  Ref<EquipmentIcon> equipmentLevelIcon = scene["equipmentLevelIcon"];
  Ref<QualityLwf> quality = scene["quality"];
  Ref<SmithyPerformanceField> performanceField = scene["performanceField"];
  Ref<SmithyRuneField> runeField = scene["runeField"];
  Ref<ui::Button> retryButton = scene["retryButton"];
  Ref<ui::Button> closeButton = scene["closeButton"];
  std::shared_ptr<SmithyCompletionPopUpContext> context;
};

// --- What has been engraved.

class SmithyEngraveCompletionPopUp : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const Shared<Models::Equipments> piece =
        event.GetContext<SmithyEngraveCompletionPopUpContext>()->equipment;
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    equipmentImage->sprite = EquipmentSprite(piece->iconId);
    equipmentNameText->text = piece->equipmentName;
    equipmentLevelIcon->Setup(piece);
    runeField->Show(*piece);
    runeField->Select(static_cast<int>(piece->runeList.size()) - 1);  // the new one
    SoundService::Instance()->PlaySe(Sounds::kMade);
    co_return;
  }

 private:
  Ref<ui::Image> equipmentImage = scene["equipmentImage"];
  Ref<ui::Text> equipmentNameText = scene["equipmentNameText"];
  Ref<EquipmentIcon> equipmentLevelIcon = scene["equipmentLevelIcon"];
  Ref<SmithyRuneField> runeField = scene["runeField"];
  Ref<ui::Button> closeButton = scene["closeButton"];
};

const platform::Screen<SmithyAnimationPopUp> animation("SmithyAnimationPopUp");
const platform::Screen<SmithyCompletionPopUp> completion("SmithyCompletionPopUp");
const platform::Screen<SmithyEngraveCompletionPopUp> engraved("SmithyEngraveCompletionPopUp");

}  // namespace

}  // namespace Korvath
