/*
 * Keeps the guest account on the device and asks the server to create, log in or link it. The
 * account lives in memory and in two files, a main one and a copy, which Load reads and repairs
 * and Save replaces. Questions go through Ask, which posts a form and reads the JSON reply; the
 * Ask functions for issuing, confirming and linking each turn that reply into a typed answer.
 * Create and an overwriting link end in Save, which also drops the session, so a new Login has to
 * follow.
 */
#include "services/guest_service.h"

#include "core/config_service.h"
#include "core/device_helper.h"
#include "core/encrypt_helper.h"
#include "core/path_helper.h"
#include "net/http_requester.h"
#include "platform/log.h"
#include "platform/object_graph.h"
#include "platform/system/files.h"
#include "platform/system/protected_store.h"
#include "platform/text.h"
#include "stage/modal_service.h"

namespace Korvath {

namespace files = platform::files;
using platform::ObjectGraph;
using platform::ProtectedStore;

namespace {

constexpr const char* kRecordClass = "Korvath.GuestService+AuthenticationData";
constexpr const char* kLibrary = "Korvath";
constexpr const char* kCannotKeep = "this device cannot keep the guest account";

// The token opens only beside the id that it was stored with.
std::string TokenName(const std::string& guestId) {
  return "login token of " + guestId;
}

std::string Text(const ObjectGraph& graph, std::string_view member) {
  const ObjectGraph::Node* node = graph.Root().Member(member);
  // A member that is missing or is not text reads as empty, and ReadFrom then rejects a record
  // without an id or token.
  return node && node->kind == ObjectGraph::Node::Kind::Text ? std::string(node->text) : "";
}

bool IsOk(const JsonDictionary& reply) {
  return reply.GetObject("result").ToString() == GuestService::ResultCodeOk;
}

GuestService::LinkageError ErrorOf(const JsonDictionary& reply) {
  if (!reply.ContainsKey("error_code")) return GuestService::LinkageError::Exception;
  // The enum has a fixed underlying type, so a number without a name here is kept as it came.
  // Callers must expect values outside the list.
  return static_cast<GuestService::LinkageError>(reply.GetObject("error_code").As<std::int32_t>());
}

// Taking anything else for a no could lose the account that came with it.
bool IsOverwritten(const JsonObject& body) {
  std::string word = body.Dictionary().At("overwrite").ToString();
  // Makes "True" and "true" alike. The parameter is unsigned because tolower is undefined for
  // negative char values.
  std::ranges::transform(word, word.begin(), [](unsigned char letter) { return std::tolower(letter); });
  if (word != "true" && word != "false") throw std::runtime_error("a link was answered unclearly");
  return word == "true";
}

GuestService::AuthenticationData CredentialsIn(const JsonObject& body) {
  return {body["guest_id"].ToString(), body["login_token"].ToString(), body["restore_code"].ToString()};
}

}  // namespace

bool GuestService::Enabled() {
  const Configs::General& general = ConfigService::Instance().General;
  return general.IsSP() && general.GuestEnable;
}

// --- What the device keeps.

void GuestService::OnInitialize() {
  if (!Enabled()) return;
  // The hash of the configuration's name is part of the file name, so each configuration keeps an
  // account of its own.
  authenticationDataPath =
      platform::Format("{0}/{1}{2}", files::DataFolder(), AuthenticationDataPrefix,
                       AssetBundleManager::EncryptHelper::Md5hex(ConfigService::Instance().GeneralName));
  Load();
}

void GuestService::Load() {
  std::optional<AuthenticationData> found = ReadFrom(authenticationDataPath);
  const std::optional<AuthenticationData> copy = ReadFrom(CopyPath());
  // Must be worked out before the copy stands in for a missing main record, or the two would look
  // equal and the main file would not be rewritten.
  const bool isWhole =
      found && copy && found->GuestId == copy->GuestId && found->LoginToken == copy->LoginToken;
  if (!found) found = copy;
  // A new device has neither file and is not unreadable. Only a file that exists but gives no
  // account counts.
  isUnreadable = !found && (files::Exists(authenticationDataPath) || files::Exists(CopyPath()));
  if (isUnreadable) platform::log::Warning("the guest account of this device cannot be read");
  if (!found) return;
  authenticationData = std::move(*found);
  // Repairs both files from the record that was chosen. If the main file is damaged, the copy is
  // written back over it; if the two differ, as after a stop between the two writes, the main one
  // wins.
  if (!isWhole && !Write(authenticationData)) platform::log::Warning("the guest account has no copy");
}

std::optional<GuestService::AuthenticationData> GuestService::ReadFrom(const std::string& path) {
  const std::optional<std::string> file = files::Read(path);
  const std::optional<ObjectGraph> graph = file ? ObjectGraph::Read(*file) : std::nullopt;
  if (!graph) return std::nullopt;
  AuthenticationData found{Text(*graph, "GuestId"), Text(*graph, "LoginToken"), Text(*graph, "RestoreCode")};
  // Earlier versions kept the token in clear.
  if (ProtectedStore::IsProtected(found.LoginToken)) {
    // A token that cannot be revealed becomes empty, so the check below treats the whole record as
    // unreadable instead of returning an id without its proof.
    found.LoginToken = ProtectedStore().Reveal(TokenName(found.GuestId), found.LoginToken).value_or("");
  }
  if (found.GuestId.empty() || found.LoginToken.empty()) return std::nullopt;
  return found;
}

void GuestService::GiveUp() {
  for (const std::string& path : {authenticationDataPath, CopyPath()}) {
    if (files::Exists(path)) files::SetAside(path);
  }
  // Looks again rather than assuming success: a file that could not be moved keeps the flag set,
  // and Create goes on refusing.
  isUnreadable = files::Exists(authenticationDataPath) || files::Exists(CopyPath());
}

bool GuestService::CanKeep() {
  // Tries the two things that Write depends on, room in the data folder and a store that can
  // protect a token, before the server is asked for an account.
  return files::HasRoom(files::DataFolder()) && ProtectedStore().Protect("a trial", "");
}

bool GuestService::Write(const AuthenticationData& credentials) const {
  using Value = platform::WrittenObject::Value;
  // Text reads a value that is not text as empty, so an empty string comes back the same.
  const auto text = [](const std::string& value) { return value.empty() ? Value() : Value(value); };
  const std::optional<std::string> token =
      ProtectedStore().Protect(TokenName(credentials.GuestId), credentials.LoginToken);
  const std::string record = platform::WriteObjectGraph({kRecordClass,
                                                         {{"GuestId", text(credentials.GuestId)},
                                                          {"LoginToken", text(token.value_or(""))},
                                                          {"RestoreCode", text(credentials.RestoreCode)}}},
                                                        kLibrary);
  // Without a protected token neither file is touched. The main file decides success; a failed
  // copy is only logged, and the next Load tries again to make it.
  if (!token || !files::Replace(authenticationDataPath, record)) return false;
  if (!files::Replace(CopyPath(), record)) platform::log::Warning("the guest account has no copy");
  return true;
}

void GuestService::Save(const AuthenticationData& credentials) {
  // What lies there and could not be read may still be somebody's account.
  if (isUnreadable) GiveUp();
  if (!Write(credentials)) throw std::runtime_error(kCannotKeep);
  // Memory changes only after the write has succeeded, so a throw above leaves the old account in
  // use. The session goes too, because it belonged to the account before.
  authenticationData = credentials;
  Logout();
}

// --- What the server is asked.

std::string GuestService::GetUri(std::string_view function) {
  const Configs::General& general = ConfigService::Instance().General;
  return PathHelper::Combine(general.AppUri, general.OSPlatformPath(), "guest", function);
}

StepOf<JsonDictionary> GuestService::Ask(std::string function, platform::Form form) {
  // The function is the last part of the address, after the platform's path and "guest". Both
  // parameters are taken by value, since the coroutine may outlive the caller's arguments.
  const HttpResponse response = co_await HttpRequester::Send(HttpRequest::Post(GetUri(function), form));
  co_return Json::Deserialize(response.text).Dictionary();
}

platform::Form GuestService::Credentials() const {
  platform::Form form;
  // Empty values are left out, so a device without an account sends only what the caller adds,
  // such as the linkage code.
  if (!GuestId().empty()) form.Add("guest_id", GuestId());
  if (!LoginToken().empty()) form.Add("login_token", LoginToken());
  return form;
}

StepOf<std::optional<GuestService::ResponseCreate>> GuestService::Create() {
  if (isUnreadable || !CanKeep()) {
    platform::log::Warning(kCannotKeep);
    co_return std::nullopt;
  }
  const LoadingCover cover;
  const JsonDictionary reply = co_await Ask("create", platform::Form().Add("device_info", "{}"));
  const ResponseCreate created = CredentialsIn(reply.GetObject("body"));
  // An "OK" without an id or token is no account. Checking here keeps the old files untouched in
  // that case.
  if (!IsOk(reply) || created.GuestId.empty() || created.LoginToken.empty()) co_return std::nullopt;
  // Until the new one is written, the copy brings the old one back.
  if (Exists() && !files::SetAside(authenticationDataPath, "replaced")) co_return std::nullopt;
  Save(created);
  co_return created;
}

StepOf<std::optional<GuestService::ResponseLogin>> GuestService::Login() {
  const LoadingCover cover;
  platform::Form form = Credentials();
  for (const auto& [name, value] : Helpers::DescribeDevice()) form.Add(std::string(name), value.ToString());
  const JsonDictionary reply = co_await Ask("login", form);
  const JsonObject body = reply.GetObject("body");
  const ResponseLogin login{body["user_id"].ToString(), body["session_id"].ToString()};
  // A failed login leaves the previous session as it was; only a complete answer replaces it.
  if (!IsOk(reply) || login.UserId.empty() || login.SessionId.empty()) co_return std::nullopt;
  session = login;
  co_return login;
}

StepOf<std::optional<GuestService::ResponseIssue>> GuestService::Issue() {
  // No coroutine itself: it hands on the step of AskIssue, which owns the moved form, so nothing
  // here has to stay alive.
  return AskIssue("create_code", Credentials());
}

StepOf<std::optional<GuestService::ResponseIssue>> GuestService::IssueWithPass(std::string passCode) {
  return AskIssue("create_code_with_pass", Credentials().Add("passcode", std::move(passCode)));
}

StepOf<std::optional<GuestService::ResponseIssue>> GuestService::AskIssue(std::string function,
                                                                          platform::Form form) {
  const JsonDictionary reply = co_await Ask(std::move(function), std::move(form));
  // Any refusal gives nothing here, without its error code, unlike confirming and linking.
  if (!IsOk(reply)) co_return std::nullopt;
  const JsonDictionary body = reply.At("body").Dictionary();
  co_return ResponseIssue{body.At("linkage_code").ToString(), body.GetObject("passcode").ToString(),
                          body.At("expire_at").ToString()};
}

StepOf<std::optional<GuestService::ResponseConfirm>> GuestService::Confirm(std::string linkageCode) {
  return AskConfirm("confirm_code", Credentials().Add("linkage_code", std::move(linkageCode)));
}

StepOf<std::optional<GuestService::ResponseConfirm>> GuestService::ConfirmWithPass(std::string linkageCode,
                                                                                   std::string passCode) {
  return AskConfirm(
      "confirm_code_with_pass",
      Credentials().Add("linkage_code", std::move(linkageCode)).Add("passcode", std::move(passCode)));
}

StepOf<std::optional<GuestService::ResponseConfirm>> GuestService::AskConfirm(std::string function,
                                                                              platform::Form form) {
  const JsonDictionary reply = co_await Ask(std::move(function), std::move(form));
  // Nothing means that the reply has no result at all. A refusal is an answer of its own, with
  // Success false and the server's error code.
  if (!reply.ContainsKey("result")) co_return std::nullopt;
  if (!IsOk(reply)) co_return ResponseConfirm{.ErrorCode = ErrorOf(reply)};
  co_return ResponseConfirm{.Success = true, .Nickname = reply.At("body")["nickname"].ToString()};
}

StepOf<std::optional<GuestService::ResponseLinkage>> GuestService::Linkage(std::string linkageCode) {
  return AskLinkage("link", Credentials().Add("linkage_code", std::move(linkageCode)));
}

StepOf<std::optional<GuestService::ResponseLinkage>> GuestService::LinkageWithPass(std::string linkageCode,
                                                                                   std::string passCode) {
  return AskLinkage(
      "link_with_pass",
      Credentials().Add("linkage_code", std::move(linkageCode)).Add("passcode", std::move(passCode)));
}

StepOf<std::optional<GuestService::ResponseLinkage>> GuestService::AskLinkage(std::string function,
                                                                              platform::Form form) {
  // The code works once: a full disk must show before it is used, not after.
  if (Exists() && !Write(authenticationData)) throw std::runtime_error(kCannotKeep);
  const JsonDictionary reply = co_await Ask(std::move(function), std::move(form));
  if (!reply.ContainsKey("result")) co_return std::nullopt;
  if (!IsOk(reply)) co_return ResponseLinkage{.ErrorCode = ErrorOf(reply)};
  const JsonObject body = reply.At("body");
  // The link worked but this device keeps its own account, so nothing is saved and the session
  // stays.
  if (!IsOverwritten(body)) co_return ResponseLinkage{.Success = true};

  const AuthenticationData linked = CredentialsIn(body);
  if (!linked.GuestId.empty() && !linked.LoginToken.empty()) Save(linked);
  co_return ResponseLinkage{.Success = true,
                            .Overwrite = true,
                            .GuestId = linked.GuestId,
                            .LoginToken = linked.LoginToken,
                            .RestoreCode = linked.RestoreCode,
                            .Nickname = body["nickname"].ToString()};
}

}  // namespace Korvath
