#pragma once
#include <memory>
#include <string>
#include <vector>

#include "platform/drawing/picture.h"
#include "platform/geometry.h"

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
  // `name` is a resource name. Faces live as long as the program.
  static Font& Get(const std::string& name, bool bold, bool italic);
  // A number for copies of a letter at these offsets (pixels, y up), drawn as one glyph. 0 is the letter
  // itself.
  static int CopiesAt(const std::vector<Vec2>& offsets);

  // This face, or the default one for a letter that only that has.
  Font& For(char32_t letter);
  bool IsMissing() const;
  // Without a Japanese font nearly every text is drawn as boxes.
  static bool WritesJapanese();
  float Advance(char32_t letter);  // for size 1
  const Glyph& Draw(char32_t letter, int pixels, int copies = 0);

  Font(const std::string& family, bool bold, bool italic);
  ~Font();

 private:
  struct Inner;
  std::unique_ptr<Inner> inner_;
};

}  // namespace platform
