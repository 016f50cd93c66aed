#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "contexts/growth.h"
#include "net/commands/heroes.h"
#include "platform/objects/object_builder.h"
#include "platform/objects/scenes.h"
#include "records/card.h"
#include "services/rpc_service.h"
#include "stage/view_service.h"
#include "widgets/growth/growth_widgets.h"
#include "widgets/shown/vertical_text.h"

namespace Korvath {

namespace {

// A hero's large portrait with his name down its side.
class SynthesisCheckSaleCard : public MouseOverArea {
 public:
  void Setup(const Models::Card& card);

 private:
  Ref<ui::Image> cardFrame = scene["cardFrame"];
  Ref<VerticalText> nameText = scene["nameText"];
  Ref<ui::Text> levelText = scene["levelText"];
  Ref<ui::Text> soulText = scene["soulText"];
  Ref<JobMark> jobIconBase = scene["jobIconBase"];
  Ref<GenerationIcon> generationIcon = scene["generationIcon"];
  Ref<RaceIcon> raceIcon = scene["raceIcon"];
};
const platform::Part<SynthesisCheckSaleCard> saleCard;

void SynthesisCheckSaleCard::Setup(const Models::Card& card) {
  cardFrame->sprite = AssetBundleService::LoadAsset<platform::Sprite>(
      ImageHelper::GetCardIconLPath(card.cardId, card.rarity, card.colorType));
  nameText->SetInputText(card.cardName);
  levelText->text = std::to_string(card.level);
  soulText->text = platform::Format("{0}/{1}", card.soul, card.maxSoul);
  jobIconBase->Show(card);
  raceIcon->ChangeTexture(std::to_string(card.tribe));
  const bool isCrow = card.cardType == Models::Card::Constants::CardTypeSynthesis;
  generationIcon->object.SetActive(!isCrow && (card.generation == 2 || card.generation == 3));
  generationIcon->ChangeTexture(card.generation);
}

// Whoever grows, as he would be.
class SynthesisCardMainFrame : public SynthesisCheckSaleCard {
 public:
  void Setup(const Models::Card& card, i64 gain) {
    SynthesisCheckSaleCard::Setup(card);
    expText->text = platform::Format("{0}/{1}", card.exp + gain, card.nextExp);
    expGauge->SetExpInfo(card, gain);
  }

 private:
  Ref<ui::Text> expText = scene["expText"];
  Ref<SynthesisExpGauge> expGauge = scene["expGauge"];
};
const platform::Part<SynthesisCardMainFrame> mainCard;

// The last question: nobody comes back from it.
class SynthesisCheckView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  void CreateSaleCardList();
  Step Synthesize();

  Ref<SynthesisCardMainFrame> mainCardFrame = scene["mainCardFrame"];
  Ref<Object> saleIconGrid = scene["saleIconGrid"];
  Template<SynthesisCheckSaleCard> saleCardTemplate = scene["saleCardTemplate"];
  Ref<ui::Text> moneyText = scene["moneyText"];
  Ref<ui::Text> lapisLazuliText = scene["lapisLazuliText"];
  Ref<Object> noGetExpMessage = scene["noGetExpMessage"];
  Ref<ui::Button> cancelButton = scene["cancelButton"];
  Ref<ui::Button> synthesisButton = scene["synthesisButton"];
  Ref<SynthesisCardTooltip> tooltipCardInfo = scene["tooltipCardInfo"];
  std::shared_ptr<SynthesisCheckViewContext> context;
  StepHandle synthesizing;
};

Step SynthesisCheckView::OnViewDidLoad(ViewLoadEvent event) {
  context = event.GetContext<SynthesisCheckViewContext>();
  if (!context->cardInfo) co_return;
  const Models::Card& card = *context->cardInfo;
  synthesisButton->OnPress(this, [this] {
    if (!synthesizing.IsRunning()) synthesizing = StartStep(Synthesize());
  });
  cancelButton->OnPress(this, [this] {
    if (!synthesizing.IsRunning()) RemoveSelf();
  });
  mainCardFrame->Setup(card, card.isLvMax ? 0 : context->exp);
  CreateSaleCardList();
  moneyText->text = std::to_string(context->cost);
  lapisLazuliText->text = std::to_string(context->totalLapisLazuli);
  lapisLazuliText->color = context->totalLapisLazuliColor;
  noGetExpMessage->SetActive(card.isLvMax);
}

void SynthesisCheckView::CreateSaleCardList() {
  for (const Shared<Models::Card>& card : context->saleCardList) {
    const Ref<SynthesisCheckSaleCard> frame = saleCardTemplate.Create(saleIconGrid);
    frame->Setup(*card);
    frame->m_eventOnPointEnter.Add(this, [this, card] { tooltipCardInfo->Setup(*card); });
    frame->m_eventOnPointExit.Add(this, [this] { tooltipCardInfo->object.SetActive(false); });
  }
}

Step SynthesisCheckView::Synthesize() {
  const JsonDictionary answer = co_await Ask(
      Commands::Synthesis::Synthesize(context->cardInfo->cardSeqId, IdsOf(context->saleCardList)),
      "輪廻に失敗しました");
  context->closeWindow(answer);
  RemoveSelf();
}

const platform::Screen<SynthesisCheckView> synthesisCheckView("SynthesisCheckView");

}  // namespace

}  // namespace Korvath
