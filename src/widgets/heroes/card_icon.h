#pragma once
#include "platform/objects/animator.h"
#include "platform/ui/button.h"
#include "platform/ui/text.h"
#include "widgets/heroes/marks.h"
#include "widgets/pointer/hover.h"

namespace Korvath {

// A hero's job: basic and tinted, or one of the two senior ones. Law and chaos decide, not the job's type.
class JobMark : public Component {
 public:
  void Show(const Models::Card& card);
  void SetGrayScale(bool gray);

 private:
  Ref<JobBasisIcon> basis = scene["basis"];
  Ref<JobSeniorHolyIcon> seniorHoly = scene["seniorHoly"];
  Ref<JobSeniorDarkIcon> seniorDark = scene["seniorDark"];
};

// Where a hero is busy.
struct CardStateIcon : SwitchableImage {};

// Sparkles over the rarest heroes.
class CardEffect : public Component {
 public:
  void Setup(const Shared<Models::Card>& card);

 private:
  Ref<platform::Animator> animator = scene["animator"];
  Ref<ui::Image> image = scene["image"];
};

// The tile of one hero in a list.
class CardIconBase : public Component, public HoverHandler {
 public:
  int cardIndex = 0;  // in its screen's list

  void SetupCard(const Shared<Models::Card>& card);
  const Shared<Models::Card>& GetCardInfo() const { return cardInfo; }
  // Fills the tile; without a hero from the one that it has.
  virtual void Setup(const Shared<Models::Card>& card);
  // Something else than where the hero is; 0 is nothing.
  static constexpr i64 kWithoutSoul = 9;
  void ShowState(i64 state);

  void LoadCharImage(const std::string& path);
  bool IsImageLoaded() const { return isLoaded; }
  // Lists with hundreds of heroes keep the pictures of those near the window alone.
  void ImageDisable() { ShowPicture(nullptr); }
  bool IsUseSprite() const { return charImage->sprite != nullptr; }

  const Ref<ui::Button>& Button() const { return button; }
  void SetSelectFrameActive(bool active) { selectFrame->SetActive(active); }
  virtual void SetGrayOut(bool gray);
  void SetEventClick(Callback<void(Ref<CardIconBase>)> callback) { eventClick = std::move(callback); }
  // A long press, on phones.
  void SetEventLongPress(Callback<void(Ref<CardIconBase>)> callback);

  void OnCreated() override;
  void OnHover(bool isOver) override { mouseOverFrame->SetActive(isOver); }

 protected:
  virtual void OnSetupCard() {}
  virtual bool ShowsState() const = 0;
  virtual bool TakesClicks() const { return true; }

  Shared<Models::Card> cardInfo;
  Ref<ui::Button> button = scene["button"];
  Ref<ui::Image> charImage = scene["charImage"];

 private:
  void ShowPicture(const platform::SpritePtr& sprite);
  Step LoadLater(std::string path, int load);

  Ref<ui::Text> levelText = scene["levelText"];
  Ref<ui::Text> soulText = scene["soulText"];
  Ref<ui::Text> levelLabel = scene.Optional("levelLabel");
  Ref<ui::Text> soulLabel = scene.Optional("soulLabel");
  Ref<Object> selectFrame = scene["selectFrame"];
  Ref<Object> mouseOverFrame = scene["mouseOverFrame"];
  Ref<ui::Image> promotoIcon = scene["promotoIcon"];
  Ref<ui::Image> veryIcon = scene["veryIcon"];
  Ref<ui::Image> mainCardIcon = scene["mainCardIcon"];
  Ref<ui::Image> provisionalIcon = scene["provisionalIcon"];
  Ref<RaceIcon> raceIcon = scene["raceIcon"];
  Ref<SquadIcon> squadIcon = scene["squadIcon"];
  Ref<JobMark> jobIconBase = scene["jobIconBase"];
  Ref<GenerationIcon> generationIcon = scene["generationIcon"];
  Ref<CardStateIcon> stateIcon = scene["stateIcon"];
  Ref<CardEffect> cardEffect = scene["cardEffect"];

  bool isLoaded = false;
  int loads = 0;  // the latest load wins
  Callback<void(Ref<CardIconBase>)> eventClick, eventLongPress;
};

// The large tile, on which heroes are locked and unlocked.
class CardIcon1 : public CardIconBase {
 public:
  void Setup(const Shared<Models::Card>& card) override;
  void SetGrayOut(bool gray) override;
  void SetLockButtonEnable();
  void SetLockDisable();
  void CheckShowValentineEffect();

  void OnCreated() override;

 protected:
  bool ShowsState() const override;
  bool TakesClicks() const override { return !isGrayOut; }

 private:
  void ShowLock();
  void ChangeLock(bool lock);

  Ref<ui::Button> lockedButton = scene["lockedButton"];
  Ref<ui::Button> noLockedButton = scene["noLockedButton"];
  Ref<Object> valentineEffect = scene.Optional("valentineEffect");
  bool isGrayOut = false, canLock = false;
};

// The compact tile, from which heroes are given away: those who must stay are grey.
class CardIcon2 : public CardIconBase {
 public:
  void Setup(const Shared<Models::Card>& card) override;
  void SetGrayOut(bool gray) override { CardIconBase::SetGrayOut(gray || isNoSelectFlg); }
  void SetCardInfo(const Shared<Models::Card>& card) { cardInfo = card; }
  bool IsNoSelect() const { return isNoSelectFlg; }

 protected:
  void OnSetupCard() override;
  bool ShowsState() const override;
  bool TakesClicks() const override { return !isNoSelectFlg; }

 private:
  Ref<Object> lockedIcon = scene["lockedIcon"];
  Ref<Object> noLockedIcon = scene["noLockedIcon"];
  bool isNoSelectFlg = false;
};

}  // namespace Korvath
