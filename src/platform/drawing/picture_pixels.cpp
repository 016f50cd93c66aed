/*
 * Reads the heads of picture files and decodes their pixels into texels multiplied by alpha.
 * PictureHead::Read comes first: it limits the sides, and the buffers of the decoders are sized by
 * its result. PicturePixels then goes from file to texels, directly or through a future that a
 * worker fills. Get finishes whatever is left, waiting if it must, while AreReady starts no more
 * than the frame has time for. That time is counted for all pictures together, in variables shared
 * by this file.
 */
#include "platform/drawing/picture_pixels.h"

#include <SDL_image.h>
#include <png.h>
#include <webp/decode.h>

#include <limits>

#include "platform/log.h"
#include "platform/system/clock.h"
#include "platform/system/worker.h"

namespace platform {

namespace {

// A PNG whose head has been read; without a width where that failed.
struct Png : png_image {
  explicit Png(std::string_view file) : png_image{} {
    version = PNG_IMAGE_VERSION;
    // A width of 0 is the sign of failure that ReadPng and DecodePng look for.
    if (!png_image_begin_read_from_memory(this, file.data(), file.size())) width = 0;
  }
  // Needed because ReadPng stops after the head, when libpng still holds its reading state. A copy
  // would free that state twice, so copying is ruled out.
  ~Png() { png_image_free(this); }
  Png(const Png&) = delete;
};

bool IsPng(std::string_view file) {
  return file.starts_with("\x89PNG");
}

// The number in some bytes, the highest first.
int Number(std::string_view bytes) {
  std::uint32_t value = 0;
  for (const char byte : bytes) value = value << 8 | static_cast<std::uint8_t>(byte);
  return static_cast<int>(value);
}

std::optional<PictureHead> ReadPng(std::string_view file) {
  const Png png(file);
  if (png.width == 0) return std::nullopt;
  return PictureHead{static_cast<int>(png.width), static_cast<int>(png.height)};
}

std::optional<PictureHead> ReadJpeg(std::string_view file) {
  // Walks from segment to segment, after the two bytes that open the file. A length counts its own
  // two bytes but not the marker: a segment at 2 with length 16 leads to 20. The bound keeps the
  // reads up to `at + 8` inside the file.
  for (std::size_t at = 2; at + 9 < file.size(); at += 2 + Number(file.substr(at + 2, 2))) {
    const auto kind = static_cast<std::uint8_t>(file[at + 1]);
    // 0xda starts the compressed data, and the frame with the size has to come before it.
    if (file[at] != '\xff' || kind == 0xda) return std::nullopt;
    // 0xc4, 0xc8 and 0xcc lie in the range of the frames but are none: they stand for Huffman
    // tables, a reserved marker and arithmetic coding settings.
    const bool isFrame = kind >= 0xc0 && kind <= 0xcf && kind != 0xc4 && kind != 0xc8 && kind != 0xcc;
    // In a frame the height stands before the width.
    if (isFrame) return PictureHead{Number(file.substr(at + 7, 2)), Number(file.substr(at + 5, 2))};
  }
  return std::nullopt;
}

std::optional<PictureHead> ReadWebP(std::string_view file) {
  PictureHead head;
  const bool isWhole =
      WebPGetInfo(reinterpret_cast<const std::uint8_t*>(file.data()), file.size(), &head.width, &head.height);
  return isWhole ? std::optional(head) : std::nullopt;
}

std::optional<PictureHead> ReadHead(std::string_view file) {
  if (IsPng(file)) return ReadPng(file);
  if (file.starts_with("\xff\xd8\xff")) return ReadJpeg(file);
  return ReadWebP(file);
}

Texels DecodePng(std::string_view file, const PictureHead& head) {
  Png png(file);
  // Set before the reading is finished, since libpng converts to this format then; Multiply needs
  // four bytes a pixel in this order.
  png.format = PNG_FORMAT_RGBA;
  std::vector<std::uint8_t> pixels(static_cast<std::size_t>(head.width) * head.height * 4);
  if (png.width == 0 || !png_image_finish_read(&png, nullptr, pixels.data(), 0, nullptr)) return {};
  Texels texels(pixels.size() / 4);
  for (std::size_t i = 0; i < texels.size(); ++i) texels[i] = Multiply(&pixels[i * 4]);
  return texels;
}

Texels DecodeOther(std::string_view file, const PictureHead& head) {
  SDL_RWops* const source = SDL_RWFromConstMem(file.data(), static_cast<int>(file.size()));
  const auto load = file.starts_with("RIFF") ? IMG_LoadWEBP_RW : IMG_LoadJPG_RW;
  const std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)> loaded(load(source), SDL_FreeSurface);
  // The loaders leave the source open. It can go now, as the surface has its own pixels.
  SDL_RWclose(source);
  const std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)> surface(
      loaded ? SDL_ConvertSurfaceFormat(loaded.get(), SDL_PIXELFORMAT_RGBA32, 0) : nullptr, SDL_FreeSurface);
  // The loops below trust the size in the head, so a surface of another size counts as damaged.
  if (!surface || surface->w != head.width || surface->h != head.height) return {};
  Texels texels(static_cast<std::size_t>(head.width) * head.height);
  std::uint32_t* next = texels.data();
  for (int y = 0; y < head.height; ++y) {
    // Rows may be padded, so they are `pitch` bytes apart and not always width * 4.
    const std::uint8_t* row =
        static_cast<const std::uint8_t*>(surface->pixels) + static_cast<std::size_t>(y) * surface->pitch;
    for (int x = 0; x < head.width; ++x) *next++ = Multiply(row + x * 4);
  }
  return texels;
}

double decodingTime = std::numeric_limits<double>::infinity();  // of each frame
double spent = 0;                                               // in this one
std::uint64_t spendingFrame = 0;

}  // namespace

std::uint32_t Multiply(const std::uint8_t* pixel) {
  const std::uint32_t alpha = pixel[3];
  if (alpha == 0) return 0;
  // Rounds to the nearest: 200 at alpha 128 gives (25600 + 127) / 255 = 100.
  const auto part = [&](int i) { return alpha == 255 ? pixel[i] : (pixel[i] * alpha + 127) / 255; };
  return part(0) | part(1) << 8 | part(2) << 16 | alpha << 24;
}

std::optional<PictureHead> PictureHead::Read(std::string_view file, const std::string& name) {
  constexpr int kLargest = 4096;  // pixels a side
  std::optional<PictureHead> head = ReadHead(file);
  if (!head) return std::nullopt;
  const auto fits = [](int side) { return side > 0 && side <= kLargest; };
  if (!fits(head->width) || !fits(head->height)) {
    log::Warning("the picture " + name + " is too large");
    return std::nullopt;
  }
  // 144 dots an inch, in dots a metre, before the pixels; a JPEG of ours has the same words in a remark.
  constexpr std::string_view kTwiceAsLarge("pHYs\0\0\x16\x25\0\0\x16\x25\1", 13);
  // Looks only in front of the pixels of a PNG. Where there is no IDAT, `find` gives npos and the
  // whole file is searched.
  if (file.substr(0, file.find("IDAT")).find(kTwiceAsLarge) != file.npos) head->pixelsPerUnit = 200;
  return head;
}

Texels PicturePixels::Decode(std::string_view file, const PictureHead& head) {
  return IsPng(file) ? DecodePng(file, head) : DecodeOther(file, head);
}

void PicturePixels::Take(Texels texels) {
  // Fills in transparent texels of the promised size, because users of the picture index by its
  // width and height. The state then holds texels, so the warning comes once.
  if (texels.empty()) {
    log::Warning("the picture " + name_ + " is damaged");
    texels.resize(static_cast<std::size_t>(head_.width) * head_.height);
  }
  state_ = std::move(texels);
}

Texels& PicturePixels::Get() {
  if (const auto* file = std::get_if<File>(&state_)) {
    // Decode is done with the file before Take replaces the state that holds it.
    Take(Decode(*file, head_));
  } else if (auto* decoding = std::get_if<std::future<Texels>>(&state_)) {
    // A future gives its result once; Take puts the texels in its place right away.
    Take(decoding->get());
  }
  return std::get<Texels>(state_);
}

bool PicturePixels::AreReady() {
  if (std::holds_alternative<Texels>(state_)) return true;
  if (const auto* decoding = std::get_if<std::future<Texels>>(&state_)) {
    if (!Worker::IsDone(*decoding)) return false;
    Get();
    return true;
  }
  constexpr int kLarge = 1 << 17;  // pixels; about two milliseconds
  // 512 × 512 pixels go to the worker, 256 × 256 are decoded here.
  if (Worker::isWanted && head_.width * head_.height > kLarge) {
    // The worker and the frames would set the library up at the same time.
    [[maybe_unused]] static const int known = IMG_Init(IMG_INIT_JPG | IMG_INIT_WEBP);
    static Worker worker;
    // The bytes move into the task, which therefore needs nothing of this object while it runs.
    state_ =
        worker.Run([file = std::get<File>(std::move(state_)), head = head_] { return Decode(file, head); });
    return false;
  }
  // The first call in a new frame finds an older frame number and starts the count again.
  if (std::exchange(spendingFrame, Clock::FrameCount()) != Clock::FrameCount()) spent = 0;
  // The first picture of a frame always passes, even with a limit of 0. With a limit of 4 ms and
  // pictures of 3 ms, two are decoded and the third waits.
  if (spent > 0 && spent >= decodingTime) return false;
  const auto start = std::chrono::steady_clock::now();
  Get();
  spent += std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
  return true;
}

std::size_t PicturePixels::Bytes() const {
  const auto* texels = std::get_if<Texels>(&state_);
  return texels ? texels->size() * sizeof(texels->front()) : 0;
}

void PicturePixels::SetDecodingTime(double seconds) {
  decodingTime = seconds;
  // Without a limit the worker is off too, so AreReady decodes even large pictures on the spot.
  Worker::isWanted = !std::isinf(seconds);
}

}  // namespace platform
