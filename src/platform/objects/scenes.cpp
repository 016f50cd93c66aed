#include "platform/objects/scenes.h"

#include "platform/log.h"
#include "platform/objects/registered.h"
#include "platform/objects/scene_condition.h"
#include "platform/ui/ground.h"

namespace platform {

namespace {

detail::Registry& Known() {
  static detail::Registry known;
  return known;
}

std::map<std::string, SceneCondition::Holds, std::less<>>& Conditions() {
  static std::map<std::string, SceneCondition::Holds, std::less<>> conditions;
  return conditions;
}

const ComponentClass* FindOpen(std::string_view name) {
  const auto condition = Conditions().find(name);
  return condition == Conditions().end() || condition->second() ? Known().Find(name) : nullptr;
}

std::vector<Ref<Object>> open;

}  // namespace

void SceneCondition::Set(const std::string& name, Holds holds) {
  Conditions()[name] = holds;
}

void Scenes::Register(const std::string& name, const ComponentClass& type, std::source_location place) {
  Known().Add(name, type, place);
}

const ComponentClass* Scenes::Replace(const std::string& name, const ComponentClass* type) {
  return Known().Replace(name, type);
}

bool Scenes::IsKnown(std::string_view name) {
  return FindOpen(name) != nullptr;
}

Ref<Object> Scenes::Load(std::string_view name) {
  const ComponentClass* known = FindOpen(name);
  if (!known) {
    log::Warning("there is no scene \"" + std::string(name) + "\"");
    return nullptr;
  }
  Object& scene = Object::Make(std::string(name));
  scene.SetSize(kPictureSize);
  open.push_back(&scene);
  try {
    scene.AddComponent(*known, {});
    if (Layouts::Of(known->name).IsEmpty()) scene.Add<ui::Ground>();
  } catch (...) {
    scene.Destroy();
    throw;
  }
  const Ref<Object> loaded = &scene;
  Loaded()(std::string(name));
  return loaded;
}

void Scenes::Unload(const Ref<Object>& scene) {
  if (!scene) return;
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

Ref<Object> Scenes::Find(std::string_view name) {
  for (const Ref<Object>& scene : Open()) {
    if (scene->name == name) return scene;
  }
  return nullptr;
}

}  // namespace platform
