#include "assets/sound_service.h"
#include "contexts/growth.h"
#include "contexts/roster.h"
#include "core/master_service.h"
#include "growth/growth_effect.h"
#include "growth/growth_parts.h"
#include "net/commands/heroes.h"
#include "net/rpc_service.h"
#include "platform/scenes.h"
#include "platform/tween.h"
#include "records/user_service.h"
#include "stage/view_service.h"

namespace Korvath {

namespace {

// The law leads into the light, everything else into the dark.
bool IsDark(const Models::Card& card) {
  return card.law <= 0 && card.chaos > 0;
}

// Jobs of the second rank stand twice in the table: that of the light, then that of the dark.
std::string JobName(const Models::Card& card) {
  int way = IsDark(card) && card.jobRank == 2 ? 2 : 1;
  for (const Shared<Models::Job>& job : MasterService::Instance()->Get<Queries::Jobs>().rows) {
    if (job->jobId == card.jobId && job->jobRank == card.jobRank && --way == 0) return job->jobName;
  }
  return "";
}

// A hero takes the higher job of his way.
class ClassUpView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  void Show();
  Step ClassUp();

  Ref<Object> lawGround = scene["lawGround"];
  Ref<Object> chaosGround = scene["chaosGround"];
  Ref<UICharacterUp> uiCharacter = scene["uiCharacter"];
  Ref<ui::Button> closeButton = scene["closeButton"];
  Ref<ui::Text> cardNameText = scene["cardNameText"];
  Ref<ui::Text> levelText = scene["levelText"];
  Ref<JobMark> beforeJobIconBase = scene["beforeJobIconBase"];
  Ref<JobMark> afterJobIconBase = scene["afterJobIconBase"];
  Ref<ui::Text> beforeJobNameText = scene["beforeJobNameText"];
  Ref<ui::Text> afterJobNameText = scene["afterJobNameText"];
  Ref<AbilityTable> charAbility = scene["charAbility"];
  Ref<NeededItem> itemSet1 = scene["itemSet1"];
  Ref<NeededItem> itemSet2 = scene["itemSet2"];
  Ref<ui::Text> havingMoneyText = scene["havingMoneyText"];
  Ref<ui::Text> needMoneyText = scene["needMoneyText"];
  Ref<ui::Button> classUpButton = scene["classUpButton"];
  Ref<ui::Text> hintText = scene["hintText"];
  Ref<SkillPages> charSkill = scene["charSkill"];

  std::shared_ptr<ClassUpViewContext> context;
  Shared<Models::ClassUp> classUpInfo;
  StepHandle growing;
};

Step ClassUpView::OnViewDidLoad(ViewLoadEvent event) {
  context = event.GetContext<ClassUpViewContext>();
  if (!context->cardInfo) co_return;
  classUpInfo = New<Models::ClassUp>(co_await Ask(Commands::Classup::Simulate(context->cardInfo->cardSeqId),
                                                  "シミュレート情報の取得に失敗しました"));
  closeButton->OnPress(this, [this] {
    ViewService::Instance()->ChangeView(
        AllUnitInfoViewContext::InList(context->cardBoxAll, context->cardInfo, context->cardType));
  });
  classUpButton->OnPress(this, [this] {
    if (!growing.IsRunning()) growing = StartStep(ClassUp());
  });
  Show();
}

void ClassUpView::Show() {
  const Models::Card &now = *context->cardInfo, &later = *classUpInfo->simulateCard;
  lawGround->SetActive(!IsDark(now));
  chaosGround->SetActive(IsDark(now));
  uiCharacter->ShowCard(now.cardId, now.rarity);
  cardNameText->text = later.cardName;
  levelText->text = std::to_string(later.level);
  beforeJobIconBase->Show(now);
  afterJobIconBase->Show(later);
  beforeJobNameText->text = JobName(now);
  afterJobNameText->text = JobName(later);
  charAbility->Setup(later, *classUpInfo->diff);
  charSkill->Setup(later.skillList, classUpInfo->diff->skillList);

  const Models::ClassUp& price = *classUpInfo;
  const i64 money = UserService::Instance()->resource->money;
  havingMoneyText->text = std::to_string(money);
  needMoneyText->text = std::to_string(price.cost);
  if (money < price.cost) needMoneyText->color = {1, 0, 0, 1};
  itemSet1->Setup(price.classItemIconId, price.classItemName, price.classItemNeedQuantity,
                  price.classItemQuantity);
  itemSet2->Setup(price.chaosLawItemIconId, price.chaosLawItemName, price.chaosLawItemNeedQuantity,
                  price.chaosLawItemQuantity);
  const bool hasWay = now.law > 0 || now.chaos > 0;
  const bool canPay = money >= price.cost && price.classItemQuantity >= price.classItemNeedQuantity &&
                      price.chaosLawItemQuantity >= price.chaosLawItemNeedQuantity;
  classUpButton->text = IsDark(now) ? "陰転身" : "陽転身";
  classUpButton->SetInteractable(hasWay && canPay);
  hintText->object.SetActive(!hasWay || !canPay);
  hintText->text = hasWay ? "必要なものが足りません" : "陰陽の道がまだ定まっていません";
}

Step ClassUpView::ClassUp() {
  const JsonDictionary answer =
      co_await Ask(Commands::Classup::Excute(context->cardInfo->cardSeqId), "英傑の転身に失敗しました");
  const auto effect = std::make_shared<ClassUpEffectViewContext>();
  effect->beforeCardInfo = context->cardInfo;
  effect->afterCardInfo = New<Models::Card>(answer);
  effect->message = answer.GetObject("promotion_message").ToString();
  effect->cardBoxAll = context->cardBoxAll;
  effect->cardType = context->cardType;
  effect->classUpInfo = classUpInfo;
  Replace(effect->cardBoxAll, effect->afterCardInfo);
  SoundService::Instance()->Stop({}, 1);
  ViewService::Instance()->ChangeView(effect);
}

// What he was on the left, what he has become on the right, and he himself between them.
class ClassUpEffectView : public GrowthEffect {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    context = event.GetContext<ClassUpEffectViewContext>();
    if (!context->afterCardInfo) co_return;
    const Models::Card &before = *context->beforeCardInfo, &after = *context->afterCardInfo;
    const bool isDark = IsDark(after);
    lawGround->SetActive(!isDark);
    chaosGround->SetActive(isDark);
    sign = isDark ? darkSign : lightSign;
    for (const Ref<Object>& part : {lightSign, darkSign, beforeJob, afterJob, arrow}) part->SetActive(false);
    beforeJobIconBase->Show(before);
    afterJobIconBase->Show(after);
    beforeJobNameText->text = JobName(before);
    afterJobNameText->text = JobName(after);
    co_await Begin(after.cardId, after.cardName, context->message, 10180001);
  }

 private:
  Step Play() override {
    SoundService::Instance()->PlaySe("_10750001");
    Appear(beforeJob);
    co_await Seconds(0.8f);
    Appear(arrow);
    co_await Seconds(0.5f);
    StartStep(Flash());
    co_await Seconds(0.6f);
    Appear(afterJob);
    Appear(sign);
    uiCharacter->ChangePattern(FacePattern::Joy);
    co_await Seconds(2.6f);
  }
  static void Appear(const Ref<Object>& part) {
    part->SetActive(true);
    platform::tween::ScaleXY(*part, 1, 0.4f).From({1.7f, 1.7f}).Ease(platform::ease::CubicOut);
  }
  void ShowEnd() override {
    for (const Ref<Object>& part : {lightSign, darkSign, beforeJob, afterJob, arrow}) part->SetActive(false);
  }
  void GoOn() override {
    const auto result = std::make_shared<ClassUpResultViewContext>();
    static_cast<ClassUpContext&>(*result) = *context;
    ViewService::Instance()->ChangeView(result);
  }

  Ref<Object> lawGround = scene["lawGround"];
  Ref<Object> chaosGround = scene["chaosGround"];
  Ref<Object> beforeJob = scene["beforeJob"];
  Ref<Object> afterJob = scene["afterJob"];
  Ref<JobMark> beforeJobIconBase = scene["beforeJobIconBase"];
  Ref<JobMark> afterJobIconBase = scene["afterJobIconBase"];
  Ref<ui::Text> beforeJobNameText = scene["beforeJobNameText"];
  Ref<ui::Text> afterJobNameText = scene["afterJobNameText"];
  Ref<Object> arrow = scene["arrow"];
  Ref<Object> lightSign = scene["lightSign"];
  Ref<Object> darkSign = scene["darkSign"];
  Ref<Object> sign;
  std::shared_ptr<ClassUpEffectViewContext> context;
};

class ClassUpResultView : public GrowthResult {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto context = event.GetContext<ClassUpResultViewContext>();
    if (!context->afterCardInfo) co_return;
    const Models::Card& card = *context->afterCardInfo;
    lawGround->SetActive(!IsDark(card));
    chaosGround->SetActive(IsDark(card));
    jobNameText->text = JobName(card);
    Show(*context, *context->classUpInfo->diff);
  }

 private:
  Ref<Object> lawGround = scene["lawGround"];
  Ref<Object> chaosGround = scene["chaosGround"];
  Ref<ui::Text> jobNameText = scene["jobNameText"];
};

const platform::Screen<ClassUpView> classUpView("ClassUpView");
const platform::Screen<ClassUpEffectView> classUpEffectView("ClassUpEffectView");
const platform::Screen<ClassUpResultView> classUpResultView("ClassUpResultView");

}  // namespace

}  // namespace Korvath
