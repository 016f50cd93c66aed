#pragma once
#include "records/home_report.h"
#include "records/login_bonus.h"
#include "records/love.h"
#include "records/poster.h"
#include "widgets/web_view_window.h"

namespace Korvath {

// What the player sees on arriving home, one after the other: posters, the day's bonuses, events, what fond
// pairs have for him, the offer to go on with what was left unfinished, and the lesson that is still due.
class HomeStartPopUps : public Component {
 public:
  struct Content {
    List<Models::Poster> posterList = List<Models::Poster>::Of();
    List<Models::LoveBonus> loveBonusList;  // nothing unless the server speaks of them
    bool isDuringQuest = false, isDuringBattleTower = false;
  };
  void Show(Content content) { StartStep(ShowAll(std::move(content))); }

 private:
  Step ShowAll(Content content);
  Step ShowPosters(List<Models::Poster> posters);
  Step ShowLoginBonuses();
  Step ShowEvents();
  // Waits until the popup has closed. One that is still to be built is passed over.
  template <class Context>
  Step ShowPopUp(std::shared_ptr<Context> context, Callback<void()> Context::*onClose, std::string viewName);
  template <class Context>
  Step ShowPopUp(std::shared_ptr<Context> context,
                 Callback<void()> Context::*onClose = &Context::onCloseEvent);

  Template<WebViewWindow> webViewWindowPrefab = scene["webViewWindowPrefab"];
};

}  // namespace Korvath
