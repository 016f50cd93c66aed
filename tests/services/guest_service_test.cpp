/*
 * Follows a guest account through creation, restarts, damage to its files, a full disk and the
 * move to another device. The account lies in one file with a ".copy" beside it, and reading it
 * also needs what is stored under "protected". StartAgain restarts the engine, so what the service
 * knows afterwards has come from the disk. Ask runs one of the service's coroutines to its end and
 * returns the answer.
 */
#include "services/guest_service.h"

#include <filesystem>

#include "core/config_service.h"
#include "platform/object_graph.h"
#include "platform/system/files.h"
#include "start/engine.h"
#include "support/client.h"
#include "support/full_disk.h"
#include "support/quiet.h"

namespace Korvath {
namespace {

namespace files = platform::files;

class GuestServiceTest : public Client {
 protected:
  // The answer to one question. Nothing also when the question failed.
  template <class Answer>
  std::optional<Answer> Ask(StepOf<std::optional<Answer>> question) {
    // Shared with the coroutine, so that a step that outlives this call still writes into living
    // memory. If the question throws, nothing is assigned and the optional stays empty.
    const auto answer = std::make_shared<std::optional<Answer>>();
    const StepHandle step = Start(Keep(std::move(question), answer));
    WaitUntil([&] { return !step.IsRunning(); });
    return *answer;
  }
  // Static, with its parameters taken by value: a coroutine keeps those in its own frame, so
  // question and answer live for as long as it is suspended.
  template <class Answer>
  static Step Keep(StepOf<std::optional<Answer>> question, std::shared_ptr<std::optional<Answer>> answer) {
    *answer = co_await std::move(question);
  }
  void StartAgain() {
    Engine::Restart(false);
    NextFrame();
  }
  // Looked up at each use and not kept in a member, because StartAgain lies between the uses.
  static Ref<GuestService> Guest() { return GuestService::Instance(); }
  std::string Path() const { return data / "guest-0db377921f4ce762c62526131097968f"; }  // of "General"
};

TEST_F(GuestServiceTest, ANewPlayerIsTheSamePlayerAfterEveryStart) {
  EXPECT_FALSE(Guest()->Exists());
  const auto created = Ask(Guest()->Create());
  ASSERT_TRUE(created);
  EXPECT_TRUE(files::Exists(Path()));
  EXPECT_EQ(files::Read(Path())->find(created->LoginToken), std::string::npos)
      << "the token lies there in clear";

  StartAgain();
  EXPECT_TRUE(Guest()->Exists());
  EXPECT_EQ(Guest()->GuestId(), created->GuestId);
  EXPECT_EQ(Guest()->LoginToken(), created->LoginToken);
  EXPECT_EQ(Guest()->RestoreCode(), created->RestoreCode);
  const auto first = Ask(Guest()->Login());
  ASSERT_TRUE(first);
  EXPECT_EQ(Guest()->SessionId(), first->SessionId);
  StartAgain();
  // Only the account survives a restart, not the login. The user id is empty until the next Login,
  // which must lead to the same user.
  EXPECT_EQ(Guest()->UserId(), "");
  EXPECT_EQ(Ask(Guest()->Login())->UserId, first->UserId);
}

// The first refusal comes without an account, the others with the server down. The session of the
// good login in between must still be there at the end.
TEST_F(GuestServiceTest, ARefusedLoginChangesNothing) {
  EXPECT_FALSE(Ask(Guest()->Login()));  // nobody has an account yet
  Ask(Guest()->Create());
  const auto login = Ask(Guest()->Login());
  server.isDown = true;
  EXPECT_FALSE(Ask(Guest()->Login()));
  EXPECT_FALSE(Ask(Guest()->Create()));
  EXPECT_EQ(Guest()->SessionId(), login->SessionId);
}

// The record bears another type name and has no restore code, which is read as an empty one. The
// first start takes the clear token over and rewrites the file; the second proves that the
// protected form can be read as well.
TEST_F(GuestServiceTest, AnAccountWithATokenInClearIsTakenOverAndProtected) {
  const std::string record = platform::WriteObjectGraph(
      {"Another+Name", {{"GuestId", "g1"}, {"LoginToken", "secret"}, {"RestoreCode", {}}}}, "Another");
  ASSERT_TRUE(files::Replace(Path(), record));
  for (int start = 0; start < 2; ++start) {
    StartAgain();
    EXPECT_EQ(Guest()->GuestId(), "g1");
    EXPECT_EQ(Guest()->LoginToken(), "secret");
    EXPECT_EQ(Guest()->RestoreCode(), "");
    EXPECT_EQ(files::Read(Path())->find("secret"), std::string::npos);
  }
}

TEST_F(GuestServiceTest, ADamagedAccountIsReadFromItsCopy) {
  const std::string guestId = Ask(Guest()->Create())->GuestId;
  const std::string whole = *files::Read(Path());
  // An empty file, half a file and one that lacks only its last byte: even the smallest loss must
  // be noticed and send the service to the copy.
  for (std::size_t length : {std::size_t{0}, whole.size() / 2, whole.size() - 1}) {
    ASSERT_TRUE(files::Replace(Path(), whole.substr(0, length)));
    StartAgain();
    EXPECT_EQ(Guest()->GuestId(), guestId);
  }
  // A folder in the file's place exists but cannot be read as a file, which is another failure
  // than a file that is too short.
  std::filesystem::remove(Path());
  std::filesystem::create_directory(Path());
  StartAgain();
  EXPECT_EQ(Guest()->GuestId(), guestId);
}

TEST_F(GuestServiceTest, AnAccountThatCannotBeReadIsOnlyGivenUpByChoice) {
  const std::string guestId = Ask(Guest()->Create())->GuestId;
  const std::string key = data / "protected";
  // Without its key the account is whole but unreadable. Create has to refuse then, because a new
  // account would take the place of one that can come back, as it does below once the key has
  // returned.
  std::filesystem::rename(key, key + " elsewhere");
  StartAgain();
  EXPECT_FALSE(Guest()->Exists());
  EXPECT_TRUE(Guest()->IsUnreadable());
  EXPECT_FALSE(Ask(Guest()->Create()));
  // Something new may have been put there meanwhile, and the rename needs the place free.
  std::filesystem::remove_all(key);
  std::filesystem::rename(key + " elsewhere", key);
  Guest()->Load();
  EXPECT_EQ(Guest()->GuestId(), guestId);

  // Cuts off the first nine bytes and writes the rest to both files, so that the copy is no help
  // either. Only GiveUp makes Create possible again, and it keeps the damaged bytes under
  // ".damaged".
  const std::string damaged = files::Read(Path())->substr(9);
  for (const std::string& file : {Path(), Path() + ".copy"}) ASSERT_TRUE(files::Replace(file, damaged));
  StartAgain();
  EXPECT_FALSE(Ask(Guest()->Create()));
  Guest()->GiveUp();
  EXPECT_NE(Ask(Guest()->Create())->GuestId, guestId);
  EXPECT_EQ(files::Read(Path() + ".damaged"), damaged);
}

// Whatever lies there is read without a crash, as the same account or as none.
TEST_F(GuestServiceTest, NoChangedByteMakesAnotherAccount) {
  const auto created = Ask(Guest()->Create());
  const std::string whole = *files::Read(Path());
  for (std::size_t at = 0; at < whole.size(); ++at) {
    std::string changed = whole;
    // Flips a single bit, a different one from byte to byte: bit 0 in byte 0, bit 1 in byte 9.
    changed[at] = static_cast<char>(changed[at] ^ (1 << at % 8));
    ASSERT_TRUE(files::Replace(Path(), changed));
    // With the copy in place the account would be read from there, and the changed file would
    // prove nothing.
    files::Delete(Path() + ".copy");
    const Quiet quiet;
    Object& object = Object::Make("again");
    const GuestService& again = object.Add<GuestService>();
    if (again.Exists()) {
      EXPECT_EQ(again.GuestId() + again.LoginToken(), created->GuestId + created->LoginToken)
          << "byte " << at;
    }
    object.Destroy();
  }
}

TEST_F(GuestServiceTest, AFullDiskLosesNoAccount) {
  const auto created = Ask(Guest()->Create());
  ASSERT_TRUE(created);
  {
    // The disk is full only within this block, so the restart below finds it normal again. An
    // account that cannot be written must not replace the one that is stored.
    const test::FullDisk full;
    ExpectError("cannot keep the guest account");
    EXPECT_FALSE(Ask(Guest()->Linkage("anything")));
    EXPECT_FALSE(Guest()->CanKeep());
  }
  StartAgain();
  EXPECT_EQ(Guest()->LoginToken(), created->LoginToken);
}

TEST_F(GuestServiceTest, TellsWhatBecameOfALinkageCode) {
  Ask(Guest()->Create());
  const auto issued = Ask(Guest()->IssueWithPass("1234"));
  ASSERT_TRUE(issued);
  EXPECT_EQ(issued->PassCode, "1234");
  EXPECT_NE(issued->ExpireAt, "");
  const std::string first = Guest()->GuestId();

  // Removing both files makes the next start one without an account. The guest created then
  // differs from `first`, so getting `first` back can only come from the link.
  const auto takeAnotherDevice = [&] {
    for (const std::string& file : {Path(), Path() + ".copy"}) std::filesystem::remove(file);
    StartAgain();
    Ask(Guest()->Create());
  };
  takeAnotherDevice();
  // A wrong pass code is a proper answer with Success false, not a failed question. Confirming
  // does not use the code up, as the link after it still works; linking does, so the third device
  // is told Used.
  const auto wrong = Ask(Guest()->ConfirmWithPass(issued->LinkageCode, "0000"));
  EXPECT_FALSE(wrong->Success);
  EXPECT_EQ(wrong->ErrorCode, GuestService::LinkageError::Invalid);
  EXPECT_TRUE(Ask(Guest()->ConfirmWithPass(issued->LinkageCode, "1234"))->Success);
  const auto linked = Ask(Guest()->LinkageWithPass(issued->LinkageCode, "1234"));
  EXPECT_TRUE(linked->Overwrite);
  EXPECT_EQ(Guest()->GuestId(), first);
  StartAgain();
  EXPECT_EQ(Guest()->GuestId(), first);
  takeAnotherDevice();
  EXPECT_EQ(Ask(Guest()->LinkageWithPass(issued->LinkageCode, "1234"))->ErrorCode,
            GuestService::LinkageError::Used);
}

// The server names account g2 in every answer, but it is taken over only when overwrite reads as
// true, in whatever case. An unclear word is logged as an error and counts as no.
TEST_F(GuestServiceTest, OnlyAClearAnswerToALinkCounts) {
  const std::string first = Ask(Guest()->Create())->GuestId;
  const auto link = [&](const JsonObject& overwrite) {
    const JsonDictionary body =
        JsonDictionary::Of({{"overwrite", overwrite}, {"guest_id", "g2"}, {"login_token", "t2"}});
    server.SetAnswer("guest/link", JsonDictionary::Of({{"result", "OK"}, {"body", body}}));
    return Ask(Guest()->Linkage("code"));
  };
  EXPECT_FALSE(link("FALSE")->Overwrite);
  EXPECT_EQ(Guest()->GuestId(), first);
  EXPECT_TRUE(link("True")->Overwrite);
  EXPECT_EQ(Guest()->GuestId(), "g2");
  ExpectError("answered unclearly");
  EXPECT_FALSE(link("perhaps"));
}

}  // namespace
}  // namespace Korvath
