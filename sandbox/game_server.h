#pragma once
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "sandbox/kept_towns.h"

// The game server that lets a person play and a test speak. It stands in for the real one: features/ answers
// commands from the player's town, and what needs no more than a fixed answer stands in a file named after
// the command, say answers/Quest.labyrinths.json: {"body": {...}}. README.md tells how to add to it.
namespace sandbox {

struct Request {
  std::string server;  // as the client reached it: "http://127.0.0.1:8017"
  std::string target;  // the rest of the address
  std::string body = {};
};

struct Answer {
  int status = 200;
  std::string body = {};
  double delay = 0;     // seconds
  bool cutOff = false;  // the connection breaks before all of it has arrived
};

// What may go wrong with the answer to a command.
enum class Fault { Refused, Silent, CutOff, NotJson, NotDeciphered, WrongKind };

class GameServer {
 public:
  struct Folders {
    std::string answers;
    std::string bundles = {};  // as pack_content writes them
    std::string content = {};  // what the client loads outside of bundles
    std::string state = {};    // where players are kept; without one they are forgotten
  };
  explicit GameServer(Folders folders);

  Answer Handle(const Request& request);
  // What players read in a browser, at a path such as "/android/terms". Touches no file and nothing of a
  // player: any thread may ask, for any stranger.
  Answer Page(std::string_view path) const;
  // Through them anybody plays as any player: only for developers.
  bool opensTools = true;

  // --- For tests.

  struct Session {
    std::string userId, sessionId;
  };
  Session LogIn();  // somebody new, whose town is far along
  // As if it had been started anew: of the players' towns it knows what stands in their files.
  void Restart(const std::string& state);
  // To a command, or to what is asked at a path such as "version/check"; "user" is the player's state, which
  // every answer to a command carries.
  void SetAnswer(const std::string& command, const JsonObject& answer);
  void SetMaintenance(const JsonObject& notice) { notice_ = notice; }          // without one it is over
  void SetFault(Fault fault, int times = 1) { faults_.assign(times, fault); }  // of the next commands
  bool isDown = false;                     // nothing is answered as it should be
  double delay = 0;                        // of every answer, in seconds
  std::function<void(Town&)> onBegin;      // hears of the town of each new player
  std::function<void(JsonObject&)> spoil;  // may change what a command is answered

  std::vector<std::string> calls;    // the commands that arrived, each with its arguments
  std::vector<std::string> reports;  // of failures, the last few
  // Hears of each answer that the town has given.
  std::function<void(const std::string& command, const JsonObject& body)> onAnswer;

 private:
  using Form = std::map<std::string, std::string, std::less<>>;

  Answer Route(const Request& request);
  bool KeepReport(std::string report);
  Answer Raw(const Form& query, std::string_view envelope, bool isSmartphone);
  JsonObject Written(const std::string& name) const;
  JsonObject Notice() const;       // of a maintenance, also of one to come
  JsonObject Maintenance() const;  // the notice while nobody plays, or nothing
  JsonObject AnswerTo(const std::string& command, const JsonCollection& args, JsonDictionary player);
  JsonDictionary Answered(const std::string& command, const JsonCollection& args,
                          const JsonDictionary& player);
  JsonObject UserBlock(const JsonDictionary& player);
  // Read from the state's folder, or begun.
  Town& TownOf(const JsonDictionary& player);

  // --- Accounts. What a form asks is answered with "OK", or with "NG" and a code.
  enum FormError { kInvalidCode = 1, kExpiredCode, kUsedCode, kLockedCodes, kUnauthorized = -1 };
  static std::string Field(const Form& form, std::string_view name);
  static JsonObject Ok(const JsonDictionary& body);
  static JsonObject Refusal(int code);
  JsonObject Guest(std::string_view function, const Form& form);
  JsonDictionary NewPlayer(std::string_view town = "new_player");  // as Town::Begin knows it
  JsonDictionary MoveIn(const JsonDictionary& neighbour);
  struct Account {
    JsonDictionary player;
    int error = 0;  // of the linkage
  };
  // The one that the code and the pass code of the form open.
  Account Linked(const Form& form);
  static int CountWrongCodes(JsonDictionary player, int error);
  Session Open(const JsonDictionary& player);
  // The first whose member has that value; nothing without one.
  JsonDictionary FindPlayer(std::string_view member, const std::string& value) const;
  void Keep();

  Folders folders_;
  KeptTowns kept_{folders_.state};
  const std::map<std::string, std::string, std::less<>> pages_;
  std::string address_;  // as whoever asks last knows this server
  JsonCollection players_;
  std::map<std::string, JsonDictionary, std::less<>> sessions_;
  std::map<std::string, std::string, std::less<>> answers_;
  JsonObject notice_;
  std::map<std::string, Town> towns_;  // by user id
  std::vector<Fault> faults_;
};

}  // namespace sandbox
