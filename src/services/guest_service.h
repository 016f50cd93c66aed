#pragma once
#include <optional>

#include "core/json.h"
#include "core/singleton.h"
#include "platform/form.h"

namespace Korvath {

// The account of a smartphone player: a guest id names it, a login token proves it, and a restore code tells
// the player and support which one it is. All three stay on the device.
//
// Each question to the server gives its answer, or nothing when it was refused or lost.
class GuestService : public SingletonComponent<GuestService> {
 public:
  static constexpr std::string_view AuthenticationDataPrefix = "guest-";
  static constexpr std::string_view ResultCodeOk = "OK";

  // The server may send others.
  enum class LinkageError : std::int32_t {
    Unauthorize = -1,
    Invalid = 1,
    Expired = 2,
    Used = 3,
    Locked = 4,
    Restricted = 5,
    Exception = 6,
  };

  struct AuthenticationData {
    std::string GuestId;
    std::string LoginToken;
    std::string RestoreCode;
  };
  using ResponseCreate = AuthenticationData;
  struct ResponseLogin {
    std::string UserId;
    std::string SessionId;
  };
  struct ResponseIssue {
    std::string LinkageCode;
    std::string PassCode;  // empty when the server sends none
    std::string ExpireAt;  // as the server writes it
  };
  struct ResponseConfirm {
    bool Success = false;
    LinkageError ErrorCode{};
    std::string Nickname;
  };
  struct ResponseLinkage {
    bool Success = false;
    LinkageError ErrorCode{};
    bool Overwrite = false;  // another account has taken the place of this one
    std::string GuestId;
    std::string LoginToken;
    std::string RestoreCode;
    std::string Nickname;
  };

  static bool Enabled();
  bool Exists() const { return !authenticationData.GuestId.empty(); }
  const std::string& GuestId() const { return authenticationData.GuestId; }
  const std::string& LoginToken() const { return authenticationData.LoginToken; }
  const std::string& RestoreCode() const { return authenticationData.RestoreCode; }
  // Of the last login; empty before it.
  const std::string& UserId() const { return session.UserId; }
  const std::string& SessionId() const { return session.SessionId; }

  StepOf<std::optional<ResponseCreate>> Create();
  StepOf<std::optional<ResponseLogin>> Login();
  void Logout() { session = {}; }

  // A code brings this account to another device, or another one to this.
  StepOf<std::optional<ResponseIssue>> Issue();
  StepOf<std::optional<ResponseIssue>> IssueWithPass(std::string passCode);
  StepOf<std::optional<ResponseConfirm>> Confirm(std::string linkageCode);
  StepOf<std::optional<ResponseConfirm>> ConfirmWithPass(std::string linkageCode, std::string passCode);
  StepOf<std::optional<ResponseLinkage>> Linkage(std::string linkageCode);
  StepOf<std::optional<ResponseLinkage>> LinkageWithPass(std::string linkageCode, std::string passCode);

  // Throws when the device cannot keep them; what it kept before is still there then.
  void Save(const AuthenticationData& credentials);

  // An account lies on the device, but neither its file nor the copy beside it can be read. No new one is
  // made while this holds: the player may try again, or give it up.
  bool IsUnreadable() const { return isUnreadable; }
  void Load();
  void GiveUp();  // its files are kept under other names
  // Whether the device could keep an account, and what the player reads where it cannot.
  static bool CanKeep();
  static constexpr const char* NoRoom =
      "端末の空き容量が足りないため、\nゲームデータを保存できません。\n"
      "空き容量を増やしてから、もう一度お試し下さい。";

 protected:
  void OnInitialize() override;

 private:
  static std::optional<AuthenticationData> ReadFrom(const std::string& path);
  std::string CopyPath() const { return authenticationDataPath + ".copy"; }
  bool Write(const AuthenticationData& credentials) const;

  platform::Form Credentials() const;
  static std::string GetUri(std::string_view function);
  static StepOf<JsonDictionary> Ask(std::string function, platform::Form form);
  StepOf<std::optional<ResponseIssue>> AskIssue(std::string function, platform::Form form);
  StepOf<std::optional<ResponseConfirm>> AskConfirm(std::string function, platform::Form form);
  StepOf<std::optional<ResponseLinkage>> AskLinkage(std::string function, platform::Form form);

  std::string authenticationDataPath;  // empty while guest accounts are off
  AuthenticationData authenticationData;
  bool isUnreadable = false;
  ResponseLogin session;
};

}  // namespace Korvath
