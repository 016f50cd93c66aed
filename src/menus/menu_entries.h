#pragma once
#include <map>

#include "core/json.h"
#include "platform/ui/arrange.h"
#include "stage/view_service.h"
#include "widgets/shown/count_badge.h"
#include "widgets/web_view_window.h"

namespace Korvath {

// The counts on the home screen's own buttons, where that lies under a menu.
void UpdateHomeButtons();

// The ways to every feature, which the global menu's two forms share. What the player has not reached yet is
// there, but cannot be pressed.
class MenuEntries : public Component {
 public:
  struct Facilities {
    bool pavilion, garden, smithy, strategy;
  };

  Event<> onNewsClosed;  // the missions or the mail box, where less may wait now
  Event<> onShopClosed;
  Event<JsonObject> onUseItem;

  // Once, with the facilities that are open.
  void Bind(const Facilities& open);
  // What has been rebuilt since.
  void Unlock(const Facilities& open);
  void ShowMails(std::int64_t count) { ShowCount(mainBoxBadgeObject, count); }
  void ShowMissions(std::int64_t count) { ShowCount(missionBadgeObject, count); }
  const Ref<ui::Button>& HistoryButton() const { return historyButton; }

 private:
  // `obstacle`: what a closed entry tells under the pointer.
  void Bind(const Ref<ui::Button>& button, bool isOpen, const char* obstacle, Callback<void()> press);
  template <class Context>
  void LeadTo(const Ref<ui::Button>& button, bool isOpen = true, const char* obstacle = "") {
    Bind(button, isOpen, obstacle,
         {this, [] { ViewService::Instance()->ChangeView(std::make_shared<Context>()); }});
  }
  void BindPlaces(const Facilities& open);
  void BindWindows();
  template <class Context>
  void LeadToWindow(const Ref<ui::Button>& button, Event<>& closed);
  // The menu is hidden while a window is open.
  void OpenWindow(std::shared_ptr<ViewContext> context);
  void OpenPage(WebViewWindow::News::Category category) const;

  // Each group stands in its grid.
  Ref<ui::Grid> facilityGrid = scene["facilityGrid"];
  Ref<ui::Grid> facilityGridSub = scene["facilityGridSub"];
  Ref<ui::Grid> QuestGrid = scene["QuestGrid"];
  Ref<ui::Grid> CollectionGrid = scene["CollectionGrid"];
  Ref<ui::Grid> CollectionGridSub = scene["CollectionGridSub"];

  Template<ui::Image> lockPrefab = scene["lockPrefab"];  // on what is closed
  std::map<const ui::Button*, Ref<ui::Image>> locks;

  Ref<ui::Button> homeButton = scene["homeButton"];
  Ref<ui::Button> allUnitButton = scene["allUnitButton"];
  Ref<ui::Button> formationButton = scene["formationButton"];
  Ref<ui::Button> gachaButton = scene["gachaButton"];

  Ref<ui::Button> facilityButton = scene["facilityButton"];
  Ref<ui::Button> pavilionButton = scene["pavilionButton"];
  Ref<ui::Button> gardenButton = scene["gardenButton"];
  Ref<ui::Button> smithyButton = scene["smithyButton"];
  Ref<ui::Button> strategyButton = scene["strategyButton"];
  Ref<ui::Button> worShipButton = scene["worShipButton"];
  Ref<ui::Button> historyButton = scene["historyButton"];

  Ref<ui::Button> questSelectButton = scene["questSelectButton"];
  Ref<ui::Button> questButton = scene["questButton"];
  Ref<ui::Button> expeditionButton = scene["expeditionButton"];
  Ref<ui::Button> cardQuestButton = scene["cardQuestButton"];

  Ref<ui::Button> collectionButton = scene["collectionButton"];
  Ref<ui::Button> cardCollectionButton = scene["cardCollectionButton"];
  Ref<ui::Button> cardGiftButton = scene["cardGiftButton"];
  Ref<ui::Button> loveButton = scene["loveButton"];
  Ref<ui::Button> scenarioCollectionButton = scene["scenarioCollectionButton"];

  Ref<ui::Button> missionButton = scene["missionButton"];
  Ref<ui::Button> inventoryButton = scene["inventoryButton"];
  Ref<ui::Button> shopButton = scene["shopButton"];
  Ref<ui::Button> optionButton = scene["optionButton"];
  Ref<ui::Button> mailBoxButton = scene["mailBoxButton"];
  Ref<Object> missionBadgeObject = scene["missionBadgeObject"];
  Ref<Object> mainBoxBadgeObject = scene["mainBoxBadgeObject"];

  Ref<ui::Button> newsButton = scene["newsButton"];
  Ref<ui::Button> identificationButton = scene["identificationButton"];
  Ref<ui::Button> titleButton = scene["titleButton"];
  Template<WebViewWindow> webViewWindowPrefab = scene["webViewWindowPrefab"];
};

}  // namespace Korvath
