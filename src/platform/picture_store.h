#pragma once
#include "platform/living.h"
#include "platform/picture.h"

struct SDL_Renderer;
struct SDL_Texture;

namespace platform {

// The painter's side of a picture: its texture, and the processed copies that stand in for effects.
class PictureStore {
 public:
  // The picture as a texture of the renderer that `device` stands for; nothing when that fails.
  static SDL_Texture* Texture(Picture& picture, SDL_Renderer* renderer, const LifeTag& device);

  static PicturePtr Grey(const PicturePtr& picture);
  static PicturePtr White(const PicturePtr& picture);          // the shape alone
  static PicturePtr Premultiplied(const PicturePtr& picture);  // on black, for multiplying
  static PicturePtr Covered(const PicturePtr& picture, const PicturePtr& cover);
  static PicturePtr Glow(const PicturePtr& picture, const PicturePtr& light);  // light in the picture's shape
};

}  // namespace platform
