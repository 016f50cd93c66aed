/*
 * Keeps pictures as texels multiplied by their alpha, and cuts sprites out of them. Decode and
 * Make both end in MakeMultiplied, which checks the size; Pixels and At divide the alpha out
 * again, and EncodePng builds on Pixels. A picture enters itself in a list by its id when it is
 * made and leaves it when it is destroyed. Paste changes the texels, drops the copies derived from
 * them and notes the area that the texture still has to receive.
 */
#include "platform/drawing/picture.h"

#include <png.h>

#include <algorithm>
#include <fstream>
#include <map>

#include "platform/drawing/picture_parts.h"

namespace platform {

namespace {

// Never destroyed: some pictures last until the exit.
std::map<int, const Picture*>& Pictures() {
  static auto& pictures = *new std::map<int, const Picture*>;
  return pictures;
}

// Ids only grow, so the map, sorted by id, lists pictures in the order of their making.
int NextId() {
  static int last = 0;
  return ++last;
}

// The reverse of Multiply, rounded: 64 at alpha 128 becomes (64 * 255 + 64) / 128 = 128. A channel
// above its alpha is held at 255. At alpha 0 the colour is lost and comes back as black.
void Divide(std::uint32_t texel, std::uint8_t* pixel) {
  const Texel t = Unpack(texel);
  const auto whole = [&](int value) {
    return static_cast<std::uint8_t>(t.a == 0 ? 0 : std::min((value * 255 + t.a / 2) / t.a, 255));
  };
  pixel[0] = whole(t.r);
  pixel[1] = whole(t.g);
  pixel[2] = whole(t.b);
  pixel[3] = static_cast<std::uint8_t>(t.a);
}

}  // namespace

Picture::Picture(int width, int height, PicturePixels pixels)
    : id_(NextId()), width_(width), height_(height), pixels_(new PicturePixels(std::move(pixels))) {
  // A bare pointer that keeps nothing alive; the destructor takes it out again.
  Pictures().emplace(id_, this);
}

Picture::~Picture() {
  Pictures().erase(id_);
}

std::vector<const Picture*> Picture::Every() {
  std::vector<const Picture*> pictures;
  for (const auto& [id, picture] : Pictures()) pictures.push_back(picture);
  return pictures;
}

const std::uint32_t* Picture::Texels() const {
  return pixels_->Get().data();
}

std::size_t Picture::Bytes() const {
  return pixels_->Bytes();
}

PicturePtr Picture::Decode(std::string_view bytes, std::string name) {
  const auto head = PictureHead::Read(bytes, name);
  if (!head) return nullptr;
  // A damaged file yields no texels, which fail the size check in MakeMultiplied and so give null
  // here.
  PicturePtr picture = MakeMultiplied(head->width, head->height, PicturePixels::Decode(bytes, *head));
  if (!picture) return nullptr;
  picture->name_ = std::move(name);
  picture->pixelsPerUnit = head->pixelsPerUnit;
  return picture;
}

PicturePtr Picture::Make(int width, int height, const std::vector<std::uint8_t>& pixels) {
  // The signs are tested first, because a negative size would turn into a huge one in the cast.
  // The cast comes before the product, so that it is not counted in int.
  if (width <= 0 || height <= 0 || pixels.size() != static_cast<std::size_t>(width) * height * 4)
    return nullptr;
  std::vector<std::uint32_t> texels(pixels.size() / 4);
  for (std::size_t i = 0; i < texels.size(); ++i) texels[i] = Multiply(&pixels[i * 4]);
  return MakeMultiplied(width, height, std::move(texels));
}

PicturePtr Picture::MakeMultiplied(int width, int height, std::vector<std::uint32_t> texels) {
  if (width <= 0 || height <= 0 || texels.size() != static_cast<std::size_t>(width) * height) return nullptr;
  return PicturePtr(new Picture(width, height, PicturePixels(std::move(texels))));
}

std::vector<std::uint8_t> Picture::Pixels() const {
  const auto& texels = pixels_->Get();
  std::vector<std::uint8_t> pixels(texels.size() * 4);
  for (std::size_t i = 0; i < texels.size(); ++i) Divide(texels[i], &pixels[i * 4]);
  return pixels;
}

Color Picture::At(int x, int y) const {
  if (x < 0 || y < 0 || x >= width_ || y >= height_) return {0, 0, 0, 0};
  std::uint8_t pixel[4];
  Divide(Texels()[static_cast<std::size_t>(y) * width_ + x], pixel);
  return {pixel[0] / 255.0f, pixel[1] / 255.0f, pixel[2] / 255.0f, pixel[3] / 255.0f};
}

void Picture::Paste(int x, int y, int width, int height, const std::uint8_t* pixels) {
  const int left = std::max(x, 0), top = std::max(y, 0);
  const int right = std::min(x + width, width_), bottom = std::min(y + height, height_);
  if (left >= right || top >= bottom) return;
  // Get first decodes a picture that is still in its file, so no later decoding can overwrite what
  // is pasted.
  auto& texels = pixels_->Get();
  for (int row = top; row < bottom; ++row) {
    // `pixels` always describes the full width and height, even where a part is cut off. With x =
    // -3, `left` is 0 and each row starts 3 pixels, or 12 bytes, further in.
    const std::uint8_t* from = pixels + (static_cast<std::size_t>(row - y) * width + (left - x)) * 4;
    std::uint32_t* to = &texels[static_cast<std::size_t>(row) * width_ + left];
    for (int column = left; column < right; ++column, from += 4) *to++ = Multiply(from);
  }
  // Half, grey and the other copies were made from the old texels.
  copies_.reset();
  // Without a texture there is nothing to note: the first upload sends the whole picture.
  if (!uploaded_) return;
  const SDL_Rect area{left, top, right - left, bottom - top};
  // Grows one rectangle around all changes since the last upload; an empty one simply becomes
  // `area`.
  SDL_UnionRect(&uploaded_->changed, &area, &uploaded_->changed);
}

std::string Picture::EncodePng() const {
  const std::vector<std::uint8_t> pixels = Pixels();
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  image.width = width_;
  image.height = height_;
  image.format = PNG_FORMAT_RGBA;
  // An upper bound for the buffer. Writing sets `size` to the true length, to which the string is
  // then cut; a failure leaves it empty.
  png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
  std::string bytes(size, '\0');
  const bool isWritten = png_image_write_to_memory(&image, bytes.data(), &size, 0, pixels.data(), 0, nullptr);
  bytes.resize(isWritten ? size : 0);
  return bytes;
}

bool Picture::SavePng(const std::string& path) const {
  const std::string bytes = EncodePng();
  std::ofstream file(path, std::ios::binary);
  // Flushed so that a failed write shows in `file.good()` and not just when the file closes.
  file.write(bytes.data(), static_cast<std::streamsize>(bytes.size())).flush();
  return !bytes.empty() && file.good();
}

SpritePtr Sprite::Whole(PicturePtr picture) {
  if (!picture) return nullptr;
  const Cut all{0, 0, picture->Width(), picture->Height()};
  // Read before `picture` is moved away in the call below.
  const float pixelsPerUnit = picture->pixelsPerUnit;
  return Make(std::move(picture), all, {0.5f, 0.5f}, {}, pixelsPerUnit);
}

SpritePtr Sprite::Make(PicturePtr picture, Cut cut, Vec2 pivot, Border border, float pixelsPerUnit,
                       float overhang) {
  if (!picture) return nullptr;
  const int left = std::clamp(cut.x, 0, picture->Width()), top = std::clamp(cut.y, 0, picture->Height());
  // `left` as the lower bound makes a negative width 0. In a picture 100 wide, a cut at 90 with a
  // width of 20 keeps 10.
  const int right = std::clamp(cut.x + cut.width, left, picture->Width());
  const int bottom = std::clamp(cut.y + cut.height, top, picture->Height());
  std::shared_ptr<Sprite> sprite(new Sprite);
  sprite->picture_ = std::move(picture);
  sprite->cut_ = {left, top, right - left, bottom - top};
  sprite->pivot_ = pivot;
  sprite->border_ = border;
  // NativeSize divides by this, so it must be above 0.
  sprite->pixelsPerUnit_ = pixelsPerUnit > 0 ? pixelsPerUnit : 100;
  sprite->overhang_ = overhang;
  return sprite;
}

Rect Sprite::TextureRect() const {
  const float width = picture_->Width(), height = picture_->Height();
  // Cuts count from the top, texture coordinates from the bottom: the top 25 rows of 100 start at
  // 1 - 25 / 100 = 0.75.
  return {cut_.x / width, 1 - (cut_.y + cut_.height) / height, cut_.width / width, cut_.height / height};
}

Material::Material(Look look)
    : look(look), tint(look == Look::Figure ? Color{0, 0, 0, 1} : Color{}), additive{0, 0, 0, 0} {}

// Makes a new material at each call, so a change to one does not reach another of the same name.
MaterialPtr Material::Named(std::string_view name) {
  if (name == "picture") return std::make_shared<Material>(Look::Picture);
  if (name == "grey") return std::make_shared<Material>(Look::Grey);
  if (name == "figure") return std::make_shared<Material>(Look::Figure);
  return nullptr;
}

}  // namespace platform
