#include "contexts/story.h"
#include "core/config_service.h"
#include "core/path_helper.h"
#include "net/commands/quests.h"
#include "platform/objects/scenes.h"
#include "platform/outside/movie_player.h"
#include "platform/ui/pointer.h"
#include "records/scenario_collection.h"
#include "services/external_caller.h"
#include "services/rpc_service.h"
#include "services/sound_service.h"
#include "stage/view_service.h"
#include "widgets/figures/lwf_player.h"

namespace Korvath {

// The opening film. The device plays it over the game, which is paused meanwhile; in the browser the page
// does. Where neither can, the game has a film of its own.
class MovieView : public ViewBase {
 public:
  using Context = MovieViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override {
    context = event.GetContext<Context>();
    co_return;
  }

  void OnViewDidChange() override {
    SoundService::Instance()->Stop("", 1);
    if (IsPhone()) {
      StartStep(PlayHere());
    } else {
      ExternalCaller::Instance()->EndMovieEvent.Once(this, [this] { OnEndMovie(); });
      ExternalCaller::Instance()->CallPlayMovie();
    }
  }

  void OnPaused(bool paused) override {
    if (paused && moviePhase == MoviePhase::Call) moviePhase = MoviePhase::Start;
    if (!paused && moviePhase == MoviePhase::Start) moviePhase = MoviePhase::Finish;
  }

 private:
  enum class MoviePhase : int { None, Call, Start, Finish };

  Step PlayHere() {
    constexpr double kPatience = 5;  // a film that has not begun by then never will
    const std::string address =
        PathHelper::Combine(ConfigService::Instance().General.ImgUri, "movie", "op.mp4");
    const bool isWeb = address.starts_with("http://") || address.starts_with("https://");
    moviePhase = MoviePhase::Call;
    if (isWeb && platform::MoviePlayer::Instance().Play(address)) {
      const double begun = platform::Clock::Time();
      co_await platform::Until([&] {
        return moviePhase == MoviePhase::Finish ||
               (moviePhase == MoviePhase::Call && platform::Clock::Time() - begun > kPatience);
      });
      co_await Seconds(0.5f);
    } else {
      moviePhase = MoviePhase::None;
      co_await PlayOwn();
    }
    OnEndMovie();
  }

  // To its last frame, or until it is touched.
  Step PlayOwn() {
    constexpr double kOpening = 0.5;  // the touch that led here is no wish to leave
    film->Load();
    const Ref<Movie> movie = film->CurrentMovie;
    if (!movie || movie->IsStandIn()) co_return;
    SoundService::Instance()->Play(BgmKeys::Title);
    const double begun = platform::Clock::Time();
    co_await platform::Until([&] {
      return movie->CurrentFrame() >= movie->TotalFrames() ||
             (ui::Pointer::WentDown() && platform::Clock::Time() - begun > kOpening);
    });
  }

  void OnEndMovie() {
    context->onCloseEvent();
    if (context->isDemoCollection) StartStep(ReturnToCollection());
  }

  Step ReturnToCollection() {
    const JsonDictionary stories = co_await Ask(Commands::ScenarioCollection::GetScenarioCollections(),
                                                "回想中にエラーが発生しました。");
    const auto parts = std::make_shared<ScenarioCollectionMainViewContext>();
    parts->quests = New<Models::ScenarioCollectionMainQuests>(stories.GetObject("main_quests").Dictionary());
    ViewService::Instance()->ChangeView(parts);
  }

  Ref<UILWFPlayer> film = scene["film"];
  std::shared_ptr<Context> context;
  MoviePhase moviePhase = MoviePhase::None;
};

namespace {

const platform::Screen<MovieView> screen("MovieView");

}  // namespace

}  // namespace Korvath
