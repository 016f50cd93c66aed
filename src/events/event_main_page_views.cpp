#include "contexts/home.h"
#include "contexts/quest.h"
#include "core/config_service.h"
#include "core/path_helper.h"
#include "core/time_helper.h"
#include "events/event_prizes.h"
#include "net/commands/events.h"
#include "platform/objects/scenes.h"
#include "services/rpc_service.h"
#include "stage/popups.h"
#include "stage/view_service.h"
#include "widgets/buttons/buttons.h"
#include "widgets/events/event_pin.h"
#include "widgets/figures/ui_character.h"
#include "widgets/outside.h"

namespace Korvath {

// In the quest map's window of festivals, or on another of its tabs.
static void OpenQuests(const std::string& partId, int tabId) {
  const auto quests = std::make_shared<QuestViewContext>();
  QuestSelectMemory& memory = quests->memory.emplace();
  memory.partId = partId;
  memory.tabId = tabId;
  ViewService::Instance()->ChangeView(quests);
}

// The page of an event that gives prizes for points. It ends with the event, whoever looks at it.
class EventCommonPrizeMainPageBase : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent) override;
  void OnViewDidChange() override;

 protected:
  struct Ways {
    std::string eventId;
    RpcCommand data;
    std::string partId;  // on the quest map
    std::string prizes;  // the screen that lists them
    bool isPopup = true;
  };
  explicit EventCommonPrizeMainPageBase(Ways ways) : ways(std::move(ways)) {}

 private:
  void SetupNextPrize(const JsonObject& prize);
  void OnClickRewardButton() const;
  void OnClickDescriptionButton() const;
  Step LeaveAtEnd();

  Ref<ui::Button> closeButton = scene["closeButton"];
  Ref<ui::Button> descriptionButton = scene["descriptionButton"];
  Ref<ui::Button> questButton = scene["questButton"];
  Ref<ui::Button> rewardButton = scene["rewardButton"];
  Ref<UICharacter> uiCharacter = scene["uiCharacter"];
  int heroId = scene("heroId", 0);
  Ref<ui::Text> totalQuantity = scene["totalQuantity"];
  Ref<Object> rest = scene["rest"];  // until the next prize
  Ref<ui::Text> nextQuantity = scene["nextQuantity"];
  Template<WebViewWindow> webViewWindowPrefab = scene["webViewWindowPrefab"];
  Ref<Object> itemFrame = scene["itemFrame"];
  Ref<ItemIconCommon> itemIconCommon = scene["itemIconCommon"];
  Ref<ui::Text> itemName = scene["itemName"];
  Ref<Object> scenarioFrame = scene["scenarioFrame"];
  Ref<ui::Text> scenarioName = scene["scenarioName"];
  Ref<ui::Text> completeText = scene["completeText"];
  Ref<HomeLimitEventBadge> limitBadge = scene["limitBadge"];

  Ways ways;
  std::string action;            // the page that explains the event
  std::optional<Countdown> end;  // without one the server has not told it
};

Step EventCommonPrizeMainPageBase::OnViewDidLoad(ViewLoadEvent) {
  closeButton->OnPress(this, [] { ViewService::Instance()->BackView(); });
  descriptionButton->OnPress(this, [this] { OnClickDescriptionButton(); });
  questButton->OnPress(this, [this] { OpenQuests(ways.partId, 2); });
  rewardButton->OnPress(this, [this] { OnClickRewardButton(); });
  uiCharacter->ShowCharacterAsync(heroId, FacePattern::Joy);
  limitBadge->object.SetActive(false);
  const JsonObject answer = co_await RpcService::Instance()->CallWait(ways.data);
  const JsonDictionary data = answer.IsDictionary() ? answer.Dictionary() : JsonDictionary::Of({});
  const i64 rest = data.GetObject("quest_rest_time").As<i64>();
  if (answer.IsPrimitive() || rest > 0) end = Countdown(rest);
  totalQuantity->text = EventPointText(ways.eventId);
  nextQuantity->text = std::to_string(data.GetObject("next_quantity").As<i64>());
  action = data.GetObject("action").ToString();
  SetupNextPrize(data.GetObject("next_prize"));
}

void EventCommonPrizeMainPageBase::OnViewDidChange() {
  if (end) StartStep(LeaveAtEnd());
}

Step EventCommonPrizeMainPageBase::LeaveAtEnd() {
  const auto status = New<Models::UserStatus>();  // has the words for a rest of time
  if (end->Rest() > 0) limitBadge->AnimationStart();
  while ((status->questRestTime = end->Rest()) > 0) {
    limitBadge->SetTimeText("あと" + status->questRestTimeString());
    co_await platform::RealSeconds(end->UntilNext());
  }
  const auto message = std::make_shared<MessageBoxViewContext>();
  message->message = "この祭事は終了しました。";
  co_await ShowUntilClosed(message);
  ChangeView<HomeViewContext>();
}

void EventCommonPrizeMainPageBase::SetupNextPrize(const JsonObject& record) {
  const bool isComplete = !record.IsDictionary() || record.Dictionary().Count() == 0;
  completeText->object.SetActive(isComplete);
  rest->SetActive(!isComplete);
  itemFrame->SetActive(false);
  scenarioFrame->SetActive(false);
  if (isComplete) return;
  const Models::EventPointPrize prize(record.Dictionary());
  if (prize.quest) {
    scenarioFrame->SetActive(true);
    scenarioName->text = prize.GetName();
  } else if (prize.item || prize.recipe || prize.card) {
    itemFrame->SetActive(true);
    itemName->text = prize.GetName();
    ShowEventPrize(prize, itemIconCommon, false);
  }
}

void EventCommonPrizeMainPageBase::OnClickRewardButton() const {
  if (ways.isPopup) {
    ViewService::Instance()->AddModalView(ways.prizes);
  } else {
    ViewService::Instance()->ChangeView(ways.prizes);
  }
}

void EventCommonPrizeMainPageBase::OnClickDescriptionButton() const {
  const Configs::General& general = ConfigService::Instance().General;
  const std::string address = PathHelper::Combine(general.AppUri, general.OSPlatformPath(), action);
  if (general.IsSP()) {
    OpenPage(webViewWindowPrefab, object, address);
  } else {
    OpenOutside(address);
  }
}

namespace {

class Event17061501MainPageView : public EventCommonPrizeMainPageBase {
 public:
  Event17061501MainPageView()
      : EventCommonPrizeMainPageBase({"17061501", Commands::Event17061501::GetEventData(), "44",
                                      "Event17061501PrizesTabPopup", false}) {}
};

class Event17053101MainPageView : public EventCommonPrizeMainPageBase {
 public:
  Event17053101MainPageView()
      : EventCommonPrizeMainPageBase(
            {"17053101", Commands::Event17053101::GetEventData(), "45", "Event17053101PrizesTabPopup"}) {}
};

class Event17051102MainPageView : public EventCommonPrizeMainPageBase {
 public:
  Event17051102MainPageView()
      : EventCommonPrizeMainPageBase(
            {"17051102", Commands::Event17051102::GetEventData(), "48", "Event17051102PrizesPopup"}) {}
};

// Leads to the main quests and to those of the event.
class Event17051802MainPageView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent) override {
    closeButton->OnPress(this, [] { ViewService::Instance()->BackView(); });
    quest1Button->OnPress(this, [] { OpenQuests("0", 0); });
    quest2Button->OnPress(this, [] { OpenQuests("24", 2); });
    co_return;
  }

 private:
  Ref<ui::Button> quest1Button = scene["quest1Button"];
  Ref<ui::Button> quest2Button = scene["quest2Button"];
  Ref<ui::Button> closeButton = scene["closeButton"];
};

// Leads to the expeditions, once the player has them.
class Event17060801MainPageView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent) override {
    closeButton->OnPress(this, [] { ViewService::Instance()->BackView(); });
    tipObject->SetActive(false);
    if (UserService::Instance()->status->isExpeditionOpened) {
      questButton->OnPress(this, [] {
        const auto quests = std::make_shared<QuestViewContext>();
        quests->eStartWindow = QuestViewContext::StartWindowType::Expedition;
        ViewService::Instance()->ChangeView(quests);
      });
      co_return;
    }
    questButton->SetInteractable(false);
    const Ref<MouseOverArea> area = questButton->object.GetOrAdd<MouseOverArea>();
    area->m_eventOnPointEnter.Add(this, [this] { tipObject->SetActive(true); });
    area->m_eventOnPointExit.Add(this, [this] { tipObject->SetActive(false); });
  }

 private:
  Ref<ui::Button> questButton = scene["questButton"];
  Ref<ui::Button> closeButton = scene["closeButton"];
  Ref<Object> tipObject = scene["tipObject"];
};

const platform::Screen<Event17061501MainPageView> firefly("Event17061501MainPageView");
const platform::Screen<Event17053101MainPageView> hydrangeas("Event17053101MainPageView");
const platform::Screen<Event17051102MainPageView> carps("Event17051102MainPageView");
const platform::Screen<Event17051802MainPageView> quests("Event17051802MainPageView");
const platform::Screen<Event17060801MainPageView> expeditions("Event17060801MainPageView");

}  // namespace

}  // namespace Korvath
