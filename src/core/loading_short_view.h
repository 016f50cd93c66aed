#pragma once
#include "screens/view_base.h"

namespace Korvath {

struct LoadingShortViewContext : ViewContext {
  std::string GetViewName() const override { return "LoadingShortView"; }
};

// Loads what the title needs, and gives a new player an account.
class LoadingShortView : public ViewBase {
 public:
  using Context = LoadingShortViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override;
  void OnViewDidChange() override { StartStep(Login()); }

 private:
  Step Login();
};

}  // namespace Korvath
