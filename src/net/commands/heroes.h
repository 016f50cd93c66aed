/*
 * Describes the requests for cards, their upgrades, skills, decks and equipment. Where a change
 * has a preview, Simulate takes the same arguments as the command that carries it out, but is
 * Retryable while the real one is Once. Some commands take a cardId and others a cardSeqId; both
 * are plain integers, so the parameter name is the only guard against passing the wrong one. The
 * constants check nothing and keep nothing, so the caller must keep its own card data in step.
 */
#pragma once
#include "net/commands/command.h"

namespace Korvath::Commands {

struct CardBox {
  static constexpr Retryable<void()> GetCardsAll{"CardBox.get_cards_all"};
  static constexpr Retryable<void()> GetNeedCardsAll{"CardBox.get_need_cards_all"};
  static constexpr Retryable<void()> GetAll{"CardBox.get_all"};
  static constexpr Retryable<void()> GetCouplingCardsList{"CardBox.get_coupling_cards_list"};
  static constexpr Retryable<void(i64 cardSeqId)> GetCard{"CardBox.get_card"};
  static constexpr Once<void()> GetProfilesAll{"CardBox.get_profiles_all"};
  // Sends all cards in one request as a single nested list, [[5, 6]] for cards 5 and 6, and is not
  // marked for resending.
  static constexpr Once<void(std::vector<i64> cardSeqIds)> Sale{"CardBox.sale"};
  static constexpr Retryable<void(i64 cardSeqId, i64 equipmentSeqId, i64 partSlot)> Equip{"CardBox.equip"};
  static constexpr Retryable<void(i64 cardSeqId, i64 equipmentSeqId)> Unequip{"CardBox.unequip"};
  static constexpr Retryable<void(i64 cardSeqId)> UnequipAll{"CardBox.unequip_all"};
  static constexpr Retryable<void(i64 cardSeqId)> AutoEquip{"CardBox.auto_equip"};
  static constexpr Retryable<void(std::vector<i64> cardSeqIds)> Lock{"CardBox.lock"};
  static constexpr Retryable<void(std::vector<i64> cardSeqIds)> Unlock{"CardBox.unlock"};
  static constexpr Retryable<void(i64 cardSeqId)> SetMain{"CardBox.set_main"};
  // Once, although SetMain, its counterpart, is Retryable.
  static constexpr Once<void()> UnsetMain{"CardBox.unset_main"};
};

struct CardBook {
  static constexpr Retryable<void(i32 generation)> GetCards{"CardBook.get_cards"};
  static constexpr Retryable<void(i32 cardId)> ResetNew{"CardBook.reset_new"};
};

struct CardGift {
  static constexpr Retryable<void()> GetCampaign{"CardGift.get_campaign"};
  static constexpr Retryable<void()> GetGift{"CardGift.get_gift"};
  static constexpr Retryable<void(i64 cardSeqId)> GetPrizeTrustLevel{"CardGift.get_prize_trust_level"};
  static constexpr Once<void(i64 cardSeqId, i64 itemId, i32 quantity)> GiveGift{"CardGift.give_gift"};
};

struct CardLove {
  // This cardId is an i32, while GetLove takes two i64 ids.
  static constexpr Retryable<void(i32 cardId)> GetLoveList{"CardLove.get_love_list"};
  static constexpr Retryable<void(i64 cardId1, i64 cardId2)> GetLove{"CardLove.get_love"};
  static constexpr Retryable<void()> ReceiveLoveBonus{"CardLove.receive_love_bonus"};
};

struct CardSecret {
  static constexpr Once<void()> GetSecret{"CardSecret.get_secret"};
};

struct Classup {
  static constexpr Retryable<void(i64 cardSeqId)> Simulate{"Classup.simulate"};
  // The request name is sent just as it is spelled here, so the string must stay as the server
  // expects it.
  static constexpr Once<void(i64 cardSeqId)> Excute{"Classup.excute"};
};

struct RarityUp {
  static constexpr Retryable<void(i64 cardSeqId)> Simulate{"RarityUp.simulate"};
  static constexpr Once<void(i64 cardSeqId)> Excute{"RarityUp.excute"};
};

struct Synthesis {
  // The target comes first and the materials follow as one list: Simulate(5, {8, 9}) packs [5, [8,
  // 9]]. Pass the same values to Synthesize, or the preview describes another synthesis.
  static constexpr Retryable<void(i64 cardSeqId, std::vector<i64> materialCardSeqIds)> Simulate{
      "Synthesis.simulate"};
  static constexpr Once<void(i64 cardSeqId, std::vector<i64> materialCardSeqIds)> Synthesize{
      "Synthesis.synthesize"};
};

struct Skill {
  static constexpr Retryable<void(i64 cardSeqId, i64 skillSeqId)> SetSkill{"Skill.set_skill"};
  static constexpr Retryable<void(i64 cardSeqId, i64 skillSeqId)> UnsetSkill{"Skill.unset_skill"};
  static constexpr Retryable<void(i64 cardSeqId)> UnsetSkillAll{"Skill.unset_skill_all"};
};

// Most commands here take the deck index before the slot. The declared types vary: the slot is i64
// in SetLeader but i32 in SetSlot, and strategyId is Text in SetSecretary but i32 in SetStrategy.
struct Deck {
  static constexpr Retryable<void(i32 deckIndex)> Get{"Deck.get"};
  static constexpr Retryable<void()> GetAll{"Deck.get_all"};
  static constexpr Retryable<void()> GetSecretary{"Deck.get_secretary"};
  static constexpr Retryable<void(i32 deckIndex, i64 slot)> SetLeader{"Deck.set_leader"};
  static constexpr Once<void(i32 deckIndex, Text strategyId)> SetSecretary{"Deck.set_secretary"};
  static constexpr Retryable<void(i32 deckIndex, i32 slot, i64 cardSeqId)> SetSlot{"Deck.set_slot"};
  static constexpr Once<void(i32 deckIndex, i32 slot)> UnsetSlot{"Deck.unset_slot"};
  static constexpr Retryable<void(i32 deckIndex)> UnsetAll{"Deck.unset_all"};
  // Source pair first, then target pair: MoveBetweenDecks(0, 2, 1, 3) goes from deck 0, slot 2 to
  // deck 1, slot 3. All four are i32, so a mixed-up pair compiles.
  static constexpr Once<void(i32 fromDeckIndex, i32 fromSlot, i32 toDeckIndex, i32 toSlot)> MoveBetweenDecks{
      "Deck.move_between_decks"};
  static constexpr Retryable<void(i32 deckIndex, i32 strategyId)> SetStrategy{"Deck.set_strategy"};
};

struct EquipmentBox {
  static constexpr Retryable<void(i32 part, bool confirmed, bool includeEquipped)> GetEquipmentsAtPart{
      "EquipmentBox.get_equipments_at_part"};
  // Takes a vector of i32, whereas CardBox::Sale takes i64. A std::vector<i64> does not convert,
  // so the ids must be copied into a new vector.
  static constexpr Once<void(std::vector<i32> equipmentSeqIds)> Sale{"EquipmentBox.sale"};
  static constexpr Retryable<void(i64 cardSeqId, bool includeEquipped)> GetAvailableEquipments{
      "EquipmentBox.get_available_equipments"};
  static constexpr Retryable<void(i64 cardSeqId, i32 partSlot)> GetAvailableEquipmentsAtPartSlot{
      "EquipmentBox.get_available_equipments_at_part_slot"};
  static constexpr Retryable<void()> GetEquipmentsCount{"EquipmentBox.get_equipments_count"};
};

}  // namespace Korvath::Commands
