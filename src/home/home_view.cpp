/*
 * Runs the home screen: loads the report, hero, background and badges, then reacts to presses,
 * closing windows and the passing of time. OnViewDidLoad() binds the controls and fills homeReport
 * and arrival; OnViewDidChange() draws the marks from the one and starts the popups with the
 * other. Later, when a window closes, UpdateData() fetches a new homeReport and UpdateHome()
 * redraws the marks and the navigator from it. Controls that lead elsewhere ask menu->IsFree() at
 * the moment of the press. OnUpdate() drives the hero's unasked lines and blinks.
 */
#include <cmath>

#include "contexts/birth.h"
#include "contexts/bonds.h"
#include "contexts/deck.h"
#include "contexts/events.h"
#include "contexts/facility.h"
#include "contexts/home.h"
#include "contexts/menus.h"
#include "contexts/quest.h"
#include "contexts/roster.h"
#include "contexts/tower.h"
#include "core/config_service.h"
#include "home/home_chara.h"
#include "home/home_event_badge.h"
#include "home/home_event_banner_manager.h"
#include "home/home_icon_field.h"
#include "home/home_menu.h"
#include "home/home_start_pop_ups.h"
#include "home/report_destinations.h"
#include "home/store_preparation.h"
#include "menus/header.h"
#include "menus/home_sp_buttons.h"
#include "menus/side_menu.h"
#include "net/commands/events.h"
#include "net/commands/home.h"
#include "platform/objects/scenes.h"
#include "platform/random.h"
#include "platform/text.h"
#include "records/event_prize.h"
#include "records/home_report.h"
#include "services/app_review_service.h"
#include "services/error_service.h"
#include "services/guest_service.h"
#include "services/rpc_service.h"
#include "services/save_data_service.h"
#include "services/sound_service.h"
#include "services/tutorial_service.h"
#include "services/user_service.h"
#include "stage/view_base.h"
#include "stage/view_service.h"
#include "widgets/buttons/buttons.h"
#include "widgets/buttons/home_button_sub.h"
#include "widgets/buttons/tooltip_button.h"
#include "widgets/events/event_banner.h"
#include "widgets/events/event_points_manager.h"
#include "widgets/figures/animator_objects.h"
#include "widgets/hung_scroll.h"

namespace Korvath {

// Where the player lands after the login and after every feature, and from where every feature is reached.
class HomeView : public HomeViewBase {
 public:
  using Context = HomeViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override;
  void OnViewDidAdd(ViewLoadEvent event) override;
  void OnUpdateByInventory() override { OnUpdateEventPoint(); }
  void OnViewDidChange() override;
  void OnUpdate() override;

  void OnMagicCloseClick() override { homeIconField->Setup(); }
  void OnUpdateEventPoint();

 private:
  // --- loading
  void BindControls();
  bool StartTutorial() const;
  Step GetHome();
  Step CreateEventBadge();
  Step ShowPictures();
  void ShowSession();

  // --- when something that lay over the screen closes
  Step UpdateData();
  void UpdateHome();
  void ChangeKaakun();
  void SetKaakun();
  void ShowMarks();
  void RefreshBadges();
  void CloseOptionEvent();
  void CloseHeaderEvent();
  void CloseSideEvent();
  void OnInformationCloseButtonClick(Shared<Models::HomeReport> report);

  // --- where the controls lead
  template <class Context>
  void LeadTo(const Ref<MoveButton>& button, bool isCheckPoint = true);
  void OnClickMenuButton();
  void OnInformationClick();
  Step ShowHeartMessage();
  void OnCloseMessageEffect();
  void OnKaakunClick();
  Callback<void()> AfterKaakun(int destination);
  void OnClickHelpButton();

  // --- the hero
  void OnMainCharaClickButton();
  void Speak(const std::vector<i64>& lines) const;  // one of them, by chance
  void SpeakByItself();

  Ref<HomeMenu> menu = scene.Neighbour();
  Ref<HomeStartPopUps> startPopUps = scene.Neighbour();
  Ref<Header> header = scene["header"];
  Ref<SideMenu> sidemenu = scene["sidemenu"];

  Ref<HungScroll> backGroundImage = scene["backGroundImage"];
  Ref<HomeChara> homeChara = scene["homeChara"];
  Ref<HomeButtonSub> homeButton = scene["homeButton"];
  Ref<MenuParentAnimatorObject> menuAnimator = scene["menuAnimator"];
  Ref<MoveButton> formationButton = scene["formationButton"];
  Ref<MoveButton> allUnitButton = scene["allUnitButton"];
  Ref<MoveButton> collectionButton = scene["collectionButton"];
  Ref<MoveButton> gachaButton = scene["gachaButton"];
  Ref<MoveButton> facilityButton = scene["facilityButton"];
  Ref<MoveButton> castleButton = scene["castleButton"];
  Ref<MoveButton> questButton = scene["questButton"];
  Ref<ui::Button> menuButton = scene["menuButton"];
  Ref<HomeSpButtons> homeSpButtons = scene["homeSpButtons"];

  // There are reports; the main hero has something to say; the navigator points at something.
  Ref<ui::Button> informationButton = scene["informationButton"];
  Ref<UILWFPlayer> informationLwf = scene["informationLwf"];
  Ref<ui::Button> heartInfoButton = scene["heartInfoButton"];
  Ref<UILWFPlayer> heartInfoLwf = scene["heartInfoLwf"];
  Ref<Object> kaakunObject = scene["kaakunObject"];
  Ref<ui::Button> kaakunButton = scene["kaakunButton"];
  Ref<UILWFPlayer> kaakunLwf = scene["kaakunLwf"];
  Ref<ui::Text> kaakunText = scene["kaakunText"];

  Ref<HomeEventBannerManager> eventBannerManager = scene["eventBannerManager"];
  Ref<EventFixBanner> eventFixBanner = scene["eventFixBanner"];
  Ref<HomeIconField> homeIconField = scene["homeIconField"];
  Ref<EventPointsManager> eventPointsManager = scene["eventPointsManager"];
  Ref<Object> eventBadgeBase = scene["eventBadgeBase"];
  Template<HomeEventBadge> eventBadgePrefab = scene["eventBadgePrefab"];

  Ref<ui::Button> helpButton = scene["helpButton"];
  Ref<Object> helpBlack = scene["helpBlack"];
  Ref<Object> helpObject = scene["helpObject"];
  Ref<ui::Button> helpImageButton = scene["helpImageButton"];
  Ref<ui::Text> helpBattleTowerText = scene["helpBattleTowerText"];
  Ref<ui::Text> userIdText = scene["userIdText"];
  Ref<ui::Text> serverTimeText = scene["serverTimeText"];

  // Starts as an empty report, not null, since the marks and the navigator read it even when a
  // tutorial skips GetHome() or the answer brings no report.
  Shared<Models::HomeReport> homeReport = New<Models::HomeReport>();
  HomeStartPopUps::Content arrival;
  Shared<Models::EventPrize::Prize> eventPrizeInfo;  // comes with the hero's message
  bool isReportShown = false;
  bool isKaakun = false;    // the player wants to be guided
  bool isTutorial = false;  // only the tutorial speaks
  i64 mainCardId = 0;

  // Time counts only while nothing lies over the screen.
  std::size_t sceneCount = 0;
  float timerCount = 0;
  int timer = 0;  // seconds since the hero was last heard
  int eyeTimer = 0;
  int blinkType = 0;
};

namespace {

using Mark = Models::HomeReport::Constants;

constexpr int kFirstTutorial = 1;
// How long the screen waits for pictures from outside; the rest of them come while it is in use.
constexpr float kPatience = 3;

// The main hero's lines.
constexpr i64 kGreeting = 10030020, kReports = 10030021;
constexpr int kFond = 50, kFonder = 100;  // trust levels
const std::vector<i64> kTapped{10030001, 10030002, 10030003}, kTappedFond{10030004, 10030005},
    kTappedFonder{10030006, 10030007, 10030008};
constexpr int kSilence = 180;  // seconds until the hero speaks unasked

// Seconds until each blink, and its kind.
constexpr std::array kEyeCounts{5, 2, 3};
// Runs parallel to kEyeCounts: blinkType indexes both and wraps at the length of this one, so an
// entry added here needs one there too.
constexpr std::array kEyeTypes{HomeChara::Constants::TypeBlink1, HomeChara::Constants::TypeBlink2,
                               HomeChara::Constants::TypeBlink3};

const platform::Screen<HomeView> screen("HomeView");

// Goes through the service on each call, so a status replaced in the meantime is seen by the next
// call. A status must already be there, since the pointer is dereferenced.
const Models::UserStatus& Status() {
  return *UserService::Instance()->status;
}

}  // namespace

// --- Loading.

Step HomeView::OnViewDidLoad(ViewLoadEvent event) {
  BindControls();
  // Must come before GetHome(), which passes isKaakun on in its request. StartTutorial() then
  // decides whether that request is made at all.
  ChangeKaakun();
  isTutorial = StartTutorial();
  if (!isTutorial) co_await GetHome();

  // Set before the greeting below, because Speak() stays silent while mainCardId is 0.
  mainCardId = Status().mainCardId;
  // The hero stands there when the hall appears, and is not waited for in it.
  homeChara->Setup(mainCardId, Status().mainCardRarity, Status().mainCardColorType);
  castleButton->SetActive(Status().isBattleTowerOpened);
  constexpr const char* kOpensLater = "1部2章12話突破で開放";
  helpBattleTowerText->text = Status().isBattleTowerOpened ? "久遠城に向かいます" : kOpensLater;
  if (IsPhone()) homeSpButtons->Setup();
  co_await backGroundImage->Hang(Status().background1);
  co_await CreateEventBadge();
  if (!Status().isBattleTowerOpened) {
    const Ref<TooltipButton> castle = castleButton->object.GetOrAdd<TooltipButton>();
    castle->Sleep(kOpensLater);
    castle->over = eventBadgeBase;
  }
  Speak({kGreeting});
  // Remembers how many scenes are open while nothing lies over this one; OnUpdate() counts time
  // only while the number is the same. Until this line has run the count is 0, so the clocks stand
  // still as long as a scene is open.
  sceneCount = platform::Scenes::Open().size();
  AppReviewService& reviews = AppReviewService::Instance();
  if (!isTutorial && reviews.CheckReserved(AppReviewType::GetCard)) reviews.OpenView(AppReviewType::GetCard);
  ShowSession();

  // The pictures load in a step of their own, so that giving up the wait does not stop them. If
  // they need 2 seconds, loading goes on then; if they need 10, it goes on after just over 3 and
  // the rest arrive later.
  const StepHandle pictures = StartStep(ShowPictures());
  const double begun = Clock::RealTime();
  co_await Until([&] { return !pictures.IsRunning() || Clock::RealTime() - begun > kPatience; });
  OnUpdateEventPoint();
  StartStep(PrepareStore());
}

// The heart button asks menu->IsFree() here because ShowHeartMessage() does not ask itself.
// ShowMarks() depends on that same answer, so onChange has to call it again; otherwise the marks
// would not follow the menu.
void HomeView::BindControls() {
  LeadTo<FormationViewContext>(formationButton);
  LeadTo<AllUnitViewContext>(allUnitButton, false);
  LeadTo<CollectionViewContext>(collectionButton, false);
  LeadTo<GachaViewContext>(gachaButton);
  LeadTo<FacilityViewContext>(facilityButton);
  LeadTo<BattleTowerViewContext>(castleButton);
  LeadTo<QuestSelectViewContext>(questButton);
  menuButton->OnPress(this, [this] { OnClickMenuButton(); });
  informationButton->OnPress(this, [this] { OnInformationClick(); });
  heartInfoButton->OnPress(this, [this] {
    if (menu->IsFree()) StartStep(ShowHeartMessage());
  });
  kaakunButton->OnPress(this, [this] { OnKaakunClick(); });
  helpButton->OnPress(this, [this] { OnClickHelpButton(); });
  helpImageButton->OnPress(this, [this] { OnClickHelpButton(); });
  homeChara->onClickEvent.Add(this, [this] { OnMainCharaClickButton(); });
  homeButton->onClickEvent.Add(this, [this] { menu->OnHomeButtonClick(); });
  menu->onChange = {this, [this] {
                      header->SetButtonEnabled(menu->IsFree());
                      ShowMarks();
                    }};
  header->closeOptionEvent.Add(this, [this] { CloseOptionEvent(); });
  header->closeWindowEvent.Add(this, [this] { CloseHeaderEvent(); });
  sidemenu->onCloseEvent.Add(this, [this] { CloseSideEvent(); });
  homeSpButtons->onWindowClosed.Add(this, [this] { StartStep(UpdateData()); });
}

// Whether one runs from here on.
bool HomeView::StartTutorial() const {
  // Only the first tutorial is started here, and only if none is running. already() is asked again
  // at the end, so the result covers one that was running before as well as one begun just now.
  const Ref<TutorialService> tutorials = TutorialService::Instance();
  const auto& open = Status().tutorialIds;
  const bool isFirst =
      std::ranges::any_of(open, [](const auto& tutorial) { return tutorial->tutorialId == kFirstTutorial; });
  if (isFirst && !tutorials->already()) tutorials->TutorialStart(kFirstTutorial);
  return tutorials->already();
}

Step HomeView::GetHome() {
  const JsonObject body = co_await RpcService::Instance()->CallWait(Commands::Home::Get(!isKaakun));
  // Tested before IsPrimitive(): an empty answer is not reported as an error, and leaves
  // homeReport and arrival as they were.
  if (body.IsNothing()) co_return;
  if (body.IsPrimitive()) {
    ErrorService::ShowError(ErrorCode::Default, "本殿情報の取得に失敗しました");
    co_return;
  }
  const JsonDictionary home = body.Dictionary();
  const Reader in(home);
  // An answer without a report object keeps the present homeReport, so the pointer does not become
  // null here.
  if (const auto report = in.Rec<Models::HomeReport>("report", When::Object)) homeReport = report;
  // Missing posters become an empty list, because ShowAll() calls empty() on it straight away. The
  // love bonuses get no such fallback, because there ShowAll() asks whether a list exists.
  arrival = {.posterList = in.Recs<Models::Poster>("poster", Missing::AlwaysEmpty),
             .loveBonusList = in.Recs<Models::LoveBonus>("love_bonus"),
             .isDuringQuest = in.Flag("has_quest"),
             .isDuringBattleTower = in.Flag("has_battle_tower")};
}

Step HomeView::CreateEventBadge() {
  const List<Models::UserStatus::EventBadge> badges = Status().eventBadges;
  for (const auto& badge : badges) {
    // Badges meant for other views are left out. Each remaining one is set up before the next is
    // created.
    if (badge->viewId != Models::UserStatus::EventBadge::Constants::ViewIdHome) continue;
    co_await eventBadgePrefab.Create(eventBadgeBase)->Setup(badge);
  }
}

// One after the other, so that most connections stay free for the game server.
Step HomeView::ShowPictures() {
  // The hero's loading was begun by Setup() in OnViewDidLoad(). This only waits for it, so that
  // the hero comes ahead of the banners and icons.
  co_await Until([this] { return homeChara->HasCome(); });
  co_await eventBannerManager->Setup();
  if (const auto& banner = Status().eventFixBanner) {
    eventFixBanner->object.SetActive(true);
    co_await eventFixBanner->Setup(banner);
  }
  co_await homeIconField->Setup();
}

// For testers, who play on several servers.
void HomeView::ShowSession() {
  // Any key other than "production" shows both lines. The texts are filled in either way and
  // merely hidden in production.
  const bool isShown = ConfigService::Instance().General.ENVIROMENT_KEY != "production";
  userIdText->object.SetActive(isShown);
  serverTimeText->object.SetActive(isShown);
  const std::string& userId =
      GuestService::Enabled() ? GuestService::Instance()->UserId() : UserService::Instance()->userId;
  userIdText->text = platform::Format("ユーザID: {0}", userId);
  serverTimeText->text = platform::Format("サーバ時間: {0}", Status().requestAt);
}

void HomeView::OnUpdateEventPoint() {
  eventPointsManager->Setup(Models::UserStatus::EventPoints::Constants::DispViewIdHome);
}

void HomeView::OnViewDidAdd(ViewLoadEvent event) {
  constexpr i32 kHere = Models::UserStatus::BgmPlayerStatus::Constants::DispIdHome;
  SoundService::Instance()->Play(UserService::Instance()->MusicIn(kHere, "bgm_001"));
  menuAnimator->PlayAnimation();
}

void HomeView::OnViewDidChange() {
  homeButton->Setup();
  // While the heart mark is due, the reports mark waits: with two reports and MarkIdHeart only the
  // heart shows, and OnCloseMessageEffect() brings the reports mark back. UpdateHome() makes no
  // such exception, so after a refresh both can show.
  isReportShown = !homeReport->reports.empty() && homeReport->changeMarkId != Mark::MarkIdHeart;
  ShowMarks();
  SetKaakun();
  if (!isTutorial) startPopUps->Show(arrival);
}

// --- When something that lay over the screen closes.

Step HomeView::UpdateData() {
  const JsonObject body = co_await RpcService::Instance()->CallWait(Commands::Report::GetReports(!isKaakun));
  // Here the body itself is the report, where GetHome() finds it under "report". An empty answer
  // is not an error: the old homeReport stays and is drawn again. Any other primitive shows the
  // error and leaves the marks as they were.
  if (body.IsPrimitive() && !body.IsNothing()) {
    ErrorService::ShowError(ErrorCode::Default, "報告情報の取得に失敗しました");
    co_return;
  }
  if (body.IsDictionary()) homeReport = New<Models::HomeReport>(body.Dictionary());
  UpdateHome();
}

void HomeView::UpdateHome() {
  isReportShown = !homeReport->reports.empty();
  ShowMarks();
  SetKaakun();
}

// Only reads the setting. SetKaakun() must follow to bring it to the screen, and a request that
// passes isKaakun on must come after this.
void HomeView::ChangeKaakun() {
  isKaakun = SaveDataService::Instance()->GetValue(SaveDataKeys::EnableNavigation).As<i32>() == 1;
}

// Needs both the player's wish and a navigator report. The early return keeps the message from
// being read from a report that is not there.
void HomeView::SetKaakun() {
  const bool isShown = isKaakun && homeReport->kaakunReport;
  kaakunObject->SetActive(isShown);
  kaakunButton->SetInteractable(isShown);
  if (!isShown) return;
  kaakunText->text = homeReport->kaakunReport->message;
  kaakunLwf->LoadOverButton();
}

// They go with the controls.
void HomeView::ShowMarks() {
  // isReportShown and changeMarkId keep their values while the menu hides the marks, so calling
  // this again once the menu is free brings them back.
  const bool isReport = menu->IsFree() && isReportShown;
  informationButton->object.SetActive(isReport);
  if (isReport) informationLwf->LoadOverButton();
  informationLwf->OnSetVisible(isReport);

  const bool isHeart = menu->IsFree() && homeReport->changeMarkId == Mark::MarkIdHeart;
  heartInfoButton->object.SetActive(isHeart);
  if (isHeart) heartInfoLwf->LoadOverButton();
  heartInfoLwf->OnSetVisible(isHeart);
}

void HomeView::RefreshBadges() {
  header->UpdateNotification();
  if (IsPhone()) homeSpButtons->RequestNotification();
}

// If a navigator report is already here, SetKaakun() is enough to show or hide it. If not, the
// navigator stays hidden until UpdateData() has its answer and draws it through UpdateHome().
void HomeView::CloseOptionEvent() {
  ChangeKaakun();
  if (!homeReport->kaakunReport) StartStep(UpdateData());
  SetKaakun();
}

void HomeView::CloseHeaderEvent() {
  StartStep(UpdateData());
  StartStep(backGroundImage->Hang(Status().background1));
  if (IsPhone()) homeSpButtons->RequestNotification();
}

// The setting is read first because CloseHeaderEvent() starts a request that passes isKaakun on.
void HomeView::CloseSideEvent() {
  ChangeKaakun();
  SetKaakun();
  CloseHeaderEvent();
}

// The popup hands back a report that is taken over whole, so no request is made. The assignment
// has to come first, because UpdateHome() draws from homeReport.
void HomeView::OnInformationCloseButtonClick(Shared<Models::HomeReport> report) {
  homeReport = report;
  ChangeKaakun();
  UpdateHome();
  RefreshBadges();
}

// --- Where the controls lead.

template <class Context>
void HomeView::LeadTo(const Ref<MoveButton>& button, bool isCheckPoint) {
  // Assigned, not added, so a second call for the same button replaces its destination. Inside
  // this template Context is the destination named by the caller, not the class's alias for
  // HomeViewContext. The flag is copied into the callback, as the parameter is gone by the time of
  // a press.
  button->onClickEvent = {this, [this, isCheckPoint] {
                            if (!menu->IsFree()) return;
                            ViewService::Instance()->ChangeView(std::make_shared<Context>());
                            if (isCheckPoint) TutorialService::Instance()->OnCheckPoint();
                          }};
}

void HomeView::OnClickMenuButton() {
  if (!menu->IsFree()) return;
  ViewService::Instance()->AddModalView(std::make_shared<SuperMenuViewContext>());
  TutorialService::Instance()->OnCheckPoint();
}

void HomeView::OnInformationClick() {
  if (!menu->IsFree()) return;
  Speak({kReports});
  const auto context = std::make_shared<HomeInformationPopUpContext>();
  context->homeReport = homeReport;
  context->onCloseEvent.Add(
      this, [this](const Shared<Models::HomeReport>& report) { OnInformationCloseButtonClick(report); });
  ViewService::Instance()->AddModalView(context);
}

Step HomeView::ShowHeartMessage() {
  const JsonObject body =
      co_await RpcService::Instance()->CallWait(Commands::Event17020801::GetMainCardMessage());
  const Models::EventPrize answer(body.Dictionary());
  // Kept in a member because it is needed when the message closes, after this step is over. An
  // answer without a prize also clears the one from an earlier message.
  eventPrizeInfo = answer.prize;
  // animationStatus picks the scene: 2 gives "EventMessage2View". If that scene is not known, the
  // closing routine runs straight away, so the heart still goes out and a prize is still shown.
  const std::string screen =
      answer.messageInfo ? platform::Format("EventMessage{0}View", answer.messageInfo->animationStatus) : "";
  if (!platform::Scenes::IsKnown(screen)) {
    OnCloseMessageEffect();
    co_return;
  }
  const auto context = std::make_shared<EventMessageBaseViewContext>();
  context->messageInfo = answer.messageInfo;
  context->closeWindow = {this, [this] { OnCloseMessageEffect(); }};
  ViewService::Instance()->AddView(screen, context);
}

// Puts out the heart in the local report without a request, which lets a reports mark held back by
// OnViewDidChange() appear. A prize opens only now, after the message.
void HomeView::OnCloseMessageEffect() {
  homeReport->changeMarkId = Mark::MarkIdNormal;
  isReportShown = !homeReport->reports.empty();
  ShowMarks();
  if (!eventPrizeInfo) return;
  const auto context = std::make_shared<EventMessagePrizeViewContext>();
  context->prize = eventPrizeInfo;
  ViewService::Instance()->AddModalView(context);
}

void HomeView::OnKaakunClick() {
  if (!menu->IsFree() || !homeReport->kaakunReport) return;
  const Models::HomeReport::Report& report = *homeReport->kaakunReport;
  OpenReportDestination(report.destinationType, AfterKaakun(report.destinationType), report.cardSeqId);
}

// What to refresh when the player comes back from there.
Callback<void()> HomeView::AfterKaakun(int destination) {
  // The setting may have changed there, so it is read before the request, as in
  // CloseOptionEvent(); here the reports are fetched in any case.
  if (destination == Mark::TypeDestinationOption) {
    return {this, [this] {
              ChangeKaakun();
              StartStep(UpdateData());
              SetKaakun();
            }};
  }
  // The range test relies on the order of the constants from weapon to item: a new destination
  // numbered between them would count as changing no badge. For these and TypeDestinationMagic
  // only the reports are fetched.
  const bool changesNoBadge = (destination >= Mark::TypeDestinationInventoryWeapon &&
                               destination <= Mark::TypeDestinationInventoryItem) ||
                              destination == Mark::TypeDestinationMagic;
  return {this, [this, changesNoBadge] {
            StartStep(UpdateData());
            if (!changesNoBadge) RefreshBadges();
          }};
}

void HomeView::OnClickHelpButton() {
  if (!menu->IsFree()) return;
  // Worked out once before the loop, because the loop changes the state it is read from.
  // helpObject is moved after helpBlack, so it ends up as the last of the two.
  const bool isShown = !helpObject->IsActive();
  for (const Ref<Object>& part : {helpBlack, helpObject}) {
    part->SetActive(isShown);
    part->MoveLast();
  }
}

// --- The hero.

void HomeView::Speak(const std::vector<i64>& lines) const {
  // Silent if the setting is off or no main card is set. timer is not touched here, so callers
  // that want the silence to start over reset it themselves.
  const bool maySpeak = SaveDataService::Instance()->GetValue(SaveDataKeys::EnableHomeVoice).As<bool>();
  if (maySpeak && mainCardId > 0) SoundService::Instance()->LoadAndPlay_Voice(mainCardId, lines);
}

void HomeView::OnMainCharaClickButton() {
  // Trust 49 picks from kTapped, 50 and 99 from kTappedFond, and 100 from kTappedFonder.
  const int trust = Status().mainCardTrustLevel;
  Speak(trust < kFond ? kTapped : trust < kFonder ? kTappedFond : kTappedFonder);
  timer = 0;
}

void HomeView::SpeakByItself() {
  // The division cuts the chance into bands. With a fond hero 0 to 34, 35 to 69 and 70 to 99 give
  // 10030014, 10030015 and 10030016; otherwise every 25 steps move on by one line, so 60 gives
  // 10030012. Speak() gets a single line and has nothing left to choose.
  const int chance = Random::Range(0, 100);
  const bool isFond = Status().mainCardTrustLevel >= kFond;
  Speak({isFond ? 10030014 + chance / 35 : 10030010 + chance / 25});
}

void HomeView::OnUpdate() {
  // The clocks stop here without being reset, and go on from where they were once the number of
  // scenes is the same again.
  if (platform::Scenes::Open().size() != sceneCount) return;
  timerCount += Clock::FrameTime();
  if (timerCount < 1) return;
  // Carries the rest over so that the seconds do not drift: 0.98 plus a frame of 0.05 makes 1.03,
  // counts one second and leaves 0.03. A frame of several seconds still counts as one.
  timerCount = std::fmod(timerCount, 1.0f);
  ++eyeTimer;
  if (++timer >= kSilence) {
    SpeakByItself();
    timer = 0;
  }
  // eyeTimer goes back to 0 at each blink, so the remainder is 0 just when the wait is over:
  // blinks come after 5, 2 and 3 seconds, then the round of 10 begins again.
  if (eyeTimer % kEyeCounts[blinkType] != 0) return;
  homeChara->StartBlink(kEyeTypes[blinkType]);
  eyeTimer = 0;
  blinkType = (blinkType + 1) % static_cast<int>(kEyeTypes.size());
}

}  // namespace Korvath
