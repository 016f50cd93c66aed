#pragma once
#include "contexts/story.h"
#include "platform/ui/button.h"
#include "stage/view_service.h"
#include "widgets/lists/pager_variants.h"
#include "widgets/shown/image_widgets.h"
#include "widgets/shown/vertical_text.h"

namespace Korvath {

using CollectionType = CollectionTalkViewContext::CollectionType;

// A story on its paper strip.
class StoryIcon : public Component {
 public:
  // `next` is shown when it has been read.
  void Initialize(const std::string& name, CollectionType type, std::string questId,
                  std::shared_ptr<ViewContext> next);

 private:
  Ref<ui::Button> button = scene.Neighbour();
  Ref<MouseOnImageManager> hover = scene.Neighbour();
  Ref<VerticalText> vText = scene["vText"];
};

// A copy at the left end of its row: lists are read from the right.
template <class Icon>
Ref<Icon> AddIcon(const Ref<ScrollScenarioPager>& pager, const Template<Icon>& icon) {
  const Ref<Icon> made = icon.Create();
  pager->SetChild(made->object);
  made->object.MoveFirst();
  return made;
}

// 一 to 十五; empty for any other.
std::string GetStoryNumeral(const std::string& id);

}  // namespace Korvath
