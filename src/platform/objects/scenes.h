#pragma once
#include <source_location>
#include <string>
#include <string_view>

#include "platform/objects/callback.h"
#include "platform/objects/component.h"

namespace platform {

// The screens that can be opened, by name, and those that are open. A name that comes from outside is looked
// up in this table and nowhere else.
class Scenes {
 public:
  static void Register(const std::string& name, const ComponentClass& type, std::source_location place);
  static bool IsKnown(std::string_view name);
  // For tests, which put a simpler one in its place. Gives what was there; nothing takes the name away.
  static const ComponentClass* Replace(const std::string& name, const ComponentClass* type);

  // Adds a fresh scene to those that are there; the same one can be loaded twice. Its objects are created
  // when this returns. Nothing for an unknown name.
  static Ref<Object> Load(std::string_view name);
  static void Unload(const Ref<Object>& scene);
  // Everything goes, and then the main scene is made anew.
  static Ref<Object> Restart(std::string_view main);

  // The open scenes in the order of their loading; one that is being unloaded is not among them.
  static std::vector<Ref<Object>> Open();
  static Ref<Object> Find(std::string_view name);

  // Tell the names of those that have come and gone.
  static Event<const std::string&>& Loaded();
  static Event<const std::string&>& Unloaded();
};

// Makes a screen known under a name:  const platform::Screen<HomeView> screen("HomeView");
template <class T>
struct Screen {
  explicit Screen(const std::string& name, std::source_location place = std::source_location::current()) {
    Scenes::Register(name, ClassOf<T>(), place);
  }
};

}  // namespace platform
