#pragma once
#include <SDL.h>

#include "platform/drawing/picture_pixels.h"
#include "platform/drawing/picture_store.h"

// What only a picture and its painter's side know of it.
namespace platform {

// Channels as painters use them: multiplied by alpha, red in the lowest byte.
struct Texel {
  int r, g, b, a;
};

inline Texel Unpack(std::uint32_t value) {
  return {static_cast<int>(value & 255), static_cast<int>(value >> 8 & 255),
          static_cast<int>(value >> 16 & 255), static_cast<int>(value >> 24)};
}

inline std::uint32_t Pack(Texel t) {
  return static_cast<std::uint32_t>(t.r) | static_cast<std::uint32_t>(t.g) << 8 |
         static_cast<std::uint32_t>(t.b) << 16 | static_cast<std::uint32_t>(t.a) << 24;
}

struct Picture::Uploaded {
  SDL_Texture* texture = nullptr;
  LifeTag device;
  Filter filter = Filter::Smooth;
  SDL_Rect changed{};
  ~Uploaded() {
    if (texture && device.IsAlive()) SDL_DestroyTexture(texture);
  }
};

struct Picture::Copies {
  PicturePtr half, grey, shape;
  struct Pair {
    std::weak_ptr<Picture> other;
    PicturePtr result;
  };
  std::vector<Pair> covered, glow;
};

}  // namespace platform
