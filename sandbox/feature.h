#pragma once
#include "sandbox/town.h"

namespace sandbox {

// A command with everything that its answer is made from.
struct Call {
  const std::string& command;
  const JsonCollection& args;
  Town& town;              // of the player who asks; what is changed in it is kept
  JsonDictionary account;  // the player as a guest: name, settings, codes
  std::string answers;     // the folder of written answers
  bool isDeed = true;      // missions count it, unless the feature says that nothing was done

  JsonObject Arg(std::size_t at) const { return at < args.Count() ? args.At(at) : JsonObject(); }
  i64 Int(std::size_t at) const { return Arg(at).As<i64>(); }
  std::string Text(std::size_t at) const { return Arg(at).ToString(); }
  std::vector<i64> Ints(std::size_t at) const;  // a list of numbers

  // The body of answers/NAME.json, told from the player's first day.
  JsonObject Written(std::string_view name) const;
};

// Gives the body of the answer. Throwing Refused leaves the town as it was.
using Answerer = JsonObject (*)(Call& call);

// How a file in features/ answers its commands:
//
//   const Commands heroes = {
//       {"CardBox.get_card", [](Call& call) -> JsonObject { return call.town.HeroRecord(call.Int(0)); }},
//   };
class Commands {
 public:
  Commands(std::initializer_list<std::pair<const char*, Answerer>> commands);
  static Answerer Find(std::string_view command);
  static std::vector<std::string> Names();
};

}  // namespace sandbox
