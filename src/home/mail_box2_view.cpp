/*
 * Lists presents in two tabs, four to a page, and receives one of them or a whole page. LoadMails
 * sorts the server's answer into unreceived and received, Shown picks the tab by the toggle,
 * MailsInView cuts out its page and SetUpMails draws it. Receiving goes through Start, which runs
 * one step at a time. That step opens the mails, shows the outcome in popups and, when something
 * came, calls Refresh to reload and tell the open screens. The rows hold no link to the lists, so
 * SetUpMails has to follow each change of tab, page or mails.
 */
#include <ranges>

#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "contexts/home.h"
#include "home/mail_words.h"
#include "net/commands/home.h"
#include "platform/objects/scenes.h"
#include "platform/text.h"
#include "records/mail.h"
#include "services/rpc_service.h"
#include "stage/popups.h"
#include "stage/view_service.h"
#include "widgets/buttons/buttons.h"
#include "widgets/items/item_icons.h"
#include "widgets/lists/flick_handler.h"

namespace Korvath {

// Presents: those that wait for the player, and those of the last week.
class MailBox2View : public ViewBase {
 public:
  using Context = MailBox2ViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  static constexpr int ShowCount = 4;
  using Mail = Shared<Models::Mail>;

  struct Mail2 : Component {
    void SetUp(const Mail& mail);
    void ShowIcon(const Models::Mail& mail);

    Ref<ui::Text> subject = scene["subject"];
    Ref<ui::Text> limit = scene["limit"];
    Ref<ItemIconCommon> icon = scene["icon"];
    Ref<ui::Button> receiveButton = scene["receiveButton"];
    Ref<Object> receivedImage = scene["receivedImage"];
    Ref<ui::Image> ground = scene.Neighbour();
    platform::SpritePtr waitingSprite = scene["waitingSprite"];
    platform::SpritePtr receivedSprite = scene["receivedSprite"];
  };

  // The mails of one tab and the page it stands on, counted from 1.
  struct Tab {
    std::vector<Mail> mails;
    int page = 1;
    // Rounds up: 9 mails give (9 + 3) / 4 = 3 pages and 8 give 2. No mails would give 0, which is
    // raised to 1 so that SetUpMails has a valid range to clamp to.
    int MaxPage() const { return std::max(1, (static_cast<int>(mails.size()) + ShowCount - 1) / ShowCount); }
  };

  void Bind();
  Step LoadMails();
  Step Refresh(std::vector<Mail> came);
  // Gives the tab itself, not a copy, so a page set through it lasts. SetUpMails also compares its
  // address to tell the two tabs apart.
  Tab& Shown() { return toggles->Chosen() == 0 ? unreceived : received; }
  std::vector<Mail> MailsInView();
  void SetUpMails();
  void ChangePage(int step);
  void ChangeTab();

  Step OpenMail(Mail mail);
  Step ReceiveAll();
  void Start(Step step);

  Ref<FlickHandler> flickHandler = scene["flickHandler"];
  std::array<Ref<Mail2>, ShowCount> mails = scene["mails"];
  Ref<TabRow> toggles = scene["toggles"];
  Ref<ui::Text> notice = scene["notice"];
  Ref<ui::Text> noMailText = scene["noMailText"];
  Ref<ui::Button> pagerLeft = scene["pagerLeft"];
  Ref<ui::Text> pageFraction = scene["pageFraction"];
  Ref<ui::Button> pagerRight = scene["pagerRight"];
  Ref<ui::Button> receiveAllButton = scene["receiveAllButton"];
  Ref<ui::Button> closeButton = scene["closeButton"];

  std::shared_ptr<Context> context;
  Tab unreceived, received;
  StepHandle receiving;
};

// --- A present.

namespace {

// As much as a row holds; the letter has all of it.
std::string Shortened(const std::string& subject) {
  // Characters count here, not bytes. A subject of 38 stays whole, and one of 39 is cut to 37 and
  // an ellipsis, which makes 38 again.
  constexpr std::size_t kMost = 38;
  if (platform::CountCharacters(subject) <= kMost) return subject;
  std::string words;
  for (const std::string_view character : platform::SplitCharacters(subject) | std::views::take(kMost - 1))
    words += character;
  return words + "…";
}

}  // namespace

void MailBox2View::Mail2::SetUp(const Mail& mail) {
  // A null mail stands for a row with nothing in it: SetUpMails passes one for each row past the
  // end of the page.
  object.SetActive(static_cast<bool>(mail));
  if (!mail) return;
  subject->text = Shortened(mail->subject);
  // A received present shows when it was last updated, a waiting one when it expires.
  limit->text = mail->opened ? "受け取り済み：" + ShortDate(mail->updateAt, true)
                             : "受け取り期限：" + ShortDate(mail->expireDate, true);
  ground->sprite = mail->opened ? receivedSprite : waitingSprite;
  receiveButton->object.SetActive(!mail->opened);
  receivedImage->SetActive(mail->opened);
  ShowIcon(*mail);
}

void MailBox2View::Mail2::ShowIcon(const Models::Mail& mail) {
  const auto load = [](const std::string& path) {
    return AssetBundleService::LoadAsset<platform::Sprite>(path);
  };
  // 999 is shown as it is, and from 1000 on the text is "999+". Only items and cards get a picture
  // below; the other types are given a texture after Setup.
  ItemIconCommon::ItemIconCommonData data{
      .quantity = mail.obtainCount < 1000 ? platform::ToText(mail.obtainCount) : "999+"};
  if (mail.obtainType == "item") data.iconImage = load(ImageHelper::GetItemIconPath(mail.iconId));
  if (mail.obtainType == "card")
    data.iconImage = load(ImageHelper::GetCardIconSPath(mail.iconId, mail.rarity, mail.colorType));
  icon->Setup(data);
  if (mail.obtainType == "card") {
    const std::string id = platform::ToText(mail.iconId);
    // Joins "1" with the second and third digits of the id, so 2345 gives "134". An id of fewer
    // than three digits has no such digits and gives an empty key, and the size check also keeps
    // substr within the string.
    icon->ChangeJobIconTexture(id.size() < 3 ? "" : "1" + id.substr(1, 2));
  } else if (mail.obtainType != "item") {
    // For the remaining types the type string itself names the texture.
    icon->ChangeTexture(mail.obtainType);
  }
}

// --- The box.

Step MailBox2View::OnViewDidLoad(ViewLoadEvent event) {
  context = event.GetContext<Context>();
  // The handlers are bound only after the first load, so no press can meet lists that are still
  // being filled for the first time.
  co_await LoadMails();
  Bind();
}

void MailBox2View::Bind() {
  closeButton->OnPress(this, [this] {
    RemoveSelf();
    context->onCloseEvent();
  });
  toggles->onChange.Add(this, [this](int) { ChangeTab(); });
  pagerLeft->OnPress(this, [this] { ChangePage(-1); });
  pagerRight->OnPress(this, [this] { ChangePage(1); });
  flickHandler->SetTurn({this, [this](int pages) { ChangePage(pages); }});
  receiveAllButton->OnPress(this, [this] { Start(ReceiveAll()); });
  for (int row = 0; row < ShowCount; ++row) {
    // The row is captured, not the mail, because the same four buttons serve each page. The mail
    // is looked up at the press, and a row without one does nothing.
    mails[row]->receiveButton->OnPress(this, [this, row] {
      if (const std::vector<Mail> inView = MailsInView(); row < std::ssize(inView))
        Start(OpenMail(inView[row]));
    });
  }
}

Step MailBox2View::LoadMails() {
  co_await RpcService::Instance()->CallWait(Commands::MailBox::Update());
  const JsonCollection answer =
      co_await AskList(Commands::MailBox::GetSubjects(), "配布物一覧の取得に失敗しました。");
  // Cleared only once the answer is here, so the rows on screen still match the lists during the
  // wait. The page number is kept and corrected by SetUpMails.
  unreceived.mails.clear();
  received.mails.clear();
  for (const JsonObject& record : answer) {
    const auto mail = New<Models::Mail>(record.Dictionary());
    (mail->opened ? received : unreceived).mails.push_back(mail);
  }
  SetUpMails();
}

std::vector<MailBox2View::Mail> MailBox2View::MailsInView() {
  const Tab& tab = Shown();
  // With 9 mails, page 3 begins at 8 and ends at min(12, 9) = 9, which leaves one mail. Both ends
  // are capped by the size, so a page past the end gives an empty list instead of an iterator out
  // of range.
  const auto begin = std::min<std::size_t>((tab.page - 1) * ShowCount, tab.mails.size());
  const auto end = std::min(begin + ShowCount, tab.mails.size());
  return {tab.mails.begin() + begin, tab.mails.begin() + end};
}

void MailBox2View::SetUpMails() {
  Tab& tab = Shown();
  // A reload can shorten the list: on page 3 of 9 mails, receiving one leaves 8 mails and 2 pages,
  // and page 3 becomes 2.
  tab.page = std::clamp(tab.page, 1, tab.MaxPage());
  const std::vector<Mail> inView = MailsInView();
  for (int row = 0; row < ShowCount; ++row)
    mails[row]->SetUp(row < std::ssize(inView) ? inView[row] : nullptr);
  pagerLeft->object.SetActive(tab.MaxPage() > 1);
  pagerRight->object.SetActive(tab.MaxPage() > 1);
  pageFraction->text = platform::Format("{0}/{1} 頁", tab.page, tab.MaxPage());
  // Pressing this on the received tab would ask for presents that have already come, so it works
  // only for waiting ones, and only if the page has some.
  receiveAllButton->SetInteractable(&tab == &unreceived && !inView.empty());
  noMailText->object.SetActive(inView.empty());
  noMailText->text = &tab == &unreceived ? "受け取っていない配布物はありません。"
                                         : "この一週間に受け取った配布物はありません。";
}

void MailBox2View::ChangePage(int step) {
  Tab& tab = Shown();
  tab.page += step;
  // Wraps around: one step back from page 1 gives 0 and so the last page, one step on from the
  // last gives page 1. A longer flick past an end also stops at the opposite end and does not
  // count on from there.
  if (tab.page < 1) tab.page = tab.MaxPage();
  if (tab.page > tab.MaxPage()) tab.page = 1;
  SetUpMails();
}

void MailBox2View::ChangeTab() {
  // The tab now shown starts at its first page, whatever page it was left on.
  Shown().page = 1;
  notice->text = toggles->Chosen() == 0 ? "受け取り期限が切れた配布物は自動的に削除されます。"
                                        : "受け取り済みの配布物は受け取ってから１週間まで確認できます。";
  SetUpMails();
}

// --- Receiving.

void MailBox2View::Start(Step step) {
  // While one receiving step runs, another is not started, so a second press does not ask for the
  // same presents again. OpenMail and ReceiveAll share this one handle and shut each other out.
  if (!receiving.IsRunning()) receiving = StartStep(std::move(step));
}

// Every open screen hears what has come, so that it shows it.
Step MailBox2View::Refresh(std::vector<Mail> came) {
  // The reload comes first, so this box is up to date when the other screens are told. came is
  // taken by value because it is read after this wait.
  co_await LoadMails();
  std::vector<std::string> obtainTypes;
  for (const Mail& mail : came) obtainTypes.push_back(mail->obtainType);
  for (const Ref<ViewBase>& view : ViewService::GetViews<ViewBase>()) view->OnUpdateByMailBox(obtainTypes);
}

Step MailBox2View::OpenMail(Mail mail) {
  const Models::ResultsOfOpening result(
      co_await Ask(Commands::MailBox::Open({mail->mailId}), "配布物の受け取りに失敗しました。"));
  // Where the counts differ, the present was opened but not received. The refusal is shown and the
  // step ends without Refresh, so the mail stays among the unreceived.
  if (result.openedCount != result.receivedCount) {
    const auto kept = std::make_shared<MailUnreceiving2ViewContext>();
    kept->mail = mail;
    co_await ShowUntilClosed(kept);
    co_return;
  }
  const auto shown = std::make_shared<MailReceiving2ViewContext>();
  shown->mail = mail;
  co_await ShowUntilClosed(shown);
  co_await Refresh({mail});
}

Step MailBox2View::ReceiveAll() {
  const auto question = std::make_shared<QuestionViewContext>("この頁の配布物を\nまとめて受け取りますか？",
                                                              "受け取る", "やめる");
  co_await ShowUntilClosed(question);
  // Taken after the question is closed and kept as a copy, so the ids sent and the mails in the
  // popups are the same, at most four. The pointers keep these mails alive when Refresh clears the
  // lists.
  const std::vector<Mail> wanted = MailsInView();
  if (!question->isYes || wanted.empty()) co_return;
  std::vector<i64> ids;
  for (const Mail& mail : wanted) ids.push_back(mail->mailId);
  const Models::ResultsOfOpening result(
      co_await Ask(Commands::MailBox::Open(ids), "配布物の受け取りに失敗しました。"));

  const auto came = std::make_shared<MailReceivingAll2ViewContext>();
  const auto kept = std::make_shared<MailUnreceivingAll2ViewContext>();
  for (const Shared<Models::ResultOfOpening>& status : result.statusList) {
    // Answers are matched by mailId and not by position, and an id that was not on the page is
    // passed over. Of four presents with one refused, three go to came and one to kept.
    const auto mail = std::ranges::find(wanted, status->mailId, [](const Mail& it) { return it->mailId; });
    if (mail != wanted.end()) (status->received ? came->mails : kept->mails).push_back(*mail);
  }
  // A page can have both outcomes. The refusals are shown first, and the second popup waits until
  // the first is closed.
  if (!kept->mails.empty()) co_await ShowUntilClosed(kept);
  if (!came->mails.empty()) co_await ShowUntilClosed(came);
  // What has come must not be asked for again, even where the answer does not name it.
  if (!came->mails.empty() || result.receivedCount > 0) co_await Refresh(came->mails);
}

namespace {

const platform::Screen<MailBox2View> screen("MailBox2View");

}  // namespace

}  // namespace Korvath
