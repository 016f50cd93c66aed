#pragma once
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/geometry.h"

namespace platform {

class Picture;
enum class Blend : std::uint8_t;

// "normal", "add", "layer", "erase", "alpha", "multiply", "screen" or "subtract"; any other name is normal.
Blend MovieBlend(std::string_view name);

// Where a part of a clip stands and what it looks like at one frame.
struct MoviePose {
  int frame = 1;
  Vec2 at;
  Vec2 scale{1, 1};
  float rotation = 0, alpha = 1;
  Color color;
  Blend blend{};
};

struct MoviePart {
  enum class Kind : std::uint8_t { Picture, Shape, Text, Clip };
  Kind kind = Kind::Shape;
  std::string what;  // the picture's name, the text or the clip's name
  std::string name;  // of the instance, for a clip
  Vec2 pivot{0.5f, 0.5f};
  float size = 20;
  std::vector<Vec2> corners;
  std::vector<Color> colors;
  int from = 1, to = 1;
  std::vector<MoviePose> keys;  // at least one, in the order of their frames

  bool StandsAt(int frame) const { return frame >= from && frame <= to; }
  MoviePose PoseAt(int frame) const;
};

struct MovieClip {
  std::string name;
  int frames = 1;
  std::map<std::string, int, std::less<>> labels;
  std::map<int, bool> plays;  // at these frames it starts, or stops
  std::map<int, int> jumps;   // what follows these frames, in place of the next one
  std::vector<MoviePart> parts;
};

// What movies are made from. Files are read once and shared.
struct MovieFile {
  float frameRate = 30;
  MovieClip root;
  std::vector<MovieClip> clips;
  std::map<std::string, std::shared_ptr<Picture>, std::less<>> textures;
  bool standIn = false;

  MovieFile() = default;
  MovieFile(const MovieFile&) = delete;
  MovieFile& operator=(const MovieFile&) = delete;
  ~MovieFile();  // gives the textures back
  const MovieClip* Find(std::string_view clip) const;

  // Where all movies come from. A movie's textures are asked for by the movie's folder and their name.
  struct Loaders {
    std::function<std::optional<std::string>(const std::string& path)> data;
    std::function<std::shared_ptr<Picture>(const std::string& path)> texture;
    std::function<void(const std::shared_ptr<Picture>& texture)> releaseTexture;
  };
  static void SetLoaders(Loaders loaders);

  // Nothing when the file is missing, or damaged, which is reported.
  static std::shared_ptr<const MovieFile> Load(const std::string& path);
  // Shows nothing, lasts so many frames, and has every clip that is asked for.
  static std::shared_ptr<const MovieFile> StandIn(int frames);
  // Whatever still plays keeps its own.
  static void ForgetAll();
};

}  // namespace platform
