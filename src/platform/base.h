#pragma once
// The few names that every file of the game uses.
#include "platform/callback.h"
#include "platform/component.h"

namespace Korvath {

using platform::Callback;
using platform::Component;
using platform::Event;
using platform::Object;
using platform::Ref;
using platform::SceneRecord;
using platform::Template;
using platform::Token;

}  // namespace Korvath
