/*
 * Fetches the magics, then the bags, and hands both to the purchase service in a single Begin.
 * Once that service has begun, a further call returns without asking the server.
 */
#include "home/store_preparation.h"

#include "services/purchase_service.h"
#include "services/rpc_service.h"

namespace Korvath {

Step PrepareStore() {
  if (PurchaseService::Instance()->IsBegun()) co_return;
  const JsonDictionary shop =
      (co_await RpcService::Instance()->CallWait(PurchaseService::ListMagics())).Dictionary();
  const JsonDictionary bags = co_await Ask(PurchaseService::ListBags(), "一覧の取得に失敗しました");
  PurchaseService::Instance()->Begin(Reader(shop).Recs<Models::Magic>("lineup", Missing::AlwaysEmpty),
                                     Models::Event17010101List(bags).lineupList);
}

}  // namespace Korvath
