#include "battle/resources.h"

#include "core/coroutine_unifier.h"
#include "platform/objects/object_builder.h"
#include "platform/text.h"
#include "records/card_helper.h"
#include "services/save_data_service.h"

namespace Korvath::Battle {

namespace {

const platform::Part<BattleResourceLoader> part;

// Not every fighter speaks, and not every skill has a movie.
bool IsThere(const std::string& bundle) {
  return AssetBundleService::ExistAssetBundle(
      AssetBundleManager::AssetBundleHelper::PathToAssetBundleName(bundle));
}

}  // namespace

Step BattleResourceLoader::LoadVoices(JsonDictionary battle) {
  std::vector<StepHandle> loads;
  const auto load = [&](const char* folder, i64 cardId) {
    const std::string bundle = platform::Format("{0}/{1}", folder, cardId);
    if (IsThere(bundle)) loads.push_back(StartStep(AssetBundleService::LoadAssetBundleAsync(bundle)));
  };
  for (const JsonObject& unit : battle.GetObject("units").Collection()) {
    const i64 cardId = CardHelper::ConvertGeneration1(unit["card_id"].As<i64>());
    load("Voice", cardId);
    if (unit["side"].ToString() != "right") continue;
    load("CharactersKo", cardId);
    load("CharactersSpecial", cardId);
  }
  for (const StepHandle& load : loads) co_await load;
}

void BattleResourceLoader::AddLoadSkillLwfs(const JsonDictionary& battle) {
  for (const JsonObject& unit : battle.GetObject("units").Collection()) {
    if (unit["skill_id"].IsPrimitive()) AddLoadSkillLwf(unit["skill_id"].As<i64>());
  }
  // Whoever knows several may use another one, and its effects are prepared before the first turn.
  for (const JsonObject& turn : battle.GetObject("turns")["children"].Collection()) {
    if (const i64 skillId = turn["skill_id"].As<i64>(); skillId > 0) AddLoadSkillLwf(skillId);
  }
}

void BattleResourceLoader::AddLoadSkillLwf(i64 skillId) {
  if (std::ranges::find(loadedSkillIdList, skillId) != loadedSkillIdList.end()) return;
  loadableSkillIdList.push_back(skillId);
  loadedSkillIdList.push_back(skillId);
}

Step BattleResourceLoader::LoadSkillLwfWait() {
  CoroutineUnifier loads(this);
  for (const i64 skillId : std::exchange(loadableSkillIdList, {})) {
    const std::string bundle = "SkillLwf/" + std::to_string(skillId);
    if (IsThere(bundle)) loads.Add(AssetBundleService::LoadAssetBundleAsync(bundle));
  }
  co_await loads.Wait();
}

bool BattleResourceLoader::ValidateKey(std::string_view key) const {
  return !key.empty() && SaveDataService::Instance()->GetValue(SaveDataKeys::EnableSound).As<bool>();
}

void BattleResourceLoader::LoadAndPlaySound(const std::string& key) {
  if (ValidateKey(key)) Play(platform::Format("Sound/{0}.wav", key), key, SaveDataKeys::SeVolume);
}

void BattleResourceLoader::LoadAndPlayVoice(i64 cardId, const std::string& key) {
  if (!ValidateKey(key)) return;
  cardId = CardHelper::ConvertGeneration1(cardId);
  Play(platform::Format("Voice/{0}/{1}.ogg", cardId, key), std::to_string(cardId) + key,
       SaveDataKeys::VoiceVolume);
}

void BattleResourceLoader::Play(const std::string& path, const std::string& player, std::string_view volume) {
  const ClipPtr clip = AssetBundleService::LoadAsset<platform::audio::Clip>(path);
  if (!clip) return;
  Ref<SoundEffect>& effect = list[player];
  if (!effect) effect = soundPlayer.Create(&object);
  effect->Play(clip, SaveDataService::Instance()->GetValue(volume).As<float>());
}

}  // namespace Korvath::Battle
