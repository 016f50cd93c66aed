#pragma once
#include "records/user_status.h"
#include "stage/view_base.h"

namespace Korvath {

namespace Models {
struct HomeReport;
struct LoveBonus;
struct Mail;
struct Mission;
struct Poster;
}  // namespace Models

struct HistoryViewContext : Opens<"HistoryView"> {};

struct HomeConfirmationPopUpContext : Opens<"HomeConfirmationPopUp"> {
  Callback<void()> OnCloseEvent;
  List<Models::LoveBonus> loveBonus;
};

struct HomeEventPopUpContext : Opens<"HomeEventPopUp"> {
  Callback<void()> onCloseEvent;
  std::string title;
  List<Models::UserStatus::EventPopupCard> cardsList;
};

struct HomeInformationPopUpContext : Opens<"HomeInformationPopUp"> {
  Event<Shared<Models::HomeReport>> onCloseEvent;  // with the reports as they are then
  Shared<Models::HomeReport> homeReport;
};

struct HomeLinkPopUpContext : Opens<"HomeLinkPopUp"> {
  Callback<void()> OnCloseEvent;
};

struct HomePosterViewContext : Opens<"HomePosterView"> {
  Callback<void()> onCloseEvent;
  List<Models::Poster> posterList;
};

struct HomeViewContext : Opens<"HomeView"> {};
// What other screens may tell the home screen, where that lies under them.
class HomeViewBase : public ViewBase {
 public:
  virtual void OnMagicCloseClick() = 0;  // the beads' shop has closed
};

struct PosterBaseViewContext : Opens<"PosterBaseView"> {};

struct MailBox2ViewContext : Opens<"MailBox2View"> {
  Event<> onCloseEvent;
};

struct MissionViewContext : Opens<"MissionView"> {
  // The missions of a tab; with none chosen the screen chooses.
  enum eGroupType : int {
    GroupNone,
    GroupDaily,
    GroupSpecial,
    GroupSecret,
    GroupWeekly,
    GroupAchieve,
    GroupMax,
  };

  Event<> onCloseEvent;
  eGroupType selectGroupType = GroupNone;
};

// What one mission has brought, or, without a mission, that it could not be received.
struct MissionPrizeViewContext : Opens<"MissionPrizeView"> {
  Shared<Models::Mission> missionInfo;
};

// Several missions whose prizes were received at once; those that found no room.
struct MissionReceivingAllViewContext : Opens<"MissionReceivingAllView"> {
  std::vector<Shared<Models::Mission>> missions;
};
struct MissionUnreceivingAllViewContext : Opens<"MissionUnreceivingAllView", MissionReceivingAllViewContext> {
};

// Presents that were opened, and those that found no room.
struct MailReceiving2ViewContext : Opens<"MailReceiving2View"> {
  Shared<Models::Mail> mail;
};
struct MailUnreceiving2ViewContext : Opens<"MailUnreceiving2View", MailReceiving2ViewContext> {};
struct MailReceivingAll2ViewContext : Opens<"MailReceivingAll2View"> {
  std::vector<Shared<Models::Mail>> mails;
};
struct MailUnreceivingAll2ViewContext : Opens<"MailUnreceivingAll2View", MailReceivingAll2ViewContext> {};

}  // namespace Korvath
