#pragma once
#include <cstdint>
#include <string>

namespace Korvath::Battle {

// When the fighters speak, and the names of what is heard.
struct BattleRules {
  static constexpr const char *VoiceStartRound = "_10060001", *VoiceCritical = "_10060005",
                              *VoiceDamage = "_10060006", *VoiceDying = "_10060007",
                              *VoiceAvoid = "_10060009", *VoiceWin = "_10060010";
  static constexpr const char *SeStartBattle = "_10550001", *SeStartRound = "_10600001",
                              *SeSoulDamage = "_10610001", *SeDropBox = "_10620001",
                              *SeDropBoxRare = "_10630001", *SeWin = "_10640001", *SeLose = "_10650001",
                              *SeUseSpecialSkill = "_10700001", *SeRecoverySpecialSkill = "_10710001";

  // By chance; in the prologue's battle always.
  static bool CanPlayAttackVoice() { return IsHeard(); }
  static bool CanPlayDamageVoice() { return IsHeard(); }
  static bool CanPlayAvoidVoice() { return IsHeard(); }
  // This very blow leaves the unit with less than a fifth of its life.
  static bool CanPlayDyingVoice(std::int64_t nowLife, std::int64_t maxLife, std::int32_t damage);
  // Nothing for an unknown skill.
  static std::string GetSpecialSkillVoice(std::int64_t skillId);

 private:
  static bool IsHeard();
};

}  // namespace Korvath::Battle
