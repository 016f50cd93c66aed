#include <benchmark/benchmark.h>
#include <malloc.h>

#include "platform/clock.h"
#include "platform/frame.h"
#include "platform/scenes.h"
#include "platform/tween.h"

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
  for (auto _ : state) {
    time.Advance(1.0 / 30);
    Frame::Run();
  }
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
