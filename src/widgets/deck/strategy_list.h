#pragma once
#include "platform/ui/button.h"
#include "platform/ui/text.h"
#include "records/strategy.h"
#include "widgets/lists/scroll_pager.h"

namespace Korvath {

// The strategies that the player has learnt, for a deck to fight with.
class StrategyList : public Component {
 public:
  Event<i64> onChoose;  // another than the deck's

  Step Load();                               // asks the server for them
  void Show(const std::string& strategyId);  // the deck's

 private:
  void OpenFilter();
  void ShowEntries();

  Ref<ui::Image> selectedStrategyIcon = scene["selectedStrategyIcon"];
  Ref<ui::Text> selectedStrategyName = scene["selectedStrategyName"];
  Ref<ui::Button> filterButton = scene["filterButton"];
  Ref<ScrollPager> strategyScrollRect = scene["strategyScrollRect"];
  Template<ui::Button> strategyIcon = scene["strategyIcon"];

  List<Models::Strategy> strategies = List<Models::Strategy>::Of();
  std::string current;
  std::int32_t filterType = 0;
};

// Nothing for one that is not known.
platform::SpritePtr StrategySign(const std::string& strategyId);

}  // namespace Korvath
