/*
 * Leads a hero through his awakening in four screens that pass their data on in contexts. The
 * first asks the server for a simulation and shows the cost, the change and what still stands in
 * the way. The modal check calls back into the first screen, which sends the real request and
 * opens the effect with the card from the answer. The effect plays a timed scene and then offers a
 * button that leads to the result. The simulation travels along, since the result takes its
 * ability changes and skills from it.
 */
#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "assets/sounds.h"
#include "contexts/growth.h"
#include "contexts/roster.h"
#include "growth/growth_effect.h"
#include "growth/growth_parts.h"
#include "net/commands/heroes.h"
#include "platform/objects/object_builder.h"
#include "platform/objects/scenes.h"
#include "platform/objects/tween.h"
#include "records/card_box_all.h"
#include "services/rpc_service.h"
#include "services/sound_service.h"
#include "stage/view_service.h"

namespace Korvath {

namespace {

using Simulate = Models::RarityUpSimulate;

// Blue, silver or gold, by how rare the hero is.
struct RarityUpBackGround : SwitchableImage {
  // Rarity 5 gives image 2, rarities 3 and 4 give image 1 and the others image 0. A hero who goes
  // from 4 to 5 thus moves from image 1 to image 2.
  void Show(i64 rarity) { ChangeTexture(rarity == 5 ? "2" : rarity == 3 || rarity == 4 ? "1" : "0"); }
};
const platform::Part<RarityUpBackGround> ground;

// The power that sleeps in a hero wakes, once.
class RarityUpView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  void Initialized();
  void SetParameter();
  void SetCost();
  void SetCheckStatus();
  void OnClickOkButton();
  Step RarityUp();

  Ref<RarityUpBackGround> backGround = scene["backGround"];
  Ref<UICharacterUp> uiCharacter = scene["uiCharacter"];
  Ref<ui::Button> closeButton = scene["closeButton"];
  Ref<ui::Text> cardNameText = scene["cardNameText"];
  Ref<ui::Text> levelText = scene["levelText"];
  Ref<SynthesisSmallCard> beforeCardIcon = scene["beforeCardIcon"];
  Ref<SynthesisSmallCard> afterCardIcon = scene["afterCardIcon"];
  Ref<ui::Text> maxLevelText = scene["maxLevelText"];
  Ref<CharAbility> charAbility = scene["charAbility"];
  Ref<NeedItemSet> itemSet1 = scene["itemSet1"];
  Ref<NeedItemSet> itemSet2 = scene["itemSet2"];
  Ref<TooltipButton> okButton = scene["okButton"];
  Ref<SkillPages> charSkill = scene["charSkill"];

  std::shared_ptr<RarityUpViewContext> context;
  Shared<Simulate> rarityUpInfo;
  StepHandle growing;
};

Step RarityUpView::OnViewDidLoad(ViewLoadEvent event) {
  context = event.GetContext<RarityUpViewContext>();
  // Without a card nothing is wired up, so the methods below can use cardInfo without a test of
  // their own.
  if (!context->cardInfo) co_return;
  // Initialized has to wait for this answer, because the three setters it calls all read
  // rarityUpInfo.
  rarityUpInfo = New<Simulate>(co_await Ask(Commands::RarityUp::Simulate(context->cardInfo->cardSeqId),
                                            "シミュレート情報の取得に失敗しました"));
  Initialized();
}

void RarityUpView::Initialized() {
  closeButton->OnPress(this, [this] {
    ViewService::Instance()->ChangeView(
        AllUnitInfoViewContext::InList(context->cardBoxAll, context->cardInfo, context->cardType));
  });
  okButton->GetButton()->OnPress(this, [this] { OnClickOkButton(); });
  backGround->Show(context->cardInfo->rarity);
  uiCharacter->ShowCard(context->cardInfo->cardId, context->cardInfo->rarity);
  SetParameter();
  SetCost();
  // This must follow SetParameter, which writes the level text anew and would wipe out the needed
  // level that is appended here.
  SetCheckStatus();
}

void RarityUpView::SetParameter() {
  // If the server simulated no card, the present one stands on both sides.
  const Shared<Models::Card> now = context->cardInfo,
                             later = rarityUpInfo->simulateCard ? rarityUpInfo->simulateCard : now;
  cardNameText->text = later->cardName;
  levelText->text = platform::Format("Lv.{0}", later->level);
  // The limit is named only when it rises: 60 and 70 are both shown, while 60 and 60 leave the
  // text empty.
  maxLevelText->text = later->maxLevel > now->maxLevel
                           ? platform::Format("最大Lv\n{0} → {1}", now->maxLevel, later->maxLevel)
                           : "";
  beforeCardIcon->Setup(now);
  afterCardIcon->Setup(later);
  charAbility->Setup(*now, later, rarityUpInfo->diff);
  charSkill->Setup(rarityUpInfo->skillList);
}

// These quantities only colour the numbers. Whether the button sleeps is decided by the server's
// checkStatus in SetCheckStatus, not by comparing them.
void RarityUpView::SetCost() {
  const Simulate& info = *rarityUpInfo;
  itemSet1->Setup(info.tribeItemIconId, info.tribeItemName, info.tribeItemNeedQuantity,
                  info.tribeItemQuantity);
  itemSet2->Setup(info.rarityUpItemIconId, info.rarityUpItemName, info.rarityUpItemNeedQuantity,
                  info.rarityUpItemQuantity);
}

void RarityUpView::SetCheckStatus() {
  const i64 needLevel = rarityUpInfo->needLevel;
  switch (rarityUpInfo->checkStatus) {
    case Simulate::CheckStatusCanUp:
      return;
    case Simulate::CheckStatusNoLevel:
      // For a text of Lv.30 and a needed level of 50 this gives Lv.30(必要Lv.50).
      levelText->text += platform::Format("(必要Lv.{0})", needLevel);
      levelText->color = platform::look::kAlarm;
      return okButton->Sleep(platform::Format("英傑Lv.{0}で覚醒可能になります", needLevel));
    case Simulate::CheckStatusNoClassUp:
      return okButton->Sleep("陰陽転身後に覚醒可能になります");
    case Simulate::CheckStatusNoItem:
      return okButton->Sleep("覚醒素材が不足しております");
    // This also takes in a status that the cases above do not name, so an unforeseen value puts
    // the button to sleep as well.
    default:
      okButton->Sleep("この英傑は覚醒できません");
  }
}

void RarityUpView::OnClickOkButton() {
  const auto check = std::make_shared<RarityUpCheckViewContext>();
  check->beforeCardInfo = context->cardInfo;
  // This may be null when nothing was simulated. The check view then returns before it binds its
  // OK button.
  check->afterCardInfo = rarityUpInfo->simulateCard;
  check->okCallback = {this, [this] {
                         // The check view does not close itself on OK, so the callback may come
                         // again while the request runs. The handle keeps a second request from
                         // starting meanwhile.
                         if (!growing.IsRunning()) growing = StartStep(RarityUp());
                       }};
  ViewService::Instance()->AddModalView(check);
}

Step RarityUpView::RarityUp() {
  const JsonDictionary answer =
      co_await Ask(Commands::RarityUp::Excute(context->cardInfo->cardSeqId), "英傑の覚醒に失敗しました");
  const auto effect = std::make_shared<RarityUpEffectViewContext>();
  effect->beforeCardInfo = context->cardInfo;
  // The grown card is built from the answer to the real request, whereas the changes and skills
  // shown with it later are still those of the simulation.
  effect->afterCardInfo = New<Models::Card>(answer);
  effect->cardBoxAll = context->cardBoxAll;
  effect->cardType = context->cardType;
  effect->rarityUpInfo = rarityUpInfo;
  // The box is optional. Where there is one, it takes the new card before the screen changes,
  // because the way back from the result opens the hero's screen with this same box.
  if (effect->cardBoxAll) effect->cardBoxAll->Replace(effect->afterCardInfo);
  SoundService::Instance()->Stop({}, 1);
  ViewService::Instance()->ChangeView(effect);
}

class RarityUpCheckView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto context = event.GetContext<RarityUpCheckViewContext>();
    // Bound before the test below, so that the view can be closed even when a card is missing.
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    if (!context->beforeCardInfo || !context->afterCardInfo) co_return;
    // Capturing the shared pointer keeps the context, and with it the callback, alive after this
    // method has ended.
    okButton->OnPress(this, [context] { context->okCallback(); });
    beforeCardIcon->Setup(context->beforeCardInfo);
    afterCardIcon->Setup(context->afterCardInfo);
    nameText->text = context->beforeCardInfo->cardName + "の覚醒を行います";
  }

 private:
  Ref<ui::Text> nameText = scene["nameText"];
  Ref<SynthesisSmallCard> beforeCardIcon = scene["beforeCardIcon"];
  Ref<SynthesisSmallCard> afterCardIcon = scene["afterCardIcon"];
  Ref<ui::Button> closeButton = scene["closeButton"];
  Ref<ui::Button> okButton = scene["okButton"];
};

// Silver or gold: its rays, its rain, and the hero's shadows that come to him.
class AwakeningLight : public Component {
 public:
  void Setup(const platform::SpritePtr& bust) {
    for (const Ref<ui::Image>& image : upCharImage) {
      image->sprite = bust;
      image->object.SetActive(bust != nullptr);  // else its bare area would come
    }
  }
  // The shadows end at a distance of 300 with an alpha of 0.75, just where Join takes them up.
  // Join should therefore start only when this move has run out, or they would jump.
  void Call(float seconds) { MoveShadows(kFar, kNear, 0, 0.75f, seconds); }
  void Join(float seconds) { MoveShadows(kNear, 0, 0.75f, 0, seconds); }
  void Shine() {
    for (const Ref<ui::Image>& image : upCharImage) image->object.SetActive(false);
    rays->SetActive(true);
    kamihubuki->SetActive(true);
  }

  void OnCreated() override {
    rays->SetActive(false);
    kamihubuki->SetActive(false);
    // Setup may make the shadows active long before they are due, so they stay transparent until
    // Call fades them in.
    for (const Ref<ui::Image>& image : upCharImage) image->color.a = 0;
  }

 private:
  static constexpr float kFar = 620, kNear = 300;

  void MoveShadows(float from, float to, float faint, float strong, float seconds) {
    // Image 0 moves on the negative side and image 1 on the positive one. From 620 to 300 this
    // means -620 to -300 for the first and 620 to 300 for the second.
    for (const float side : {-1.0f, 1.0f}) {
      const Ref<ui::Image>& image = upCharImage[side < 0 ? 0 : 1];
      platform::tween::LocalX(image->object, side * to, seconds)
          .From(side * from)
          .Ease(platform::ease::SineOut);
      platform::tween::Alpha(*image, strong, seconds).From(faint);
    }
  }

  Ref<Object> rays = scene["rays"];
  Ref<Object> kamihubuki = scene["kamihubuki"];
  std::array<Ref<ui::Image>, 2> upCharImage = scene["upCharImage"];
};
const platform::Part<AwakeningLight> light;

// The awakening itself.
class RarityUpEffectView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  // Play waits for 130 frames in all, about 4.3 seconds, so at 5 seconds the button comes after
  // the last sound has started. A longer scene needs a larger value here.
  static constexpr float ShowCloseButtonMin = 5;  // seconds
  static constexpr const char* SeOugi = "_31470001";
  static constexpr float kFrame = 1 / 30.0f;

  Step Play();
  Step ShowCloseButton();
  void OnClickCloseButton();
  // Play takes six channels, from EFFECT_01 to EFFECT_01 + 5, and the count is not set back within
  // the view.
  int NextChannel() { return SoundService::EFFECT_01 + seCount++; }  // so that no sound cuts off another

  Ref<RarityUpBackGround> backGround = scene["backGround"];
  Ref<AwakeningLight> silverObjects = scene["silverObjects"];
  Ref<AwakeningLight> goldObjects = scene["goldObjects"];
  Ref<UICharacter> uiCharacter = scene["uiCharacter"];
  Ref<Object> sign = scene["sign"];
  Ref<ui::Image> effectWhite = scene["effectWhite"];
  Ref<ui::Button> closeButton = scene["closeButton"];
  std::shared_ptr<RarityUpEffectViewContext> context;
  // Silver or gold, chosen in OnViewDidLoad before Play uses it. Within this class the name hides
  // the constant of the same name above.
  Ref<AwakeningLight> light;
  int seCount = 0;
};

Step RarityUpEffectView::OnViewDidLoad(ViewLoadEvent event) {
  context = event.GetContext<RarityUpEffectViewContext>();
  closeButton->object.SetActive(false);
  closeButton->OnPress(this, [this] { OnClickCloseButton(); });
  if (!context->beforeCardInfo || !context->afterCardInfo) co_return;
  const Models::Card& card = *context->beforeCardInfo;
  // The light goes by the rarity before the awakening, while the ground changes to the new rarity
  // during Play. A hero of rarity 2 starts on image 0 with silver light, one of rarity 3 on image
  // 1 with gold light.
  const bool isGold = card.rarity == 3 || card.rarity == 4, isSilver = card.rarity == 1 || card.rarity == 2;
  light = isGold ? goldObjects : silverObjects;
  silverObjects->object.SetActive(!isGold);
  goldObjects->object.SetActive(isGold);
  backGround->Show(card.rarity);
  sign->SetActive(false);
  const platform::SpritePtr bust = co_await AssetBundleService::LoadAssetAsync<platform::Sprite>(
      ImageHelper::GetCharacterUpPath(card.cardId));
  // Outside the rarities 1 to 4 the silver light is used, but without shadows.
  light->Setup(isGold || isSilver ? bust : nullptr);
  uiCharacter->ShowCharacter(card.cardId);
  co_await Until([this] { return uiCharacter->CheckLoad(); });
  // Both steps run side by side from this moment. Started before the pictures were there, their
  // clocks would run ahead of what can be seen.
  StartStep(Play());
  StartStep(ShowCloseButton());
}

// The waits add up, while the tweens run on beside them. Whoever changes a wait moves all that
// follows and must fit the lengths of the tweens to it.
Step RarityUpEffectView::Play() {
  const Ref<SoundService> sounds = SoundService::Instance();
  const auto whiten = [this](float from, float to, float seconds) {
    // The tween goes on after this lambda has returned, so its callback holds a Ref to the hero of
    // its own.
    platform::tween::Value(uiCharacter.Get(), from, to, seconds, [character = uiCharacter](float white) {
      character->SetAdditive({white, white, white, 0});
    });
  };
  sounds->PlaySe(Sounds::kChaos, NextChannel());
  whiten(0, 0.4f, 50 * kFrame);
  co_await Seconds(50 * kFrame);
  sounds->PlaySe(Sounds::kLightGathers, NextChannel());
  // The move takes 40 of the 44 frames waited, which leaves the shadows at rest for 4 frames
  // before Join draws them in.
  light->Call(40 * kFrame);
  co_await Seconds(44 * kFrame);
  sounds->PlaySe(Sounds::kSpecialSkill, NextChannel());
  light->Join(24 * kFrame);
  whiten(0.4f, 1, 24 * kFrame);
  // A delay of 18 frames and a fade of 6 end at frame 24, together with Join and the whitening of
  // the hero. The screen is then white, which covers the change of face and ground below.
  platform::tween::Alpha(*effectWhite, 1, 6 * kFrame).Delay(18 * kFrame);
  co_await Seconds(24 * kFrame);
  sounds->PlaySe(Sounds::kBreaksOpen, NextChannel());
  co_await Seconds(kFrame);
  sounds->PlaySound(SeOugi, NextChannel());
  uiCharacter->SetAdditive({0, 0, 0, 0});
  platform::tween::Alpha(*effectWhite, 0, 0.5f);
  uiCharacter->ChangePattern(FacePattern::Joy);
  backGround->Show(context->afterCardInfo->rarity);
  light->Shine();
  Appear(*sign);
  co_await Seconds(11 * kFrame);
  sounds->PlaySound(SeOugi, NextChannel());
}

Step RarityUpEffectView::ShowCloseButton() {
  co_await Seconds(ShowCloseButtonMin);
  closeButton->object.SetActive(true);
}

void RarityUpEffectView::OnClickCloseButton() {
  const auto result = std::make_shared<RarityUpResultViewContext>();
  // Only the base part that both contexts share is copied. A field declared in the effect's own
  // context would not reach the result view.
  static_cast<RarityUpContext&>(*result) = *context;
  ViewService::Instance()->ChangeView(result);
}

class RarityUpResultView : public GrowthResult {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto context = event.GetContext<RarityUpResultViewContext>();
    // Show dereferences the card, and the lines below read the simulation, so both must be there.
    if (!context->afterCardInfo || !context->rarityUpInfo) co_return;
    const i64 rarity = context->afterCardInfo->rarity;
    backGround->Show(rarity);
    // Here the rarity after the awakening counts: 5 brings gold, 3 or 4 silver, and other values
    // neither.
    kamihubukiSilver->SetActive(rarity == 3 || rarity == 4);
    kamihubukiGold->SetActive(rarity == 5);
    cardIcon->Setup(context->afterCardInfo);
    Show(*context, context->rarityUpInfo->diff, context->rarityUpInfo->skillList);
  }

 private:
  Ref<RarityUpBackGround> backGround = scene["backGround"];
  Ref<Object> kamihubukiSilver = scene["kamihubukiSilver"];
  Ref<Object> kamihubukiGold = scene["kamihubukiGold"];
  Ref<SynthesisSmallCard> cardIcon = scene["cardIcon"];
};

const platform::Screen<RarityUpView> rarityUpView("RarityUpView");
const platform::Screen<RarityUpCheckView> rarityUpCheckView("RarityUpCheckView");
const platform::Screen<RarityUpEffectView> rarityUpEffectView("RarityUpEffectView");
const platform::Screen<RarityUpResultView> rarityUpResultView("RarityUpResultView");

}  // namespace

}  // namespace Korvath
