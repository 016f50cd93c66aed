#include "start/game.h"

#include "platform/audio.h"
#include "platform/scenes.h"

namespace Korvath {

namespace {

const platform::Screen<Game> screen("Game");

}  // namespace

}  // namespace Korvath
