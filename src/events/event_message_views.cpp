#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "assets/sounds.h"
#include "contexts/events.h"
#include "platform/objects/scenes.h"
#include "platform/text.h"
#include "platform/ui/button.h"
#include "platform/ui/text.h"
#include "services/sound_service.h"
#include "widgets/figures/ui_character.h"

namespace Korvath {

// A hero brings a letter: first the scene is white, then it is there.
class EventMessageBaseView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    context = event.GetContext<EventMessageBaseViewContext>();
    if (!context->messageInfo) context->messageInfo = New<Models::EventMessageInfo>();
    whiteOutAfter->SetActive(false);
    uiCharacter->ShowCharacterAsync(context->messageInfo->cardId, FacePattern::Joy);
    while (!uiCharacter->CheckLoad()) co_await NextFrame();
    messageText->text = context->messageInfo->message;
    nameText->text = context->messageInfo->cardName + " より";
    closeButton->OnPress(this, [this] { Close(); });
    StartStep(Present());
  }

 private:
  Step Present() {
    constexpr float kUntilSound = 0.5f;
    SoundService::Instance()->PlaySe(Sounds::kMessage);
    co_await Seconds(whiteSeconds);
    whiteOutAfter->SetActive(true);
    co_await Seconds(kUntilSound);
    for (const std::string& sound : sounds) SoundService::Instance()->PlaySe(sound);
  }
  void Close() {
    context->closeWindow();
    RemoveSelf();
  }

  Ref<Object> whiteOutAfter = scene["whiteOutAfter"];
  Ref<UICharacter> uiCharacter = scene["uiCharacter"];
  Ref<ui::Text> messageText = scene["messageText"];
  Ref<ui::Text> nameText = scene["nameText"];
  Ref<ui::Button> closeButton = scene["closeButton"];
  float whiteSeconds = scene("whiteSeconds", 1.5f);

  std::shared_ptr<EventMessageBaseViewContext> context;

 protected:
  std::vector<std::string> sounds = {Sounds::kFind};
};

namespace {

class EventMessage1View : public EventMessageBaseView {
 public:
  EventMessage1View() { sounds = {Sounds::kRareFind, Sounds::kHeroJoins}; }
};
class EventMessage2View : public EventMessageBaseView {};
class EventMessage3View : public EventMessageBaseView {};

// The hero comes close and speaks. A press goes on to the words, then to their end, then away.
class EventMessage4View : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    context = event.GetContext<EventMessageBaseViewContext>();
    if (!context->messageInfo) context->messageInfo = New<Models::EventMessageInfo>();
    upCharImage->sprite = co_await AssetBundleService::LoadAssetAsync<Sprite>(
        ImageHelper::GetCharacterUpPath(context->messageInfo->cardId));
    nameText->text = context->messageInfo->cardName;
    backGround->SetActive(false);
    message->SetActive(false);
    closeButton->OnPress(this, [this] { OnClickCloseButton(); });
    SoundService::Instance()->PlaySe(Sounds::kMessage);
    Delay(this, 1.7f, [this] {
      ShowBg();
      Delay(this, 1, [this] { ShowWhiteOutAfter(); });
    });
  }

 private:
  void ShowBg() {
    isEffectEnd = true;
    backGround->SetActive(true);
  }
  void ShowWhiteOutAfter() {
    message->SetActive(true);
    StartStep(ShowMessage());
    Delay(this, 0.5f, [] { SoundService::Instance()->PlaySe(Sounds::kFind); });
  }
  Step ShowMessage() {
    constexpr float kLetterSeconds = 0.045f;
    std::string spoken;
    for (const std::string_view letter : platform::SplitCharacters(context->messageInfo->message)) {
      co_await Seconds(kLetterSeconds);
      if (isTalkEnd) break;
      messageText->text = spoken += letter;
    }
    EndTalk();
  }
  void EndTalk() {
    isTalkEnd = true;
    messageText->text = context->messageInfo->message;
  }
  void OnClickCloseButton() {
    if (!isEffectEnd) {
      Delay(this, 0);  // in place of the scene that was to come
      ShowBg();
      ShowWhiteOutAfter();
    } else if (!isTalkEnd) {
      EndTalk();
    } else {
      context->closeWindow();
      RemoveSelf();
    }
  }

  Ref<Object> backGround = scene["backGround"];
  Ref<ui::Image> upCharImage = scene["upCharImage"];
  Ref<Object> message = scene["message"];
  Ref<ui::Text> messageText = scene["messageText"];
  Ref<ui::Text> nameText = scene["nameText"];
  Ref<ui::Button> closeButton = scene["closeButton"];

  std::shared_ptr<EventMessageBaseViewContext> context;
  bool isEffectEnd = false, isTalkEnd = false;
};

class EventMessagePrizeView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto context = event.GetContext<EventMessagePrizeViewContext>();
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    if (!context->prize) co_return;
    const Models::EventPrize::Prize& prize = *context->prize;
    itemImage->sprite = AssetBundleService::LoadAsset<Sprite>(ImageHelper::GetItemIconPath(prize.iconId));
    itemNameText->text = prize.itemName + (prize.quantity >= 2 ? " ×" + std::to_string(prize.quantity) : "");
    itemDescriptionText->text = prize.description;
  }

 private:
  Ref<ui::Image> itemImage = scene["itemImage"];
  Ref<ui::Text> itemNameText = scene["itemNameText"];
  Ref<ui::Text> itemDescriptionText = scene["itemDescriptionText"];
  Ref<ui::Button> closeButton = scene["closeButton"];
};

const platform::Screen<EventMessage1View> flowers("EventMessage1View");
const platform::Screen<EventMessage2View> sweets("EventMessage2View");
const platform::Screen<EventMessage3View> stars("EventMessage3View");
const platform::Screen<EventMessage4View> blossoms("EventMessage4View");
const platform::Screen<EventMessagePrizeView> prize("EventMessagePrizeView");

}  // namespace

}  // namespace Korvath
