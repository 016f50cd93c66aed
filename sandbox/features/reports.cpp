#include "sandbox/feature.h"

namespace sandbox {

namespace {

// What was read is not told again that day.
JsonObject Reports(Call& call) {
  JsonDictionary body = call.Written("Report.get_reports").Dictionary();
  const JsonCollection read = call.town.List("read_reports");
  body.Set("report_list", Filter(body.GetObject("report_list").Collection(), [&](const JsonObject& report) {
             return FindIn(read, "report_id", report["report_id"]).IsNothing();
           }));
  return body;
}

// The numbers that the town itself knows are those of now.
JsonObject History(Call& call) {
  JsonDictionary history = Copy(call.town.state.GetObject("history").Dictionary());
  history.Set("level", call.town.Status().GetObject("level"));
  for (const JsonObject& hero : call.town.List("cards")) {
    if (hero["main_card"].As<bool>())
      history.Set("main_card_name", World::Instance().Hero(hero["card_id"]).GetObject("card_name"));
  }
  return history;
}

const Commands reports = {
    {"Report.get_reports", Reports},
    {"Report.confirm_report",
     [](Call& call) -> JsonObject {
       if (call.town.List("read_reports").IsNothing())
         call.town.state.Set("read_reports", JsonCollection::Of({}));
       call.town.List("read_reports").AddObject(JsonDictionary::Of({{"report_id", call.Arg(0)}}));
       return true;
     }},
    {"History.get_all", History},
    {"Event.confirm_popup",
     [](Call& call) -> JsonObject {
       call.town.state.Set("heard_news", true);
       return true;
     }},
};

}  // namespace

}  // namespace sandbox
