#pragma once
// The few names that every file of the game uses.
#include "platform/objects/callback.h"
#include "platform/objects/component.h"
#include "platform/objects/timer.h"
#include "platform/random.h"
#include "platform/system/clock.h"

namespace Korvath {

using platform::Callback;
using platform::Clock;
using platform::Component;
using platform::DateTime;
using platform::Event;
using platform::FrameEnd;
using platform::NextFrame;
using platform::Object;
using platform::Random;
using platform::RealSeconds;
using platform::Ref;
using platform::SceneRecord;
using platform::Seconds;
using platform::Step;
using platform::StepHandle;
using platform::StepOf;
using platform::Template;
using platform::Timer;
using platform::Token;
using platform::Until;
using platform::UntilLater;

}  // namespace Korvath
