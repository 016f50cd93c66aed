#include "contexts/growth.h"
#include "contexts/roster.h"
#include "growth/skill_bars.h"
#include "net/commands/heroes.h"
#include "platform/objects/scenes.h"
#include "platform/text.h"
#include "records/card_box_all.h"
#include "records/card_growth.h"
#include "services/rpc_service.h"
#include "services/save_data_service.h"
#include "services/user_service.h"
#include "stage/view_service.h"
#include "widgets/events/event_pin.h"
#include "widgets/growth/card_chooser.h"
#include "widgets/growth/growth_widgets.h"
#include "widgets/heroes/card_box.h"

namespace Korvath {

namespace {

// Heroes and crows give themselves so that another grows.
class SynthesisView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  static constexpr i32 kMaxSelectCardNum = 6, kBadges = 8, kUnderHeader = 1;

  Step LoadBox();
  void Setup();
  void OnChosen();
  void ShowSaleFrames();
  void CountLapisLazuli();
  void SetMoneyColor(platform::Color color);
  Step Simulate();
  void OnClickOkButton();
  void OnSynthesized(const JsonObject& body);

  Ref<ui::Button> closeButton = scene["closeButton"];
  Ref<SynthesisSmallCard> cardIcon = scene["cardIcon"];
  Ref<JobMark> jobIconBase = scene["jobIconBase"];
  Ref<ui::Text> nameText = scene["nameText"];
  Ref<ui::Text> levelText = scene["levelText"];
  Ref<ui::Text> expText = scene["expText"];
  Ref<Object> iconVery = scene["iconVery"];
  Ref<SynthesisExpGauge> expGauge = scene["expGauge"];
  std::array<Ref<SynthesisSmallCard>, kMaxSelectCardNum> saleFrames = scene["saleFrames"];
  Ref<ui::Text> moneyText = scene["moneyText"];
  Ref<ui::Text> lapisLazuliText = scene["lapisLazuliText"];
  Ref<ui::Text> currentMoneyText = scene["currentMoneyText"];
  Ref<ui::Text> currentLapisLazuliText = scene["currentLapisLazuliText"];
  Ref<ui::Button> okButton = scene["okButton"];
  Ref<CardChooser> chooser = scene["chooser"];
  Ref<SkillPages> skills = scene["skills"];
  Ref<SynthesisCardTooltip> tooltipCardInfo = scene["tooltipCardInfo"];
  Ref<Object> eventBadgeBase = scene["eventBadgeBase"];
  Template<EventPin> eventBadgeTemplate = scene["eventBadgeTemplate"];

  std::shared_ptr<SynthesisViewContext> context;
  i64 exp = 0, cost = 0, totalLapisLazuli = 0;
  StepHandle simulating;
};

Step SynthesisView::OnViewDidLoad(ViewLoadEvent event) {
  context = event.GetContext<SynthesisViewContext>();
  if (!context->cardInfo) co_return;
  if (!context->cardBoxAll) co_await LoadBox();
  closeButton->OnPress(this, [this] {
    ViewService::Instance()->ChangeView(
        AllUnitInfoViewContext::InList(context->cardBoxAll, context->cardInfo, context->cardType));
  });
  okButton->OnPress(this, [this] { OnClickOkButton(); });
  for (const Ref<SynthesisSmallCard>& frame : saleFrames) chooser->Serve(frame, tooltipCardInfo);
  Setup();
  co_await EventPin::SetupAll(
      eventBadgeTemplate, eventBadgeBase, kBadges,
      {this, [](const EventPin::EventBadge& badge) {
         return badge.setId == kUnderHeader ? platform::Vec2{66, 262} : platform::Vec2();
       }});
}

Step SynthesisView::LoadBox() {
  context->cardBoxAll = co_await AskHeroes();
  for (const Shared<Models::Card>& card : context->cardBoxAll->GetAll()) {
    if (card->cardSeqId == context->cardInfo->cardSeqId) context->cardInfo = card;
  }
}

void SynthesisView::Setup() {
  const Models::Card& card = *context->cardInfo;
  const Models::UserResource& own = *UserService::Instance()->resource;
  currentMoneyText->text = std::to_string(own.money);
  currentLapisLazuliText->text = std::to_string(own.lapisLazuli);
  cardIcon->Setup(context->cardInfo);
  jobIconBase->Show(card);
  nameText->text = card.cardName;
  levelText->text = std::to_string(card.level);
  iconVery->SetActive(card.isLvMax);
  expText->object.SetActive(!card.isLvMax);
  skills->Setup(SkillPages::InheritedLast(card.skillList));
  chooser->onChange.Add(this, [this] { OnChosen(); });
  chooser->Setup(context->cardBoxAll, context->cardInfo, SaveDataKeys::SelectFilterSortCardSynthesis,
                 kMaxSelectCardNum);
  OnChosen();
}

// --- Who gives himself, and what it brings.

void SynthesisView::OnChosen() {
  // Another hero's screen may have taken equipment from him.
  context->cardInfo = context->cardBoxAll->Newest(context->cardInfo);
  ShowSaleFrames();
  CountLapisLazuli();
  simulating.Stop();  // only the latest choice counts
  if (!chooser->Chosen().empty()) {
    simulating = StartStep(Simulate());
    return;
  }
  exp = cost = 0;
  moneyText->text = lapisLazuliText->text = "--";
  SetMoneyColor({1, 1, 1, 1});
  expText->text = platform::Format("{0}/{1}", context->cardInfo->exp, context->cardInfo->nextExp);
  expGauge->SetExpInfo(*context->cardInfo);
  okButton->SetInteractable(false);
}

// What fades it stays.
void SynthesisView::SetMoneyColor(platform::Color color) {
  moneyText->color = color.WithAlpha(moneyText->color.a);
}

void SynthesisView::ShowSaleFrames() {
  for (std::size_t at = 0; at < saleFrames.size(); ++at)
    saleFrames[at]->Setup(at < chooser->Chosen().size() ? chooser->Chosen()[at] : nullptr);
}

void SynthesisView::CountLapisLazuli() {
  const Models::LapisLazuliTotal total(chooser->Chosen(), &Models::Card::synthesisLapisLazuli);
  totalLapisLazuli = total.number;
  lapisLazuliText->color = total.color;
}

Step SynthesisView::Simulate() {
  const Models::Card& card = *context->cardInfo;
  const JsonDictionary answer =
      co_await Ask(Commands::Synthesis::Simulate(card.cardSeqId, IdsOf(chooser->Chosen())),
                   "シュミレート情報の取得に失敗しました");
  exp = answer.GetObject("exp").As<i64>();
  cost = answer.GetObject("cost").As<i64>();
  const bool canPay = cost <= UserService::Instance()->resource->money;
  moneyText->text = std::to_string(cost);
  SetMoneyColor(canPay ? platform::Color{1, 1, 1, 1} : platform::look::kAlarm);
  expText->text = platform::Format("{0}/{1}", card.exp + exp, card.nextExp);
  expGauge->SetExpInfo(card, card.isLvMax ? 0 : exp);
  lapisLazuliText->text = std::to_string(totalLapisLazuli);
  okButton->SetInteractable(canPay);
}

void SynthesisView::OnClickOkButton() {
  if (simulating.IsRunning()) return;  // the numbers are those of an earlier choice
  const auto check = std::make_shared<SynthesisCheckViewContext>();
  check->cardInfo = context->cardInfo;
  check->exp = exp;
  check->cost = cost;
  check->totalLapisLazuli = totalLapisLazuli;
  check->totalLapisLazuliColor = lapisLazuliText->color;
  check->saleCardList = chooser->Chosen();
  check->closeWindow = {this, [this](const JsonObject& body) { OnSynthesized(body); }};
  ViewService::Instance()->AddModalView(check);
}

void SynthesisView::OnSynthesized(const JsonObject& body) {
  const auto effect = std::make_shared<SynthesisEffectViewContext>();
  effect->synthesizeInfo = New<Models::Synthesize>(body.Dictionary());
  effect->saleCardList = chooser->Chosen();
  effect->cardType = context->cardType;
  ViewService::Instance()->ChangeView(effect);
}

const platform::Screen<SynthesisView> synthesisView("SynthesisView");

}  // namespace

}  // namespace Korvath
