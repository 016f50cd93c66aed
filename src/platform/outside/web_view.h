#pragma once
#include <string>

#include "platform/objects/callback.h"
#include "platform/outside/stand_in.h"
#include "platform/replaceable.h"

namespace platform {

// A web page laid over the picture, hidden at first. Destroying it closes it.
class WebView : public Living {
 public:
  struct Handlers {
    Callback<void(const std::string& message)> onMessage;  // what the page says to the game
    Callback<void(const std::string& error)> onError;
    Callback<void(const std::string& address)> onLoaded;
  };

  virtual void Load(const std::string& address) = 0;
  virtual void SetMargins(int left, int top, int right, int bottom) = 0;  // in layout units
  virtual void SetVisible(bool visible) = 0;
};

class WebViews : public Replaceable<WebViews> {
 public:
  virtual std::unique_ptr<WebView> Make(const std::string& userAgent, WebView::Handlers handlers) = 0;
  virtual bool AreInTheGame() const { return true; }

  static std::unique_ptr<WebViews> MakeUsual();
};

// A desktop has none. The page opens in the browser, and at once asks the game to take the window away.
class BrowserWebViews : public WebViews {
 public:
  bool AreInTheGame() const override { return false; }
  std::unique_ptr<WebView> Make(const std::string& userAgent, WebView::Handlers handlers) override;
};

// Every page loads and is empty.
class WebViewsStandIn : public WebViews, public StandIn {
 public:
  std::string error;  // with one, pages fail to load
  bool areInTheGame = true;

  bool AreInTheGame() const override { return areInTheGame; }
  std::unique_ptr<WebView> Make(const std::string& userAgent, WebView::Handlers handlers) override;
  // As if the page that was made last had said it.
  void Say(const std::string& message);

 private:
  class Page;
  Ref<Page> page_;
};

}  // namespace platform
