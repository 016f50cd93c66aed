#pragma once
#include <map>
#include <optional>

#include "core/singleton.h"
#include "net/connection_service.h"
#include "platform/form.h"

namespace Korvath {

struct HttpResponse {
  std::string error;  // empty exactly on success
  std::string text;   // only a successful answer has one
  int status = 0;     // 0 while no server has answered
  bool success = error.empty();
};

// One question to a web server.
struct HttpRequest {
  static constexpr float TimeOutSec = 30;
  static constexpr float LongestSec = 600;
  static constexpr int RetryCount = 3;
  // Many times what the largest answer to a command needs.
  static constexpr std::uint64_t SizeLimit = std::uint64_t{64} << 20;

  static std::shared_ptr<HttpRequest> Get(const std::string& url, const platform::Form& query = {});
  static std::shared_ptr<HttpRequest> Post(std::string url, const platform::Form& form);
  static std::shared_ptr<HttpRequest> PostBytes(std::string url, std::string postData);

  std::string url;
  std::optional<std::string> postData;
  std::map<std::string, std::string> headers;
  float timeout = TimeOutSec;  // how long no byte may move
  float longest = LongestSec;  // how long all of it may take
  std::uint64_t sizeLimit = SizeLimit;
  bool isAlone = false;         // shares its connection with no other
  bool retryable = false;       // whether to ask again after a time-out
  int retryCount = RetryCount;  // attempts left
  bool isTimeout = false;       // how the last attempt ended
  bool isDone = false;
  HttpResponse response;               // once it is done
  std::optional<StepHandle> transfer;  // once it is on its way
};

// Sends what the client asks web servers, the urgent first, while connections are free.
class HttpRequester : public SingletonComponent<HttpRequester> {
 public:
  enum class Priority { Low = 0, High = 1 };

  // Waits for the answer. The request goes its way even when nobody waits for it any more.
  static StepOf<HttpResponse> Send(std::shared_ptr<HttpRequest> request, Priority priority = Priority::High);

  void Add(std::shared_ptr<HttpRequest> request, Priority priority);
  void Withdraw(const std::shared_ptr<HttpRequest>& request);  // its connection is free for others
  // Ends in the frame in which the answer arrives.
  static Step Wait(std::shared_ptr<HttpRequest> request);
  // Nothing that still waits for a connection is sent.
  void WithdrawAll();
  std::size_t requestCount() const { return contexts.size(); }

  void OnFixedUpdate() override;

 private:
  struct RequestContext {
    std::shared_ptr<HttpRequest> request;
    Priority priority;
  };

  Step Transfer(std::shared_ptr<HttpRequest> request, ConnectionService::Connection connection);

  std::vector<RequestContext> contexts;  // urgent ones first
};

}  // namespace Korvath
