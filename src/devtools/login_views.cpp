#include "contexts/devtools.h"
#include "devtools/development_service.h"
#include "devtools/tool_screen.h"
#include "platform/text.h"
#include "platform/ui/button.h"
#include "platform/ui/text.h"
#include "platform/ui/text_input.h"
#include "services/guest_service.h"
#include "services/user_service.h"
#include "stage/popups.h"
#include "stage/view_service.h"
#include "start/engine.h"

// Sessions without the way through the title.
namespace Korvath::Development {

namespace {

class DebugLoginView : public ViewBase {
 public:
  using Context = DebugLoginViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override {
    const Configs::General& general = ConfigService::Instance().General;
    nextView = event.GetContext<Context>()->NextView;
    loginButton->OnPress(this, [this] { OnClickLoginButton(); });
    guestLoginButton->OnPress(this, [this] { StartStep(GuestLogin()); });
    guestLoginButton->SetInteractable(general.GuestEnable);
    guestIdField->SetText(GuestService::Instance()->GuestId());
    version->text = platform::Format("Version : {0}", general.Version());
    co_return;
  }

 private:
  void OnClickLoginButton() {
    if (!platformIdField->Text().empty()) StartStep(Login(platformIdField->Text()));
  }

  Step Login(std::string id) {
    const StepHandle login = UserService::Instance()->DebugLogin(std::move(id));
    co_await Until([&] { return !login.IsRunning(); });  // a refusal stops it
    co_await GoOn(UserService::Instance()->isLoggedin());
  }

  Step GuestLogin() {
    const auto login = co_await GuestService::Instance()->Login();
    if (login) UserService::Instance()->Login(login->UserId, login->SessionId);
    co_await GoOn(login.has_value());
  }

  Step GoOn(bool isLoggedIn) {
    if (!isLoggedIn) {
      const auto notice = std::make_shared<MessageBoxViewContext>();
      notice->message = "ログインできませんでした。";
      ViewService::Instance()->AddModalView(notice);
      co_return;
    }
    co_await Engine::AppInit();
    ViewService::Instance()->ChangeView(nextView);
  }

  Ref<ui::Button> loginButton = scene["loginButton"];
  Ref<ui::TextInput> platformIdField = scene["platformIdField"];
  Ref<ui::Button> guestLoginButton = scene["guestLoginButton"];
  Ref<ui::TextInput> guestIdField = scene["guestIdField"];
  Ref<ui::Text> version = scene["version"];
  std::string nextView;
};

// The guest account of this device. Whoever holds its secrets is the player, so only their length is shown.
class DebugGuestView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    createButton->OnPress(this, [this] { StartStep(Create()); });
    loginButton->OnPress(this, [this] { StartStep(Login()); });
    co_await Until([] { return GuestService::Valid(); });
    Refresh();
  }

 private:
  Step Create() {
    co_await ReplaceGuest();
    Refresh();
  }
  Step Login() {
    co_await GuestService::Instance()->Login();
    Refresh();
  }
  void Refresh() {
    const auto masked = [](const std::string& secret) { return std::string(secret.size(), '*'); };
    const GuestService& guest = *GuestService::Instance();
    existsText->text = guestIdText->text = guest.GuestId();
    loginTokenText->text = masked(guest.LoginToken());
    restoreCodeText->text = masked(guest.RestoreCode());
    userIdText->text = guest.UserId();
    sessionIdText->text = masked(guest.SessionId());
  }

  Ref<ui::Text> existsText = scene["existsText"];
  Ref<ui::Text> guestIdText = scene["guestIdText"];
  Ref<ui::Text> loginTokenText = scene["loginTokenText"];
  Ref<ui::Text> restoreCodeText = scene["restoreCodeText"];
  Ref<ui::Text> userIdText = scene["userIdText"];
  Ref<ui::Text> sessionIdText = scene["sessionIdText"];
  Ref<ui::Button> createButton = scene["createButton"];
  Ref<ui::Button> loginButton = scene["loginButton"];
};

const ToolScreen<DebugLoginView> loginView("DebugLoginView");
const ToolScreen<DebugGuestView> guestView("DebugGuestView");

}  // namespace

}  // namespace Korvath::Development
