/*
 * Takes a hero to his higher job over three screens. ClassUpView has the change simulated,
 * compares the hero now and later, shows the cost and sends the command; ClassUpEffectView plays
 * the change, and ClassUpResultView shows what came of it. The cards before and after, the
 * simulation and the player's list travel from screen to screen in the contexts. The name of the
 * higher job depends on the way of the hero before the change, so that card is needed to the very
 * end.
 */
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
#include "records/master_service.h"
#include "services/rpc_service.h"
#include "services/sound_service.h"
#include "services/user_service.h"
#include "stage/view_service.h"

namespace Korvath {

namespace {

// Where a hero's way leads: into the light, which comes first, into the dark, or nowhere yet.
enum class Way : std::uint8_t { None, Light, Dark };

// Law is asked first: a card with law 1 and chaos 3 still goes to the light. With neither above
// zero there is no way.
Way WayOf(const Models::Card& card) {
  return card.law > 0 ? Way::Light : card.chaos > 0 ? Way::Dark : Way::None;
}

std::string JobName(const Models::Card& card) {
  const auto job = MasterService::Instance()->Get<Queries::Jobs>().Get(static_cast<i32>(card.jobId),
                                                                       static_cast<i32>(card.jobRank));
  // A job that the table lacks gives an empty name.
  return job ? job->jobName : "";
}

// The higher jobs stand twice in the table: that of the light, then that of the dark.
std::string HigherJobName(const Models::Card& card, Way way) {
  // The value of the way is the number of the matching row to take: Light is 1 and stops at the
  // first, Dark is 2 and stops at the second. None is 0, the first match makes it -1, and it never
  // meets zero, so the name stays empty. The order of the enum and of the table's rows must
  // therefore be kept.
  int left = static_cast<int>(way);
  for (const Shared<Models::Job>& job : MasterService::Instance()->Get<Queries::Jobs>().rows) {
    // The countdown stands last in the condition, so only rows with the same job and rank lower
    // it.
    if (job->jobId == card.jobId && job->jobRank == card.jobRank && --left == 0) return job->jobName;
  }
  return "";
}

// The gate under the sun, or under the dark moon.
class ClassUpBackGround : public Component {
 public:
  void Show(Way way) {
    // A hero without a way gets the same gate as one of the light.
    bgActive->SetActive(way != Way::Dark);
    bgPassive->SetActive(way == Way::Dark);
  }

 private:
  Ref<Object> bgActive = scene["bgActive"];
  Ref<Object> bgPassive = scene["bgPassive"];
};
const platform::Part<ClassUpBackGround> backGround;

// A hero takes the higher job of his way.
class ClassUpView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  void Initialized();
  void SetButton();
  void SetParameter();
  void SetCost();
  Step ClassUp();

  Ref<ClassUpBackGround> background = scene["background"];
  Ref<UICharacterUp> uiCharacter = scene["uiCharacter"];
  Ref<ui::Button> closeButton = scene["closeButton"];
  Ref<ui::Text> cardNameText = scene["cardNameText"];
  Ref<ui::Text> levelText = scene["levelText"];
  Ref<JobMark> beforeJobIconBase = scene["beforeJobIconBase"];
  Ref<JobMark> afterJobIconBase = scene["afterJobIconBase"];
  Ref<ui::Text> beforeJobNameText = scene["beforeJobNameText"];
  Ref<ui::Text> afterJobNameText = scene["afterJobNameText"];
  Ref<CharAbility> charAbility = scene["charAbility"];
  Ref<NeedItemSet> itemSet1 = scene["itemSet1"];
  Ref<NeedItemSet> itemSet2 = scene["itemSet2"];
  Ref<ui::Text> havingMoneyText = scene["havingMoneyText"];
  Ref<ui::Text> needMoneyText = scene["needMoneyText"];
  Ref<TooltipButton> classUpLawButton = scene["classUpLawButton"];
  Ref<TooltipButton> classUpChaosButton = scene["classUpChaosButton"];
  Ref<SkillPages> charSkill = scene["charSkill"];

  std::shared_ptr<ClassUpViewContext> context;
  // Empty until the simulation has answered; SetParameter and SetCost read it without a check, so
  // they must run after that.
  Shared<Models::ClassUp> classUpInfo;
  StepHandle growing;
};

Step ClassUpView::OnViewDidLoad(ViewLoadEvent event) {
  context = event.GetContext<ClassUpViewContext>();
  if (!context->cardInfo) co_return;
  classUpInfo = New<Models::ClassUp>(co_await Ask(Commands::Classup::Simulate(context->cardInfo->cardSeqId),
                                                  "シミュレート情報の取得に失敗しました"));
  Initialized();
}

// SetButton comes before SetCost, which may then put the buttons to sleep for want of means.
void ClassUpView::Initialized() {
  uiCharacter->ShowCard(context->cardInfo->cardId, context->cardInfo->rarity);
  SetButton();
  SetParameter();
  SetCost();
}

void ClassUpView::SetButton() {
  // Goes back with the same list, hero and type that the view was opened with.
  closeButton->OnPress(this, [this] {
    ViewService::Instance()->ChangeView(
        AllUnitInfoViewContext::InList(context->cardBoxAll, context->cardInfo, context->cardType));
  });
  const Way way = WayOf(*context->cardInfo);
  // One button is visible at a time: that of the dark for the dark, that of the light otherwise.
  classUpLawButton->object.SetActive(way != Way::Dark);
  classUpChaosButton->object.SetActive(way == Way::Dark);
  // Without a way the visible button sleeps and tells why, and neither button gets a handler.
  if (way == Way::None) return classUpLawButton->Sleep("陰陽の道がまだ定まっていません");
  for (const Ref<TooltipButton>& button : {classUpLawButton, classUpChaosButton}) {
    button->GetButton()->OnPress(this, [this] {
      // A second press is ignored until the first command is done, so the change isn't asked for
      // twice.
      if (!growing.IsRunning()) growing = StartStep(ClassUp());
    });
  }
}

void ClassUpView::SetParameter() {
  const Models::Card& now = *context->cardInfo;
  // If the simulation brings no card, the hero is compared with himself.
  const Shared<Models::Card> later =
      classUpInfo->simulateCard ? classUpInfo->simulateCard : context->cardInfo;
  const Way way = WayOf(now);
  background->Show(way);
  cardNameText->text = later->cardName;
  levelText->text = std::to_string(later->level);
  beforeJobIconBase->Show(now);
  afterJobIconBase->Show(*later);
  afterJobIconBase->object.SetActive(way != Way::None);  // nobody knows it yet
  beforeJobNameText->text = JobName(now);
  // Job and rank come from the later card, but the way from the present one.
  afterJobNameText->text = HigherJobName(*later, way);
  charAbility->Setup(now, later, classUpInfo->diff);
  // The skills shown are those of the hero's way; without a diff an empty list stands for the
  // changes.
  charSkill->Setup(SkillPages::OfWay(later->skillList, way == Way::Dark),
                   classUpInfo->diff ? classUpInfo->diff->skillList : List<Models::Skill>());
}

void ClassUpView::SetCost() {
  const Models::ClassUp& price = *classUpInfo;
  const i64 money = UserService::Instance()->resource->money;
  havingMoneyText->text = std::to_string(money);
  needMoneyText->text = std::to_string(price.cost);
  // Having exactly the cost is enough and leaves the colour alone.
  if (money < price.cost) needMoneyText->color = platform::look::kAlarm;
  itemSet1->Setup(price.classItemIconId, price.classItemName, price.classItemNeedQuantity,
                  price.classItemQuantity);
  itemSet2->Setup(price.chaosLawItemIconId, price.chaosLawItemName, price.chaosLawItemNeedQuantity,
                  price.chaosLawItemQuantity);
  // Money and both items must each suffice: with 2 of 3 class items the change is barred, however
  // much money there is.
  const bool canPay = money >= price.cost && price.classItemQuantity >= price.classItemNeedQuantity &&
                      price.chaosLawItemQuantity >= price.chaosLawItemNeedQuantity;
  // Without a way SetButton has already given its reason, and the one about lacking means must not
  // take its place.
  if (canPay || WayOf(*context->cardInfo) == Way::None) return;
  classUpChaosButton->Sleep("必要なものが足りません");
  classUpLawButton->Sleep("必要なものが足りません");
}

Step ClassUpView::ClassUp() {
  const JsonDictionary answer =
      co_await Ask(Commands::Classup::Excute(context->cardInfo->cardSeqId), "英傑の転身に失敗しました");
  const auto effect = std::make_shared<ClassUpEffectViewContext>();
  effect->beforeCardInfo = context->cardInfo;
  // The reply is itself the new card, and the message for the effect is read from the same
  // dictionary.
  effect->afterCardInfo = New<Models::Card>(answer);
  effect->message = answer.GetObject("promotion_message").ToString();
  effect->cardBoxAll = context->cardBoxAll;
  effect->cardType = context->cardType;
  // The simulation goes along because the result view takes its diff from there.
  effect->classUpInfo = classUpInfo;
  // The new card takes its place in the player's list at once, so the list doesn't show the old
  // hero on return. The view may have been opened without a list.
  if (effect->cardBoxAll) effect->cardBoxAll->Replace(effect->afterCardInfo);
  SoundService::Instance()->Stop({}, 1);
  ViewService::Instance()->ChangeView(effect);
}

// A job's mark and name on a plaque.
class ClassUpEffectJobFrame : public Component {
 public:
  // The name is passed in because the card alone doesn't tell it: a higher job's name also needs
  // the way.
  void Setup(const Models::Card& card, const std::string& jobName) {
    jobNameText->text = jobName;
    jobIconBase->Show(card);
  }

 private:
  Ref<ui::Text> jobNameText = scene["jobNameText"];
  Ref<JobMark> jobIconBase = scene["jobIconBase"];
};
const platform::Part<ClassUpEffectJobFrame> jobFrame;

// He stands in the circle, turns to light, and steps out of himself: what he was on the left, what he has
// become on the right.
class ClassUpEffectView : public GrowthEffect {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  static constexpr float kAside = 256;

  Step Play() override;
  void GoOn() override;
  Step Show(Ref<Object> place, Shared<Models::Card> hero);
  static void StepAside(const Ref<Object>& figure, float x);

  Ref<ClassUpBackGround> background = scene["background"];
  Ref<Object> circleEffect = scene["circleEffect"];
  Ref<Object> uvAnimatorContainer1 = scene["uvAnimatorContainer1"];
  Ref<Object> uvAnimatorContainer2 = scene["uvAnimatorContainer2"];
  Template<Development::HeroFigure> uvAnimatorTemplate = scene["uvAnimatorTemplate"];
  Ref<Object> particleKira1 = scene["particleKira1"];
  Ref<Object> particleKira2 = scene["particleKira2"];
  Ref<Object> particleKamihubuki1 = scene["particleKamihubuki1"];
  Ref<Object> particleKamihubuki2 = scene["particleKamihubuki2"];
  Ref<ClassUpEffectJobFrame> beforeJobFrame = scene["beforeJobFrame"];
  Ref<ClassUpEffectJobFrame> afterJobFrame = scene["afterJobFrame"];
  Ref<Object> arrow = scene["arrow"];
  Ref<Object> activeText = scene["activeText"];
  Ref<Object> passiveText = scene["passiveText"];
  std::shared_ptr<ClassUpEffectViewContext> context;
  Way way = Way::None;
};

Step ClassUpEffectView::OnViewDidLoad(ViewLoadEvent event) {
  context = event.GetContext<ClassUpEffectViewContext>();
  if (!context->afterCardInfo || !context->beforeCardInfo) co_return;
  const Models::Card &before = *context->beforeCardInfo, &after = *context->afterCardInfo;
  // The way is taken from the hero before the change and then steers the gate, the sound, the
  // voice and the text.
  way = WayOf(before);
  // What Play brings in later is hidden here. The two figure containers must stay out of this
  // list, because Show waits for their figures to load, and they don't load while hidden.
  for (const Ref<Object>& part :
       {Ref<Object>(&background->object), circleEffect, particleKira1, particleKira2, particleKamihubuki1,
        particleKamihubuki2, Ref<Object>(&beforeJobFrame->object), Ref<Object>(&afterJobFrame->object), arrow,
        activeText, passiveText}) {
    part->SetActive(false);
  }
  background->Show(way);
  beforeJobFrame->Setup(before, JobName(before));
  afterJobFrame->Setup(after, HigherJobName(after, way));
  // Both figures are loaded, one after the other, before Begin, so neither is missing when they
  // step aside.
  co_await Show(uvAnimatorContainer1, context->beforeCardInfo);
  co_await Show(uvAnimatorContainer2, context->afterCardInfo);
  constexpr i64 kLightVoice = 10170001, kDarkVoice = 10170002;
  co_await Begin(before.cardId, after.cardName, context->message,
                 way == Way::Light  ? kLightVoice
                 : way == Way::Dark ? kDarkVoice
                                    : 0);
}

// Beside the picture until his moment comes: nothing loads on what is hidden.
Step ClassUpEffectView::Show(Ref<Object> place, Shared<Models::Card> hero) {
  const Ref<Development::HeroFigure> figure = uvAnimatorTemplate.Create(place);
  figure->player->Play(hero, true, "idle", 0, 30);
  // The step goes on only when the figure is loaded; the condition holds its own reference to it.
  co_await Until([figure] { return figure->player->CheckLoad(); });
}

// Tweens are started and not waited for; the pauses between them, counted in frames, decide when
// the next thing happens. Whoever changes the length of a tween must look at the pause after it
// too.
Step ClassUpEffectView::Play() {
  co_await Seconds(20 * kFrame);
  // Keeps the picture's own size, to which it returns after the flash.
  const platform::Vec2 large = uiCharacter->object.Scale().Flat();
  if (way != Way::None) SoundService::Instance()->PlaySe(way == Way::Light ? Sounds::kOrder : Sounds::kChaos);
  circleEffect->SetActive(true);
  particleKira1->SetActive(true);
  platform::tween::ScaleXY(*circleEffect, 1, 0.5f).From({0.2f, 0.2f}).Ease(platform::ease::SineOut);
  co_await Seconds(9 * kFrame);
  // The picture brightens to white over 45 frames, and the pause below lasts just as long, so the
  // flash begins when it is fully white.
  platform::tween::Value(uiCharacter.Get(), 0, 1, 45 * kFrame, [character = uiCharacter](float white) {
    character->SetAdditive({white, white, white, 0});
  });
  co_await Seconds(45 * kFrame);

  // The white covers all after 6 frames, and the pause lasts 17, so the gate, the face and the
  // circle change unseen beneath it.
  platform::tween::Alpha(*effectWhite, 1, 6 * kFrame);
  co_await Seconds(17 * kFrame);
  background->object.SetActive(true);
  circleEffect->SetActive(false);
  particleKamihubuki1->SetActive(true);
  // Takes back the added light, without which the picture would stay white after the flash.
  uiCharacter->SetAdditive({0, 0, 0, 0});
  uiCharacter->ChangePattern(FacePattern::Joy);
  // The picture comes back a fifth larger and settles to its own size while the white fades.
  platform::tween::ScaleXY(uiCharacter->object, large, 0.4f)
      .From(large * 1.2f)
      .Ease(platform::ease::CubicOut);
  platform::tween::Alpha(*effectWhite, 0, 8 * kFrame);
  co_await Seconds(5 * kFrame);

  // Old self to the left, new self to the right, 256 each. They take 13 frames and the pause is
  // 15, so the plaques appear beside figures that stand still.
  StepAside(uvAnimatorContainer1, -kAside);
  StepAside(uvAnimatorContainer2, kAside);
  co_await Seconds(15 * kFrame);
  for (const Ref<ClassUpEffectJobFrame>& frame : {beforeJobFrame, afterJobFrame}) {
    frame->object.SetActive(true);
    platform::tween::Alpha(frame->object, 1, 5 * kFrame).From(0);
  }
  co_await Seconds(3 * kFrame);
  particleKira2->SetActive(true);
  Appear(*arrow);
  // One text at most: without a way neither appears, just as no sound was played above.
  if (way != Way::None) Appear(way == Way::Light ? *activeText : *passiveText);
  // The long rest in which the player can look at both figures and their jobs.
  co_await Seconds(185 * kFrame);

  // Clears the stage for the last shower of particles; the gate stays, and the circle is gone
  // already.
  for (const Ref<Object>& part : {uvAnimatorContainer1, uvAnimatorContainer2, particleKira1, particleKira2,
                                  particleKamihubuki1, Ref<Object>(&beforeJobFrame->object),
                                  Ref<Object>(&afterJobFrame->object), arrow, activeText, passiveText}) {
    part->SetActive(false);
  }
  particleKamihubuki2->SetActive(true);
  co_await Seconds(20 * kFrame);
}

void ClassUpEffectView::StepAside(const Ref<Object>& figure, float x) {
  // The figure starts from the middle wherever it stood before, and slows down as it arrives.
  platform::tween::LocalX(*figure, x, 13 * kFrame).From(0).Ease(platform::ease::CubicOut);
}

void ClassUpEffectView::GoOn() {
  const auto result = std::make_shared<ClassUpResultViewContext>();
  // Copies only the part that both contexts have in common; what belongs to the effect alone is
  // left behind.
  static_cast<ClassUpContext&>(*result) = *context;
  ViewService::Instance()->ChangeView(result);
}

class ClassUpResultView : public GrowthResult {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto context = event.GetContext<ClassUpResultViewContext>();
    // The cards and the simulation are read without further checks below, so all must be there.
    if (!context->beforeCardInfo || !context->afterCardInfo || !context->classUpInfo) co_return;
    const Models::Card& card = *context->afterCardInfo;
    background->Show(WayOf(card));
    // Job and rank from the new card, way from the old one, as in the effect, so both screens give
    // the same name. The gate above follows the new card instead.
    jobNameText->text = HigherJobName(card, WayOf(*context->beforeCardInfo));
    // The differences are those of the simulation made before the change, not worked out anew from
    // the two cards.
    Show(*context, context->classUpInfo->diff, SkillPages::OfHigherJob(card.skillList));
  }

 private:
  Ref<ClassUpBackGround> background = scene["background"];
  Ref<ui::Text> jobNameText = scene["jobNameText"];
};

const platform::Screen<ClassUpView> classUpView("ClassUpView");
const platform::Screen<ClassUpEffectView> classUpEffectView("ClassUpEffectView");
const platform::Screen<ClassUpResultView> classUpResultView("ClassUpResultView");

}  // namespace

}  // namespace Korvath
