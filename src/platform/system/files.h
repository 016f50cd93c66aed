#pragma once
#include <optional>
#include <string>
#include <string_view>

// Whole files under the application's own folder. What goes wrong is logged as a warning and answered.
namespace platform::files {

// Where everything lies that must outlive the program; made, for its owner only, when first asked for.
const std::string& DataFolder();
// Where downloads lie: whatever is deleted there comes again.
std::string CacheFolder();
// Empty for the place where the desktop keeps such data.
void SetDataFolder(std::string folder);

// Nothing when there is no such file or it cannot be read.
std::optional<std::string> Read(const std::string& path);

// After a crash or on a full disk the file still holds all of its old or all of its new content. Only its
// owner can read it. Missing folders are made.
[[nodiscard]] bool Replace(const std::string& path, std::string_view content);
[[nodiscard]] bool Append(const std::string& path, std::string_view content);

// Also for what cannot be looked at just now.
bool Exists(const std::string& path);
// True when no such file is left.
bool Delete(const std::string& path);

// Keeps a file under another name that tells why, for whoever can still save something from it. True when it
// has made way.
bool SetAside(const std::string& path, const std::string& why = "damaged");

bool MakeFolder(const std::string& path);

// Whether a small file could be written there.
bool HasRoom(const std::string& folder);

// From now until this program ends no other one gets the folder: two writers would lose each other's files.
// What an earlier one has left unfinished is removed. Waits this long for one that is just ending.
[[nodiscard]] bool Claim(const std::string& folder, double patience = 2);

}  // namespace platform::files
