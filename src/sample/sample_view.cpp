/*
 * Runs a small sample screen that loads a movie, plays a sound on a button and turns through pages
 * of text lines.
 */
#include "sample/sample_view.h"

#include "platform/content.h"
#include "platform/movie_file.h"
#include "platform/scenes.h"
#include "platform/text.h"
#include "platform/tween.h"

namespace Korvath {

namespace {

const platform::Screen<SampleView> screen("SampleView");

constexpr const char* kLines[] = {"勇者の帰還", "月下の城門", "風車の丘",   "銀の鍛冶場",
                                  "星読みの塔", "花咲く庭園", "雨の市場",   "古い井戸",
                                  "黄昏の港町", "雪山の祠",   "砂漠の商隊", "夜明けの鐘"};
// Pages times rows must stay within kLines: 3 pages of 4 rows use all 12.
constexpr int kPages = 3;

}  // namespace

Step SampleView::OnViewDidLoad(ViewLoadEvent event) {
  platform::MovieFile::SetLoaders(
      {.data = [](const std::string& path) { return platform::Content::Read("movies/" + path + ".json"); },
       .texture = [](const std::string&) { return nullptr; },
       .releaseTexture = [](const platform::PicturePtr&) {}});
  movie->Load("wave");
  // Without the sound file the clip stays unset and the screen still loads.
  if (const auto bytes = platform::Content::Read("sounds/tap.wav")) {
    sound->SetClip(platform::audio::Clip::Decode("tap", *bytes));
  }
  previous->OnPress(this, [this] { ShowPage(page - 1); });
  next->OnPress(this, [this] { ShowPage(page + 1); });
  play->OnPress(this, [this] { sound->Play(); });
  ShowPage(0);
  co_return;
}

void SampleView::ShowPage(int wanted) {
  // Adding kPages keeps the remainder from going negative: back from page 0 gives (-1 + 3) % 3 =
  // 2, and on from page 2 gives 0.
  page = (wanted + kPages) % kPages;
  pageText->text = platform::Format("{0} / {1}", page + 1, kPages);
  for (std::size_t i = 0; i < rows.size(); ++i) rows[i]->text = kLines[page * rows.size() + i];
  platform::tween::LocalX(*list, 0, 0.3f).From(60).Ease(platform::ease::CubicOut);
}

}  // namespace Korvath
