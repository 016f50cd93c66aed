#include <benchmark/benchmark.h>
#include <malloc.h>

#include <cstdlib>
#include <new>

#include "platform/clock.h"
#include "platform/frame.h"
#include "platform/scenes.h"
#include "platform/tween.h"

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
  state.counters["objects left"] = static_cast<double>(Object::Count());
  state.counters["bytes left"] = static_cast<double>(mallinfo2().uordblks) - static_cast<double>(before);
}
BENCHMARK(OpenAndClose200Screens)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace platform
