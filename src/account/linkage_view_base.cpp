#include "account/linkage_view_base.h"

namespace Korvath {

namespace {

constexpr platform::Color kRefused{1, 205 / 255.0f, 205 / 255.0f, 1};

}  // namespace

void LinkageViewBase::OnCreated() {
  notesButton->OnPress(this, [this] {
    using News = WebViewWindow::News;
    webViewWindowPrefab.Create()->SetupWebView(News::GetNewsUrl(News::Category::Link));
  });
}

void LinkageViewBase::TintEntry(const Ref<ui::TextInput>& field, bool isRefused) {
  field->image->color = isRefused ? kRefused : platform::Color();
}

}  // namespace Korvath
