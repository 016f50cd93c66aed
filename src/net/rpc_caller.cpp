/*
 * Turns a command into a request for the game server and the reply back into JSON. A CallContext
 * fixes player, session, nonce and key for one call; CallRequest encrypts with that key and
 * CallResponse needs the same context to decrypt. With NoEncryptionNetworkResponse set, text
 * passes plain in both directions.
 */
#include "net/rpc_caller.h"

#include "core/config_service.h"
#include "core/encrypt_helper.h"
#include "net/http_requester.h"
#include "platform/log.h"

namespace Korvath {

using AssetBundleManager::EncryptHelper;
using AssetBundleManager::GzipHelper;

namespace {

const Configs::General& General() {
  return ConfigService::Instance().General;
}

// Whoever reads the log must not be able to play as this player.
void MaskIds(JsonObject value) {
  constexpr std::string_view kIds[] = {"user_id", "session_id", "platform_id", "guest_id", "login_token"};
  for (const JsonObject& element : value.Collection()) MaskIds(element);
  for (const auto& [key, member] : value.Dictionary()) {
    if (std::ranges::find(kIds, key) != std::end(kIds)) {
      value.Replace(key, "***");
    } else {
      MaskIds(member);
    }
  }
}

void LogAnswer(const std::string& command, const std::string& text) {
  if (!General().IsDevelopment || !General().OUTPUT_NETWORK_RESPONSE) return;
  // Parsed anew because MaskIds changes the value in place, while the caller needs the answer with
  // its ids.
  const JsonObject copy = Json::Deserialize(text);
  MaskIds(copy);
  platform::log::Info(command + ": " + Json::Serialize(copy));
}

std::optional<std::string> Decipher(const std::string& text, const std::string& key) {
  if (General().NoEncryptionNetworkResponse) return text;
  std::optional<std::string> plain = EncryptHelper::Decrypt(text, key, General().ENCRYPT_IV);
  // A failed decryption passes through as no value. Only on a phone is the plain text also
  // compressed, and SizeLimit bounds what it may unpack to.
  return plain && IsPhone() ? GzipHelper::Decompress(*plain, HttpRequest::SizeLimit) : plain;
}

}  // namespace

// Members are set up in the order of their declaration, so sessionId and nonce must stay declared
// before key. this->sessionId is the member; the parameter of that name has already been moved
// from.
RpcCaller::CallContext::CallContext(std::string userId, std::string sessionId, RpcCommand command)
    : userId(std::move(userId)),
      sessionId(std::move(sessionId)),
      nonce(EncryptHelper::GetNonce()),
      key(EncryptHelper::GenerateKey(General().ENCRYPT_KEY, this->sessionId, nonce)),
      command(std::move(command)) {
  if (this->userId.empty() || this->sessionId.empty()) {
    throw std::invalid_argument("nobody is logged in for " + this->command.command);
  }
}

std::shared_ptr<HttpRequest> RpcCaller::CallRequest(const CallContext& call) const {
  const std::string text = Json::Serialize(JsonObject(JsonDictionary::Of({
      {"user_id", call.userId},
      {"session_id", call.sessionId},
      {"client_version", version_},
      {"method", call.command.command},
      {"args", call.command.args},
  })));
  const std::string data = General().NoEncryptionNetworkResponse
                               ? text
                               : EncryptHelper::Encrypt(text, call.key, General().ENCRYPT_IV).value();
  // The field named key carries the session id; the key of the call itself is not sent and enters
  // only the hash, behind the data. Session id and nonce stand outside the encrypted part, since
  // the key is derived from them.
  const auto request =
      HttpRequest::PostBytes(url_ + "?_c=" + platform::EncodeQueryValue(call.command.command) +
                                 "&_u=" + platform::EncodeQueryValue(call.userId),
                             Json::Serialize(JsonObject(JsonDictionary::Of({
                                 {"data", data},
                                 {"key", call.sessionId},
                                 {"nonce", call.nonce},
                                 {"hash", EncryptHelper::Md5hex(data + call.key)},
                             }))));
  request->retryable = call.command.retryable;
  return request;
}

JsonObject RpcCaller::CallResponse(const CallContext& call, const std::string& text) {
  if (text.empty()) throw std::runtime_error("response text is null");
  const std::optional<std::string> plain = Decipher(text, call.key);
  if (!plain) throw std::runtime_error("decrypted response is null");
  // Logged before the checks below, so that an answer they reject can be read in the log too.
  LogAnswer(call.command.command, *plain);
  JsonObject answer = Json::Deserialize(*plain);
  if (answer.IsNothing()) throw std::runtime_error("deserialized response is null");
  if (answer.IsPrimitive()) throw std::runtime_error("deserialized response is primitive");
  return answer;
}

}  // namespace Korvath
