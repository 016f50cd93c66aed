/*
 * Fetches the missions, sorts them into the pages of the tabs and lets the player receive the
 * prizes of one mission or of the visible page. LoadMissions rebuilds the shared lists and then
 * the rows, the counts and the texts made from them. It runs at the opening and again after prizes
 * were asked for, so what is shown follows the server's answer. Both ways of receiving share one
 * step handle, so that they do not overlap.
 */
#include "contexts/home.h"
#include "home/mission_prizes.h"
#include "net/commands/home.h"
#include "platform/drawing/look.h"
#include "platform/objects/scenes.h"
#include "platform/text.h"
#include "services/error_service.h"
#include "services/rpc_service.h"
#include "services/sound_service.h"
#include "services/user_service.h"
#include "stage/popups.h"
#include "stage/view_service.h"
#include "widgets/buttons/buttons.h"
#include "widgets/lists/scroll_pager.h"

namespace Korvath {

// The missions: what there is to do, today and at all, and what it gives.
class MissionView : public ViewBase {
 public:
  using Context = MissionViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  using Mission = Shared<Models::Mission>;
  // The tabs stand in the order of their missions' types; the last has all that are attained.
  enum Tab : int { Daily, Special, Secret, Weekly, Achieved, Tabs };

  // One row of a page. A press hands the stored mission to eventAchievementClick, which is read
  // only at that moment; so CreateRows may set it after Setup.
  class MissionFrame : public Component {
   public:
    Callback<void(Mission)> eventAchievementClick;

    void Setup(const Mission& mission);
    const Mission& MissionInfo() const { return missionInfo; }

   private:
    Ref<ui::Image> ground = scene.Neighbour();
    Ref<SwitchableImage> missionIcon = scene["missionIcon"];
    Ref<ui::Text> typeText = scene["typeText"];
    Ref<ui::Text> missionNameText = scene["missionNameText"];
    Ref<ui::Image> degreeImage = scene["degreeImage"];
    Ref<ui::Text> countText = scene["countText"];
    Ref<ui::Text> prizeNames = scene["prizeNames"];
    Ref<Object> prizeGrid = scene["prizeGrid"];
    Ref<Object> smallPrizeGrid = scene["smallPrizeGrid"];  // where there are more than four
    Template<ItemIconCommon> prizeSetPrefab = scene["prizeSetPrefab"];
    Ref<ui::Button> achievementButton = scene["achievementButton"];
    Ref<Object> settledImage = scene["settledImage"];
    platform::SpritePtr readySprite = scene["readySprite"];
    platform::SpritePtr settledSprite = scene["settledSprite"];
    Mission missionInfo;
  };

  // Stands below a secret mission that does not wait for ever.
  struct MissionLimitText : Component {
    Ref<ui::Text> text = scene["text"];
  };

  // One tab's widgets and its missions in the order shown. The pager's children are not a copy of
  // this list: deadline texts take places among them, so an index into one does not fit the other.
  struct Page : Component {
    Ref<ui::Text> messageText = scene["messageText"];
    Ref<ScrollPager> scrollPager = scene["scrollPager"];
    std::vector<Mission> missions;
  };

  // The one test for a prize that waits. The row's button, the sorting, the counts on the tabs and
  // the receiving of a whole page depend on it together.
  static bool IsReceivable(const Models::Mission& mission) { return mission.attained && !mission.confirmed; }

  void Bind();
  Step LoadMissions();
  void FormatMissionData();
  void CreateRows(int tab);
  void ShowCounts();
  void ShowDeadline(Tab tab, std::string_view label);
  void ShowEmptiness();
  int FirstTab() const;
  void ChooseTab(int tab);

  std::vector<i64> ReceivableInView() const;
  void CheckReceiveAll() { receiveAllButton->SetInteractable(!ReceivableInView().empty()); }
  Step ReceiveOne(Mission mission);
  Step ReceiveAll();
  Step ShowReceived(JsonCollection answer);
  void Start(Step step);

  Ref<TabRow> tabs = scene["tabs"];
  std::array<Ref<ui::Text>, Tabs> confirmedIcons = scene["confirmedIcons"];
  std::array<Ref<Page>, Tabs> frames = scene["frames"];
  Ref<ui::Text> noAchieveText = scene["noAchieveText"];
  Ref<ui::Text> noMissionText = scene["noMissionText"];
  Ref<ui::Button> receiveAllButton = scene["receiveAllButton"];
  Ref<ui::Button> closeButton = scene["closeButton"];
  Template<MissionFrame> missionFramePrefab = scene["missionFramePrefab"];
  Template<MissionLimitText> limitTextPrefab = scene["limitTextPrefab"];

  std::shared_ptr<Context> context;
  std::vector<Mission> missionAllList;
  // Runs either ReceiveOne or ReceiveAll; Start looks here before it takes another step.
  StepHandle receiving;
};

// --- A mission.

void MissionView::MissionFrame::Setup(const Mission& mission) {
  constexpr std::string_view kTypes[] = {"", "日課", "特別", "秘密", "週間"};
  missionInfo = mission;
  missionIcon->ChangeTexture(mission->categoryType);
  // Types count from 1, so the first name is a blank filler. Type 2 gives "特別"; 0, 5 or a negative
  // type gives an empty label instead of a read outside the table.
  const bool hasType = mission->missionType > 0 && mission->missionType < std::ssize(kTypes);
  typeText->text = hasType ? kTypes[mission->missionType] : "";
  missionNameText->text = mission->description;
  // A need of 0 would divide by zero below. With 30 of 120 done the bar fills to 0.25, and a count
  // beyond the need stops at 1.
  const i64 need = std::max<i64>(1, mission->needCount);
  degreeImage->fillAmount =
      mission->attained ? 1 : std::clamp(static_cast<float>(mission->keepCount) / need, 0.0f, 1.0f);
  countText->text =
      mission->attained ? "" : platform::Format("{0} / {1}", mission->keepCount, mission->needCount);
  // Five digits and more get the smaller type.
  countText->style.size = mission->keepCount < 10000 ? 14 : 12;
  prizeNames->text = PrizeNames(*mission);
  // CountPrizes and ShowPrizes pass over the same rows, so the number compared here is the number
  // of icons drawn. Four still go into the ordinary grid.
  ShowPrizes(*mission, prizeSetPrefab, CountPrizes(*mission) > 4 ? smallPrizeGrid : prizeGrid);

  // The settled mark and the button exclude each other: exactly one is visible. A mission not yet
  // attained shows the button, but it cannot be pressed.
  settledImage->SetActive(mission->attained && mission->confirmed);
  achievementButton->object.SetActive(!mission->attained || !mission->confirmed);
  achievementButton->SetInteractable(IsReceivable(*mission));
  achievementButton->OnPress(this, [this] { eventAchievementClick(missionInfo); });
  // An unattained mission keeps the ground that the row came with. Neither sprite nor colours are
  // set back here, so Setup counts on a fresh row, which is what CreateRows gives it.
  if (IsReceivable(*mission)) ground->sprite = readySprite;
  if (!mission->attained || !mission->confirmed) return;
  ground->sprite = settledSprite;
  missionNameText->color = countText->color = platform::look::kAsleepText;
}

// --- Opening.

Step MissionView::OnViewDidLoad(ViewLoadEvent event) {
  constexpr i64 kNothingWaits = 10220001, kSomethingWaits = 10220002;
  context = event.GetContext<Context>();
  // This already reads the chosen tab for the empty texts and the receive button. The tab is
  // settled only at the end of the opening, where ChooseTab works both out again.
  co_await LoadMissions();
  const JsonObject count = co_await RpcService::Instance()->CallWait(Commands::Mission::GetAttainsCount());
  if (count.IsNothing() || !count.IsPrimitive()) {
    ErrorService::ShowError(-1, "任務数の取得に失敗しました");
    co_return;
  }
  // The voice line of the player's main card depends on whether the count is zero.
  SoundService::Instance()->LoadAndPlay_Voice(UserService::Instance()->status->mainCardId,
                                              count.As<i64>() == 0 ? kNothingWaits : kSomethingWaits);
  Bind();
  // The groups of the context are one ahead of the tabs, because GroupNone takes 0: GroupSecret is
  // 3 and opens Secret, which is 2.
  const int first =
      context->selectGroupType == Context::GroupNone ? FirstTab() : context->selectGroupType - 1;
  // These two tabs are hidden while they have no missions, unless the screen is to open on one of
  // them. It is decided here only; a later reload leaves the tabs as they are.
  for (const Tab tab : {Secret, Weekly}) {
    tabs->Tabs()[tab]->object.SetActive(!frames[tab]->missions.empty() || first == tab);
  }
  // The tab row has to know the choice first, since ChooseTab calls functions that ask it which
  // tab is chosen.
  tabs->Choose(first);
  ChooseTab(first);
}

void MissionView::Bind() {
  closeButton->OnPress(this, [this] {
    RemoveSelf();
    context->onCloseEvent();
  });
  receiveAllButton->OnPress(this, [this] { Start(ReceiveAll()); });
  tabs->onChange.Add(this, [this](int tab) { ChooseTab(tab); });
  for (const Ref<Page>& page : frames) {
    const Ref<ScrollPager>& pager = page->scrollPager;
    // Receiving all covers just the page in view, so the button has to be judged anew when the
    // page is turned by a button or a flick.
    pager->LeftButton()->OnPress(this, [this] { CheckReceiveAll(); });
    pager->RightButton()->OnPress(this, [this] { CheckReceiveAll(); });
    pager->SetFlickEvent({this, [this] { CheckReceiveAll(); }});
  }
}

Step MissionView::LoadMissions() {
  // The old list stays in place until the answer has come.
  const JsonCollection answer = co_await AskList(Commands::Mission::Update(), "一覧の取得に失敗しました");
  missionAllList.clear();
  for (const JsonObject& mission : answer)
    missionAllList.push_back(New<Models::Mission>(mission.Dictionary()));
  // The order matters: the pages' lists come first, since rows, counts and texts are made from
  // them. CheckReceiveAll looks at the rows in the pager and so has to follow CreateRows.
  FormatMissionData();
  for (int tab = Daily; tab < Tabs; ++tab) CreateRows(tab);
  ShowCounts();
  ShowDeadline(Daily, "日次任務");
  ShowDeadline(Weekly, "週次任務");
  ShowEmptiness();
  CheckReceiveAll();
}

// Those that wait for the player first, those that are done last.
void MissionView::FormatMissionData() {
  // Rank 0 waits to be received, 1 is still to be done, 2 is received. A mission attained and
  // confirmed thus gets 2.
  const auto order = [](const Mission& mission) {
    return IsReceivable(*mission) ? 0 : mission->attained ? 2 : 1;
  };
  for (const Ref<Page>& page : frames) page->missions.clear();
  for (const Mission& mission : missionAllList) {
    // Types 1 to 4 go to pages 0 to 3, and others are dropped, which keeps the index within the
    // frames. An attained mission is listed twice, on its own page and on Achieved, as the same
    // shared object.
    if (mission->missionType < 1 || mission->missionType > Achieved) continue;
    frames[mission->missionType - 1]->missions.push_back(mission);
    if (mission->attained) frames[Achieved]->missions.push_back(mission);
  }
  // Stable, so missions of equal rank keep the order of the server's answer.
  for (const Ref<Page>& page : frames) std::ranges::stable_sort(page->missions, {}, order);
}

void MissionView::CreateRows(int tab) {
  const Page& page = *frames[tab];
  page.scrollPager->AllChildDestroy();
  for (const Mission& mission : page.missions) {
    const Ref<MissionFrame> row = missionFramePrefab.Create();
    page.scrollPager->SetChild(row->object);
    row->Setup(mission);
    row->eventAchievementClick = {this, [this](const Mission& pressed) { Start(ReceiveOne(pressed)); }};
    // Only the secret page has a deadline under single missions. The text becomes a child of the
    // pager in its own right, which ReceivableInView has to step over.
    if (const std::string deadline = DeadlineWords(mission->expireDate); tab == Secret && !deadline.empty()) {
      const Ref<MissionLimitText> limit = limitTextPrefab.Create();
      page.scrollPager->SetChild(limit->object);
      limit->text->text = deadline;
    }
  }
  page.scrollPager->CheckOverPage();
}

void MissionView::ShowCounts() {
  for (int tab = Daily; tab < Tabs; ++tab) {
    // Counts what waits to be received, not the length of the list; at zero the badge is hidden.
    const auto waiting =
        std::ranges::count_if(frames[tab]->missions, [](const Mission& it) { return IsReceivable(*it); });
    confirmedIcons[tab]->object.SetActive(waiting > 0);
    confirmedIcons[tab]->text = platform::ToText(static_cast<i64>(waiting));
  }
}

void MissionView::ShowDeadline(Tab tab, std::string_view label) {
  // Emptied first, so that a reload without a dated mission leaves no old deadline. Otherwise the
  // first mission in page order with a readable date speaks for the whole page.
  frames[tab]->messageText->text = "";
  for (const Mission& mission : frames[tab]->missions) {
    const std::string deadline = DeadlineWords(mission->expireDate);
    if (deadline.empty()) continue;
    frames[tab]->messageText->text = std::string(label) + deadline;
    return;
  }
}

// A list can also run out while it is open.
void MissionView::ShowEmptiness() {
  const int chosen = tabs->Chosen();
  const bool isEmpty = frames[chosen]->missions.empty();
  noAchieveText->object.SetActive(isEmpty && chosen == Achieved);
  noMissionText->object.SetActive(isEmpty && chosen != Achieved);
  frames[Achieved]->messageText->object.SetActive(!frames[Achieved]->missions.empty());
}

int MissionView::FirstTab() const {
  // Achieved wins as soon as it holds anything, even missions already received. Next comes Secret,
  // then Daily while something there is unattained. An empty Daily page counts as done, because
  // all_of holds for an empty range, and leads to Special.
  if (!frames[Achieved]->missions.empty()) return Achieved;
  if (!frames[Secret]->missions.empty()) return Secret;
  const bool isDayDone =
      std::ranges::all_of(frames[Daily]->missions, [](const Mission& mission) { return mission->attained; });
  return isDayDone ? Special : Daily;
}

void MissionView::ChooseTab(int chosen) {
  for (int tab = Daily; tab < Tabs; ++tab) frames[tab]->object.SetActive(tab == chosen);
  ShowEmptiness();
  CheckReceiveAll();
}

// --- Receiving.

std::vector<i64> MissionView::ReceivableInView() const {
  // Pages count from 1. With 10 places and 14 children, page 2 begins at 10 and ends at 14, cut
  // off by the number of children.
  const ScrollPager& pager = *frames[tabs->Chosen()]->scrollPager;
  const auto& rows = pager.GetChildrenObject();
  const int size = pager.OnePageShowNum(), begin = (pager.GetPageNum() - 1) * size;
  std::vector<i64> ids;
  for (int at = begin; at < std::min<int>(begin + size, std::ssize(rows)); ++at) {
    // A deadline text among the children has no MissionFrame and is passed over.
    const Ref<MissionFrame> row = rows[at]->Get<MissionFrame>();
    if (row && IsReceivable(*row->MissionInfo())) ids.push_back(row->MissionInfo()->missionId);
  }
  return ids;
}

void MissionView::Start(Step step) {
  // While one receiving runs, a further press is dropped, not queued.
  if (!receiving.IsRunning()) receiving = StartStep(std::move(step));
}

// Takes the mission by value: the press passes a reference to the row's own pointer, and
// LoadMissions destroys the rows before this step ends.
Step MissionView::ReceiveOne(Mission mission) {
  const JsonObject answer =
      co_await RpcService::Instance()->CallWait(Commands::Mission::Confirm({mission->missionId}));
  const auto prize = std::make_shared<MissionPrizeViewContext>();
  // An empty answer leaves missionInfo null, and MissionPrizeView then shows its error text.
  if (answer.Collection().Count() > 0)
    prize->missionInfo = New<Models::Mission>(answer.Collection().At(0).Dictionary());
  co_await ShowUntilClosed(prize);
  co_await LoadMissions();
}

Step MissionView::ReceiveAll() {
  // Taken before the question, so the player's yes applies to the rows that were in view at the
  // press.
  const std::vector<i64> ids = ReceivableInView();
  const auto question = std::make_shared<QuestionViewContext>(
      "この頁の達成した任務の報酬を\nまとめて受け取りますか？", "受け取る", "やめる");
  co_await ShowUntilClosed(question);
  // With nothing to receive no request is sent, even after a yes.
  if (!question->isYes || ids.empty()) co_return;
  const JsonObject answer = co_await RpcService::Instance()->CallWait(Commands::Mission::Confirm(ids));
  if (answer.IsCollection()) {
    co_await ShowReceived(answer.Collection());
  } else {
    // An answer that is no collection opens the prize window without a mission, which makes it
    // show its error.
    co_await ShowUntilClosed(std::make_shared<MissionPrizeViewContext>());
  }
  co_await LoadMissions();
}

Step MissionView::ShowReceived(JsonCollection answer) {
  const auto received = std::make_shared<MissionReceivingAllViewContext>();
  const auto kept = std::make_shared<MissionUnreceivingAllViewContext>();
  for (const JsonObject& record : answer) {
    const auto mission = New<Models::Mission>(record.Dictionary());
    // One limit is enough to put a mission among the kept ones, and so is an id of 0.
    const bool isReceived = mission->missionId != 0 && !mission->itemLimit && !mission->cardLimit;
    (isReceived ? received->missions : kept->missions).push_back(mission);
  }
  // The windows come one after the other, the second once the first is closed. A list without
  // missions opens none.
  if (!received->missions.empty()) co_await ShowUntilClosed(received);
  if (!kept->missions.empty()) co_await ShowUntilClosed(kept);
}

namespace {

// The name has to equal what MissionViewContext::GetViewName returns.
const platform::Screen<MissionView> screen("MissionView");

}  // namespace

}  // namespace Korvath
