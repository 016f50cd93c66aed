/*
 * Loads a list of bundles and index files and reports progress through events. LoadWait starts one
 * LoadItem for each entry and resumes when the whole batch is done. The items share loadCount,
 * which tells them who finishes last. The derived helper supplies the list and adds a step after
 * the wait.
 */
#include "services/asset_bundle_load_helper.h"

#include "core/coroutine_unifier.h"
#include "stage/modal_service.h"

namespace Korvath {

Step AssetBundleLoadHelperBase::LoadWait() {
  // Starts from zero so that a second run counts correctly.
  loadCount = 0;
  CoroutineUnifier batch(AssetBundleService::Instance());
  for (const LoadInfo& info : infos) batch.Add(LoadItem(info));
  co_await batch.Wait();
}

Step AssetBundleLoadHelperBase::LoadItem(LoadInfo info) {
  if (info.isIndex) {
    co_await AssetBundleService::GetIndex(info.assetName, false);
  } else {
    co_await AssetBundleService::LoadAssetBundleAsync(info.assetName, info.level);
    if (info.level < BundleCacheLevel::MAX) AssetBundleService::Unload();
  }
  // The count decides, not the place in the list, so items may finish in any order. Four entries
  // report 0.25, 0.5 and 0.75, and the last raises CompleteLoadEvent instead of 1.0. An empty list
  // raises neither event.
  if (++loadCount < infos.size()) {
    ProgressLoadEvent(static_cast<float>(loadCount) / static_cast<float>(infos.size()));
  } else {
    CompleteLoadEvent();
  }
}

// A true third field sends an entry to GetIndex, where its level plays no part.
AssetBundleLoadHelper::AssetBundleLoadHelper()
    : AssetBundleLoadHelperBase({
          {"LoadingTips", BundleCacheLevel::MAX},
          {"BattleImages", BundleCacheLevel::MAX},
          {"Icons", BundleCacheLevel::MAX},
          {"Lwf", BundleCacheLevel::MAX},
          {"SystemSE", BundleCacheLevel::MAX},
          {"Characters/chara_r_s", BundleCacheLevel::MAX},
          {"Characters/chara_r_m", BundleCacheLevel::MAX},
          {"Characters/chara_r_l", BundleCacheLevel::MAX},
          {"AnimateBG"},
          {"Foreground"},
          {"ScenarioSE"},
          {"SkillNames"},
          {"CharactersKo"},
          {"CharactersSpecial"},
          {"Sound"},
          {"Views/Title"},
          {"Views/SuperMenu"},
          {"Views/Home"},
          {"Views/Quest"},
          {"Views/DeckSelect"},
          {"Views/Talk"},
          {"Views/Battle"},
          {"Views/QuestResult"},
          {"Views/Gacha"},
          {"Views/Formation"},
          {"Views/Facility"},
          {"index_asset_unit_pause", {}, true},
          {"index_asset_unit", {}, true},
          {"index_asset_enemy", {}, true},
          {"index_asset_weapon11", {}, true},
          {"index_asset_weapon11_f", {}, true},
          {"index_asset_weapon22", {}, true},
          {"index_asset_weapon22_f", {}, true},
          {"index_asset_weapon23", {}, true},
          {"index_asset_weapon23_f", {}, true},
      }) {}

Step AssetBundleLoadHelper::LoadWait() {
  co_await AssetBundleLoadHelperBase::LoadWait();
  // Set only after the wait, when the LoadingTips bundle has been through its load.
  ModalService::Instance()->LoadedTips = true;
}

}  // namespace Korvath
