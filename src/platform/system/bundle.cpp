#include "platform/system/bundle.h"

#include "platform/system/crypto.h"

namespace platform {

namespace {

// The mark and the number of assets; for each asset its kind, the sizes of path and content, and the path;
// then the contents in the same order; last the digest of all that. Numbers are little-endian.
constexpr std::string_view kMark = "KVBUNDLE\1";
constexpr std::size_t kDigestSize = 32;

template <class Number>
void Write(std::string& file, Number number) {
  for (std::size_t i = 0; i < sizeof(Number); ++i) file += static_cast<char>(number >> 8 * i);
}

// Takes pieces off the front; a piece that is not there is nothing.
class Reader {
 public:
  explicit Reader(std::string_view rest) : rest_(rest) {}
  std::optional<std::string_view> Take(std::uint64_t size) {
    if (size > rest_.size()) return {};
    const std::string_view piece = rest_.substr(0, size);
    rest_.remove_prefix(size);
    return piece;
  }
  template <class Number>
  bool Read(Number& number) {
    const std::optional<std::string_view> piece = Take(sizeof(Number));
    if (!piece) return false;
    number = 0;
    for (std::size_t i = 0; i < sizeof(Number); ++i) {
      number |= static_cast<Number>(static_cast<std::uint8_t>((*piece)[i])) << 8 * i;
    }
    return true;
  }
  bool IsAtEnd() const { return rest_.empty(); }

 private:
  std::string_view rest_;
};

}  // namespace

std::shared_ptr<const Bundle> Bundle::Open(std::string file) {
  const std::shared_ptr<Bundle> bundle(new Bundle);
  bundle->file_ = std::move(file);
  return bundle->ReadAssets() ? bundle : nullptr;
}

bool Bundle::ReadAssets() {
  const std::string_view file(file_);
  if (!file.starts_with(kMark) || file.size() < kMark.size() + kDigestSize) return false;
  const std::string_view body = file.substr(0, file.size() - kDigestSize);
  if (Sha256(body) != file.substr(body.size())) return false;

  Reader reader(body.substr(kMark.size()));
  std::uint32_t count = 0;
  if (!reader.Read(count)) return false;
  std::vector<std::uint64_t> sizes;
  for (std::uint32_t i = 0; i < count; ++i) {
    std::uint8_t kind = 0;
    std::uint16_t pathSize = 0;
    std::uint64_t size = 0;
    if (!reader.Read(kind) || !reader.Read(pathSize) || !reader.Read(size)) return false;
    const std::optional<std::string_view> path = reader.Take(pathSize);
    if (!path || kind < static_cast<int>(AssetKind::Picture) ||
        kind > static_cast<int>(AssetKind::Template)) {
      return false;
    }
    // Find relies on the order.
    if (!assets_.empty() && assets_.back().path >= *path) return false;
    assets_.push_back({*path, static_cast<AssetKind>(kind), {}});
    sizes.push_back(size);
  }
  for (std::uint32_t i = 0; i < count; ++i) {
    const std::optional<std::string_view> content = reader.Take(sizes[i]);
    if (!content) return false;
    assets_[i].content = *content;
  }
  return reader.IsAtEnd();
}

std::optional<std::string_view> Bundle::Find(AssetKind kind, std::string_view path) const {
  const auto found = std::ranges::lower_bound(assets_, path, {}, &Asset::path);
  if (found == assets_.end() || found->path != path || found->kind != kind) return {};
  return found->content;
}

std::string BuildBundle(const std::map<std::string, NewAsset>& assetsByPath) {
  std::string file(kMark);
  Write(file, static_cast<std::uint32_t>(assetsByPath.size()));
  for (const auto& [path, asset] : assetsByPath) {
    if (path.size() > UINT16_MAX) throw std::length_error("too long for a path in a bundle: " + path);
    Write(file, static_cast<std::uint8_t>(asset.kind));
    Write(file, static_cast<std::uint16_t>(path.size()));
    Write(file, static_cast<std::uint64_t>(asset.content.size()));
    file += path;
  }
  for (const auto& [path, asset] : assetsByPath) file += asset.content;
  return file + Sha256(file);
}

}  // namespace platform
