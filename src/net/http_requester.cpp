/*
 * Queues web requests by urgency and carries them out while connections are free. Add files a
 * request, OnFixedUpdate starts a Transfer for it, and Transfer repeats Attempt as far as the
 * request allows. The outcome lands in the shared HttpRequest itself, where Wait and Send pick it
 * up. isDone marks the end, whether by an answer, a failure or a withdrawal.
 */
#include "net/http_requester.h"

#include "platform/system/http.h"

namespace Korvath {

namespace {

Step Attempt(std::shared_ptr<HttpRequest> request) {
  request->isTimeout = false;
  const auto transfer = platform::Transport::Instance().Start(
      {request->url, request->postData, request->headers, request->sizeLimit, request->isAlone});
  double progress = transfer->Progress();
  const double start = Clock::UnscaledTime();
  double moved = start;
  while (!transfer->IsDone()) {
    if (transfer->Progress() != progress) {
      progress = transfer->Progress();
      moved = Clock::UnscaledTime();
    }
    const double now = Clock::UnscaledTime();
    // Two clocks run: any progress restarts the first, nothing restarts the second. With the
    // defaults, a slow transfer that keeps moving still ends after 600 seconds.
    if (now - moved > request->timeout || now - start > request->longest) {
      request->isTimeout = true;
      request->response = {"timeout"};
      co_return;
    }
    co_await NextFrame();
  }
  // success is worked out from error when the response is built, so the response is replaced
  // whole; setting error alone would leave success as it was.
  request->response = {.error = transfer->Error(), .status = transfer->Status()};
  if (request->response.success) request->response.text = std::move(transfer->Body());
}

void Abandon(HttpRequest& request) {
  // Whoever ends the request first decides its response; a second call changes nothing.
  if (std::exchange(request.isDone, true)) return;
  request.response = {"the request was withdrawn"};
  if (request.transfer) request.transfer->Stop();
}

}  // namespace

std::shared_ptr<HttpRequest> HttpRequest::Get(const std::string& url, const platform::Form& query) {
  const std::string items = query.Encode();
  return std::make_shared<HttpRequest>(HttpRequest{items.empty() ? url : url + "?" + items});
}

// Nothing in the answer to a form tells which question it belongs to.
std::shared_ptr<HttpRequest> HttpRequest::Post(std::string url, const platform::Form& form) {
  return std::make_shared<HttpRequest>(HttpRequest{.url = std::move(url),
                                                   .postData = form.Encode(),
                                                   .headers = {{"Content-Type", form.ContentType()}},
                                                   .isAlone = true});
}

std::shared_ptr<HttpRequest> HttpRequest::PostBytes(std::string url, std::string postData) {
  return std::make_shared<HttpRequest>(HttpRequest{std::move(url), std::move(postData)});
}

StepOf<HttpResponse> HttpRequester::Send(std::shared_ptr<HttpRequest> request, Priority priority) {
  Instance()->Add(request, priority);
  co_await Wait(request);
  co_return request->response;
}

Step HttpRequester::Wait(std::shared_ptr<HttpRequest> request) {
  // A request withdrawn from the queue never gets a transfer, hence the second condition.
  co_await Until([&] { return request->transfer || request->isDone; });
  if (request->transfer) co_await *request->transfer;
  // A transfer that was stopped has set no response, and an untouched HttpResponse counts as a
  // success. Abandon makes a failure of it.
  if (!request->isDone) Abandon(*request);
}

void HttpRequester::Add(std::shared_ptr<HttpRequest> request, Priority priority) {
  if (std::ranges::find(contexts, request, &RequestContext::request) != contexts.end()) return;
  // Finds the place behind all of equal or higher priority, so equals keep their order: a High
  // added to High, High, Low becomes the third.
  const auto place = std::ranges::upper_bound(contexts, priority, std::greater(), &RequestContext::priority);
  contexts.insert(place, {std::move(request), priority});
}

void HttpRequester::Withdraw(const std::shared_ptr<HttpRequest>& request) {
  const auto context = std::ranges::find(contexts, request, &RequestContext::request);
  if (context == contexts.end()) return;
  contexts.erase(context);
  Abandon(*request);
}

void HttpRequester::WithdrawAll() {
  for (const RequestContext& context : std::exchange(contexts, {})) {
    Abandon(*context.request);
  }
}

void HttpRequester::OnFixedUpdate() {
  std::erase_if(contexts, [](const RequestContext& context) {
    return context.request->transfer && !context.request->transfer->IsRunning();
  });
  const Ref<ConnectionService> connections = ConnectionService::Instance();
  // One that fails at once is an error, and that withdraws them all.
  for (std::size_t i = 0; i < contexts.size() && connections->GetAvailableConnections() > 0; ++i) {
    const std::shared_ptr<HttpRequest> request = contexts[i].request;
    if (!request->transfer) request->transfer = StartStep(Transfer(request, connections->Retain()));
  }
}

Step HttpRequester::Transfer(std::shared_ptr<HttpRequest> request, ConnectionService::Connection connection) {
  // Only a time-out of a retryable request uses up an attempt and goes round again. Three silent
  // attempts take about 90 seconds. The connection parameter lives as long as this step, so one
  // slot serves all attempts.
  while (request->retryCount > 0) {
    co_await Attempt(request);
    if (!request->retryable || !request->isTimeout) break;
    --request->retryCount;
  }
  request->isDone = true;
}

}  // namespace Korvath
