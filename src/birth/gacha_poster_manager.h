#pragma once
#include "platform/ui/button.h"
#include "records/poster.h"
#include "widgets/lists/turning_strip.h"
#include "widgets/web_view_window.h"

namespace Korvath {

// The server's posters above the two gates, with a page behind each.
class GachaPosterManager : public TurningStrip {
 public:
  GachaPosterManager();
  // Ends when every picture has come, or has failed to.
  Step Setup(List<Models::Poster> posters);

 private:
  class GachaPoster : public Component {
   public:
    Step SetInfo(Shared<Models::Poster> poster);
    const Shared<Models::Poster>& GetPosterInfo() const { return posterInfo; }

   private:
    Ref<ui::Image> image = scene["image"];
    Shared<Models::Poster> posterInfo;
  };

  void OnTurned() override;

  Template<GachaPoster> posterPrefab = scene["posterPrefab"];
  Template<ui::Button> selectButtonPrefab = scene["selectButtonPrefab"];
  Ref<ui::Button> infoButton = scene["infoButton"];
  Template<WebViewWindow> webViewWindowPrefab = scene["webViewWindowPrefab"];
  std::vector<Ref<GachaPoster>> posterList;
  std::vector<Ref<ui::Button>> selectButtonList;
};

}  // namespace Korvath
