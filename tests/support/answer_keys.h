#pragma once
#include <string>

#include "core/json.h"

namespace Korvath {

// Fails for every key in an answer of the local server that stands nowhere in the client: it is misspelt, or
// means nothing. Every test that speaks to the server does this for every command.
void ExpectKnownKeys(const std::string& command, const JsonObject& body);

// Stands in the world's tables for the town, and for the scripts that draw the pictures.
bool IsOfTheWorld(const std::string& key);

}  // namespace Korvath
