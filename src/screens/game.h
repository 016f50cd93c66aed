#pragma once
#include "screens/modal_service.h"
#include "screens/view_service.h"

namespace Korvath {

// The main scene: the services, which live until a restart makes them anew. One that needs another in its
// OnInitialize stands below it.
class Game : public Component {
 public:
  Ref<ModalService> modalService = scene["modalService"];
  Ref<ViewService> viewService = scene["viewService"];
};

}  // namespace Korvath
