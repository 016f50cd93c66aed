#pragma once
#include "platform/ui/button.h"
#include "platform/ui/text.h"
#include "records/quest_stage.h"
#include "widgets/buttons/tooltip_button.h"
#include "widgets/figures/uv_animation_tester.h"
#include "widgets/heroes/card_icon.h"
#include "widgets/lists/page_scroll_rects.h"
#include "widgets/pointer/hover.h"
#include "widgets/shown/image_widgets.h"
#include "widgets/shown/vertical_text.h"

namespace Korvath {

namespace Models {
struct Card;
struct Deck;
}  // namespace Models

// The decks of the player, three at a time.
class DeckTabs : public Component {
 public:
  static constexpr int kMost = 9;
  Event<int> onClickEvent;

  void Setup(const List<Models::Deck>& decks, int selected);

  void OnCreated() override;

 private:
  void Select(int index);
  void Turn(int pages);

  Ref<PageScrollRect> deckScrollRect = scene["deckScrollRect"];
  std::array<Ref<TooltipButton>, kMost> tabs = scene["tabs"];
  Ref<ui::Button> deckPagerLeft = scene["deckPagerLeft"];
  Ref<ui::Button> deckPagerRight = scene["deckPagerRight"];
  platform::SpritePtr expeditionSign = scene["expeditionSign"];
  platform::SpritePtr lockSign = scene["lockSign"];
};

// Above a place: the hero who stands there.
class FigureArea : public Component, public HoverHandler {
 public:
  Event<> eventClick;
  Event<bool> eventMouseOver;  // false: it has left

  void SetInteractable(bool isOpen) { button->SetInteractable(isOpen); }

  void OnCreated() override {
    button->OnPress(this, [this] { eventClick(); });
  }
  void OnHover(bool isOver) override { eventMouseOver(isOver); }

 private:
  Ref<ui::Button> button = scene["button"];
};

// A deck as it stands on the field, with its leader's mark.
class DeckFigures : public Component {
 public:
  Event<i64> eventClick;                       // on whoever stands there
  Event<Shared<Models::Card>> eventMouseOver;  // nothing: it has left

  // Seen from the front, or from behind; then everybody stands on the other side.
  void Setup(const Shared<Models::Deck>& deck, bool isFront = true);
  // Lights up whoever stands there.
  void SetTint(i64 slot, platform::Color color);
  void SetInteractable(i64 slot, bool isOpen);
  // Whether the deck can be sent out.
  void SetUsable(bool usable) { panelIconManager->SetPanel(!usable); }

 private:
  struct Figure {
    Ref<Development::HeroFigure> hero;
    Ref<FigureArea> area;
  };
  std::map<i64, Figure> figures;  // by slot
  Ref<PanelIconManager> panelIconManager = scene["panelIconManager"];
  Ref<Object> container = scene["container"];
  Template<Development::HeroFigure> figure = scene["figure"];
  Template<FigureArea> area = scene["area"];
  std::array<Ref<Object>, 6> places = scene["places"];
  std::array<Ref<Object>, 6> leaders = scene["leaders"];
};

// One hero of the deck.
class DeckCard : public Component, public HoverHandler {
 public:
  Event<bool> eventMouseOver;  // false: it has left

  // With what the stage's special heroes do for this one. Once: others get a card of their own.
  void Setup(const Shared<Models::Card>& card, const List<Models::QuestStage::SpecialEffect>& effects);

  void OnHover(bool isOver) override { eventMouseOver(isOver); }

 private:
  struct EffectSign {
    std::string text;
    platform::SpritePtr sprite;  // nothing: the text names the effect
    platform::Color color;
  };
  void SetGray();
  Step ShowEffects(std::vector<EffectSign> effects);

  Ref<ui::Image> charaImage = scene["charaImage"];
  Ref<VerticalText> charaNameText = scene["charaNameText"];
  Ref<SwitchableImage> slotIcon = scene["slotIcon"];
  Ref<JobMark> jobIcon = scene["jobIcon"];
  Ref<RaceIcon> raceIcon = scene["raceIcon"];
  Ref<GenerationIcon> generationIcon = scene["generationIcon"];
  Ref<ui::Image> leaderImage = scene["leaderImage"];
  Ref<Object> provisionalIcon = scene["provisionalIcon"];
  Ref<CardEffect> cardEffect = scene["cardEffect"];
  Ref<CardStateIcon> cardStateIcon = scene["cardStateIcon"];
  Ref<ExpGuage> expGuage = scene["expGuage"];
  Ref<ui::Text> lvLabel = scene["lvLabel"];
  Ref<ui::Text> lvText = scene["lvText"];
  Ref<ui::Text> soulLabel = scene["soulLabel"];
  Ref<ui::Text> soulText = scene["soulText"];
  Ref<ui::Text> ExperienceText = scene["ExperienceText"];
  Ref<Object> effectFrame = scene["effectFrame"];
  Ref<ui::Text> effectText = scene["effectText"];
  Ref<ui::Image> effectImage = scene["effectImage"];
  std::array<platform::SpritePtr, 4> effectSprites =
      scene["effectSprites"];  // coins, experience, money, trust
};

bool IsOnExpedition(const Shared<Models::Deck>& deck);
// The wanted deck, or the first with heroes that are at home when it is empty or away.
int DeckAtHome(const List<Models::Deck>& decks, int wanted);
// Where this deck gets its heroes, over the screen that asks.
void OpenFormation(int deckIndex, Callback<void(List<Models::Deck>)> onClose);
// Nothing more could be brought home then. The player is told, and may go home to make room.
StepOf<bool> IsBoxFull();
// What a deck must not have when it leaves, the worst first; empty when it can go.
std::string WhatKeepsDeck(const Shared<Models::Deck>& deck, const Models::QuestStage& stage);
int AverageLevel(const Shared<Models::Deck>& deck);

}  // namespace Korvath
