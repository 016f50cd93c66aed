/*
 * Small dialogs of the palace screens, built on one notice that stores its context, wires its
 * close button and then runs the dialog's own Setup. Results go back through the context, which is
 * shared with whoever opened the dialog: the dialog writes its answer there and then removes
 * itself, so one closed before any answer leaves the context untouched. Dialogs that ask the
 * server keep the handle of the running step, and a second press during the request does nothing.
 */
#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "contexts/shop.h"
#include "contexts/worship.h"
#include "net/commands/facilities.h"
#include "platform/objects/scenes.h"
#include "platform/text.h"
#include "platform/ui/button.h"
#include "platform/ui/text.h"
#include "records/worship.h"
#include "services/rpc_service.h"
#include "services/user_service.h"
#include "stage/view_service.h"
#include "widgets/buttons/wake_later.h"

namespace Korvath {

namespace {

using platform::Format;

// A notice that only closes.
template <class ContextType>
class Notice : public ViewBase {
 public:
  using Context = ContextType;
  // The context has to be stored before Setup runs, since the overrides read it. Setup is not
  // awaited, so an override that must wait for the server starts a step of its own.
  Step OnViewDidLoad(ViewLoadEvent event) override {
    context = event.GetContext<Context>();
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    Setup();
    co_return;
  }

 protected:
  // Empty by default, so that a notice with nothing to fill in needs only a context type.
  virtual void Setup() {}
  std::shared_ptr<Context> context;
  Ref<ui::Button> closeButton = scene["closeButton"];
};

class WorshipConfirmationPopUp : public Notice<WorshipConfirmationPopUpContext> {};
class WorshipTutorialView : public Notice<WorshipTutorialViewContext> {};

// One piece and its description.
template <class ContextType>
class PieceNotice : public Notice<ContextType> {
 protected:
  void Setup() override {
    // The base class depends on ContextType, so plain name lookup does not find its members; hence
    // this-> here and below. The figurine is dereferenced unchecked, so the opener has to set it.
    const Models::Figurine& piece = *this->context->figurine;
    itemNameText->text = piece.figurineName;
    itemDetailText->text = piece.description;
    itemImage->sprite = AssetBundleService::LoadAsset<Sprite>(
        ImageHelper::GetItemIconPath(JsonObject(piece.iconId).As<i64>()));
  }

 private:
  Ref<ui::Image> itemImage = this->scene["itemImage"];
  Ref<ui::Text> itemNameText = this->scene["itemNameText"];
  Ref<ui::Text> itemDetailText = this->scene["itemDetailText"];
};

class WorshipDetailPopUp : public PieceNotice<WorshipDetailPopUpContext> {};

class WorshipReceiptView : public PieceNotice<WorshipReceiptViewContext> {
 protected:
  void Setup() override {
    // The base fills in the picture and the texts. This override hides it, so without the call the
    // view would stay blank.
    PieceNotice::Setup();
    okButton->OnPress(this, [this] {
      // Written before the view goes, so that whoever waits for the closing finds it set. The
      // close button leaves the flag alone, and that is how the two ways out differ.
      context->isConfirmed = true;
      RemoveSelf();
    });
  }

 private:
  Ref<ui::Button> okButton = scene["okButton"];
};

// Gives its answer like the single receipt, but shows no piece and so skips PieceNotice.
class WorshipReceiptAllView : public Notice<WorshipReceiptAllViewContext> {
 protected:
  void Setup() override {
    okButton->OnPress(this, [this] {
      context->isConfirmed = true;
      RemoveSelf();
    });
  }

 private:
  Ref<ui::Button> okButton = scene["okButton"];
};

// A like has been sent.
class WorshipGetItemPopUp : public Notice<WorshipGetItemPopUpContext> {
 protected:
  void Setup() override {
    constexpr float kPositionNotItem = -27, kPositionGetItem = -121;
    // Without coins the heart replaces the coin icon, the item text is blank and the information
    // block sits at y -27. With battleCoin at 5 the text reads 戦貨 × 5 and the block sits at -121.
    const bool hasReward = context->battleCoin > 0;
    resourceIconObject->SetActive(hasReward);
    heartObject->SetActive(!hasReward);
    itemNameText->text = hasReward ? Format("戦貨 × {0}", context->battleCoin) : "";
    // Only the height changes; x stays as the scene has it.
    informationRect->SetPosition(
        {informationRect->Position().x, hasReward ? kPositionGetItem : kPositionNotItem});
  }

 private:
  Ref<Object> resourceIconObject = scene["resourceIconObject"];
  Ref<Object> heartObject = scene["heartObject"];
  Ref<ui::Text> itemNameText = scene["itemNameText"];
  Ref<Object> informationRect = scene["informationRect"];
};

// One dialog for two questions and two plain notices; windowType picks the texts, the buttons and
// the request.
class WorshipCheckPopUp : public Notice<WorshipCheckPopUpContext> {
 protected:
  void Setup() override {
    // This table and kTitles are indexed by windowType, so their order must follow the Context's
    // constants. A type outside 0 to 3 would read past the end.
    constexpr std::string_view kMessages[] = {
        "<size=20>八尋殿を「非公開」にしますか？</"
        "size>\n\n\n<size=16>「非公開」に設定すると他の独神から訪問される事が"
        "なくなります。\nまた、訪問機能を利用できなくなります。</size>",
        "お気に入り登録を解除しますか？", "訪問先が非公開設定になっています",
        "お気に入り登録をしている独神数が\n上限に達しているためお気に入り登録ができません。\n記録帳でご確認く"
        "ださい。"};
    constexpr std::string_view kTitles[] = {"公開設定", "お気に入り", "訪問", "お気に入り"};
    // Relies on both questions being numbered below TypeWindowVisit and both notices from it
    // upwards. A notice has nothing to confirm, so its one remaining button moves to x 0.
    const bool isNotice = context->windowType >= Context::TypeWindowVisit;
    titleText->text = kTitles[context->windowType];
    confirmText->text = kMessages[context->windowType];
    confirmButton->object.SetActive(!isNotice);
    if (isNotice) closeButton->object.SetPosition({0, closeButton->object.Position().y});
    confirmButton->OnPress(this, [this] {
      if (!asking.IsRunning()) asking = StartStep(Confirm());
    });
  }

 private:
  Step Confirm() {
    // Every type but TypeWindowPrivate is sent as the removal of a favourite, which holds because
    // the notices hide the confirm button. The reply is stored as it came, so the opener has to
    // judge whether it means success.
    context->answer = co_await RpcService::Instance()->CallWait(
        context->windowType == Context::TypeWindowPrivate
            ? Commands::Palace::SetPublishingStatus(0)
            : Commands::Palace::DeleteFavoriteUser(context->targetUserId));
    RemoveSelf();
  }

  Ref<ui::Text> titleText = scene["titleText"];
  Ref<ui::Text> confirmText = scene["confirmText"];
  Ref<ui::Button> confirmButton = scene["confirmButton"];
  StepHandle asking;
};

class WorshipRandomVisitPopUp : public Notice<WorshipRandomVisitPopUpContext> {
 protected:
  void Setup() override {
    confirmButton->OnPress(this, [this] {
      if (!asking.IsRunning()) asking = StartStep(Go());
    });
  }

 private:
  Step Go() {
    const JsonDictionary answer = co_await Ask(Commands::Palace::GetRandomInfo());
    // The visit is built from the whole answer, not from "result" alone. When result is false the
    // dialog still closes and visit stays as it was, which tells the opener that there is nowhere
    // to go.
    if (answer.GetObject("result").As<bool>()) context->visit = New<Models::FreindData>(answer);
    RemoveSelf();
  }

  Ref<ui::Button> confirmButton = scene["confirmButton"];
  StepHandle asking;
};

// --- One more room.

class WorshipExtensionPopUp : public Notice<WorshipExtensionPopUpContext> {
 protected:
  void Setup() override {
    WakeLater(decisionButton);
    decisionButton->OnPress(this, [this] {
      if (!asking.IsRunning()) asking = StartStep(Open());
    });
    // ShowPrice reads the held amount afresh, so running it again as the callback can also unlock
    // the decision button.
    buyButton->OnPress(this, [this] { BuyMagic(this, [this] { ShowPrice(); }); });
    ShowPrice();
  }

 private:
  void ShowPrice() {
    // With 50 held and 30 needed the texts read 50(-30) and 20. With 20 held the second one turns
    // into the red shortage message and the decision button is locked. Holding exactly the price
    // is enough and leaves 0.
    const i32 held = UserService::Instance()->resource->magic, need = context->data->needMagic;
    const bool isEnough = held >= need;
    needMagicText->text = std::to_string(need);
    beforeHaveMagicText->text = Format("{0}(<color=red>-{1}</color>)", held, need);
    afterHaveMagicText->text = isEnough ? std::to_string(held - need) : "不足しています";
    afterHaveMagicText->color = isEnough ? platform::Color{1, 0.92f, 0.016f, 1} : platform::Color{1, 0, 0, 1};
    decisionButton->SetInteractable(isEnough);
  }

  Step Open() {
    // The request carries the number of the room to open: with 3 rooms open it asks for room 4.
    const JsonDictionary answer =
        co_await Ask(Commands::Palace::OpenRoom(context->data->openedRoomCount + 1));
    // The old data is needed for the request above and is replaced only now. The completion notice
    // below gets the new data, as it counts back from the number after the opening.
    context->data = New<Models::OpenNeedData>(answer.GetObject("open_need_data").Dictionary());
    context->room = New<Models::Room>(answer.GetObject("open_room_data").Dictionary());
    const auto completion = std::make_shared<WorshipExpandCompletionPopUpContext>();
    completion->info = context->data;
    // This dialog stays until the completion notice is closed, so its opener goes on only after
    // both are gone.
    co_await ShowUntilClosed(completion);
    RemoveSelf();
  }

  Ref<ui::Text> needMagicText = scene["needMagicText"];
  Ref<ui::Text> beforeHaveMagicText = scene["beforeHaveMagicText"];
  Ref<ui::Text> afterHaveMagicText = scene["afterHaveMagicText"];
  Ref<ui::Button> decisionButton = scene["decisionButton"];
  Ref<ui::Button> buyButton = scene["buyButton"];
  StepHandle asking;
};

class WorshipExpandCompletionPopUp : public Notice<WorshipExpandCompletionPopUpContext> {
 protected:
  void Setup() override {
    // Taken as the count after the opening: with 4 the texts show 3 rooms before and 4(+1) after.
    const i32 opened = context->info->openedRoomCount;
    beforeBedCountText->text = Format("部屋数  {0}", opened - 1);
    afterBedCountText->text = Format("{0}(<color=#7354D2FF>+{1}</color>)", opened, "1");
  }

 private:
  Ref<ui::Text> beforeBedCountText = scene["beforeBedCountText"];
  Ref<ui::Text> afterBedCountText = scene["afterBedCountText"];
};

const platform::Screen<WorshipConfirmationPopUp> confirmation("WorshipConfirmationPopUp");
const platform::Screen<WorshipTutorialView> tutorial("WorshipTutorialView");
const platform::Screen<WorshipDetailPopUp> detail("WorshipDetailPopUp");
const platform::Screen<WorshipReceiptView> receipt("WorshipReceiptView");
const platform::Screen<WorshipReceiptAllView> receiptAll("WorshipReceiptAllView");
const platform::Screen<WorshipGetItemPopUp> getItem("WorshipGetItemPopUp");
const platform::Screen<WorshipCheckPopUp> check("WorshipCheckPopUp");
const platform::Screen<WorshipRandomVisitPopUp> randomVisit("WorshipRandomVisitPopUp");
const platform::Screen<WorshipExtensionPopUp> extension("WorshipExtensionPopUp");
const platform::Screen<WorshipExpandCompletionPopUp> expandCompletion("WorshipExpandCompletionPopUp");

}  // namespace

}  // namespace Korvath
