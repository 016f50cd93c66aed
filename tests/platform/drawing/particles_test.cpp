/*
 * Follows the number of living particles through emitting, bursting, stopping and showing again,
 * on a virtual clock that moves only when the test advances it and runs a frame. The clock is
 * shared, so the real one is put back at the end.
 */
#include "platform/drawing/particles.h"

#include <gtest/gtest.h>

#include "platform/objects/frame.h"
#include "platform/system/clock.h"

namespace platform {
namespace {

TEST(Particles, PlayBurstAndStop) {
  VirtualTime time;
  Clock::Use(&time);
  const auto pass = [&](double seconds) {
    time.Advance(seconds);
    Frame::Run();
  };
  Object& object = Object::Make("sparkle");
  Particles& particles = object.Add<Particles>();
  particles.Stop();
  particles.lifetime = {1, 1};
  pass(0.5);
  EXPECT_EQ(particles.Count(), 0u);

  particles.Emit(5);
  EXPECT_EQ(particles.Count(), 5u);
  pass(0.1);
  particles.burst = 3;
  particles.Play();
  EXPECT_EQ(particles.Count(), 8u);
  pass(0.1);
  EXPECT_EQ(particles.Count(), 9u);  // ten a second
  particles.Stop();
  // 1.2 seconds in all, longer than the lifetime of 1, so even the youngest particle is gone.
  for (int frame = 0; frame < 12; ++frame) pass(0.1);
  EXPECT_EQ(particles.Count(), 0u);

  // Shown again, it starts again.
  object.SetActive(false);
  object.SetActive(true);
  EXPECT_TRUE(particles.IsPlaying());
  particles.duration = 0.2f;
  for (int frame = 0; frame < 3; ++frame) pass(0.1);
  EXPECT_FALSE(particles.IsPlaying());

  object.Destroy();
  Object::FreeDestroyed();
  Clock::Use(nullptr);
}

}  // namespace
}  // namespace platform
