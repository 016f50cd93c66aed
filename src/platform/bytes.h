#pragma once
#include <cstdint>
#include <span>
#include <string_view>
#include <vector>

namespace platform {

// Bytes are never text: what is deciphered, packed or downloaded becomes text only where somebody says so.
using Bytes = std::vector<std::uint8_t>;
using ByteView = std::span<const std::uint8_t>;

// Both look at the same memory, nothing is copied.
inline ByteView AsBytes(std::string_view text) {
  return {reinterpret_cast<const std::uint8_t*>(text.data()), text.size()};
}
inline std::string_view AsText(ByteView bytes) {
  return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
}

}  // namespace platform
