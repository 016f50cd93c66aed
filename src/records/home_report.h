/*
 * Reads the lines that characters speak on the home screen, together with the place each of them
 * leads to. The general reports come as a list and the mascot's as a single record of the same
 * type, so both can be handled alike. The destination is a plain number whose names are in
 * Constants.
 */
#pragma once
#include "core/model.h"

namespace Korvath::Models {

// What the home screen's characters have to report.
struct HomeReport : Model {
  struct Constants {
    // Names for mark ids. They start at 1, so a changeMarkId of 0 is neither of them.
    static constexpr i32 MarkIdNormal = 1, MarkIdHeart = 2;
    // Where a report leads.
    static constexpr i32 TypeDestinationFacility = 1, TypeDestinationPavilion = 2, TypeDestinationGarden = 3,
                         TypeDestinationSmity = 4, TypeDestinationStorage = 5, TypeDestinationStrategy = 6,
                         TypeDestinationWorship = 7, TypeDestinationGacha = 8,
                         TypeDestinationGachaGeneration1 = 9, TypeDestinationGachaGeneration2 = 10,
                         TypeDestinationCollectionMain = 11, TypeDestinationCardCollection = 12,
                         TypeDestinationCardLove = 13, TypeDestinationCardGift = 14,
                         TypeDestinationScenarioCollection = 15, TypeDestinationFormation = 16,
                         TypeDestinationAllUnit = 17, TypeDestinationQuestMain = 18,
                         TypeDestinationQuestWeek = 19, TypeDestinationQuestFestival = 20,
                         TypeDestinationExpedition = 21, TypeDestinationLore = 22,
                         TypeDestinationMissionDay = 23, TypeDestinationMissionSpecial = 24,
                         TypeDestinationMissionSecret = 25, TypeDestinationInventoryWeapon = 26,
                         TypeDestinationInventoryProtect = 27, TypeDestinationInventoryAccessories = 28,
                         TypeDestinationInventoryMaterial = 29, TypeDestinationInventoryFixtures = 30,
                         TypeDestinationInventoryFurniture = 31, TypeDestinationInventoryItem = 32,
                         TypeDestinationShopResource = 33, TypeDestinationShopItem = 34,
                         TypeDestinationShopFurniture = 35, TypeDestinationShopBackGround = 36,
                         TypeDestinationOption = 37, TypeDestinationMail = 38, TypeDestinationMagic = 39,
                         TypeDestinationCastle = 40, TypeDestinationEvent = 41;
  };

  struct Report : Model {
    using Model::Model;
    // Text, with "0" for an absent id, while cardSeqId below is a number.
    std::string reportId = in.Str("report_id", "0");
    std::string message = in.Str("message");
    // Read from "destination" and compared with the TypeDestination values. These run from 1 to 41
    // without a gap, so 0 names no place, and any other number is kept unchecked.
    i32 destinationType = in.I32("destination");
    i64 cardSeqId = in.I64("card_seq_id");  // the hero it speaks of; 0 for nobody
  };

  explicit HomeReport(const JsonDictionary& from = {});
  // A missing list is asked for as an empty one, so looping over it needs no check.
  List<Report> reports = in.Recs<Report>("report_list", Missing::AlwaysEmpty);
  Shared<Report> kaakunReport = in.Rec<Report>("navi");  // the mascot's
  // Independent of the reports: it sits at the top of the answer, beside the list.
  i32 changeMarkId = in.I32("change_mark_id");
};

}  // namespace Korvath::Models
