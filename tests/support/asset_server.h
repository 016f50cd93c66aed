#pragma once
#include "assets/asset_index.h"
#include "platform/system/bundle.h"
#include "sandbox/local_transport.h"
#include "support/temporary_folder.h"

namespace Korvath {

// Offers the bundles that a test makes up, and counts what is asked for.
//
//   AssetServer& server = platform::Transport::Use<AssetServer>();
class AssetServer : private test::TemporaryFolder, public sandbox::LocalTransport {
 public:
  AssetServer();

  // Paths are relative to the root of all bundles. Gives the name of the bundle's file.
  std::string Offer(const std::string& bundle, const std::map<std::string, platform::NewAsset>& assets);
  // Any file of this server.
  void Put(const std::string& file, std::string_view content);
  std::string Read(const std::string& file) const;

  std::vector<std::string> asked;  // names of files, in the order in which they were asked for
  std::unique_ptr<platform::Transfer> Start(platform::TransferRequest request) override;

 private:
  AssetBundleManager::AssetIndex index;
};

}  // namespace Korvath
