/*
 * Turns an asset index file into lookup tables and back. Reading tries to decrypt and unpack the
 * bytes, parses the result as an object graph and fills one table by bundle name and, on request,
 * another by asset path. It is all or nothing: one malformed or duplicate entry discards the whole
 * index. Writing runs the other way, from graph to gzip to cipher, and both directions take the
 * key and the vector from the general configuration.
 */
#include "assets/asset_index.h"

#include "core/config_service.h"
#include "core/encrypt_helper.h"
#include "platform/object_graph.h"

namespace AssetBundleManager {

namespace {

using Node = platform::ObjectGraph::Node;

constexpr const char* kIndexClass = "AssetBundleManager.AssetIndex";
constexpr const char* kManifestClass = "AssetBundleManager.AssetIndex+Manifest";

// An absent member and one of another kind both give null, so a single check is enough before its
// text or parts are used.
const Node* Member(const Node& object, std::string_view name, Node::Kind kind) {
  const Node* member = object.Member(name);
  return member && member->kind == kind ? member : nullptr;
}

// On false the index may already hold part of the manifest, so the caller has to drop it.
bool AddManifest(SimpleAssetIndex& index, const Node& manifest, bool useFileIndex) {
  const Node* name = Member(manifest, "Name", Node::Kind::Text);
  const Node* hash = Member(manifest, "HashString", Node::Kind::Text);
  if (!name || !hash) return false;
  if (!index.Index.emplace(name->text, SimpleManifest{std::string(hash->text)}).second) return false;
  if (!useFileIndex) return true;

  const Node* paths = Member(manifest, "AssetPaths", Node::Kind::List);
  return paths && std::ranges::all_of(paths->parts, [&](const Node* path) {
           // The size before the insertion serves as a running number across bundles: two paths in
           // the first bundle get 0 and 1, and the next bundle starts at 2.
           const SimpleAssetIndex::File file{std::string(name->text), index.FileIndex.size()};
           return path->kind == Node::Kind::Text && index.FileIndex.emplace(path->text, file).second;
         });
}

std::optional<SimpleAssetIndex> Read(std::string_view stream, bool useFileIndex) {
  const std::optional<platform::ObjectGraph> graph = platform::ObjectGraph::Read(stream);
  if (!graph || graph->Root().text != kIndexClass) return {};
  const Node* list = Member(graph->Root(), "List", Node::Kind::List);
  if (!list) return {};
  SimpleAssetIndex index;
  for (const Node* manifest : list->parts) {
    if (!AddManifest(index, *manifest, useFileIndex)) return {};
  }
  return index;
}

}  // namespace

std::optional<std::string> AssetIndex::ConvertToByte(const AssetIndex& index, bool encrypt) {
  platform::WrittenList manifests{kManifestClass, {}};
  for (const Manifest& manifest : index.List) {
    manifests.elements.push_back({kManifestClass,
                                  {{"Name", manifest.Name},
                                   {"FileName", manifest.FileName},
                                   {"HashString", manifest.HashString},
                                   {"AssetPaths", manifest.AssetPaths},
                                   {"Dependensies", manifest.Dependensies}}});
  }
  const std::string stream =
      platform::WriteObjectGraph({kIndexClass, {{"List", std::move(manifests)}}}, "AssetBundleManager");
  if (!encrypt) return stream;
  const Korvath::Configs::General& general = Korvath::ConfigService::Instance().General;
  // Packing comes before the cipher because encrypted bytes hardly compress.
  return EncryptHelper::Encrypt(Bytes{*GzipHelper::Compress(stream)}, general.AssetIndexKey,
                                general.AssetIndexIv);
}

std::optional<SimpleAssetIndex> AssetIndex::ConvertByEncryptByte(std::string_view file, bool useFileIndex) {
  const Korvath::Configs::General& general = Korvath::ConfigService::Instance().General;
  const std::optional<std::string> packed =
      EncryptHelper::Decrypt(Bytes{file}, general.AssetIndexKey, general.AssetIndexIv);
  const std::optional<std::string> stream = packed ? GzipHelper::Decompress(*packed) : std::nullopt;
  // If decrypting or unpacking fails, the bytes are parsed as they came, which is how a plain
  // stored file gets through.
  return Read(stream ? *stream : file, useFileIndex);
}

}  // namespace AssetBundleManager
