#pragma once
#include <memory>
#include <string>

#include "platform/base.h"

namespace Korvath {

struct ViewContext;

// What stands between the start-up and the screen to open next: on a smartphone the device gets its guest
// account. After an error the player is logged in again at once, and that screen is left out.
class GuestLoginner : public platform::Living {
 public:
  explicit GuestLoginner(std::string nextView) : NextView(std::move(nextView)) {}
  explicit GuestLoginner(std::shared_ptr<ViewContext> nextView);

  Step Login();

 private:
  static Step PrepareDevice();
  void ChangeNextView();

  std::string NextView;
  std::shared_ptr<ViewContext> NextViewContext;
};

}  // namespace Korvath
