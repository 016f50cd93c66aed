/*
 * Leads from a report's code to a screen, by one switch and a few helpers that prepare the
 * context. Main screens go through ChangeView and take no notice of the closing callback. Screens
 * that lie over the present one go through AddModalView, after the callback has been put into
 * their context. A new code needs a case here and the helper that fits the way its screen opens.
 */
#include "home/report_destinations.h"

#include "contexts/account.h"
#include "contexts/birth.h"
#include "contexts/bonds.h"
#include "contexts/deck.h"
#include "contexts/equipment.h"
#include "contexts/facility.h"
#include "contexts/home.h"
#include "contexts/pavilion.h"
#include "contexts/quest.h"
#include "contexts/roster.h"
#include "contexts/shop.h"
#include "contexts/story.h"
#include "records/card.h"
#include "records/home_report.h"
#include "stage/view_service.h"

namespace Korvath {

namespace {

using To = Models::HomeReport::Constants;

// For screens that need nothing set in their context. The type alone picks the screen.
template <class Context>
void Change() {
  ViewService::Instance()->ChangeView(std::make_shared<Context>());
}

// The card is a bare record with only its cardSeqId filled in, so whoever reads selectCard may
// rely on no other field. With 0 selectCard stays unset and no hero is singled out.
void ChangeToHeroes(i64 cardSeqId) {
  const auto context = std::make_shared<AllUnitViewContext>();
  if (cardSeqId != 0) {
    context->selectCard = New<Models::Card>();
    context->selectCard->cardSeqId = cardSeqId;
  }
  ViewService::Instance()->ChangeView(context);
}

// The memory is empty in a new context, so it has to be created before the tab can be written.
void ChangeToQuests(int tabId) {
  const auto context = std::make_shared<QuestViewContext>();
  context->memory.emplace().tabId = tabId;
  ViewService::Instance()->ChangeView(context);
}

// The argument's type decides between the two overloads: a Window value comes here, a plain int is
// taken as a tab.
void ChangeToQuests(QuestViewContext::StartWindowType window) {
  const auto context = std::make_shared<QuestViewContext>();
  context->eStartWindow = window;
  ViewService::Instance()->ChangeView(context);
}

// The event has to belong to the context that is passed along with it. The callback is added
// before the view opens, so no closing can be missed.
void Add(const std::shared_ptr<ViewContext>& context, Event<>& closed, const Callback<void()>& onClose) {
  closed.Add(onClose);
  ViewService::Instance()->AddModalView(context);
}

void AddMissions(MissionViewContext::eGroupType group, const Callback<void()>& onClose) {
  const auto context = std::make_shared<MissionViewContext>();
  context->selectGroupType = group;
  Add(context, context->onCloseEvent, onClose);
}

// The closing event of this context is called returnWindow, so the template below, which expects
// onCloseEvent, does not fit it.
void AddInventory(InventoryTabType tab, const Callback<void()>& onClose) {
  const auto context = std::make_shared<InventoryViewContext>();
  context->tab = tab;
  Add(context, context->returnWindow, onClose);
}

void AddShop(int tabType, const Callback<void()>& onClose) {
  const auto context = std::make_shared<ShopViewContext>();
  context->tabType = tabType;
  Add(context, context->onCloseEvent, onClose);
}

// Needs a context with an onCloseEvent and no further settings.
template <class Context>
void Add(const Callback<void()>& onClose) {
  const auto context = std::make_shared<Context>();
  Add(context, context->onCloseEvent, onClose);
}

}  // namespace

// Only the modal cases use onClose, and only the list of heroes uses cardSeqId. For a code without
// a case the function returns without opening anything and without calling onClose, so a caller
// must not wait for it.
void OpenReportDestination(int code, const Callback<void()>& onClose, i64 cardSeqId) {
  using Window = QuestViewContext::StartWindowType;
  switch (code) {
    case To::TypeDestinationFacility:
      return Change<FacilityViewContext>();
    case To::TypeDestinationPavilion:
      return Change<PavilionViewContext>();
    case To::TypeDestinationGarden:
      return Change<GardenViewContext>();
    case To::TypeDestinationSmity:
      return Change<SmithyViewContext>();
    case To::TypeDestinationStrategy:
      return Change<StrategyViewContext>();
    case To::TypeDestinationGacha:
      return Change<GachaViewContext>();
    case To::TypeDestinationGachaGeneration1:
      return Change<GachaSelectGeneration1ViewContext>();
    case To::TypeDestinationGachaGeneration2:
      return Change<GachaSelectGeneration2ViewContext>();
    case To::TypeDestinationCollectionMain:
      return Change<CollectionViewContext>();
    case To::TypeDestinationCardCollection:
      return Change<CardCollectionViewContext>();
    case To::TypeDestinationCardLove:
      return Change<CardLoveViewContext>();
    case To::TypeDestinationCardGift:
      return Change<CardGiftSelectCardViewContext>();
    case To::TypeDestinationScenarioCollection:
      return Change<ScenarioCollectionViewContext>();
    case To::TypeDestinationFormation:
      return Change<FormationViewContext>();
    case To::TypeDestinationAllUnit:
      return ChangeToHeroes(cardSeqId);

    case To::TypeDestinationQuestMain:
    case To::TypeDestinationQuestWeek:
    case To::TypeDestinationQuestFestival:
      // The tab is the distance from the main quest's code: that code gives 0, one higher gives 1.
      // The codes of these three cases therefore have to follow the order of the tab ids.
      return ChangeToQuests(code - To::TypeDestinationQuestMain);
    case To::TypeDestinationExpedition:
      return ChangeToQuests(Window::Expedition);
    case To::TypeDestinationLore:
      return ChangeToQuests(Window::Lore);

    case To::TypeDestinationMissionDay:
      return AddMissions(MissionViewContext::GroupDaily, onClose);
    case To::TypeDestinationMissionSpecial:
      return AddMissions(MissionViewContext::GroupSpecial, onClose);
    case To::TypeDestinationMissionSecret:
      return AddMissions(MissionViewContext::GroupSecret, onClose);

    case To::TypeDestinationInventoryWeapon:
      return AddInventory(InventoryTabType::Weapon, onClose);
    case To::TypeDestinationInventoryProtect:
      return AddInventory(InventoryTabType::Protector, onClose);
    case To::TypeDestinationInventoryAccessories:
      return AddInventory(InventoryTabType::Accessory, onClose);
    case To::TypeDestinationInventoryMaterial:
      return AddInventory(InventoryTabType::Material, onClose);
    // The names differ from here on: fixtures open the Supply tab, and the code for items opens
    // Booster.
    case To::TypeDestinationInventoryFixtures:
      return AddInventory(InventoryTabType::Supply, onClose);
    case To::TypeDestinationInventoryFurniture:
      return AddInventory(InventoryTabType::Furniture, onClose);
    case To::TypeDestinationInventoryItem:
      return AddInventory(InventoryTabType::Booster, onClose);

    case To::TypeDestinationShopResource:
    case To::TypeDestinationShopItem:
    case To::TypeDestinationShopFurniture:
    case To::TypeDestinationShopBackGround:
      // Shop tabs count from 1: the resource code itself gives 1, a code two higher gives 3.
      // Putting another code between these would shift the tabs.
      return AddShop(code - To::TypeDestinationShopResource + 1, onClose);

    case To::TypeDestinationOption: {
      const auto context = std::make_shared<OptionViewContext>();
      // This context takes a plain callback where the others have an event, so it does not go
      // through Add.
      context->onClickClose = onClose;
      return ViewService::Instance()->AddModalView(context);
    }
    case To::TypeDestinationMail:
      return Add<MailBox2ViewContext>(onClose);
    case To::TypeDestinationMagic:
      return Add<MagicViewContext>(onClose);
    default:
      return;
  }
}

}  // namespace Korvath
