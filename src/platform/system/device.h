#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "platform/objects/callback.h"

// What the machine says about itself: "N/A" or 0 where it says nothing.
namespace platform::device {

inline constexpr const char* kProductName = "Korvath";
// For the player, when a program could not claim its folder: another one has it, or nobody can write there.
const char* WhyNotClaimed(const std::string& folder);

std::string OperatingSystem();
std::string Model();
std::string Processor();
std::string GraphicsDevice();
std::int32_t SystemMemoryMegabytes();
std::int32_t GraphicsMemoryMegabytes();
std::int64_t UsedMemoryBytes();  // by this program

// Whether any network but the machine's own is up.
bool IsNetworkReachable();

// An address was handed to the system, which found no browser for it.
Event<>& NothingOpened();

// Shows a web address in the system's browser. False for what is refused: anything but http and https, save
// the scheme that the caller's own settings name for a store page. The address is never logged: it can hold a
// session.
bool OpenAddress(const std::string& address, std::string_view storeScheme = {});

// While on, opened addresses are only noted down. Switching empties the list.
void RecordAddresses(bool on);
const std::vector<std::string>& RecordedAddresses();

}  // namespace platform::device
