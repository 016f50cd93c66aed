#pragma once
#include "records/coupling_cards.h"
#include "stage/view_base.h"
#include "widgets/facility/building_panel.h"
#include "widgets/heroes/card_detail_window.h"
#include "widgets/lists/scroll_pager.h"
#include "widgets/sort/sort_filter_button.h"

namespace Korvath {

// A hero to choose.
class HeroChoiceEntry : public Component {
 public:
  Event<> onClickEvent;

  void Show(const Shared<Models::Card>& next);
  void SetTaken(bool isTaken);
  void SetSelected(bool selected) { card->SetSelectFrameActive(selected); }
  void ShowLove(bool shown) {
    heart->SetActive(shown);
    loveFrame->SetActive(shown);
  }
  const Shared<Models::Card>& Hero() const { return hero; }
  const Ref<CardIcon1>& Card() const { return card; }

  void OnCreated() override;

 private:
  Ref<CardIcon1> card = scene["card"];
  Ref<Object> loveFrame = scene["loveFrame"];
  Ref<Object> heart = scene["heart"];
  Shared<Models::Card> hero;
};

// Choosing heroes for the places of a building: a tap on a hero fills the marked place, or the first free
// one. With all places taken, the hero waits for the tap on a place. Two places change by a tap on each.
class HeroChoice : public ViewBase {
 protected:
  using Entry = HeroChoiceEntry;

  void SetUp(const std::string& buildingId, const std::string& ability, std::string_view sortKey,
             std::vector<Ref<HeroPlace>> slots, std::vector<Ref<ui::Button>> removes);
  Step LoadHeroes();  // the list stays on its page
  void ShowPlaces();  // who can still be chosen, and who can leave

  // The player wants this hero there; whoever stood there leaves.
  virtual void Take(int place, const Shared<Models::Card>& hero) = 0;
  virtual void Leave(int place) = 0;
  virtual void OnLocked() {}
  virtual void OnShown() {}                         // the places have changed
  virtual void ShowState(const Ref<Entry>& entry);  // whether the hero can still be chosen

  std::vector<Ref<HeroPlace>> places;
  std::vector<Ref<Entry>> entries;  // nothing for who is still far away
  List<Models::Card> heroes = List<Models::Card>::Of();
  StepHandle acting;

 private:
  void ShowHeroes(int page);
  void OnClickHero(const Shared<Models::Card>& hero);
  void OnClickPlace(int place);
  void Select(const Shared<Models::Card>& hero);
  void Mark(int place);
  void Fill(int place, Shared<Models::Card> hero);
  void Exchange(int place, int other);
  void ExplainUnderPointer(const Ref<CardIcon1>& card, bool isBelow);
  void Explain(const Shared<Models::Card>& hero, const Object& tile, bool isBelow);

  Ref<ScrollPager> scrollPager = scene["scrollPager"];
  Template<Entry> cardPrefab = scene["cardPrefab"];
  Template<Object> emptyCardIconPrefab = scene["emptyCardIconPrefab"];
  Ref<CardDetailWindow> cardDetailWindow = scene["cardDetailWindow"];
  Ref<ui::Image> backgroundImage = scene["backgroundImage"];
  Ref<Object> flowers = scene["flowers"];
  Ref<SortFilterButton> sortFilterButton = scene["sortFilterButton"];
  Ref<ui::Text> cardNumText = scene["cardNumText"];
  Ref<ui::Text> abilityText = scene["abilityText"];
  std::string ability;
  std::vector<Ref<ui::Button>> removeButtons;
  Shared<Models::Card> selected;
  int marked = -1;
};

}  // namespace Korvath
