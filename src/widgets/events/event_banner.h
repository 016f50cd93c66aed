#pragma once
#include "platform/ui/button.h"
#include "records/user_status.h"
#include "widgets/outside.h"
#include "widgets/pointer/hover.h"

namespace Korvath {

// A picture of the server's choice that leads to a screen, an outside page or a web page of the game.
class EventBanner : public Component, public HoverHandler {
 public:
  Event<> OnClickEvent;  // a screen of the game has been asked for

  // Ends when the picture is there, or does not come.
  Step SetInfo(Shared<Models::UserStatus::EventBanner> info);
  void SetIndex(int index) { bannerIndex = index; }
  int GetIndex() const { return bannerIndex; }

  void OnCreated() override;
  void OnHover(bool isOver) override;
  virtual void OnClickEventButton();

 protected:
  Ref<ui::Image> image = scene["image"];

 private:
  Step ShowBadge();
  void OpenView();

  Ref<ui::Button> button = scene["button"];
  Ref<ui::Image> badgeImage = scene["badgeImage"];
  Template<WebViewWindow> webViewWindowPrefab = scene["webViewWindowPrefab"];
  Shared<Models::UserStatus::EventBanner> bannerInfo;
  int bannerIndex = 0;
};

// The place for the one banner that always stays.
class EventFixBanner : public Component {
 public:
  Step Setup(Shared<Models::UserStatus::EventBanner> info);

 private:
  Ref<EventBanner> eventBanner = scene["eventBanner"];
};

// Leads to the game's pages elsewhere.
class HomeBanner : public EventBanner {
 public:
  Step SetUp();
  void OnClickEventButton() override;
};

}  // namespace Korvath
