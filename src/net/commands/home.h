/*
 * Describes the requests around the home screen: history, login bonus, mail, missions, reports and
 * a few single commands. Reads are mostly Retryable, while opening mail and confirming or counting
 * missions are Once.
 */
#pragma once
#include "net/commands/command.h"

namespace Korvath::Commands {

struct Home {
  static constexpr Retryable<void(bool unNaviFlg)> Get{"Home.get"};
};

struct History {
  static constexpr Retryable<void()> GetAll{"History.get_all"};
};

struct LoginBonus {
  static constexpr Once<void()> GetUnreadInfo{"LoginBonus.get_unread_info"};
};

struct MailBox {
  static constexpr Retryable<void()> Update{"MailBox.update"};
  static constexpr Retryable<void()> GetSummary{"MailBox.get_summary"};
  static constexpr Retryable<void()> GetSubjects{"MailBox.get_subjects"};
  // Several mails go out in one request: Open({3, 4}) packs [[3, 4]].
  static constexpr Once<void(std::vector<i64> mailIds)> Open{"MailBox.open"};
};

struct Mission {
  static constexpr Retryable<void()> GetAttainsCount{"Mission.get_attains_count"};
  static constexpr Retryable<void()> Update{"Mission.update"};
  static constexpr Once<void(std::vector<i64> missionIds)> Confirm{"Mission.confirm"};
  // Type and count are both i32, so their order matters; a repeated request could count twice,
  // which fits the Once.
  static constexpr Once<void(i32 type, i32 count)> Countup{"Mission.countup"};
};

struct Report {
  static constexpr Retryable<void(bool unNaviFlg)> GetReports{"Report.get_reports"};
  static constexpr Retryable<void(Text reportId)> ConfirmReport{"Report.confirm_report"};
};

struct NewsSender {
  static constexpr Once<void()> post_session_platform{"NewsSender.post_session_platform"};
};

struct Orvane {
  // Both arguments are Text, so swapping them compiles.
  static constexpr Retryable<void(Text guestId, Text loginToken)> Index{"Orvane.index"};
};

struct Poster {
  static constexpr Once<void()> Get{"Poster.get"};
};

}  // namespace Korvath::Commands
