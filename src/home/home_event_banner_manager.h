#pragma once
#include "home/home_event_select_button.h"
#include "home/orvane_offer.h"
#include "widgets/lists/turning_strip.h"

namespace Korvath {

// Shows the server's banners one at a time.
class HomeEventBannerManager : public TurningStrip {
 public:
  HomeEventBannerManager();
  // Ends when all pictures are there, or do not come.
  Step Setup();

 private:
  void OnTurned() override;
  template <class Banner>
  Ref<Banner> Create(const Template<Banner>& prefab);
  void Add(const Ref<EventBanner>& banner);
  bool HasOffers() const;

  Template<EventBanner> eventBannerPrefab = scene["eventBannerPrefab"];
  Template<OrvaneOffer> orvaneOfferPrefab = scene["orvaneOfferPrefab"];
  Template<HomeBanner> homeBannerPrefab = scene["homeBannerPrefab"];
  Template<HomeEventSelectButton> selectButtonPrefab = scene["selectButtonPrefab"];
  std::vector<Ref<HomeEventSelectButton>> selectButtonList;
};

}  // namespace Korvath
