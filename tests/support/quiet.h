#pragma once
#include "platform/log.h"

// Mutes the log while it stands: every key that a short sample leaves out is worth a warning.
struct Quiet {
  Quiet() { platform::log::Enable(false); }
  ~Quiet() { platform::log::Enable(true); }
};
