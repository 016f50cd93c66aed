#include "widgets/facility/waiting.h"

#include "stage/popups.h"
#include "stage/view_service.h"

namespace Korvath {

Step OfferForMagic(std::shared_ptr<PayMagicViewContext> offer, RpcCommand estimate) {
  const JsonDictionary price = co_await Ask(std::move(estimate));
  offer->price = price.GetObject("need_magic").As<i64>();
  co_await ShowUntilClosed(offer);
}

Step TellPriceChange(JsonDictionary answer) {
  const i64 expected = answer.GetObject("estimate_magic").As<i64>();
  const i64 paid = answer.GetObject("consume_magic").As<i64>();
  if (expected == paid) co_return;
  const auto message = std::make_shared<MessageBoxViewContext>();
  const std::string reason = answer.GetObject("message").ToString();
  message->message = platform::Format(
      "{0}\n{1} → {2}", reason.empty() ? "必要な御統珠が変わりました。" : reason, expected, paid);
  co_await ShowUntilClosed(message);
}

Step TellTimeIsUp() {
  const auto notice = std::make_shared<MessageBoxViewContext>();
  notice->message = "時間になりました。\nいまのようすを見てみましょう。";
  co_await ShowUntilClosed(notice);
}

}  // namespace Korvath
