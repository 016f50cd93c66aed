#include "sandbox/game_server.h"

#include <cstdio>
#include <filesystem>
#include <limits>

#include "core/config_service.h"
#include "core/encrypt_helper.h"
#include "platform/system/clock.h"
#include "platform/system/content.h"
#include "platform/system/crypto.h"
#include "platform/system/files.h"
#include "sandbox/calendar.h"
#include "sandbox/facilities.h"
#include "sandbox/feature.h"
#include "sandbox/missions.h"
#include "sandbox/tools.h"

namespace sandbox {

using AssetBundleManager::EncryptHelper;
using AssetBundleManager::GzipHelper;
using Korvath::Json;

namespace files = platform::files;

namespace {

constexpr int kUnknownCommand = 404, kSessionTimeout = 1001, kMaintenance = 2000;
constexpr const char* kNotJson = "<html>502 Bad Gateway</html>";
constexpr const char* kWrongKind = "200";

const Korvath::Configs::General& General() {
  return Korvath::ConfigService::Instance().General;
}

// What stands before the mark, which is taken off the text together with it.
std::string_view TakeUntil(std::string_view& text, char mark) {
  const std::string_view taken = text.substr(0, text.find(mark));
  text.remove_prefix(std::min(taken.size() + 1, text.size()));
  return taken;
}

std::string Decode(std::string_view text) {
  std::string plain;
  while (!text.empty()) {
    const char next = text[0];
    text.remove_prefix(1);
    int code = 0;
    if (next == '%' && text.size() >= 2 &&
        std::from_chars(text.data(), text.data() + 2, code, 16).ec == std::errc()) {
      plain += static_cast<char>(code);
      text.remove_prefix(2);
    } else {
      plain += next == '+' ? ' ' : next;
    }
  }
  return plain;
}

std::map<std::string, std::string, std::less<>> ReadForm(std::string_view text) {
  std::map<std::string, std::string, std::less<>> form;
  while (!text.empty()) {
    std::string_view field = TakeUntil(text, '&');
    const std::string name = Decode(TakeUntil(field, '='));
    form[name] = Decode(field);
  }
  return form;
}

Answer Text(const JsonObject& value) {
  return {200, Json::Serialize(value)};
}

// Takes "/android/" off "/android/version/check", as phones ask.
bool TakePhone(std::string_view& path) {
  TakeUntil(path, '/');
  const bool isThere = path.starts_with("android/") || path.starts_with("iphone/");
  if (isThere) TakeUntil(path, '/');
  return isThere;
}

Answer File(const std::string& folder, std::string_view path) {
  const bool staysInside = !folder.empty() && path.find("..") == path.npos;
  std::optional<std::string> content =
      staysInside ? files::Read(folder + "/" + std::string(path)) : std::nullopt;
  return content ? Answer{200, std::move(*content)} : Answer{404};
}

// By their paths in the folder, without ".html".
std::map<std::string, std::string, std::less<>> ReadPages(const std::string& folder) {
  std::map<std::string, std::string, std::less<>> pages;
  const std::string head = files::Read(folder + "/head.html").value_or("");
  std::error_code error;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder, error)) {
    const std::filesystem::path name = entry.path().lexically_relative(folder);
    if (entry.is_regular_file())
      pages[name.parent_path() / name.stem()] = head + files::Read(entry.path()).value_or("");
  }
  return pages;
}

}  // namespace

GameServer::GameServer(Folders folders)
    : folders_(std::move(folders)),
      pages_(ReadPages(folders_.answers + "/pages")),
      players_(kept_.Players()) {}

void GameServer::Restart(const std::string& state) {
  folders_.state = state;
  Keep();
  towns_.clear();
}

void GameServer::Keep() {
  kept_.Write(players_, towns_);
}

Answer GameServer::Handle(const Request& request) {
  Answer answer = isDown ? Answer{503} : Route(request);
  answer.delay += delay;
  return answer;
}

Answer GameServer::Route(const Request& request) {
  address_ = request.server;
  std::string_view query = request.target;
  std::string_view path = TakeUntil(query, '?');
  const std::string_view page = path;
  const bool isSmartphone = TakePhone(path);
  if (const auto chosen = answers_.find(path); chosen != answers_.end()) return {200, chosen->second};
  const std::string_view first = TakeUntil(path, '/');
  if (!opensTools && (first == "login" || first == "tools")) return {403};

  if (first == "raw") return Raw(ReadForm(query), request.body, isSmartphone);
  if (first == "bundle") {
    TakeUntil(path, '/');
    Answer file = File(folders_.bundles, path);
    // One list serves every version and kind of index.
    return file.status == 404 && path.starts_with("index") ? File(folders_.bundles, "index") : file;
  }
  if (first == "img" || first == "temporary") {
    const std::string wanted = std::string(first) + "/" + Decode(path);
    if (folders_.content.empty()) return {404};
    const auto [written, made] = platform::Content::Places(folders_.content);
    for (const std::string& name : {wanted, Upload(wanted)}) {
      for (const std::string& folder : {written, made}) {
        if (Answer file = File(folder, name); file.status == 200) return file;
      }
    }
    return {404};
  }
  if (first == "tools") {
    const JsonObject answer = ForTools(path);
    return answer.IsNothing() ? Answer{404} : Text(answer);
  }
  if (first == "maintenance") {
    const JsonObject notice = Maintenance();
    return Text(notice.IsNothing() ? JsonObject(false) : notice);
  }

  const Form form = ReadForm(request.body);
  if (first == "version") {
    if (Field(form, "version_code") != General().VersionCode()) return Text(Refusal(kInvalidCode));
    return Text(Ok(JsonDictionary::Of({{"base_url", request.server}})));
  }
  if (first == "guest") return Text(Guest(path, form));
  if (first == "crash-report") return {KeepReport(Field(form, "report")) ? 200 : 503};
  if (first == "orvane") return {};
  if (first == "login") {  // of developers, who play as whom they like
    const std::string id = Decode(path.substr(path.rfind('/') + 1));
    JsonDictionary player = FindPlayer("user_id", id);
    if (player.IsNothing()) player = FindPlayer("platform_id", id);
    if (player.IsNothing()) {
      player = NewPlayer("player");
      player.Set("platform_id", id);
      Keep();
    }
    const Session session = Open(player);
    return Text(JsonDictionary::Of(
        {{"status_code", 200}, {"user_id", session.userId}, {"session_id", session.sessionId}}));
  }
  return Page(page);
}

// The client forgets what it has handed over. Old reports make way for new ones.
bool GameServer::KeepReport(std::string report) {
  constexpr std::size_t kMost = 5, kMostBytes = 1 << 20;
  report.resize(std::min(report.size(), kMostBytes / kMost));  // some are large
  if (reports.size() == kMost) reports.erase(reports.begin());
  reports.push_back(report);
  if (folders_.state.empty()) return true;
  const std::string file = folders_.state + "/reports.log";
  std::string all = files::Read(file).value_or("") + report + '\n';
  if (all.size() > kMostBytes) all.erase(0, all.find('\n', all.size() - kMostBytes) + 1);
  return files::Replace(file, all);
}

Answer GameServer::Page(std::string_view path) const {
  TakePhone(path);
  if (path.starts_with("support/")) path = "support";  // whoever asks
  const auto page = pages_.find(path);
  return page == pages_.end() ? Answer{404} : Answer{200, page->second};
}

// --- Commands.

void GameServer::SetAnswer(const std::string& command, const JsonObject& answer) {
  answers_[command] = Json::Serialize(answer);
}

Answer GameServer::Raw(const Form& query, std::string_view envelope, bool isSmartphone) {
  const JsonObject sealed = Json::Deserialize(envelope);
  const std::string data = sealed["data"].ToString();
  const std::string sessionId = sealed["key"].ToString();
  const std::string key =
      EncryptHelper::GenerateKey(General().ENCRYPT_KEY, sessionId, sealed["nonce"].ToString());
  if (EncryptHelper::Md5hex(data + key) != sealed["hash"].ToString()) return {400};

  const bool isPlain = data.starts_with('{');
  const JsonObject call = Json::Deserialize(
      isPlain ? data : EncryptHelper::Decrypt(data, key, General().ENCRYPT_IV).value_or(""));
  const std::string command = call["method"].ToString();
  if (Field(query, "_c") != command || Field(query, "_u") != call["user_id"].ToString()) return {400};
  if (call["session_id"].ToString() != sessionId || call["client_version"].IsNothing()) return {400};
  calls.push_back(command + Json::Serialize(call["args"]));

  const auto session = sessions_.find(sessionId);
  JsonObject answer;
  if (session == sessions_.end()) {
    answer = JsonDictionary::Of({{"status_code", kSessionTimeout}});
  } else if (!Maintenance().IsNothing()) {
    answer = JsonDictionary::Of({{"status_code", kMaintenance}});
  } else {
    answer = AnswerTo(command, call["args"].Collection(), session->second);
  }
  if (spoil) spoil(answer);
  std::string text = Json::Serialize(answer);

  std::optional<Fault> fault;
  if (!faults_.empty()) {
    fault = faults_.back();
    faults_.pop_back();
  }
  if (fault == Fault::Refused) return {503};
  if (fault == Fault::NotJson) text = kNotJson;
  if (fault == Fault::WrongKind) text = kWrongKind;
  if (!isPlain) {
    const std::string packed = isSmartphone ? GzipHelper::Compress(text).value() : text;
    const std::string answerKey = fault == Fault::NotDeciphered ? std::string(key.rbegin(), key.rend()) : key;
    text = platform::ToBase64(
        EncryptHelper::Encrypt(AssetBundleManager::Bytes{packed}, answerKey, General().ENCRYPT_IV).value());
  }
  return {200, std::move(text), fault == Fault::Silent ? std::numeric_limits<double>::infinity() : 0,
          fault == Fault::CutOff};
}

JsonObject GameServer::Written(const std::string& name) const {
  const auto chosen = answers_.find(name);
  return Json::Deserialize(chosen != answers_.end() ? chosen->second
                                                    : File(folders_.answers, name + ".json").body);
}

JsonObject GameServer::Notice() const {
  return notice_.IsNothing() ? Written("maintenance") : notice_;
}

JsonObject GameServer::Maintenance() const {
  const JsonObject notice = Notice();
  return notice["begin_at"].As<i64>() > platform::Clock::UnixSeconds() ? JsonObject() : notice;
}

Town& GameServer::TownOf(const JsonDictionary& player) {
  const std::string userId = player.At("user_id").ToString();
  if (const auto known = towns_.find(userId); known != towns_.end()) return known->second;
  JsonDictionary state = kept_.StateOf(userId);
  const bool isNew = state.IsNothing();
  if (isNew) state = Town::Begin(player.ContainsKey("town") ? player.At("town").ToString() : "new_player");
  Town& town = towns_.emplace(userId, Town(state)).first->second;
  if (!isNew) BringUpToDate(town);
  MeasureStore(town);
  if (isNew && onBegin) onBegin(town);
  return town;
}

JsonObject GameServer::AnswerTo(const std::string& command, const JsonCollection& args,
                                JsonDictionary player) {
  const auto refusal = [](int code, const std::string& why) {
    return JsonDictionary::Of({{"status_code", code}, {"body", JsonDictionary::Of({{"error", why}})}});
  };
  Town& town = TownOf(player);
  town.ShortenWaits();
  const std::string before = Json::Serialize(JsonObject(town.state));
  const JsonDictionary account = Copy(player);
  try {
    const JsonDictionary answer = Answered(command, args, player);
    if (answer.IsNothing()) return refusal(kUnknownCommand, "no answer to " + command);
    Keep();
    return answer;
  } catch (const std::exception& failure) {  // also where it cannot be kept: nothing has happened then
    town.state = Json::Deserialize(before).Dictionary();
    Merge(player, account);
    const auto* refused = dynamic_cast<const Refused*>(&failure);
    if (!refused) {  // whoever asked only hears that there is no answer
      std::fprintf(stderr, "The game server: %s: %s.\n", command.c_str(), failure.what());
      throw;
    }
    return refusal(refused->code, refused->what());
  }
}

JsonDictionary GameServer::Answered(const std::string& command, const JsonCollection& args,
                                    const JsonDictionary& player) {
  JsonDictionary answer = JsonDictionary::Of({});
  Town& town = TownOf(player);
  const Answerer feature = Commands::Find(command);
  if (answers_.contains(command) || !feature) {
    answer = Written(command).Dictionary();
    if (answer.IsNothing()) return nullptr;
    if (!answers_.contains(command)) answer = town.Dated(answer).Dictionary();
  } else {
    Call call{command, args, town, player, folders_.answers};
    const JsonObject body = feature(call);
    answer.Set("body", body);
    // Who is told "no" has done nothing.
    if (call.isDeed && (body.Kind() != Korvath::JsonKind::Truth || body.As<bool>()))
      CountForMissions(town, command);
    if (onAnswer) onAnswer(command, body);
  }
  if (!answer.ContainsKey("status_code")) answer.Set("status_code", 200);
  if (!answer.ContainsKey("user")) answer.Set("user", UserBlock(player));
  return answer;
}

// What answers/user.json says of banners and the like, and what the town says of the player.
JsonObject GameServer::UserBlock(const JsonDictionary& player) {
  JsonDictionary user = Written("user").Dictionary();
  JsonDictionary status = user.GetObject("status").Dictionary();
  if (!answers_.contains("user")) {
    user = TownOf(player).Dated(user).Dictionary();
    const JsonDictionary own = TownOf(player).UserBlock();
    status = Merge(user.GetObject("status").Dictionary(), own.GetObject("status").Dictionary());
    Merge(user, own);
    user.Set("status", status);
    TellEvents(TownOf(player), status);
    // The home screen tells the hour alone, so it has to be the next one.
    constexpr i64 kDay = 24 * 60 * 60;
    const i64 begin = Notice()["begin_at"].As<i64>(), now = platform::Clock::UnixSeconds();
    if (begin > now && begin < now + kDay)
      status.Set("next_maintenance_time", platform::Clock::ToLocal(begin).Format("yyyy-MM-dd HH:mm:ss"));
    constexpr i64 kOutside = 2;  // for the browser, which needs a whole address
    for (const JsonObject& banner : status.GetObject("event_banners").Collection()) {
      if (banner["destination_type"].As<i64>() == kOutside)
        banner.Dictionary().Set("action", address_ + banner["action"].ToString());
    }
  }
  if (!status.IsNothing()) status.Set("nickname", player.GetObject("nickname"));
  return user;
}

}  // namespace sandbox
