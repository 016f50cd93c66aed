/*
 * Shows the gifts the player can give and plays out how the hero takes one. Pressing an icon opens
 * the quantity window, whose closeWindow callback starts Give; this sends the gift and then runs
 * ShowSent, React, the event message and TellWhatRose in that order. During all of these cardInfo
 * is still the hero as he was, and given->card the hero as he has become, so that each part can
 * compare the two. Give then replaces cardInfo and loads the gifts again. Back returns the hero,
 * with what he has gained, to the hero selection.
 */
#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "assets/sounds.h"
#include "bonds/campaign.h"
#include "contexts/bonds.h"
#include "contexts/home.h"
#include "core/config_service.h"
#include "net/commands/heroes.h"
#include "platform/objects/object_builder.h"
#include "platform/objects/scenes.h"
#include "platform/objects/tween.h"
#include "platform/text.h"
#include "services/rpc_service.h"
#include "services/sound_service.h"
#include "services/tutorial_service.h"
#include "services/user_service.h"
#include "stage/view_service.h"
#include "widgets/buttons/home_button_sub.h"
#include "widgets/events/event_pin.h"
#include "widgets/figures/ui_character.h"
#include "widgets/heroes/card_icon.h"
#include "widgets/lists/scroll_pager.h"
#include "widgets/pointer/hover.h"
#include "widgets/pointer/tooltip_shower.h"

namespace Korvath {

namespace {

// Turns a length in frames, at 30 a second, into seconds: 36 frames are 1.2 seconds and 55 are
// about 1.83.
constexpr float Frames(int count) {
  constexpr float kFlashFrameRate = 30;
  return static_cast<float>(count) / kFlashFrameRate;
}

// One kind of present, and how many there are.
class CollectionGiftIcon : public Component, public HoverHandler {
 public:
  // OnHover calls one or the other as the pointer comes and goes, so ShowGifts sets both on each
  // icon it creates.
  Callback<void()> onMouseEvent, offMouseEvent;

  void Setup(const Models::GiftGet& gift) {
    iconImage->sprite =
        AssetBundleService::LoadAsset<platform::Sprite>(ImageHelper::GetItemIconPath(gift.iconId));
    quantityText->text = std::to_string(gift.quantity);
    // A gift with none left stays in the list, but grayed out and disabled. OnHover tests the same
    // button, so such an icon shows neither tooltip nor frame.
    grayFrame->SetActive(gift.quantity <= 0);
    button->SetInteractable(gift.quantity > 0);
  }
  const Ref<ui::Button>& Button() const { return button; }

  void OnCreated() override { mouseOverFrame->SetActive(false); }
  void OnHover(bool isOver) override {
    if (!button->IsInteractable()) return;
    isOver ? onMouseEvent() : offMouseEvent();
    mouseOverFrame->SetActive(isOver);
  }

 private:
  Ref<ui::Button> button = scene["button"];
  Ref<ui::Image> iconImage = scene["iconImage"];
  Ref<ui::Text> quantityText = scene["quantityText"];
  Ref<Object> grayFrame = scene["grayFrame"];
  Ref<Object> mouseOverFrame = scene["mouseOverFrame"];
};
const platform::Part<CollectionGiftIcon> giftIcon;

// The hero who gets the gift, and how fond he is of the player.
class CardGiftInfoPanel : public Component {
 public:
  void Setup(const Models::Card& hero) {
    nameText->text = hero.cardName;
    jobIconBase->Show(hero);
    // Lit when law or chaos has reached its maximum. The maximum must be above 0, or a hero with
    // law 0 of 0 would count as having reached it.
    jobIconVery->SetActive((hero.maxLaw > 0 && hero.law == hero.maxLaw) ||
                           (hero.maxChaos > 0 && hero.chaos == hero.maxChaos));
    // The icon is visible for generations 2 and 3 alone, though its data is filled in for the
    // others as well.
    tribeSetIcon->object.SetActive(hero.generation == 2 || hero.generation == 3);
    tribeSetIcon->SetTribeInfo(std::to_string(hero.tribe), std::to_string(hero.parentTribe1),
                               std::to_string(hero.parentTribe2), std::to_string(hero.generation));
    SetupTrust(hero);
  }
  // Apart from Setup so that ShowSent can move the gauge without redrawing the rest. Both amounts
  // count from the start of the level: with a start of 100, trustExp of 130 and the next level at
  // 200, the gauge gets 30 of 100.
  void SetupTrust(const Models::Card& hero) {
    trustGuage->SetTrustInfo(hero.trustLevel, hero.trustExp - hero.startTrustExp,
                             hero.nextTrustExp - hero.startTrustExp);
  }

 private:
  Ref<ui::Text> nameText = scene["nameText"];
  Ref<Object> jobIconVery = scene["jobIconVery"];  // the way to a higher job is open
  Ref<JobMark> jobIconBase = scene["jobIconBase"];
  Ref<TribeSetIcon> tribeSetIcon = scene["tribeSetIcon"];
  Ref<TrustGuage> trustGuage = scene["trustGuage"];
};
const platform::Part<CardGiftInfoPanel> infoPanel;

// By how much he likes it.
struct Reaction {
  const char* sound;
  i64 voice;
  bool isCloseUp;
  // The first is an index into the four particles, the second into the five hearts or
  // valentineHearts.
  std::size_t particle, heart;  // which of them
};
// The heart for a close-up in which nothing has risen. The table below therefore begins its hearts
// at 1.
constexpr std::size_t kNoRise = 0;
// The index is likesAndDislikes as the server sends it, which is not a ranking: 1 is the disliked
// gift, while 0, 2 and 3 are ever more welcome. Reordering the rows would give gifts the wrong
// reaction.
constexpr std::array<Reaction, 4> kReactions = {{{Sounds::kGiftLiked, 10160006, true, 1, 2},
                                                 {Sounds::kGiftDisliked, 10160007, false, 0, 1},
                                                 {Sounds::kGiftLoved, 10160005, true, 2, 3},
                                                 {Sounds::kGiftOfDreams, 10160004, true, 3, 4}}};

// The gift is chosen, and the hero says how he takes it.
class CardGiftSelectGiftView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override;
  void OnUpdateByMailBox(const std::vector<std::string>&) override { StartStep(Reload()); }
  void OnUpdateByInventory() override { StartStep(Reload()); }

 private:
  void ShowHero();
  void HideEffects();
  void ShowGifts(const JsonCollection& gifts);
  void ShowTooltip(const std::string& name, const Object& icon);
  void Choose(const Shared<Models::GiftGet>& gift, const Ref<CollectionGiftIcon>& icon);
  // These steps take their arguments by value, because a reference could point to something
  // already gone when a step goes on after a wait.
  Step Give(i64 itemId, i32 quantity, Ref<CollectionGiftIcon> icon);
  Step ShowSent(Shared<Models::GiftGive> given, Ref<CollectionGiftIcon> icon);
  Step React(Shared<Models::GiftGive> given);
  Step TellWhatRose(Shared<Models::GiftGive> given);
  Step Pause(float seconds);
  Step Reload();
  void Back();

  Ref<UICharacterUp> uiCharacter = scene["uiCharacter"];
  Ref<CardGiftInfoPanel> cardGiftInfoPanel = scene["cardGiftInfoPanel"];
  Ref<CardGiftEventTrustBadge> eventTrustBadge = scene["eventTrustBadge"];
  Ref<CardGiftValentineTrustGuage> valentineTrustGuage = scene["valentineTrustGuage"];
  Ref<EventPin> eventCharacterBadge = scene["eventCharacterBadge"];
  Ref<Object> specialEffectTrust = scene["specialEffectTrust"];
  Ref<ScrollPager> scrollPager = scene["scrollPager"];
  Template<CollectionGiftIcon> giftIconTemplate = scene["giftIconTemplate"];
  Template<Object> emptyTemplate = scene["emptyTemplate"];
  Ref<ui::Text> tooltipText = scene["tooltipText"];
  Ref<ui::Button> backButton = scene["backButton"];
  Ref<HomeButtonSub> homeButton = scene["homeButton"];

  // From the gift until everything has been told.
  Ref<Object> inputBlocker = scene["inputBlocker"];
  Ref<ui::Button> skipButton = scene["skipButton"];
  Ref<Object> selectEffect = scene["selectEffect"];
  Ref<Object> trustGuageEffect = scene["trustGuageEffect"];
  Ref<Object> jobIconEffect = scene["jobIconEffect"];
  Ref<Object> valentineGuageEffect = scene["valentineGuageEffect"];
  Ref<Object> gauseCamera = scene["gauseCamera"];  // everything behind the close-up is out of focus
  Ref<Object> valentineEffect = scene["valentineEffect"];
  std::array<Ref<Object>, 5> hearts = scene["hearts"];  // without a rise, then the larger the fonder
  std::array<Ref<Object>, 5> valentineHearts = scene["valentineHearts"];
  Ref<ui::Image> closeUpImage = scene["closeUpImage"];
  std::array<Ref<Object>, 4> particles = scene["particles"];

  std::shared_ptr<CardGiftSelectGiftViewContext> context;
  // Stays the hero from before the gift until Give has told everything; ShowSent, React and
  // TellWhatRose depend on that.
  Shared<Models::Card> cardInfo;
  // Runs from the sending of a gift until the list is loaded again, and keeps a second gift from
  // starting in between.
  StepHandle giving;
  // Set by skipButton and read by Pause. ShowSent and React each clear it first, so a touch ends
  // one part and not the next.
  bool isSkipped = false;
};

Step CardGiftSelectGiftView::OnViewDidLoad(ViewLoadEvent event) {
  context = event.GetContext<CardGiftSelectGiftViewContext>();
  cardInfo = context->cardInfo;
  // Done before the test for a hero below, so that the effects are hidden even if there is none.
  HideEffects();
  inputBlocker->SetActive(false);
  for (const Ref<Object>& part : {selectEffect, trustGuageEffect, jobIconEffect, valentineGuageEffect})
    part->SetActive(false);
  tooltipText->object.SetActive(false);
  eventTrustBadge->object.SetActive(context->campaignType != 0);
  eventTrustBadge->ChangeTexture(context->campaignType);
  specialEffectTrust->SetActive(context->enableSpecialEffectTrustLevel);
  eventCharacterBadge->object.SetActive(false);
  skipButton->OnPress(this, [this] { isSkipped = true; });
  homeButton->Setup();
  homeButton->onClickEvent.Add(this, [] { ChangeView<HomeViewContext>(); });
  backButton->OnPress(this, [this] { Back(); });
  // Without a hero there is nothing to show, but the back and home buttons already work.
  if (!cardInfo) co_return;
  // Loaded here so that React can fade the picture in without waiting for it.
  closeUpImage->sprite = co_await AssetBundleService::LoadAssetAsync<platform::Sprite>(
      ImageHelper::GetCharacterUpPath(cardInfo->cardId));
  ShowHero();
  ShowGifts(context->getGiftResult);
  constexpr i32 kHere = 4, kGuests = 1;
  const List<Models::UserStatus::EventBadge> badges = UserService::Instance()->status->eventBadges;
  for (const Shared<Models::UserStatus::EventBadge>& badge : badges) {
    // A badge is meant for this hero if it belongs to this view and set and either of its two
    // general ids is his cardId.
    const bool isMeant = badge->viewId == kHere && badge->setId == kGuests &&
                         (badge->generalId1 == cardInfo->cardId || badge->generalId2 == cardInfo->cardId);
    if (!isMeant || !eventCharacterBadge) continue;
    eventCharacterBadge->object.SetActive(true);
    co_await eventCharacterBadge->Setup(badge, {eventCharacterBadge->object.Position()});
  }
}

void CardGiftSelectGiftView::ShowHero() {
  HideEffects();
  cardGiftInfoPanel->Setup(*cardInfo);
  valentineTrustGuage->SetTrustInfo(*cardInfo);
  // React hides the figure during a close-up, so it has to be brought back here.
  uiCharacter->object.SetActive(true);
  uiCharacter->ShowCard(cardInfo->cardId, cardInfo->rarity);
  uiCharacter->ChangePattern(FacePattern::Normal);
}

// Clears what React switches on. The four effects of ShowSent are not among them; that step puts
// them out itself.
void CardGiftSelectGiftView::HideEffects() {
  for (const Ref<Object>& group : particles) group->SetActive(false);
  for (const auto* list : {&hearts, &valentineHearts}) {
    for (const Ref<Object>& heart : *list) heart->SetActive(false);
  }
  gauseCamera->SetActive(false);
  valentineEffect->SetActive(false);
  closeUpImage->object.SetActive(false);
}

void CardGiftSelectGiftView::ShowGifts(const JsonCollection& gifts) {
  constexpr std::size_t kPage = 16, kColumns = 4;
  // The icon that would hide the tooltip when the pointer leaves is about to be destroyed, so it
  // is hidden here first.
  tooltipText->object.SetActive(false);
  scrollPager->AllChildDestroy();
  std::size_t count = 0;
  for (const JsonObject& record : gifts) {
    // Shared, because the callbacks below outlive this loop and still need the gift.
    const auto gift = New<Models::GiftGet>(record.Dictionary());
    const Ref<CollectionGiftIcon> icon = giftIconTemplate.Create();
    icon->Setup(*gift);
    icon->Button()->OnPress(this, [this, gift, icon] { Choose(gift, icon); });
    icon->onMouseEvent = {this, [this, gift, icon] { ShowTooltip(gift->itemName, icon->object); }};
    icon->offMouseEvent = {this, [this] { tooltipText->object.SetActive(false); }};
    scrollPager->SetChild(icon->object);
    ++count;
  }
  // Fills up with empty places to at least one page of 16, and beyond that to full rows of 4: 5
  // gifts take 16 places, 16 take 16, and 18 take 20.
  for (; count < kPage || count % kColumns != 0; ++count) scrollPager->SetChild(*emptyTemplate.Create());
  scrollPager->CheckOverPage();
}

void CardGiftSelectGiftView::ShowTooltip(const std::string& name, const Object& icon) {
  constexpr std::size_t kShort = 8;
  constexpr float kShortWidth = 125, kOneMessageWidth = 15, kMessageDefaultWidth = 10;
  // Counts characters, since the size of the string would count bytes and make a Japanese name far
  // too wide.
  const std::size_t length = platform::SplitCharacters(name).size();
  tooltipText->text = name;
  // Up to 8 characters share the fixed width of 125. From there it grows with the name: 9
  // characters give 15 * 9 + 10 = 145. The height is left alone.
  tooltipText->object.SetSize(
      {length <= kShort ? kShortWidth : kOneMessageWidth * static_cast<float>(length) + kMessageDefaultWidth,
       tooltipText->object.Size().y});
  ShowTooltipOver(tooltipText->object, icon);
}

void CardGiftSelectGiftView::Choose(const Shared<Models::GiftGet>& gift,
                                    const Ref<CollectionGiftIcon>& icon) {
  const auto quantity = std::make_shared<CardGiftSelectQuantityViewContext>();
  quantity->giftInfo = gift;
  // Called with the number the player settled on. While an earlier gift is still being played out,
  // the answer is dropped.
  quantity->closeWindow = {this, [this, gift, icon](i32 count) {
                             if (!giving.IsRunning()) giving = StartStep(Give(gift->itemId, count, icon));
                           }};
  ViewService::Instance()->AddModalView(quantity);
}

Step CardGiftSelectGiftView::Give(i64 itemId, i32 quantity, Ref<CollectionGiftIcon> icon) {
  // Stays up through the request, the effects and the event message. It comes down before
  // TellWhatRose, whose windows wait for the player to close them.
  inputBlocker->SetActive(true);
  const auto given = New<Models::GiftGive>(co_await Ask(
      Commands::CardGift::GiveGift(cardInfo->cardSeqId, itemId, quantity), "贈物の送付に失敗しました"));
  co_await ShowSent(given, icon);
  co_await React(given);
  co_await ShowEventMessage(given->eventMessageInfo);
  // The close-up stays behind the event message and is cleared once that has been shown.
  HideEffects();
  uiCharacter->object.SetActive(true);
  inputBlocker->SetActive(false);
  co_await TellWhatRose(given);
  // From here on the hero with his gains is the current one. Doing this earlier would leave the
  // parts above nothing to compare.
  cardInfo = given->card;
  ShowHero();
  if (given->diffTrustLevel != 0) TutorialService::Instance()->StartIfDue({Tutorial::IdTutorialLore});
  // Giving has changed the quantities, so the icons are built anew from the server's list.
  co_await Reload();
}

// A touch on the button ends each part early.
Step CardGiftSelectGiftView::Pause(float seconds) {
  // If isSkipped is already set, this ends without waiting.
  const double end = Clock::Time() + seconds;
  co_await Until([this, end] { return isSkipped || Clock::Time() >= end; });
}

Step CardGiftSelectGiftView::ShowSent(Shared<Models::GiftGive> given, Ref<CollectionGiftIcon> icon) {
  const Models::Card &before = *cardInfo, &after = *given->card;
  isSkipped = false;
  SoundService::Instance()->PlaySe(Sounds::kGift);
  // The effect lies over the icon that was pressed. Without an icon it stays off instead of
  // appearing in the wrong place.
  if (icon) selectEffect->SetWorldPosition(icon->object.WorldPosition());
  selectEffect->SetActive(static_cast<bool>(icon));
  // Each effect lights up only if its own value differs between the hero before and after.
  trustGuageEffect->SetActive(before.trustExp != after.trustExp);
  jobIconEffect->SetActive(before.law != after.law || before.chaos != after.chaos);
  valentineGuageEffect->SetActive(before.eventTrustExp != after.eventTrustExp);
  co_await Pause(Frames(55));
  // The gauges move after the first 55 frames and are then left in view for another 36. A skip
  // leaves them as they are, and ShowHero brings them up to date at the end of Give.
  if (!isSkipped) {
    cardGiftInfoPanel->SetupTrust(after);
    valentineTrustGuage->SetTrustInfo(after);
    co_await Pause(Frames(36));
  }
  for (const Ref<Object>& part : {selectEffect, trustGuageEffect, jobIconEffect, valentineGuageEffect})
    part->SetActive(false);
}

Step CardGiftSelectGiftView::React(Shared<Models::GiftGive> given) {
  const Models::Card &before = *cardInfo, &after = *given->card;
  SoundService& sounds = *SoundService::Instance();
  isSkipped = false;
  // A liking outside 0 to 3 has no row in the table. It gets no sound, voice or effect, but the
  // pause below still runs.
  if (const i64 liking = given->likesAndDislikes; liking >= 0 && liking < std::ssize(kReactions)) {
    const Reaction& reaction = kReactions[static_cast<std::size_t>(liking)];
    sounds.PlaySe(reaction.sound);
    sounds.LoadAndPlay_Voice(before.cardId, reaction.voice);
    particles[reaction.particle]->SetActive(true);
    // Both conditions are needed, so a disliked gift, which has no close-up, counts as an ordinary
    // one even with the festival's status.
    const bool isOfFestival =
        reaction.isCloseUp && given->giftStatus == Models::GiftGive::Constants::GiftStatusValentine;
    // Looks at the value the gift was meant to raise: the festival's trust for a festival gift,
    // otherwise the level or points of ordinary trust.
    const bool hasRisen = isOfFestival
                              ? before.eventTrustExp != after.eventTrustExp
                              : before.trustLevel != after.trustLevel || before.trustExp != after.trustExp;
    if (reaction.isCloseUp) {
      gauseCamera->SetActive(true);
      closeUpImage->object.SetActive(true);
      // Fades in over 13 frames, about 0.43 seconds.
      platform::tween::Alpha(*closeUpImage, 1, Frames(13)).From(0);
      valentineEffect->SetActive(isOfFestival);
      uiCharacter->object.SetActive(false);
    } else {
      uiCharacter->ChangePattern(FacePattern::Sorrow);
    }
    // With a rise, a loved gift shows heart 3; without one it shows heart 0. A disliked gift shows
    // heart 1 if something rose all the same, and otherwise none.
    if (hasRisen || reaction.isCloseUp)
      (isOfFestival ? valentineHearts : hearts)[hasRisen ? reaction.heart : kNoRise]->SetActive(true);
  }
  co_await Pause(Frames(55));
  if (isSkipped) co_return;  // he speaks on
  // Without a skip, he may finish his line unless the player presses. The stop below then cuts off
  // whatever is left of it.
  co_await Until([&sounds] {
    return sounds.IsFinishPlayingSoundEffect(SoundService::VOICE_01) || ui::Pointer::WentDown();
  });
  sounds.StopVoice(SoundService::VOICE_01);
}

// Trust, or else the festival: each prize by itself, then that there is no higher level.
Step CardGiftSelectGiftView::TellWhatRose(Shared<Models::GiftGive> given) {
  // A rise in trust level takes precedence: its window is the only one, even if the festival's
  // level has risen as well.
  if (given->diffTrustLevel != 0) {
    const auto risen = std::make_shared<CardGiftLevelUpViewContext>();
    risen->beforeCardInfo = cardInfo;
    risen->giftGive = given;
    co_await ShowUntilClosed(risen);
    co_return;
  }
  if (given->diffEventTrustLevel == 0) co_return;
  // Makes a new context for each window, so that no window carries the prize or status of another.
  const auto tell = [&] {
    const auto risen = std::make_shared<CardGiftEventLevelUpViewContext>();
    risen->beforeCardInfo = cardInfo;
    risen->afterCardInfo = given->card;
    return risen;
  };
  for (const auto& prize : given->eventTrustLevelPrizeList) {
    const auto risen = tell();
    risen->prize = prize;
    co_await ShowUntilClosed(risen);
  }
  // The last window is left out if there was a prize list and the highest level is not reached.
  // Two prizes thus make two windows, or three with the highest level; a rise without a list still
  // gets this one.
  if (given->eventTrustLevelPrizeList && given->maxEventTrustLevelStatus == 0) co_return;
  const auto highest = tell();
  highest->maxEventTrustLevelStatus = given->maxEventTrustLevelStatus;
  co_await ShowUntilClosed(highest);
}

Step CardGiftSelectGiftView::Reload() {
  // Renews the gifts alone. The hero on show and his gauges are left untouched.
  ShowGifts(co_await AskList(Commands::CardGift::GetGift(), "贈物の取得に失敗しました"));
}

void CardGiftSelectGiftView::Back() {
  const auto back = std::make_shared<CardGiftSelectCardViewContext>();
  for (Shared<Models::Card>& hero : context->allCardList) {
    // The answer to a gift brings a new card object, so the old one is found by cardSeqId and
    // replaced. Without this the hero selection would show his trust from before the gift.
    if (cardInfo && hero->cardSeqId == cardInfo->cardSeqId) hero = cardInfo;
  }
  back->allCardList = context->allCardList;
  back->selectCard = cardInfo;
  ViewService::Instance()->ChangeView(back);
}

const platform::Screen<CardGiftSelectGiftView> selectGiftView("CardGiftSelectGiftView");

}  // namespace

}  // namespace Korvath
