#pragma once
#include "sandbox/feature.h"

namespace test {

// For a fixture that asks a town's server without a client between. Behind a standing clock the town begins
// on that day.
class InTown {
 protected:
  using JsonObject = sandbox::JsonObject;

  explicit InTown(std::string_view begun = "player") : town(sandbox::Town::Begin(begun)) {}

  JsonObject Ask(const std::string& command, std::vector<JsonObject> args = {}) {
    return Ask(town, command, std::move(args));
  }
  JsonObject Ask(sandbox::Town& asked, const std::string& command, std::vector<JsonObject> args = {}) {
    const sandbox::JsonCollection list = sandbox::JsonCollection::Of(std::move(args));
    sandbox::Call call{command, list, asked, account, SANDBOX_ANSWERS};
    return sandbox::Commands::Find(command)(call);
  }

  sandbox::Town town;
  sandbox::JsonDictionary account = sandbox::JsonDictionary::Of({{"user_id", 10001}, {"nickname", "灯火"}});
};

}  // namespace test
