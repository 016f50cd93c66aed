#include "answer_text.h"

#include <random>

namespace {

std::mt19937 chance(1);

// Members as `"key":number`, most of them small, some as the texts that the server makes of some numbers.
std::string Numbers(std::string_view keys) {
  std::string text;
  while (!keys.empty()) {
    const std::string_view key = keys.substr(0, keys.find(' '));
    keys.remove_prefix(std::min(key.size() + 1, keys.size()));
    const auto digits = std::to_string(chance() >> (chance() % 4 ? 24 : 8));
    const bool quoted = chance() % 8 == 0;
    text.append("\"")
        .append(key)
        .append(quoted ? "\":\"" : "\":")
        .append(digits)
        .append(quoted ? "\"," : ",");
  }
  return text;
}

std::string Skill(bool active) {
  std::string text =
      "{" + Numbers(
                "skill_seq_id card_seq_id inheritance_type release_status equip_status level release_level "
                "release_trust_level release_job_type release_job_rank release_type");
  if (active) {
    return text +
           Numbers(
               "active_skill_id range_type active_skill_condition_type skill_type attack_type "
               "distance_type active_skill_icon_id") +
           R"("active_skill_name":"疾風の一閃","active_skill_description":"敵単体に\"風\"属性のダメージを与える"})";
  }
  return text + R"("active_skill_id":0,)" +
         Numbers("passive_skill_id passive_skill_condition_type passive_skill_icon_id") +
         R"("passive_skill_name":"堅守","passive_skill_description":"防御力が上がる"})";
}

std::string Hero() {
  const std::string id = std::to_string(10000000 + chance() % 9999999);
  return "{" +
         Numbers(
             "card_seq_id card_id rarity deck_index job_id job_rank job_type law max_law chaos max_chaos exp "
             "start_exp next_exp level max_level generation tribe parent_tribe1 parent_tribe2 soul max_soul "
             "trust_level trust_exp start_trust_exp next_trust_exp special_skill_id location can_rarity_up") +
         R"("card_name":"霧の剣士","hash":")" + id + R"(","img_dir":"Characters/)" + id +
         R"(","leader":false,"new":true,"can_promote":false,"is_lv_max":false,"consumable":true,)" +
         Numbers(
             "attack defense mattack mdefense evasion critical max_hp str inte vit pie agi luk attack_fire "
             "attack_water attack_wind attack_thunder attack_earth attack_holy attack_dark defense_fire "
             "defense_water defense_wind defense_thunder defense_earth defense_holy defense_dark slot price "
             "synthesis_lapis_lazuli sale_lapis_lazuli gender card_type color_type valentine_status acquired "
             "hp "
             "event_trust_level event_trust_exp start_event_trust_exp end_event_trust_exp quest_badge") +
         R"("locked":false,"main_card":false,"provisional":false,"rarity_upped":false,"synthesis_message":"",)" +
         R"("synthesis_lapis_color_code":"default","sale_lapis_color_code":"default","weapon_image_id":"0",)" +
         R"("weapon_common_imaged":"1","base":{)" +
         Numbers("attack defense mattack mdefence evasion critical max_hp str inte vit pie agi") +
         R"("luk":5},"skills":[)" + Skill(true) + "," + Skill(false) +
         R"(],"special_effects":[],"equipments":[],"runes":[],"rune_effects":[],"rune_special_effects":[]})";
}

}  // namespace

std::string HeroBoxText(int heroes) {
  std::string text = R"({"cards":[)";
  for (int i = 0; i < heroes; ++i) text += (i ? "," : "") + Hero();
  return text + R"(],"crows":[]})";
}
