#include <benchmark/benchmark.h>
#include <malloc.h>

#include <cstdlib>
#include <new>

#include "platform/objects/frame.h"
#include "platform/objects/scenes.h"
#include "platform/objects/tween.h"
#include "platform/system/clock.h"
#include "platform/system/window.h"
#include "platform/ui/canvas.h"
#include "platform/ui/image.h"

static std::size_t allocations = 0;
void* operator new(std::size_t size) {
  ++allocations;
  if (void* memory = std::malloc(size ? size : 1)) return memory;
  throw std::bad_alloc();
}
void operator delete(void* memory) noexcept {
  std::free(memory);
}
void operator delete(void* memory, std::size_t) noexcept {
  std::free(memory);
}

namespace platform {
namespace {

Step WaitForever() {
  for (;;) co_await NextFrame();
}

// What a crowded screen costs before anything of it is drawn.
void BusyFrame(benchmark::State& state) {
  VirtualTime time;
  Clock::Use(&time);
  Object& root = Object::Make("root");
  for (int group = 0; group < 100; ++group) {
    Object& parent = Object::Make("group", &root);
    for (int i = 0; i < 99; ++i) Object::Make("item", &parent);
  }
  for (int i = 0; i < 1000; ++i) {
    Object& item = root.ChildAt(i % 100).ChildAt(i / 100);
    tween::LocalX(item, 1000, 1e6f);
    Start(&item, WaitForever());
  }
  Frame::Run();
  const std::size_t before = allocations;
  for (auto _ : state) {
    time.Advance(1.0 / 30);
    Frame::Run();
  }
  state.counters["allocations"] =
      benchmark::Counter(static_cast<double>(allocations - before), benchmark::Counter::kAvgIterations);
  state.counters["objects"] = static_cast<double>(Object::Count());
  root.Destroy();
  Frame::Run();
  Clock::Use(nullptr);
}
BENCHMARK(BusyFrame)->Unit(benchmark::kMillisecond);

// Mostly opaque, with a soft edge and an empty rim, as the game's pictures are.
SpritePtr Medal() {
  constexpr int kSize = 64;
  std::vector<std::uint8_t> pixels;
  for (int y = 0; y < kSize; ++y) {
    for (int x = 0; x < kSize; ++x) {
      const double inside = kSize / 2 - 4 - std::hypot(x - kSize / 2 + 0.5, y - kSize / 2 + 0.5);
      for (const double part : {0.9, 0.7, 0.3, std::clamp(inside, 0.0, 1.0)}) {
        pixels.push_back(static_cast<std::uint8_t>(part * 255));
      }
    }
  }
  return Sprite::Whole(Picture::Make(kSize, kSize, pixels));
}

// Without a graphics chip.
void Draw10000Pictures(benchmark::State& state) {
  Window window({.display = false});
  Object& root = Object::Make("root");
  root.Add<ui::Canvas>();
  const SpritePtr medal = Medal();
  for (int i = 0; i < 10'000; ++i) {
    ui::Image& image = Object::Make("medal", &root).Add<ui::Image>();
    image.sprite = medal;
    image.object.SetSize({64, 64});
    image.object.SetPosition({static_cast<float>(i % 100) * 9 - 450, static_cast<float>(i / 100) * 5 - 250});
  }
  Frame::Run();
  for (auto _ : state) {
    ui::Stage::Draw(window.Begin());
    window.End();
  }
  root.Destroy();
  Frame::Run();
}
BENCHMARK(Draw10000Pictures)->Unit(benchmark::kMillisecond);

void Start10000Tweens(benchmark::State& state) {
  Object& root = Object::Make("root");
  for (int i = 0; i < 10'000; ++i) Object::Make("item", &root);
  for (auto _ : state) {
    for (std::size_t i = 0; i < root.ChildCount(); ++i) tween::LocalX(root.ChildAt(i), 1000, 1e6f);
  }
  root.Destroy();
  Frame::Run();
  if (Tweens::Count() > 0) state.SkipWithError("tweens outlive their objects");
}
BENCHMARK(Start10000Tweens)->Unit(benchmark::kMillisecond);

class Row : public Component {
 public:
  Ref<Object> title = scene["title"];
  Ref<Object> icon = scene["icon"];
};
class CrowdedScreen : public Component {
 public:
  std::array<Ref<Row>, 50> rows = scene["rows"];
};
const Screen<CrowdedScreen> screen("CrowdedScreen");

// Nothing of a closed screen may stay.
void OpenAndClose200Screens(benchmark::State& state) {
  const auto openAndClose = [] {
    for (int i = 0; i < 200; ++i) {
      const Ref<Object> scene = Scenes::Load("CrowdedScreen");
      Frame::Run();
      Scenes::Unload(scene);
      Frame::Run();
    }
  };
  openAndClose();
  const std::size_t before = mallinfo2().uordblks;
  for (auto _ : state) openAndClose();
  const double bytes = static_cast<double>(mallinfo2().uordblks) - static_cast<double>(before);
  state.counters["bytes left"] = bytes;
  if (Object::Count() > 0) state.SkipWithError("closed screens leave objects behind");
  // What the libraries keep for the next time does not grow with the number of screens.
  if (bytes > 64 << 10) state.SkipWithError("closed screens leave memory behind");
}
BENCHMARK(OpenAndClose200Screens)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace platform
