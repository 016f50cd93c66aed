/*
 * Fills the stage with fire, rain, fog, blood or smoke, or puts a colour filter on the UI camera,
 * by the name in the first argument. Play makes the first pieces and starts timers in `stream`;
 * Repeat rearms them, Spawn lights a piece, Send moves it and Vanish fades and destroys it. A stop
 * ends the timers, fades what is in the containers and waits until they are empty. Filters are
 * kept in a list, so that they can be taken off the camera again.
 */
#include "story/screen_effects.h"

#include "platform/objects/object_builder.h"
#include "platform/random.h"
#include "stage/camera_service.h"

namespace Korvath::Talk {

namespace {

namespace tween = platform::tween;
using platform::Random;
using platform::ScreenFilter;
using platform::Vec2;

constexpr float W = platform::kPictureSize.x, H = platform::kPictureSize.y;

const platform::Part<ScreenEffects> effects;

}  // namespace

void ScreenEffects::Play(const Arguments& arguments) {
  const std::string kind = arguments[0].ToString();
  // Kept in a member because Spawn, AddFog and Pulse read it later: a stream that already runs
  // takes on the pace of the effect played last.
  seconds = Seconds(arguments);
  if (kind == "fire") {
    const Piece glow = Spawn(fire, fireContainer, 0.8f);
    Pulse(Spawn(fire, fireContainer, 0));
    const auto addSpark = [this] {
      const Vec2 from{Random::Range(-100.0f, 100.0f), Random::Range(-100.0f, 100.0f)};
      const Piece flying = Spawn(spark, fireContainer);
      Send(flying, from, from + Vec2{200, 200}, 5, 0);
      // Whichever comes first sends the spark away, this timer or its arrival after 5 s. With 1 s
      // it starts to fade at 1 s and is gone at 3.5 s, still on its way.
      platform::After(this, seconds, [this, flying] { Vanish(flying, 2.5f); });
    };
    addSpark();
    Repeat("spark", 5, addSpark);
  } else if (kind == "rain") {
    Repeat("rain", 0.01f, [this] {
      const float x = Random::Range(-W / 2, W / 2);
      Send(Spawn(rain2, rainContainer), {x, H}, {x, -H / 2 - 200}, 1, 0);
    });
  } else if (kind == "heavy_rain") {
    Repeat("heavy_rain", 0.001f, [this] {
      // Drops drift 210 to the left as they fall, so their starts reach beyond W / 2 on the right.
      const float x = Random::Range(-W / 2, W);
      Send(Spawn(rain3, rainContainer), {x, H}, {x - 210, -H / 2}, 0.5f, 0);
    });
  } else if (kind == "black_fog") {
    Spawn(fog3, fogContainer, 0.8f);
    for (int patch = 0; patch < 2; ++patch) AddFog(fog1);
    Repeat("black_fog", 1.5f, [this] { AddFog(Random::Range(0, 2) == 0 ? fog1 : fog2); });
  } else if (kind == "blood_splash") {
    StartStep(Splash());
  } else if (kind == "black_smoke") {
    const bool moves = arguments[1].ToString() == "fade";
    for (int layer = 0; layer < 3; ++layer) Spawn(blackSmoke1, smokeContainer);
    AddSmoke(moves);
    Repeat("black_smoke", 3, [this, moves] { AddSmoke(moves); });
  } else if (kind == "sepia" || kind == "monochrome") {
    filters.push_back(kind == "sepia" ? ScreenFilter::Sepia : ScreenFilter::Grey);
    CameraService::Instance()->UiCamera()->AddFilter(filters.back());
  }
}

ScreenEffects::Piece ScreenEffects::Spawn(const Template<ui::Image>& look, const Ref<Object>& container,
                                          float alpha) {
  const Piece piece = look.Create(container);
  piece->color.a = 0;
  if (alpha > 0) tween::Alpha(*piece, alpha, seconds);
  return piece;
}

// A frame may hold many intervals.
void ScreenEffects::Repeat(const std::string& entry, float interval, std::function<void()> spawn) {
  stream[entry].Stop();
  stream[entry] = platform::After(this, interval, [this, entry, interval, spawn, since = Clock::Time()] {
    constexpr double kMost = 6;
    // The time that has really passed decides how many are due. At an interval of 0.01 s, a frame
    // of 0.035 s makes 3, and one of 0.2 s would make 20 but is held to 6.
    const double due = std::clamp((Clock::Time() - since) / interval, 1.0, kMost);
    for (int made = 0; made < static_cast<int>(due); ++made) spawn();
    Repeat(entry, interval, spawn);
  });
}

void ScreenEffects::Send(const Piece& piece, Vec2 from, Vec2 to, float moving, float fading) {
  piece->object.SetLocalPosition({from.x, from.y, 0});
  tween::LocalPosition(piece->object, {to.x, to.y, 0}, moving).Then(this, [this, piece, fading] {
    Vanish(piece, fading);
  });
}

// The first time counts: it fades by its group, so that its own light may still be rising.
void ScreenEffects::Vanish(const Piece& piece, float fading) {
  constexpr const char* kLeaves = "leaves";
  // The name is the mark of a piece that is leaving: Send, a spark's timer and a stop may ask for
  // the same one.
  if (!piece || piece->object.name == kLeaves) return;
  piece->object.name = kLeaves;
  tween::Alpha(piece->object, 0, fading).Then(this, [piece] {
    if (piece) piece->object.Destroy();
  });
}

// It flares up and stretches, again and again.
void ScreenEffects::Pulse(Piece flame) {
  if (!flame) return;
  // The floor keeps a flare of 0 s from starting over without any time between. With 1 s the flame
  // brightens for 1 s and dims for 1 s, while it stretches over both.
  const float half = std::max(seconds, 0.1f);
  flame->object.SetScale({1, 1, 1});
  tween::ScaleXY(flame->object, {2, 1}, 2 * half);
  tween::Alpha(*flame, 1, half).Then(this, [this, flame, half] {
    tween::Alpha(*flame, 0, half).Then(this, [this, flame] {
      // The spark stream stands for the whole fire: once a stop or Finish has cleared it, the
      // flame is not lit again.
      if (stream.contains("spark")) Pulse(flame);
    });
  });
}

void ScreenEffects::AddFog(const Template<ui::Image>& look) {
  const Piece patch = Spawn(look, fogContainer);
  // Until `seconds` after the first patch, fog starts anywhere from -W to 0; later patches enter
  // at -W and end at W. The flag is static, so other instances share it.
  const Vec2 from{hasFogDrifted ? -W : Random::Range(-W, 0.0f), Random::Range(-H / 2, H / 2)};
  patch->object.SetScale({Random::Range(0.8f, 1.5f), Random::Range(0.8f, 1.5f), 1});
  platform::After(this, seconds, [] { hasFogDrifted = true; });
  Send(patch, from, from + Vec2{2 * W, 0}, 15, 0);
}

void ScreenEffects::AddSmoke(bool moves) {
  const Piece plume = Spawn(blackSmoke2, smokeContainer);
  if (!moves) return;
  const Vec2 from{Random::Range(-W / 2, W / 2), Random::Range(-H, 0.0f)};
  plume->object.SetScale({Random::Range(0.8f, 1.5f), Random::Range(0.8f, 1.5f), 1});
  Send(plume, from, {from.x, 2 * H}, 20, seconds);
}

Step ScreenEffects::Splash() {
  constexpr float kFrame = 0.02f;
  const Piece piece = bloodSplash.Create(bloodContainer);
  piece->color.a = 0;
  co_await platform::Seconds(seconds);
  if (piece) piece->color.a = 1;
  for (const platform::SpritePtr& frame : splashes) {
    // A stop or Finish can destroy the piece during the waits.
    if (!piece) co_return;
    piece->sprite = frame;
    co_await platform::Seconds(kFrame);
  }
}

// --- They end.

std::vector<Ref<Object>> ScreenEffects::Containers(const std::string& kind) const {
  if (kind == "fire") return {fireContainer};
  if (kind == "rain" || kind == "heavy_rain") return {rainContainer};
  if (kind == "black_fog") return {fogContainer};
  if (kind == "blood_splash") return {bloodContainer};
  if (kind == "black_smoke") return {smokeContainer};
  if (kind == "sepia" || kind == "monochrome") return {};
  return {fireContainer, rainContainer, fogContainer, bloodContainer, smokeContainer};
}

Step ScreenEffects::InnerStop(Arguments arguments, Done done) {
  const std::string kind = arguments[0].ToString();
  if (kind == "sepia") Remove(ScreenFilter::Sepia);
  if (kind == "monochrome") Remove(ScreenFilter::Grey);
  const std::vector<Ref<Object>> stopped = Containers(kind);
  for (auto& [entry, timer] : stream) {
    if (!stopped.empty()) timer.Stop();
  }
  if (!stopped.empty()) stream.clear();
  for (const Ref<Object>& container : stopped) {
    for (const Ref<Object>& piece : container->Children()) {
      Vanish(piece->Get<ui::Image>(), Seconds(arguments));
    }
  }
  // Counts children, not seconds: a spark that has just begun its 2.5 s fade holds back `done`
  // even if the stop takes 1 s. For a filter the list is empty, which counts as finished.
  co_await platform::Until([&] {
    return std::ranges::all_of(stopped, [](const Ref<Object>& each) { return each->ChildCount() == 0; });
  });
  done();
}

void ScreenEffects::Finish() {
  for (auto& [entry, timer] : stream) timer.Stop();
  stream.clear();
  for (const Ref<Object>& container : Containers("")) container->DestroyChildren();
  while (!filters.empty()) Remove(filters.back());
}

void ScreenEffects::Remove(ScreenFilter filter) {
  const auto found = std::ranges::find(filters, filter);
  if (found == filters.end()) return;
  // Off the list before the camera is asked, so that the loops that empty the list end even when
  // the camera service is gone.
  filters.erase(found);
  if (const Ref<CameraService> cameras = CameraService::Instance()) cameras->UiCamera()->RemoveFilter(filter);
}

void ScreenEffects::OnDestroyed() {
  while (!filters.empty()) Remove(filters.back());
}

}  // namespace Korvath::Talk
