#pragma once
#include "platform/base.h"
#include "platform/ui/movie_player.h"

namespace Korvath {

using platform::Movie;

// Plays a movie out of the bundles, whole or one of its clips. Where there is no such movie, a stand-in plays
// unseen, so that whoever waits for it goes on.
class LWFPlayerBase : public Component {
 public:
  using OnLoad = Callback<void(Ref<Movie>)>;

  std::string path = scene("path", "");  // without its ending
  std::string linkageName = scene("linkageName", "");
  bool autoPlay = scene("autoPlay", false);
  bool leftTop = scene("leftTop", false);  // the movie was drawn from the upper left corner of the picture
  bool useRoot = scene("useRoot", false);  // shows the clip "root"

  // The clip that all below acts on; nothing until one is chosen.
  Ref<Movie> CurrentMovie;

  // Without a clip's name the whole movie is shown, and there is no current clip. False when the movie has no
  // such clip.
  virtual bool Load(const std::string& path, const std::string& linkageName = {}, const OnLoad& onLoad = {});
  bool Load(const OnLoad& onLoad = {}) { return Load(std::string(path), std::string(linkageName), onLoad); }

  void Play();
  void Stop();
  // An instance somewhere in the movie, when it is next drawn.
  void Play(std::string instanceName);
  void Stop(std::string instanceName);
  void GotoAndPlay(int frame);
  void GotoAndPlay(std::string_view label);
  void GotoAndStop(int frame);
  void GotoAndStop(std::string_view label);
  void OnSetVisible(bool visible);
  void OnSetBlendMode(std::string_view name);
  void OnSetAlpha(float alpha);  // also of the players below

  // Whether the movie keeps touches from what lies under it.
  void SetRayCast(bool blocks);

  // The clips of a movie; none when there is no such movie.
  static std::vector<std::string> GetMovieLinkageNames(const std::string& path);

 protected:
  virtual Movie& Show(const std::string& path) = 0;
};

// In a canvas. It is loaded once: asking for another movie changes nothing.
class UILWFPlayer : public LWFPlayerBase {
 public:
  Ref<ui::MoviePlayer> player = scene.Neighbour();

  using LWFPlayerBase::Load;
  bool Load(const std::string& path, const std::string& linkageName = {}, const OnLoad& onLoad = {}) override;
  // Its own movie, to lie on a button: once it is drawn, it lets touches through and tells of it.
  void LoadOverButton(Callback<void()> onDrawn = {});
  void OnCreated() override;

 protected:
  Movie& Show(const std::string& path) override { return player->Load(path); }
};

// In the world.
class LWFPlayer : public LWFPlayerBase {
 public:
  Ref<platform::MovieRenderer> player = scene.Neighbour();

  void OnStarted() override;

 protected:
  Movie& Show(const std::string& path) override { return player->Load(path); }
};

}  // namespace Korvath
