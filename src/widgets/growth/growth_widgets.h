#pragma once
#include "platform/ui/slider.h"
#include "records/card_growth.h"
#include "widgets/heroes/info_tab.h"
#include "widgets/scroll_pager.h"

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
class SynthesisSmallCard : public Component, public ui::PointerEnterHandler, public ui::PointerExitHandler {
 public:
  Event<Shared<Models::Card>> eventClick, eventMouseOver;
  Event<> eventMouseOut;

  void Setup(const Shared<Models::Card>& card);  // nothing empties it

  void OnCreated() override;
  void OnPointerEnter(ui::PointerEvent&) override {
    if (cardInfo) eventMouseOver(cardInfo);
  }
  void OnPointerExit(ui::PointerEvent&) override { eventMouseOut(); }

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

  void OnCreated() override { object.SetActive(false); }

 private:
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

// What a skill does, and what it still waits for.
class SynthesisSkillTooltip : public Component {
 public:
  void Setup(const Models::Skill& skill);
  static std::string ReleaseLine(const Models::Skill& skill);

  void OnCreated() override { object.SetActive(false); }

 private:
  Ref<ui::Text> conditionText = scene["conditionText"];
  Ref<ui::Text> rangeText = scene["rangeText"];
  Ref<ui::Text> attackText = scene["attackText"];
  Ref<ui::Text> skillDescriptionText = scene["skillDescriptionText"];
  Ref<ui::Text> releaseText = scene["releaseText"];
};

// A skill's bar. It is grey until the skill is released.
class SynthesisSkillSetIcon : public Component,
                              public ui::PointerEnterHandler,
                              public ui::PointerExitHandler {
 public:
  Event<Ref<SynthesisSkillSetIcon>> eventMouseOver;
  Event<> eventMouseOut;

  void Setup(const Shared<Models::Skill>& skill);
  void SetUpLevel(i64 gain);
  void SetLost();  // the hero will forget it
  void SetPlayAnime(bool play);
  const Shared<Models::Skill>& GetSkillInfo() const { return skillInfo; }

  void OnCreated() override;
  void OnPointerEnter(ui::PointerEvent&) override;
  void OnPointerExit(ui::PointerEvent&) override;

 private:
  Ref<Object> selectFrame = scene["selectFrame"];
  Ref<ui::Image> iconImage = scene["iconImage"];
  Ref<ui::Text> nameText = scene["nameText"];
  Ref<ui::Text> levelText = scene["levelText"];
  Ref<ui::Text> diffLevelText = scene["diffLevelText"];
  Ref<ui::Text> releaseText = scene["releaseText"];
  Ref<Object> shine = scene["shine"];
  Ref<Object> lost = scene["lost"];
  Shared<Models::Skill> skillInfo;
};

// A hero's skills in pages, inherited ones last. Whoever points at one reads what it does.
class SkillPages : public Component {
 public:
  void Setup(const List<Models::Skill>& skills, const List<Models::Skill>& lost = {});
  // Whose level has risen, and who were released, by what the server told.
  std::vector<Ref<SynthesisSkillSetIcon>> Mark(const List<Models::Skill>& gains, bool released) const;
  const std::vector<Ref<SynthesisSkillSetIcon>>& Bars() const { return bars; }
  const Ref<ScrollPager>& Pager() const { return pager; }

 private:
  Ref<SynthesisSkillSetIcon> Add(const Shared<Models::Skill>& skill);

  Ref<ScrollPager> pager = scene["pager"];
  Template<SynthesisSkillSetIcon> skillSetIconTemplate = scene["skillSetIconTemplate"];
  Ref<SynthesisSkillTooltip> tooltip = scene["tooltip"];
  std::vector<Ref<SynthesisSkillSetIcon>> bars;
};

// Who has grown: the name, the numbers and by how much each has changed, and the skills.
class GrownHeroPanel : public Component {
 public:
  void Setup(const Models::Card& card, const Models::ParameterDiff& diff, i64 levels = 0);
  const Ref<SkillPages>& Skills() const { return skills; }

 private:
  Ref<JobMark> jobIconBase = scene["jobIconBase"];
  Ref<ui::Text> nameText = scene["nameText"];
  Ref<ui::Text> levelText = scene["levelText"];
  Ref<ui::Text> diffLevelText = scene["diffLevelText"];
  std::array<Ref<ui::Text>, 7> values = scene["values"];  // as the abilities are listed
  std::array<Ref<ui::Text>, 7> gains = scene["gains"];
  Ref<SkillPages> skills = scene["skills"];
};

// Abilities in the order in which the growth screens list them, each with its change.
std::array<std::pair<i64, i64>, 7> AbilitiesOf(const Models::Card& card, const Models::ParameterDiff& diff);
void ShowAbility(const Ref<ui::Text>& value, const Ref<ui::Text>& gain, std::pair<i64, i64> ability);

}  // namespace Korvath
