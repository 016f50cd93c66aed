#include "platform/system/clock.h"
#include "platform/system/crypto.h"
#include "sandbox/game_server.h"

// Who plays: guests with a town each, and the codes with which they take it to another device.
namespace sandbox {

static std::string RandomCode(int bytes) {
  return platform::ToHex(platform::RandomBytes(bytes));
}

std::string GameServer::Field(const Form& form, std::string_view name) {
  const auto field = form.find(name);
  return field == form.end() ? "" : field->second;
}

JsonObject GameServer::Ok(const JsonDictionary& body) {
  return JsonDictionary::Of({{"result", "OK"}, {"body", body}});
}

JsonObject GameServer::Refusal(int code) {
  return JsonDictionary::Of({{"result", "NG"}, {"error_code", code}});
}

JsonDictionary GameServer::FindPlayer(std::string_view member, const std::string& value) const {
  for (const JsonObject& player : players_) {
    if (!value.empty() && player[member].ToString() == value) return player.Dictionary();
  }
  return nullptr;
}

JsonDictionary GameServer::NewPlayer(std::string_view town) {
  i64 next = 10001;
  const auto isTaken = [&] {
    const std::string userId = std::to_string(next);
    return !FindPlayer("user_id", userId).IsNothing() || !FindPlayer("guest_id", "g" + userId).IsNothing() ||
           kept_.Has(userId);
  };
  while (isTaken()) ++next;
  const std::string number = std::to_string(next);
  const JsonDictionary player = JsonDictionary::Of({{"guest_id", "g" + number},
                                                    {"login_token", RandomCode(16)},
                                                    {"restore_code", RandomCode(6)},
                                                    {"user_id", number},
                                                    {"nickname", ""},
                                                    {"town", std::string(town)}});
  players_.AddObject(player);
  Keep();
  return player;
}

GameServer::Session GameServer::Open(const JsonDictionary& player) {
  const std::string sessionId = RandomCode(16);
  sessions_[sessionId] = player;
  return {player.At("user_id").ToString(), sessionId};
}

GameServer::Session GameServer::LogIn() {
  return Open(NewPlayer("player"));
}

// One neighbour's door is always open, for whoever wants to see a town that is far along.
static JsonDictionary Neighbour() {
  return World::Instance().File("welcome")["neighbour"].Dictionary();
}

JsonDictionary GameServer::MoveIn(const JsonDictionary& neighbour) {
  return Merge(NewPlayer("player"), Pick(neighbour, {"guest_id", "nickname"}));
}

GameServer::Account GameServer::Linked(const Form& form) {
  const auto opens = [&](const JsonDictionary& player) {
    return Field(form, "linkage_code") == player.GetObject("linkage_code").ToString() &&
           Field(form, "passcode") == player.GetObject("passcode").ToString();
  };
  if (const JsonDictionary neighbour = Neighbour(); opens(neighbour)) {
    const JsonDictionary known = FindPlayer("guest_id", neighbour.At("guest_id").ToString());
    return {known.IsNothing() ? MoveIn(neighbour) : known};
  }
  const JsonDictionary player = FindPlayer("linkage_code", Field(form, "linkage_code"));
  if (player.IsNothing() || !opens(player)) return {.error = kInvalidCode};
  // A code serves one device. That one may ask again, for an answer can be lost, or its screen was closed.
  const std::string taker = player.GetObject("taken_by").ToString(), guest = Field(form, "guest_id");
  if (!taker.empty() && taker != guest && !Is(player, "guest_id", guest)) return {.error = kUsedCode};
  const JsonObject end = player.GetObject("linkage_ends_at");  // earlier versions kept none
  if (taker.empty() && !end.IsNothing() && end.As<i64>() <= platform::Clock::UnixSeconds())
    return {.error = kExpiredCode};
  return {player};
}

// Who has entered too many wrong ones in a row has to wait, also with the right one.
int GameServer::CountWrongCodes(JsonDictionary player, int error) {
  constexpr i64 kMost = 5, kWait = 600;
  const i64 wrong = error == kInvalidCode ? player.GetObject("wrong_codes").As<i64>() + 1 : 0;
  player.Set("wrong_codes", wrong % kMost);
  if (wrong < kMost) return error;
  player.Set("codes_locked_until", platform::Clock::UnixSeconds() + kWait);
  return kLockedCodes;
}

JsonObject GameServer::Guest(std::string_view function, const Form& form) {
  const auto credentials = [](const JsonDictionary& player) {
    return JsonDictionary::Of({{"guest_id", player.At("guest_id")},
                               {"login_token", player.At("login_token")},
                               {"restore_code", player.At("restore_code")}});
  };
  if (function == "create") return Ok(credentials(NewPlayer()));

  JsonDictionary player = FindPlayer("guest_id", Field(form, "guest_id"));
  if (player.IsNothing() && function == "login" && !Field(form, "login_token").empty()) {
    // This server's memory is easily lost; the player on the device should not be.
    player = Is(Neighbour(), "guest_id", Field(form, "guest_id")) ? MoveIn(Neighbour()) : NewPlayer();
    player.Set("guest_id", Field(form, "guest_id"));
    player.Set("login_token", Field(form, "login_token"));
    Keep();
  }
  if (player.IsNothing() ||
      !platform::EqualInConstantTime(player.At("login_token").ToString(), Field(form, "login_token"))) {
    return Refusal(kUnauthorized);
  }
  if (function == "login") {
    const Session session = Open(player);
    return Ok(JsonDictionary::Of({{"user_id", session.userId}, {"session_id", session.sessionId}}));
  }
  if (function.starts_with("create_code")) {
    constexpr int kDay = 24 * 3600;
    player.Set("linkage_code", RandomCode(4));
    player.Set("linkage_ends_at", platform::Clock::UnixSeconds() + kDay);
    player.Set("taken_by", "");
    player.Set("passcode", Field(form, "passcode"));
    Keep();
    return Ok(
        JsonDictionary::Of({{"linkage_code", player.At("linkage_code")},
                            {"passcode", player.At("passcode")},
                            {"expire_at", (platform::Clock::Now() + kDay).Format("yyyy/MM/dd HH:mm")}}));
  }

  // The account behind the code takes the place of this one.
  if (player.GetObject("codes_locked_until").As<i64>() > platform::Clock::UnixSeconds())
    return Refusal(kLockedCodes);
  auto [other, error] = Linked(form);
  error = CountWrongCodes(player, error);
  if (error != 0) {
    Keep();
    return Refusal(error);
  }
  if (function.starts_with("confirm_code"))
    return Ok(JsonDictionary::Of({{"nickname", other.At("nickname")}}));
  if (Is(other, "linkage_code", Field(form, "linkage_code"))) other.Set("taken_by", Field(form, "guest_id"));
  Keep();
  JsonDictionary body = credentials(other);
  body.Set("overwrite", true);
  body.Set("nickname", other.At("nickname"));
  return Ok(body);
}

}  // namespace sandbox
