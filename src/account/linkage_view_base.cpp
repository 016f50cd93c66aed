#include "account/linkage_view_base.h"

namespace Korvath {

void LinkageViewBase::OnCreated() {
  notesButton->OnPress(this, [this] {
    using News = WebViewWindow::News;
    webViewWindowPrefab.Create()->SetupWebView(News::GetNewsUrl(News::Category::Link));
  });
}

}  // namespace Korvath
