/*
 * Reads movie files from JSON into clips, parts and key poses, and shares each loaded file among
 * all who ask for its path. MovieFile::Load fetches the text, has ReadFile build and check the
 * clips, and then fills in the textures. Any fault found on the way is thrown by Refuse and caught
 * in Load, which logs it and returns nothing, so no half-read file is handed out. Loaders and
 * loaded files live in one store; SetLoaders has to come before the first Load that is to succeed.
 */
#include "platform/drawing/movie_file.h"

#include "platform/log.h"
#include "platform/objects/scene_fields.h"

// A movie file is the root clip, with the clips that can be linked to it:
//
//   {
//     "frameRate": 30,
//     "clips": {
//       "badge": {
//         "frames": 40,
//         "labels": {"on": 1, "off": 21},
//         "actions": {"20": "go to on", "40": "stop"},
//         "parts": [
//           {"picture": "glow.png", "blend": "add", "rotation": 10},
//           {"rect": [-30, -12, 60, 24], "colors": ["#ffffff", "#ffffff", "#d04040", "#d04040"]},
//           {"polygon": [[0, -9], [9, 9], [-9, 9]], "from": 5, "to": 12},
//           {"text": "新", "size": 18, "keys": {"1": {"scale": 0}, "10": {"scale": 1}, "40": {"alpha": 0}}},
//           {"clip": "spark", "name": "leftSpark", "at": [-30, 0]}
//         ]
//       },
//       "spark": {…}
//     }
//   }
//
// y points down, angles turn clockwise. Later parts lie above earlier ones. "at", "scale", "rotation",
// "alpha", "color" (multiplies) and "blend" say how a part looks; keys change that from frame to frame and
// keep what they do not name. An action is "stop", "play", or "go to" the label or frame that is to follow.
// After its last frame a clip begins again.

namespace platform {

namespace {

using detail::Take;

struct Store {
  MovieFile::Loaders loaders;
  std::map<std::string, std::shared_ptr<MovieFile>> files;
};

Store& TheStore() {
  static Store& store = *new Store;  // a movie may outlast every other static object
  return store;
}

[[noreturn]] void Refuse(const std::string& why) {
  throw std::runtime_error(why);
}

// The whole text must be a number from 1 up. "12a" fails because reading stops before the end; an
// empty or too large number leaves frame at 0 and fails the second test.
int FrameNumber(std::string_view text) {
  int frame = 0;
  const char* const end = text.data() + text.size();
  if (std::from_chars(text.data(), end, frame).ptr != end || frame < 1) {
    Refuse("\"" + std::string(text) + "\" is no frame");
  }
  return frame;
}

// Overwrites only what the node names, which lets a key build on the pose before it. A single
// number as scale counts for both axes.
void ReadPose(const LayoutNode& node, MoviePose& pose) {
  Take(node, "at", pose.at);
  if (const LayoutNode& scale = node["scale"]; scale.kind == LayoutNode::Kind::Number) {
    pose.scale.x = pose.scale.y = static_cast<float>(scale.number);
  } else {
    Take(node, "scale", pose.scale);
  }
  Take(node, "rotation", pose.rotation);
  Take(node, "alpha", pose.alpha);
  Take(node, "color", pose.color);
  std::string blend;
  if (Take(node, "blend", blend)) pose.blend = MovieBlend(blend);
}

void ReadShape(const LayoutNode& node, MoviePart& part) {
  Rect box;
  if (Take(node, "rect", box)) {
    // The corners go round the outline, as shapes are drawn as triangles that all meet in the
    // first one.
    part.corners = {{box.x, box.y}, {box.Right(), box.y}, {box.Right(), box.Top()}, {box.x, box.Top()}};
  }
  for (const LayoutNode& corner : node["polygon"].items) {
    detail::Read(corner, part.corners.emplace_back());
  }
  for (const LayoutNode& color : node["colors"].items) {
    detail::Read(color, part.colors.emplace_back());
  }
  if (part.corners.size() < 3) Refuse("a part is neither picture, text, clip, rect nor polygon");
  // Without colours each corner gets the default one; otherwise the counts must match, since
  // colours belong to corners by position.
  if (part.colors.empty()) part.colors.resize(part.corners.size());
  if (part.colors.size() != part.corners.size()) Refuse("a shape needs a color for each corner");
}

MoviePart ReadPart(const LayoutNode& node, int frames) {
  MoviePart part;
  if (Take(node, "picture", part.what)) {
    part.kind = MoviePart::Kind::Picture;
    Take(node, "pivot", part.pivot);
  } else if (Take(node, "text", part.what)) {
    part.kind = MoviePart::Kind::Text;
    Take(node, "size", part.size);
  } else if (Take(node, "clip", part.what)) {
    part.kind = MoviePart::Kind::Clip;
    part.name = part.what;
    Take(node, "name", part.name);
  } else {
    ReadShape(node, part);
  }
  // The default has to be there before "to" is read: a part without it stands until the clip's
  // last frame.
  part.to = frames;
  Take(node, "from", part.from);
  Take(node, "to", part.to);

  MoviePose pose;
  ReadPose(node, pose);
  // Sorted by number, since as text "10" would come before "5". PoseAt needs ascending frames
  // without duplicates.
  std::map<int, const LayoutNode*> keys;
  for (const auto& [frame, key] : node["keys"].All()) keys[FrameNumber(frame)] = &key;
  if (keys.empty()) part.keys.push_back(pose);
  for (const auto& [frame, key] : keys) {
    pose.frame = frame;
    // The pose is carried from key to key. With scale 0 at 1, scale 1 at 10 and alpha 0 at 40, the
    // last key still has scale 1, and alpha fades from frame 10 to 40.
    ReadPose(*key, pose);
    part.keys.push_back(pose);
  }
  return part;
}

void ReadAction(MovieClip& clip, int frame, std::string_view action) {
  constexpr std::string_view goTo = "go to ";
  if (action == "stop" || action == "play") {
    clip.plays[frame] = action == "play";
  } else if (action.starts_with(goTo)) {
    action.remove_prefix(goTo.size());
    // A label is tried before a number. A target past the end becomes the last frame: "go to 50"
    // in a clip of 40 frames leads to 40.
    const auto label = clip.labels.find(action);
    clip.jumps[frame] =
        std::min(label == clip.labels.end() ? FrameNumber(action) : label->second, clip.frames);
  } else {
    Refuse("\"" + std::string(action) + "\" is no action");
  }
}

// The order matters: actions and parts need the frame count, and actions also look up labels.
void ReadClip(const LayoutNode& node, MovieClip& clip) {
  Take(node, "frames", clip.frames);
  if (clip.frames < 1) Refuse("a clip has no frames");
  const LayoutNode& labels = node["labels"];
  for (const auto& [label, frame] : labels.members) Take(labels, label, clip.labels[label]);
  for (const auto& [frame, action] : node["actions"].All()) ReadAction(clip, FrameNumber(frame), action.text);
  for (const LayoutNode& part : node["parts"].items) clip.parts.push_back(ReadPart(part, clip.frames));
}

// Follows the clips inside clips, because a Movie builds its children at once and would never
// finish with a clip that contains itself. More than 20 levels of nesting are refused for the same
// reason.
void CheckParts(MovieFile& file, const MovieClip& clip, int depth = 0) {
  if (depth > 20) Refuse("clip \"" + clip.name + "\" contains itself");
  for (const MoviePart& part : clip.parts) {
    // Makes an empty entry, which Load fills and Movie::Visit expects to find for every picture.
    if (part.kind == MoviePart::Kind::Picture) file.textures[part.what];
    if (part.kind != MoviePart::Kind::Clip) continue;
    const MovieClip* const inner = file.Find(part.what);
    if (!inner) Refuse("there is no clip \"" + part.what + "\"");
    CheckParts(file, *inner, depth + 1);
  }
}

std::shared_ptr<MovieFile> ReadFile(const std::string& path, std::string_view text) {
  auto file = std::make_shared<MovieFile>();
  LayoutNode root;
  if (!ParseLayout(text, root) || root.kind != LayoutNode::Kind::Object) Refuse("not a JSON object");
  const LayoutReads reads;
  Take(root, "frameRate", file->frameRate);
  // Written as a negation so that a value that is not a number is refused too.
  if (!(file->frameRate > 0)) Refuse("without a frame rate it would never end");
  ReadClip(root, file->root);
  for (const auto& [name, clip] : root["clips"].All()) {
    file->clips.emplace_back().name = name;
    ReadClip(clip, file->clips.back());
  }
  CheckParts(*file, file->root);
  // Clips that are only ever attached cannot be reached from the root, so each is checked on its
  // own.
  for (const MovieClip& clip : file->clips) CheckParts(*file, clip);
  for (const std::string& name : reads.Unread(root)) {
    log::Warning("movie " + path + ": \"" + name + "\" means nothing");
  }
  return file;
}

}  // namespace

Blend MovieBlend(std::string_view name) {
  // The position in this list is the value of the Blend, so both must keep the same order. An
  // unknown name becomes "normal".
  constexpr std::string_view names[] = {"normal", "add",      "layer",  "erase",
                                        "alpha",  "multiply", "screen", "subtract"};
  const auto found = std::find(std::begin(names), std::end(names), name);
  return static_cast<Blend>(found == std::end(names) ? 0 : found - names);
}

// Before the first key its pose holds, after the last key that one's. Between keys at 1 and 10,
// frame 4 gives t = 3 / 9, a third of the way. Blend does not mix and stays that of the earlier
// key. Rotation runs straight through the numbers: from 350 to 10 it turns back by 340 degrees.
MoviePose MoviePart::PoseAt(int frame) const {
  const auto next =
      std::find_if(keys.begin(), keys.end(), [&](const MoviePose& key) { return key.frame > frame; });
  if (next == keys.begin()) return keys.front();
  const MoviePose& a = next[-1];
  if (next == keys.end()) return a;
  const MoviePose& b = *next;
  const float t = static_cast<float>(frame - a.frame) / (b.frame - a.frame);
  const auto between = [&](float from, float to) { return from + (to - from) * t; };
  MoviePose pose = a;
  pose.at = a.at + (b.at - a.at) * t;
  pose.scale = a.scale + (b.scale - a.scale) * t;
  pose.rotation = between(a.rotation, b.rotation);
  pose.alpha = between(a.alpha, b.alpha);
  pose.color = {between(a.color.r, b.color.r), between(a.color.g, b.color.g), between(a.color.b, b.color.b),
                between(a.color.a, b.color.a)};
  return pose;
}

MovieFile::~MovieFile() {
  const auto& release = TheStore().loaders.releaseTexture;
  for (const auto& [name, texture] : textures) {
    if (texture && release) release(texture);
  }
}

const MovieClip* MovieFile::Find(std::string_view clip) const {
  if (standIn) return &root;
  const auto found =
      std::find_if(clips.begin(), clips.end(), [&](const MovieClip& c) { return c.name == clip; });
  return found == clips.end() ? nullptr : &*found;
}

void MovieFile::SetLoaders(Loaders loaders) {
  // Comes first, so that files held by the store alone release their textures through the old
  // loaders.
  ForgetAll();
  TheStore().loaders = std::move(loaders);
}

std::shared_ptr<const MovieFile> MovieFile::Load(const std::string& path) {
  const Loaders& loaders = TheStore().loaders;
  // After a failure the entry stays null, and the next call tries to read the file again.
  std::shared_ptr<MovieFile>& file = TheStore().files[path];
  if (!file) {
    const std::optional<std::string> text = loaders.data ? loaders.data(path) : std::nullopt;
    if (!text) return nullptr;
    try {
      file = ReadFile(path, *text);
    } catch (const std::exception& fault) {
      log::Warning("movie " + path + ": " + fault.what());
      return nullptr;
    }
  }
  // A texture that was missing may have arrived since.
  const std::string folder = path.substr(0, path.rfind('/') + 1);
  for (auto& [name, texture] : file->textures) {
    if (!texture && loaders.texture) texture = loaders.texture(folder + name);
  }
  return file;
}

// Not kept in the store, so a later Load of the same path looks for the real file again.
std::shared_ptr<const MovieFile> MovieFile::StandIn(int frames) {
  const auto file = std::make_shared<MovieFile>();
  file->standIn = true;
  file->root.frames = std::max(frames, 1);
  return file;
}

// Running movies hold their file themselves and go on with it; the next Load reads it anew.
void MovieFile::ForgetAll() {
  TheStore().files.clear();
}

}  // namespace platform
