#include "platform/objects/frame.h"

#include "platform/log.h"
#include "platform/objects/component.h"
#include "platform/objects/timer.h"
#include "platform/objects/tween.h"
#include "platform/outside/mailbox.h"
#include "platform/system/clock.h"
#include "platform/system/http.h"

namespace platform {

namespace {

// The components that hear of one kind of update, in the order of their making.
struct Listeners {
  std::vector<Component*> components, failing;
  void Call(const char* hook, void (Component::*update)()) {
    const std::size_t now = components.size();  // who joins meanwhile waits for the next frame
    for (std::size_t i = 0; i < now; ++i) {
      Component* component = components[i];
      if (!component->IsUpdated()) continue;
      try {
        (component->*update)();
      } catch (...) {
        // One that goes on failing in every frame is reported once.
        if (std::ranges::find(failing, component) != failing.end()) continue;
        failing.push_back(component);
        log::CurrentException(detail::ClassName(typeid(*component)) + hook);
      }
    }
  }
  void ForgetTheDead() {
    for (std::vector<Component*>* all : {&components, &failing}) {
      std::erase_if(*all, [](const Component* component) { return !component->IsAlive(); });
    }
  }
};

struct FrameEvent : Event<> {
  FrameEvent() { reportsOnce = true; }
};

Listeners unstarted, fixed, updates, late;

// Fixed steps keep their own rate at any frame rate, but do not make up for a long standstill.
void RunFixedSteps() {
  constexpr int kMost = 15;
  static float due = 0;
  due = std::min(due + Clock::FrameTime(), kMost * Clock::FixedStep());
  while (due >= Clock::FixedStep()) {
    due -= Clock::FixedStep();
    Frame::FixedStep()();
    fixed.Call(".OnFixedUpdate", &Component::OnFixedUpdate);
  }
}

}  // namespace

Event<>& Frame::FixedStep() {
  static FrameEvent event;
  return event;
}
Event<>& Frame::Input() {
  static FrameEvent event;
  return event;
}
Event<>& Frame::Layout() {
  static FrameEvent event;
  return event;
}
Event<>& Frame::Drawing() {
  static FrameEvent event;
  return event;
}
Event<>& Frame::Ended() {
  static Event<> event;
  return event;
}

void Frame::Join(Component& component, const ComponentClass& type) {
  if (type.starts) unstarted.components.push_back(&component);
  if (type.fixedUpdates) fixed.components.push_back(&component);
  if (type.updates) updates.components.push_back(&component);
  if (type.lateUpdates) late.components.push_back(&component);
}

void Frame::StartNewComponents() {
  if (unstarted.components.empty()) return;
  const std::vector<Component*> now = std::move(unstarted.components);
  unstarted.components.clear();
  for (Component* component : now) {
    if (!component->IsAlive()) continue;
    if (!component->object.IsShown()) {
      unstarted.components.push_back(component);
      continue;
    }
    log::Guard(detail::ClassName(typeid(*component)) + ".OnStarted", [&] { component->OnStarted(); });
  }
}

void Frame::Run() {
  Clock::BeginFrame();
  log::Guard("the network", [] { Transport::Instance().Pump(); });
  Mailbox::Deliver();
  StartNewComponents();
  RunFixedSteps();
  Input()();
  StartNewComponents();
  updates.Call(".OnUpdate", &Component::OnUpdate);
  Tweens::Run();
  Timers::Run();
  Steps::Run();
  late.Call(".OnLateUpdate", &Component::OnLateUpdate);
  Layout()();
  log::Guard("the arrangement", &Object::ArrangeWaiting);
  Drawing()();
  Steps::RunFrameEnd();
  Ended()();
  Steps::EndOrphans();
  Object::FreeDestroyed();
}

void Frame::ForgetTheDead() {
  for (Listeners* listeners : {&unstarted, &fixed, &updates, &late}) listeners->ForgetTheDead();
}

void Frame::Pause(bool paused) {
  const std::vector<Component*> now = AllComponents();
  for (Component* component : now) {
    if (component->IsAlive()) log::Guard("OnPaused", [&] { component->OnPaused(paused); });
  }
}

}  // namespace platform
