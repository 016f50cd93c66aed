#include "net/log_report.h"

#include "assets/path_helper.h"
#include "core/config_service.h"
#include "core/device_helper.h"
#include "net/http_requester.h"
#include "platform/files.h"
#include "platform/log.h"

namespace Korvath {

namespace files = platform::files;

namespace {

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
    if (files::Exists(FilePath())) files::SetAside(FilePath());
    reports = JsonCollection::Of({});
  }
  report.Set("create_at", Clock::Now().Format("yyyy-MM-dd HH:mm:ss"));
  report.Set("user_agent", Json::Serialize(JsonObject(Helpers::DescribeDevice())));
  reports.AddObject(report);
  Store(reports);
}

JsonCollection LogReport::Read() {
  return Json::Deserialize(files::Read(FilePath()).value_or("")).Collection();
}

Step LogReport::SendLogReport(std::string guestId, std::string loginToken) {
  const JsonCollection reports = Read();
  const Configs::General& general = ConfigService::Instance().General;
  const std::string url = PathHelper::Combine(general.AppUri, general.OSPlatformPath(), "crash-report");
  for (const JsonObject& report : reports) {
    const platform::Form form = platform::Form()
                                    .Add("guest_id", guestId)
                                    .Add("login_token", loginToken)
                                    .Add("report", Json::Serialize(report.Dictionary()));
    const HttpResponse response =
        co_await HttpRequester::Send(HttpRequest::Post(url, form), HttpRequester::Priority::Low);
    if (!response.success) {
      platform::log::Warning("a report was not sent: " + response.error);
      co_return;
    }
  }
  // A failure during the upload has added a report of its own.
  const JsonCollection stored = Read();
  JsonCollection unsent = JsonCollection::Of({});
  for (std::size_t i = reports.Count(); i < stored.Count(); ++i) unsent.AddObject(stored.At(i));
  if (unsent.Count() > 0) {
    Store(unsent);
  } else if (!reports.IsNothing()) {
    files::Delete(FilePath());
  }
}

}  // namespace Korvath
