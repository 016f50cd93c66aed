#include "platform/system/content.h"

#include <cstdlib>
#include <filesystem>
#include <map>

#include "platform/drawing/picture_store.h"
#include "platform/log.h"
#include "platform/objects/layout.h"
#include "platform/system/files.h"

namespace platform {

namespace {

// Beside the program, or above it where it stands in a build folder.
std::string FindFolder() {
  if (const char* chosen = std::getenv("KORVATH_CONTENT"); chosen && *chosen) return chosen;
  std::error_code error;
  std::filesystem::path at = std::filesystem::read_symlink("/proc/self/exe", error).parent_path();
  for (int level = 0; level < 5 && !at.empty(); ++level, at = at.parent_path()) {
    if (std::filesystem::is_directory(at / "content", error)) return (at / "content").string();
  }
  return "content";
}

std::string& TheFolder() {
  static std::string folder = FindFolder();
  return folder;
}

std::map<std::string, SpritePtr, std::less<>>& Sprites() {
  static std::map<std::string, SpritePtr, std::less<>> sprites;
  return sprites;
}

Content::Downloads& TheDownloads() {
  static Content::Downloads downloads;
  return downloads;
}

// Without folders of its own choosing: no step up, no root, no hidden name.
bool StaysInside(std::string_view path) {
  if (path.empty() || path.find('\0') != path.npos) return false;
  for (const auto& part : std::filesystem::path(path)) {
    if (part.empty() || part.native()[0] == '.' || part.native()[0] == '/') return false;
  }
  return true;
}

std::map<std::string, std::string, std::less<>>& LayoutFiles() {
  static std::map<std::string, std::string, std::less<>> files;
  return files;
}

std::string ReadLayout(std::string_view name) {
  const std::string path = Content::LayoutFile(name);
  return path.empty() ? "" : Content::Read(path).value_or("");
}

}  // namespace

void Content::SetFolder(std::string folder) {
  TheFolder() = folder.empty() ? FindFolder() : std::move(folder);
  Sprites().clear();
  LayoutFiles().clear();
}

const std::string& Content::Folder() {
  return TheFolder();
}

std::string Content::LayoutFile(std::string_view name) {
  std::map<std::string, std::string, std::less<>>& files = LayoutFiles();
  if (files.empty()) {
    std::error_code error;
    const std::filesystem::path folder = TheFolder();
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder / "layouts", error)) {
      const std::filesystem::path& file = entry.path();
      if (file.extension() == ".json") files[file.stem()] = file.lexically_relative(folder);
    }
  }
  const auto known = files.find(name);
  return known == files.end() ? "" : known->second;
}

void Content::UseLayouts() {
  Layouts::SetSource(ReadLayout);
}

std::optional<std::string> Content::Read(std::string_view path) {
  if (!StaysInside(path)) {
    log::Warning("content: \"" + std::string(path) + "\" is no path in the content folder");
    return std::nullopt;
  }
  for (const std::string& place : Places(TheFolder())) {
    const std::string file = place + "/" + std::string(path);
    std::error_code error;
    if (std::filesystem::is_regular_file(file, error)) return files::Read(file);
  }
  return std::nullopt;
}

SpritePtr Content::Sprite(std::string_view name) {
  auto known = Sprites().find(name);
  const bool isNew = known == Sprites().end();
  if (isNew) {
    known = Sprites().emplace(name, nullptr).first;
    if (auto bytes = Read("pictures/" + std::string(name) + ".png")) {
      known->second =
          platform::Sprite::Whole(PictureStore::DecodeLater(std::move(*bytes), std::string(name)));
    }
  }
  if (known->second) return known->second;
  // Not kept: it goes with its bundle, which may still come.
  const auto downloaded = TheDownloads().picture;
  if (SpritePtr sprite = downloaded ? downloaded(name) : nullptr) return sprite;
  if (isNew) log::Warning("there is no picture \"" + std::string(name) + "\"");
  return nullptr;
}

void Content::ForgetUnused() {
  constexpr std::size_t kSmall = 1 << 20;  // bytes; what all screens use stays
  std::erase_if(Sprites(), [](const auto& entry) {
    const SpritePtr& sprite = entry.second;
    return sprite && sprite.use_count() == 1 && sprite->Texture().use_count() == 1 &&
           static_cast<std::size_t>(sprite->Texture()->Width()) * sprite->Texture()->Height() * 4 > kSmall;
  });
}

std::string Content::Controller(std::string_view name) {
  if (auto shipped = Read("animators/" + std::string(name) + ".json")) return std::move(*shipped);
  const auto downloaded = TheDownloads().controller;
  return downloaded ? downloaded(name) : "";
}

void Content::UseDownloads(Downloads downloads) {
  TheDownloads() = downloads;
}

}  // namespace platform
