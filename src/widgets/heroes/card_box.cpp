#include "widgets/heroes/card_box.h"

#include "net/commands/heroes.h"
#include "records/card_box_all.h"
#include "services/rpc_service.h"

namespace Korvath {

StepOf<Shared<Models::CardBoxAll>> AskHeroes() {
  co_return New<Models::CardBoxAll>(co_await Ask(Commands::CardBox::GetAll(), "一覧の取得に失敗しました"));
}

}  // namespace Korvath
