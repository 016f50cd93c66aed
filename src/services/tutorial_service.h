#pragma once
#include "core/singleton.h"
#include "stage/modal_service.h"

namespace Korvath {

namespace Tutorial {

enum Constants : std::int32_t {
  IdTutorialInit = 1,
  IdTutorialQuest = 2,
  IdTutorialQuestSelect = 3,
  IdTutorialExpedition = 4,
  IdTutorialLore = 5,
  IdTutorialFacility = 6,
  IdTutorialGarden = 7,
  IdTutorialSmithy = 8,
  IdTutorialEngrave = 9,
  IdTutorialStrategy = 12,
  IdTutorialCatalog = 19,
  IdTutorialSetLore = 21,
  IdTutorialRecollection = 22,
  IdTutorialGacha = 24,
  IdTutorialLv50 = 29,
  IdTutorialWorship = 30,  // shown by its screen alone
  IdTutorialBattleTower = 31,
  IdTutorialAttribute = 32,
};

// They follow a victory. One that was put off or cut off comes when the player is home again.
constexpr std::initializer_list<std::int32_t> kAfterVictory = {IdTutorialExpedition, IdTutorialGarden,
                                                               IdTutorialSmithy,     IdTutorialEngrave,
                                                               IdTutorialLv50,       IdTutorialBattleTower};

}  // namespace Tutorial

// Screens start the server-scripted tutorial here, and tell it what the player has done. There is at most
// one.
class TutorialService : public SingletonComponent<TutorialService> {
 public:
  bool already() const { return static_cast<bool>(tutorial); }
  void TutorialStart(std::int32_t tutorialId);
  // The first of these that the player has not seen, unless one is running.
  void StartIfDue(std::initializer_list<std::int32_t> tutorialIds);

  // All of these do nothing without a tutorial.
  void OnClick();
  void OnCheckPoint();    // the control that it points at was used
  void ResumeTutorial();  // the player has come to where it waits
  int GetTutorialPoint() const { return tutorial ? tutorial->GetTutorialPoint() : 0; }

  Event<> onJewelsFilled;  // a lesson has given them back

  // Where a new player goes on behind the prologue.
  void OpenFirstBirth();

 private:
  Ref<TutorialWindow> tutorial;
};

}  // namespace Korvath
