#include "contexts/home.h"
#include "contexts/quest.h"
#include "core/time_helper.h"
#include "menus/header.h"
#include "net/commands/quests.h"
#include "platform/objects/scenes.h"
#include "platform/text.h"
#include "platform/ui/canvas.h"
#include "quest/event_button.h"
#include "records/expedition.h"
#include "services/rpc_service.h"
#include "services/sound_service.h"
#include "services/tutorial_service.h"
#include "services/user_service.h"
#include "stage/view_service.h"
#include "widgets/buttons/home_button_sub.h"
#include "widgets/buttons/tooltip_button.h"
#include "widgets/events/event_pin.h"
#include "widgets/events/event_points_manager.h"

namespace Korvath {

namespace {

constexpr int kThisView = 3;
constexpr int kQuests = 1, kExpeditions = 2;  // the places of badges
constexpr float kShutAlpha = 0.5f;

// Three gates: quests, expeditions, the heroes' own stories.
class QuestSelectView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  using StartWindow = QuestViewContext::StartWindowType;
  void ChangeQuestView(StartWindow window);
  Step CountDown(Countdown end);
  Step SetupBadges();

  Ref<TooltipButton> expeditionButton = scene["expeditionButton"];
  Ref<ui::Button> questButton = scene["questButton"];
  Ref<TooltipButton> loreButton = scene["loreButton"];
  Ref<Object> expeditionPlate = scene["expeditionPlate"];  // the gates' names
  Ref<Object> lorePlate = scene["lorePlate"];
  Ref<Object> expeditionInformationBadge = scene["expeditionInformationBadge"];  // one has come back
  Ref<ui::Text> countText = scene["countText"];                                  // an event ends
  Ref<Header> header = scene["header"];
  Ref<HomeButtonSub> returnButton = scene["returnButton"];
  Ref<ui::Button> backButton = scene["backButton"];
  Ref<EventPointsManager> eventPointsManager = scene["eventPointsManager"];
  Ref<Object> eventBadgeBase = scene["eventBadgeBase"];
  Template<EventPin> eventBadgePrefab = scene["eventBadgePrefab"];
  Ref<Object> eventButtonBase = scene["eventButtonBase"];
  Template<EventButton> eventButtonPrefab = scene["eventButtonPrefab"];
  std::vector<Ref<EventPin>> waitingPins;  // for the countdown that has their place
};

Step QuestSelectView::OnViewDidLoad(ViewLoadEvent) {
  constexpr int kIsBack = 2;
  SoundService::Instance()->Play(BgmKeys::Map);
  questButton->OnPress(this, [this] { ChangeQuestView(StartWindow::Quest); });
  expeditionButton->GetButton()->OnPress(this, [this] { ChangeQuestView(StartWindow::Expedition); });
  loreButton->GetButton()->OnPress(this, [this] { ChangeQuestView(StartWindow::Lore); });
  backButton->OnPress(this, [] { ChangeView<HomeViewContext>(); });
  returnButton->Setup();
  returnButton->onClickEvent.Add(this, [] { ChangeView<HomeViewContext>(); });
  const Models::UserStatus& status = *UserService::Instance()->status;
  const auto open = [](const Ref<TooltipButton>& gate, const Ref<Object>& plate, bool isOpen,
                       const char* opensAfter) {
    if (!isOpen) gate->Sleep(opensAfter);
    plate->GetOrAdd<ui::CanvasGroup>()->alpha = isOpen ? 1 : kShutAlpha;
  };
  open(loreButton, lorePlate, status.isCardQuestOpened, OpensAfter::kLore);
  open(expeditionButton, expeditionPlate, status.isExpeditionOpened, OpensAfter::kExpeditions);
  expeditionInformationBadge->SetActive(false);
  const bool isCounting = std::ranges::any_of(status.eventBadges, [](const auto& badge) {
    return badge->viewId == kThisView && badge->setId == kQuests;
  });
  StartStep(CountDown(Countdown(isCounting ? status.questRestTime : 0)));
  eventPointsManager->Setup(kThisView);

  const Models::QuestExpedition expeditions(
      co_await Ask(Commands::Expedition::GetExpeditionList(), "一覧の取得に失敗しました"));
  expeditionInformationBadge->SetActive(std::ranges::any_of(
      expeditions.status, [](const auto& expedition) { return expedition->state == kIsBack; }));
  co_await SetupBadges();
  co_await EventButton::SetupAll(eventButtonPrefab, eventButtonBase, kThisView);
}

Step QuestSelectView::SetupBadges() {
  constexpr platform::Vec2 kPlaces[] = {{0, 0}, {-4, 138}, {-251, 138}, {243, 138}};
  constexpr std::pair<int, float> kHigher[] = {{8, 8}, {5, 10}};  // the festivals of gifts and of winter
  const Shared<Models::UserStatus> status = UserService::Instance()->status;
  const List<Models::UserStatus::EventBadge> badges = status->eventBadges;
  for (const auto& badge : badges) {
    if (badge->viewId != kThisView) continue;
    const Ref<EventPin> pin = eventBadgePrefab.Create(eventBadgeBase);
    platform::Vec2 place = kPlaces[badge->setId > 0 && badge->setId < 4 ? badge->setId : 0];
    for (const auto& [festival, higher] : kHigher) {
      if (badge->setId == kQuests && badge->generalId1 == festival) place.y += higher;
    }
    co_await pin->Setup(badge, place);
    if (!pin) continue;
    if (badge->setId == kExpeditions && !status->isExpeditionOpened) {
      pin->SetGray();
    } else if (badge->setId == kQuests && countText->object.IsActive()) {
      pin->object.SetActive(false);
      waitingPins.push_back(pin);
    } else {
      pin->StartStep(pin->Pulse());
    }
  }
}

// Until an event's quests are over.
Step QuestSelectView::CountDown(Countdown end) {
  if (end.Rest() > 0) StartStep(EventPin::Pulse(countText));
  while (const i64 rest = end.Rest()) {
    countText->text = platform::Format("{0:00}:{1:00}", rest / 60, rest % 60);
    co_await platform::RealSeconds(end.UntilNext());
  }
  countText->object.SetActive(false);
  for (const Ref<EventPin>& pin : waitingPins) {
    pin->object.SetActive(true);
    pin->StartStep(pin->Pulse());
  }
}

void QuestSelectView::ChangeQuestView(StartWindow window) {
  const auto quests = std::make_shared<QuestViewContext>();
  quests->eStartWindow = window;
  ViewService::Instance()->ChangeView(quests);
  TutorialService::Instance()->OnCheckPoint();
}

const platform::Screen<QuestSelectView> screen("QuestSelectView");

}  // namespace

}  // namespace Korvath
