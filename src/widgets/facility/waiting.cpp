/*
 * Each offer goes the same way: a command asks the server for an estimate, the price is written
 * into the view's context, and the step ends when the view is closed. Nothing is returned from
 * these steps, so a caller keeps its own pointer to the context and reads the player's answer from
 * it afterwards.
 */
#include "widgets/facility/waiting.h"

#include "net/commands/facilities.h"
#include "services/user_service.h"
#include "stage/popups.h"
#include "stage/view_service.h"

namespace Korvath {

std::string WithMore(i64 now, i64 more) {
  // The first number is already the sum: 120 now and 30 more read as 150, with +30 in colour
  // behind it.
  return platform::Format("{0}(<color=#6C47FFFF>+{1}</color>)", now + more, more);
}

Step OfferForMagic(std::shared_ptr<PayMagicViewContext> offer, RpcCommand estimate) {
  const JsonDictionary price = co_await Ask(std::move(estimate));
  offer->price = price.GetObject("need_magic").As<i64>();
  co_await ShowUntilClosed(offer);
}

Resources HeldResources() {
  const Models::UserResource& own = *UserService::Instance()->resource;
  return {own.resource1, own.resource2, own.resource3, own.resource4};
}

JsonDictionary TellResources(const Resources& amounts, i64 money) {
  JsonDictionary told = JsonDictionary::Of({});
  // The default of -1 leaves money out altogether, while 0 is still told.
  if (money >= 0) told.Set("money", money);
  // The keys count from 1: `amounts[0]` goes out as "resource_1".
  for (std::size_t each = 0; each < amounts.size(); ++each)
    told.Set("resource_" + std::to_string(each + 1), amounts[each]);
  return told;
}

Step OfferForLacking(std::shared_ptr<PayLackingViewContext> offer, Resources needed, JsonDictionary told) {
  const Resources held = HeldResources();
  // Needing 500 and holding 200 lacks 300; holding 800 lacks 0, never less.
  for (std::size_t each = 0; each < needed.size(); ++each)
    offer->lacking[each] = std::max<i64>(0, needed[each] - held[each]);
  co_await OfferForMagic(offer, Commands::Facility::EstimateMagic(told));
}

bool WithdrawOffer() {
  const Ref<ViewBase> offer = ViewService::GetView<ViewBase>("PayHurryView");
  if (offer) ViewService::Instance()->RemoveView(offer);
  return static_cast<bool>(offer);
}

Step TellPriceChange(JsonDictionary answer) {
  const i64 expected = answer.GetObject("estimate_magic").As<i64>();
  const i64 paid = answer.GetObject("consume_magic").As<i64>();
  // An unchanged price ends the step without a popup.
  if (expected == paid) co_return;
  const auto warning = std::make_shared<ChangeNeedMagicWarningPopUpContext>();
  warning->message = answer.GetObject("message").ToString();
  warning->beforeText = expected;
  warning->afterText = paid;
  co_await ShowUntilClosed(warning);
}

Step TellTimeIsUp(bool isBack) {
  const auto notice = std::make_shared<MessageBoxViewContext>();
  notice->message = platform::Format("{0}\nいまのようすを見てみましょう。",
                                     isBack ? "おかえりなさい。" : "時間になりました。");
  co_await ShowUntilClosed(notice);
}

}  // namespace Korvath
