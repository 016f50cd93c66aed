#include <benchmark/benchmark.h>

#include <chrono>

#include "platform/objects/frame.h"
#include "platform/objects/scenes.h"
#include "platform/ui/hand.h"
#include "widgets/lists/pager_variants.h"

namespace Korvath {
namespace {

constexpr int kHeroes = 1000;
constexpr double kLongestFrame = 33;  // ms

double Milliseconds(auto work) {
  const auto start = std::chrono::steady_clock::now();
  work();
  return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

// As much as stands on a hero's icon in the real lists.
class HeroCard : public Component {
 public:
  Ref<ui::Button> button = scene.Neighbour();
  Ref<ui::Image> face = scene["face"];
  Ref<ui::Image> frame = scene["frame"];
  std::array<Ref<ui::Image>, 6> stars = scene["stars"];
  Ref<ui::Text> level = scene["level"];
  Ref<ui::Text> power = scene["power"];
  Ref<ui::Image> lock = scene["lock"];

  void Show(bool near) {
    if (near == (face->sprite != nullptr)) return;
    face->sprite = near ? platform::Sprite::Whole(platform::Picture::MakeMultiplied(
                              160, 160, std::vector<std::uint32_t>(160 * 160, 0xFF808080)))
                        : nullptr;
    kept += near ? 1 : -1;
  }
  inline static int kept = 0;
};

class HeroList : public Component {
 public:
  Ref<ScrollPagerLimitMemory> pager = scene["pager"];
  Template<HeroCard> card = scene["card"];
  std::vector<Ref<HeroCard>> cards;

  void Fill() {
    for (int i = 0; i < kHeroes; ++i) {
      cards.push_back(card.Create());
      pager->SetChild(cards.back()->object);
    }
    pager->_MaskAtomFunc = {this, [this](int index) { cards[index]->Show(false); }};
    pager->_UnMaskAtomFunc = {this, [this](int index) { cards[index]->Show(true); }};
    pager->InitializeGridXY(4, 5, 180, 181, kHeroes);
    pager->SetForcePageOne();
  }
};
const platform::Screen<HeroList> screen("HeroList");

// Turning the pages of all heroes, by flicks and by the arrow, or pulling the list along.
void PageThroughHeroes(benchmark::State& state) {
  const bool pulls = state.range(0) != 0;
  platform::Layouts::Set("HeroList", R"({
    "pager": {"at": [0, 0], "size": [876, 420],
              "scrollRect": {"content": {"cellSize": [180, 174], "spacing": [7, 7], "columns": 4}}},
    "card": {"size": [180, 174]}
  })");
  platform::VirtualTime time;
  Clock::Use(&time);
  HeroCard::kept = 0;
  const Ref<HeroList> list = platform::Scenes::Load("HeroList")->Get<HeroList>();
  const auto runFrame = [&] {
    time.Advance(1.0 / 30);
    platform::Frame::Run();
  };
  runFrame();
  state.counters["ms to fill"] = Milliseconds([&] {
    list->Fill();
    runFrame();
  });
  list->pager->ScrollRect()->vertical = pulls;

  ui::Hand hand;
  const platform::Vec2 middle = ui::Hand::MiddleOf(list->pager->ScrollRect()->object);
  double longest = 0;
  int most = 0;
  for (auto _ : state) {
    hand.Drag(middle, middle + (pulls ? platform::Vec2{0, 180} : platform::Vec2{-200, 0}), 4);
    for (int i = 0; i < 30; ++i) {
      if (i == 15 && !pulls) hand.Tap(list->pager->RightButton()->object);
      longest = std::max(longest, Milliseconds(runFrame));
      most = std::max(most, HeroCard::kept);
    }
  }
  state.counters["longest frame ms"] = longest;
  state.counters["pictures kept"] = most;
  if (longest > kLongestFrame) state.SkipWithError("a frame took too long");
  if (most > 20) state.SkipWithError("it keeps more than it shows");
  platform::Scenes::Unload(&list->object);
  runFrame();
  Clock::Use(nullptr);
}
BENCHMARK(PageThroughHeroes)
    ->ArgName("pulled")
    ->Arg(0)
    ->Arg(1)
    ->Unit(benchmark::kMillisecond)
    ->Iterations(60);

}  // namespace
}  // namespace Korvath
