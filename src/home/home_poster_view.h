/*
 * Carries the posters to the HomePosterView popup and a callback for when it closes.
 */
#pragma once
#include "records/poster.h"
#include "screens/view_base.h"

namespace Korvath {

struct HomePosterViewContext : ViewContext {
  std::string GetViewName() const override { return "HomePosterView"; }
  Callback<void()> onCloseEvent;
  List<Models::Poster> posterList;
};

}  // namespace Korvath
