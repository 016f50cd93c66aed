#pragma once
#include "platform/objects/step.h"

namespace platform {
class Object;
}

namespace ui {

// Gets ready what an object will show before it is seen, some in each frame that is drawn. It ends early when
// that takes too long.
platform::Step Rehearse(platform::Ref<platform::Object> object);

}  // namespace ui
