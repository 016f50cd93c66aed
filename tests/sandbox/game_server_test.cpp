#include "sandbox/game_server.h"

#include <gtest/gtest.h>

#include "core/config_service.h"
#include "core/encrypt_helper.h"
#include "platform/form.h"
#include "platform/system/clock.h"
#include "platform/system/files.h"
#include "support/full_disk.h"
#include "support/temporary_folder.h"

namespace sandbox {
namespace {

using Korvath::Json;

JsonObject Ask(GameServer& server, const std::string& function, const platform::Form& form) {
  return Json::Deserialize(server.Handle({"http://a", "/android/guest/" + function, form.Encode()}).body);
}

platform::Form Credentials(const JsonObject& body) {
  return platform::Form()
      .Add("guest_id", body["guest_id"].ToString())
      .Add("login_token", body["login_token"].ToString());
}

TEST(GameServer, KnowsItsPlayersAfterARestart) {
  const test::TemporaryFolder state;
  const GameServer::Folders folders{.answers = SANDBOX_ANSWERS, .state = state.Path()};
  const JsonObject guest = Ask(*std::make_unique<GameServer>(folders), "create", {})["body"];
  GameServer server(folders);
  EXPECT_EQ(Ask(server, "login", Credentials(guest))["result"].ToString(), "OK");
  EXPECT_EQ(Ask(server, "login", platform::Form().Add("guest_id", "g10001"))["error_code"].As<int>(), -1);
}

TEST(GameServer, ADamagedListOfPlayersHasACopyAndIsNeverLost) {
  const test::TemporaryFolder state;
  const GameServer::Folders folders{.answers = SANDBOX_ANSWERS, .state = state.Path()};
  const std::string file = state / "players.json";
  const JsonObject guest = Ask(*std::make_unique<GameServer>(folders), "create", {})["body"];
  ASSERT_TRUE(platform::files::Replace(file, "[{\"gue"));
  const JsonObject login = Ask(*std::make_unique<GameServer>(folders), "login", Credentials(guest));
  EXPECT_EQ(login["body"]["user_id"].ToString(), "10001");
  EXPECT_EQ(platform::files::Read(file + ".damaged"), "[{\"gue");
}

// Also in the digest; files of earlier versions have none.
TEST(GameServer, NoticesEachWrongBit) {
  const test::TemporaryFolder state;
  const GameServer::Folders folders{.answers = SANDBOX_ANSWERS, .state = state.Path()};
  const std::string file = state / "players.json";
  const JsonObject guest = Ask(*std::make_unique<GameServer>(folders), "create", {})["body"];
  const std::string whole = platform::files::Read(file).value(), text = whole.substr(0, whole.find('\n'));
  const auto knows = [&] {
    return Ask(*std::make_unique<GameServer>(folders), "login", Credentials(guest))["body"]["user_id"]
               .ToString() == "10001";
  };
  for (const std::size_t at : {std::size_t{3}, whole.find("10001"), text.size(), whole.size() - 1}) {
    std::string damaged = whole;
    damaged[at] ^= 1;
    ASSERT_TRUE(platform::files::Replace(file, damaged));
    ASSERT_TRUE(knows()) << "byte " << at;
    ASSERT_TRUE(std::filesystem::remove(file + ".damaged")) << "byte " << at;
  }
  for (const char* name : {"players.json", "players.json.before"})
    ASSERT_TRUE(platform::files::Replace(state / name, text));
  EXPECT_TRUE(knows());
  EXPECT_FALSE(platform::files::Exists(file + ".damaged"));
}

// As the client does it, but for the cipher.
JsonObject Command(GameServer& server, const GameServer::Session& session, const std::string& command,
                   const JsonCollection& args = JsonCollection::Of({})) {
  const std::string data = Json::Serialize(JsonObject(JsonDictionary::Of({{"user_id", session.userId},
                                                                          {"session_id", session.sessionId},
                                                                          {"client_version", "1"},
                                                                          {"method", command},
                                                                          {"args", args}})));
  using AssetBundleManager::EncryptHelper;
  const std::string key = EncryptHelper::GenerateKey(Korvath::ConfigService::Instance().General.ENCRYPT_KEY,
                                                     session.sessionId, "");
  const std::string envelope =
      Json::Serialize(JsonDictionary::Of({{"data", data},
                                          {"key", session.sessionId},
                                          {"nonce", ""},
                                          {"hash", EncryptHelper::Md5hex(data + key)}}));
  return Json::Deserialize(
      server.Handle({"http://a", "/android/raw?_c=" + command + "&_u=" + session.userId, envelope}).body);
}

GameServer::Session LogIn(GameServer& server, const JsonObject& guest) {
  const JsonObject body = Ask(server, "login", Credentials(guest))["body"];
  return {body["user_id"].ToString(), body["session_id"].ToString()};
}

TEST(GameServer, ATownRemembersWhoseItIsWhenTheListOfPlayersIsLost) {
  const test::TemporaryFolder state;
  const GameServer::Folders folders{.answers = SANDBOX_ANSWERS, .state = state.Path()};
  std::vector<JsonObject> guests;
  {
    GameServer server(folders);
    for (int i = 0; i < 3; ++i) {
      guests.push_back(Ask(server, "create", {})["body"]);
      Command(server, LogIn(server, guests.back()), "Home.get");
    }
  }
  for (const char* file : {"players.json", "players.json.before"}) std::filesystem::remove(state / file);
  GameServer server(folders);
  EXPECT_EQ(LogIn(server, guests[2]).userId, "10003");
  const JsonObject fresh = Ask(server, "create", {})["body"];
  EXPECT_EQ(LogIn(server, fresh).userId, "10004");
  EXPECT_EQ(LogIn(server, guests[0]).userId, "10001");
}

TEST(GameServer, WhatCannotBeKeptHasNotHappened) {
  const test::TemporaryFolder state;
  GameServer server({.answers = SANDBOX_ANSWERS, .state = state.Path()});
  const GameServer::Session session = server.LogIn();
  const auto badges = [&] {
    const JsonObject shelves = Command(server, session, "ItemShop.get_all_lineup");
    return Json::Serialize(shelves["body"]["item_shop_badges"]);
  };
  const std::string before = badges();
  const JsonCollection seen =
      JsonCollection::Of({JsonDictionary::Of({{"categories", JsonCollection::Of({2})}})});
  {
    const test::FullDisk full;
    EXPECT_THROW(Command(server, session, "ItemShop.reset_news", seen), std::runtime_error);
  }
  EXPECT_EQ(badges(), before);
  Command(server, session, "ItemShop.reset_news", seen);
  EXPECT_NE(badges(), before) << server.calls.back() << server.calls[server.calls.size() - 2];
}

// Who has a name, but no town that has begun with it, would come home without heroes or a guide.
TEST(GameServer, NobodyHasANameBeforeHisTownIsKept) {
  const test::TemporaryFolder state;
  GameServer server({.answers = SANDBOX_ANSWERS, .state = state.Path()});
  const GameServer::Session session = LogIn(server, Ask(server, "create", {})["body"]);
  Command(server, session, "General.app_init");
  const JsonCollection name = JsonCollection::Of({"Sakuya"});
  const std::string town = state / "town-10001.json";
  std::filesystem::remove(town);
  std::filesystem::create_directories(town + "/nothing takes its place");
  EXPECT_THROW(Command(server, session, "User.set_guest_name", name), std::runtime_error);
  EXPECT_EQ(platform::files::Read(state / "players.json")->find("Sakuya"), std::string::npos);
  std::filesystem::remove_all(town);
  const JsonObject named = Command(server, session, "User.set_guest_name", name);
  EXPECT_GT(named["user"]["status"]["tutorial_ids"].Collection().Count(), 0);
}

// Earlier versions kept the name first.
TEST(GameServer, WhoHasOnlyANameIsLedToHisHeroesAtTheNextStart) {
  const test::TemporaryFolder state;
  const GameServer::Folders folders{.answers = SANDBOX_ANSWERS, .state = state.Path()};
  const JsonObject guest = Ask(*std::make_unique<GameServer>(folders), "create", {})["body"];
  const std::string players = state / "players.json";
  std::string text = platform::files::Read(players)->substr(0, platform::files::Read(players)->rfind('\n'));
  constexpr std::string_view kNameless = R"("nickname":"")";
  ASSERT_NE(text.find(kNameless), text.npos) << text;
  text.replace(text.find(kNameless), kNameless.size(), R"("nickname":"Sakuya")");
  ASSERT_TRUE(platform::files::Replace(players, text));
  GameServer server(folders);
  const JsonObject start = Command(server, LogIn(server, guest), "General.app_init");
  EXPECT_EQ(start["user"]["status"]["nickname"].ToString(), "Sakuya");
  EXPECT_GT(start["user"]["status"]["tutorial_ids"].Collection().Count(), 0);
}

// Earlier versions taught none of it.
TEST(GameServer, WhoeverLivesInAnOlderTownKnowsWhatHeInheritsToday) {
  const test::TemporaryFolder state;
  const GameServer::Folders folders{.answers = SANDBOX_ANSWERS, .state = state.Path()};
  const JsonObject guest = Ask(*std::make_unique<GameServer>(folders), "create", {})["body"];
  Town town(Town::Begin("new_player"));
  const JsonObject id = town.GainHero(10224001).GetObject("card_seq_id");
  JsonCollection skills = town.Hero(id).GetObject("skills").Collection();
  const std::size_t today = skills.Count();
  town.Hero(id).Set("skills", Filter(skills, [](const JsonObject& skill) {
                      return skill["inheritance_type"].IsNothing();
                    }));
  ASSERT_LT(town.Hero(id).GetObject("skills").Collection().Count(), today);
  ASSERT_TRUE(platform::files::Replace(state / "town-10001.json", Json::Serialize(JsonObject(town.state))));
  for (int start = 0; start < 2; ++start) {
    GameServer server(folders);
    const JsonObject hero =
        Command(server, LogIn(server, guest), "CardBox.get_card", JsonCollection::Of({id}));
    EXPECT_EQ(hero["body"]["skills"].Collection().Count(), today);
  }
}

// ヨゾラ had another number, who had awakened grew no further, and a tenth squad was for sale.
TEST(GameServer, AnOlderTownGoesOnByTodaysRules) {
  constexpr i64 kYozora = 10836002, kOldYozora = 10835002, kAkane = 10224001, kLevel = 80;
  const test::TemporaryFolder state;
  const GameServer::Folders folders{.answers = SANDBOX_ANSWERS, .state = state.Path()};
  const JsonObject guest = Ask(*std::make_unique<GameServer>(folders), "create", {})["body"];
  Town town(Town::Begin("new_player"));
  JsonDictionary yozora = town.GainHero(kYozora), akane = town.GainHero(kAkane);
  yozora.Set("card_id", kOldYozora);
  Merge(akane, JsonDictionary::Of({{"level", kLevel}, {"rarity_upped", true}}));
  const i64 life = Number(town.HeroRecord(akane), "max_hp"), beads = Number(town.Resources(), "magic");
  town.Status().Set("deck_max", 10);
  town.List("missions").AddObject(JsonDictionary::Of({{"mission_id", 8011}}));  // without what it counts
  ASSERT_TRUE(platform::files::Replace(state / "town-10001.json", Json::Serialize(JsonObject(town.state))));
  for (int start = 0; start < 2; ++start) {
    GameServer server(folders);
    const GameServer::Session session = LogIn(server, guest);
    const auto hero = [&](const JsonDictionary& owned) {
      return Command(server, session, "CardBox.get_card",
                     JsonCollection::Of({owned.GetObject("card_seq_id")}))["body"];
    };
    EXPECT_EQ(hero(yozora)["card_name"].ToString(), "宵闇の射手 ヨゾラ");
    EXPECT_GT(hero(akane)["max_hp"].As<i64>(), life);
    const JsonObject squads = Command(server, session, "Deck.get_all");
    EXPECT_EQ(squads["body"].Collection().Count(), 9u);
    EXPECT_EQ(squads["user"]["resources"]["magic"].As<i64>(), beads + 100);
  }
}

TEST(GameServer, AnotherDeviceTakesOverAPlayerWithCodeAndPass) {
  GameServer server({SANDBOX_ANSWERS});
  const JsonObject old = Ask(server, "create", {})["body"], fresh = Ask(server, "create", {})["body"],
                   third = Ask(server, "create", {})["body"];
  const JsonObject issued =
      Ask(server, "create_code_with_pass", Credentials(old).Add("passcode", "secret12"))["body"];
  const std::string code = issued["linkage_code"].ToString();
  const auto link = [&](const JsonObject& guest, const std::string& pass) {
    return Ask(server, "link_with_pass", Credentials(guest).Add("linkage_code", code).Add("passcode", pass));
  };
  EXPECT_EQ(link(fresh, "wrong")["error_code"].As<int>(), 1);
  for (const char* answer : {"lost", "heard"})
    EXPECT_EQ(link(fresh, "secret12")["body"]["guest_id"].ToString(), old["guest_id"].ToString()) << answer;
  EXPECT_EQ(link(third, "secret12")["error_code"].As<int>(), 3) << "a code serves one device";
  EXPECT_EQ(link(old, "secret12")["result"].ToString(), "OK") << "which is that player's by now";
}

TEST(GameServer, ALinkageCodeEndsAndWhoeverGuessesHasToWait) {
  platform::VirtualTime time;
  platform::Clock::Use(&time);
  GameServer server({SANDBOX_ANSWERS});
  const JsonObject old = Ask(server, "create", {})["body"], fresh = Ask(server, "create", {})["body"];
  const auto issue = [&] {
    return Ask(server, "create_code", Credentials(old))["body"]["linkage_code"].ToString();
  };
  const auto enter = [&](const std::string& code) {
    return Ask(server, "confirm_code", Credentials(fresh).Add("linkage_code", code))["error_code"].As<int>();
  };
  constexpr double kDay = 24 * 3600;
  const std::string first = issue();
  EXPECT_EQ(enter(first), 0);
  time.Advance(kDay + 1);
  EXPECT_EQ(enter(first), 2);
  const std::string second = issue();
  for (int turn = 0; turn < 2; ++turn) {
    for (const int error : {1, 1, 1, 1}) EXPECT_EQ(enter("wrong"), error);
    if (turn == 0) EXPECT_EQ(enter(second), 0) << "not in a row";
  }
  EXPECT_EQ(enter("wrong"), 4);
  EXPECT_EQ(enter(second), 4);
  time.Advance(600);
  EXPECT_EQ(enter(second), 0);
  platform::Clock::Use(nullptr);
}

TEST(GameServer, NamesCanBeSeenAndHoldNoMarkup) {
  GameServer server({SANDBOX_ANSWERS});
  const GameServer::Session session = LogIn(server, Ask(server, "create", {})["body"]);
  const std::pair<const char*, int> names[] = {{"灯火", 0},
                                               {"a b", 0},
                                               {"十文字までの名前よい", 0},
                                               {"十文字までの名前がよい", 2},
                                               {"   ", 1},
                                               {"\u3000\u200B", 1},
                                               {"<size=90>あ", 1},
                                               {"あ\nい", 1},
                                               {"\u202Eあ", 1},
                                               {"", 1}};
  for (const auto& [name, code] : names) {
    for (const char* command : {"User.check_available_nickname", "User.set_guest_name"}) {
      const JsonObject answer = Command(server, session, command, JsonCollection::Of({std::string(name)}));
      EXPECT_EQ(answer["body"]["result_code"].As<int>(), code) << command << " " << name;
    }
  }
  EXPECT_EQ(Command(server, session, "Home.get")["user"]["status"]["nickname"].ToString(),
            "十文字までの名前よい");
}

TEST(GameServer, AMaintenanceIsHeldWhileItsNoticeLiesThere) {
  const test::TemporaryFolder answers;
  GameServer server({.answers = answers.Path()});
  const auto ask = [&] { return server.Handle({"http://a", "/android/maintenance/"}).body; };
  EXPECT_EQ(ask(), "false");
  const GameServer::Session session = server.LogIn();
  ASSERT_TRUE(platform::files::Replace(answers / "maintenance.json", R"({"title": "定期メンテナンス"})"));
  EXPECT_EQ(Json::Deserialize(ask())["title"].ToString(), "定期メンテナンス");
  EXPECT_EQ(Command(server, session, "Home.get")["status_code"].As<int>(), 2000);
}

TEST(GameServer, AMaintenanceIsAnnouncedADayBeforeAndStopsNobodyUntilItBegins) {
  constexpr int kOpen = 200, kClosed = 2000, kDay = 86400;
  GameServer server({SANDBOX_ANSWERS});
  const GameServer::Session session = server.LogIn();
  const struct {
    int begin, status;  // from now on, in seconds
    bool isAnnounced;
  } cases[] = {{kDay + 60, kOpen, false}, {kDay - 60, kOpen, true}, {-60, kClosed, false}};
  for (const auto& [begin, status, isAnnounced] : cases) {
    server.SetMaintenance(JsonDictionary::Of({{"begin_at", platform::Clock::UnixSeconds() + begin}}));
    const JsonObject answer = Command(server, session, "Home.get");
    EXPECT_EQ(answer["status_code"].As<int>(), status) << begin;
    EXPECT_EQ(!answer["user"]["status"]["next_maintenance_time"].IsNothing(), isAnnounced) << begin;
    const JsonObject notice = Json::Deserialize(server.Handle({"http://a", "/android/maintenance", ""}).body);
    EXPECT_EQ(notice.IsDictionary(), status == kClosed) << begin;
  }
}

TEST(GameServer, WhoIsToldNoHasDoneNothing) {
  constexpr const char *kOver = "421101", *kOpen = "444101", *kThreeFestivals = "301";
  const JsonDictionary done = JsonDictionary::Of({});
  GameServer server({SANDBOX_ANSWERS});
  server.onBegin = [&](Town& town) {
    town.state.Set("welcome",
                   JsonDictionary::Of({{"panel", 3}, {"done", done}, {"given", JsonDictionary::Of({})}}));
  };
  const GameServer::Session session = server.LogIn();
  for (const auto& [stage, isOpen] : {std::pair{kOver, false}, {kOpen, true}}) {
    const JsonObject answer =
        Command(server, session, "Quest.event_enter", JsonCollection::Of({stage, 0, false, 1, false}));
    EXPECT_EQ(answer["body"].IsDictionary(), isOpen) << stage;
    EXPECT_EQ(Number(done, kThreeFestivals), isOpen) << stage;
  }
}

// Nobody fights in these stages, so they pay and count as a victory the first time alone.
TEST(GameServer, AStoryThatIsToldAgainBringsNothing) {
  const Town* town = nullptr;
  GameServer server({SANDBOX_ANSWERS});
  server.onBegin = [&](const Town& begun) { town = &begun; };
  const GameServer::Session session = server.LogIn();
  for (const auto& [enter, stage] :
       {std::pair{"Quest.event_enter", "412101"}, {"Quest.card_enter", "305101"}}) {
    std::string after[2];
    for (std::string& state : after) {
      Command(server, session, enter, JsonCollection::Of({stage, 0, false, 0, false}));
      EXPECT_EQ(Command(server, session, "Quest.finish")["body"]["quest_id"].ToString(), stage);
      state = Json::Serialize(town->state);
    }
    EXPECT_EQ(after[0], after[1]) << stage;
  }
}

TEST(GameServer, ReportsOutliveItAndTheOldestMakeWay) {
  const test::TemporaryFolder state;
  for (int number = 10; number < 50; ++number) {
    const std::string report = std::to_string(number) + std::string(50'000, 'x');
    GameServer({.answers = SANDBOX_ANSWERS, .state = state.Path()})
        .Handle({"http://a", "/android/crash-report", platform::Form().Add("report", report).Encode()});
  }
  const std::string kept = platform::files::Read(state / "reports.log").value();
  EXPECT_LE(kept.size(), std::size_t{1} << 20);
  EXPECT_NE(kept.find("\n49x"), kept.npos);
  EXPECT_EQ(kept.find("10x"), kept.npos);
}

TEST(GameServer, TheNeighbourWithTheFineTownIsOpenToEverybody) {
  GameServer server({SANDBOX_ANSWERS});
  std::vector<std::string> guests;
  for (int i = 0; i < 2; ++i) {
    const JsonObject link = Ask(server, "link_with_pass",
                                Credentials(Ask(server, "create", {})["body"])
                                    .Add("linkage_code", "tokoyo24")
                                    .Add("passcode", "harugakita"));  // as README.md says
    EXPECT_EQ(link["body"]["nickname"].ToString(), "灯火");
    guests.push_back(link["body"]["guest_id"].ToString());
  }
  EXPECT_EQ(guests[0], guests[1]);
  // Whoever lives there does so also when the server has forgotten everybody.
  GameServer other({SANDBOX_ANSWERS});
  const GameServer::Session session =
      LogIn(other, JsonDictionary::Of({{"guest_id", guests[0]}, {"login_token", "known"}}));
  EXPECT_GT(Command(other, session, "CardBox.get_cards_all")["body"].Collection().Count(), 20u);
}

TEST(GameServer, GivesNothingFromOutsideItsFolders) {
  const test::TemporaryFolder folder;
  std::filesystem::create_directories(folder / "bundles");
  std::filesystem::copy_file("/etc/hostname", folder / "secret");
  GameServer server(
      {.answers = SANDBOX_ANSWERS, .bundles = folder / "bundles", .content = folder / "bundles"});
  for (const char* path : {"/bundle/android/../secret", "/img/..%2F..%2Fsecret", "/bundle/android/"}) {
    EXPECT_EQ(server.Handle({"http://a", path}).status, 404) << path;
  }
}

}  // namespace
}  // namespace sandbox
