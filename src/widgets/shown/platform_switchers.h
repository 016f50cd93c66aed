#pragma once
#include "core/config_service.h"
#include "widgets/lists/scroll_pager.h"

namespace Korvath {

// What a switcher sets. A layout gives its values for each build: "pcActive", "spActive".
struct SwitchParameter {
 protected:
  static constexpr platform::SceneFields scene{};
};

// Gives its object what differs between the browser build and phones, once, when it is made.
template <class T>
class BasePlatformSwitcher : public Component {
 public:
  T PcParameter = T::Read("pc");
  T SpParameter = T::Read("sp");

  virtual void UpdateParameter() { SetParameter(IsPhone() ? SpParameter : PcParameter); }
  virtual void UpdatePcParameter() { SetParameter(PcParameter); }
  virtual void UpdateSpParameter() { SetParameter(SpParameter); }
  virtual void SetParameter(const T& parameter) = 0;
  virtual T GetParameter() const = 0;

  void OnCreated() override { UpdateParameter(); }
};

struct PlatformActivatorParameter : SwitchParameter {
  bool Active = true;
  static PlatformActivatorParameter Read(const std::string& build);
};

// Whether the object is there.
class PlatformActivator : public BasePlatformSwitcher<PlatformActivatorParameter> {
 public:
  using ActiveParameter = PlatformActivatorParameter;
  void SetParameter(const ActiveParameter& parameter) override { SetParameter(parameter.Active); }
  void SetParameter(bool active) { object.SetActive(active); }
  ActiveParameter GetParameter() const override;
};

struct PlatformLayouterParameter : SwitchParameter {
  platform::Vec3 Position, Rotation, Scale{1, 1, 1};
  platform::Vec2 SizeDelta{100, 100}, AnchorMin{0.5f, 0.5f}, AnchorMax{0.5f, 0.5f}, Pivot{0.5f, 0.5f};
  static PlatformLayouterParameter Read(const std::string& build);
};

// Puts its object at another place, in another size, on phones.
// Waits for a layout that names it.
class PlatformLayouter : public BasePlatformSwitcher<PlatformLayouterParameter> {
 public:
  using LayoutParameter = PlatformLayouterParameter;
  void SetParameter(const LayoutParameter& parameter) override;
  LayoutParameter GetParameter() const override;

 private:
  bool HasRectangle() const;
};

struct PlatformScrollerParameter : SwitchParameter {
  bool Horizontal = false, Vertical = false;
  bool VerticalFit = false;  // the grid is as high as what stands in it
  bool PagerEnable = false, FlickEnable = false;
  static PlatformScrollerParameter Read(const std::string& build);
};

// Whether the pager on its object turns pages or is pulled about.
// Waits for a layout that names it.
class PlatformScroller : public BasePlatformSwitcher<PlatformScrollerParameter> {
 public:
  using ScrollParameter = PlatformScrollerParameter;
  void SetParameter(const ScrollParameter& parameter) override;
  ScrollParameter GetParameter() const override { return {}; }

 private:
  Ref<ScrollPager> scrollPager = scene.Neighbour();
  Ref<ui::SizeFitter> contentSizeFitter = scrollPager->Content()->object.GetOrAdd<ui::SizeFitter>();
  Ref<Object> pageNumRoot = object.Child("pageNumRoot");
};

}  // namespace Korvath
