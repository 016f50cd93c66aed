#pragma once
#include "assets/sound_effect.h"
#include "battle/unit_board.h"
#include "platform/system/audio.h"

namespace Korvath::Battle {

// What the rounds of a battle need beside the screen itself: voices, the movies of skills, and a player for
// each sound, so that one that comes again begins anew and the others go on.
class BattleResourceLoader : public Component {
 public:
  Template<BattleUnitBoard> unitBoard = scene["unitBoard"];
  Template<BattleBossSubBoard> bossSubBoard = scene["bossSubBoard"];

  Step LoadVoices(JsonDictionary battle);  // of all its "units", with the portraits of the player's own

  // What LoadSkillLwfWait brings; each skill once a battle.
  void AddLoadSkillLwfs(const JsonDictionary& battle);
  void AddLoadSkillLwf(i64 skillId);
  Step LoadSkillLwfWait();

  void LoadAndPlaySound(const std::string& key);
  void LoadAndPlayVoice(i64 cardId, const std::string& key);

 private:
  bool ValidateKey(std::string_view key) const;
  void Play(const std::string& path, const std::string& player, std::string_view volume);

  Template<SoundEffect> soundPlayer = scene["soundPlayer"];
  std::vector<i64> loadableSkillIdList, loadedSkillIdList;
  std::map<std::string, Ref<SoundEffect>> list;
};

}  // namespace Korvath::Battle
