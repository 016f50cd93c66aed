#include "assets/sound_service.h"
#include "contexts/growth.h"
#include "contexts/roster.h"
#include "growth/growth_effect.h"
#include "growth/growth_parts.h"
#include "net/commands/heroes.h"
#include "net/rpc_service.h"
#include "platform/object_builder.h"
#include "platform/scenes.h"
#include "platform/tween.h"
#include "stage/view_service.h"

namespace Korvath {

namespace {

using Simulate = Models::RarityUpSimulate;

// Blue, silver or gold, by how rare the hero is.
struct RarityUpBackGround : SwitchableImage {
  void Show(i64 rarity) { ChangeTexture(rarity == 5 ? "2" : rarity == 3 || rarity == 4 ? "1" : "0"); }
};
const platform::Part<RarityUpBackGround> ground;

// The power that sleeps in a hero wakes, once.
class RarityUpView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  void Show();
  void ShowWhatKeeps();
  Step RarityUp();

  Ref<RarityUpBackGround> backGround = scene["backGround"];
  Ref<UICharacterUp> uiCharacter = scene["uiCharacter"];
  Ref<ui::Button> closeButton = scene["closeButton"];
  Ref<ui::Text> cardNameText = scene["cardNameText"];
  Ref<ui::Text> levelText = scene["levelText"];
  Ref<SynthesisSmallCard> beforeCardIcon = scene["beforeCardIcon"];
  Ref<SynthesisSmallCard> afterCardIcon = scene["afterCardIcon"];
  Ref<AbilityTable> charAbility = scene["charAbility"];
  Ref<NeededItem> itemSet1 = scene["itemSet1"];
  Ref<NeededItem> itemSet2 = scene["itemSet2"];
  Ref<ui::Button> okButton = scene["okButton"];
  Ref<ui::Text> tooltipText = scene["tooltipText"];
  Ref<SkillPages> charSkill = scene["charSkill"];

  std::shared_ptr<RarityUpViewContext> context;
  Shared<Simulate> rarityUpInfo;
  StepHandle growing;
};

Step RarityUpView::OnViewDidLoad(ViewLoadEvent event) {
  context = event.GetContext<RarityUpViewContext>();
  if (!context->cardInfo) co_return;
  rarityUpInfo = New<Simulate>(co_await Ask(Commands::RarityUp::Simulate(context->cardInfo->cardSeqId),
                                            "シミュレート情報の取得に失敗しました"));
  closeButton->OnPress(this, [this] {
    ViewService::Instance()->ChangeView(
        AllUnitInfoViewContext::InList(context->cardBoxAll, context->cardInfo, context->cardType));
  });
  okButton->OnPress(this, [this] {
    const auto check = std::make_shared<RarityUpCheckViewContext>();
    check->beforeCardInfo = context->cardInfo;
    check->afterCardInfo = rarityUpInfo->simulateCard;
    check->okCallback = {this, [this] {
                           if (!growing.IsRunning()) growing = StartStep(RarityUp());
                         }};
    ViewService::Instance()->AddModalView(check);
  });
  Show();
}

void RarityUpView::Show() {
  const Simulate& info = *rarityUpInfo;
  const Models::Card &now = *context->cardInfo, &later = *info.simulateCard;
  backGround->Show(now.rarity);
  uiCharacter->ShowCard(now.cardId, now.rarity);
  cardNameText->text = later.cardName;
  levelText->text = platform::Format("Lv.{0}", later.level);
  beforeCardIcon->Setup(context->cardInfo);
  afterCardIcon->Setup(info.simulateCard);
  charAbility->Setup(later, *info.diff);
  charSkill->Setup(info.skillList);
  itemSet1->Setup(info.tribeItemIconId, info.tribeItemName, info.tribeItemNeedQuantity,
                  info.tribeItemQuantity);
  itemSet2->Setup(info.rarityUpItemIconId, info.rarityUpItemName, info.rarityUpItemNeedQuantity,
                  info.rarityUpItemQuantity);
  ShowWhatKeeps();
}

void RarityUpView::ShowWhatKeeps() {
  const Simulate& info = *rarityUpInfo;
  const bool canUp = info.checkStatus == Simulate::CheckStatusCanUp;
  okButton->SetInteractable(canUp);
  tooltipText->object.SetActive(!canUp);
  switch (info.checkStatus) {
    case Simulate::CheckStatusNoLevel:
      tooltipText->text = platform::Format("英傑Lv.{0}で覚醒可能になります", info.needLevel);
      levelText->text = levelText->text + platform::Format("(必要Lv.{0})", info.needLevel);
      levelText->color = {1, 0, 0, 1};
      break;
    case Simulate::CheckStatusNoClassUp:
      tooltipText->text = "陰陽転身後に覚醒可能になります";
      break;
    case Simulate::CheckStatusNoItem:
      tooltipText->text = "覚醒素材が不足しております";
      break;
    default:
      tooltipText->text = "この英傑は覚醒できません";
  }
}

Step RarityUpView::RarityUp() {
  const JsonDictionary answer =
      co_await Ask(Commands::RarityUp::Excute(context->cardInfo->cardSeqId), "英傑の覚醒に失敗しました");
  const auto effect = std::make_shared<RarityUpEffectViewContext>();
  effect->beforeCardInfo = context->cardInfo;
  effect->afterCardInfo = New<Models::Card>(answer);
  effect->cardBoxAll = context->cardBoxAll;
  effect->cardType = context->cardType;
  effect->rarityUpInfo = rarityUpInfo;
  Replace(effect->cardBoxAll, effect->afterCardInfo);
  SoundService::Instance()->Stop({}, 1);
  ViewService::Instance()->ChangeView(effect);
}

class RarityUpCheckView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto context = event.GetContext<RarityUpCheckViewContext>();
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    if (!context->beforeCardInfo || !context->afterCardInfo) co_return;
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

class RarityUpEffectView : public GrowthEffect {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    context = event.GetContext<RarityUpEffectViewContext>();
    if (!context->afterCardInfo) co_return;
    const Models::Card& card = *context->afterCardInfo;
    backGround->Show(context->beforeCardInfo->rarity);
    rays->SetActive(false);
    sign->SetActive(false);
    co_await Begin(card.cardId, card.cardName, card.synthesisMessage, 10180001);
  }

 private:
  Step Play() override {
    SoundService::Instance()->PlaySe("_10750001");
    platform::tween::Value(uiCharacter.Get(), 0, 0.8f, 1.2f, [character = uiCharacter](float white) {
      character->SetAdditive({white, white, white, 0});
    });
    co_await Seconds(1.2f);
    StartStep(Flash());
    co_await Seconds(0.6f);
    ShowEnd();
    sign->SetActive(true);
    platform::tween::ScaleXY(*sign, 1, 0.4f).From({1.8f, 1.8f}).Ease(platform::ease::CubicOut);
    co_await Seconds(2.4f);
  }
  void ShowEnd() override {
    platform::tween::Value(uiCharacter.Get(), 0, 0, 0, [character = uiCharacter](float) {
      character->SetAdditive({0, 0, 0, 0});
    });
    backGround->Show(context->afterCardInfo->rarity);
    rays->SetActive(true);
    sign->SetActive(false);
  }
  void GoOn() override {
    const auto result = std::make_shared<RarityUpResultViewContext>();
    static_cast<RarityUpContext&>(*result) = *context;
    ViewService::Instance()->ChangeView(result);
  }

  Ref<RarityUpBackGround> backGround = scene["backGround"];
  Ref<Object> rays = scene["rays"];
  Ref<Object> sign = scene["sign"];
  std::shared_ptr<RarityUpEffectViewContext> context;
};

class RarityUpResultView : public GrowthResult {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto context = event.GetContext<RarityUpResultViewContext>();
    if (!context->afterCardInfo) co_return;
    backGround->Show(context->afterCardInfo->rarity);
    Show(*context, *context->rarityUpInfo->diff);
    cardIcon->Setup(context->afterCardInfo);
  }

 private:
  Ref<RarityUpBackGround> backGround = scene["backGround"];
  Ref<SynthesisSmallCard> cardIcon = scene["cardIcon"];
};

const platform::Screen<RarityUpView> rarityUpView("RarityUpView");
const platform::Screen<RarityUpCheckView> rarityUpCheckView("RarityUpCheckView");
const platform::Screen<RarityUpEffectView> rarityUpEffectView("RarityUpEffectView");
const platform::Screen<RarityUpResultView> rarityUpResultView("RarityUpResultView");

}  // namespace

}  // namespace Korvath
