/*
 * Lets the player pick the hero who is to receive a gift, or claim the prize of a hero whose
 * valentineStatus is ValentineStatusMax. Loading takes the heroes from the context or else asks
 * the server for them, sets up the badge and buttons, and then gives the list to the HeroPicker
 * base through Show. OnChosen matches the prize button, tooltip and gauge to selectCardInfo. From
 * there okButton starts ChooseGift, which changes to the gift view, and eventGetButton starts
 * GetPrize, which stays here.
 */
#include "bonds/campaign.h"
#include "bonds/hero_picker.h"
#include "contexts/bonds.h"
#include "contexts/events.h"
#include "contexts/home.h"
#include "net/commands/events.h"
#include "net/commands/heroes.h"
#include "platform/objects/scenes.h"
#include "services/rpc_service.h"
#include "services/save_data_service.h"
#include "services/sound_service.h"
#include "stage/view_service.h"
#include "widgets/buttons/home_button_sub.h"
#include "widgets/pointer/hover.h"

namespace Korvath {

namespace {

using CardConstants = Models::Card::Constants;

// Tells whoever points at the festival's present why it cannot be had yet.
class CardGiftTooltipButton : public Component, public HoverHandler {
 public:
  // ValentineStatusMax closes an open message at once, because the prize can then be had and
  // nothing needs explaining. For the other statuses the text waits until the pointer comes over
  // the button.
  void SetEventStatus(i32 status) {
    switch (status) {
      case CardConstants::ValentineStatusBefore:
        messageText->text = "後日、愛情度Lv50で\n受け取れます";
        break;
      case CardConstants::ValentineStatusNoMax:
        messageText->text = "愛情度Lv50で\n受け取れます";
        break;
      case CardConstants::ValentineStatusAlready:
        messageText->text = "贈物は受取済です";
        break;
    }
    isShow = status != CardConstants::ValentineStatusMax && !messageText->text.empty();
    if (!isShow) messageText->object.SetActive(false);
  }

  void OnCreated() override { messageText->object.SetActive(false); }
  void OnHover(bool isOver) override { messageText->object.SetActive(isOver && isShow); }

 private:
  Ref<ui::Text> messageText = scene["messageText"];
  bool isShow = false;
};

// The hero who gets a gift is chosen.
class CardGiftSelectCardView : public HeroPicker {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override;
  void OnViewDidAdd(ViewLoadEvent) override { SoundService::Instance()->Play(BgmKeys::MainTheme); }
  void OnUpdateByMailBox(const std::vector<std::string>&) override { StartStep(Reload()); }

 private:
  // A hero of type CardTypeSynthesis can be pressed, but the press changes nothing, so
  // selectCardInfo is not set to him here.
  void OnPressed(const Shared<Models::Card>& hero) override {
    if (hero->cardType != CardConstants::CardTypeSynthesis) Select(hero);
  }
  void OnChosen() override;
  void Show(const List<Models::Card>& heroes);
  Step ChooseGift();
  Step GetPrize();
  Step Reload();
  static StepOf<List<Models::Card>> AskHeroes();

  Ref<HomeButtonSub> homeButton = scene["homeButton"];
  Ref<CardGiftEventTrustBadge> eventTrustBadge = scene["eventTrustBadge"];
  Ref<CardGiftValentineTrustGuage> valentineTrustGuage = scene["valentineTrustGuage"];
  Ref<ui::Button> eventGetButton = scene["eventGetButton"];
  Ref<CardGiftTooltipButton> tooltipButton = scene["tooltipButton"];
  Ref<Object> specialEffectTrust = scene["specialEffectTrust"];
  i32 campaignType = 0;
  // Worked out in Show from the whole list, then read by OnChosen and handed on to the gift view
  // by ChooseGift.
  bool enableSpecialEffectTrustLevel = false;
  // Each handle makes its button ignore further presses until the step it started has ended.
  StepHandle choosing, claiming;
};

StepOf<List<Models::Card>> CardGiftSelectCardView::AskHeroes() {
  List<Models::Card> heroes = List<Models::Card>::Of();
  for (const JsonObject& hero : co_await AskList(Commands::CardBox::GetNeedCardsAll()))
    heroes->push_back(New<Models::Card>(hero.Dictionary()));
  co_return heroes;
}

Step CardGiftSelectCardView::OnViewDidLoad(ViewLoadEvent event) {
  const auto context = event.GetContext<CardGiftSelectCardViewContext>();
  List<Models::Card> heroes = context->allCardList;
  // A context with a list also brings the hero chosen before, so both are taken over without
  // asking the server for the heroes.
  if (heroes) {
    selectCardInfo = context->selectCard;
  } else {
    heroes = co_await AskHeroes();
  }
  // Asked for on every load, even when the heroes came with the context. A type of 0 hides the
  // badge.
  const JsonDictionary campaign =
      co_await Ask(Commands::CardGift::GetCampaign(), "キャンペーン情報の取得に失敗しました");
  campaignType = campaign.GetObject("campaign_type").As<i32>();
  eventTrustBadge->object.SetActive(campaignType != 0);
  eventTrustBadge->ChangeTexture(campaignType);
  // One hero with a valentineStatus other than 0 is enough to show the prize button. It stays
  // disabled until OnChosen meets a hero at ValentineStatusMax.
  const bool isAnybodyIn = std::ranges::any_of(
      heroes, [](const Shared<Models::Card>& hero) { return hero->valentineStatus != 0; });
  eventGetButton->object.SetActive(isAnybodyIn);
  eventGetButton->SetInteractable(false);
  valentineTrustGuage->object.SetActive(false);
  specialEffectTrust->SetActive(false);

  backButton->OnPress(this, [] { ChangeView<CollectionViewContext>(); });
  homeButton->Setup();
  homeButton->onClickEvent.Add(this, [] { ChangeView<HomeViewContext>(); });
  okButton->OnPress(this, [this] {
    if (!choosing.IsRunning()) choosing = StartStep(ChooseGift());
  });
  eventGetButton->OnPress(this, [this] {
    if (!claiming.IsRunning()) claiming = StartStep(GetPrize());
  });
  // OnChosen changes the button, gauge and trust mark set above, so their resting state has to be
  // in place before Show turns to a hero.
  Begin(SaveDataKeys::SelectFilterSortCardGift);
  Show(heroes);
}

// One hero who makes trust grow faster does so for all.
void CardGiftSelectCardView::Show(const List<Models::Card>& heroes) {
  using Effect = Models::Card::SpecialEffect;
  // Set before the heroes are shown, since OnChosen reads it.
  enableSpecialEffectTrustLevel = std::ranges::any_of(heroes, [](const Shared<Models::Card>& hero) {
    return std::ranges::any_of(hero->specialEffects, [](const Shared<Effect>& effect) {
      return effect->EffectType == Effect::EffectTypeTrust;
    });
  });
  ShowHeroes(heroes);
  TurnToChosen();
}

void CardGiftSelectCardView::OnChosen() {
  eventGetButton->SetInteractable(selectCardInfo->valentineStatus == CardConstants::ValentineStatusMax);
  tooltipButton->SetEventStatus(selectCardInfo->valentineStatus);
  valentineTrustGuage->SetTrustInfo(*selectCardInfo);
  specialEffectTrust->SetActive(enableSpecialEffectTrustLevel);
}

Step CardGiftSelectCardView::ChooseGift() {
  // Kept in a local, so that the voice and the gift view belong to the same hero even if another
  // is selected during the waits below.
  const Shared<Models::Card> hero = selectCardInfo;
  // The line follows the trust level: 49 plays 10160001, 50 and 99 play 10160002, and 100 plays
  // 10160003.
  const i64 voice = hero->trustLevel < 50 ? 10160001 : hero->trustLevel < 100 ? 10160002 : 10160003;
  SoundService::Instance()->LoadAndPlay_Voice(hero->cardId, voice);
  const auto gifts = std::make_shared<CardGiftSelectGiftViewContext>();
  gifts->getGiftResult = co_await AskList(Commands::CardGift::GetGift(), "贈物の取得に失敗しました");
  // The voice began before the gifts were asked for, so the two waits overlap. The view changes
  // after he has finished speaking.
  co_await SoundService::Instance()->WaitFinishPlayingSoundEffect(SoundService::VOICE_01);
  SoundService::Instance()->StopVoice(SoundService::VOICE_01);
  gifts->cardInfo = hero;
  gifts->allCardList = allCardList;
  gifts->campaignType = campaignType;
  gifts->enableSpecialEffectTrustLevel = enableSpecialEffectTrustLevel;
  ViewService::Instance()->ChangeView(gifts);
}

// What the hero who has come as far as one can gives back.
Step CardGiftSelectCardView::GetPrize() {
  const Shared<Models::Card> hero = selectCardInfo;
  const Models::EventPrize won(co_await Ask(Commands::Event17020801::GetTrustMaxPrize(hero->cardSeqId),
                                            "祭事台詞情報の取得に失敗しました"));
  eventGetButton->SetInteractable(false);
  // Set after the server has answered. The hero is a shared object, so whoever else holds him sees
  // the new status too.
  hero->valentineStatus = CardConstants::ValentineStatusAlready;
  co_await ShowEventMessage(won.messageInfo);
  tooltipButton->SetEventStatus(hero->valentineStatus);
  // The hero may have no icon at the moment, hence the test.
  if (const Ref<CardIcon1> icon = ChosenIcon()) icon->CheckShowValentineEffect();
  // Without a prize, the message shown above is all there is to tell.
  if (!won.prize) co_return;
  const auto prize = std::make_shared<EventMessagePrizeViewContext>();
  prize->prize = won.prize;
  ViewService::Instance()->AddModalView(prize);
}

Step CardGiftSelectCardView::Reload() {
  // The heroes and the trust flag are renewed; the campaign stays as it was loaded.
  Show(co_await AskHeroes());
}

const platform::Screen<CardGiftSelectCardView> selectCardView("CardGiftSelectCardView");

}  // namespace

}  // namespace Korvath
