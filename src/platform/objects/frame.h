#pragma once
#include "platform/objects/callback.h"

namespace platform {

class Component;
struct ComponentClass;

// One turn of the program. Every border in it catches what is thrown: the one update, step or callback ends,
// the log hears of it, the frame goes on.
class Frame {
 public:
  // What arrived from outside, fixed steps, input, updates, tweens, timers, steps, late updates, layout,
  // drawing, end-of-frame steps, and then the memory of what was destroyed.
  static void Run();
  // Those that are shown; the others start when they are.
  static void StartNewComponents();

  // Where the parts of the layer that the frame does not know by name join in.
  static Event<>& FixedStep();  // before the components' fixed updates
  static Event<>& Input();
  static Event<>& Layout();
  static Event<>& Drawing();
  static Event<>& Ended();  // after the end-of-frame steps

  // Tells every component that the program went to the background, or came back.
  static void Pause(bool paused);

  // A new component joins the updates that its class has.
  static void Join(Component& component, const ComponentClass& type);
  static void ForgetTheDead();  // before their memory goes
};

}  // namespace platform
