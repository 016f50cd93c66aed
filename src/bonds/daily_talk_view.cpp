#include <deque>

#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "assets/sounds.h"
#include "contexts/bonds.h"
#include "contexts/pavilion.h"
#include "platform/objects/scenes.h"
#include "platform/objects/tween.h"
#include "platform/text.h"
#include "platform/ui/button.h"
#include "platform/ui/image.h"
#include "platform/ui/text.h"
#include "records/card_helper.h"
#include "records/quest_finish.h"
#include "services/sound_service.h"
#include "services/tutorial_service.h"
#include "stage/view_service.h"
#include "widgets/facility/season.h"
#include "widgets/figures/ui_character.h"
#include "widgets/shown/keyed_icons.h"
#include "widgets/shown/vertical_text.h"

namespace Korvath {

namespace {

constexpr i64 kFond = 50;

// Two heroes talk, or one who has just come introduces himself.
class DailyTalkView : public ViewBase {
 public:
  using Context = DailyTalkViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override;
  void OnViewDidAdd(ViewLoadEvent) override {
    if (talkCharas.empty() && !isTalking) RemoveSelf();  // nobody is there
  }
  // Whoever hears of it may open the next one.
  void OnViewWillRemove() override {
    if (context) context->onClickClose();
  }

 private:
  static constexpr i64 kHello = 10060011;

  struct TalkData {
    Shared<Models::Card> hero;
    std::string message;
    i64 voiceKey;
  };

  Step ShowHero(Ref<UICharacter> figure, i64 cardId);
  Step Appear();
  void Next();
  Step TellOfLove();

  Ref<SwitchableImage> backGroundImage = scene["backGroundImage"];
  Ref<Object> dropEffect = scene["dropEffect"];  // something comes down
  Ref<Object> flash = scene["flash"];
  Ref<Object> particles = scene["particles"];
  Ref<UICharacter> character1 = scene["character1"];
  Ref<UICharacter> character2 = scene["character2"];
  Ref<Object> loveObject = scene["loveObject"];
  Ref<Object> heartBeat = scene["heartBeat"];
  Ref<ui::Text> loveText = scene["loveText"];
  Ref<Object> messageFrame = scene["messageFrame"];
  Ref<ui::Text> nameText = scene["nameText"];
  Ref<ui::Text> messageText = scene["messageText"];
  Ref<ui::Button> nextButton = scene["nextButton"];
  std::shared_ptr<Context> context;
  std::deque<TalkData> talkCharas;
  bool isTalking = false;
};

Step DailyTalkView::OnViewDidLoad(ViewLoadEvent event) {
  context = event.GetContext<Context>();
  const bool isPair = context->eTalkType == Context::TalkType::Double && context->love;
  backGroundImage->ChangeTexture(static_cast<i64>(context->eWinType));
  if (context->eWinType == Context::WindowType::Garden)
    backGroundImage->Image()->sprite = platform::Content::Sprite("garden/" + Season());
  loveObject->SetActive(isPair);
  character2->object.SetActive(isPair);
  messageFrame->SetActive(false);
  for (const Ref<Object>& part : {dropEffect, flash, particles}) part->SetActive(false);
  nextButton->OnPress(this, [this] {
    if (!isTalking) return;
    Next();
    TutorialService::Instance()->OnCheckPoint();
  });
  if (isPair) {
    const Models::Love& love = *context->love;
    loveText->text = std::to_string(love.cardLove - love.addValue);
    heartBeat->SetActive(love.cardLove >= kFond);
    character1->object.SetLocalPosition({-275, character1->object.LocalPosition().y, 0});
    co_await ShowHero(character1, love.card1->cardId);
    co_await ShowHero(character2, love.card2->cardId);
    talkCharas = {{love.card1, love.message1, love.voiceKey1}, {love.card2, love.message2, love.voiceKey2}};
    Next();
  } else if (context->eTalkType == Context::TalkType::Single && context->dropCard) {
    co_await ShowHero(character1, context->dropCard->card->cardId);
    talkCharas = {{context->dropCard->card, context->dropCard->dropMessage, kHello}};
    character1->GetImage()->color.a = 0;
    StartStep(Appear());
  }
}

Step DailyTalkView::ShowHero(Ref<UICharacter> figure, i64 cardId) {
  figure->ShowCharacter(cardId);
  co_await Until([figure] { return figure->CheckLoad(); });
}

// Out of white light, with the sound that tells how rare he is.
Step DailyTalkView::Appear() {
  constexpr float kFrame = 1 / 30.0f;
  dropEffect->SetActive(true);
  co_await Seconds(48 * kFrame);
  flash->SetActive(true);
  co_await Seconds(7 * kFrame);
  dropEffect->SetActive(false);
  const char rarity = CardHelper::CardIdInfo(talkCharas.front().hero->cardId).Rarity();
  if (rarity <= '5')
    SoundService::Instance()->PlaySe(rarity <= '2' ? Sounds::kHeroJoins : Sounds::kRareHeroJoins);
  particles->SetActive(true);
  platform::tween::Alpha(*character1->GetImage(), 1, 13 * kFrame);
  co_await Seconds((14 + 20) * kFrame);
  Next();
}

void DailyTalkView::Next() {
  isTalking = true;
  if (talkCharas.empty()) {
    isTalking = false;
    StartStep(TellOfLove());
    return;
  }
  const TalkData line = talkCharas.front();
  talkCharas.pop_front();
  messageFrame->SetActive(true);
  constexpr std::size_t kFits = 12;
  nameText->text = line.hero->cardName;
  if (platform::SplitCharacters(nameText->text).size() > kFits) nameText->style.bestFit = true;
  messageText->text = line.message;
  SoundService::Instance()->LoadAndPlay_Voice(line.hero->cardId, line.voiceKey);
}

// What their talk has brought them.
Step DailyTalkView::TellOfLove() {
  if (const Shared<Models::Love> love = context->love;
      love && context->eTalkType == Context::TalkType::Double) {
    if (love->addValue > 0) {
      const auto popup = std::make_shared<PavilionLoveUpPopUpContext>();
      popup->love = love;
      co_await ShowUntilClosed(popup);
    }
    if (love->questOpened > 0) {
      const auto popup = std::make_shared<OpenLovePopUpContext>();
      popup->love = love;
      co_await ShowUntilClosed(popup);
    }
    if (love->loveBonusFlag && love->loveBonus) {
      const auto popup = std::make_shared<CompleteLovePopUpContext>();
      popup->loveBonus = love->loveBonus;
      co_await ShowUntilClosed(popup);
    }
  }
  RemoveSelf();
}

class OpenLovePopUp : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto context = event.GetContext<OpenLovePopUpContext>();
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    if (!context->love) co_return;
    loveText->text = std::to_string(context->love->cardLove);
    ShowHero(0, context->love->card1);
    ShowHero(1, context->love->card2);
    TutorialService::Instance()->StartIfDue({Tutorial::IdTutorialSetLore});
  }

 private:
  void ShowHero(std::size_t at, const Shared<Models::Card>& card) {
    if (!card) return;
    names[at]->SetInputText(card->cardName);
    cards[at]->sprite = AssetBundleService::LoadAsset<platform::Sprite>(
        ImageHelper::GetCardIconLPath(card->cardId, card->rarity, card->colorType));
  }

  std::array<Ref<ui::Image>, 2> cards = scene["cards"];
  std::array<Ref<VerticalText>, 2> names = scene["names"];
  Ref<ui::Text> loveText = scene["loveText"];
  Ref<ui::Button> closeButton = scene["closeButton"];
};

class CompleteLovePopUp : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto context = event.GetContext<CompleteLovePopUpContext>();
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    if (!context->loveBonus) co_return;
    itemNameText->text = context->loveBonus->itemName;
    itemDetailText->text = context->loveBonus->description;
    itemImage->sprite = AssetBundleService::LoadAsset<platform::Sprite>(
        ImageHelper::GetItemIconPath(context->loveBonus->iconId));
  }

 private:
  Ref<ui::Image> itemImage = scene["itemImage"];
  Ref<ui::Text> itemNameText = scene["itemNameText"];
  Ref<ui::Text> itemDetailText = scene["itemDetailText"];
  Ref<ui::Button> closeButton = scene["closeButton"];
};

const platform::Screen<DailyTalkView> dailyTalkView("DailyTalkView");
const platform::Screen<OpenLovePopUp> openLovePopUp("OpenLovePopUp");
const platform::Screen<CompleteLovePopUp> completeLovePopUp("CompleteLovePopUp");

}  // namespace

}  // namespace Korvath
