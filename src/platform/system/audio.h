#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/objects/component.h"

namespace platform::audio {

class Buffer;

// A decoded sound; any number of sources may play it at once. Positions count samples of its own rate, left
// and right together as one.
class Clip {
 public:
  // Reads WAV and OGG. Nothing, with a warning, when the data is no sound.
  static std::shared_ptr<Clip> Decode(std::string name, std::string_view data);
  // The same for music, over some frames, so that the picture does not stand still.
  static StepOf<std::shared_ptr<Clip>> DecodeInParts(std::string name, std::string data);

  std::string name;
  int SampleCount() const { return static_cast<int>(samples_.size() / 2); }
  int Rate() const { return rate_; }
  double Seconds() const { return static_cast<double>(SampleCount()) / rate_; }
  const std::vector<std::int16_t>& Samples() const { return samples_; }
  std::shared_ptr<Buffer> spare;  // for whoever plays it next

 private:
  class Reader;
  Clip() = default;
  std::vector<std::int16_t> samples_;  // left and right side by side, for mono too
  int rate_ = 0;
};

class Voice;

// Plays one clip at a time.
class Source {
 public:
  Source() = default;
  Source(const Source&) = delete;
  Source& operator=(const Source&) = delete;
  ~Source();

  // Another clip ends the one that plays.
  void SetClip(std::shared_ptr<Clip> clip);
  const std::shared_ptr<Clip>& GetClip() const { return clip_; }

  // Goes on after a pause, and otherwise begins at the position that was set, or at the start.
  void Play();
  void PlayOnce();
  void Pause();
  void Stop();
  bool IsPlaying() const;

  float Volume() const { return volume_; }
  void SetVolume(float volume);  // 0 to 1
  bool IsLooping() const { return looping_; }
  void SetLooping(bool looping);
  // While looping, what lies before `from` plays once and the part up to `to` repeats, without a gap.
  // An empty region means the whole clip. Another clip starts without one.
  void SetLoopRegion(int from, int to);

  int Position() const;
  void SetPosition(int sample);

 private:
  friend class Voice;
  int Looped(int sample) const;
  void Silence();

  std::shared_ptr<Clip> clip_;
  float volume_ = 1;
  bool looping_ = false;
  int loopFrom_ = 0, loopTo_ = 0;
  int start_ = 0;               // where the next Play begins
  std::weak_ptr<Voice> voice_;  // since the last Play; gone with its device
};

// The device opens with the first sound, and anew when it was lost; music then begins again. While there is
// none, and after this call, sounds pass unheard with the frames.
void UseNoDevice();
// The next samples as they would be heard, left and right side by side. Only without a device.
std::vector<float> Render(int count);
inline constexpr int kRenderRate = 44100;

}  // namespace platform::audio

namespace platform {

// A sound source on an object, with which it falls silent.
class AudioSource : public Component, public audio::Source {
 public:
  AudioSource() {
    SetVolume(scene("volume", 1.0f));
    SetLooping(scene("loop", false));
  }
  void OnDestroyed() override { Stop(); }
  void OnCopied(const Component& from) override {
    const auto& original = static_cast<const AudioSource&>(from);
    SetClip(original.GetClip());
    SetVolume(original.Volume());
    SetLooping(original.IsLooping());
  }
};

}  // namespace platform
