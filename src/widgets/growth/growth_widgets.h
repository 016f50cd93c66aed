#pragma once
#include "platform/ui/slider.h"
#include "widgets/heroes/info_tab.h"
#include "widgets/pointer/hover.h"

namespace Korvath {

// The experience that a hero has, and behind it what it would become.
class SynthesisExpGauge : public Component {
 public:
  void SetExpInfo(const Models::Card& card, i64 gain = 0);

 private:
  Ref<ui::Slider> simulateSlider = scene["simulateSlider"];
  Ref<ui::Slider> slider = scene["slider"];
};

// A small portrait with its job.
class SynthesisSmallCard : public Component, public HoverHandler {
 public:
  Event<Shared<Models::Card>> eventClick, eventMouseOver;
  Event<> eventMouseOut;

  void Setup(const Shared<Models::Card>& card);  // nothing empties it

  void OnCreated() override;
  void OnHover(bool isOver) override {
    if (!isOver) return eventMouseOut();
    if (cardInfo) eventMouseOver(cardInfo);
  }

 private:
  Ref<ui::Image> cardImage = scene["cardImage"];
  Ref<JobMark> jobIconBase = scene["jobIconBase"];
  Ref<ui::Button> cardButton = scene["cardButton"];
  Shared<Models::Card> cardInfo;
};

// A hero in short, for whoever points at him.
class SynthesisCardTooltip : public Component {
 public:
  void Setup(const Models::Card& card);

  void OnCreated() override {
    size = object.Size();
    object.SetActive(false);
  }

 private:
  platform::Vec2 size;
  Ref<ui::Text> nameText = scene["nameText"];
  Ref<ui::Text> levelText = scene["levelText"];
  Ref<ui::Text> soulText = scene["soulText"];
  Ref<Object> veryIcon = scene["veryIcon"];
  Ref<ExpGuage> expGuage = scene["expGuage"];
  Ref<TrustGuage> trustGuage = scene["trustGuage"];
  Ref<TribeSetIcon> tribeSetIcon = scene["tribeSetIcon"];
  Ref<JobMark> jobIconBase = scene["jobIconBase"];
  Ref<Object> runeFrame = scene["runeFrame"];
  Ref<Object> equipmentsFrame = scene["equipmentsFrame"];
  std::array<Ref<AllUnitRuneIcon>, 2> runes = scene["runes"];
  std::array<Ref<AllUnitEquipmentsIcon>, 4> equipments = scene["equipments"];
};

std::vector<i64> IdsOf(const std::vector<Shared<Models::Card>>& cards);

}  // namespace Korvath
