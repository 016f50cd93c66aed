#include "platform/objects/scenes.h"

#include <gtest/gtest.h>

#include "platform/objects/frame.h"

namespace platform {
namespace {

class Service : public Component {
 public:
  static inline Service* instance = nullptr;
  void OnCreated() override { instance = this; }
  void OnDestroyed() override { instance = nullptr; }
};
class Popup : public Component {
 public:
  bool serviceWasThere = false;
  void OnDestroyed() override { serviceWasThere = Service::instance != nullptr; }
};

class Listener : public Living {
 public:
  std::vector<std::string> heard;
};

const Screen<Service> main("ScenesTestMain");
const Screen<Popup> popup("ScenesTestPopup");

TEST(Scenes, OpenSideBySideAndARestartMakesTheMainOneAnew) {
  EXPECT_FALSE(Scenes::Load("../ScenesTestMain"));
  const Ref<Object> main = Scenes::Load("ScenesTestMain");
  const Ref<Object> first = Scenes::Load("ScenesTestPopup");
  const Ref<Object> second = Scenes::Load("ScenesTestPopup");
  EXPECT_EQ(Scenes::Open().size(), 3u);
  EXPECT_EQ(Scenes::Find("ScenesTestPopup"), first);

  // Removed and opened again in one handler: the old one must already be out of every look-up.
  Scenes::Unload(first);
  EXPECT_EQ(Scenes::Find("ScenesTestPopup"), second);

  Service* const before = Service::instance;
  const Ref<Popup> popup = second->Get<Popup>();
  const Ref<Object> again = Scenes::Restart("ScenesTestMain");
  EXPECT_TRUE(popup->serviceWasThere);
  EXPECT_FALSE(main);
  EXPECT_NE(Service::instance, before);
  EXPECT_EQ(Scenes::Open(), std::vector<Ref<Object>>{again});

  Scenes::Unload(again);
  Frame::Run();
  EXPECT_EQ(Object::Count(), 0u);
}

TEST(Scenes, TellWhoComesAndGoes) {
  Listener listener;
  Scenes::Loaded().Add(&listener, [&](const std::string& name) { listener.heard.push_back("+" + name); });
  Scenes::Unloaded().Add(&listener, [&](const std::string& name) { listener.heard.push_back("-" + name); });
  const Ref<Object> scene = Scenes::Load("ScenesTestPopup");
  Scenes::Unload(scene);
  Scenes::Unload(scene);
  EXPECT_EQ(listener.heard, (std::vector<std::string>{"+ScenesTestPopup", "-ScenesTestPopup"}));
  Frame::Run();
}

}  // namespace
}  // namespace platform
