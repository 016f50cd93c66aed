/*
 * Holds the small windows around a birth: the check of its price, the warning that the hero limit
 * is reached, the notice of a changed price and the tutorial's question about the first hero. Each
 * takes a context from its opener, fills its texts and buttons from it, and answers through the
 * callbacks in that context. A window that answers removes itself first and calls back afterwards.
 * The price check may open the shop or the limit warning on top of itself, and stays below until
 * the birth is started or it is closed.
 */
#include "contexts/birth.h"
#include "contexts/shop.h"
#include "platform/objects/scenes.h"
#include "platform/text.h"
#include "platform/ui/button.h"
#include "platform/ui/text.h"
#include "services/tutorial_service.h"
#include "services/user_service.h"
#include "stage/view_service.h"
#include "widgets/buttons/wake_later.h"
#include "widgets/figures/lwf_player.h"

namespace Korvath {

namespace {

class GachaCheckDrawView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    context = event.GetContext<GachaCheckDrawViewContext>();
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    startButton->OnPress(this, [this] { OnClickStartButton(); });
    if (context->needMagic > 0) WakeLater(startButton);
    buyButton->OnPress(this, [this] {
      const auto shop = std::make_shared<MagicViewContext>();
      // The player may come back with more magic, so the amounts and the start button are worked
      // out again.
      shop->onCloseEvent.Add(this, [this] { Setup(); });
      ViewService::Instance()->AddModalView(shop);
    });
    // Buying is barred while the tutorial's already() holds.
    buyButton->SetInteractable(!TutorialService::Instance()->already());
    arrowLwf->Load();
    Setup();
    co_return;
  }

 private:
  void Setup() {
    const i64 held = UserService::Instance()->resource->magic, need = context->needMagic;
    // With 500 held and 300 needed, the window shows 500 (-300) and 200, and the start is open.
    // With 200 held the rest would be -100, so that text is hidden, the shortage is shown and the
    // start is barred. At a price of 0 the message takes the place of the whole panel.
    const bool isEnough = need == 0 || held >= need;
    changeMagicPanel->SetActive(need != 0);
    messageText->object.SetActive(need == 0);
    needMagicText->text = std::to_string(need);
    beforeMagicText->text = platform::Format("{0}<color=red>(-{1})</color>", held, need);
    afterMagicText->text = std::to_string(held - need);
    afterMagicText->object.SetActive(isEnough);
    noMagicText->object.SetActive(!isEnough);
    startButton->SetInteractable(isEnough);
  }

  void OnClickStartButton() {
    const Models::UserStatus& user = *UserService::Instance()->status;
    // One below the limit still starts directly; at the limit the second window has to agree
    // first.
    if (user.cardCount < user.maxCardCount) {
      Start();
    } else {
      const auto full = std::make_shared<GachaCardLimitViewContext>();
      // Start runs on this view only if the player agrees there. After a refusal nothing has been
      // changed, and the start button can be pressed again.
      full->clickStart = {this, [this] { Start(); }};
      ViewService::Instance()->AddModalView(full);
    }
    TutorialService::Instance()->OnCheckPoint();
  }

  void Start() {
    // A second press must not start a second birth.
    startButton->SetInteractable(false);
    // The context is held in a local, so that nothing of this view is needed once RemoveSelf has
    // been called.
    const auto opened = context;
    RemoveSelf();
    opened->clickStart();
  }

  Ref<ui::Button> buyButton = scene["buyButton"];
  Ref<ui::Button> closeButton = scene["closeButton"];
  Ref<ui::Button> startButton = scene["startButton"];
  Ref<Object> changeMagicPanel = scene["changeMagicPanel"];
  Ref<ui::Text> beforeMagicText = scene["beforeMagicText"];
  Ref<ui::Text> afterMagicText = scene["afterMagicText"];
  Ref<ui::Text> needMagicText = scene["needMagicText"];
  Ref<ui::Text> messageText = scene["messageText"];  // it costs nothing
  Ref<ui::Text> noMagicText = scene["noMagicText"];
  Ref<UILWFPlayer> arrowLwf = scene["arrowLwf"];
  std::shared_ptr<GachaCheckDrawViewContext> context;
};

// There are as many heroes as the player may have; one more is born all the same.
class GachaCardLimitView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto context = event.GetContext<GachaCardLimitViewContext>();
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    // The handler itself holds the context, as this view has no field for it.
    startButton->OnPress(this, [this, context] {
      RemoveSelf();
      context->clickStart();
    });
    co_return;
  }

 private:
  Ref<ui::Button> startButton = scene["startButton"];
  Ref<ui::Button> closeButton = scene["closeButton"];
};

// Merely tells the old and the new price; closing it calls nothing back.
class GachaChangeNeedMagicView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto context = event.GetContext<GachaChangeNeedMagicViewContext>();
    beforeNumText->text = std::to_string(context->beforeMagicNum);
    afterNumText->text = std::to_string(context->afterMagicNum);
    arrowLwf->Load();
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    co_return;
  }

 private:
  Ref<ui::Text> beforeNumText = scene["beforeNumText"];
  Ref<ui::Text> afterNumText = scene["afterNumText"];
  Ref<UILWFPlayer> arrowLwf = scene["arrowLwf"];
  Ref<ui::Button> closeButton = scene["closeButton"];
};

// The guide asks whether the first hero shall stay.
class GachaTutorialDecideView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto context = event.GetContext<GachaTutorialDecideViewContext>();
    kaakunLwf->Load();
    talkLwf->Load();
    okButton->OnPress(this, [this, context] { Answer(context->onOkEvent); });
    retryButton->OnPress(this, [this, context] { Answer(context->onRertyEvent); });
    co_return;
  }

 private:
  // The callback is taken by value, so this copy outlasts whatever RemoveSelf does to the view and
  // its buttons.
  void Answer(Callback<void()> answer) {
    RemoveSelf();
    answer();
  }

  Ref<ui::Button> okButton = scene["okButton"];
  Ref<ui::Button> retryButton = scene["retryButton"];
  Ref<UILWFPlayer> kaakunLwf = scene["kaakunLwf"];
  Ref<UILWFPlayer> talkLwf = scene["talkLwf"];
};

// The classes above cannot be named outside this unnamed namespace, so the views are made known by
// these names.
const platform::Screen<GachaCheckDrawView> check("GachaCheckDrawView");
const platform::Screen<GachaCardLimitView> limit("GachaCardLimitView");
const platform::Screen<GachaChangeNeedMagicView> change("GachaChangeNeedMagicView");
const platform::Screen<GachaTutorialDecideView> decide("GachaTutorialDecideView");

}  // namespace

}  // namespace Korvath
