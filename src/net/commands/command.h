#pragma once
#include <cstdint>
#include <string>
#include <type_traits>
#include <vector>

#include "net/rpc_command.h"

// Every command that the game server knows, one line each:
//   static constexpr Once<void(i64 expeditionId, i32 deckIndex, i64 needMoney)> Depart{"Expedition.depart"};
// Calling it packs the arguments in their order: Commands::Expedition::Depart(id, deck, price).
namespace Korvath::Commands {

using i32 = std::int32_t;
using i64 = std::int64_t;
using Text = std::string;

namespace detail {

template <class T>
JsonObject ToJson(const T& value) {
  return value;
}
template <class T>
JsonObject ToJson(const std::vector<T>& values) {
  return JsonCollection::Of(std::vector<JsonObject>(values.begin(), values.end()));
}

}  // namespace detail

template <bool retryable, class Signature>
struct Command;

template <bool retryable, class... Args>
struct Command<retryable, void(Args...)> {
  const char* name;
  RpcCommand operator()(const std::type_identity_t<Args>&... args) const {
    return {name, JsonCollection::Of({detail::ToJson(args)...}), retryable};
  }
};

template <class Signature>
using Once = Command<false, Signature>;
// May be sent again when no answer came in time.
template <class Signature>
using Retryable = Command<true, Signature>;

}  // namespace Korvath::Commands
