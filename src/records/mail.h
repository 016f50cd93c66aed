#pragma once
#include "core/model.h"

namespace Korvath::Models {

// One present of the presents box.
struct Mail : Model {
  explicit Mail(const JsonDictionary& from = {});
  i64 mailId = in.I64("mail_id");
  std::string subject = in.Str("subject");
  std::string mailText = in.Str("mail_text");
  std::string expireDate = in.Str("expire_date", "0000-00-00 00:00:00");
  std::string updateAt = in.Str("update_at", "0000-00-00 00:00:00");
  bool opened = in.IsOneText("opened");
  std::string obtainType = in.Str("obtain_type");
  std::string obtainName = in.Str("obtain_name");
  i64 obtainCount = in.I64("obtain_count");
  std::string obtainNum = in.Str("obtain_num");
  i64 iconId = in.I64("icon_id", 10000000);
  i64 rarity = in.I64("rarity");  // this and the next of a hero
  i32 colorType = in.I32("color_type");
};

struct ResultOfOpening : Model {
  explicit ResultOfOpening(const JsonDictionary& from = {});
  i64 mailId = in.I64("mail_id");
  bool received = in.IsOneText("received");
};

// What became of the presents that were opened. Some may have found no room.
struct ResultsOfOpening : Model {
  explicit ResultsOfOpening(const JsonDictionary& from = {});
  i64 openedCount = in.I64("opened_count");
  i64 receivedCount = in.I64("received_count");
  List<ResultOfOpening> statusList = in.Recs<ResultOfOpening>("status_list", Missing::AlwaysEmpty);
};

}  // namespace Korvath::Models
