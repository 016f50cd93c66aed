#pragma once
#include "contexts/battle.h"
#include "contexts/shop.h"
#include "core/json.h"
#include "records/battle_tower.h"
#include "stage/view_base.h"

namespace Korvath {

struct BattleTowerViewContext : Opens<"BattleTowerView"> {};
struct BattleTowerRankingPopUpContext : Opens<"BattleTowerRankingPopUp"> {};
struct BattleTowerUserInfoPopUpContext : Opens<"BattleTowerUserInfoPopUp"> {
  i64 userId = 0;
  bool isMy = false;         // the player's own record
  bool isAnonymous = false;  // as the player left it
};

struct BattleTowerShopViewContext : Opens<"BattleTowerShopView"> {
  static constexpr i32 kFurniture = 3;
  Callback<void(i64 amulets)> OnCloseEvent;
  i32 tabType = kFurniture;
  i64 amuletsCount = 0;
};
struct BattleTowerShopBuyItemCheckPopUpContext
    : Opens<"BattleTowerShopBuyItemCheckPopUp", ShopBuyItemCheckPopUpContext> {};

struct BattleTowerEnemyPopUpContext : Opens<"BattleTowerEnemyPopUp"> {
  Shared<Models::BattleTowerTop> info;
};

// --- What has happened since the last visit, and what is told at the first one.
struct BattleTowerWeeklyResetPopUpContext : Opens<"BattleTowerWeeklyResetPopUp"> {
  Shared<Models::BattleTowerTop::LastResult> resultInfo;
  std::string resetAt;
  Callback<void()> okClick;
};
struct BattleTowerDailyResetPopUpContext : Opens<"BattleTowerDailyResetPopUp"> {
  std::string resetAt;
  Callback<void()> closeWindow;
};
struct BattleTowerDescriptionPopUpContext : Opens<"BattleTowerDescriptionPopUp"> {
  Callback<void()> onCloseAction;
};
struct BattleTowerNoticePopupContext : Opens<"BattleTowerNoticePopup"> {
  Callback<void()> onCloseAction;
};
// The week in which a floor was to be entered is over.
struct BattleTowerTimeOverUpdateViewContext : Opens<"BattleTowerTimeOverUpdateView"> {};

// --- The floor that the player is about to enter goes along from screen to screen.
struct TowerFloor : ViewContext {
  i64 battleTowerId = 0;
  i32 towerNumber = 0, deckBackgroundId = 0;
};
struct BattleTowerSelectCardViewContext : Opens<"BattleTowerSelectCardView", TowerFloor> {};
struct BattleTowerCheckSelectCardViewContext : Opens<"BattleTowerCheckSelectCardView", TowerFloor> {
  List<Models::Card> selectCardInfoList;  // in the order in which they were chosen
};
struct BattleTowerFormationViewContext : Opens<"BattleTowerFormationView", TowerFloor> {
  List<Models::Card> cardList;  // the crew, if it is known
};
struct BattleTowerDeckDetailViewContext : Opens<"BattleTowerDeckDetailView"> {
  Shared<Models::BattleTowerDeck> deck;
  Callback<void(Shared<Models::BattleTowerDeck>)> callback;  // once it closes, if anything has changed
};

// --- The fight, and what comes of it.
struct BattleTowerBattleViewContext : Opens<"BattleTowerBattleView", BattleViewContext> {
  using Opens::Opens;
};
struct BattleTowerBattleFailedViewContext : Opens<"BattleTowerBattleFailedView"> {};
struct NotClearBattleTowerPopUpContext : Opens<"NotClearBattleTowerPopUp"> {
  Callback<void()> onCloseEvent;
};
struct BattleTowerResultViewContext : Opens<"BattleTowerResultView"> {
  JsonObject resultInfo;  // the answer that ended it
};

// --- Floors without a fight.
struct BattleTowerSkipCheckPopUpContext : Opens<"BattleTowerSkipCheckPopUp"> {
  i64 skipTowerNumber = 0;  // up to there
  Callback<void()> onCloseEvent, onStartEvent;
};
struct BattleTowerSkipAnimationViewContext : Opens<"BattleTowerSkipAnimationView"> {
  List<Models::Card> heroes;  // who go there
  Callback<void()> CompAnimationEvent;
};
struct BattleTowerSkipPrizePopupContext : Opens<"BattleTowerSkipPrizePopup"> {
  List<Models::Prize> prizeList;
  i32 towerNum = 0, prizeCampaignFlg = 0;
  Callback<void()> closeWindow;
};

}  // namespace Korvath
