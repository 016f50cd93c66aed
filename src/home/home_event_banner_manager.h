#pragma once
#include "home/home_event_select_button.h"
#include "widgets/flick_handler.h"
#include "widgets/orvane_offer.h"

namespace Korvath {

// Shows the server's banners one at a time, and goes on by itself.
//
// The banners stand side by side in `scrollContent`, which is as wide as one: the one on show at 0, the
// others follow in the order of the children. What has gone out on the left comes last.
class HomeEventBannerManager : public Component {
 public:
  // Ends when all pictures are there, or do not come.
  Step Setup();
  void OnClickSelectButton(int index);
  void OnFlick(FlickHandler::Param flick);

  void OnUpdate() override;

 private:
  float Width() const { return scrollContent->Size().x; }
  int Count() const { return static_cast<int>(eventBannerList.size()); }
  void Place(Object& banner, int position) const;
  template <class Banner>
  Ref<Banner> Create(const Template<Banner>& prefab);
  void Add(const Ref<EventBanner>& banner);
  bool HasOffers() const;
  void SetSelectButtonEnabled();
  int GetSteps(int index) const;

  // Going on by itself: the wait, the slide, and the end of it.
  void ChangeBannerContent1();
  void ChangeBannerContent2();
  void ChangeBannerContent3();

  Ref<FlickHandler> flick = scene["flick"];
  Ref<Object> scrollContent = scene["scrollContent"];
  Ref<Object> selectButtonGrid = scene["selectButtonGrid"];
  Template<EventBanner> eventBannerPrefab = scene["eventBannerPrefab"];
  Template<OrvaneOffer> orvaneOfferPrefab = scene["orvaneOfferPrefab"];
  Template<HomeBanner> homeBannerPrefab = scene["homeBannerPrefab"];
  Template<HomeEventSelectButton> selectButtonPrefab = scene["selectButtonPrefab"];

  std::vector<Ref<EventBanner>> eventBannerList;
  std::vector<Ref<HomeEventSelectButton>> selectButtonList;
  int m_nowIndex = 0;
  bool m_isButtonMove = false, m_isAutoMove = false;
  int m_buttonMoveCount = 0;       // frames
  float m_buttonMoveDistance = 0;  // to the left
  bool isLeftFlicked = false, isRightFlicked = false;
};

}  // namespace Korvath
