#include "sandbox/local_transport.h"

#include <ctime>

#include "platform/system/clock.h"

namespace sandbox {

using platform::Clock;
using platform::Transfer;

double LocalTransport::ThreadSeconds() {
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) / 1e9;
}

std::unique_ptr<Transfer> LocalTransport::Start(platform::TransferRequest request) {
  const std::size_t host = request.address.find("://") + 3;
  const std::size_t target = std::min(request.address.find('/', host), request.address.size());
  const double began = ThreadSeconds();
  Answer answer = server.Handle(
      {request.address.substr(0, target), request.address.substr(target), request.body.value_or("")});
  worked += ThreadSeconds() - began;
  auto transfer = std::make_unique<Transfer>();
  const double due = Clock::UnscaledTime() + answer.delay;
  answering_.push_back({transfer.get(), std::move(answer), due});
  return transfer;
}

void LocalTransport::Pump(double) {
  std::erase_if(answering_, [](Answering& next) {
    if (!next.transfer) return true;
    if (next.due > Clock::UnscaledTime()) return false;
    if (next.answer.cutOff) {
      next.transfer->Fail("the connection broke");
    } else {
      next.transfer->Answer(next.answer.status, std::move(next.answer.body));
    }
    return true;
  });
}

}  // namespace sandbox
