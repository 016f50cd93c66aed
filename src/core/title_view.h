#pragma once
#include "platform/ui/button.h"
#include "platform/ui/canvas.h"
#include "platform/ui/text.h"
#include "screens/view_base.h"
#include "screens/widgets/lwf_player.h"

namespace Korvath {

struct TitleViewContext : ViewContext {
  std::string GetViewName() const override { return "TitleView"; }
};

// Where the game begins: a short opening, and then its buttons.
class TitleView : public ViewBase {
 public:
  using Context = TitleViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override;
  void OnViewDidAdd(ViewLoadEvent event) override;
  void OnStarted() override { StartStep(PlayOpening()); }

 private:
  Step PlayOpening();
  void OnStartPressed();
  void OnCacheClearPressed();

  Ref<UILWFPlayer> backAnimation = scene["backAnimation"];
  Ref<UILWFPlayer> centerAnimation = scene["centerAnimation"];
  Ref<UILWFPlayer> frontAnimation = scene["frontAnimation"];
  Ref<UILWFPlayer> petalAnimation = scene["petalAnimation"];
  Ref<ui::Button> startButton = scene["startButton"];
  Ref<ui::CanvasGroup> startGroup = startButton->object.GetOrAdd<ui::CanvasGroup>();  // it fades in
  Ref<ui::Button> dataLinkButton = scene["dataLinkButton"];
  Ref<ui::Button> cacheClearButton = scene["cacheClearButton"];
  Ref<ui::Text> versionText = scene["versionText"];
  Ref<ui::Text> progressText = scene["progressText"];
  Ref<ui::Image> blackImage = scene["blackImage"];
  Ref<ui::Image> whiteImage = scene["whiteImage"];
  std::int64_t cardId = scene["cardId"];  // the hero who speaks at the start
};

}  // namespace Korvath
