#include "home/store_preparation.h"

#include "net/commands/events.h"
#include "net/commands/home.h"
#include "net/error_service.h"
#include "net/rpc_service.h"
#include "shop/purchase_service.h"

namespace Korvath {

Step PrepareStore() {
  if (PurchaseService::Instance()->IsBegun()) co_return;
  const Ref<RpcService> server = RpcService::Instance();
  const JsonObject magics = co_await server->CallWait(Commands::MagicShop::List_googleplay());
  const JsonObject bags = co_await server->CallWait(Commands::Event17010101::ListGoogleplay());
  if (bags.IsPrimitive()) {
    ErrorService::ShowError(ErrorCode::Default, "一覧の取得に失敗しました");
    co_return;
  }
  const JsonDictionary shop = magics.Dictionary();
  PurchaseService::Instance()->Begin(Reader(shop).Recs<Models::Magic>("lineup", Missing::AlwaysEmpty),
                                     Models::Event17010101List(bags.Dictionary()).lineupList);
}

}  // namespace Korvath
