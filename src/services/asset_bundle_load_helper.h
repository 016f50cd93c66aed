#pragma once
#include <vector>

#include "assets/asset_bundle_service.h"

namespace Korvath {

// Brings a list of bundles and indices in, two at a time, and tells how far it is.
class AssetBundleLoadHelperBase : public platform::Living {
 public:
  struct LoadInfo {
    std::string assetName;
    BundleCacheLevel level = BundleCacheLevel::MIN;  // below the highest it goes to the disk only
    bool isIndex = false;
  };

  Event<float> ProgressLoadEvent;  // the part that is done, after every item but the last
  Event<> CompleteLoadEvent;

  virtual Step LoadWait();

 protected:
  explicit AssetBundleLoadHelperBase(std::vector<LoadInfo> infos) : infos(std::move(infos)) {}

 private:
  Step LoadItem(LoadInfo info);

  const std::vector<LoadInfo> infos;
  std::size_t loadCount = 0;
};

// What all screens share, and the screens that are opened most.
class AssetBundleLoadHelper : public AssetBundleLoadHelperBase {
 public:
  AssetBundleLoadHelper();
  Step LoadWait() override;
};

}  // namespace Korvath
