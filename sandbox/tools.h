#pragma once
#include "sandbox/records.h"

namespace sandbox {

// What the developers' tools play: "ScenarioChecker" lists the stories, "ScenarioChecker/main-1-1-1" is one,
// as it stands in its file now. "SkillChecker" does the same for skills, each with a round in which somebody
// uses it, and "UVAnimatorChecker" gives the heroes with their gender. Nothing for all else.
JsonObject ForTools(std::string_view path);

// Sheets and movies that are tried out are taken from where they are made: the file below content/ for one
// below "temporary/unit_image" or "temporary/lwf".
std::string Upload(std::string_view wanted);

}  // namespace sandbox
