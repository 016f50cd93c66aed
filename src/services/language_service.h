#pragma once
#include <array>
#include <map>

#include "core/singleton.h"

namespace Korvath {

// The interface's texts by their ids, in the player's language.
class LanguageService : public SingletonComponent<LanguageService> {
 public:
  std::string Text(const std::string& textId) const;
  // 0: Japanese, 1: English.
  void SwitchLanguage(std::size_t language);
  std::string_view NativeString() const { return LANGUAGE_LSIT[nativeLanguage]; }

  bool LoadedLanguage() const { return isLoaded; }
  // Lines of texts, one for each language; the first names the ids.
  void SetTexts(std::string_view csv);
  Event<> Changed;  // every text is asked for anew

  void OnStarted() override { StartStep(LoadTexts()); }

 private:
  static constexpr std::array<std::string_view, 2> LANGUAGE_LSIT{"jp", "en"};

  Step LoadTexts();

  std::size_t nativeLanguage = 0;
  bool isLoaded = false;
  std::map<std::string, std::string> datas;
};

}  // namespace Korvath
