/*
 * Plays the daily login bonus as one sequence that moves on with presses of a button.
 * OnViewDidLoad fills the scene from the record, and once the view is added Present takes over: it
 * stamps today's icon, shows the gift in LoginBonusGetPopUp, tells of the next day and gives the
 * total bonus if it is due. The steps share isPressed, which the button sets and Press waits for,
 * and today, the index into the list of days. At the end the view removes itself and then calls
 * the close callback.
 */
#include "contexts/home.h"
#include "contexts/login_bonus.h"
#include "core/config_service.h"
#include "core/path_helper.h"
#include "home/login_bonus_day.h"
#include "platform/objects/scenes.h"
#include "platform/objects/tween.h"
#include "platform/text.h"
#include "stage/view_service.h"
#include "widgets/figures/lwf_player.h"
#include "widgets/outside.h"

namespace Korvath {

// The gift of the day, for a week at a time, and one for many days in all.
class LoginBonusView : public ViewBase {
 public:
  using Context = LoginBonusViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override;
  void OnViewDidAdd(ViewLoadEvent) override { StartStep(Present()); }

 private:
  static constexpr int kDays = 7;
  using Total = Models::LoginBonus::TotalBonus;

  void ShowDays(int first);
  void ShowFace(std::string_view label);
  void ShowTotal(const Total& total);
  Step Present();
  Step TellNextDay();
  Step GiveTotal();
  Step Press();
  Step ShowGift(LoginReward reward, bool isTotal);
  void OpenInfo();

  Ref<ui::Text> totalCountText = scene["totalCountText"];
  Ref<ui::Text> seqCountText = scene["seqCountText"];
  Ref<ui::Text> balloonText = scene["balloonText"];
  std::array<Ref<LoginBonusIcon>, kDays> days = scene["days"];
  Ref<Object> jewelsAnime = scene["jewelsAnime"];  // while the next week comes
  Ref<UILWFPlayer> kaakunLwf = scene["kaakunLwf"];
  Ref<ItemIconCommon> getIcon = scene["getIcon"];
  Ref<Object> getAnime = scene["getAnime"];  // it has been received
  Ref<ui::Text> specialTotalText = scene["specialTotalText"];
  Ref<ui::Text> specialItemNameText = scene["specialItemNameText"];
  Ref<ui::Button> infoButton = scene["infoButton"];
  Ref<ui::Button> nextButton = scene["nextButton"];
  Template<WebViewWindow> webViewWindowPrefab = scene["webViewWindowPrefab"];

  std::shared_ptr<Context> context;
  Shared<Models::LoginBonus> info;
  Ref<Movie> kaakunEmotion;
  int today = 0;
  bool isPressed = false;
};

Step LoginBonusView::OnViewDidLoad(ViewLoadEvent event) {
  context = event.GetContext<Context>();
  // A null record is replaced by a new one, so the later steps can read info without a check.
  info = context->loginBonusInfo ? context->loginBonusInfo : New<Models::LoginBonus>();
  // Only the first seven days are searched, so today lies between 0 and 6 and fits the array of
  // icons.
  today = TodayOf(info->legularBonusList, kDays);
  totalCountText->text = platform::ToText(info->totalCount);
  seqCountText->text = platform::ToText(info->seqCount);
  balloonText->text = "主様！\nご入界ありがとうございます!\n本日の入界報奨をお納めください！";
  // Until this callback has found the face, kaakunEmotion is null and ShowFace does nothing, so
  // the sequence need not wait for the figure.
  kaakunLwf->Load({this, [this](const Ref<Movie>& figure) {
                     const Ref<Movie> head = figure ? figure->Find("head") : nullptr;
                     if (head) kaakunEmotion = head->Find("face");
                   }});
  ShowDays(0);
  jewelsAnime->SetActive(false);
  getAnime->SetActive(false);
  getIcon->object.SetActive(!info->totalBonusList.empty());
  if (!info->totalBonusList.empty()) ShowTotal(*info->totalBonusList[0]);
  nextButton->OnPress(this, [this] { isPressed = true; });
  infoButton->OnPress(this, [this] { OpenInfo(); });
  co_return;
}

// first is 0 for the first week and 7 for the second. With 10 days and first at 7, icons 0 to 2
// show days 7 to 9 and the other four are hidden.
void LoginBonusView::ShowDays(int first) {
  for (int at = 0; at < kDays; ++at) {
    const bool isThere = first + at < std::ssize(info->legularBonusList);
    days[at]->object.SetActive(isThere);
    if (!isThere) continue;
    const Models::LoginBonus::Bonus& day = *info->legularBonusList[first + at];
    days[at]->Setup(RewardOf(day), day.state);
  }
}

void LoginBonusView::ShowFace(std::string_view label) {
  if (kaakunEmotion) kaakunEmotion->GotoAndStop(label);
}

void LoginBonusView::ShowTotal(const Total& total) {
  const LoginReward reward = RewardOf(total);
  specialTotalText->text = platform::Format("通算  {0}日   達成で", total.loginTotal);
  specialItemNameText->text = reward.Words() + " 獲得";
  reward.ShowIn(*getIcon);
}

// --- The presentation, from press to press.

Step LoginBonusView::Press() {
  // Cleared before the wait, so a press made during an animation or a popup does not skip the next
  // step.
  isPressed = false;
  co_await Until([this] { return isPressed; });
}

// The popup gets its own shared copy of the reward, and isTotal chooses between its two titles.
// The sequence goes on only after the popup is closed.
Step LoginBonusView::ShowGift(LoginReward reward, bool isTotal) {
  const auto gift = std::make_shared<LoginBonusGetPopUpContext>();
  gift->reward = std::make_shared<LoginReward>(reward);
  gift->isTotal = isTotal;
  co_await ShowUntilClosed(gift);
}

Step LoginBonusView::Present() {
  if (!info->legularBonusList.empty()) {
    co_await Press();
    ShowFace("happy");
    days[today]->PlayStamp();
    co_await Seconds(1);
    co_await ShowGift(RewardOf(*info->legularBonusList[today]), false);
    co_await TellNextDay();
  }
  // Leaves time to read about the next day. Where there are no days, this is the first press the
  // sequence waits for.
  co_await Press();
  if (!info->totalBonusList.empty() && info->totalBonusList[0]->state == LoginBonusIcon::Today)
    co_await GiveTotal();
  RemoveSelf();
  context->onCloseEvent();
}

Step LoginBonusView::TellNextDay() {
  ShowFace("normal");
  // On the last day of the list there is nothing to announce, and the balloon keeps its words.
  if (today + 1 >= std::ssize(info->legularBonusList)) co_return;
  const LoginReward next = RewardOf(*info->legularBonusList[today + 1]);
  balloonText->text = platform::Format("次回の入界報奨は\n<color=yellow>{0}</color>\nです！", next.Words());
  // today is 6 here, so the next day has index 7 and lies beyond the icons on show. All seven have
  // to change to the second week.
  if (today + 1 == kDays) {  // a new week begins
    constexpr float kFade = 17.0f / 30;
    jewelsAnime->SetActive(true);
    for (const Ref<LoginBonusIcon>& day : days) platform::tween::Alpha(day->object, 0, kFade);
    // The fade takes 17/30 second, about 0.57, so after 0.8 the icons are gone and ShowDays can
    // change them unseen.
    co_await Seconds(0.8f);
    ShowDays(kDays);
    for (const Ref<LoginBonusIcon>& day : days) platform::tween::Alpha(day->object, 1, kFade);
    co_await Seconds(kFade);
    jewelsAnime->SetActive(false);
  }
  // Turns the index of a day into that of an icon: today at 2 lights icon 3, today at 6 lights
  // icon 0 of the new week. It has to follow ShowDays, because Setup puts the light out.
  days[(today + 1) % kDays]->ShowAsNext();
}

// Entry 0 is the total bonus given now and entry 1 the next one to reach. Present calls this only
// after checking that entry 0 exists and is due.
Step LoginBonusView::GiveTotal() {
  balloonText->text = "主様！\n本日は <color=yellow>通算特別報奨</color> がございます！";
  co_await Press();
  co_await ShowGift(RewardOf(*info->totalBonusList[0]), true);
  if (std::ssize(info->totalBonusList) > 1) {
    // The mark of receipt shows for half a second on the old bonus before ShowTotal puts the next
    // one in its place.
    getAnime->SetActive(true);
    co_await Seconds(0.5f);
    getAnime->SetActive(false);
    const Total& next = *info->totalBonusList[1];
    ShowTotal(next);
    balloonText->text =
        platform::Format("次回の通算特別報奨は\n<color=yellow>{0}</color>です！", RewardOf(next).Words());
  }
  // Holds the screen so that the last words can be read, since Present closes it right after this.
  co_await Press();
}

void LoginBonusView::OpenInfo() {
  const Configs::General& general = ConfigService::Instance().General;
  OpenPage(webViewWindowPrefab, object,
           PathHelper::Combine(general.AppUri, general.OSPlatformPath(), info->webUrl));
}

// One gift, large.
class LoginBonusGetPopUp : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto context = event.GetContext<LoginBonusGetPopUpContext>();
    titleToday->object.SetActive(!context->isTotal);
    titleTotal->object.SetActive(context->isTotal);
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    // The button is wired before this return, so a popup without a reward can still be closed.
    if (!context->reward) co_return;
    nameText->text = context->reward->Words(" × ");
    context->reward->ShowIn(*getIcon);
  }

 private:
  Ref<ui::Text> titleToday = scene["titleToday"];
  Ref<ui::Text> titleTotal = scene["titleTotal"];
  Ref<ItemIconCommon> getIcon = scene["getIcon"];
  Ref<ui::Text> nameText = scene["nameText"];
  Ref<ui::Button> closeButton = scene["closeButton"];
};

namespace {

// LoginBonusViewContext returns this same string from GetViewName, so a new name has to be set in
// both places.
const platform::Screen<LoginBonusView> screen("LoginBonusView");
const platform::Screen<LoginBonusGetPopUp> gift("LoginBonusGetPopUp");

}  // namespace

}  // namespace Korvath
