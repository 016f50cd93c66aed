/*
 * Runs a movie as a tree of clips, each with its own current frame, and shows it to a
 * MovieVisitor. Advance on the root turns elapsed time into whole frames; for each of them Tick
 * moves the clips on, then Raise calls the "enterFrame" handlers. Enter keeps the children in step
 * with the parts of the current frame, and Visit relies on their order. Handlers may remove clips
 * while they run, so removed clips wait in the root until its next Advance.
 */
#include "platform/drawing/movie.h"

#include <deque>
#include <numbers>

#include "platform/log.h"

namespace platform {

// The clip is a reference into the file, which file_ keeps alive. Entering frame 1 builds the
// children, and they build theirs in the same way.
Movie::Movie(std::shared_ptr<const MovieFile> file, const MovieClip& clip, std::string_view name,
             Movie* parent, std::size_t part)
    : file_(std::move(file)), clip_(clip), name_(name), parent_(parent), part_(part) {
  Enter(1);
}

std::unique_ptr<Movie> Movie::Load(const std::string& path, int standInFrames) {
  std::shared_ptr<const MovieFile> file = MovieFile::Load(path);
  if (!file) file = MovieFile::StandIn(standInFrames);
  // Still valid after the pointer is moved, as it refers into the file itself.
  const MovieClip& root = file->root;
  return std::unique_ptr<Movie>(new Movie(std::move(file), root, "", nullptr, kAttached));
}

// --- the tree

Movie* Movie::Add(const MovieClip& clip, std::string_view name, std::size_t part) {
  std::unique_ptr<Movie> child(new Movie(file_, clip, name, this, part));
  // Attached clips have the greatest possible part number, so they end up behind those of the
  // timeline, in the order of attaching.
  const auto above = std::find_if(children_.begin(), children_.end(),
                                  [&](const auto& other) { return other->part_ > part; });
  return children_.insert(above, std::move(child))->get();
}

void Movie::Remove(Movie& child) {
  const auto found = std::find_if(children_.begin(), children_.end(),
                                  [&](const auto& other) { return other.get() == &child; });
  child.EndLives();
  Root().removed_.push_back(std::move(*found));
  children_.erase(found);
}

void Movie::EndLives() {
  EndLife();
  for (const auto& child : children_) child->EndLives();
}

Ref<Movie> Movie::Attach(std::string_view clip, std::string_view name) {
  const MovieClip* found = file_->Find(clip);
  return found ? Add(*found, name, kAttached) : nullptr;
}

void Movie::Detach() {
  // A root also has kAttached as its part but no parent. Ending its life first keeps it out of the
  // next branch.
  if (!parent_) EndLives();
  if (IsAlive() && part_ == kAttached) parent_->Remove(*this);
}

Ref<Movie> Movie::Child(std::string_view name) {
  for (const auto& child : children_) {
    if (child->name_ == name) return child.get();
  }
  return IsStandIn() ? Attach(name) : nullptr;
}

Ref<Movie> Movie::Find(std::string_view name) {
  std::deque<Movie*> left{this};
  for (; !left.empty(); left.pop_front()) {
    for (const auto& child : left.front()->children_) {
      if (child->name_ == name) return child.get();
      left.push_back(child.get());
    }
  }
  return IsStandIn() ? Attach(name) : nullptr;
}

// --- frames

void Movie::Enter(int frame) {
  frame_ = std::clamp(frame, 1, clip_.frames);
  // Makes the next Tick stay on this frame, so that its "enterFrame" is raised before the clip
  // moves on.
  entered_ = false;
  if (const auto action = clip_.plays.find(frame_); action != clip_.plays.end()) playing_ = action->second;
  for (std::size_t i = 0; i < clip_.parts.size(); ++i) {
    const MoviePart& part = clip_.parts[i];
    if (part.kind != MoviePart::Kind::Clip) continue;
    const auto there = std::find_if(children_.begin(), children_.end(),
                                    [&](const auto& child) { return child->part_ == i; });
    // A child that stands in both the old and the new frame is kept and runs on. One that left and
    // comes back is a new instance, starting at its frame 1.
    if (part.StandsAt(frame_) == (there != children_.end())) continue;
    if (there != children_.end()) {
      Remove(**there);
    } else {
      Add(*file_->Find(part.what), part.name, i);
    }
  }
}

void Movie::GotoAndPlay(int frame) {
  // Set before Enter, so that a "stop" on the frame itself still wins.
  playing_ = true;
  Enter(frame);
}

void Movie::GotoAndStop(int frame) {
  Enter(frame);
  // Set after Enter, so that a "play" on the frame cannot start the clip again.
  playing_ = false;
}

std::optional<int> Movie::FrameOf(std::string_view label) const {
  if (IsStandIn()) return 1;
  const auto found = clip_.labels.find(label);
  if (found != clip_.labels.end()) return found->second;
  log::Warning("movie clip " + clip_.name + " has no label \"" + std::string(label) + "\"");
  return std::nullopt;
}

void Movie::GotoAndPlay(std::string_view label) {
  if (const auto frame = FrameOf(label)) GotoAndPlay(*frame);
}

void Movie::GotoAndStop(std::string_view label) {
  if (const auto frame = FrameOf(label)) GotoAndStop(*frame);
}

void Movie::Tick() {
  if (entered_ && playing_) {
    const auto jump = clip_.jumps.find(frame_);
    // A jump takes effect when the clip leaves its frame, so that frame is still shown. Without a
    // jump the last frame leads back to 1.
    Enter(jump != clip_.jumps.end() ? jump->second : frame_ == clip_.frames ? 1 : frame_ + 1);
  }
  entered_ = true;
  for (const auto& child : children_) child->Tick();
}

void Movie::Advance(double seconds) {
  removed_.clear();
  // The first call always yields one frame, however little time has passed. Later the remainder is
  // carried over: 0.05 s at 30 frames a second is 1.5 frames, one now and half for the next call.
  due_ += begun_ ? seconds * file_->frameRate : 1;
  begun_ = true;
  const LifeTag life = Life();
  // A thirtieth of a second is a little less than one frame when it comes as a float.
  while (life.IsAlive() && due_ > 0.999) {
    due_ -= 1;
    Tick();
    Raise("enterFrame");
  }
}

// --- look

MoviePose Movie::Pose() const {
  MoviePose pose;
  if (part_ != kAttached) pose = parent_->clip_.parts[part_].PoseAt(parent_->frame_);
  pose.at = pose.at + moved_;
  pose.scale = pose.scale * scale;
  pose.alpha *= alpha;
  pose.color = pose.color * color;
  if (blend != Blend{}) pose.blend = blend;
  return pose;
}

Vec2 Movie::Position() const {
  return Pose().at;
}

void Movie::SetPosition(Vec2 position) {
  // Stores an offset, not a place. If the timeline says x = 10 and 50 is asked for, 40 is added
  // from then on, and the clip still follows the timeline's motion.
  moved_ = moved_ + position - Position();
}

namespace {

// Scales first, then turns, then moves. Alpha goes into the colour's own alpha. A part with the
// default blend takes that of the clip around it, so "normal" does not undo an outer "add".
MovieLook Within(const MovieLook& outer, const MoviePose& pose) {
  const float angle = pose.rotation * std::numbers::pi_v<float> / 180;
  const float c = std::cos(angle), s = std::sin(angle);
  const Affine map{c * pose.scale.x, s * pose.scale.x, -s * pose.scale.y,
                   c * pose.scale.y, pose.at.x,        pose.at.y};
  const Color color = pose.color.WithAlpha(pose.color.a * pose.alpha);
  return {outer.map * map, outer.color * color, pose.blend != Blend{} ? pose.blend : outer.blend};
}

}  // namespace

void Movie::Visit(MovieVisitor& visitor, const MovieLook& outer) const {
  if (!visible) return;
  const MovieLook here = Within(outer, Pose());
  // Walks along with the parts: Enter left exactly one child for each clip part that stands at
  // this frame, sorted by part. What remains after the loop was attached.
  auto child = children_.begin();
  for (const MoviePart& part : clip_.parts) {
    if (!part.StandsAt(frame_)) continue;
    if (part.kind == MoviePart::Kind::Clip) {
      (*child++)->Visit(visitor, here);
      continue;
    }
    const MovieLook look = Within(here, part.PoseAt(frame_));
    if (part.kind == MoviePart::Kind::Shape) {
      visitor.DrawShape(part.corners, part.colors, look);
    } else if (part.kind == MoviePart::Kind::Text) {
      visitor.DrawText(part.what, part.size, look);
    } else if (const auto& texture = file_->textures.find(part.what)->second) {
      visitor.DrawPicture(texture, part.pivot, look);
    }
  }
  for (; child != children_.end(); ++child) (*child)->Visit(visitor, here);
}

// --- events

Event<Movie&>& Movie::EventNamed(std::string_view event) {
  std::shared_ptr<Event<Movie&>>& found = events_[std::string(event)];
  if (!found) found = std::make_shared<Event<Movie&>>();
  return *found;
}

void Movie::CollectHearers(std::string_view event, std::vector<Ref<Movie>>& hearers) {
  if (events_.find(event) != events_.end()) hearers.push_back(this);
  for (const auto& child : children_) child->CollectHearers(event, hearers);
}

void Movie::Raise(std::string_view event) {
  // The hearers are gathered before the first call because handlers may change the tree. Clips
  // removed meanwhile are skipped, and clips added meanwhile do not hear this event.
  std::vector<Ref<Movie>> hearers;
  CollectHearers(event, hearers);
  for (const Ref<Movie>& movie : hearers) {
    if (!movie) continue;
    const auto found = movie->events_.find(event);
    if (found == movie->events_.end()) continue;
    // The copy keeps the event alive until the call returns, even if a handler destroys its movie.
    const std::shared_ptr<Event<Movie&>> now = found->second;
    (*now)(*movie);
  }
}

}  // namespace platform
