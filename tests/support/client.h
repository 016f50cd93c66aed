#pragma once
#include <gtest/gtest.h>

#include "core/singleton.h"
#include "platform/ui/hand.h"
#include "sandbox/local_transport.h"
#include "stage/view_service.h"
#include "support/temporary_folder.h"

namespace Korvath {

// The client as a player meets it, without a window and on a clock that only the test moves.
//
//   class MessageBoxTest : public Client {};
//   TEST_F(MessageBoxTest, ClosesOnItsButton) {
//     Open("MessageBoxView");
//     Tap("closeButton");
//     EXPECT_EQ(Top(), "HomeView");
//   }
//
// A field is named by its path below the topmost screen: "closeButton", "rows[2].button". An error that is
// logged fails the test, unless it was expected.
class Client : public testing::Test {
 protected:
  Client();
  ~Client() override;

  // With the addresses and the session that the start would have found.
  void LogIn() { LogIn(server, "http://sandbox"); }
  static void LogIn(sandbox::GameServer& server, const std::string& address);
  // The sample content, loaded as an earlier screen would have done.
  void LoadBundles(const std::vector<std::string>& paths);

  // For this test a screen is of another class, or an empty one: nobody needs the real home to go there.
  template <class T>
  void StandIn(const std::string& viewName) {
    StandIn(viewName, platform::ClassOf<T>());
  }
  void StandIn(const std::string& viewName);

  // --- acting
  void Open(std::string viewName);  // the only screen, when this returns
  void Open(std::shared_ptr<ViewContext> context);
  void Add(std::shared_ptr<ViewContext> context);  // over the others, as a popup
  void Tap(std::string_view field);                // fails where something lies over it
  void TapAt(platform::Vec2 place);                // layout units from the lower left corner
  void Wait(double seconds);
  virtual void NextFrame(double seconds = 1.0 / 30);
  // Lets time pass until it holds; fails after a minute.
  void WaitUntil(const std::function<bool()>& holds);
  // Until no screen is opening, no cover is shown, and taps reach the screen.
  void Settle();
  // Tapped where it can be reached, or false.
  bool Press(std::string_view field);
  // The next touch of a player who knows the way from the first screen to the home screen.
  void GoOnHome();

  // --- looking
  std::string Top() const;  // the name of the topmost screen
  std::vector<std::string> Screens() const;
  Ref<Object> Find(std::string_view field) const;
  template <class T>
  Ref<T> Get(std::string_view field) const {
    const Ref<Object> object = Find(field);
    return object ? object->Get<T>() : nullptr;
  }
  bool IsShown(std::string_view field) const;
  std::string Text(std::string_view field) const;  // the first text there
  // What a player would see now, as build/…/pictures/NAME.png.
  platform::PicturePtr TakePicture(const std::string& name) const;

  void ExpectError(std::string part) { expected.push_back(std::move(part)); }
  bool isForgiving = false;  // then no error fails the test
  bool isRealWorld = false;  // then every picture is there

  test::TemporaryFolder data;  // what the client keeps on the device
  platform::VirtualTime time;
  ui::Hand hand;
  // Everything that the client asks is answered here, in process.
  sandbox::GameServer& server =
      platform::Transport::Use<sandbox::LocalTransport>(
          sandbox::GameServer::Folders{
              .answers = SANDBOX_ANSWERS, .bundles = BUNDLES, .content = SOURCE_DIR "/content"})
          .server;

 private:
  void StandIn(const std::string& viewName, const platform::ComponentClass& type);

  std::vector<std::pair<std::string, const platform::ComponentClass*>> replaced;
  std::vector<std::string> expected;
  platform::Living listener;
  struct {
    double at = 0;
    std::optional<Ref<ViewBase>> screen;  // nothing any more once it has closed
  } lastTap;
};

}  // namespace Korvath
