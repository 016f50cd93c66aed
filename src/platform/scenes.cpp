/*
 * Opens and closes scenes by name. A table leads from the name to the component class that Load
 * puts on a new object, and a list keeps the open ones in order. Entries whose object has gone
 * compare equal to null and are swept out when the list is next used.
 */
#include "platform/scenes.h"

#include <map>

#include "platform/log.h"
#include "platform/ui/ground.h"

namespace platform {

namespace {

// Built on first use, so that Register also works while other globals are still being set up.
std::map<std::string, const ComponentClass*, std::less<>>& Known() {
  static std::map<std::string, const ComponentClass*, std::less<>> known;
  return known;
}

std::vector<Ref<Object>> open;

}  // namespace

void Scenes::Register(std::string name, const ComponentClass& type) {
  if (!Known().emplace(name, &type).second) throw std::logic_error("two screens are called " + name);
}

const ComponentClass* Scenes::Replace(const std::string& name, const ComponentClass* type) {
  // An unknown name gives null here, so handing the result back to Replace restores either state.
  const ComponentClass* before = std::exchange(Known()[name], type);
  if (!type) Known().erase(name);
  return before;
}

bool Scenes::IsKnown(std::string_view name) {
  return Known().contains(name);
}

Ref<Object> Scenes::Load(std::string_view name) {
  const auto known = Known().find(name);
  if (known == Known().end()) {
    log::Warning("there is no scene \"" + std::string(name) + "\"");
    return nullptr;
  }
  Object& scene = Object::Make(std::string(name));
  scene.SetSize(kPictureSize);
  // Listed before its component is added, so that code run by that can already find the scene.
  open.push_back(&scene);
  try {
    scene.AddComponent(*known->second, {});
    if (Layouts::Of(known->second->name).IsEmpty()) scene.Add<ui::Ground>();
  } catch (...) {
    scene.Destroy();
    throw;
  }
  // A listener may unload the scene, so a Ref is held across the event.
  const Ref<Object> loaded = &scene;
  Loaded()(known->first);
  return loaded;
}

void Scenes::Unload(const Ref<Object>& scene) {
  if (!scene) return;
  // Copied because the listeners hear the name after the object is destroyed.
  const std::string name = scene->name;
  scene->Destroy();
  std::erase(open, nullptr);
  Unloaded()(name);
}

Ref<Object> Scenes::Restart(std::string_view main) {
  // The last one opened goes first, so that services outlive the screens that use them.
  std::vector<Ref<Object>> scenes = Open();
  for (auto scene = scenes.rbegin(); scene != scenes.rend(); ++scene) Unload(*scene);
  return Load(main);
}

std::vector<Ref<Object>> Scenes::Open() {
  std::erase(open, nullptr);
  return open;
}

Event<const std::string&>& Scenes::Loaded() {
  static Event<const std::string&> event;
  return event;
}
Event<const std::string&>& Scenes::Unloaded() {
  static Event<const std::string&> event;
  return event;
}

// When two open scenes share a name, the one opened first is found.
Ref<Object> Scenes::Find(std::string_view name) {
  for (const Ref<Object>& scene : Open()) {
    if (scene->name == name) return scene;
  }
  return nullptr;
}

}  // namespace platform
