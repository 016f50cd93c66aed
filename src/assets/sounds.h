/*
 * Gives names to the ids of sounds, so that screens need not write the digits themselves. They are
 * plain character pointers fixed at compile time; comparing two with == compares addresses, so
 * compare them as text.
 */
#pragma once

// The sounds that screens play by themselves, as tools/sounds/score.py names them. Buttons have theirs
// already.
namespace Korvath::Sounds {

constexpr const char* kDecide = "_10380002";
// This id and the next two differ only in the last digit. A slip there gives another sound of this
// list, which no compiler notices.
constexpr const char* kCancel = "_10170001";
constexpr const char* kChooseForBirth = "_10170002";
constexpr const char* kBeginBirth = "_10170003";
constexpr const char* kTab = "_10670001";  // also a page that is turned
constexpr const char* kMenu = "_10570001";
constexpr const char* kCount = "_10740001";
constexpr const char* kLock = "_10520001";
constexpr const char* kChangeEquipment = "_10660001";
constexpr const char* kPutDown = "_10050001";
constexpr const char* kPickUp = "_10060001";
constexpr const char* kMove = "_10070001";
constexpr const char* kSuccess = "_10130001";
constexpr const char* kPurchase = "_10720001";
constexpr const char* kSale = "_10690001";
// Differs from the next one only in the last digit: 1 for several heroes, 2 for one.
constexpr const char* kHeroesLeave = "_10490001";
constexpr const char* kHeroLeaves = "_10490002";
constexpr const char* kGift = "_10120001";
// The ids of the gifts do not rise with the names: disliked and liked have higher numbers than
// loved. Pick them by name and never by counting on from another.
constexpr const char* kGiftDisliked = "_10100001";
constexpr const char* kGiftLiked = "_10110001";
constexpr const char* kGiftLoved = "_10080001";
constexpr const char* kGiftOfDreams = "_10090001";
constexpr const char* kRipe = "_10140001";
constexpr const char* kFind = "_10150001";
constexpr const char* kRareFind = "_10160001";
constexpr const char* kMessage = "_10220001";
constexpr const char* kSeal = "_10350001";
// Here the numbers do rise with the result, but each id is still written out in full.
constexpr const char* kExpeditionFailed = "_10020001";
constexpr const char* kExpeditionDone = "_10030001";
constexpr const char* kExpeditionGreat = "_10040001";
constexpr const char* kOrder = "_10010001";
constexpr const char* kChaos = "_10890001";
constexpr const char* kLightGathers = "_10420006";
constexpr const char* kSpecialSkill = "_10700001";
constexpr const char* kBreaksOpen = "_10190001";
constexpr const char* kHeroesBecomeOne = "_10750001";
constexpr const char* kWorkBegins = "_10760001";
constexpr const char* kHammer = "_10820001";
constexpr const char* kMade = "_10790001";
constexpr const char* kMadeWell = "_10800001";
constexpr const char* kMadeBest = "_10810001";
constexpr const char* kHeroJoins = "_10840001";
constexpr const char* kRareHeroJoins = "_10850001";
constexpr const char* kParentStepsUp = "_10500001";
constexpr const char* kMistOpens = "_11630001";
constexpr const char* kLightComesDown = "_11980001";
// Shares all but its last digit with kParentStepsUp, while kBirthPlainOther has a different number
// altogether.
constexpr const char* kBirthPlain = "_10500002";
constexpr const char* kBirthPlainOther = "_10510001";
constexpr const char* kBirthFine = "_10860001";
constexpr const char* kBirthFineOther = "_10870001";
constexpr const char* kBirthSplendid = "_10880001";

}  // namespace Korvath::Sounds
