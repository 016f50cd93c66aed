/*
 * Leads the player through giving a gift: choosing the hero, choosing the gift, setting the
 * quantity and seeing what a higher trust level has opened. The views pass their data on in
 * context objects. The hero view sends the hero and the full list to the gift view, the quantity
 * window answers through closeWindow, and Give sends the gift, plays React and opens the level-up
 * window if the level has changed. Back puts the renewed hero into the list and returns it, which
 * spares the hero view another request.
 */
#include <limits>

#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "assets/sound_service.h"
#include "bonds/hero_picker.h"
#include "contexts/bonds.h"
#include "contexts/home.h"
#include "core/save_data_service.h"
#include "net/commands/heroes.h"
#include "net/rpc_service.h"
#include "platform/object_builder.h"
#include "platform/scenes.h"
#include "platform/tween.h"
#include "stage/view_service.h"
#include "widgets/home_button_sub.h"

namespace Korvath {

namespace {

// Who gets a present.
class CardGiftSelectCardView : public HeroPicker {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto context = event.GetContext<CardGiftSelectCardViewContext>();
    List<Models::Card> heroes = context->allCardList;
    // A list in the context comes from the gift view and already holds the hero's latest state, so
    // the server is asked only without one.
    if (!heroes) {
      heroes = List<Models::Card>::Of();
      for (const JsonObject& hero : co_await AskList(Commands::CardBox::GetNeedCardsAll()))
        heroes->push_back(New<Models::Card>(hero.Dictionary()));
    }
    backButton->OnPress(this, [] { ChangeView<CollectionViewContext>(); });
    homeButton->Setup();
    homeButton->onClickEvent.Add(this, [] { ChangeView<HomeViewContext>(); });
    okButton->OnPress(this, [this] {
      // Further presses are ignored while the gifts are being fetched and the hero is still
      // speaking.
      if (!choosing.IsRunning()) choosing = StartStep(ChooseGift());
    });
    Begin(heroes, context->selectCard, SaveDataKeys::SelectFilterSortCardGift);
  }

  void OnViewDidAdd(ViewLoadEvent) override { SoundService::Instance()->Play(BgmKeys::MainTheme); }

  void OnUpdateByMailBox(const std::vector<std::string>&) override { StartStep(Reload()); }

 private:
  Step ChooseGift() {
    // Held in a local, because the selection may change during the waits below while the voice and
    // the context must stay with one hero.
    const Shared<Models::Card> hero = selectCardInfo;
    // Trust 49 plays 10160001, 50 to 99 play 10160002, and 100 and above play 10160003.
    const i64 voice = hero->trustLevel < 50 ? 10160001 : hero->trustLevel < 100 ? 10160002 : 10160003;
    SoundService::Instance()->LoadAndPlay_Voice(hero->cardId, voice);
    const auto gifts = std::make_shared<CardGiftSelectGiftViewContext>();
    gifts->getGiftResult = co_await AskList(Commands::CardGift::GetGift(), "贈物の取得に失敗しました");
    // The voice started before the request, so the wait here is for whatever is left of it once
    // the gifts have arrived.
    co_await SoundService::Instance()->WaitFinishPlayingSoundEffect(SoundService::VOICE_01);
    SoundService::Instance()->StopVoice(SoundService::VOICE_01);
    gifts->cardInfo = hero;
    // Travels along so that Back can return it with the hero renewed.
    gifts->allCardList = allCardList;
    ViewService::Instance()->ChangeView(gifts);
  }

  Step Reload() {
    // Builds a new list instead of changing the old one, and then shows it in the picker.
    const List<Models::Card> heroes = List<Models::Card>::Of();
    for (const JsonObject& hero : co_await AskList(Commands::CardBox::GetNeedCardsAll()))
      heroes->push_back(New<Models::Card>(hero.Dictionary()));
    ShowHeroes(heroes);
  }

  Ref<HomeButtonSub> homeButton = scene["homeButton"];
  StepHandle choosing;
};

// One kind of present, and how many there are.
class CollectionGiftIcon : public Component {
 public:
  void Setup(const Models::GiftGet& gift) {
    iconImage->sprite =
        AssetBundleService::LoadAsset<platform::Sprite>(ImageHelper::GetItemIconPath(gift.iconId));
    nameText->text = gift.itemName;
    quantityText->text = platform::Format("×{0}", gift.quantity);
    // A gift with none left remains visible but cannot be pressed, so Choose is not reached with a
    // quantity of 0.
    button->SetInteractable(gift.quantity > 0);
  }
  const Ref<ui::Button>& Button() const { return button; }

 private:
  Ref<ui::Button> button = scene["button"];
  Ref<ui::Image> iconImage = scene["iconImage"];
  Ref<ui::Text> nameText = scene["nameText"];
  Ref<ui::Text> quantityText = scene["quantityText"];
};
const platform::Part<CollectionGiftIcon> giftIcon;

// What the hero gets, and how he takes it.
class CardGiftSelectGiftView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override;
  void OnUpdateByMailBox(const std::vector<std::string>&) override { StartStep(Reload()); }
  void OnUpdateByInventory() override { StartStep(Reload()); }

 private:
  // Places on a page. ShowGifts fills the last page up to this number.
  static constexpr int kPage = 16;

  // By how much he likes it.
  struct Reaction {
    const char* sound;
    i64 voice;
    // Also decides the effects in React: Normal brings the heart, Joy the heart and the rays,
    // Sorrow neither.
    FacePattern face;
  };
  // The row is the likesAndDislikes of the server's answer, so the order must stay. It does not
  // rise evenly: row 1 is the gift he dislikes.
  static constexpr Reaction kReactions[] = {{"_10110001", 10160006, FacePattern::Normal},
                                            {"_10100001", 10160007, FacePattern::Sorrow},
                                            {"_10080001", 10160005, FacePattern::Joy},
                                            {"_10090001", 10160004, FacePattern::Joy}};

  void ShowHero();
  void ShowGifts(const JsonCollection& gifts);
  void Choose(const Shared<Models::GiftGet>& gift);
  Step Give(i64 itemId, i32 quantity);
  Step React(Shared<Models::GiftGive> given);
  Step Reload();
  void Back();

  Ref<UICharacterUp> uiCharacter = scene["uiCharacter"];
  Ref<AllUnitInfoTabView> cardGiftInfoPanel = scene["cardGiftInfoPanel"];
  Ref<ScrollPager> scrollPager = scene["scrollPager"];
  Template<CollectionGiftIcon> giftIconTemplate = scene["giftIconTemplate"];
  Template<Object> emptyTemplate = scene["emptyTemplate"];
  Ref<ui::Button> backButton = scene["backButton"];
  Ref<HomeButtonSub> homeButton = scene["homeButton"];
  Ref<Object> heart = scene["heart"];
  Ref<Object> rays = scene["rays"];
  Ref<ui::Button> skipButton = scene["skipButton"];  // over everything while he looks at it
  std::shared_ptr<CardGiftSelectGiftViewContext> context;
  // The hero as last shown. Give replaces him after React, when the server's answer has been
  // played out.
  Shared<Models::Card> cardInfo;
  // Covers the whole of Give, including the level-up window and the reload, so that two gifts
  // cannot overlap.
  StepHandle giving;
  bool isSkipped = false;
};

Step CardGiftSelectGiftView::OnViewDidLoad(ViewLoadEvent event) {
  context = event.GetContext<CardGiftSelectGiftViewContext>();
  cardInfo = context->cardInfo;
  if (!cardInfo) co_return;
  // Lies over everything, so it must stay hidden except while React runs.
  skipButton->object.SetActive(false);
  skipButton->OnPress(this, [this] { isSkipped = true; });
  backButton->OnPress(this, [this] { Back(); });
  homeButton->Setup();
  homeButton->onClickEvent.Add(this, [] { ChangeView<HomeViewContext>(); });
  ShowHero();
  ShowGifts(context->getGiftResult);
}

void CardGiftSelectGiftView::ShowHero() {
  // React leaves the heart and rays on when it ends; they go out here, once the level-up window
  // has closed.
  heart->SetActive(false);
  rays->SetActive(false);
  cardGiftInfoPanel->Setup(cardInfo);
  uiCharacter->ShowCard(cardInfo->cardId, cardInfo->rarity);
  uiCharacter->ChangePattern(FacePattern::Normal);
}

void CardGiftSelectGiftView::ShowGifts(const JsonCollection& gifts) {
  // Read before the icons are destroyed, so that the player can be brought back to the same page
  // after a reload.
  const int page = scrollPager->GetPageNum();
  scrollPager->AllChildDestroy();
  int count = 0;
  for (const JsonObject& record : gifts) {
    // Shared with the button's callback, which needs the gift long after this loop has ended.
    const auto gift = New<Models::GiftGet>(record.Dictionary());
    const Ref<CollectionGiftIcon> icon = giftIconTemplate.Create();
    icon->Setup(*gift);
    icon->Button()->OnPress(this, [this, gift] { Choose(gift); });
    scrollPager->SetChild(icon->object);
    ++count;
  }
  // Fills up to whole pages, and to one page even without gifts: 0 and 5 gifts both take 16
  // places, 16 take 16, and 17 take 32.
  for (; count == 0 || count % kPage != 0; ++count) scrollPager->SetChild(*emptyTemplate.Create());
  scrollPager->SetForcePageOne();
  // The old page is restored only if it still exists. If the player was on page 3 and 2 pages are
  // left, page one stays.
  if (page > 1 && page <= scrollPager->GetMaxPageNum()) scrollPager->SetPage(page);
}

void CardGiftSelectGiftView::Choose(const Shared<Models::GiftGet>& gift) {
  const auto quantity = std::make_shared<CardGiftSelectQuantityViewContext>();
  quantity->giftInfo = gift;
  // The window reports the chosen number here. An answer that arrives while a gift is still being
  // given is dropped.
  quantity->closeWindow = {this, [this, gift](i32 count) {
                             if (!giving.IsRunning()) giving = StartStep(Give(gift->itemId, count));
                           }};
  ViewService::Instance()->AddModalView(quantity);
}

Step CardGiftSelectGiftView::Give(i64 itemId, i32 quantity) {
  const auto given = New<Models::GiftGive>(co_await Ask(
      Commands::CardGift::GiveGift(cardInfo->cardSeqId, itemId, quantity), "贈物の送付に失敗しました"));
  SoundService::Instance()->PlaySe("_10120001");
  co_await React(given);
  // React has to come first, as it still uses the old cardInfo. The exchange keeps the old hero
  // for the level-up window, which shows both states side by side.
  const Shared<Models::Card> before = std::exchange(cardInfo, given->card);
  if (given->diffTrustLevel != 0) {
    const auto risen = std::make_shared<CardGiftLevelUpViewContext>();
    risen->beforeCardInfo = before;
    risen->giftGive = given;
    co_await ShowUntilClosed(risen);
  }
  ShowHero();
  // The gift has used up some of the stock, so the quantities on the icons are fetched again.
  co_await Reload();
}

// A touch ends it early.
Step CardGiftSelectGiftView::React(Shared<Models::GiftGive> given) {
  // Cleared here, or a touch during an earlier gift would end this one at once.
  isSkipped = false;
  skipButton->object.SetActive(true);
  // The panel already shows the trust after the gift, although cardInfo changes only when this
  // step is over.
  cardGiftInfoPanel->Setup(given->card);
  const i64 liking = given->likesAndDislikes;
  // A value outside the table leaves out sound, voice and face, but the new values still stay up
  // for the usual time.
  if (liking >= 0 && liking < std::ssize(kReactions)) {
    const Reaction& reaction = kReactions[liking];
    SoundService::Instance()->PlaySe(reaction.sound);
    SoundService::Instance()->LoadAndPlay_Voice(cardInfo->cardId, reaction.voice);
    uiCharacter->ChangePattern(reaction.face);
    const bool isHappy = reaction.face != FacePattern::Sorrow;
    heart->SetActive(isHappy);
    rays->SetActive(reaction.face == FacePattern::Joy);
    // The heart grows from 0.2 to full size, and for row 3, the most welcome gift, to one and a
    // half times that.
    const float size = liking == 3 ? 1.5f : 1;
    platform::tween::ScaleXY(*heart, size, 0.5f).From({0.2f, 0.2f}).Ease(platform::ease::CubicOut);
  }
  // The reaction lasts 2.4 seconds unless skipButton ends it sooner.
  const double end = Clock::Time() + 2.4;
  co_await Until([this, end] { return isSkipped || Clock::Time() >= end; });
  skipButton->object.SetActive(false);
}

Step CardGiftSelectGiftView::Reload() {
  // Fetches the gifts alone; the hero and his panel are left as they are.
  ShowGifts(co_await AskList(Commands::CardGift::GetGift(), "贈物の取得に失敗しました"));
}

void CardGiftSelectGiftView::Back() {
  const auto back = std::make_shared<CardGiftSelectCardViewContext>();
  for (Shared<Models::Card>& hero : context->allCardList) {
    // After a gift cardInfo is a different object from the one in the list, so the entry is found
    // by cardSeqId and replaced.
    if (hero->cardSeqId == cardInfo->cardSeqId) hero = cardInfo;
  }
  back->allCardList = context->allCardList;
  back->selectCard = cardInfo;
  ViewService::Instance()->ChangeView(back);
}

// Asks how many of one gift to send. The count is kept between 1 and the stock, and reaches the
// gift view through closeWindow when sendButton is pressed.
class CardGiftSelectQuantityView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    context = event.GetContext<CardGiftSelectQuantityViewContext>();
    // Closing the window this way does not call closeWindow, so no gift is sent.
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    if (!context->giftInfo) co_return;
    const Models::GiftGet& gift = *context->giftInfo;
    // The stock is 64 bits wide and the count 32. Limiting it before the cast keeps a stock of
    // 3000000000 from turning negative; it becomes 2147483647.
    most = static_cast<i32>(std::min<i64>(gift.quantity, std::numeric_limits<i32>::max()));
    iconImage->sprite =
        AssetBundleService::LoadAsset<platform::Sprite>(ImageHelper::GetItemIconPath(gift.iconId));
    itemNameText->text = gift.itemName;
    descriptionText->text = gift.description;
    minButton->OnPress(this, [this] { Show(1); });
    maxButton->OnPress(this, [this] { Show(most); });
    minusButton->OnPress(this, [this] { StepTo(selectCount - 1); });
    plusButton->OnPress(this, [this] { StepTo(selectCount + 1); });
    sendButton->OnPress(this, [this] {
      const auto answered = context;
      RemoveSelf();
      answered->closeWindow(selectCount);
    });
    Show(1);
  }

 private:
  // The single steps have a sound of their own, which the jumps to least and most do without.
  // Going past either end is left to Show to correct.
  void StepTo(i32 count) {
    SoundService::Instance()->PlaySe("_10740001");
    Show(count);
  }
  void Show(i32 count) {
    // std::clamp needs an upper bound no lower than the lower one, hence at least 1 even for an
    // empty stock. With 5 in stock, 6 becomes 5 and 0 becomes 1.
    selectCount = std::clamp(count, 1, std::max(most, 1));
    quantityText->text = std::to_string(selectCount);
    // At either end the buttons leading further that way are disabled. With a single gift in stock
    // all four are.
    for (const Ref<ui::Button>& button : {minButton, minusButton}) button->SetInteractable(selectCount > 1);
    for (const Ref<ui::Button>& button : {plusButton, maxButton}) button->SetInteractable(selectCount < most);
  }

  Ref<ui::Image> iconImage = scene["iconImage"];
  Ref<ui::Text> itemNameText = scene["itemNameText"];
  Ref<ui::Text> descriptionText = scene["descriptionText"];
  Ref<ui::Text> quantityText = scene["quantityText"];
  Ref<ui::Button> minButton = scene["minButton"];
  Ref<ui::Button> minusButton = scene["minusButton"];
  Ref<ui::Button> plusButton = scene["plusButton"];
  Ref<ui::Button> maxButton = scene["maxButton"];
  Ref<ui::Button> sendButton = scene["sendButton"];
  Ref<ui::Button> closeButton = scene["closeButton"];
  std::shared_ptr<CardGiftSelectQuantityViewContext> context;
  i32 selectCount = 1, most = 1;
};

// Trust has risen, and has opened something.
class CardGiftLevelUpView : public ViewBase {
 public:
  // Compares the gauges before and after the gift and adds a row for each thing the new level has
  // opened. Without a giftGive the window offers nothing but its close button.
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto context = event.GetContext<CardGiftLevelUpViewContext>();
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    if (!context->giftGive) co_return;
    const Models::GiftGive& given = *context->giftGive;
    Show(beforeTrustGuage, *context->beforeCardInfo);
    Show(afterTrustGuage, *given.card);
    for (const auto& voice : given.voiceList) Add("台詞", voice->description);
    // A skill is named by its active part if it has one, otherwise by its passive part. With
    // neither, the row shows the kind alone.
    for (const auto& skill : given.skillList)
      Add("奥義", skill->active    ? skill->active->activeSkillName
                  : skill->passive ? skill->passive->passiveSkillName
                                   : "");
    for (const auto& quest : given.cardQuestList) Add("伝承", quest->questName);
    if (given.eventGetardInfo) Add("英傑", given.eventGetardInfo->message);
    // Stands in for the rows, so it appears only when all four sources above are missing.
    noGetText->object.SetActive(!given.voiceList && !given.skillList && !given.cardQuestList &&
                                !given.eventGetardInfo);
  }

 private:
  static void Show(const Ref<TrustGuage>& gauge, const Models::Card& card) {
    // Both numbers count from the start of the level. With a start of 100, trustExp of 150 and the
    // next level at 300, the gauge shows 50 of 200.
    gauge->SetTrustInfo(card.trustLevel, card.trustExp - card.startTrustExp,
                        card.nextTrustExp - card.startTrustExp);
  }
  void Add(const std::string& kind, const std::string& name) {
    const Ref<ui::Text> row = rowTemplate.Create(lineRoot);
    row->text = kind + "　" + name;
  }

  Ref<TrustGuage> beforeTrustGuage = scene["beforeTrustGuage"];
  Ref<TrustGuage> afterTrustGuage = scene["afterTrustGuage"];
  Ref<Object> lineRoot = scene["lineRoot"];
  Template<ui::Text> rowTemplate = scene["rowTemplate"];
  Ref<ui::Text> noGetText = scene["noGetText"];
  Ref<ui::Button> closeButton = scene["closeButton"];
};

// The names tie each view class to its screen. A context asks for a view by such a name, so the
// two must agree.
const platform::Screen<CardGiftSelectCardView> selectCardView("CardGiftSelectCardView");
const platform::Screen<CardGiftSelectGiftView> selectGiftView("CardGiftSelectGiftView");
const platform::Screen<CardGiftSelectQuantityView> selectQuantityView("CardGiftSelectQuantityView");
const platform::Screen<CardGiftLevelUpView> levelUpView("CardGiftLevelUpView");

}  // namespace

}  // namespace Korvath
