#pragma once
#include "core/model.h"

namespace Korvath::Models {

// The jewels that are staked on quests. They come back one by one.
struct QuestJewel : Model {
  struct Constants {
    static constexpr i64 JewelTypeBlack = 0, JewelTypeSmall = 1, JewelTypeFull = 2, JewelTypeNon = 3;
    static constexpr i64 MaxJewelNum = 8, OneRecoveryJewelSec = 1800;
  };

  struct Jewel {
    i64 position = 0;
    i64 status = 0;
  };

  // What it costs to have them back at once.
  struct Recovery : Model {
    using Model::Model;
    i64 recoveryNeedMagic = in.I64("recovery_need_magic");
    bool isHaveRecoveryNeedMagic = in.Flag("is_have_recovery_need_magic");
    i64 minusRecoveryNeedMagic = in.I64("minus_recovery_need_magic");
    i64 fullRecoveryNeedMagic = in.I64("full_recovery_need_magic");
    bool isHaveFullRecoveryNeedMagic = in.Flag("is_have_full_recovery_need_magic");
    i64 minusFullRecoveryNeedMagic = in.I64("minus_full_recovery_need_magic");
  };

  explicit QuestJewel(const JsonDictionary& from = {});
  void UpdateJewel(const JsonDictionary& from);
  void SetRecovery(const JsonDictionary& from);
  // Tells the player later that all are back, counted from those there are now.
  static void LocalNotificationJewel(i64 jewels);

  List<Jewel> jewels;
  Shared<Recovery> recovery;
};

}  // namespace Korvath::Models
