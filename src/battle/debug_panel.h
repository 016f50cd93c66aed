#pragma once
#include "battle/unit.h"
#include "core/singleton.h"

namespace Korvath::Battle {

// What happens in a battle, written down for developers. Without a panel nothing is written.
class DebugPanel : public SingletonComponent<DebugPanel> {
 public:
  struct Constants {
    static constexpr std::size_t MaxLogLength = 512;
  };

  static void Log(const std::string& message);
  static void LogDamage(const BattleUnit& unit, int value, bool critical, const List<std::string>& states);
  static void LogRecovery(const BattleUnit& unit, int value);
  static void LogAvoid(const BattleUnit& unit);

 private:
  void InnerLog(const std::string& message);

  Ref<ui::Text> debugTextUI = scene["debugTextUI"];
  std::string log;
};

}  // namespace Korvath::Battle
