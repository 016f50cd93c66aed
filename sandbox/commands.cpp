#include "sandbox/commands.h"

#include <map>

namespace sandbox {

using Korvath::Json;
using Korvath::JsonCollection;
using Korvath::JsonDictionary;
using Korvath::JsonObject;

namespace {

struct Call {
  JsonCollection args;
  JsonDictionary player;
  JsonDictionary body;
};

const std::map<std::string, void (*)(Call), std::less<>> kCommands = {
    {"General.app_init",
     [](Call call) {
       call.body.Set("user_settings", Json::Deserialize(call.player.GetObject("user_settings").ToString()));
     }},
    {"User.set_guest_name", [](Call call) { call.player.Set("nickname", call.args.At(0)); }},
    {"User.set_user_settings", [](Call call) { call.player.Set("user_settings", call.args.At(0)); }},
};

}  // namespace

void FinishAnswer(const std::string& command, const JsonCollection& args, JsonDictionary player,
                  const JsonObject& answer) {
  const auto own = kCommands.find(command);
  if (own != kCommands.end()) own->second({args, player, answer["body"].Dictionary()});
  JsonDictionary status = answer["user"]["status"].Dictionary();
  if (!status.IsNothing()) status.Set("nickname", player.GetObject("nickname"));
}

}  // namespace sandbox
