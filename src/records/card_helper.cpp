/*
 * Turns one id into a related one by writing its decimal digits into an eight-character buffer,
 * changing single digits and parsing the text back. The Convert methods differ in which of the
 * three helpers they apply. An id that does not fill the buffer makes every category test false,
 * every edit a no-op and the result 0.
 */
#include "records/card_helper.h"

namespace Korvath {

using CardIdInfo = CardHelper::CardIdInfo;

namespace {

void MakeVillainAHero(CardIdInfo& card) {
  if (card.IsVillain()) card.SetCategory(CardIdInfo::CategoryHero);
}

void MakeNpcASecondGenerationHero(CardIdInfo& card) {
  if (!card.IsNpc()) return;
  card.SetGeneration('2');
  card.SetCategory(CardIdInfo::CategoryHero);
}

void MakeEightFirstGeneration(CardIdInfo& card) {
  if (card.IsEight()) card.SetGeneration('1');
}

}  // namespace

CardHelper::CardIdInfo::CardIdInfo(std::int64_t id) {
  const auto end = std::to_chars(array.data(), array.data() + array.size(), id);
  // Both checks count: 1234567 succeeds but ends one character short, while 123456789 fails with
  // its pointer also at the end of the buffer.
  IsValid = end.ec == std::errc() && end.ptr == array.data() + array.size();
}

char CardHelper::CardIdInfo::GetChar(std::size_t index) const {
  return IsValid && index < array.size() ? array[index] : ' ';
}

void CardHelper::CardIdInfo::SetChar(std::size_t index, char digit) {
  if (IsValid && index < array.size()) array[index] = digit;
}

std::int64_t CardHelper::CardIdInfo::ToId() const {
  std::int64_t id = 0;
  const char* end = array.data() + array.size();
  if (!IsValid || std::from_chars(array.data(), end, id).ptr != end) return 0;
  return id;
}

std::int64_t CardHelper::ConvertGeneration1(std::int64_t id) {
  CardIdInfo card(id);
  MakeVillainAHero(card);
  MakeEightFirstGeneration(card);
  return card.ToId();
}

std::int64_t CardHelper::ConvertGeneration1Image3d(std::int64_t id) {
  CardIdInfo card(id);
  MakeVillainAHero(card);
  return card.ToId();
}

// Works on the picture id, not the raw one: 20035001 first becomes 10025001, then 10015001,
// because its fifth digit is 5 and its last is 1.
std::int64_t CardHelper::ConvertGeneration1Image3dMotion(std::int64_t id) {
  CardIdInfo card(ConvertGeneration1Image3dImage(id));
  MakeEightFirstGeneration(card);
  return card.ToId();
}

std::int64_t CardHelper::ConvertGeneration1Image3dImage(std::int64_t id) {
  CardIdInfo card(id);
  MakeNpcASecondGenerationHero(card);
  MakeVillainAHero(card);
  return card.ToId();
}

bool CardHelper::IsUnique(std::int64_t id) {
  const CardIdInfo card(id);
  return card.IsNpc() || card.IsEvil() || card.IsBoss();
}

}  // namespace Korvath
