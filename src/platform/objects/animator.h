#pragma once
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/objects/component.h"

namespace platform {

// Takes its object, and what stands below it, from one state to the next. `animator.cpp` says how a
// controller is written. Without a controller everything is accepted and nothing happens. While it is
// switched off it stands still.
class Animator : public Component {
 public:
  // Where controllers come from in place of content/animators: the text for a name, empty when there is none.
  using Source = std::string (*)(std::string_view name);
  static void SetSource(Source source);

  Animator();
  void SetController(std::string_view name);

  // Waits until a transition makes use of it.
  void SetTrigger(std::string_view name);
  void SetInteger(std::string_view name, int value) { parameters_[std::string(name)] = value; }

  // With the name of its layer: "Base Layer.Idle". Each state lasts at least one frame.
  const std::string& State() const;
  float StateLength() const;  // seconds

  void OnCreated() override { Restart(); }
  void OnShown() override { Restart(); }
  void OnUpdate() override;
  void OnCopied(const Component& from) override;

  struct Controller;
  struct Phase;  // one state of a controller

 private:
  void Restart();
  void Enter(const Phase& phase);
  const Phase* Next();
  void ForgetSpentTriggers();
  void Show() const;

  std::shared_ptr<const Controller> controller_;
  const Phase* phase_ = nullptr;
  float time_ = 0;
  std::vector<Ref<Object>> targets_;   // one for each curve of the state
  std::vector<std::string> triggers_;  // in the order they came
  std::map<std::string, int, std::less<>> parameters_;
};

}  // namespace platform
