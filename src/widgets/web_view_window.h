#pragma once
#include <optional>

#include "platform/outside/web_view.h"
#include "platform/ui/button.h"
#include "stage/modal_service.h"

namespace Korvath {

// Shows a web page over the game, and covers the screen until it is there. The browser build opens the page
// in a window of its own.
class WebViewWindow : public Component {
 public:
  struct News {
    enum class Category : std::int32_t { Info, Guide, Glossaly, Faq, Terms, Contact, Ident, Link };
    static std::string GetNewsUrl(Category category);
  };

  Callback<void()> OnCloseAction;

  void SetupWebView(const std::string& url, int width = 1024, int height = 576);
  void OpenBrowser(const std::string& url);  // the device's, in place of this window
  void RequestCloseWebView();

  void OnCreated() override;

 private:
  void OnLoaded(const std::string& url);
  void OnError(const std::string& text);
  void OnMessage(const std::string& message);
  void CloseWebView();
  void SayThatItFailed();

  Ref<ui::Button> closeButton = scene["closeButton"];

  std::unique_ptr<platform::WebView> webView;
  std::string loadUrl;
  std::optional<LoadingCover> cover;
  bool isClosing = false;
};

}  // namespace Korvath
