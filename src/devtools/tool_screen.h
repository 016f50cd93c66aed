#pragma once
#include "core/config_service.h"
#include "platform/objects/scene_condition.h"
#include "platform/objects/scenes.h"

namespace Korvath::Development {

// How every screen in this folder makes itself known: outside development builds its name leads nowhere.
template <class T>
struct ToolScreen : platform::Screen<T> {
  explicit ToolScreen(const std::string& name, std::source_location place = std::source_location::current())
      : platform::Screen<T>(name, place) {
    platform::SceneCondition::Set(name, [] { return ConfigService::Instance().General.IsDevelopment; });
  }
};

}  // namespace Korvath::Development
