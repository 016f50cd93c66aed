/*
 * Plays a small movie held in a string, with loaders that note what is asked for and given back.
 * Movie::Load gives a root without clips of its own; Attach puts a clip from the file into it, and
 * advancing the root moves all clips below. The tests follow the timeline by the enterFrame
 * handler and the picture by a visitor that writes down what it is told to draw.
 */
#include "platform/drawing/movie.h"

#include <gtest/gtest.h>

namespace platform {
namespace {

// Frames count from 1. The red shape moves from 0, 0 to 8, 4 between frames 1 and 5 while its
// alpha falls to 0.5, so frame 3 has 4, 2 and 0.75. The spark is gone in frame 10, and the text
// comes with frame 6.
constexpr const char* kBadge = R"({
  "clips": {
    "badge": {
      "frames": 10,
      "labels": {"on": 3, "off": 6},
      "actions": {"5": "go to on", "8": "stop"},
      "parts": [
        {"rect": [0, 0, 4, 2], "color": "#ff0000", "keys": {"1": {"at": [0, 0]}, "5": {"at": [8, 4], "alpha": 0.5}}},
        {"clip": "spark", "name": "left", "at": [10, 20], "scale": 2, "rotation": 90, "to": 9},
        {"text": "新", "blend": "add", "from": 6}
      ]
    },
    "spark": {"frames": 2, "parts": [{"picture": "spark.png", "pivot": [0, 1]}, {"clip": "dot"}]},
    "dot": {"parts": [{"polygon": [[0, 0], [1, 0], [0, 1]], "colors": ["#000000", "#0000ff", "#00ff00"]}]}
  }
})";

class MovieTest : public testing::Test, public Living {
 protected:
  void SetUp() override {
    MovieFile::SetLoaders({[this](const std::string& path) -> std::optional<std::string> {
                             asked.push_back(path);
                             const auto found = files.find(path);
                             if (found == files.end()) return std::nullopt;
                             return found->second;
                           },
                           [this](const std::string& path) {
                             asked.push_back(path);
                             // Stands for a picture without being one: it may be passed around but
                             // not looked into, and its deleter does nothing because the fixture
                             // owns itself.
                             return std::shared_ptr<Picture>(reinterpret_cast<Picture*>(this),
                                                             [](Picture*) {});
                           },
                           [this](const std::shared_ptr<Picture>&) { ++released; }});
  }
  // The loaders hold this fixture, so they must not outlive it.
  void TearDown() override { MovieFile::SetLoaders({}); }

  // Plays so many frames and says where the clip stood at each.
  std::vector<int> Frames(Movie& root, Movie& clip, int count) {
    std::vector<int> frames;
    // The handler is bound to this local and ends with it, so it does not write into the list
    // after the return.
    const struct : Living {
    } listener;
    clip.AddHandler("enterFrame", &listener, [&](Movie& movie) { frames.push_back(movie.CurrentFrame()); });
    // One thirtieth of a second is one frame.
    for (int i = 0; i < count; ++i) root.Advance(1.0f / 30);
    return frames;
  }

  std::map<std::string, std::string> files{{"Effects/badge", kBadge}};
  std::vector<std::string> asked;
  int released = 0;
};

using Ints = std::vector<int>;

TEST_F(MovieTest, PlaysFramesByLabelsAndActions) {
  const auto root = Movie::Load("Effects/badge");
  const Ref<Movie> clip = root->Attach("badge");
  EXPECT_EQ(clip->TotalFrames(), 10);
  // Frame 5 is still heard, and then its action leads back to label on, frame 3.
  EXPECT_EQ(Frames(*root, *clip, 8), (Ints{1, 2, 3, 4, 5, 3, 4, 5}));
  clip->GotoAndPlay("off");
  EXPECT_EQ(clip->CurrentFrame(), 6);
  // The action in frame 8 stops the clip, but a stopped clip goes on raising enterFrame.
  EXPECT_EQ(Frames(*root, *clip, 4), (Ints{6, 7, 8, 8}));
  clip->Play();
  clip->visible = false;
  // Hidden clips play on, and after the last frame comes the first.
  EXPECT_EQ(Frames(*root, *clip, 3), (Ints{9, 10, 1}));
  // A number beyond the end means the last frame, while an unknown label below merely stops the
  // clip.
  clip->GotoAndStop(99);
  EXPECT_EQ(Frames(*root, *clip, 2), (Ints{10, 10}));
  clip->GotoAndPlay("nowhere");
  EXPECT_FALSE(clip->IsPlaying());
  EXPECT_FALSE(root->Attach("nothing"));
}

TEST_F(MovieTest, RaisesEveryFrameHoweverLongTheGamesFrameWas) {
  const auto root = Movie::Load("Effects/badge");
  const Ref<Movie> clip = root->Attach("badge");
  // Spends the first frame before the handler is there. The 0.1 seconds that follow hold three
  // frames, and each is raised, not just the last.
  root->Advance(0);
  Ints frames;
  clip->AddHandler("enterFrame", this, [&](Movie& movie) { frames.push_back(movie.CurrentFrame()); });
  root->Advance(0.1);
  EXPECT_EQ(frames, (Ints{2, 3, 4}));
}

// Each line gives the kind or the text, the place of one point, red and green without a space,
// alpha, and the number of the blend. Places are rounded, as a turn by 90 degrees is not exact in
// floats.
struct Drawn : MovieVisitor {
  void DrawPicture(const std::shared_ptr<Picture>&, Vec2 pivot, const MovieLook& look) override {
    Note("picture", pivot, look);
  }
  void DrawShape(std::span<const Vec2> corners, std::span<const Color>, const MovieLook& look) override {
    Note("shape", corners[1], look);
  }
  void DrawText(const std::string& text, float, const MovieLook& look) override { Note(text, {}, look); }
  void Note(const std::string& what, Vec2 point, const MovieLook& look) {
    const Vec2 at = look.map.Apply(point);
    std::ostringstream line;
    line << what << ' ' << std::round(at.x) << ' ' << std::round(at.y) << ' ' << look.color.r << look.color.g
         << ' ' << look.color.a << ' ' << static_cast<int>(look.blend);
    lines.push_back(line.str());
  }
  std::vector<std::string> lines;
};

TEST_F(MovieTest, ShowsItsPartsInOrderWithWhatIsAroundThem) {
  const auto root = Movie::Load("Effects/badge");
  root->SetPosition({100, 0});
  const Ref<Movie> clip = root->Attach("badge");
  clip->GotoAndStop(3);
  clip->alpha = 0.5f;
  const Ref<Movie> left = clip->Child("left");
  left->SetPosition(left->Position() - Vec2{0, 5});
  Drawn drawn;
  root->Visit(drawn);
  // The shape's second corner is 100 + 4 + 4 = 108, and its alpha 0.75 * 0.5 = 0.375. In the spark
  // the pivot 0, 1 is doubled and turned to -2, 0, which from 110, 15 gives 108, 15.
  EXPECT_EQ(drawn.lines, (std::vector<std::string>{"shape 108 2 10 0.375 0", "picture 108 15 11 0.5 0",
                                                   "shape 110 17 11 0.5 0"}));
  clip->GotoAndStop("off");
  left->visible = false;
  clip->blend = MovieBlend("screen");
  drawn.lines.clear();
  root->Visit(drawn);
  // The hidden clip takes its picture and its dot along. The shape names no blend and gets the
  // clip's, while the text keeps its own.
  EXPECT_EQ(drawn.lines, (std::vector<std::string>{"shape 112 4 10 0.25 6", "新 100 0 11 0.5 1"}));
}

TEST_F(MovieTest, ANestedClipLivesWhileItsPartOfTheTimelineLasts) {
  const auto root = Movie::Load("Effects/badge");
  const Ref<Movie> clip = root->Attach("badge", "mine");
  // Find looks through all levels, Child just through the next one, which is why the root has no
  // child of this name.
  const Ref<Movie> left = root->Find("left");
  EXPECT_EQ(root->Child("mine"), clip);
  EXPECT_FALSE(root->Child("left"));
  EXPECT_TRUE(root->Find("dot"));
  clip->GotoAndStop(4);
  EXPECT_TRUE(left);
  // The part lasts to frame 9. Beyond it the clip is destroyed and the Ref turns empty; going back
  // to frame 1 makes a new one.
  clip->GotoAndStop(10);
  EXPECT_FALSE(left);
  clip->GotoAndStop(1);
  EXPECT_TRUE(clip->Child("left"));
  clip->Detach();
  EXPECT_FALSE(clip);
  EXPECT_FALSE(root->Find("left"));
}

TEST_F(MovieTest, AHandlerMayTakeTheMovieAwayWhileItRuns) {
  const auto root = Movie::Load("Effects/badge");
  std::vector<std::string> heard;
  const Ref<Movie> clip = root->Attach("badge");
  // The movie has to stay usable until its handler returns, though it is already detached. Nothing
  // more is raised in it or below it, even with most of the second still to play.
  clip->AddHandler("enterFrame", this, [&](Movie& movie) {
    movie.Detach();
    movie.Stop();
    heard.push_back("detached");
  });
  clip->Find("dot")->AddHandler("enterFrame", this, [&](Movie&) { heard.push_back("never"); });
  root->Advance(1);
  EXPECT_EQ(heard, std::vector<std::string>{"detached"});
}

TEST_F(MovieTest, AMissingOrDamagedFileGivesAStandInThatHasAllAndReachesItsEnd) {
  // A clip that contains itself would nest without end, so the whole file is refused.
  files["bad"] = R"({"clips": {"a": {"parts": [{"clip": "a"}]}}})";
  files["torn"] = "{";
  for (const char* path : {"missing", "bad", "torn"}) {
    const auto root = Movie::Load(path, 36);
    EXPECT_TRUE(root->IsStandIn());
    const Ref<Movie> clip = root->Attach("any");
    clip->GotoAndPlay("start");
    EXPECT_EQ(Frames(*root, *clip, 36).back(), 36);
    EXPECT_EQ(clip->TotalFrames(), 36);
    EXPECT_TRUE(clip->Find("head")->Child("face"));
    EXPECT_EQ(clip->Find("face"), clip->Child("head")->Child("face"));
    bool rendered = false;
    root->AddHandler("render", this, [&](Movie&) { rendered = true; });
    root->RaiseRender();
    EXPECT_TRUE(rendered);
  }
  EXPECT_FALSE(MovieFile::Load("missing"));
}

TEST_F(MovieTest, ReadsAFileAndItsTexturesOnceAndGivesThemBack) {
  auto first = Movie::Load("Effects/badge");
  auto second = Movie::Load("Effects/badge");
  // The picture's path is taken from the folder of its file.
  EXPECT_EQ(asked, (std::vector<std::string>{"Effects/badge", "Effects/spark.png"}));
  MovieFile::ForgetAll();
  EXPECT_TRUE(second->Attach("badge")) << "what plays keeps its file";
  EXPECT_EQ(released, 0);
  first = Movie::Load("Effects/badge");
  // The file was forgotten, so it and its texture are read anew, though the second movie still
  // plays the old ones.
  EXPECT_EQ(asked.size(), 4u);
  second.reset();
  // The second movie was the last to hold the old file, so its texture is given back now and not
  // at ForgetAll.
  EXPECT_EQ(released, 1);
}

}  // namespace
}  // namespace platform
