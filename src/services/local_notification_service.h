#pragma once
#include <cstdint>
#include <string>

#include "core/json.h"

namespace Korvath {

// What the smartphone tells the player while the game may be closed.
class LocalNotificationService {
 public:
  // The tens are groups of those that follow: they are cancelled together and share one switch.
  enum NotificationType : std::int64_t {
    Ruby = 0,
    ExpecitionAll = 10,  // and 1 to 4, the teams
    OniwabanAll = 20,
    Oniwaban1 = 21,  // the keeper of the garden
    Oniwaban2 = 22,  // the one of the alchemy hall
    Gacha = 30,
    PavilionAll = 40,  // and 1 to 4, the rooms
    GardenAll = 50,    // and 1 to 4, the seedbeds
    Storage = 60,
  };

  static constexpr const char* RUBY_TITLE = "紫玉が最大個数になりました";
  static constexpr const char* EXPECITION_TITLE = "第{0}部隊が遠征を完了しました";
  static constexpr const char* ONIWABAN_TITLE = "{0}のお庭番任務が完了しました";
  static constexpr const char* GACHA_TITLE = "Sunderwickが可能になりました";
  static constexpr const char* PAVILION_TITLE = "第{0}廟室の英傑が回復しました";
  static constexpr const char* GARDEN_TITLE = "苗床で収穫が可能です";

  // Replaces a waiting one of the same id. Nothing comes of it when the player has switched it off.
  static void SetLocalNotification(std::int64_t id, const std::string& message, std::int64_t secAfter);
  static void ClearLocalNotification(std::int64_t id);

  // The player's switches: 1 is on.
  static bool CheckOption(std::int64_t id);
  static JsonObject GetOption(std::int64_t id);
  static void SetOption(std::int64_t id, int value);
};

}  // namespace Korvath
