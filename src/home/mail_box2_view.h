/*
 * Names the present box for opening; OnMissing raises the same event as closing does.
 */
#pragma once
#include "screens/view_base.h"

namespace Korvath {

struct MailBox2ViewContext : ViewContext {
  std::string GetViewName() const override { return "MailBox2View"; }
  void OnMissing() override { onCloseEvent(); }
  Event<> onCloseEvent;
};

}  // namespace Korvath
