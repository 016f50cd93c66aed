/*
 * Supplies the usual SoundLoader, which has no sounds: loading ends with a null clip, texts are
 * empty, and releasing does nothing.
 */
#include "assets/sound_loader.h"

namespace Korvath {

namespace {

StepOf<ClipPtr> Nothing() {
  co_return nullptr;
}

struct NoSounds : SoundLoader {
  StepOf<ClipPtr> Load(std::string path) override { return Nothing(); }
  JsonObject ReadText(const std::string& path) override { return {}; }
  void Release(const std::string& path) override {}
};

}  // namespace

std::unique_ptr<SoundLoader> SoundLoader::MakeUsual() {
  return std::make_unique<NoSounds>();
}

}  // namespace Korvath
