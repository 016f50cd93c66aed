#pragma once
#include <map>

#include "core/json.h"
#include "platform/objects/timer.h"
#include "platform/objects/tween.h"
#include "platform/ui/canvas.h"
#include "platform/ui/image.h"
#include "widgets/figures/lwf_player.h"
#include "widgets/figures/ui_character.h"

// The stage on which stories are told. Each operation is given what a script's line says, by its place: who
// or what, how, a face or number, where, and the milliseconds that it takes.
namespace Korvath::Talk {

using Arguments = JsonObject;
using Done = Callback<void()>;

// No script holds the reader for longer, or repeats anything more often.
inline float Seconds(const Arguments& arguments) {
  constexpr double kLongest = 30;
  return static_cast<float>(std::clamp(arguments[4].As<double>() * 0.001, 0.0, kLongest));
}
inline int Times(const Arguments& arguments) {
  constexpr int kMost = 20;
  return std::clamp(arguments[2].As<int>(), 0, kMost);
}

// Whatever stands there can be tinted, and shaken about its place.
class StagePiece : public Component {
 public:
  Ref<ui::Image> image = scene.Neighbour();

  void ChangeColor(platform::Color color, float seconds);     // of the scene
  void ChangeSubColor(platform::Color color, float seconds);  // of those who listen
  void Shake(bool horizontally, int times);

  static constexpr float kShakeSeconds = 0.4f;

 private:
  void Tint(float seconds) { platform::tween::Color(*image, mainColor * subColor, seconds); }

  platform::Color mainColor, subColor;
  platform::Tween shaking;
};

using Pieces = std::vector<Ref<StagePiece>>;

class TalkBackground : public Component {
 public:
  Ref<UILWFPlayer> under = scene["under"];
  Ref<StagePiece> image = scene["image"];
  Ref<UILWFPlayer> over = scene["over"];
  Ref<ui::Image> fadeImage = scene["fadeImage"];

  void SetImage(const std::string& id);
};

class BackgroundManager : public Component {
 public:
  void Show(const Arguments& arguments, Done done);
  void Hide(const Arguments& arguments, Done done);
  void Clear();

  bool IsEmpty() const { return shown.empty(); }
  const std::string& ImageId() const { return imageId; }  // the last one
  Pieces All() const;
  Pieces Find(const std::string& id) const;

 private:
  Template<TalkBackground> background = scene["background"];
  std::map<std::string, Ref<TalkBackground>> shown;
  std::string imageId;
};

class ForegroundManager : public Component {
 public:
  void Show(const Arguments& arguments, Done done);
  void Hide(const Arguments& arguments, Done done);
  void Clear();

  Pieces All() const;
  Pieces Find(const std::string& id) const;

 private:
  Template<StagePiece> foreground = scene["foreground"];
  std::map<std::string, Ref<StagePiece>> shown;
};

// Covers the stage with a colour, and catches the reader's taps while it changes.
class Fade : public Component {
 public:
  void FadeIn(const Arguments& arguments, Done done) { Change(arguments, 1, 0, std::move(done)); }
  void FadeOut(const Arguments& arguments, Done done) { Change(arguments, 0, 1, std::move(done)); }

 private:
  void Change(const Arguments& arguments, float from, float to, Done done);

  Ref<ui::Image> fadeImage = scene.Neighbour();
};

}  // namespace Korvath::Talk
