#pragma once
#include <string>

// The answer that lists every hero of the player, as the game server writes it: about 2.8 MB for 1,000.
std::string HeroBoxText(int heroes);
