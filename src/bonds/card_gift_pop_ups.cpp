/*
 * Runs three windows around the giving of presents: one to choose how many to send, one for what a
 * rise in trust has opened, and one for a level reached in the festival. Each takes its context on
 * loading, connects the close button first, and goes no further if the data it shows is not there.
 * The chosen number goes back through the context's closeWindow. The other two hand nothing back,
 * though the second may ask for a review of the app before it closes.
 */
#include <limits>

#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "assets/sounds.h"
#include "bonds/campaign.h"
#include "contexts/bonds.h"
#include "platform/objects/scenes.h"
#include "services/app_review_service.h"
#include "services/sound_service.h"
#include "widgets/lists/scroll_pager.h"
#include "widgets/pointer/long_pointer_down.h"

namespace Korvath {

namespace {

platform::SpritePtr ItemPicture(i64 iconId) {
  return AssetBundleService::LoadAsset<platform::Sprite>(ImageHelper::GetItemIconPath(iconId));
}

class CardGiftSelectQuantityView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    context = event.GetContext<CardGiftSelectQuantityViewContext>();
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    if (!context->giftInfo) co_return;
    const Models::GiftGet& gift = *context->giftInfo;
    // The stock may be larger than the counter can hold, so it is capped before the cast:
    // 3000000000 becomes 2147483647. The text below still tells the full number.
    most = static_cast<i32>(std::min<i64>(gift.quantity, std::numeric_limits<i32>::max()));
    iconImage->sprite = ItemPicture(gift.iconId);
    heldText->text = std::to_string(gift.quantity);
    itemNameText->text = gift.itemName;
    descriptionText->text = gift.description;
    minButton->OnPress(this, [this] { Show(1); });
    maxButton->OnPress(this, [this] { Show(most); });
    CountWhileHeld(minusButton, -1);
    CountWhileHeld(plusButton, 1);
    sendButton->OnPress(this, [this] {
      const auto answered = context;
      RemoveSelf();
      answered->closeWindow(selectCount);
    });
    // Brings the number, its text and the four buttons into agreement before the first touch.
    Show(1);
  }

 private:
  void CountWhileHeld(const Ref<ui::Button>& button, i32 by) {
    // Each signal of the trigger moves the number by one step, with its sound. Show keeps the
    // number in range, so holding the button past the end changes nothing more.
    button->object.GetOrAdd<ObservableLongPointerDownTrigger>()->OnLongPointerDownAsObservable().Add(
        this, [this, by] {
          SoundService::Instance()->PlaySe(Sounds::kCount);
          Show(selectCount + by);
        });
  }
  void Show(i32 count) {
    // With 5 in stock, a wish for 6 becomes 5. The upper bound is held at 1 or more because
    // std::clamp must not be given one that is below the lower; with a stock of 0 the number is 1
    // and none of the four buttons can be pressed.
    selectCount = std::clamp(count, 1, std::max(most, 1));
    quantityText->text = std::to_string(selectCount);
    for (const Ref<ui::Button>& button : {minButton, minusButton}) button->SetInteractable(selectCount > 1);
    for (const Ref<ui::Button>& button : {plusButton, maxButton}) button->SetInteractable(selectCount < most);
  }

  Ref<ui::Image> iconImage = scene["iconImage"];
  Ref<ui::Text> heldText = scene["heldText"];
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
  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  class Row : public Component {
   public:
    void Show(const std::string& words, const std::string& picture) {
      nameText->text = words;
      // A row without a picture hides its icon, so that the scene's own image does not show in its
      // place.
      iconImage->object.SetActive(!picture.empty());
      if (!picture.empty()) iconImage->sprite = AssetBundleService::LoadAsset<platform::Sprite>(picture);
    }

   private:
    Ref<ui::Text> nameText = scene["nameText"];
    Ref<ui::Image> iconImage = scene["iconImage"];
  };

  // The gauge counts within the present level, while the card counts from the very beginning. With
  // trustExp 130, startTrustExp 100 and nextTrustExp 200 it shows 30 of 100.
  static void Show(const Ref<TrustGuage>& gauge, const Models::Card& card) {
    gauge->SetTrustInfo(card.trustLevel, card.trustExp - card.startTrustExp,
                        card.nextTrustExp - card.startTrustExp);
  }
  void Add(const std::string& words, const std::string& picture = {}) {
    const Ref<Row> row = rowTemplate.Create();
    row->Show(words, picture);
    scrollPager->SetChild(row->object);
  }
  void AddSkill(const Models::Skill& skill);
  void Close();

  Ref<TrustGuage> beforeTrustGuage = scene["beforeTrustGuage"];
  Ref<TrustGuage> afterTrustGuage = scene["afterTrustGuage"];
  Ref<Object> lineRoot = scene["lineRoot"];
  Ref<ScrollPager> scrollPager = scene["scrollPager"];
  Template<Row> rowTemplate = scene["rowTemplate"];
  Ref<Object> noGetText = scene["noGetText"];
  Ref<ui::Button> closeButton = scene["closeButton"];
  std::shared_ptr<CardGiftLevelUpViewContext> context;
};

Step CardGiftLevelUpView::OnViewDidLoad(ViewLoadEvent event) {
  context = event.GetContext<CardGiftLevelUpViewContext>();
  closeButton->OnPress(this, [this] { Close(); });
  if (!context->giftGive) co_return;
  const Models::GiftGive& given = *context->giftGive;
  // Wherever there is a giftGive, the card before it and the card in it must be set too, as both
  // are read without asking.
  Show(beforeTrustGuage, *context->beforeCardInfo);
  Show(afterTrustGuage, *given.card);
  // The order of these steps is the order of the rows: voices, skills, quests, and last the hero
  // who was won.
  for (const auto& voice : given.voiceList) Add("【目録 ボイス解放】" + voice->description);
  for (const auto& skill : given.skillList) AddSkill(*skill);
  for (const auto& quest : given.cardQuestList) Add("【英傑伝承解放】" + quest->questName);
  if (const auto& hero = given.eventGetardInfo)
    Add(hero->message, ImageHelper::GetCardIconSPath(hero->cardId, hero->rarity, hero->colorType));
  const bool hasOpened =
      given.voiceList || given.skillList || given.cardQuestList || given.eventGetardInfo != nullptr;
  // These two are opposites: either the text that nothing was opened, or the list's lines.
  noGetText->SetActive(!hasOpened);
  lineRoot->SetActive(hasOpened);
  scrollPager->SetForcePageOne();
}

void CardGiftLevelUpView::AddSkill(const Models::Skill& skill) {
  constexpr const char* kOpened = "【奥義解放】";
  // The active half is looked at first, and the passive one only if there is none. A skill with
  // neither adds no row.
  if (skill.active) {
    Add(kOpened + skill.active->activeSkillName,
        ImageHelper::GetActiveSkillIconPath(static_cast<i32>(skill.active->activeSkillIconId)));
  } else if (skill.passive) {
    Add(kOpened + skill.passive->passiveSkillName,
        ImageHelper::GetPassiveSkillIconPath(static_cast<i32>(skill.passive->passiveSkillIconId)));
  }
}

// Who has come as close as this is glad to be asked.
void CardGiftLevelUpView::Close() {
  constexpr i64 kClose = 50;
  AppReviewService& reviews = AppReviewService::Instance();
  // Only the present that brings the trust to 50 counts: from 49 to 50 it does, but a further one
  // at 50 does not, since the level before was no longer below it.
  const bool isHappy = context->giftGive && context->giftGive->card->trustLevel == kClose &&
                       context->beforeCardInfo->trustLevel < kClose;
  // The review service is asked only if the first condition holds. When its view is opened, this
  // window does not go at once; its removal is handed over as the callback.
  if (isHappy && reviews.CheckReviewable(AppReviewType::CardLove)) {
    reviews.OpenView(AppReviewType::CardLove, context->beforeCardInfo->cardName,
                     {this, [this] { RemoveSelf(); }});
  } else {
    RemoveSelf();
  }
}

// A level of trust is reached in the festival: a prize, or that there is nothing above.
class CardGiftEventLevelUpView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto context = event.GetContext<CardGiftEventLevelUpViewContext>();
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    if (!context->afterCardInfo || !context->beforeCardInfo) co_return;
    const i32 most = context->maxEventTrustLevelStatus;
    // Any status but None means the highest level, and then the prize is not looked at: the branch
    // below ends the step by itself.
    const bool isMost = most != Models::GiftGive::Constants::MaxEventTrustLevelStatusNone;
    ordinary->SetActive(!isMost);
    highest->SetActive(isMost);
    if (isMost) {
      levelUpText->text = "【愛情度Lv最大！】";
      maxTrustGuage->SetTrustInfo(*context->afterCardInfo);
      maxBeforeText->SetActive(most == Models::GiftGive::Constants::MaxEventTrustLevelStatusBefore);
      maxAfterText->SetActive(most == Models::GiftGive::Constants::MaxEventTrustLevelStatusAfter);
      co_return;
    }
    beforeTrustGuage->SetTrustInfo(*context->beforeCardInfo);
    afterTrustGuage->SetTrustInfo(*context->afterCardInfo);
    // Without a prize the heading and the object for it are hidden, and noGetText takes their
    // place.
    levelUpText->object.SetActive(context->prize != nullptr);
    getObject->SetActive(context->prize != nullptr);
    noGetText->SetActive(!context->prize);
    if (context->prize) Show(*context->prize);
  }

 private:
  void Show(const Models::GiftGive::EventTrustLevelPrize& prize) {
    levelUpText->text = platform::Format("【Lv{0}達成！】以下の報酬を獲得しました", prize.eventTrustLevel);
    // Money goes before an item: if it is not 0, the item fields are not read. 500 is shown as "界貨
    // ×500" with the picture from the scene.
    if (prize.money != 0) {
      itemImage->sprite = moneySprite;
      itemNameText->text = platform::Format("界貨 ×{0}", prize.money);
    } else {
      itemImage->sprite = ItemPicture(prize.iconId);
      // The number is written from 2 upwards: one piece shows the bare name, three add " ×3" to
      // it.
      itemNameText->text =
          prize.itemName + (prize.quantity >= 2 ? " ×" + std::to_string(prize.quantity) : "");
    }
    itemDescriptionText->text = prize.description;
  }

  Ref<Object> ordinary = scene["ordinary"];  // all that is there below the highest level
  Ref<Object> highest = scene["highest"];
  Ref<ui::Text> levelUpText = scene["levelUpText"];
  Ref<CardGiftValentineTrustGuage> beforeTrustGuage = scene["beforeTrustGuage"];
  Ref<CardGiftValentineTrustGuage> afterTrustGuage = scene["afterTrustGuage"];
  Ref<CardGiftValentineTrustGuage> maxTrustGuage = scene["maxTrustGuage"];
  Ref<Object> maxBeforeText = scene["maxBeforeText"];
  Ref<Object> maxAfterText = scene["maxAfterText"];
  Ref<Object> noGetText = scene["noGetText"];
  Ref<Object> getObject = scene["getObject"];
  Ref<ui::Image> itemImage = scene["itemImage"];
  Ref<ui::Text> itemNameText = scene["itemNameText"];
  Ref<ui::Text> itemDescriptionText = scene["itemDescriptionText"];
  platform::SpritePtr moneySprite = scene["moneySprite"];
  Ref<ui::Button> closeButton = scene["closeButton"];
};

const platform::Screen<CardGiftSelectQuantityView> selectQuantityView("CardGiftSelectQuantityView");
const platform::Screen<CardGiftLevelUpView> levelUpView("CardGiftLevelUpView");
const platform::Screen<CardGiftEventLevelUpView> eventLevelUpView("CardGiftEventLevelUpView");

}  // namespace

}  // namespace Korvath
