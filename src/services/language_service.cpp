/*
 * Keeps the interface's texts in one map for all languages, filled from a CSV file once the asset
 * indices are valid. Switching the language only changes which key Text builds.
 */
#include "services/language_service.h"

#include "assets/asset_bundle_service.h"
#include "core/csv_helper.h"

namespace Korvath {

std::string LanguageService::Text(const std::string& textId) const {
  const std::string key = textId + "@" + std::string(NativeString());
  const auto found = datas.find(key);
  return found != datas.end() ? found->second : "!key [" + key + "] is not exist";
}

void LanguageService::SwitchLanguage(std::size_t language) {
  if (language >= LANGUAGE_LSIT.size()) return;
  nativeLanguage = language;
  Changed();
}

Step LanguageService::LoadTexts() {
  co_await Until([] { return AssetBundleService::AssetIndices().Valid(); });
  const auto file = co_await AssetBundleService::LoadAssetAsync<std::string>("Language/LanguageList.csv");
  if (file) SetTexts(*file);
}

void LanguageService::SetTexts(std::string_view csv) {
  isLoaded = true;
  const CSVHelper::Table rows = CSVHelper::Parse(csv);
  for (std::size_t row = 1; row < rows.size(); ++row) {
    const std::size_t cells = std::min(rows[row].size(), rows[0].size());
    // With a first row "id,jp,en", the row "ok,はい,Yes" fills "ok@jp" and "ok@en". Cells beyond the
    // shorter of the two rows are ignored.
    for (std::size_t i = 1; i < cells; ++i) datas[rows[0][i] + "@" + rows[row][0]] = rows[row][i];
  }
  Changed();
}

}  // namespace Korvath
