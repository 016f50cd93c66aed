/*
 * Builds the request for one call without sending it, then opens the envelope again with the
 * call's own key to compare what a server would read.
 */
#include "net/rpc_caller.h"

#include <gtest/gtest.h>

#include "core/config_service.h"
#include "core/encrypt_helper.h"
#include "net/http_requester.h"

namespace Korvath {
namespace {

using AssetBundleManager::EncryptHelper;

// The local server needs less than a real one may.
TEST(RpcCaller, ARequestTellsAllThatAServerReads) {
  const RpcCommand command{"Item.use", JsonCollection::Of({3, "a&b"})};
  const RpcCaller::CallContext call("100 1", "session", command);
  const auto request = RpcCaller("http://game/raw/", "1.2.3").CallRequest(call);
  // The user's space is escaped in the address, while the encrypted data keeps it plain.
  EXPECT_EQ(request->url, "http://game/raw/?_c=Item.use&_u=100%201");

  const JsonObject envelope = Json::Deserialize(request->postData.value());
  const std::string data = envelope["data"].ToString();
  EXPECT_EQ(envelope["key"].ToString(), "session");
  EXPECT_EQ(envelope["nonce"].ToString(), call.nonce);
  // The hash covers the encrypted text followed by the key, so it has to be taken from the data
  // exactly as sent.
  EXPECT_EQ(envelope["hash"].ToString(), EncryptHelper::Md5hex(data + call.key));
  EXPECT_EQ(envelope.Dictionary().Count(), 4u);
  // Compared as text, so the order of the fields counts too.
  EXPECT_EQ(EncryptHelper::Decrypt(data, call.key, ConfigService::Instance().General.ENCRYPT_IV),
            R"({"user_id":"100 1","session_id":"session","client_version":"1.2.3",)"
            R"("method":"Item.use","args":[3,"a&b"]})");
}

}  // namespace
}  // namespace Korvath
