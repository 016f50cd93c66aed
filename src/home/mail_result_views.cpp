/*
 * Shows the outcome of receiving presents: one screen for a single mail and one for a page of
 * them, each with a variant for presents that were not received. The variants derive from the
 * plain views and reuse their loading code. Texts are copied from the context while loading, and
 * the one button only removes the view, which lets the present box go on.
 */
#include "contexts/home.h"
#include "home/mail_words.h"
#include "platform/objects/scenes.h"
#include "platform/text.h"
#include "platform/ui/button.h"
#include "platform/ui/text.h"
#include "records/mail.h"
#include "services/user_service.h"

namespace Korvath {

std::string ShortDate(std::string date, bool withTime) {
  // Slashes come first, so a short string gets them too. "YYYY-MM-DD hh:mm:ss" becomes "YY/MM/DD
  // hh:mm" with the time, 14 characters from the third on, and "YY/MM/DD" without it. Anything
  // under ten characters is not cut.
  std::ranges::replace(date, '-', '/');
  return date.size() < 10 ? date : date.substr(2, withTime ? 14 : 8);
}

std::string RoomWords() {
  // Counts are read at the moment of the call, and status has to be set by then, as it is read
  // without a check.
  const Models::UserStatus& own = *UserService::Instance()->status;
  return platform::Format("品 {0}/{1}種\n英傑 {2}/{3}人\n同じ品には上限があります。\n使うと、受け取れます。",
                          own.itemCount, own.maxItemCount, own.cardCount, own.maxCardCount);
}

// One present and its letter.
class MailReceiving2View : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    // The context has to hold a mail. MailUnreceiving2View runs this code as well, so its context
    // must be readable as a MailReceiving2ViewContext.
    const Models::Mail& mail = *event.GetContext<MailReceiving2ViewContext>()->mail;
    subject->text = mail.subject;
    obtainment->text = mail.obtainName + " " + mail.obtainNum;
    body->text = mail.mailText;
    limit->text = "受け取り期限：" + ShortDate(mail.expireDate, false) + "まで";
    completeButton->OnPress(this, [this] { RemoveSelf(); });
    co_return;
  }

 private:
  Ref<ui::Text> subject = scene["subject"];
  Ref<ui::Text> obtainment = scene["obtainment"];
  Ref<ui::Text> body = scene["body"];
  Ref<ui::Text> limit = scene["limit"];
  Ref<ui::Button> completeButton = scene["completeButton"];
};

// One that found no room.
class MailUnreceiving2View : public MailReceiving2View {};

// The presents of a page.
class MailReceivingAll2View : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    completeButton->OnPress(this, [this] { RemoveSelf(); });
    for (const Shared<Models::Mail>& mail : event.GetContext<MailReceivingAll2ViewContext>()->mails) {
      const Ref<MailResult2> row = resultPrefab.Create(resultContainer);
      row->obtainment->text = mail->obtainName + "  " + mail->obtainNum;
      // Keeps the full length of the date, unlike ShortDate, and changes only the dashes.
      std::string limit = mail->expireDate;
      std::ranges::replace(limit, '-', '/');
      row->limit->text = "受け取り期限：" + limit;
    }
    co_return;
  }

 private:
  struct MailResult2 : Component {
    Ref<ui::Text> obtainment = scene["obtainment"];
    Ref<ui::Text> limit = scene["limit"];
  };

  Ref<Object> resultContainer = scene["resultContainer"];
  Template<MailResult2> resultPrefab = scene["resultPrefab"];
  Ref<ui::Button> completeButton = scene["completeButton"];
};

class MailUnreceivingAll2View : public MailReceivingAll2View {
 public:
  // Not a coroutine itself: it sets the reason and hands the Step of the base class to the caller.
  // The base fills the rows, so the context must be readable as a MailReceivingAll2ViewContext.
  Step OnViewDidLoad(ViewLoadEvent event) override {
    reasonText->text = RoomWords();
    return MailReceivingAll2View::OnViewDidLoad(event);
  }

 private:
  Ref<ui::Text> reasonText = scene["reasonText"];
};

namespace {

// Each variant has an entry and a name of its own, even MailUnreceiving2View, which adds no code.
const platform::Screen<MailReceiving2View> one("MailReceiving2View");
const platform::Screen<MailUnreceiving2View> oneKept("MailUnreceiving2View");
const platform::Screen<MailReceivingAll2View> all("MailReceivingAll2View");
const platform::Screen<MailUnreceivingAll2View> allKept("MailUnreceivingAll2View");

}  // namespace

}  // namespace Korvath
