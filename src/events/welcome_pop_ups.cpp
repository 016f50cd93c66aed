#include "contexts/events.h"
#include "events/welcome_words.h"
#include "platform/objects/scenes.h"
#include "platform/ui/button.h"
#include "platform/ui/text.h"

namespace Korvath {

namespace {

constexpr const char* kSentToItems = "※受け取った報酬は道具一覧に送られます";

class WelcomePrizeReceivingView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const JsonObject entry = event.GetContext<WelcomePrizeReceivingViewContext>()->prize,
                     prize = entry["prizes"];
    description->text = WithLines(entry["description"].ToString(), "");
    prizeTitle->text = WithLines(prize["title"].ToString());
    prizeDescription->text = WithLines(prize["description"].ToString());
    alert->text = Alert(prize["prize_category"].ToString());
    ShowWelcomePrize(prize, prizeIcon);
    completeButton->OnPress(this, [this] { RemoveSelf(); });
    co_return;
  }

 private:
  static std::string Alert(std::string_view category) {
    constexpr std::pair<std::string_view, const char*> kAlerts[] = {
        {"1", "※受け取った報酬は界貨所持数に加算されます"},
        {"2", "※受け取った報酬は戦貨所持数に加算されます"},
        {"3", "※受け取った報酬は御統珠所持数に加算されます"},
        {"4", "※受け取った報酬はVarnite所持数に加算されます"}};
    for (const auto& [key, text] : kAlerts) {
      if (key == category) return text;
    }
    return kSentToItems;
  }

  Ref<ui::Text> description = scene["description"];
  Ref<SwitchableImage> prizeIcon = scene["prizeIcon"];
  Ref<ui::Text> prizeTitle = scene["prizeTitle"];
  Ref<ui::Text> prizeDescription = scene["prizeDescription"];
  Ref<ui::Text> alert = scene["alert"];
  Ref<ui::Button> completeButton = scene["completeButton"];
};

class WelcomeAllCompleteView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto context = event.GetContext<WelcomeAllCompleteViewContext>();
    prizeTitle->text = WithLines(context->prizeTitle);
    prizeDescription->text = WithLines(context->prizeDescription);
    alert->text = kSentToItems;
    prizeIcon->sprite =
        AssetBundleService::LoadAsset<platform::Sprite>(ImageHelper::GetItemIconPath(context->iconId));
    completeButton->OnPress(this, [this] { RemoveSelf(); });
    co_return;
  }

 private:
  Ref<ui::Image> prizeIcon = scene["prizeIcon"];
  Ref<ui::Text> prizeTitle = scene["prizeTitle"];
  Ref<ui::Text> prizeDescription = scene["prizeDescription"];
  Ref<ui::Text> alert = scene["alert"];
  Ref<ui::Button> completeButton = scene["completeButton"];
};

class WelcomeDescriptionView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent) override {
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    co_return;
  }

 private:
  Ref<ui::Button> closeButton = scene["closeButton"];
};

const platform::Screen<WelcomePrizeReceivingView> prize("WelcomePrizeReceivingView");
const platform::Screen<WelcomeAllCompleteView> allComplete("WelcomeAllCompleteView");
const platform::Screen<WelcomeDescriptionView> description("WelcomeDescriptionView");

}  // namespace

}  // namespace Korvath
