#pragma once
#include <memory>
#include <string>

#include "net/rpc_command.h"

namespace Korvath {

struct HttpRequest;

// What the server makes of a command. It may answer others, so statuses travel as numbers.
namespace RpcStatusCode {
inline constexpr std::int32_t OK = 200, NOT_FOUND = 404, ERROR = 500, SESSION_TIMEOUT = 1001,
                              VERSION_ERROR = 1002, CHANGE_DATE = 1003, UPDATE_MASTER = 1004,
                              MAINTENANCE = 2000, PAYMENT_ERROR = 3000;
}

// Writes commands as the game server reads them, and reads its answers.
class RpcCaller {
 public:
  RpcCaller(std::string url, std::string version) : url_(std::move(url)), version_(std::move(version)) {}

  // Each call has a key of its own, under which the answer comes back.
  struct CallContext {
    // Throws when nobody is logged in.
    CallContext(std::string userId, std::string sessionId, RpcCommand command);

    std::string userId, sessionId;
    std::string nonce, key;
    RpcCommand command;
  };

  std::shared_ptr<HttpRequest> CallRequest(const CallContext& call) const;
  // A map or a list; throws, with the reason, for anything else.
  static JsonObject CallResponse(const CallContext& call, const std::string& text);

 private:
  std::string url_, version_;
};

}  // namespace Korvath
