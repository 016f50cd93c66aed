#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "bonds/campaign.h"
#include "contexts/bonds.h"
#include "platform/objects/object_builder.h"
#include "platform/objects/scenes.h"
#include "widgets/lists/scroll_pager.h"
#include "widgets/pointer/hover.h"

namespace Korvath {

namespace {

// A letter, and what came with it.
class FixedMessageIcon : public Component, public HoverHandler {
 public:
  JsonObject message;

  void Initialize(const JsonObject& letter) {
    message = letter;
    messageIcon->sprite = AssetBundleService::LoadAsset<platform::Sprite>(
        ImageHelper::GetItemIconPath(letter["item_id"].As<i64>()));
    std::string title = letter["item_name"].ToString();
    for (std::size_t at = 0; (at = title.find("\\n", at)) != title.npos; ++at) title.replace(at, 2, "\n");
    messageTitle->text = title;
  }
  const Ref<ui::Button>& Button() const { return button; }
  void SetSelected(bool selected) { selectedEffect->SetActive(selected); }

  void OnCreated() override {
    SetSelected(false);
    mouseOn->SetActive(false);
  }
  void OnHover(bool isOver) override { mouseOn->SetActive(isOver); }

 private:
  Ref<Object> mouseOn = scene["mouseOn"];
  Ref<Object> selectedEffect = scene["selectedEffect"];
  Ref<ui::Button> button = scene["button"];
  Ref<ui::Image> messageIcon = scene["messageIcon"];
  Ref<ui::Text> messageTitle = scene["messageTitle"];
};
const platform::Part<FixedMessageIcon> fixedMessageIcon;

// The letters of one hero, to be read again.
class MessageCollectionView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto context = event.GetContext<MessageCollectionViewContext>();
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    playButton->OnPress(this, [this] {
      if (!playing.IsRunning()) playing = StartStep(Play());
    });
    const JsonCollection messages = context->card["messages"].Collection();
    noneText->SetActive(messages.Count() == 0);
    for (const JsonObject& letter : messages) {
      const Ref<FixedMessageIcon> icon = messageTemplate.Create();
      icon->Initialize(letter);
      icon->Button()->OnPress(this, [this, icon] { Choose(chosen == icon ? nullptr : icon); });
      scrollPager->SetChild(icon->object);
    }
    scrollPager->SetForcePageOne();
    Choose(nullptr);
    co_return;
  }

 private:
  void Choose(const Ref<FixedMessageIcon>& icon) {
    if (chosen) chosen->SetSelected(false);
    chosen = icon;
    if (chosen) chosen->SetSelected(true);
    playButton->SetInteractable(static_cast<bool>(chosen));
  }
  Step Play() {
    co_await ShowEventMessage(New<Models::EventMessageInfo>(chosen->message.Dictionary()));
    RemoveSelf();
  }

  Ref<ScrollPager> scrollPager = scene["scrollPager"];
  Template<FixedMessageIcon> messageTemplate = scene["messageTemplate"];
  Ref<Object> noneText = scene["noneText"];
  Ref<ui::Button> playButton = scene["playButton"];
  Ref<ui::Button> closeButton = scene["closeButton"];
  Ref<FixedMessageIcon> chosen;
  StepHandle playing;
};

const platform::Screen<MessageCollectionView> messageCollectionView("MessageCollectionView");

}  // namespace

}  // namespace Korvath
