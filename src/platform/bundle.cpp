#include "platform/bundle.h"

#include "platform/crypto.h"

namespace platform {

namespace {

// The mark and the number of assets; for each asset its kind, the sizes of path and content, and the path;
// then the contents in the same order; last the digest of all that. Numbers are little-endian.
constexpr std::string_view kMark = "KVBUNDLE\1";

template <class Number>
void Write(Bytes& file, Number number) {
  for (std::size_t i = 0; i < sizeof(Number); ++i) file.push_back(static_cast<std::uint8_t>(number >> 8 * i));
}

// Takes pieces off the front; a piece that is not there is nothing.
class Reader {
 public:
  explicit Reader(ByteView rest) : rest_(rest) {}
  std::optional<ByteView> Take(std::uint64_t size) {
    if (size > rest_.size()) return {};
    const ByteView piece = rest_.first(size);
    rest_ = rest_.subspan(size);
    return piece;
  }
  template <class Number>
  bool Read(Number& number) {
    const std::optional<ByteView> piece = Take(sizeof(Number));
    if (!piece) return false;
    number = 0;
    for (std::size_t i = 0; i < sizeof(Number); ++i) number |= static_cast<Number>((*piece)[i]) << 8 * i;
    return true;
  }
  bool IsAtEnd() const { return rest_.empty(); }

 private:
  ByteView rest_;
};

}  // namespace

std::shared_ptr<const Bundle> Bundle::Open(Bytes file) {
  const std::shared_ptr<Bundle> bundle(new Bundle);
  bundle->file_ = std::move(file);
  return bundle->ReadAssets() ? bundle : nullptr;
}

bool Bundle::ReadAssets() {
  const ByteView file(file_);
  constexpr std::size_t kDigestSize = std::tuple_size_v<Digest>;
  if (!AsText(file).starts_with(kMark) || file.size() < kMark.size() + kDigestSize) return false;
  const ByteView body = file.first(file.size() - kDigestSize);
  if (!std::ranges::equal(Sha256(body), file.last(kDigestSize))) return false;

  Reader reader(body.subspan(kMark.size()));
  std::uint32_t count = 0;
  if (!reader.Read(count)) return false;
  std::vector<std::uint64_t> sizes;
  for (std::uint32_t i = 0; i < count; ++i) {
    std::uint8_t kind = 0;
    std::uint16_t pathSize = 0;
    std::uint64_t size = 0;
    if (!reader.Read(kind) || !reader.Read(pathSize) || !reader.Read(size)) return false;
    const std::optional<ByteView> path = reader.Take(pathSize);
    if (!path || kind < static_cast<int>(AssetKind::Picture) ||
        kind > static_cast<int>(AssetKind::Template)) {
      return false;
    }
    // Find relies on the order.
    if (!assets_.empty() && assets_.back().path >= AsText(*path)) return false;
    assets_.push_back({AsText(*path), static_cast<AssetKind>(kind), {}});
    sizes.push_back(size);
  }
  for (std::uint32_t i = 0; i < count; ++i) {
    const std::optional<ByteView> content = reader.Take(sizes[i]);
    if (!content) return false;
    assets_[i].content = *content;
  }
  return reader.IsAtEnd();
}

std::optional<ByteView> Bundle::Find(AssetKind kind, std::string_view path) const {
  const auto found = std::ranges::lower_bound(assets_, path, {}, &Asset::path);
  if (found == assets_.end() || found->path != path || found->kind != kind) return {};
  return found->content;
}

Bytes BuildBundle(const std::map<std::string, NewAsset>& assetsByPath) {
  const ByteView mark = AsBytes(kMark);
  Bytes file(mark.begin(), mark.end());
  Write(file, static_cast<std::uint32_t>(assetsByPath.size()));
  for (const auto& [path, asset] : assetsByPath) {
    if (path.size() > UINT16_MAX) throw std::length_error("too long for a path in a bundle: " + path);
    Write(file, static_cast<std::uint8_t>(asset.kind));
    Write(file, static_cast<std::uint16_t>(path.size()));
    Write(file, static_cast<std::uint64_t>(asset.content.size()));
    file.insert(file.end(), path.begin(), path.end());
  }
  for (const auto& [path, asset] : assetsByPath) {
    file.insert(file.end(), asset.content.begin(), asset.content.end());
  }
  const Digest digest = Sha256(file);
  file.insert(file.end(), digest.begin(), digest.end());
  return file;
}

}  // namespace platform
