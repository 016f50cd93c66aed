/*
 * Keeps failure reports as one JSON list in the data folder and uploads them later. Write reads
 * the list, adds to its end and stores it whole. SendLogReport sends the reports one by one,
 * remembers the text of those that are settled, then reads the file again and stores only the
 * others.
 */
#include "net/log_report.h"

#include "core/config_service.h"
#include "core/device_helper.h"
#include "core/path_helper.h"
#include "net/http_requester.h"
#include "platform/log.h"
#include "platform/system/files.h"

namespace Korvath {

namespace files = platform::files;

namespace {

constexpr std::size_t kMost = 20;  // later ones take the place of the oldest

void Store(const JsonCollection& reports) {
  if (!files::Replace(LogReport::FilePath(), Json::Serialize(JsonObject(reports)))) {
    platform::log::Warning("a report could not be stored");
  }
}

}  // namespace

std::string LogReport::FilePath() {
  return files::DataFolder() + "/crash.log";
}

void LogReport::Write(JsonDictionary report) {
  JsonCollection reports = Read();
  if (reports.IsNothing()) {
    // A file that is there but holds no list is set aside before a new list takes its name.
    if (files::Exists(FilePath())) files::SetAside(FilePath());
    reports = JsonCollection::Of({});
  }
  report.Set("create_at", Clock::Now().Format("yyyy-MM-dd HH:mm:ss"));
  report.Set("user_agent", Json::Serialize(JsonObject(Helpers::DescribeDevice())));
  JsonCollection kept = JsonCollection::Of({});
  // Leaves room for the new report: of 20 stored ones it starts at index 1 and keeps 19, of 19 it
  // keeps all.
  for (std::size_t i = reports.Count() < kMost ? 0 : reports.Count() - kMost + 1; i < reports.Count(); ++i)
    kept.AddObject(reports.At(i));
  kept.AddObject(report);
  Store(kept);
}

JsonCollection LogReport::Read() {
  return Json::Deserialize(files::Read(FilePath()).value_or("")).Collection();
}

Step LogReport::SendLogReport(std::string guestId, std::string loginToken) {
  std::set<std::string> told;
  const Configs::General& general = ConfigService::Instance().General;
  const std::string url = PathHelper::Combine(general.AppUri, general.OSPlatformPath(), "crash-report");
  for (const JsonObject& report : Read()) {
    const std::string text = Json::Serialize(report);
    const platform::Form form =
        platform::Form().Add("guest_id", guestId).Add("login_token", loginToken).Add("report", text);
    const HttpResponse response =
        co_await HttpRequester::Send(HttpRequest::Post(url, form), HttpRequester::Priority::Low);
    if (!response.success) platform::log::Warning("a report was not sent: " + response.error);
    // A 4xx answer settles a report, as the server would refuse it again. Any other failure ends
    // the upload with the file untouched.
    const bool isRefused = response.status >= 400 && response.status < 500;
    if (!response.success && !isRefused) co_return;
    told.insert(text);
  }
  // A failure during the upload has added a report of its own.
  JsonCollection unsent = JsonCollection::Of({});
  for (const JsonObject& report : Read()) {
    if (!told.contains(Json::Serialize(report))) unsent.AddObject(report);
  }
  if (unsent.Count() > 0) {
    Store(unsent);
  } else if (!told.empty()) {
    // With nothing sent there is nothing to forget, so a file that could not be read as a list
    // stays.
    files::Delete(FilePath());
  }
}

}  // namespace Korvath
