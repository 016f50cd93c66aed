#include "events/event_prizes.h"
#include "net/commands/events.h"
#include "platform/objects/scenes.h"
#include "services/rpc_service.h"
#include "stage/step_back.h"
#include "widgets/buttons/buttons.h"
#include "widgets/lists/flick_handler.h"

namespace Korvath {

// All that an event gives, four prizes a page. It opens where the first open one stands.
class EventCommonPrizesPopupBase : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent) override;

 protected:
  using Prize = Models::EventPointPrize;
  struct Ways {
    std::string eventId;
    RpcCommand prizes;
    bool isByState = false;  // the tabs tell what has been received, not how hard it is to get
  };
  explicit EventCommonPrizesPopupBase(Ways ways) : ways(std::move(ways)) {}

 private:
  static constexpr int ChildCount = 4;

  class EventPrizeField : public Component {
   public:
    void SetUp(const Prize& prize);

   private:
    Ref<ui::Image> frame = scene.Neighbour();
    platform::SpritePtr openFrame = scene["openFrame"], receivedFrame = scene["receivedFrame"];
    Ref<ui::Image> pickUpFrame = scene["pickUpFrame"];
    Ref<ui::Image> totalPointIconImage = scene["totalPointIconImage"];
    Ref<ui::Text> totalPointText = scene["totalPointText"];
    Ref<ItemIconCommon> itemIconCommon = scene["itemIconCommon"];
    Ref<ui::Text> itemName = scene["itemName"];
    Ref<Object> receivedObject = scene["receivedObject"];
    float nameX = itemName->object.LocalPosition().x;
    std::array<platform::Color, 2> colors{totalPointText->color, itemName->color};
  };

  bool IsOnTab(const Prize& prize) const;
  void InitPagerNum();
  void CreateList();
  void OnClickPagerButton(int step);

  Ref<ui::Button> closeButton = scene["closeButton"];
  Ref<ui::Text> havingPoint = scene["havingPoint"];
  Ref<TabRow> tabs = scene["tabs"];
  std::array<Ref<EventPrizeField>, ChildCount> eventPrizeFields = scene["eventPrizeFields"];
  Ref<FlickHandler> flickHandler = scene["flickHandler"];
  Ref<ui::Button> leftButton = scene["leftButton"];
  Ref<ui::Button> rightButton = scene["rightButton"];
  Ref<ui::Text> pageNumText = scene["pageNumText"];
  Ref<ui::Text> none = scene["none"];

  Ways ways;
  List<Prize> eventPointPrizes = List<Prize>::Of(), shown;
  int pageNum = 1, maxPageNum = 1;
};

Step EventCommonPrizesPopupBase::OnViewDidLoad(ViewLoadEvent) {
  closeButton->OnPress(this, [this] { StepBack(*this); });
  leftButton->OnPress(this, [this] { OnClickPagerButton(-1); });
  rightButton->OnPress(this, [this] { OnClickPagerButton(1); });
  flickHandler->SetLister({this, [this](FlickHandler::Param flick) {
                             if (FlickHandler::isLeft(flick, FlickHandler::GestureAngle)) {
                               OnClickPagerButton(1);
                             } else if (FlickHandler::isRight(flick, FlickHandler::GestureAngle)) {
                               OnClickPagerButton(-1);
                             }
                           }});
  if (tabs) tabs->onChange.Add(this, [this](int) { InitPagerNum(); });
  havingPoint->text =
      ways.isByState
          ? std::to_string(UserService::Instance()->status->GetEventPointQuentityByEventId(ways.eventId))
          : EventPointText(ways.eventId);
  const JsonObject prizes = co_await RpcService::Instance()->CallWait(ways.prizes);
  for (const JsonObject& prize : prizes.Collection()) {
    eventPointPrizes->push_back(New<Prize>(prize.Dictionary()));
  }
  InitPagerNum();
}

bool EventCommonPrizesPopupBase::IsOnTab(const Prize& prize) const {
  if (!tabs) return true;
  const int tab = tabs->Chosen();
  if (!ways.isByState) return static_cast<int>(prize.tabCategory) == tab + 1;
  return tab == 0 || prize.received == (tab == 1);
}

void EventCommonPrizesPopupBase::InitPagerNum() {
  shown = eventPointPrizes.Where([this](const auto& prize) { return IsOnTab(*prize); });
  const int received =
      static_cast<int>(std::ranges::count_if(shown, [](const auto& prize) { return prize->received; }));
  maxPageNum = (static_cast<int>(shown.size()) + ChildCount - 1) / ChildCount;
  pageNum = std::min(received / ChildCount + 1, maxPageNum);
  none->object.SetActive(maxPageNum == 0);
  pageNumText->object.SetActive(maxPageNum > 0);
  for (const Ref<ui::Button>& button : {leftButton, rightButton}) button->object.SetActive(maxPageNum > 1);
  CreateList();
}

void EventCommonPrizesPopupBase::CreateList() {
  pageNumText->text = platform::Format("{0} / {1}", pageNum, maxPageNum);
  const int first = (std::max(pageNum, 1) - 1) * ChildCount;
  for (int row = 0; row < ChildCount; ++row) {
    const bool isThere = first + row < std::ssize(shown);
    eventPrizeFields[row]->object.SetActive(isThere);
    if (isThere) eventPrizeFields[row]->SetUp(*shown[first + row]);
  }
}

// Round and round.
void EventCommonPrizesPopupBase::OnClickPagerButton(int step) {
  if (maxPageNum == 0) return;
  pageNum = (pageNum - 1 + step + maxPageNum) % maxPageNum + 1;
  CreateList();
}

void EventCommonPrizesPopupBase::EventPrizeField::SetUp(const Prize& prize) {
  constexpr platform::Color kAsleep{167 / 255.0f, 167 / 255.0f, 167 / 255.0f, 1};
  constexpr float kRoomOfIcon = 60;
  frame->sprite = prize.received ? receivedFrame : openFrame;
  pickUpFrame->object.SetActive(!prize.received && prize.isPickUp);
  receivedObject->SetActive(prize.received);
  totalPointText->text = std::to_string(prize.totalPoint);
  itemName->text = prize.GetResourceKey().empty() ? prize.GetName() : prize.GetCompleteName();
  platform::Vec3 place = itemName->object.LocalPosition();
  place.x = nameX - (prize.quest ? kRoomOfIcon : 0);
  itemName->object.SetLocalPosition(place);
  ShowEventPrize(prize, itemIconCommon, true);
  totalPointText->color = prize.received ? kAsleep : colors[0];
  itemName->color = prize.received ? kAsleep : colors[1];
  totalPointIconImage->color.a = prize.received ? 0.5f : 1;
  itemIconCommon->ChangeGrayMode(prize.received);
}

namespace {

class Event17061501PrizesTabPopup : public EventCommonPrizesPopupBase {
 public:
  Event17061501PrizesTabPopup()
      : EventCommonPrizesPopupBase(
            {.eventId = "17061501", .prizes = Commands::Event17061501::GetEventPrizes()}) {}
};

class Event17053101PrizesTabPopup : public EventCommonPrizesPopupBase {
 public:
  Event17053101PrizesTabPopup()
      : EventCommonPrizesPopupBase(
            {.eventId = "17053101", .prizes = Commands::Event17053101::GetEventPrizes()}) {}
};

class Event17051102PrizesTabPopup : public EventCommonPrizesPopupBase {
 public:
  Event17051102PrizesTabPopup()
      : EventCommonPrizesPopupBase(
            {.eventId = "17033102", .prizes = Commands::Event17033102::GetEventPrizes(), .isByState = true}) {
  }
};

class Event17051102PrizesPopup : public EventCommonPrizesPopupBase {
 public:
  Event17051102PrizesPopup()
      : EventCommonPrizesPopupBase(
            {.eventId = "17051102", .prizes = Commands::Event17051102::GetEventPrizes()}) {}
};

const platform::Screen<Event17061501PrizesTabPopup> firefly("Event17061501PrizesTabPopup");
const platform::Screen<Event17053101PrizesTabPopup> hydrangeas("Event17053101PrizesTabPopup");
const platform::Screen<Event17051102PrizesTabPopup> blossoms("Event17051102PrizesTabPopup");
const platform::Screen<Event17051102PrizesPopup> carps("Event17051102PrizesPopup");

}  // namespace

}  // namespace Korvath
