#pragma once
#include <map>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "platform/drawing/movie_file.h"
#include "platform/objects/callback.h"

namespace platform {

struct MovieLook {
  Affine map;  // a movie's y points down
  Color color;
  Blend blend{};
};

// Is shown what a movie consists of at this moment, in drawing order.
class MovieVisitor {
 public:
  virtual ~MovieVisitor() = default;
  // The pivot, in parts of the size from the upper left corner, lies at the origin.
  virtual void DrawPicture(const std::shared_ptr<Picture>& picture, Vec2 pivot, const MovieLook& look) = 0;
  // All triangles meet in the first corner.
  virtual void DrawShape(std::span<const Vec2> corners, std::span<const Color> colors,
                         const MovieLook& look) = 0;
  // Its middle lies at the origin.
  virtual void DrawText(const std::string& text, float size, const MovieLook& look) = 0;
};

// One running clip, with the clips that stand in it.
class Movie : public Living {
 public:
  // The root of a movie, to which its linked clips can be attached. Screens wait for their movies, so a
  // missing file gives a stand-in: it shows nothing, has every clip, label and child that is asked for, and
  // plays so many frames.
  static std::unique_ptr<Movie> Load(const std::string& path, int standInFrames = 30);
  bool IsStandIn() const { return file_->standIn; }

  // --- the tree
  const std::string& Name() const { return name_; }
  Movie& Root() { return parent_ ? parent_->Root() : *this; }
  // A new instance above all that stands there; nothing when the movie has no such clip.
  Ref<Movie> Attach(std::string_view clip) { return Attach(clip, clip); }
  Ref<Movie> Attach(std::string_view clip, std::string_view name);
  // Takes an attached clip away; a root is over with all that stands in it.
  void Detach();
  Ref<Movie> Child(std::string_view name);
  Ref<Movie> Find(std::string_view name);  // at any depth, the nearest first

  // --- frames, counted from 1
  int CurrentFrame() const { return frame_; }
  int TotalFrames() const { return clip_.frames; }
  bool IsPlaying() const { return playing_; }
  void Play() { playing_ = true; }
  void Stop() { playing_ = false; }
  // An unknown label changes nothing.
  void GotoAndPlay(int frame);
  void GotoAndPlay(std::string_view label);
  void GotoAndStop(int frame);
  void GotoAndStop(std::string_view label);

  // --- look, on top of what the timeline around it says
  bool visible = true;
  float alpha = 1;
  Color color;
  Vec2 scale{1, 1};
  Blend blend{};
  Vec2 Position() const;
  void SetPosition(Vec2 position);

  // --- events: "enterFrame" for each frame, none skipped, and "render" for each drawing; both also while
  // the movie is hidden or stopped. Handlers are called with the movie.
  template <class Function>
  Token AddHandler(std::string_view event, const Living* owner, Function function) {
    return EventNamed(event).Add(owner, std::move(function));
  }
  // Hears the next one only.
  template <class Function>
  void Once(std::string_view event, const Living* owner, Function function) {
    EventNamed(event).Once(owner, std::move(function));
  }

  // --- for whoever shows the movie; on its root
  void Advance(double seconds);
  void RaiseRender() { Raise("render"); }
  void Visit(MovieVisitor& visitor, const MovieLook& outer = {}) const;

 private:
  static constexpr std::size_t kAttached = static_cast<std::size_t>(-1);

  Movie(std::shared_ptr<const MovieFile> file, const MovieClip& clip, std::string_view name, Movie* parent,
        std::size_t part);

  Movie* Add(const MovieClip& clip, std::string_view name, std::size_t part);
  void Remove(Movie& child);
  void EndLives();
  void Enter(int frame);
  void Tick();
  std::optional<int> FrameOf(std::string_view label) const;
  MoviePose Pose() const;

  Event<Movie&>& EventNamed(std::string_view event);
  void Raise(std::string_view event);
  void CollectHearers(std::string_view event, std::vector<Ref<Movie>>& hearers);

  const std::shared_ptr<const MovieFile> file_;
  const MovieClip& clip_;
  const std::string name_;
  Movie* const parent_;
  const std::size_t part_;                        // where the parent's timeline has it
  std::vector<std::unique_ptr<Movie>> children_;  // by part, then those attached
  int frame_ = 1;
  bool playing_ = true;
  bool entered_ = false;  // "enterFrame" has been raised for this frame
  Vec2 moved_;
  std::map<std::string, std::shared_ptr<Event<Movie&>>, std::less<>> events_;

  // Of the root alone.
  bool begun_ = false;
  double due_ = 0;                               // frames
  std::vector<std::unique_ptr<Movie>> removed_;  // a handler may still be at work on them
};

}  // namespace platform
