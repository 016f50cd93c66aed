/*
 * Describes a strategy whose fields read themselves from a dictionary as the record is built.
 */
#pragma once
#include "core/model.h"

namespace Korvath::Models {

// A strategy that a deck can carry.
struct Strategy : Model {
  struct Constants {
    static constexpr i32 CategoryBase = 1, CategoryEiketu = 2, CategoryAkuryo = 3, CategoryZokusei = 4,
                         CategoryIjo = 5, CategoryNoryoku = 6;
  };

  explicit Strategy(const JsonDictionary& from = {});
  // Replaces the whole record, so a key left out falls back to its default (need_point to 1) and
  // keeps no earlier value. A dictionary that is nothing leaves the record as it was.
  void UpdateCommand(const JsonDictionary& from);

  std::string strategyId = in.Str("strategy_id", "0");
  std::string strategyName = in.Str("strategy_name");
  i32 needPoint = in.I32("need_point", 1);
  i32 strategyCategory = in.I32("strategy_category", 1);
  bool owned = in.Flag("owned");
};

}  // namespace Korvath::Models
