/*
 * Shows the gifts of a campaign as a set of LoginBonusIcon and leads the player through today's
 * gift. LoginBonusContinueView runs on timers and unlocks its close button at the end, while
 * LoginBonusSpecialBaseView moves on with presses of one button. LoginBonusBeginnerView reuses
 * that second flow and changes only the context it reads and the most days it draws. Both flows
 * turn records into a LoginReward, set up the icons first and stamp today's icon later. On
 * closing, a view removes itself and then calls the close callback from its context.
 */
#include "assets/asset_bundle_service.h"
#include "contexts/home.h"
#include "contexts/login_bonus.h"
#include "home/login_bonus_day.h"
#include "platform/objects/scenes.h"
#include "platform/objects/tween.h"
#include "platform/text.h"
#include "platform/ui/arrange.h"
#include "widgets/figures/ui_character.h"

namespace Korvath {

// The days of a short campaign, and the gift of today in the middle.
class LoginBonusContinueView : public ViewBase {
 public:
  using Context = LoginBonusContinueViewContext;
  using Day = Models::LoginBonus::MonthBonus;

  Step OnViewDidLoad(ViewLoadEvent event) override {
    context = event.GetContext<Context>();
    closeButton->OnPress(this, [this] {
      RemoveSelf();
      context->onCloseEvent();
    });
    // Stays locked until WaitForStamps has run through, 0.15 + 2.97 + 0.13 = 3.25 seconds in all,
    // so that the stamp is seen before the player can leave.
    closeButton->SetInteractable(false);
    if (context->loginBonusInfo) Show(*context->loginBonusInfo);
    StartStep(WaitForStamps());
    co_return;
  }

 private:
  // RewardOf tries the item before the card, so a day with a card passes a null item to let the
  // card win. item2 counts only where item1 is null.
  static LoginReward Reward(const Day& day) {
    const Shared<Day::ItemData>& slot = day.item1 ? day.item1 : day.item2;
    return RewardOf(day, slot && !day.card ? slot->item : nullptr, slot ? slot->quantity : 0);
  }

  void Show(const Models::LoginBonus& info) {
    periodText->text = platform::Format("{0}月{1}日〜{2}月{3}日", info.StartDateMonth(), info.StartDateDay(),
                                        info.EndDateMonth(), info.EndDateDay());
    // Walks the icons of the scene, not the days: with 5 icons and 3 days the last two icons are
    // hidden, and days beyond the icons are not drawn.
    for (int at = 0; at < std::ssize(loginBonusContinueIcons); ++at) {
      const bool isThere = at < std::ssize(info.monthBonusList);
      loginBonusContinueIcons[at]->object.SetActive(isThere);
      if (!isThere) continue;
      const Day& day = *info.monthBonusList[at];
      loginBonusContinueIcons[at]->Setup(Reward(day), static_cast<i64>(day.state), "");
      loginBonusContinueIcons[at]->ShowNumber(day.indexNo);
      // Only the first such day counts, since today is no longer negative after it. The loop ends
      // with the icons, so the index kept here is valid for WaitForStamps.
      if (day.state == Day::State::CurrentGet && today < 0) {
        today = at;
        Reward(day).ShowIn(*itemIconCommon, "");
        centerItemName->text = Reward(day).name;
      }
      // The first day still to come is only marked here; ShowAsNext lights it after the stamp.
      if (day.state == Day::State::NotGet && next < 0) {
        next = at;
        loginBonusContinueIcons[at]->MarkNext();
      }
    }
  }

  Step WaitForStamps() {
    co_await Seconds(0.15f);
    if (today >= 0) loginBonusContinueIcons[today]->PlayStamp();
    co_await Seconds(2.97f);
    if (next >= 0) loginBonusContinueIcons[next]->ShowAsNext();
    co_await Seconds(0.13f);
    closeButton->SetInteractable(true);
  }

  Ref<ui::Text> periodText = scene["periodText"];
  std::vector<Ref<LoginBonusIcon>> loginBonusContinueIcons = scene["loginBonusContinueIcons"];
  Ref<ItemIconCommon> itemIconCommon = scene["itemIconCommon"];
  Ref<ui::Text> centerItemName = scene["centerItemName"];
  Ref<ui::Button> closeButton = scene["closeButton"];

  std::shared_ptr<Context> context;
  // Indices into the icons. -1 means that no such day was found, and WaitForStamps then skips its
  // step but keeps the waits.
  int today = -1, next = -1;
};

// A hero presents the gifts of a campaign in two lines.
class LoginBonusSpecialBaseView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto context = event.GetContext<LoginBonusSpecialEventViewContext>();
    onClose = context->onCloseEvent;
    co_await Present(context->specialBonusList);
  }

 protected:
  using Days = List<Models::LoginBonus::SpecialBonus>;

  // onClose has to be set before this call, because an empty list wires the button straight to
  // Close. Otherwise the grid is built, the hero is loaded, and the button then leads through
  // Next.
  Step Present(Days shown) {
    days = shown;
    if (days.empty()) {
      nextButton->OnPress(this, [this] { Close(); });
      co_return;
    }
    // A row holds five days, so 15 fill three rows and 16 need a fourth. Only then do the cells
    // become lower and the icons smaller.
    const bool isTight = std::ssize(days) > kDaysInThreeRows;
    if (isTight) bonusIconGrid->Get<ui::Grid>()->cellSize = lowCell;
    FitPanel();
    for (const Shared<Models::LoginBonus::SpecialBonus>& day : days) {
      // Days past the limit get no icon but stay in the list. today can therefore lie beyond the
      // icons, which is why Next compares it with their number.
      if (std::ssize(icons) == MostDays()) break;
      icons.push_back(bonusIconPrefab.Create(bonusIconGrid));
      icons.back()->Setup(RewardOf(*day), day->state);
      if (isTight) icons.back()->MakeLow();
    }
    today = TodayOf(days, static_cast<int>(std::ssize(days)));
    const Models::LoginBonus::SpecialBonus& day = *days[today];
    RewardOf(day).ShowIn(*todayGetIcon);
    nameText->text = day.characterName;
    talkText->text = day.message1;
    uiCharacter->ShowCharacter(day.imageId);
    // The pattern is changed only once the figure is loaded. The button gets its handler after
    // this wait too, so an earlier press does not count as a step.
    co_await Until([this] { return uiCharacter->CheckLoad(); });
    if (!day.emotionId1.empty()) uiCharacter->ChangePattern(day.emotionId1);
    platform::tween::LocalX(uiCharacter->object, 323, 19.0f / 30).Ease(platform::ease::CubicOut);
    nextButton->OnPress(this, [this] { Next(); });
    StartStep(Appear());
  }

  static constexpr int kDaysInThreeRows = 15;
  // Twenty days here, four rows of five.
  virtual int MostDays() const { return kDaysInThreeRows + 5; }

  Callback<void()> onClose;

 private:
  // The first press stamps today's icon, the second brings the second message and face and lights
  // up the following day, the third closes. The old count is taken before it goes up, so a press
  // after the third matches no step.
  void Next() {
    const int step = presses++;
    if (step == 0 && today < std::ssize(icons)) icons[today]->PlayStamp();
    if (step == 1) {
      talkText->text = days[today]->message2;
      if (!days[today]->emotionId2.empty()) uiCharacter->ChangePattern(days[today]->emotionId2);
      if (today + 1 < std::ssize(icons)) icons[today + 1]->ShowAsNext();
    }
    if (step == 2) Close();
  }
  void Close() {
    RemoveSelf();
    onClose();
  }

  // The panel ends below the last row, and more of the garden is seen.
  void FitPanel() {
    const ui::Grid& grid = *bonusIconGrid->Get<ui::Grid>();
    // Whole rows only: 7 days leave (15 - 7) / 5 = 1 empty row, 11 days leave none, and above 15
    // the lower bound keeps it at 0. Each empty row takes one cell and its spacing off the height.
    const i64 emptyRows = std::max<i64>(0, kDaysInThreeRows - std::ssize(days)) / (kDaysInThreeRows / 3);
    const float free = static_cast<float>(emptyRows) * (grid.cellSize.y + grid.spacing.y);
    panel->SetSize(panel->Size() - platform::Vec2{0, free});
  }

  // First the hero, then what he says.
  Step Appear() {
    // The fade is not awaited. It lasts 12 frames of 1/30 second and the words come at frame 10,
    // so they appear just before the hero is fully seen.
    constexpr float kFrame = 1.0f / 30, kFade = 12 * kFrame, kWords = 10 * kFrame;
    platform::tween::Value(this, 0, 1, kFade, [this](float alpha) {
      uiCharacter->SetTint({1, 1, 1, alpha});
    });
    co_await Seconds(kWords);
    talkFrame->SetActive(true);
  }

  Ref<Object> talkFrame = scene["talkFrame"];
  Ref<UICharacter> uiCharacter = scene["uiCharacter"];
  Ref<Object> panel = scene["panel"];
  Ref<Object> bonusIconGrid = scene["bonusIconGrid"];
  platform::Vec2 lowCell = scene["lowCell"];  // with a fourth row
  Template<LoginBonusIcon> bonusIconPrefab = scene["bonusIconPrefab"];
  Ref<ItemIconCommon> todayGetIcon = scene["todayGetIcon"];
  Ref<ui::Text> talkText = scene["talkText"];
  Ref<ui::Text> nameText = scene["nameText"];
  Ref<ui::Button> nextButton = scene["nextButton"];

  Days days;
  std::vector<Ref<LoginBonusIcon>> icons;
  int today = 0, presses = 0;
};

// The login bonus of a player's first days.
class LoginBonusBeginnerView : public LoginBonusSpecialBaseView {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto context = event.GetContext<LoginBonusBeginnerViewContext>();
    onClose = context->onCloseEvent;
    co_await Present(context->beginnersBonusList);
  }

 protected:
  // Three full rows and no fourth.
  int MostDays() const override { return kDaysInThreeRows; }
};

namespace {

// The beginner's string is the one that LoginBonusBeginnerViewContext returns from GetViewName, so
// the two have to change together.
const platform::Screen<LoginBonusContinueView> monthly("LoginBonusContinueView");
const platform::Screen<LoginBonusBeginnerView> beginner("LoginBonusBeginnerView");
const platform::Screen<LoginBonusSpecialBaseView> firefly("Event17053101LoginBonusView");

}  // namespace

}  // namespace Korvath
