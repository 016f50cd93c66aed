/*
 * Builds the picture paths that need more than filling in a pattern. Hero pictures are filed under
 * the id that CardHelper gives for the first generation, so the ids pass through that conversion
 * before they are formatted. Portraits add a frame code worked out from rarity and colour, and
 * face pictures add a name from the table of faces.
 */
#include "assets/image_helper.h"

#include "core/config_service.h"
#include "records/card_helper.h"

namespace Korvath {

using platform::Format;

namespace {

std::string FirstGeneration(std::string_view pattern, std::int64_t cardId) {
  return Format(pattern, CardHelper::ConvertGeneration1(cardId));
}

std::string WithFace(std::string_view pattern, std::int64_t cardId, FacePattern face) {
  // A negative face turns into a huge unsigned number, so the one comparison below catches values
  // on both sides of the table.
  const std::size_t number = static_cast<std::size_t>(face);
  // A face that does not exist names no picture.
  const std::string name = number < FacePatternNames.size()
                               ? std::string(FacePatternNames[number])
                               : platform::ToText(static_cast<std::int64_t>(face));
  return Format(pattern, CardHelper::ConvertGeneration1(cardId), name);
}

}  // namespace

std::string ImageHelper::GetCardIconPath(std::string_view size, std::int64_t cardId, std::int64_t rarity,
                                         std::int32_t colorType) {
  const CardHelper::CardIdInfo card(cardId);
  // The id holds the rarity as a digit character, and subtracting '0' makes it a number: '5'
  // becomes 5. A rarity passed by the caller is kept.
  if (rarity == 0 && card.IsVillain()) rarity = card.Rarity() - '0';
  return Format("Characters/{0}/Raw/{1}_{2}.png", size, CardHelper::ConvertGeneration1(cardId),
                GetRarityCode(rarity, colorType));
}

// Rarities 1 and 2 share a frame, as do 3 and 4. Colour counts at rarity 5 alone, where 0 gives 3
// and 1 gives 4; other colours and rarities fall back to 0.
int ImageHelper::GetRarityCode(std::int64_t rarity, std::int32_t colorType) {
  switch (rarity) {
    case 1:
    case 2:
      return 1;
    case 3:
    case 4:
      return 2;
    case 5:
      return colorType == 0 ? 3 : colorType == 1 ? 4 : 0;
    default:
      return 0;
  }
}

std::string ImageHelper::GetCharacterFullPath(std::int64_t cardId, FacePattern face) {
  return WithFace("CharactersFull/{0}/Raw/{1}.png", cardId, face);
}
std::string ImageHelper::GetCollectionCardImage(std::int64_t cardId, FacePattern face) {
  return WithFace("CharactersCollection/{0}/Raw/{1}.png", cardId, face);
}
std::string ImageHelper::GetCollectionCardName(std::int64_t cardId) {
  return FirstGeneration("CharactersName/Images/Raw/{0}.png", cardId);
}
std::string ImageHelper::GetCharacterUpPath(std::int64_t cardId) {
  return FirstGeneration("CharactersUp/{0}/Raw/chara_up.png", cardId);
}
std::string ImageHelper::GetCharacterKoPath(std::int64_t cardId) {
  return FirstGeneration("CharactersKo/{0}/Raw/chara_ko.png", cardId);
}
std::string ImageHelper::GetLoreCharactor(std::int64_t cardId) {
  return FirstGeneration("CharactersQuest/{0}/Raw/chara_quest.png", cardId);
}

std::string ImageHelper::GetTutorialImagePath(std::int32_t tutorialId, std::string_view imageName) {
  // The third argument fills the first gap: tutorial 3 with image "a" gives
  // TutorialImages_SP/3/a.png on a phone and TutorialImages/3/a.png elsewhere.
  return Format("TutorialImages{2}/{0}/{1}.png", tutorialId, imageName, IsPhone() ? "_SP" : "");
}

}  // namespace Korvath
