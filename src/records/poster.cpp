/*
 * Reads poster records and builds their page address from the settings.
 */
#include "records/poster.h"

#include "core/config_service.h"
#include "core/path_helper.h"

namespace Korvath::Models {

Poster::Poster(const JsonDictionary& from) : Model(from) {}

// Joined anew at each call, so changed settings take effect.
std::string Poster::GetUrl() const {
  const Configs::General& general = ConfigService::Instance().General;
  return PathHelper::Combine(general.AppUri, general.OSPlatformPath(), url);
}

}  // namespace Korvath::Models
