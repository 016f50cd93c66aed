#pragma once
#include "records/coupling_cards.h"
#include "stage/view_base.h"
#include "widgets/facility/building_panel.h"
#include "widgets/scroll_pager.h"
#include "widgets/sort/sort_filter_button.h"

namespace Korvath {

// A hero to choose.
class HeroChoiceEntry : public Component {
 public:
  Event<> onClickEvent;
  void Show(const Shared<Models::Card>& next, bool isTaken);
  void SetSelected(bool selected) { card->SetSelectFrameActive(selected); }
  void ShowLove(bool shown) { heart->SetActive(shown); }
  const Shared<Models::Card>& Hero() const { return hero; }

  void OnCreated() override;

 private:
  Ref<CardIcon1> card = scene["card"];
  Ref<Object> heart = scene["heart"];
  Shared<Models::Card> hero;
};

// Choosing heroes for the places of a building: a tap on a hero fills the marked place, or the first free
// one. With all places taken, the hero waits for the tap on a place.
class HeroChoice : public ViewBase {
 protected:
  using Entry = HeroChoiceEntry;

  void SetUp(std::string_view sortKey, std::vector<Ref<HeroPlace>> slots,
             std::vector<Ref<ui::Button>> removes);
  Step LoadHeroes();
  void ShowHeroes();

  // The player wants this hero there; whoever stood there leaves.
  virtual void Take(int place, const Shared<Models::Card>& hero) = 0;
  virtual void Leave(int place) = 0;
  virtual void OnLocked() {}
  virtual void OnShown() {}

  void ShowRemoves();
  std::vector<Ref<HeroPlace>> places;
  std::vector<Ref<Entry>> entries;
  List<Models::Card> heroes = List<Models::Card>::Of();
  StepHandle acting;

 private:
  void OnClickHero(const Shared<Models::Card>& hero);
  void OnClickPlace(int place);
  void Select(const Shared<Models::Card>& hero);
  void Mark(int place);
  void Fill(int place, const Shared<Models::Card>& hero);

  Ref<ScrollPager> scrollPager = scene["scrollPager"];
  Template<Entry> cardPrefab = scene["cardPrefab"];
  Ref<SortFilterButton> sortFilterButton = scene["sortFilterButton"];
  Ref<ui::Text> cardNumText = scene["cardNumText"];
  std::vector<Ref<ui::Button>> removeButtons;
  Shared<Models::Card> selected;
  int marked = -1;
};

}  // namespace Korvath
