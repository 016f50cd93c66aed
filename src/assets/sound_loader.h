#pragma once
#include <memory>
#include <string>

#include "core/json.h"
#include "platform/audio.h"
#include "platform/base.h"
#include "platform/replaceable.h"

namespace Korvath {

using ClipPtr = std::shared_ptr<platform::audio::Clip>;

// Where sounds come from.
class SoundLoader : public platform::Replaceable<SoundLoader> {
 public:
  // Nothing when there is no such sound.
  virtual StepOf<ClipPtr> Load(std::string path) = 0;
  virtual JsonObject ReadText(const std::string& path) = 0;
  virtual void Release(const std::string& path) = 0;

  static std::unique_ptr<SoundLoader> MakeUsual();
};

}  // namespace Korvath
