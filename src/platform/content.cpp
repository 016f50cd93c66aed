#include "platform/content.h"

#include <filesystem>

#include "platform/files.h"
#include "platform/log.h"

namespace platform {

namespace {

std::string& ChosenFolder() {
  static std::string folder;
  return folder;
}

std::map<std::string, SpritePtr, std::less<>>& Sprites() {
  static std::map<std::string, SpritePtr, std::less<>> sprites;
  return sprites;
}

// A built program lies somewhere below the folder that "content" stands in, an installed one beside it.
std::string FindFolder() {
  std::error_code error;
  std::filesystem::path place = std::filesystem::read_symlink("/proc/self/exe", error);
  while (place.has_relative_path()) {
    place = place.parent_path();
    if (std::filesystem::is_directory(place / "content", error)) return place / "content";
  }
  log::Warning("there is no folder \"content\" above the program");
  return "content";
}

bool StaysInside(std::string_view path) {
  const std::filesystem::path parts(path);
  return parts.is_relative() && std::ranges::find(parts, "..") == parts.end();
}

}  // namespace

void Content::SetFolder(std::string folder) {
  ChosenFolder() = std::move(folder);
  Sprites().clear();
}

const std::string& Content::Folder() {
  std::string& folder = ChosenFolder();
  if (folder.empty()) folder = FindFolder();
  return folder;
}

std::optional<std::string> Content::Read(std::string_view path) {
  if (!StaysInside(path)) {
    log::Warning("refused to read outside the content: " + std::string(path));
    return {};
  }
  return files::Read(Folder() + "/" + std::string(path));
}

SpritePtr Content::Sprite(std::string_view name) {
  const auto known = Sprites().find(name);
  if (known != Sprites().end()) return known->second;
  const std::optional<std::string> file = Read("pictures/" + std::string(name) + ".png");
  SpritePtr sprite = file ? platform::Sprite::Whole(Picture::Decode(*file)) : nullptr;
  if (!sprite) log::Warning("there is no picture \"" + std::string(name) + "\"");
  return Sprites()[std::string(name)] = std::move(sprite);
}

}  // namespace platform
