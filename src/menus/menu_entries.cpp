#include "menus/menu_entries.h"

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
#include "contexts/start.h"
#include "contexts/story.h"
#include "contexts/worship.h"
#include "core/config_service.h"
#include "menus/home_sp_buttons.h"
#include "services/user_service.h"
#include "widgets/buttons/tooltip_button.h"
#include "widgets/outside.h"

namespace Korvath {

namespace {

constexpr float kGapSP = 3, kGapPC = 14;
constexpr const char* kRebuilt = "改装が終わると入れます";

void ChangeToQuests(QuestViewContext::StartWindowType window) {
  const auto context = std::make_shared<QuestViewContext>();
  context->eStartWindow = window;
  ViewService::Instance()->ChangeView(context);
}

}  // namespace

void UpdateHomeButtons() {
  for (const Ref<HomeSpButtons>& buttons : platform::All<HomeSpButtons>()) {
    if (buttons->object.IsShown()) buttons->UpdateNotification();
  }
}

void MenuEntries::Bind(const Facilities& open) {
  const float gap = IsPhone() ? kGapSP : kGapPC;
  for (const Ref<ui::Grid>& grid :
       {facilityGrid, facilityGridSub, QuestGrid, CollectionGrid, CollectionGridSub}) {
    grid->spacing = {0, gap};
  }
  BindPlaces(open);
  BindWindows();
}

void MenuEntries::Bind(const Ref<ui::Button>& button, bool isOpen, const char* obstacle,
                       Callback<void()> press) {
  button->OnPress(std::move(press));
  if (isOpen) return;
  locks[button.Get()] = lockPrefab.Create(&button->object);
  const Ref<TooltipButton> closed = button->object.GetOrAdd<TooltipButton>();
  closed->Sleep(obstacle);
  closed->over = &object;
}

void MenuEntries::Unlock(const Facilities& open) {
  const auto unlock = [this](const Ref<ui::Button>& button, bool isOpen) {
    const auto lock = locks.find(button.Get());
    if (!isOpen || lock == locks.end()) return;
    lock->second->object.Destroy();
    locks.erase(lock);
    button->SetInteractable(true);
  };
  unlock(gardenButton, open.garden);
  unlock(smithyButton, open.smithy);
  unlock(strategyButton, open.strategy);
}

void MenuEntries::BindPlaces(const Facilities& open) {
  const Models::UserStatus& status = *UserService::Instance()->status;
  using Window = QuestViewContext::StartWindowType;

  homeButton->OnPress(this, [] { ViewService::Instance()->ChangeView("HomeView"); });
  LeadTo<AllUnitViewContext>(allUnitButton);
  LeadTo<FormationViewContext>(formationButton);
  LeadTo<GachaViewContext>(gachaButton);

  LeadTo<FacilityViewContext>(facilityButton);
  LeadTo<PavilionViewContext>(pavilionButton, open.pavilion, kRebuilt);
  LeadTo<GardenViewContext>(gardenButton, open.garden, kRebuilt);
  LeadTo<SmithyViewContext>(smithyButton, open.smithy, kRebuilt);
  LeadTo<StrategyViewContext>(strategyButton, open.strategy, kRebuilt);
  LeadTo<WorshipViewContext>(worShipButton);

  LeadTo<QuestSelectViewContext>(questSelectButton);
  LeadTo<QuestViewContext>(questButton);
  Bind(expeditionButton, status.isExpeditionOpened, OpensAfter::kExpeditions,
       {this, [] { ChangeToQuests(Window::Expedition); }});
  Bind(cardQuestButton, status.isCardQuestOpened, OpensAfter::kLore,
       {this, [] { ChangeToQuests(Window::Lore); }});

  LeadTo<CollectionViewContext>(collectionButton);
  LeadTo<CardCollectionViewContext>(cardCollectionButton);
  LeadTo<CardGiftSelectCardViewContext>(cardGiftButton, status.isCardGiftOpened, OpensAfter::kGifts);
  LeadTo<CardLoveViewContext>(loveButton);
  LeadTo<ScenarioCollectionViewContext>(scenarioCollectionButton);

  LeadTo<TitleViewContext>(titleButton);
}

template <class Context>
void MenuEntries::LeadToWindow(const Ref<ui::Button>& button, Event<>& closed) {
  button->OnPress(this, [this, &closed] {
    const auto context = std::make_shared<Context>();
    context->onCloseEvent.Add(this, [this, &closed] {
      object.SetActive(true);
      closed();
    });
    OpenWindow(context);
  });
}

void MenuEntries::BindWindows() {
  LeadToWindow<MissionViewContext>(missionButton, onNewsClosed);
  LeadToWindow<MailBox2ViewContext>(mailBoxButton, onNewsClosed);
  LeadToWindow<ShopViewContext>(shopButton, onShopClosed);
  inventoryButton->OnPress(this, [this] {
    const auto context = std::make_shared<InventoryViewContext>();
    context->returnWindow.Add(this, [this] {
      object.SetActive(true);
      onShopClosed();  // whose number tells what was not looked at there
    });
    context->closeWindow.Add(this, [this](const JsonObject& answer) { onUseItem(answer); });
    OpenWindow(context);
  });
  optionButton->OnPress(this, [this] {
    const auto context = std::make_shared<OptionViewContext>();
    context->onClickClose = {this, [this] { object.SetActive(true); }};
    OpenWindow(context);
  });
  newsButton->OnPress(this, [this] { OpenPage(WebViewWindow::News::Category::Info); });
  identificationButton->OnPress(this, [this] { OpenPage(WebViewWindow::News::Category::Ident); });
}

void MenuEntries::OpenWindow(std::shared_ptr<ViewContext> context) {
  ViewService::Instance()->AddModalView(std::move(context));
  object.SetActive(false);
}

void MenuEntries::OpenPage(WebViewWindow::News::Category category) const {
  Korvath::OpenPage(webViewWindowPrefab, object, WebViewWindow::News::GetNewsUrl(category));
}

}  // namespace Korvath
