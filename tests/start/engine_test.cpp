#include "start/engine.h"

#include "assets/asset_bundle_service.h"
#include "contexts/story.h"
#include "platform/system/disk_cache.h"
#include "support/client.h"

namespace Korvath {
namespace {

class EngineTest : public Client {};

TEST_F(EngineTest, ARestartKeepsDownloadsUnlessToldOtherwise) {
  AssetBundleService::Downloads().Store("http://a", {}, "content");
  for (const bool cleanCache : {false, true}) {
    const Ref<Engine> before = Engine::Instance();
    Engine::Restart(cleanCache);
    EXPECT_TRUE(before) << "whoever asked for it finishes first";
    NextFrame();
    EXPECT_FALSE(before);
    EXPECT_EQ(AssetBundleService::Downloads().Size() > 0, !cleanCache);
  }
}

// An error may end a story that was being read again.
TEST_F(EngineTest, ARestartForgetsWhatWasBeingRead) {
  TalkViewContext::state.isCollection = true;
  Engine::Restart(false);
  NextFrame();
  EXPECT_FALSE(TalkViewContext::state.isCollection);
}

TEST_F(EngineTest, FewFramesAreDrawnUntilTheLastTransferEnds) {
  Clock::SetTargetFrameRate(45);
  Engine& engine = *Engine::Instance();
  engine.PushCountTransferFPS();
  engine.PushCountTransferFPS();
  engine.PopCountTransferFPS();
  EXPECT_EQ(Clock::TargetFrameRate(), 5);
  engine.PopCountTransferFPS();
  EXPECT_EQ(Clock::TargetFrameRate(), 45);
}

}  // namespace
}  // namespace Korvath
