#pragma once
#include "platform/ui/toggle.h"

namespace ui {

// Of the toggles below it, or given to it, exactly one is on; hidden ones count. Where no layout says which,
// it is the first.
class ToggleGroup : public platform::Component {
 public:
  // The one that is on; nothing when it has been destroyed.
  platform::Ref<Toggle> Active() const;
  const std::vector<platform::Ref<Toggle>>& Members() const { return members_; }

 private:
  friend class Toggle;
  void Join(Toggle& toggle);

  std::vector<platform::Ref<Toggle>> members_;  // none that is gone
};

}  // namespace ui
