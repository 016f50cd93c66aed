#pragma once
#include "core/model.h"
#include "platform/ui/slider.h"
#include "platform/ui/text.h"
#include "widgets/shown/keyed_icons.h"

// The small pictures that tell what a hero is, and the gauge for experience and life.
namespace Korvath {

namespace Models {
struct Card;
}  // namespace Models

struct JobIcon : SwitchableImage {};
struct JobBasisCharIcon : SwitchableImage {};
struct JobSeniorHolyIcon : SwitchableImage {};
struct JobSeniorDarkIcon : SwitchableImage {};
struct TribeIcon : SwitchableImage {};
struct TribeSelfIcon : SwitchableImage {};
struct TribeParentIcon : SwitchableImage {};
struct GenerationIcon : SwitchableImage {};

// The deck in which a hero stands, counted from 1. It hides for a number that has no picture.
struct SquadIcon : SwitchableImage {
  void ChangeTexture(std::string_view key);
  void ChangeTexture(std::int64_t key) { ChangeTexture(std::to_string(key)); }
};

// A basic job. Its two halves tell how far the hero has gone towards the light or the dark.
class JobBasisIcon : public Component {
 public:
  void ChangeTexture(std::string_view key);
  void SetHolyNum(std::int64_t holy, std::int64_t maxHoly);
  void SetDarkNum(std::int64_t dark, std::int64_t maxDark);
  void SetGrayScale(bool on);

  void OnCreated() override { SetHolyNum(0, 0); }

 private:
  void Tint(const Ref<ui::Image>& grown, const Ref<ui::Image>& other, std::int64_t value, std::int64_t max);

  Ref<ui::Image> BaseHoly = scene["BaseHoly"];
  Ref<ui::Image> BaseDark = scene["BaseDark"];
  Ref<ui::Image> Frame = scene["Frame"];
  Ref<JobBasisCharIcon> charIcon = scene["charIcon"];
};

// Chooses among the basic and the two senior jobs of a hero.
class JobIconManager : public Component {
 public:
  void Setup(const Shared<Models::Card>& card);  // nothing hides it
  void ActivateBasis(std::int64_t jobId, std::int64_t jobType, std::int64_t value, std::int64_t max,
                     std::string_view side);
  void ActivateSenior(std::int64_t jobId, std::int64_t jobType);
  void SetGrayScale(const platform::MaterialPtr& material);

 private:
  void Hide();

  Ref<JobBasisIcon> jobIconBasis = scene["jobIconBasis"];
  Ref<JobSeniorHolyIcon> jobIconSeniorHoly = scene["jobIconSeniorHoly"];
  Ref<JobSeniorDarkIcon> jobIconSeniorDark = scene["jobIconSeniorDark"];
  bool isIcon = true;
};

// The hero's tribe, those of both parents, and the generation.
class TribeSetIcon : public Component {
 public:
  void SetTribeInfo(std::string_view tribe, std::string_view parentTribe1, std::string_view parentTribe2,
                    std::string_view generation);

 private:
  Ref<TribeSelfIcon> tribeSelfIcon = scene["tribeSelfIcon"];
  Ref<TribeParentIcon> tribeParentIcon1 = scene["tribeParentIcon1"];
  Ref<TribeParentIcon> tribeParentIcon2 = scene["tribeParentIcon2"];
  Ref<GenerationIcon> generationIcon = scene["generationIcon"];
};

// How fond the hero is of the player: a level, and the way to the next one.
class TrustGuage : public Component {
 public:
  void SetTrustInfo(std::int64_t trustLevel, std::int64_t trustExp, std::int64_t nextTrustExp);

 private:
  Ref<ui::Text> levelText = scene["levelText"];
  Ref<ui::Slider> slider = scene["slider"];
};

class ExpGuage : public Component {
 public:
  void SetExpInfo(std::int64_t value, std::int64_t max);  // empty where there is nothing to fill

 private:
  Ref<ui::Slider> slider = scene["slider"];
};

}  // namespace Korvath
