/*
 * Declares the home screen: a context that names the view, and the view class with its scene
 * references and state. The overrides cover loading, arrival, change and the update of each frame,
 * while the private methods fall into loading, refreshing after a window closes, following the
 * controls, and the hero. Methods that return Step can be awaited, so one can finish before the
 * next begins. homeReport and the flags beside it are state kept between these calls.
 */
#pragma once
#include "events/event_points_manager.h"
#include "home/event_banner.h"
#include "home/home_chara.h"
#include "home/home_event_badge.h"
#include "home/home_event_banner_manager.h"
#include "home/home_icon_field.h"
#include "home/home_menu.h"
#include "home/home_sp_buttons.h"
#include "home/home_start_pop_ups.h"
#include "records/event_prize.h"
#include "records/home_report.h"
#include "screens/header.h"
#include "screens/side_menu.h"
#include "screens/view_base.h"
#include "screens/widgets/animator_objects.h"
#include "screens/widgets/buttons.h"
#include "screens/widgets/home_button_sub.h"

namespace Korvath {

struct HomeViewContext : ViewContext {
  std::string GetViewName() const override { return "HomeView"; }
};

// Where the player lands after the login and after every feature, and from where every feature is reached.
class HomeView : public ViewBase {
 public:
  using Context = HomeViewContext;

  // The only override here that returns a Step, so it can pause for an answer and go on later; the
  // three after it run through in one go.
  Step OnViewDidLoad(ViewLoadEvent event) override;
  void OnViewDidAdd(ViewLoadEvent event) override;
  void OnViewDidChange() override;
  void OnUpdate() override;

  void UpdateNotification() { homeSpButtons->RequestNotification(); }
  void OnMagicCloseClick() { homeIconField->Setup(); }  // the shop for premium currency has closed
  void OnUpdateEventPoint();

 private:
  // --- loading
  void BindControls();
  bool StartTutorial() const;
  Step GetHome();
  Step GetBackGround();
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
  // Hands back a callback for later instead of doing the work at once, so the destination is
  // needed before the player leaves.
  Callback<void()> AfterKaakun(int destination);
  void OnClickHelpButton();

  // --- the hero
  void OnMainCharaClickButton();
  // Takes one voice. Being const, it cannot set timer back, so a caller that wants the silence to
  // start over must do that itself.
  void Speak(i64 voice) const;
  void SpeakByItself();

  // Found without a name, unlike the members below, whose strings have to match the names used in
  // the scene. An entry renamed there must be renamed here as well.
  Ref<HomeMenu> menu = scene.Neighbour();
  Ref<HomeStartPopUps> startPopUps = scene.Neighbour();
  Ref<Header> header = scene["header"];
  Ref<SideMenu> sidemenu = scene["sidemenu"];

  Ref<ui::Image> backGroundImage = scene["backGroundImage"];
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

  // Begins as an empty report, not null, so it can be read before an answer from the server has
  // come.
  Shared<Models::HomeReport> homeReport = New<Models::HomeReport>();
  // Held by value with the defaults of its type: an empty poster list, no love bonuses and both
  // flags off.
  HomeStartPopUps::Content arrival;
  // Holds nothing until a prize has come, so it has to be tested before use.
  Shared<Models::EventPrize::Prize> eventPrizeInfo;  // comes with the hero's message
  bool isReportShown = false;
  bool isKaakun = false;    // the player wants to be guided
  bool isTutorial = false;  // only the tutorial speaks
  i64 mainCardId = 0;
  i64 backGroundId = 0;

  // Time counts only while nothing lies over the screen.
  std::size_t sceneCount = 0;
  // A float, since frames last fractions of a second, while the timers below hold whole numbers.
  float timerCount = 0;
  int timer = 0;  // seconds since the hero was last heard
  int eyeTimer = 0;
  int blinkType = 0;
};

}  // namespace Korvath
