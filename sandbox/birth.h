#pragma once
#include "sandbox/town.h"

namespace sandbox {

bool IsBirthFree(const Town& town);

// A light that brings somebody new says so where it is sold and lit, unless all who can be born are here.
void TellOfBirths(const Town& town, const JsonObject& itemId, JsonDictionary shown);

}  // namespace sandbox
