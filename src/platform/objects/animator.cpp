#include "platform/objects/animator.h"

#include "platform/log.h"
#include "platform/system/clock.h"
#include "platform/system/content.h"
#include "platform/ui/canvas.h"
#include "platform/ui/image.h"

// A controller names its states, the first one being where it begins, and the ways between them:
//
//   {
//     "states": {
//       "Stop": {},
//       "Run": {
//         "length": 1.5,
//         "curves": {
//           "": {"0": {"scale": 1}, "0.5": {"scale": [1.2, 0.9]}, "1": {"scale": 1}},
//           "icon.star": {"0": {"at": [0, 10], "alpha": 0}, "1.5": {"at": [0, 60], "alpha": 1}}
//         }
//       },
//       "Walk": {
//         "loop": true, "length": 0.8,
//         "curves": {"foot": {"0": {"picture": "left", "rotation": 0}, "0.4": {"picture": "right"}}}
//       }
//     },
//     "transitions": [
//       {"from": "Stop", "to": "Run", "if": {"Play": true}},
//       {"from": "Run", "to": "Stop"},
//       {"to": "Walk", "if": {"Move": 1}}
//     ]
//   }
//
// Curves go by seconds, for the object itself and those below it, and touch only what they name. A
// transition without a condition is taken at the state's end, one without "from" in every other state.
// A condition is a trigger, a truth value or an integer.

namespace platform {

namespace {

using detail::Take;

enum class Property : std::uint8_t { At, Scale, Rotation, Alpha, Picture };
constexpr std::pair<const char*, Property> kProperties[] = {{"at", Property::At},
                                                            {"scale", Property::Scale},
                                                            {"rotation", Property::Rotation},
                                                            {"alpha", Property::Alpha},
                                                            {"picture", Property::Picture}};

struct Curve {
  std::string target;
  Property property;
  std::map<float, Vec2> keys;  // numbers stand in both parts
  std::map<float, SpritePtr> pictures;

  Vec2 At(float time) const {
    const auto next = keys.upper_bound(time);
    if (next == keys.begin()) return next->second;
    const auto last = std::prev(next);
    if (next == keys.end()) return last->second;
    return last->second +
           (next->second - last->second) * ((time - last->first) / (next->first - last->first));
  }
  void Show(Object& object, float time) const;
};

void Curve::Show(Object& object, float time) const {
  switch (property) {
    case Property::At:
      object.SetPosition(At(time));
      break;
    case Property::Scale:
      object.SetScale({At(time), object.Scale().z});
      break;
    case Property::Rotation:
      object.SetRotation({object.Rotation().Flat(), At(time).x});
      break;
    case Property::Alpha:
      object.GetOrAdd<ui::CanvasGroup>()->alpha = At(time).x;
      break;
    case Property::Picture:
      if (const Ref<ui::Image> image = object.Get<ui::Image>()) {
        const auto next = pictures.upper_bound(time);
        image->sprite = (next == pictures.begin() ? next : std::prev(next))->second;
      }
      break;
  }
}

}  // namespace

struct Animator::Phase {
  std::string name = "Base Layer.";
  float length = 0;
  bool loop = false;
  std::vector<Curve> curves;
};

namespace {

struct Transition {
  const Animator::Phase* from = nullptr;  // nothing: every other one
  const Animator::Phase* to = nullptr;
  std::map<std::string, int, std::less<>> conditions;

  bool Leaves(const Animator::Phase* phase) const { return from ? from == phase : to != phase; }
  bool Uses(std::string_view trigger) const {
    const auto found = conditions.find(trigger);
    return found != conditions.end() && found->second == 1;
  }
};

}  // namespace

struct Animator::Controller {
  std::vector<Phase> phases;
  std::vector<Transition> transitions;
};

namespace {

Animator::Source source = nullptr;

auto& Known() {
  static std::map<std::string, std::shared_ptr<const Animator::Controller>, std::less<>> known;
  return known;
}

void ReadCurves(const std::string& target, const LayoutNode& node, Animator::Phase& phase) {
  for (const auto& [name, property] : kProperties) {
    Curve curve{target, property, {}, {}};
    for (const auto& [moment, key] : node.All()) {
      float time = 0;
      const char* const end = moment.data() + moment.size();
      if (std::from_chars(moment.data(), end, time).ptr != end || time < 0) {
        throw std::runtime_error("\"" + moment + "\" is no time");
      }
      const LayoutNode& value = key[name];
      if (value.kind == LayoutNode::Kind::Null) continue;
      if (property == Property::Picture) {
        detail::Read(value, curve.pictures[time]);
      } else if (value.kind == LayoutNode::Kind::Number) {
        const auto number = static_cast<float>(value.number);
        curve.keys[time] = {number, number};
      } else {
        detail::Read(value, curve.keys[time]);
      }
      phase.length = std::max(phase.length, time);
    }
    if (!curve.keys.empty() || !curve.pictures.empty()) phase.curves.push_back(std::move(curve));
  }
}

std::shared_ptr<Animator::Controller> ReadController(const std::string& name, std::string_view text) {
  auto controller = std::make_shared<Animator::Controller>();
  LayoutNode root;
  if (!ParseLayout(text, root)) throw std::runtime_error("not a JSON object");
  const LayoutReads reads;
  for (const auto& [state, node] : root["states"].All()) {
    Animator::Phase& phase = controller->phases.emplace_back();
    phase.name += state;
    Take(node, "loop", phase.loop);
    for (const auto& [target, curves] : node["curves"].All()) ReadCurves(target, curves, phase);
    Take(node, "length", phase.length);
  }
  if (controller->phases.empty()) throw std::runtime_error("there are no states");
  const auto find = [&](const LayoutNode& node, const char* end) -> const Animator::Phase* {
    std::string state;
    if (!Take(node, end, state)) return nullptr;
    for (const Animator::Phase& phase : controller->phases) {
      if (phase.name == "Base Layer." + state) return &phase;
    }
    throw std::runtime_error("there is no state \"" + state + "\"");
  };
  for (const LayoutNode& node : root["transitions"].items) {
    Transition& transition = controller->transitions.emplace_back();
    transition.from = find(node, "from");
    transition.to = find(node, "to");
    if (!transition.to) throw std::runtime_error("a transition leads nowhere");
    for (const auto& [parameter, value] : node["if"].All())
      transition.conditions[parameter] = static_cast<int>(value.number);
  }
  for (const std::string& unread : reads.Unread(root)) {
    log::Warning("animator " + name + ": \"" + unread + "\" means nothing");
  }
  return controller;
}

std::shared_ptr<const Animator::Controller> Find(std::string_view name) {
  if (const auto found = Known().find(name); found != Known().end()) return found->second;
  std::shared_ptr<const Animator::Controller> controller;
  const std::string text = name.empty() ? "" : source ? source(name) : Content::Controller(name);
  try {
    if (!text.empty()) controller = ReadController(std::string(name), text);
  } catch (const std::exception& fault) {
    log::Warning("animator " + std::string(name) + ": " + fault.what());
  }
  if (!controller) {
    const auto plain = std::make_shared<Animator::Controller>();
    plain->phases.emplace_back().name += "Idle";
    controller = plain;
    if (text.empty()) return controller;  // its bundle may still come
  }
  return Known()[std::string(name)] = controller;
}

}  // namespace

void Animator::SetSource(Source newSource) {
  source = newSource;
  Known().clear();
}

Animator::Animator() : controller_(Find(scene("controller", ""))) {}

void Animator::SetController(std::string_view name) {
  controller_ = Find(name);
  Restart();
}

void Animator::OnCopied(const Component& from) {
  controller_ = static_cast<const Animator&>(from).controller_;
  Restart();
}

void Animator::SetTrigger(std::string_view name) {
  std::erase(triggers_, name);
  triggers_.emplace_back(name);
}

const std::string& Animator::State() const {
  return phase_->name;
}
float Animator::StateLength() const {
  return phase_->length;
}

void Animator::Restart() {
  Enter(controller_->phases.front());
}

void Animator::Enter(const Phase& phase) {
  phase_ = &phase;
  time_ = 0;
  targets_.clear();
  for (const Curve& curve : phase.curves) {
    targets_.push_back(curve.target.empty() ? Ref<Object>(&object) : object.Find(curve.target));
  }
  Show();
}

void Animator::OnUpdate() {
  time_ += Clock::FrameTime();
  if (const Phase* next = Next()) {
    Enter(*next);
  } else {
    if (phase_->loop && phase_->length > 0) time_ = std::fmod(time_, phase_->length);
    Show();
  }
  ForgetSpentTriggers();
}

const Animator::Phase* Animator::Next() {
  const auto holds = [&](const Transition& transition, std::string_view trigger) {
    return std::all_of(transition.conditions.begin(), transition.conditions.end(),
                       [&](const auto& condition) {
                         if (condition.first == trigger) return true;
                         const auto parameter = parameters_.find(condition.first);
                         return (parameter == parameters_.end() ? 0 : parameter->second) == condition.second;
                       });
  };
  for (const std::string& trigger : triggers_) {
    for (const Transition& transition : controller_->transitions) {
      if (!transition.Leaves(phase_) || !transition.Uses(trigger) || !holds(transition, trigger)) continue;
      std::erase(triggers_, std::string(trigger));
      return transition.to;
    }
  }
  for (const Transition& transition : controller_->transitions) {
    if (!transition.Leaves(phase_)) continue;
    if (transition.conditions.empty() ? time_ >= phase_->length : holds(transition, "")) return transition.to;
  }
  return nullptr;
}

// "Stop" while it is stopped must not end the next run.
void Animator::ForgetSpentTriggers() {
  std::erase_if(triggers_, [&](const std::string& trigger) {
    bool leadsHere = false;
    for (const Transition& transition : controller_->transitions) {
      if (!transition.Uses(trigger)) continue;
      if (transition.Leaves(phase_)) return false;
      leadsHere |= transition.to == phase_;
    }
    return leadsHere;
  });
}

void Animator::Show() const {
  for (std::size_t i = 0; i < targets_.size(); ++i) {
    if (targets_[i]) phase_->curves[i].Show(*targets_[i], time_);
  }
}

}  // namespace platform
