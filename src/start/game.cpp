/*
 * Registers the Game component as the screen named "Game".
 */
#include "start/game.h"

#include "platform/objects/scenes.h"
#include "platform/system/audio.h"

namespace Korvath {

namespace {

const platform::Screen<Game> screen("Game");

}  // namespace

}  // namespace Korvath
