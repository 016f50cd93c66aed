#include "assets/motion_helper.h"
#include "devtools/development_service.h"
#include "devtools/tool_screen.h"
#include "platform/outside/mailbox.h"
#include "platform/text.h"
#include "platform/ui/button.h"
#include "platform/ui/drop_down.h"
#include "platform/ui/scroll_rect.h"
#include "platform/ui/slider.h"
#include "platform/ui/text.h"
#include "platform/ui/text_input.h"
#include "platform/ui/toggle.h"
#include "records/card.h"
#include "records/card_helper.h"
#include "records/master_service.h"
#include "widgets/figures/uv_animation_tester.h"

namespace Korvath::Development {

namespace {

using Animation = Shared<Models::JobAnimation>;

// Those that the page does not name.
constexpr std::pair<const char*, int> kHeroes[] = {
    {"10524002", 1}, {"10834001", 1}, {"10223002", 1}, {"10523003", 2}, {"10123003", 2},
    {"10424001", 1}, {"10533002", 1}, {"10333003", 2}, {"10725002", 2}, {"10833003", 2},
    {"10424002", 1}, {"10423003", 2}, {"10624002", 1}, {"10125002", 1}, {"10134002", 1},
    {"10723003", 2}, {"10533003", 1}, {"50300000", 0}, {"50300001", 0}, {"50300002", 0},
    {"50300003", 0}, {"50300004", 0}, {"50300005", 0}, {"50300006", 0}, {"50300007", 0}};

int NumberIn(const Ref<ui::TextInput>& field, int otherwise) {
  return platform::ToInteger<int>(field->Text()).value_or(otherwise);
}

// The job whose motions a hero uses.
int GetValidJobId(const std::string& cardId) {
  const i64 id = CardHelper::ConvertGeneration1Image3dMotion(platform::ToInteger<i64>(cardId).value());
  return platform::ToInteger<int>(std::to_string(id).substr(0, 3)).value();
}

// Right-aligned, with three digits at least.
std::string Aligned(int number) {
  std::string digits = platform::Format("{0:000}", number);
  return std::string(digits.size() < 8 ? 8 - digits.size() : 0, ' ') + digits;
}

// A hero's motions, from both sides and in all its dresses.
class UVAnimatorCheckerView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    platform::Mailbox::Open("UVAnimatorChecker", "SetCards",
                            {this, [this](const std::string& raw) { SetCards(raw); }});
    DevelopmentService::ExternalCall("GetCards");
    co_return;
  }
  // Everything in the game goes by this clock.
  void OnViewWillRemove() override { Clock::SetTimeScale(1); }

  void OnLateUpdate() override {
    for (std::size_t i = 0; i < kTesters; ++i) {
      debugLogs[i]->text = GetMotionState(*testers[i]);
      absentTexts[i]->SetActive(testers[i]->CheckLoad() && !testers[i]->UVAnimator()->Valid());
    }
  }

 private:
  static constexpr std::size_t kTesters = 6;

  // --- the heroes
  void SetCards(const std::string& raw) {
    if (!cardIds.empty()) return;
    const JsonObject cards = Json::Deserialize(raw);
    if (!cards.IsNothing() && !cards.IsDictionary())
      throw std::runtime_error("the heroes to check are no map");
    for (const auto& [id, gender] : cards.Dictionary())
      SetUnimplementedCard(std::string(id), gender.As<int>());
    Initialize();
  }

  void Initialize() {
    for (const auto& [id, gender] : kHeroes) SetUnimplementedCard(id, gender);
    for (int job = 101; const Ref<ui::Button>& filter : jobFilters) {
      filter->OnPress(this, [this, filter, id = std::to_string(job++)] { SetCardIdButton(filter, id); });
    }
    loadButton->OnPress(this, [this] { Choose(inputField->Text(), genderList->Value() + 1); });
    SetCardIdButton(jobFilters[0], "503");
    timeSlider->OnChange(this, [](float speed) { Clock::SetTimeScale(speed); });
    stopButton->OnPress(this, [this] {
      if (Clock::TimeScale() == 0) {
        Clock::SetTimeScale(currentTimeScale);
      } else {
        currentTimeScale = Clock::TimeScale();
        Clock::SetTimeScale(0);
      }
    });
  }

  void SetUnimplementedCard(const std::string& id, int gender) {
    const bool isThere = std::ranges::any_of(cardIds, [&](const auto& card) { return card.first == id; });
    if (!isThere) cardIds.emplace_back(id, gender);
  }

  void SetCardIdButton(const Ref<ui::Button>& chosen, const std::string& jobId) {
    for (const Ref<ui::Button>& filter : jobFilters) filter->SetInteractable(filter != chosen);
    cardIdButtonContainer->content->DestroyChildren();
    for (const auto& [id, gender] : cardIds) {
      if (!id.starts_with(jobId)) continue;
      const Ref<ui::Button> button = cardIdButtonPrefab.Create(cardIdButtonContainer->content);
      button->text = id;
      button->OnPress(this, [this, id, gender] { Choose(id, gender); });
    }
  }

  void Choose(const std::string& cardId, int gender) {
    currentCardId = cardId;
    this->gender = gender;
    SetMotionList(cardId);
    Play(cardId, nullptr);
  }

  // --- the motions
  void SetMotionList(const std::string& cardId) {
    const i64 motionId =
        CardHelper::ConvertGeneration1Image3dMotion(platform::ToInteger<i64>(cardId).value());
    const int jobId = GetValidJobId(cardId);
    motionButtonContainer->content->DestroyChildren();
    commonMotionList = Offer([](const auto& row) {
      return row.cardId == 0 && row.jobId == 0 && row.jobRank == 0 && row.gender == 0;
    });
    const bool hasOwn = !Offer([&](const auto& row) { return row.cardId == motionId; }).empty();
    if (hasOwn) return;
    Offer([&](const auto& row) { return row.cardId == 0 && row.jobId == jobId && row.gender == gender; });
  }

  template <class Test>
  std::vector<Animation> Offer(Test test) {
    std::vector<Animation> offered;
    for (const Animation& row : MasterService::Instance()->Get<Queries::JobAnimations>().rows) {
      if (!test(*row)) continue;
      offered.push_back(row);
      const Ref<ui::Button> button = motionButtonPrefab.Create(motionButtonContainer->content);
      button->text = row->animationName;
      button->OnPress(this, [this, row] { Play(currentCardId, row); });
    }
    return offered;
  }

  // A hero that has no such motion does not delay the others.
  int LengthOf(const std::string& cardId, const std::string& motionName) const {
    Models::Card hero;
    hero.cardId = platform::ToInteger<i64>(cardId).value();
    hero.jobId = GetValidJobId(cardId);
    hero.jobRank = 1;
    hero.gender = gender;
    const Animation motion = Battle::MotionHelper::GetMotionData(hero, motionName);
    return motion ? motion->frames : 0;
  }

  void Play(const std::string& cardId, Animation motion) {
    if (!motion) {
      const auto idle = std::ranges::find(commonMotionList, "idle", &Models::JobAnimation::animationName);
      if (idle == commonMotionList.end()) return;
      motion = *idle;
    }
    const std::string& name = motion->animationName;
    // A sheet holds the beginning, the middle and the end of a motion, one after the other.
    std::string base = name;
    int start = 0, frames = motion->frames;
    const auto length = [&](const char* part) { return LengthOf(cardId, base + part); };
    for (const std::string_view part : {"_in", "_loop", "_out"}) {
      if (!name.ends_with(part)) continue;
      base.resize(name.size() - part.size());
      if (notLoopToggle->IsOn()) {
        frames = length("_in") + length("_loop") + length("_out");
      } else if (part != "_in") {
        start = length("_in") + (part == "_out" ? length("_loop") : 0);
      }
    }
    if (name == "idle_action") start = LengthOf(cardId, "idle");

    const std::string weapon =
        platform::Format("w{0}_{1}", NumberIn(weaponNumber, 101), NumberIn(weaponAttribute, 0));
    constexpr std::pair<int, int> kDresses[] = {{1, 1}, {2, 2}, {2, 3}};  // rank and type of the job
    for (std::size_t i = 0; i < kTesters; ++i) {
      const auto [rank, type] = kDresses[i / 2];
      testers[i]->Play(platform::ToInteger<i64>(cardId).value(), NumberIn(rarityInput, 0), rank, type, gender,
                       weapon, i % 2 == 0, name, start, frames, useUploaderToggle->IsOn());
    }
  }

  static std::string GetMotionState(const UVAnimationTester& tester) {
    std::string state =
        "current: " + Aligned(static_cast<int>(tester.UVAnimator()->CurrentFrame()) + 1) + "\n";
    for (const Ref<Object>& layer : tester.object.Parent()->Children()) {
      if (const auto animator = layer->Get<Korvath::UVAnimator>())
        state += layer->name + ": " + Aligned(animator->Order()) + "\n";
    }
    return state;
  }

  Template<ui::Button> cardIdButtonPrefab = scene["cardIdButtonPrefab"];
  Ref<ui::ScrollRect> cardIdButtonContainer = scene["cardIdButtonContainer"];
  Template<ui::Button> motionButtonPrefab = scene["motionButtonPrefab"];
  Ref<ui::ScrollRect> motionButtonContainer = scene["motionButtonContainer"];
  std::array<Ref<ui::Button>, 8> jobFilters = {
      {scene["jobFilter101"], scene["jobFilter102"], scene["jobFilter103"], scene["jobFilter104"],
       scene["jobFilter105"], scene["jobFilter106"], scene["jobFilter107"], scene["jobFilter108"]}};
  Ref<ui::Toggle> notLoopToggle = scene["notLoopToggle"];
  std::array<Ref<UVAnimationTester>, kTesters> testers = {{scene["tester1"], scene["tester2"],
                                                           scene["tester3"], scene["tester4"],
                                                           scene["tester5"], scene["tester6"]}};
  std::array<Ref<ui::Text>, kTesters> debugLogs = {{scene["debugLog1"], scene["debugLog2"],
                                                    scene["debugLog3"], scene["debugLog4"],
                                                    scene["debugLog5"], scene["debugLog6"]}};
  std::array<Ref<Object>, kTesters> absentTexts = scene["absentTexts"];  // where a hero has no sheets
  Ref<ui::TextInput> weaponNumber = scene["weaponNumber"];
  Ref<ui::TextInput> weaponAttribute = scene["weaponAttribute"];
  Ref<ui::Slider> timeSlider = scene["timeSlider"];
  Ref<ui::Button> stopButton = scene["stopButton"];
  Ref<ui::TextInput> inputField = scene["inputField"];
  Ref<ui::DropDown> genderList = scene["genderList"];
  Ref<ui::Button> loadButton = scene["loadButton"];
  Ref<ui::Toggle> useUploaderToggle = scene["useUploaderToggle"];
  Ref<ui::TextInput> rarityInput = scene["rarityInput"];

  int gender = 1;
  std::vector<Animation> commonMotionList;
  float currentTimeScale = 0;  // while the clock stands still
  std::string currentCardId;
  std::vector<std::pair<std::string, int>> cardIds;  // with the gender of each
};

const ToolScreen<UVAnimatorCheckerView> screen("UVAnimatorChecker");

}  // namespace

}  // namespace Korvath::Development
