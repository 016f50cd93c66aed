/*
 * Fills a turning strip with the server's posters, each with a button that selects it, and opens
 * the web page of the poster now in front. Setup adds them one by one and calls Begin only after
 * the last.
 */
#include "birth/gacha_poster_manager.h"

#include "assets/asset_bundle_service.h"
#include "platform/objects/object_builder.h"
#include "stage/view_base.h"

namespace Korvath {

namespace {

const platform::Part<GachaPosterManager> part;

}  // namespace

GachaPosterManager::GachaPosterManager() : TurningStrip({3, 0.2f, platform::ease::Linear, 6}) {}

Step GachaPosterManager::GachaPoster::SetInfo(Shared<Models::Poster> poster) {
  // Kept before the picture is asked for, so the page can be opened even if there is no picture.
  posterInfo = poster;
  if (poster->imageUrl.empty()) co_return;
  const PicturePtr picture = co_await AssetBundleService::LoadExternalAsync(poster->imageUrl);
  if (picture) image->sprite = Sprite::Whole(picture);
}

Step GachaPosterManager::Setup(List<Models::Poster> posters) {
  if (posters) {
    for (const auto& record : posters) {
      // Taken before AddPicture adds to the strip, so it is this poster's own index, also in
      // posterList and selectButtonList.
      const int index = Count();
      const Ref<GachaPoster> poster = posterPrefab.Create(scrollContent);
      Place(poster->object, index);
      co_await poster->SetInfo(record);
      posterList.push_back(poster);
      AddPicture(poster->object);
      const Ref<ui::Button> button = selectButtonPrefab.Create(selectButtonGrid);
      button->OnPress(this, [this, index] { OnClickSelectButton(index); });
      selectButtonList.push_back(button);
    }
  }
  infoButton->object.SetActive(Count() > 0);
  infoButton->OnPress(this, [this] {
    // The index is read at the press, since the strip has turned since Setup.
    webViewWindowPrefab.Create(&object.GetAbove<ViewBase>()->object)
        ->SetupWebView(posterList[GetNowIndex()]->GetPosterInfo()->GetUrl());
  });
  Begin();
}

void GachaPosterManager::OnTurned() {
  // The button of the poster in front is disabled, which also marks where the strip stands.
  for (int index = 0; index < Count(); ++index)
    selectButtonList[index]->SetInteractable(index != GetNowIndex());
}

}  // namespace Korvath
