/*
 * Keeps a list of lights that are moved each frame, dropped when their life is over, and joined by
 * new ones once a second. What is drawn is a second set of values, position, size and colour,
 * which `Show` copies from the moving ones about 15 times a second; `Draw` reads only these.
 */
#include "widgets/figures/ui_particle_system.h"

#include <cmath>
#include <numbers>

#include "platform/drawing/painter.h"
#include "platform/drawing/particles.h"
#include "platform/objects/object_builder.h"

namespace Korvath {

namespace {

using platform::Color;
using platform::Vec2;

constexpr float kRefresh = 1.0f / 15;
constexpr int kMostTurned = 80;  // degrees, not included

const platform::Part<UIParticleSystem> part;

float Mix(float from, float to, float t) {
  return from + (to - from) * t;
}

Color Mix(Color from, Color to, float t) {
  return {Mix(from.r, to.r, t), Mix(from.g, to.g, t), Mix(from.b, to.b, t), Mix(from.a, to.a, t)};
}

}  // namespace

UIParticleSystem::UIParticleSystem() {
  takesTouches = false;
  if (!particle) particle = platform::Particles::SoftDot();
  if (startColors.empty()) startColors = {Color()};
}

void UIParticleSystem::OnUpdate() {
  time += Clock::FrameTime();
  const bool isSeen = time >= kRefresh;
  // The rest is carried over: 0.08 seconds leave about 0.013 for the next refresh, which keeps the
  // pace even.
  if (isSeen) time -= kRefresh;
  for (UIParticle& one : particles) {
    one.lifeTime += Clock::FrameTime();
    // Goes from -x/2 at birth to y/2 at the end, and is added to both axes each frame. With the
    // default of 1.2 and 0 that is -0.6 at first, -0.3 at half a life and 0 at the end.
    const float drift =
        Mix(-velocityOverLifetime.x / 2, velocityOverLifetime.y / 2, one.lifeTime / one.MaxLifetime);
    one.position = one.position + one.MoveVector + Vec2{drift, drift};
    if (isSeen) Show(one);
  }
  // Only after the loop, since erasing moves the lights that it walks over.
  std::erase_if(particles, [](const UIParticle& one) { return one.lifeTime > one.MaxLifetime; });

  currentDuration += Clock::FrameTime();
  if (currentDuration < 1) return;
  // Keeps the part beyond the second: 1.25 becomes 0.25. A frame that spans several seconds still
  // brings one batch.
  currentDuration = std::fmod(currentDuration, 1.0f);
  for (int i = 0; i < emissionRate; ++i) Spawn();
}

void UIParticleSystem::Spawn() {
  // The zeros matter: a new light has a shown size of 0 and stays unseen until the next refresh.
  UIParticle one{};
  one.position = {Random::Range(-spawnRange.x / 2, spawnRange.x / 2),
                  Random::Range(-spawnRange.y / 2, spawnRange.y / 2)};
  // A negative modifier makes them faster: by default the upper bound is 1 - (-2) = 3 a frame.
  one.MoveVector = {0, Random::Range(startSpeed.x, startSpeed.y - gravityModifier)};
  one.angle = static_cast<float>(Random::Range(0, kMostTurned)) * std::numbers::pi_v<float> / 180;
  one.MaxLifetime = Random::Range(startLifetime.x, startLifetime.y);
  one.StartSize = Random::Range(startSize.x, startSize.y);
  one.StartColor = Random::OneOf(startColors);
  particles.push_back(one);
}

void UIParticleSystem::Show(UIParticle& one) const {
  const float t = one.lifeTime / one.MaxLifetime;
  // 0 at birth, 1 at half a life and 0 again at the end, so the added colour comes and goes.
  const float middle = std::sin(std::numbers::pi_v<float> * t);
  const Color add = colorOverLifetime, from = one.StartColor;
  one.shownPosition = one.position;
  // Squaring holds the end colour back: at half a life the mix is only a quarter of the way there.
  one.shownColor = Mix(
      {from.r + add.r * middle, from.g + add.g * middle, from.b + add.b * middle, from.a + add.a * middle},
      endColor, t * t);
  one.shownSize = one.StartSize * Mix(sizeOverLifetime.x, sizeOverLifetime.y, t);
}

void UIParticleSystem::Draw(platform::Painter& painter, const platform::Rect&) {
  const Vec2 size = particle->NativeSize();
  for (const UIParticle& one : particles) {
    const platform::Painter::Scope scope(painter);
    // Turn and size go into one matrix. The picture is then drawn around its own middle, so it
    // turns in place.
    const float c = std::cos(one.angle) * one.shownSize, s = std::sin(one.angle) * one.shownSize;
    painter.Move({c, s, -s, c, one.shownPosition.x, one.shownPosition.y});
    painter.Image(particle, {-size.x / 2, -size.y / 2, size.x, size.y}, one.shownColor, material.get(), true);
  }
}

}  // namespace Korvath
