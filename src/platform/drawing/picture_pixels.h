#pragma once
#include <cstdint>
#include <future>
#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace platform {

// What a picture's file says in front of its pixels.
struct PictureHead {
  int width = 0, height = 0;
  float pixelsPerUnit = 100;  // see Picture

  // Of a PNG, JPEG or WebP. Nothing when the bytes are none of these, and with a warning when it asks for
  // more than any picture needs: some files of a few KB ask for gigabytes.
  static std::optional<PictureHead> Read(std::string_view file, const std::string& name);
};

// Multiplied by their alpha as painters use them, red in the lowest byte, the top row first.
using Texels = std::vector<std::uint32_t>;
std::uint32_t Multiply(const std::uint8_t* pixel);  // red, green, blue, alpha

// The pixels of one picture: still in its file, on their way on another thread, or here.
class PicturePixels {
 public:
  explicit PicturePixels(Texels texels) : state_(std::move(texels)) {}
  PicturePixels(std::string file, const PictureHead& head, std::string name)
      : state_(std::move(file)), head_(head), name_(std::move(name)) {}

  // None when the file is damaged.
  static Texels Decode(std::string_view file, const PictureHead& head);

  // Whether they are here. Decodes them first, unless this frame has spent its time on others; large ones are
  // decoded beside the frames.
  bool AreReady();
  // Waits for them where need be. Those of a damaged file are transparent.
  Texels& Get();
  std::size_t Bytes() const;

  // How long each frame may decode; it always takes one picture. Until this is called there is no limit.
  static void SetDecodingTime(double seconds);

 private:
  using File = std::string;
  void Take(Texels texels);

  std::variant<Texels, File, std::future<Texels>> state_;
  PictureHead head_;  // these two only of a file
  std::string name_;
};

}  // namespace platform
