#pragma once
#include "core/json.h"

namespace Korvath::Helpers {

// What the server is told about the device, with a login and with the report of a failure.
JsonDictionary DescribeDevice();

}  // namespace Korvath::Helpers
