#pragma once
#include <memory>
#include <string>
#include <vector>

#include "platform/geometry.h"
#include "platform/picture.h"

namespace platform {

// A letter ready to be drawn: a part of a glyph picture and where it goes from the pen's place, in pixels,
// x to the right and y up.
struct Glyph {
  PicturePtr picture;
  Rect texture;  // 0 to 1 from the lower left corner
  Rect place;
};

// One face of a font. Without a font file it knows widths and draws nothing.
class Font {
 public:
  // Faces live as long as the program. `name` is a resource name.
  static Font& Get(const std::string& name, bool bold, bool italic);
  static void SetFamily(const std::string& name, const std::string& family);

  bool IsMissing() const;
  float Advance(char32_t letter);  // for size 1
  // Copies of the letter at all `offsets` (pixels, y up) in one glyph; none: the letter itself.
  const Glyph& Draw(char32_t letter, int pixels, const std::vector<Vec2>* offsets = nullptr);

  Font(const std::string& name, bool bold, bool italic);
  ~Font();

 private:
  struct Inner;
  std::unique_ptr<Inner> inner_;
};

}  // namespace platform
