#pragma once
#include "net/commands/command.h"

namespace Korvath::Commands {

struct User {
  // All settings as one JSON text.
  static constexpr Retryable<void(Text userSettings)> SetUserSettings{"User.set_user_settings"};
  static constexpr Once<void(Text guestName)> SetGuestName{"User.set_guest_name"};
  static constexpr Retryable<void(Text nickname)> CheckAvailableNickname{"User.check_available_nickname"};
};

struct Age {
  static constexpr Once<void(i32 ageType)> Set{"Age.set"};
};

}  // namespace Korvath::Commands
