#pragma once
#include <string>

namespace Korvath {

// "17/07/15 12:00" from a date of the server, or only the day.
std::string ShortDate(std::string date, bool withTime);

// How full the player's boxes are, for whoever is told that something found no room.
std::string RoomWords();

}  // namespace Korvath
