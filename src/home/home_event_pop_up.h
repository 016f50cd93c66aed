#pragma once
#include "records/user_status.h"
#include "screens/view_base.h"

namespace Korvath {

struct HomeEventPopUpContext : ViewContext {
  std::string GetViewName() const override { return "HomeEventPopUp"; }
  Callback<void()> onCloseEvent;
  std::string title;
  List<Models::UserStatus::EventPopupCard> cardsList;
};

}  // namespace Korvath
