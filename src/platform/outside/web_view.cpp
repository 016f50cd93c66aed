#include "platform/outside/web_view.h"

#include "platform/outside/mailbox.h"
#include "platform/system/device.h"

namespace platform {

namespace {

constexpr const char* kClose = "#";  // as pages of the game say it

class BrowserPage : public WebView {
 public:
  explicit BrowserPage(Handlers handlers) : handlers_(std::move(handlers)) {}

  void Load(const std::string& address) override {
    if (device::OpenAddress(address)) {
      Mailbox::Post(handlers_.onMessage, kClose);
    } else {
      Mailbox::Post(handlers_.onError, "the page cannot be shown");
    }
  }
  void SetMargins(int, int, int, int) override {}
  void SetVisible(bool) override {}

 private:
  const Handlers handlers_;
};

}  // namespace

std::unique_ptr<WebView> BrowserWebViews::Make(const std::string&, WebView::Handlers handlers) {
  return std::make_unique<BrowserPage>(std::move(handlers));
}

class WebViewsStandIn::Page : public WebView {
 public:
  Page(WebViewsStandIn* views, Handlers handlers) : handlers(std::move(handlers)), views_(views) {}

  void Load(const std::string& address) override {
    views_->Record("Load", address);
    Mailbox::Post(Callback<void()>(this, [this, address, error = views_->error] {
      if (error.empty()) {
        handlers.onLoaded(address);
      } else {
        handlers.onError(error);
      }
    }));
  }
  void SetMargins(int left, int top, int right, int bottom) override {
    views_->Record("SetMargins", left, top, right, bottom);
  }
  void SetVisible(bool visible) override { views_->Record("SetVisible", visible); }

  const Handlers handlers;

 private:
  Ref<WebViewsStandIn> views_;
};

std::unique_ptr<WebView> WebViewsStandIn::Make(const std::string& userAgent, WebView::Handlers handlers) {
  Record("Make", userAgent);
  auto page = std::make_unique<Page>(this, std::move(handlers));
  page_ = page.get();
  return page;
}

void WebViewsStandIn::Say(const std::string& message) {
  Mailbox::Post(
      Callback<void()>(page_.operator->(), [page = page_, message] { page->handlers.onMessage(message); }));
}

std::unique_ptr<WebViews> WebViews::MakeUsual() {
  return std::make_unique<WebViewsStandIn>();
}

}  // namespace platform
