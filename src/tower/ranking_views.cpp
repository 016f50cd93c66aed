/*
 * Shows the week's ranking and, on request, the details of one player. The ranking window asks the
 * server for its list, fills the player's own panel and adds a row for each ranked player. A press
 * on a row or on the own panel opens the details as a modal view, which asks the server again by
 * user id. Both windows hold an anonymity box that reports changes to the server by itself. The
 * details hand the box's last state back through their context, so that the ranking window can
 * follow.
 */
#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "contexts/tower.h"
#include "net/commands/battle_tower.h"
#include "platform/objects/scenes.h"
#include "platform/text.h"
#include "services/user_service.h"
#include "stage/view_service.h"
#include "tower/tower_widgets.h"
#include "widgets/buttons/buttons.h"
#include "widgets/lists/scroll_pager.h"

namespace Korvath {

namespace {

using Models::BattleTowerRankingInfo;
using RankingChara = BattleTowerRankingInfo::RankingChara;

constexpr const char* kFailed = "ランキング情報の取得に失敗しました";

platform::SpritePtr IconOf(i64 cardId, i64 rarity, i32 colorType) {
  return AssetBundleService::LoadAsset<platform::Sprite>(
      ImageHelper::GetCardIconSPath(cardId, rarity, colorType));
}
platform::SpritePtr IconOf(const RankingChara& player) {
  return IconOf(player.cardId, player.rarity, player.colorType);
}

// "--" for a place or a floor that nobody has reached.
std::string Reached(const char* format, i32 number) {
  // Reached("{0}位", 12) gives "12位", and 0 or a negative number gives "--位".
  return platform::Format(format, number < 1 ? "--" : std::to_string(number));
}

// Whether the others may read the player's name.
class CheckAnonymousButton : public Component {
 public:
  void Setup(bool isAnonymous) {
    // Set before the box itself: should SetChecked raise OnCheckChanged, Tell finds both values
    // equal and sends nothing.
    isCheck = isAnonymous;
    anonymousButton->SetChecked(isAnonymous);
  }
  bool Checked() const { return anonymousButton->Checked(); }

  void OnCreated() override {
    anonymousButton->OnCheckChanged = {this, [this] {
                                         // One Tell at a time is enough, as its loop looks at the
                                         // box again after each answer.
                                         if (!telling.IsRunning()) telling = StartStep(Tell());
                                       }};
  }

 private:
  // A player who taps on meanwhile is heard once the server has answered.
  Step Tell() {
    // Brings the server's state up to the box, one call per round. Say isCheck is false and the
    // player ticks the box: 1 is sent. If the tick is taken away during the wait, isCheck is now
    // true and the box false, so a second round sends 0. Ticking twice more within one wait sends
    // nothing further.
    while (Checked() != isCheck) {
      co_await RpcService::Instance()->CallWait(Commands::BattleTower::SetAnonymous(isCheck ? 0 : 1));
      isCheck = !isCheck;
    }
  }

  Ref<CheckBoxButton> anonymousButton = scene["anonymousButton"];
  bool isCheck = false;  // as the server knows it
  StepHandle telling;
};

// Who has climbed highest this week.
class BattleTowerRankingPopUp : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent) override {
    // The buttons are wired before the wait for the server, so the window can be closed while the
    // list is still on its way.
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    detailButton->OnPress(this, [this] {
      // The user id is kept as text and the details want a number; text that is no number becomes
      // -1.
      ShowDetails(platform::ToInteger<i64>(UserService::Instance()->userId).value_or(-1), true);
    });
    SetWindow(BattleTowerRankingInfo(co_await Ask(Commands::BattleTower::GetRanking(), kFailed)));
  }

 private:
  class Field : public Component {
   public:
    Callback<void(const RankingChara&)> OnDetaileEvent;

    // The entry is shared rather than copied and must be set before the detail button is pressed,
    // because the handler dereferences it.
    void Setup(const Shared<RankingChara>& player) {
      constexpr i64 kFirstHero = 10'000'000;
      constexpr i32 kMedals = 3;
      info = player;
      charaNameText->text = info->nickname;
      charaLvText->text = platform::Format("Lv.{0}", info->level);
      timeText->text = platform::Format("全{0}刻", info->round);
      positionText->text = platform::Format("{0}階", info->completeTowerNumber);
      charaRankingText->text = platform::Format("{0}位", info->ranking);
      // Only card ids from 10,000,000 up load a picture; for lower ones the row keeps the one from
      // its template.
      if (info->cardId >= kFirstHero) charaImage->sprite = IconOf(*info);
      // Places 1 to 3 show a medal instead of the written place. Place 2 takes base and icon at
      // index 1; place 4 takes the base at index 3, no icon, and shows its text.
      const bool hasMedal = info->ranking >= 1 && info->ranking <= kMedals;
      rankingIconImage->object.SetActive(hasMedal);
      charaRankingText->object.SetActive(!hasMedal);
      rankingBaseImage->sprite = rankingBases[hasMedal ? info->ranking - 1 : kMedals];
      if (hasMedal) rankingIconImage->sprite = rankingIcons[info->ranking - 1];
    }

    void OnCreated() override {
      detailButton->OnPress(this, [this] { OnDetaileEvent(*info); });
    }

   private:
    Ref<ui::Image> rankingBaseImage = scene["rankingBaseImage"];
    std::array<platform::SpritePtr, 4> rankingBases = scene["rankingBases"];  // the last for all others
    Ref<ui::Image> rankingIconImage = scene["rankingIconImage"];
    std::array<platform::SpritePtr, 3> rankingIcons = scene["rankingIcons"];
    Ref<ui::Text> charaRankingText = scene["charaRankingText"];
    Ref<ui::Image> charaImage = scene["charaImage"];
    Ref<ui::Text> charaNameText = scene["charaNameText"];
    Ref<ui::Text> charaLvText = scene["charaLvText"];
    Ref<ui::Text> positionText = scene["positionText"];
    Ref<ui::Text> timeText = scene["timeText"];
    Ref<ui::Button> detailButton = scene["detailButton"];
    Shared<RankingChara> info;
  };

  // Two questions decide the window: whether the ranking can be read at all, and whether the
  // player is in it. The own panel is filled in either case, from the ranking entry or else from
  // the user status. An own entry with a negative user id counts as not ranked.
  void SetWindow(const BattleTowerRankingInfo& info) {
    const bool isThere = info.dataStatus == BattleTowerRankingInfo::Constants::DataStatusReferable;
    const bool isRanked = isThere && info.myChara && info.myChara->userId >= 0;
    informationText->SetActive(!isThere);
    scrollPager->object.SetActive(isThere);
    checkAnonymousButton->object.SetActive(isRanked);
    detailButton->SetInteractable(isRanked);
    if (isRanked) {
      SetMyData(*info.myChara);
    } else {
      SetNonMyData();
    }
    // Without a readable ranking the pager is already hidden and gets no rows.
    if (!isThere) return;
    for (const Shared<RankingChara>& player : info.charas) {
      const Ref<Field> field = rankingFieldPrefab.Create();
      scrollPager->SetChild(field->object);
      field->Setup(player);
      field->OnDetaileEvent = {this,
                               [this](const RankingChara& player) { ShowDetails(player.userId, false); }};
    }
  }

  void SetMyData(const RankingChara& own) {
    checkAnonymousButton->Setup(own.anonymousFlag);
    charaNameText->text = own.nickname;
    charaImage->sprite = IconOf(own);
    // The number of medals follows the icons set in the scene. With three of them, place 3 shows
    // the last icon and place 4 the text.
    const bool hasMedal = own.ranking >= 1 && own.ranking <= std::ssize(rankingIcons);
    rankingImage->object.SetActive(hasMedal);
    rankingText->object.SetActive(!hasMedal);
    rankingText->text = Reached("{0}位", own.ranking);
    if (hasMedal) rankingImage->sprite = rankingIcons[own.ranking - 1];
  }

  void SetNonMyData() {
    // Needs the user status to be loaded, since name and picture have no other source here.
    const Models::UserStatus& user = *UserService::Instance()->status;
    charaNameText->text = user.nickName;
    charaImage->sprite = IconOf(user.mainCardId, user.mainCardRarity, user.mainCardColorType);
    rankingImage->object.SetActive(false);
    rankingText->text = "--位";
  }

  void ShowDetails(i64 userId, bool isMy) {
    // While details are open, or about to open, further presses are ignored, so two never lie on
    // top of each other.
    if (!showing.IsRunning()) showing = StartStep(ShowPlayer(userId, isMy));
  }
  // The context travels both ways: it takes the user id there and brings isAnonymous back, written
  // as the details are removed. Hence it is read only after the wait.
  Step ShowPlayer(i64 userId, bool isMy) {
    const auto player = std::make_shared<BattleTowerUserInfoPopUpContext>();
    player->userId = userId;
    player->isMy = isMy;
    co_await ShowUntilClosed(player);
    // Setup changes the box and the known server state together, so what the details have already
    // reported is not sent again.
    if (isMy) checkAnonymousButton->Setup(player->isAnonymous);
  }

  Ref<ui::Image> charaImage = scene["charaImage"];
  Ref<ui::Text> charaNameText = scene["charaNameText"];
  Ref<ui::Text> rankingText = scene["rankingText"];
  Ref<ui::Image> rankingImage = scene["rankingImage"];
  std::vector<platform::SpritePtr> rankingIcons = scene["rankingIcons"];
  Ref<ui::Button> detailButton = scene["detailButton"];
  Ref<CheckAnonymousButton> checkAnonymousButton = scene["checkAnonymousButton"];
  Ref<Object> informationText = scene["informationText"];
  Ref<ScrollPager> scrollPager = scene["scrollPager"];
  Template<Field> rankingFieldPrefab = scene["rankingFieldPrefab"];
  Ref<ui::Button> closeButton = scene["closeButton"];
  StepHandle showing;
};

// How far one player has come, and with whom.
class BattleTowerUserInfoPopUp : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    // Kept as a member because OnViewWillRemove writes into it long after this step has ended.
    context = event.GetContext<BattleTowerUserInfoPopUpContext>();
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    // Decided before the request, so that another player's details do not show the box during the
    // wait.
    checkAnonymousButton->object.SetActive(context->isMy);
    const JsonDictionary answer =
        co_await Ask(Commands::BattleTower::GetRankersInfo(context->userId), kFailed);
    const RankingChara player(answer.GetObject("ranking").Dictionary());
    mainCardImage->sprite = IconOf(player);
    nameText->text = player.nickname;
    levelText->text = platform::Format("Lv.{0}", player.level);
    rankText->text = Reached("{0}位", player.ranking);
    completeNumberText->text = Reached("{0}階", player.completeTowerNumber);
    roundCountText->text = platform::Format("全{0}刻", player.round);
    checkAnonymousButton->Setup(player.anonymousFlag);
    // The answer has two parts: "ranking" holds the player's entry, "crew" a list of cards, each
    // of which gets an icon in the grid.
    for (const JsonObject& hero : answer.GetObject("crew").Collection())
      smallIcon.Create(cardSetGrid)->Setup(*New<Models::Card>(hero.Dictionary()));
  }
  void OnViewWillRemove() override { context->isAnonymous = checkAnonymousButton->Checked(); }

 private:
  Ref<ui::Image> mainCardImage = scene["mainCardImage"];
  Ref<ui::Text> nameText = scene["nameText"];
  Ref<ui::Text> levelText = scene["levelText"];
  Ref<ui::Text> rankText = scene["rankText"];
  Ref<ui::Text> completeNumberText = scene["completeNumberText"];
  Ref<ui::Text> roundCountText = scene["roundCountText"];
  Ref<CheckAnonymousButton> checkAnonymousButton = scene["checkAnonymousButton"];
  Ref<Object> cardSetGrid = scene["cardSetGrid"];
  Template<BattleTowerCardSmallIcon> smallIcon = scene["smallIcon"];
  Ref<ui::Button> closeButton = scene["closeButton"];
  std::shared_ptr<BattleTowerUserInfoPopUpContext> context;
};

// Registers both windows by name; the details are opened through their context, not by naming the
// class.
const platform::Screen<BattleTowerRankingPopUp> ranking("BattleTowerRankingPopUp");
const platform::Screen<BattleTowerUserInfoPopUp> player("BattleTowerUserInfoPopUp");

}  // namespace

}  // namespace Korvath
