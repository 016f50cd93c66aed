#include "contexts/events.h"
#include "platform/objects/scenes.h"
#include "platform/ui/button.h"
#include "stage/view_service.h"
#include "widgets/lists/page_scroll_rects.h"

namespace Korvath {

namespace {

// Explains an event on several pages.
class Event17051102DescriptionView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const bool isBefore = event.GetContext<Event17051102DescriptionViewContext>()->isBefore;
    before->SetActive(isBefore);
    after->SetActive(!isBefore);
    closeButton->OnPress(this, [] { ViewService::Instance()->BackView(); });
    pagerLeft->OnPress(this, [this] { Turn(-1); });
    pagerRight->OnPress(this, [this] { Turn(1); });
    scrollPager->Init(scrollPager->object, false);
    scrollPager->afterMoveCallback = {this, [this] { MoveEnd(); }};
    MoveEnd();
    co_return;
  }

 private:
  void Turn(int pages) {
    if (isMove) return;
    isMove = true;
    scrollPager->ScrollContentForcibly(scrollPager->PageIndex() + pages);
  }
  void MoveEnd() {
    isMove = false;
    const int page = scrollPager->PageIndex();
    pagerLeft->object.SetActive(page > 1);
    pagerRight->object.SetActive(page < static_cast<int>(scrollPager->content->ChildCount()));
  }

  Ref<ui::Button> closeButton = scene["closeButton"];
  Ref<Object> before = scene["before"];
  Ref<Object> after = scene["after"];
  Ref<ScrollRectFlicker> scrollPager = scene["scrollPager"];
  Ref<ui::Button> pagerLeft = scene["pagerLeft"];
  Ref<ui::Button> pagerRight = scene["pagerRight"];
  bool isMove = false;
};

const platform::Screen<Event17051102DescriptionView> screen("Event17051102DescriptionView");

}  // namespace

}  // namespace Korvath
