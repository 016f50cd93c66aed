/*
 * Throws small pictures around an object, moves them and draws them. Emit adds particles to
 * `flying_`, with values drawn at random from the settings. OnUpdate ages and moves them, drops
 * the expired ones and, while it plays, emits new ones at `rate`; Draw turns each age into a size,
 * a colour and four corners. Stop ends the supply but leaves those that fly to finish, which is
 * why OnUpdate moves them before it looks at `playing_`.
 */
#include "platform/drawing/particles.h"

#include <cmath>
#include <numbers>

#include "platform/random.h"
#include "platform/system/clock.h"

namespace platform {

namespace {

float Pick(Between range) {
  return Random::Range(range.x, range.y);
}

float Radians(float degrees) {
  return degrees * std::numbers::pi_v<float> / 180;
}

}  // namespace

SpritePtr Particles::SoftDot() {
  constexpr int kSize = 32;
  // Built at the first call and shared from then on.
  static const SpritePtr dot = [] {
    std::vector<std::uint8_t> pixels;
    for (int y = 0; y < kSize; ++y) {
      for (int x = 0; x < kSize; ++x) {
        const float away = std::hypot(x + 0.5f - kSize / 2.0f, y + 0.5f - kSize / 2.0f) / (kSize / 2.0f);
        // The corners lie farther out than 1, so the light is cut at 0. Squared it falls off
        // softly: halfway out, 0.5 gives an alpha of 63.
        const float light = std::max(0.0f, 1 - away);
        pixels.insert(pixels.end(), {255, 255, 255, static_cast<std::uint8_t>(light * light * 255)});
      }
    }
    return Sprite::Whole(Picture::Make(kSize, kSize, std::move(pixels)));
  }();
  return dot;
}

void Particles::Play() {
  playing_ = true;
  played_ = due_ = 0;
  Emit(burst);
}

void Particles::Emit(int count) {
  // `most` limits all that fly, not this call; what exceeds it is dropped, not made up for later.
  for (int i = 0; i < count && static_cast<int>(flying_.size()) < most; ++i) {
    const float angle = Radians(Pick(direction));
    flying_.push_back({.place = Vec2{Random::Range(-0.5f, 0.5f), Random::Range(-0.5f, 0.5f)} * area,
                       .speed = Vec2{std::cos(angle), std::sin(angle)} * Pick(speed),
                       .angle = 0,
                       .turn = Pick(turn),
                       .size = Pick(startSize),
                       .age = 0,
                       .lifetime = Pick(lifetime),
                       .color = startColors.empty() ? Color{} : Random::OneOf(startColors)});
  }
}

void Particles::OnCreated() {
  if (playsWhenShown && object.IsShown()) Play();
}

void Particles::OnShown() {
  if (playsWhenShown) Play();
}

void Particles::OnUpdate() {
  const float time = Clock::FrameTime();
  for (Particle& particle : flying_) {
    particle.age += time;
    particle.speed = particle.speed + gravity * time;
    particle.place = particle.place + particle.speed * time;
    particle.angle += particle.turn * time;
  }
  // Before Emit, so new ones start at age 0 and first move in the next frame.
  std::erase_if(flying_, [](const Particle& particle) { return particle.age >= particle.lifetime; });
  if (!playing_) return;
  due_ += rate * time;
  const int count = static_cast<int>(due_);
  // The fraction is kept for later frames: at a rate of 10 and 0.016 seconds a frame, the seventh
  // frame reaches 1.12, emits one and keeps 0.12.
  due_ -= static_cast<float>(count);
  Emit(count);
  played_ += time;
  if (duration > 0 && played_ >= duration) Stop();
}

void Particles::Draw(Painter& painter) {
  if (painter.IsHidden()) return;
  const SpritePtr shown = sprite ? sprite : SoftDot();
  for (const Particle& particle : flying_) {
    const float part = particle.age / particle.lifetime;
    const float half = particle.size * (1 + (endSize - 1) * part) / 2;
    const float c = std::cos(Radians(particle.angle)) * half, s = std::sin(Radians(particle.angle)) * half;
    const auto mix = [&](float end) { return 1 + (end - 1) * part; };
    const Color now{mix(endColor.r), mix(endColor.g), mix(endColor.b), mix(endColor.a)};
    const Vec2 at = particle.place;
    // Without a turn `s` is 0 and the corners are (-c, -c), (-c, c), (c, c) and (c, -c).
    painter.Quad(shown->Texture(),
                 {at + Vec2{-c + s, -s - c}, at + Vec2{-c - s, -s + c}, at + Vec2{c - s, s + c},
                  at + Vec2{c + s, s - c}},
                 CornersOf(shown->TextureRect()), color * particle.color * now, material.get());
  }
}

void Particles::OnCopied(const Component& from) {
  const Particles& other = static_cast<const Particles&>(from);
  Renderer::OnCopied(from);
  // Takes over the settings alone; the copy keeps its own particles and its own state of play.
  static_cast<ParticleSettings&>(*this) = other;
}

}  // namespace platform
