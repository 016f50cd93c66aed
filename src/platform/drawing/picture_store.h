#pragma once
#include "platform/drawing/picture.h"
#include "platform/objects/living.h"

struct SDL_Renderer;
struct SDL_Texture;

namespace platform {

// While it lasts, what is drawn is not seen, only got ready: pictures, their copies, letters.
struct Rehearsal {
  Rehearsal() { isOn = true, hasGaps = false; }
  ~Rehearsal() { isOn = false; }
  static inline bool isOn = false;
  static inline bool hasGaps = false;  // a picture was left for a later frame
};

// The painter's side of a picture: its texture, and the processed copies that stand in for effects which the
// graphics interface lacks. Copies are made once and go with their picture.
class PictureStore {
 public:
  // A picture from a file that is known to be whole, decoded when somebody needs its pixels.
  static PicturePtr DecodeLater(std::string bytes, std::string name = {});
  // Whether it can be drawn without a wait (see PicturePixels).
  static bool IsReady(const Picture& picture);

  // The picture as a texture of the renderer that `device` stands for; nothing when that fails.
  static SDL_Texture* Texture(Picture& picture, SDL_Renderer* renderer, const LifeTag& device);

  static const PicturePtr& Half(Picture& picture);  // half as large
  static const PicturePtr& Grey(Picture& picture);
  static const PicturePtr& Shape(Picture& picture);  // white where the picture is opaque
  static PicturePtr Sepia(const Picture& picture);
  static PicturePtr Blurred(const Picture& picture);
  static PicturePtr Covered(Picture& picture, const PicturePtr& cover);
  static PicturePtr Glow(Picture& picture, const PicturePtr& light);  // light in the picture's shape

 private:
  static Picture::Copies& Copies(Picture& picture);
};

}  // namespace platform
