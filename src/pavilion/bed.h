#pragma once
#include "records/facility.h"
#include "stage/view_base.h"
#include "widgets/heroes/card_icon.h"

namespace Korvath {

// One room at a time. The rooms change in `data`.
struct PavilionManagementPopUpContext : Opens<"PavilionManagementPopUp"> {
  Shared<Models::FacilityPavilion> data;
  int openRoom = 0;
};

// A futon with whoever lies in it, or rolled up while it is not yet bought.
class PavilionBed : public Component {
 public:
  // `guest` has been chosen for a free bed.
  void Show(const Models::FacilityPavilion::Bed& bed, const Shared<Models::Card>& guest = nullptr);
  void OnUpdate() override;

 private:
  void ShowHero(const Models::Card& hero);
  Step LoadFace(std::string path);

  Ref<ui::Image> futon = scene["futon"];
  Ref<ui::Image> blanket = scene["blanket"];
  Ref<Object> rolled = scene["rolled"];
  Ref<Object> face = scene["face"];
  Ref<ui::Image> charaImage = scene["charaImage"];
  Ref<Object> night = scene["night"];
  Ref<JobMark> jobIcon = scene["jobIcon"];
  Ref<RaceIcon> raceIcon = scene["raceIcon"];
  Ref<GenerationIcon> generationIcon = scene["generationIcon"];
  Ref<Object> cardLockImage = scene["cardLockImage"];
  Ref<Object> mainCardIcon = scene["mainCardIcon"];
  Ref<Object> provisionalIcon = scene["provisionalIcon"];
  Ref<CardEffect> cardEffect = scene["cardEffect"];
  Ref<Object> strip = scene["strip"];
  Ref<ui::Text> levelText = scene["levelText"];
  Ref<ui::Text> soulText = scene["soulText"];
  std::string facePath;
  bool isAsleep = false;
};

}  // namespace Korvath
