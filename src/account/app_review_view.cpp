/*
 * Fills in a thank-you message chosen by the occasion, and lets each button start a step that
 * saves and then closes. Review and Cancel share the SpAppReview key: it becomes 1 when the player
 * goes to the store, or declines with the toggle on. Both wait for the save before Close tells the
 * caller and removes the view.
 */
#include "contexts/account.h"
#include "core/config_service.h"
#include "platform/objects/scenes.h"
#include "platform/system/device.h"
#include "platform/text.h"
#include "platform/ui/button.h"
#include "platform/ui/text.h"
#include "platform/ui/toggle.h"
#include "services/app_review_service.h"
#include "services/save_data_service.h"
#include "stage/modal_service.h"
#include "stage/view_base.h"

namespace Korvath {

// Thanks the player and asks for a review in the store.
class AppReviewView : public ViewBase {
 public:
  using Context = AppReviewViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  Step Review();
  Step Cancel();
  void Close();

  Ref<ui::Text> mainText = scene["mainText"];
  Ref<ui::Text> subText = scene["subText"];
  Ref<ui::Button> reviewButton = scene["reviewButton"];
  Ref<ui::Button> noReviewButton = scene["noReviewButton"];
  Ref<ui::Button> closeButton = scene["closeButton"];
  Ref<ui::Toggle> displayAgainToggle = scene["displayAgainToggle"];  // on: never again

  // Set in OnViewDidLoad and kept, because Close still needs OnClose long after the load event is
  // gone.
  std::shared_ptr<Context> context;
};

namespace {

const platform::Screen<AppReviewView> screen("AppReviewView");

struct Message {
  // The defaults keep both pointers non-null, so Format gets a real string even for a type without
  // a message.
  const char* main = "";
  const char* sub = "";
};

// {0} is filled with the context's Value: for CardLove and the name ネコマタ, the first line becomes
// ネコマタの親愛度５０達成ありがとうございます！ The texts for GetCard and QuestClear have no {0}, so Value does not show
// in them.
Message MessageFor(AppReviewType type) {
  switch (type) {
    case AppReviewType::GetCard:
      return {"転生した神代八傑の加入おめでとうございます！",
              "転生した神代八傑はとても強力な英傑です。\n物語にも大きく関わりますので是非育ててみて下さい！"};
    case AppReviewType::QuestClear:
      return {"本編討伐２章完了ありがとうございます！",
              "まだまだdedevoの物語は続きますのでお楽しみに！\n"
              "２章の最後で仲間になったネコマタもよろしくお願いいたしますね"};
    case AppReviewType::CardQuestClear:
      return {"{0}の英傑伝承２話完了ありがとうございます！",
              "{0}とさらに仲を深めるなど、\n今後も楽しんでいただければ幸いです！"};
    case AppReviewType::CardLove:
      return {"{0}の親愛度５０達成ありがとうございます！",
              "開放されたボイスなどがございますので、今後も楽しんでいただければ幸いです！"};
    default:
      return {};
  }
}

}  // namespace

Step AppReviewView::OnViewDidLoad(ViewLoadEvent event) {
  context = event.GetContext<Context>();
  const Message message = MessageFor(context->ReviewType);
  mainText->text = platform::Format(message.main, context->Value);
  subText->text = platform::Format(message.sub, context->Value);
  reviewButton->OnPress(this, [this] { StartStep(Review()); });
  noReviewButton->OnPress(this, [this] { StartStep(Cancel()); });
  // Closing counts as declining, so the toggle is obeyed here too.
  closeButton->OnPress(this, [this] { StartStep(Cancel()); });
  return {};
}

Step AppReviewView::Review() {
  {
    const LoadingCover cover;
    // Stored before the store opens, since the player leaves this screen for it.
    SaveDataService::Instance()->SetValue(SaveDataKeys::SpAppReview, 1);
    co_await SaveDataService::Instance()->Save();
    const std::string address = ConfigService::Instance().General.AppReviewUrl();
    // The second argument is the scheme, the part before the first colon, such as https. Without a
    // colon, find returns npos and substr gives the whole address.
    platform::device::OpenAddress(address, address.substr(0, address.find(':')));
  }
  Close();
}

Step AppReviewView::Cancel() {
  {
    const LoadingCover cover;
    // With the toggle off the key keeps its value; the save runs either way.
    if (displayAgainToggle->IsOn()) SaveDataService::Instance()->SetValue(SaveDataKeys::SpAppReview, 1);
    co_await SaveDataService::Instance()->Save();
  }
  Close();
}

void AppReviewView::Close() {
  context->OnClose();
  RemoveSelf();
}

}  // namespace Korvath
