/*
 * Turns an error code into a message for the player and a report for the operators, and brings the
 * client to a halt at the first error. Both forms of ShowError end in Show, which reports,
 * withdraws the requests, stops the steps, drops the connections and only then opens the popup.
 * The flag isShowingError is cleared when the component is initialised again. Until then, further
 * errors leave Show right after their report. Reports go to a log on a phone and to the
 * surrounding web page in a browser.
 */
#include "services/error_service.h"

#include "assets/download_faults.h"
#include "core/config_service.h"
#include "net/http_requester.h"
#include "net/log_report.h"
#include "platform/log.h"
#include "platform/system/http.h"
#include "services/external_caller.h"
#include "stage/popups.h"
#include "stage/view_service.h"

namespace Korvath {

namespace {

using Messages = std::map<std::int32_t, std::string>;

// In a browser.
const Messages& ErrorMessages() {
  static const std::string restart =
      "\nもし、他に起動中のアプリケーションがあれば終了し、\nブラウザを再起動された上で再度ログインをお願いし"
      "ます。";
  static const std::string oldVersion =
      "クライアントのバージョンが最新バージョンではありません。\n"
      "キャッシュクリアしてブラウザを再起動してからログインをお願いします。";
  // A code needs an entry in both this table and the phone's. Where one lacks it, the player gets
  // the Default text instead, and Default itself must stay in both or the lookup in
  // GetErrorMessage throws.
  static const Messages messages = {
      {404, "通信エラーが発生しました。（E01001）" + restart},
      {500, "通信エラーが発生しました。（E02001）" + restart},
      {1001,
       "セッションがタイムアウトしました。（A01001）\nブラウザを再起動してからログインをお願いします。"},
      {1002, oldVersion},
      {2000, "ただいまメンテナンス中です。\nメンテナンス終了までしばらくお待ちください。"},
      {3000, "課金エラーが発生しました。\n課金は実行されていませんので、再度実行をお願いします。"},
      {ErrorCode::Default, "通信エラーが発生しました。（E03001）" + restart},
      {ErrorCode::FailedVersion, oldVersion},
      {ErrorCode::FailedLoadAssetBundle, "通信エラーが発生しました。（E04001）" + restart},
      {ErrorCode::FailedLogin, "ログインエラーが発生しました。（E05001）\n再度ログインをお願いします。"},
      {ErrorCode::TimeOut,
       "通信がタイムアウトしました。（A01002）\nブラウザを再起動してからログインをお願いします。"},
  };
  return messages;
}

// On a smartphone.
const Messages& ErrorMessagesSp() {
  static const std::string oldVersion =
      "クライアントのバージョンが最新バージョンではありません。\n"
      "アプリをバージョンアップしゲームを再起動して下さい。";
  static const Messages messages = {
      {404, "通信エラーが発生しました。（E01001）\nゲームを再起動します。"},
      {500, "通信エラーが発生しました。（E02001）\nゲームを再起動します。"},
      {1001, "セッションがタイムアウトしました。（A01001）\nゲームを再起動して下さい。"},
      {1002, oldVersion},
      {2000, "ただいまメンテナンス中です。\nメンテナンス終了までしばらくお待ち下さい。"},
      {3000, "課金エラーが発生しました。\n課金は実行されていませんので、再度実行をお願いします。"},
      {ErrorCode::Default, "通信エラーが発生しました。（E03001）\nゲームを再起動します。"},
      {ErrorCode::FailedVersion, oldVersion},
      {ErrorCode::FailedLoadAssetBundle, "通信エラーが発生しました。（E04001）\nゲームを再起動します。"},
      {ErrorCode::FailedLogin, "ログインエラーが発生しました。（E05001）\nゲームを再起動して下さい。"},
      {ErrorCode::TimeOut, "通信がタイムアウトしました。（A01002）\nゲームを再起動して下さい。"},
  };
  return messages;
}

const Configs::General& General() {
  return ConfigService::Instance().General;
}

const Messages& Table() {
  return IsPhone() ? ErrorMessagesSp() : ErrorMessages();
}

// The server may send a status that this client does not know yet.
std::int32_t KnownCode(std::int32_t code) {
  // With 503, which neither table has, this gives -1, so the player reads the E03001 message and
  // the report carries "-1" as its code.
  return Table().contains(code) ? code : ErrorCode::Default;
}

}  // namespace

std::string ErrorService::GetErrorMessage(std::int32_t code) {
  return Table().at(KnownCode(code));
}

void ErrorService::ShowError(std::int32_t code, const std::string& detail) {
  // The detail goes into the report in either build; the build only decides what the popup says.
  Show(code, General().IsDevelopment ? detail : GetErrorMessage(code), detail);
}

void ErrorService::ShowError(std::int32_t code, std::source_location site) {
  // The default argument is evaluated where ShowError is called, so the report names the caller's
  // function and line, not this one.
  Show(code, GetErrorMessage(code),
       std::string(site.function_name()) + ", line " + std::to_string(site.line()));
}

void ErrorService::Show(std::int32_t code, const std::string& message, const std::string& report) {
  // Set first: an error in here must not lead back here.
  const bool isFirst = !std::exchange(isShowingError, true);
  platform::log::Guard("the report of a failure", [&] { SendReport(code, report); });
  // The exchange returned true, so an earlier error has already stopped everything and a popup is
  // on its way. A second pass would replace it.
  if (!isFirst) return;
  platform::log::Info(message);
  // A player who reads of an error must not have bought something after it.
  if (HttpRequester::Valid()) HttpRequester::Instance()->WithdrawAll();
  platform::Steps::StopEverything();
  // One of them may hold an answer too many, and every question after it would get the one before.
  platform::Transport::Instance().ForgetConnections();
  ViewService::Instance()->ChangeView(std::make_shared<ErrorPopupViewContext>(message));
}

void ErrorService::SendReport(std::int32_t code, const std::string& report) {
  // Only the text is compared, not the code, and only with the last one: A, A, B, A makes three
  // reports.
  if (report == prevReport) return;
  prevReport = report;
  const JsonDictionary object = JsonDictionary::Of({
      {"display", ViewService::Valid() ? ViewService::Instance()->CurrentView() : ""},
      {"err_code", std::to_string(KnownCode(code))},
      {"err_msg", report},
      {"client_version", General().Version()},
  });
  if (IsPhone()) {
    LogReport::Write(object);
  } else {
    ExternalCaller::CallSendReport(Json::Serialize(object));
  }
}

void ErrorService::SendLogReport(const std::string& guestId, const std::string& loginToken) {
  // The upload runs as a step of this component. A browser has nothing to upload, since SendReport
  // hands each report to the page at once.
  if (IsPhone()) Instance()->StartStep(LogReport::SendLogReport(guestId, loginToken));
}

void DownloadFaults::ReportTimeOut() {
  // No popup here. The report text is the fixed message of the code, so time-outs in a row make
  // one report until another text comes between.
  ErrorService::SendReport(ErrorCode::TimeOut);
}

void DownloadFaults::Show(bool isTimeOut, const std::string& what) {
  ErrorService::ShowError(isTimeOut ? ErrorCode::TimeOut : ErrorCode::FailedLoadAssetBundle,
                          what + (isTimeOut ? " does not arrive" : " cannot be loaded"));
}

}  // namespace Korvath
