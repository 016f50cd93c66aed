#include "widgets/web_view_window.h"

#include <gmock/gmock.h>

#include "core/config_service.h"
#include "net/http_requester.h"
#include "platform/log.h"
#include "platform/outside/host_page.h"
#include "platform/system/device.h"
#include "platform/ui/pointer.h"
#include "services/user_service.h"
#include "support/client.h"

namespace Korvath {
namespace {

using testing::ElementsAre;
using News = WebViewWindow::News;
using Category = News::Category;

// A screen with a help page.
class Help : public ViewBase {
 public:
  Template<WebViewWindow> window = scene["window"];
};

class WebViewWindowTest : public Client {
 protected:
  WebViewWindowTest() {
    StandIn<Help>("HelpView");
    LogIn();
    Client::Open("HelpView");
  }
  ~WebViewWindowTest() override { platform::WebViews::UseUsual(); }

  Ref<WebViewWindow> OpenPage(const std::string& url) {
    const Ref<WebViewWindow> window = ViewService::GetView<Help>()->window.Create();
    window->OnCloseAction = {&owner, [this] { ++closed; }};
    window->SetupWebView(url);
    return window;
  }
  bool IsCovered() const {
    const Ref<Object> hit = ui::Pointer::ObjectAt({100, 100});
    return hit && hit->name == "loadingPrefab";
  }

  platform::WebViewsStandIn& views = platform::WebViews::Use<platform::WebViewsStandIn>();
  platform::Living owner;
  int closed = 0;
};

TEST_F(WebViewWindowTest, CoversTheScreenUntilItsPageIsThereAndClosesOnItsWord) {
  const LoadingCover other;  // of a server call under way
  const Ref<WebViewWindow> window = OpenPage("http://sandbox/android/guide");
  EXPECT_TRUE(IsCovered());
  NextFrame();
  EXPECT_THAT(views.calls, ElementsAre(testing::StartsWith("Make(Mozilla/5.0 (iPhone;"),
                                       "Load(http://sandbox/android/guide)", "SetMargins(0, 0, 0, 0)",
                                       "SetVisible(true)"));
  views.Say("hello");
  Wait(1);
  EXPECT_TRUE(window);
  views.Say("#");
  window->RequestCloseWebView();
  window->RequestCloseWebView();
  Wait(1);
  EXPECT_FALSE(window);
  EXPECT_EQ(closed, 1);
  EXPECT_TRUE(IsCovered()) << "the other cover is not the window's to take away";
}

TEST_F(WebViewWindowTest, CanBeLeftBeforeItsPageComes) {
  views.error = "NSURLErrorDomain Code=-999";
  const Ref<WebViewWindow> window = OpenPage("http://sandbox/android/guide?user_id=1&session_id=s");
  Wait(5);
  TakePicture("web_view_waiting");
  EXPECT_TRUE(IsCovered());
  Tap("window.closeButton");
  Wait(1);
  EXPECT_FALSE(window || IsCovered());

  views.error = "no route to http://sandbox/android/serial?user_id=1&session_id=secret";
  std::string logged;
  platform::log::Written().Add(&owner, [&](const platform::log::Entry& entry) { logged += entry.text; });
  const Ref<WebViewWindow> failed = OpenPage("http://sandbox/android/serial");
  Wait(1);
  EXPECT_FALSE(failed || IsCovered());
  EXPECT_EQ(Top(), "MessageBoxView") << "it says so";
  EXPECT_THAT(logged,
              testing::AllOf(testing::HasSubstr("no route"), testing::Not(testing::HasSubstr("secret"))));
}

TEST_F(WebViewWindowTest, EveryPageOfTheGameIsServed) {
  ConfigService::Instance().General.ContactUrl = "http://sandbox/support/";
  for (const Category category : {Category::Info, Category::Guide, Category::Glossaly, Category::Faq,
                                  Category::Terms, Category::Contact, Category::Ident, Category::Link}) {
    const std::string url = News::GetNewsUrl(category);
    const auto request = HttpRequest::Get(url);
    HttpRequester::Instance()->Add(request, HttpRequester::Priority::High);
    WaitUntil([&] { return request->isDone; });
    EXPECT_THAT(request->response.text, testing::HasSubstr("<h1>")) << url;
  }
  const UserService& user = *UserService::Instance();
  EXPECT_EQ(News::GetNewsUrl(Category::Ident), "http://sandbox/android/serial?user_id=" + user.userId);
  EXPECT_EQ(News::GetNewsUrl(Category::Contact), "http://sandbox/support/");
}

TEST_F(WebViewWindowTest, TheBrowserBuildAndTheDesktopShowPagesInABrowser) {
  platform::device::RecordAddresses(true);
  platform::WebViews::Use<platform::BrowserWebViews>();
  const Ref<WebViewWindow> onDesktop = OpenPage("http://sandbox/android/guide");
  Wait(1);
  EXPECT_FALSE(onDesktop || IsCovered());

  ConfigService::Instance().General.OSPlatform = Configs::General::kBrowser;
  const Ref<WebViewWindow> inBrowser = OpenPage("http://sandbox/guide");
  Wait(1);
  EXPECT_FALSE(inBrowser || IsCovered());
  EXPECT_THAT(platform::device::RecordedAddresses(),
              ElementsAre("http://sandbox/android/guide", "http://sandbox/guide"));
  platform::device::RecordAddresses(false);
}

}  // namespace
}  // namespace Korvath
