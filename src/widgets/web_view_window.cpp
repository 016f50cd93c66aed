/*
 * Shows a web page over the game on a phone; elsewhere the host page opens it and this window
 * closes at once. GetNewsUrl builds the address, SetupWebView makes the view and starts loading,
 * and the view reports back through OnLoaded, OnError and OnMessage. The ways out meet in
 * RequestCloseWebView, which lets CloseWebView run once, after a short delay.
 */
#include "widgets/web_view_window.h"

#include "core/config_service.h"
#include "core/path_helper.h"
#include "platform/log.h"
#include "platform/objects/object_builder.h"
#include "platform/outside/host_page.h"
#include "platform/system/device.h"
#include "services/guest_service.h"
#include "services/user_service.h"
#include "stage/popups.h"
#include "stage/view_service.h"

namespace Korvath {

namespace {

// Indexed by News::Category, so the order must follow that enum: Guide is 1 and gives "guide".
constexpr const char* kPaths[] = {"information", "guide",   "glossary", "faq",
                                  "terms",       "contact", "serial",   "guide/partial/guide12_01"};
// The pages know the game by it.
constexpr const char* kUserAgent =
    "Mozilla/5.0 (iPhone; CPU iPhone OS 7_1_2 like Mac OS X) AppleWebKit/537.51.2 (KHTML, like Gecko) "
    "Version/7.0 Mobile/11D257 Safari/9537.53";
constexpr const char* kCancelledLoad = "NSURLErrorDomain Code=-999";
constexpr float kCloseDelay = 0.1f;

const platform::Part<WebViewWindow> part;

}  // namespace

std::string WebViewWindow::News::GetNewsUrl(Category category) {
  const Configs::General& general = ConfigService::Instance().General;
  if (category == Category::Contact) return general.ContactUrl + GuestService::Instance()->RestoreCode();
  std::string url = PathHelper::Combine(general.AppUri, general.OSPlatformPath(),
                                        kPaths[static_cast<std::size_t>(category)]);
  // No session: the browser keeps the address, and whoever reads it there could play as this player.
  if (category == Category::Ident) url += "?user_id=" + UserService::Instance()->userId;
  return url;
}

void WebViewWindow::OnCreated() {
  cover.emplace();
  if (closeButton) closeButton->OnPress(this, [this] { RequestCloseWebView(); });
}

void WebViewWindow::SetupWebView(const std::string& url, int width, int height) {
  if (!IsPhone()) {
    platform::HostPage::Instance().OpenWindow(url);
    return RequestCloseWebView();
  }
  webView = platform::WebViews::Instance().Make(
      kUserAgent, {.onMessage = {this, [this](const std::string& message) { OnMessage(message); }},
                   .onError = {this, [this](const std::string& text) { OnError(text); }},
                   .onLoaded = {this, [this](const std::string& address) { OnLoaded(address); }}});
  // OnLoaded compares against loadUrl, so it is set before loading starts.
  loadUrl = url;
  webView->Load(url);
  // What the page leaves free of 1024 by 576 is split evenly: a page of 800 by 476 gets margins of
  // 112 and 50, the default size gets none.
  const int sides = (1024 - width) / 2, ends = (576 - height) / 2;
  webView->SetMargins(sides, ends, sides, ends);
}

void WebViewWindow::OpenBrowser(const std::string& url) {
  if (!platform::device::OpenAddress(url)) SayThatItFailed();
  RequestCloseWebView();
}

void WebViewWindow::OnLoaded(const std::string& url) {
  if (url != loadUrl) return;  // the player has gone on to another page
  cover.reset();
  webView->SetVisible(true);
}

void WebViewWindow::OnError(const std::string& text) {
  // It may tell the address, whose query holds the session.
  platform::log::Info("web page: " + text.substr(0, text.find('?')));
  // A cancelled load is no failure, so window and cover stay as they are. The search takes the
  // whole text; the cut at the question mark is for the log alone.
  if (text.find(kCancelledLoad) != text.npos) return;
  cover.reset();
  SayThatItFailed();
  RequestCloseWebView();
}

void WebViewWindow::SayThatItFailed() {
  const auto box = std::make_shared<MessageBoxViewContext>();
  box->message = "ページを開けませんでした。\n時間をおいて、もう一度お試しください。";
  StartStep(ShowUntilClosed(box));
}

void WebViewWindow::OnMessage(const std::string& message) {
  if (message == "#" || message == "%23") RequestCloseWebView();
}

void WebViewWindow::RequestCloseWebView() {
  // An error and a message may both ask to close; the flag lets the first start the timer and
  // turns the rest away.
  if (std::exchange(isClosing, true)) return;
  After(this, kCloseDelay, [this] { CloseWebView(); });
}

void WebViewWindow::CloseWebView() {
  // OnCloseAction runs while the object still exists, so Destroy comes last.
  webView = nullptr;
  cover.reset();
  OnCloseAction();
  object.Destroy();
}

}  // namespace Korvath
