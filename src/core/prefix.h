#pragma once
// Precompiled for every file above the platform: what nearly all of them use. Each still includes what it
// needs.
#include "core/json.h"
#include "core/model.h"
#include "platform/base.h"
#include "platform/log.h"
#include "platform/objects/tween.h"
#include "platform/text.h"
#include "platform/ui/button.h"
#include "platform/ui/image.h"
#include "platform/ui/text.h"
