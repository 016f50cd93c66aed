#include <benchmark/benchmark.h>
#include <malloc.h>

#include <filesystem>

#include "platform/content.h"
#include "platform/files.h"
#include "platform/frame.h"
#include "platform/scenes.h"
#include "stage/message_box_view.h"
#include "stage/view_service.h"

namespace Korvath {
namespace {

// Screen changes as the game makes them, fades and releases included. Nothing of the old screens may stay.
void Change200Screens(benchmark::State& state) {
  platform::VirtualTime time;
  Clock::Use(&time);
  platform::files::SetDataFolder(std::filesystem::temp_directory_path() / "korvath-bench");
  platform::Content::UseLayouts();
  platform::Layouts::Set("Engine", R"({"startsByItself": false})");
  platform::Scenes::Load("Game");
  const auto change = [&](int times) {
    for (int i = 0; i < times; ++i) {
      ViewService::Instance()->ChangeView(i % 2 ? "MessageBoxView" : "PosterBaseView");
      while (ViewService::Instance()->IsOpening()) {
        time.Advance(1.0 / 30);
        platform::Frame::Run();
      }
    }
  };
  change(10);
  const std::size_t objects = Object::Count(), bytes = mallinfo2().uordblks;
  for (auto _ : state) change(200);
  if (ViewService::Instance()->GetViews<MessageBoxView>().size() != 1)
    state.SkipWithError("no screen has opened");
  state.counters["objects more"] = static_cast<double>(Object::Count()) - static_cast<double>(objects);
  state.counters["bytes more"] = static_cast<double>(mallinfo2().uordblks) - static_cast<double>(bytes);
  for (const Ref<Object>& scene : platform::Scenes::Open()) platform::Scenes::Unload(scene);
  platform::Frame::Run();
  Clock::Use(nullptr);
}
BENCHMARK(Change200Screens)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Korvath
