#pragma once
#include "platform/ui/button.h"
#include "widgets/lists/page_scroll_rects.h"

namespace Korvath {

// Pages side by side, from the first to the last. A button at either edge leads on, as long as there is more.
class PageTurner : public Component {
 public:
  Object& Content() const { return *scrollPager->content; }
  void Begin();  // once all pages stand there

  void OnCreated() override;

 private:
  void Turn(int pages);
  void MoveEnd();

  Ref<ScrollRectFlicker> scrollPager = scene["scrollPager"];
  Ref<ui::Button> pagerLeft = scene["pagerLeft"];
  Ref<ui::Button> pagerRight = scene["pagerRight"];
  bool isMove = false;
};

}  // namespace Korvath
