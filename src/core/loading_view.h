#pragma once
#include "assets/asset_bundle_load_helper.h"
#include "core/loading_back_ground.h"
#include "platform/ui/slider.h"
#include "platform/ui/text.h"
#include "screens/view_base.h"

namespace Korvath {

struct LoadingViewContext : ViewContext {
  std::string GetViewName() const override { return "LoadingView"; }
};

// Between the login and the home screen: a hero speaks while everything that all screens share is loaded.
class LoadingView : public ViewBase {
 public:
  using Context = LoadingViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override;
  void OnViewDidAdd(ViewLoadEvent event) override { StartStep(Load()); }

 protected:
  virtual void ChangeView();  // to what follows

 private:
  Step Load();
  void OnProgressLoad(float progress);

  Ref<LoadBackGround> backGround = scene["backGround"];
  Ref<ui::Slider> sliderBase = scene["sliderBase"];
  Ref<ui::Text> parsendText = scene["parsendText"];
  std::int32_t cardId = scene["cardId"];  // whose voice is heard
  AssetBundleLoadHelper loadHelper;
};

struct LoadingFirstViewContext : ViewContext {
  explicit LoadingFirstViewContext(std::int64_t tutorialStage = 0) : tutorialStage(tutorialStage) {}
  std::string GetViewName() const override { return "LoadingFirstView"; }
  std::int64_t tutorialStage;
};

// The same for who has not come to the end of the first tutorial, and goes on where it was left.
class LoadingFirstView : public LoadingView {
 public:
  using Context = LoadingFirstViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override;

 protected:
  void ChangeView() override;

 private:
  std::int64_t tutorialStage = 0;
};

}  // namespace Korvath
