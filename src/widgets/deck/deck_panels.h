#pragma once
#include "records/quest_jewel.h"
#include "widgets/deck/deck_widgets.h"

namespace Korvath {

namespace Models {
struct Deck;
struct ExpeditionModel;
struct LoreStage;
struct QuestStage;
}  // namespace Models

// A jewel that the player holds, or the place of one.
class DeckRubyImage : public Component {
 public:
  void Setup(const Models::QuestJewel::Jewel& jewel);
  bool AddRuby();     // it is free again
  bool RemoveRuby();  // it is staked
  bool GetSetRuby() const { return setRubyFlag; }

 private:
  Ref<ui::Image> rubyImage = scene["rubyImage"];
  std::array<platform::SpritePtr, 4> sprites = scene["sprites"];  // empty, growing, held, none
  bool setRubyFlag = false;
};

// A place for a stake.
class DeckRiseRubyButton : public Component {
 public:
  Event<bool> onClickEvent;  // whether a jewel lies there

  void SetRuby(bool isSet);
  bool GetSetRuby() const { return setRubyFlag; }

  void OnCreated() override;

 private:
  Ref<ui::Button> riseButton = scene["riseButton"];
  platform::SpritePtr setImage = scene["setImage"];
  platform::SpritePtr unsetImage = scene["unsetImage"];
  bool setRubyFlag = false;
};

// One deck in a frame of its own.
class DeckPanel : public Component {
 public:
  void SetExpedition(bool isAway) { expeditionObject->SetActive(isAway); }
  void RemoveWindow() { cards->DestroyChildren(); }

 protected:
  void ShowDeck(const Shared<Models::Deck>& deck);

 private:
  Ref<ui::Text> StrategyText = scene["StrategyText"];
  Ref<Object> cards = scene["cards"];
  Template<DeckCard> deckCard = scene["deckCard"];
  Ref<Object> expeditionObject = scene["expeditionObject"];
};

// With the player's jewels and rows of places where they can be staked.
class DeckStakePanel : public DeckPanel {
 public:
  Event<> onClickBuyEvent;

  void ResetJewel();
  bool GetJewelMaxFlag() const { return isMaxJewel; }

  void OnCreated() override;

 protected:
  using Row = std::vector<Ref<DeckRiseRubyButton>>;

  void ShowJewels(const Shared<Models::QuestJewel>& jewels);
  // A row fills from its first place and empties from its last, whichever is pressed.
  bool Press(const Row& row, bool isSet);
  bool RemoveHaveRuby();
  void CheckButton();
  static int Staked(const Row& row);

  std::vector<Row> rows;  // those in use
  std::array<Ref<DeckRubyImage>, Models::QuestJewel::Constants::MaxJewelNum> haveRubys = scene["haveRubys"];
  Ref<ui::Button> buyButton = scene["buyButton"];
  Ref<ui::Text> warningText = scene["warningText"];
  bool isMaxJewel = false;
};

// Stakes on more money, experience and treasure.
// Waits for a layout that names it.
class DeckBase : public DeckStakePanel {
 public:
  static constexpr int RiseButtonNum = 2;

  void Setup(const Shared<Models::Deck>& deck, const Shared<Models::QuestJewel>& jewels);
  void UpdateDeckSelect(const Shared<Models::Deck>& deck) { ShowDeck(deck); }
  std::array<int, 3> GetSetJewel() const;

  void OnCreated() override;

 private:
  Row riseMoneyRubys = scene["riseMoneyRubys"];
  Row riseExpRubys = scene["riseExpRubys"];
  Row riseGetRubys = scene["riseGetRubys"];
};

// What a stage of the week or of a festival asks for.
// Waits for a layout that names it.
class DeckWeekBase : public DeckStakePanel {
 public:
  Event<> onClickRuby;

  void Setup(const Shared<Models::Deck>& deck, const Shared<Models::QuestJewel>& jewels,
             const Models::QuestStage& stage);
  void UpdateDeckSelect(const Shared<Models::Deck>& deck, const Models::QuestStage& stage);
  void Updatejewel(const Shared<Models::Deck>& deck, const Shared<Models::QuestJewel>& jewels,
                   const Models::QuestStage& stage);
  int GetSetJewel() const { return Staked(rows.front()); }
  void SetWarningMessage(bool isShown) { warningText->object.SetActive(isShown); }

  void OnCreated() override;

 private:
  Row rubyButtons = scene["rubyButtons"];
};

// Who must go along on a hero's own quest.
// Waits for a layout that names it.
class DeckLoreBase : public DeckPanel {
 public:
  void Setup(const Shared<Models::Deck>& deck, const Models::LoreStage& stage);

 private:
  Ref<ui::Image> needImage = scene["needImage"];
  Ref<ui::Text> needText = scene["needText"];
};

// What an expedition asks for.
// Waits for a layout that names it.
class DeckExpeditionBase : public DeckPanel {
 public:
  void Setup(const Shared<Models::Deck>& deck, const Models::ExpeditionModel& expedition);
  bool GetMoneyFlag() const { return isMoney; }  // the player can pay for it

 private:
  Ref<ui::Text> conditionText = scene["conditionText"];
  Ref<ui::Text> needMoneyText = scene["needMoneyText"];
  Ref<ui::Text> warningText = scene["warningText"];
  bool isMoney = false;
};

}  // namespace Korvath
