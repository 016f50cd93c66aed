#include "platform/system/audio.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <sndfile.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <cstring>

#include "platform/log.h"
#include "platform/objects/frame.h"
#include "platform/system/clock.h"
#include "platform/system/worker.h"

namespace platform::audio {

namespace {

// --- output

bool wantsDevice = true, tried = false;
ALCcontext* context = nullptr;
ALCdevice* silence = nullptr;  // the device that renders into memory, while there is no other
LPALCRENDERSAMPLESSOFT renderSamples = nullptr;
double owed = 0;  // samples that PassFrame has yet to render

void Close() {
  ALCdevice* const device = alcGetContextsDevice(context);
  alcMakeContextCurrent(nullptr);
  alcDestroyContext(context);
  alcCloseDevice(device);
  context = nullptr;
  silence = nullptr;
}

// Without a device the same mixer runs, so that a sound lasts exactly as long as it would.
ALCdevice* OpenSilence() {
  if (!alcIsExtensionPresent(nullptr, "ALC_SOFT_loopback")) return nullptr;
  const auto open =
      reinterpret_cast<LPALCLOOPBACKOPENDEVICESOFT>(alcGetProcAddress(nullptr, "alcLoopbackOpenDeviceSOFT"));
  renderSamples =
      reinterpret_cast<LPALCRENDERSAMPLESSOFT>(alcGetProcAddress(nullptr, "alcRenderSamplesSOFT"));
  return open(nullptr);
}

// Sound keeps real time, whatever the time scale.
void PassFrame() {
  constexpr double kLongest = 600;  // seconds; after a night's sleep nothing is still to be heard
  owed += std::min(static_cast<double>(Clock::UnscaledFrameTime()), kLongest) * kRenderRate;
  std::array<float, 2 * 4096> unheard;
  while (owed >= 1) {
    const int count = static_cast<int>(std::min(owed, 4096.0));
    renderSamples(silence, unheard.data(), count);
    owed -= count;
  }
}

bool Open() {
  if (tried) return context != nullptr;
  tried = true;
  if (wantsDevice) {
    if (ALCdevice* device = alcOpenDevice(nullptr)) {
      context = alcCreateContext(device, nullptr);
      if (!context) alcCloseDevice(device);
    }
    if (!context) log::Info("no sound device; sounds pass unheard");
  }
  if (!context && (silence = OpenSilence())) {
    const ALCint attributes[] = {ALC_FORMAT_CHANNELS_SOFT,
                                 ALC_STEREO_SOFT,
                                 ALC_FORMAT_TYPE_SOFT,
                                 ALC_FLOAT_SOFT,
                                 ALC_FREQUENCY,
                                 kRenderRate,
                                 0};
    context = alcCreateContext(silence, attributes);
    if (!context) alcCloseDevice(std::exchange(silence, nullptr));
  }
  if (!context) {
    log::Warning("the sound library does not start");
    return false;
  }
  alcMakeContextCurrent(context);
  if (silence) Frame::Ended().Add(Callback<void()>::Outliving(PassFrame));
  std::atexit(Close);
  return true;
}

// --- decoding

struct Bytes {
  std::string_view data;
  sf_count_t at = 0;
};

SF_VIRTUAL_IO Reading() {
  SF_VIRTUAL_IO io{};
  io.get_filelen = [](void* user) { return static_cast<sf_count_t>(static_cast<Bytes*>(user)->data.size()); };
  io.seek = [](sf_count_t offset, int whence, void* user) {
    Bytes& bytes = *static_cast<Bytes*>(user);
    const sf_count_t size = bytes.data.size();
    const sf_count_t base = whence == SEEK_SET ? 0 : whence == SEEK_CUR ? bytes.at : size;
    return bytes.at = std::clamp<sf_count_t>(base + offset, 0, size);
  };
  io.read = [](void* to, sf_count_t count, void* user) {
    Bytes& bytes = *static_cast<Bytes*>(user);
    count = std::clamp<sf_count_t>(count, 0, bytes.data.size() - bytes.at);
    std::memcpy(to, bytes.data.data() + bytes.at, count);
    bytes.at += count;
    return count;
  };
  io.write = [](const void*, sf_count_t, void*) -> sf_count_t { return 0; };
  io.tell = [](void* user) { return static_cast<Bytes*>(user)->at; };
  return io;
}

}  // namespace

class Clip::Reader {
 public:
  Reader(std::string name, std::string_view data) : bytes_{data} {
    clip_->name = std::move(name);
    if (file_ && info_.channels >= 1 && info_.channels <= 2 && info_.samplerate >= 1) {
      clip_->rate_ = info_.samplerate;
      // The header may promise any length.
      constexpr std::int64_t kLongest = 600;
      clip_->samples_.reserve(2 * std::clamp<std::int64_t>(info_.frames, 0, kLongest * info_.samplerate));
    } else {
      Warn(file_ ? "neither mono nor stereo" : sf_strerror(nullptr));
    }
  }

  // The next part of it; false at the end. The header may promise any length, so only what arrives counts.
  bool Read() {
    if (clip_->rate_ == 0) return false;
    std::array<float, 8192> block;
    for (std::int64_t left = kSecondsAtOnce * clip_->rate_; left > 0;) {
      const auto count =
          static_cast<int>(sf_readf_float(file_.get(), block.data(), block.size() / info_.channels));
      if (count <= 0) return false;
      left -= count;
      const std::size_t start = clip_->samples_.size();
      clip_->samples_.resize(start + 2 * static_cast<std::size_t>(count));
      std::int16_t* to = clip_->samples_.data() + start;
      for (int i = 0; i < count; ++i) {
        *to++ = ToSample(block[i * info_.channels]);
        *to++ = ToSample(block[(i + 1) * info_.channels - 1]);
      }
    }
    return true;
  }

  std::shared_ptr<Clip> Result() const {
    if (clip_->rate_ == 0) return nullptr;
    if (clip_->samples_.empty()) Warn("empty or damaged");
    return clip_->samples_.empty() ? nullptr : clip_;
  }

 private:
  static constexpr std::int64_t kSecondsAtOnce = 4;  // half the time of a frame, for OGG

  static std::int16_t ToSample(float value) {
    return static_cast<std::int16_t>(std::clamp(std::lrint(value * 32768), -32768L, 32767L));
  }
  void Warn(const std::string& what) const { log::Warning("sound " + clip_->name + ": " + what); }

  std::shared_ptr<Clip> clip_{new Clip};
  SF_VIRTUAL_IO io_ = Reading();
  Bytes bytes_;
  SF_INFO info_{};
  std::unique_ptr<SNDFILE, int (*)(SNDFILE*)> file_{sf_open_virtual(&io_, SFM_READ, &info_, &bytes_),
                                                    sf_close};
};

std::shared_ptr<Clip> Clip::Decode(std::string name, std::string_view data) {
  Reader reader(std::move(name), data);
  while (reader.Read()) continue;
  return reader.Result();
}

StepOf<std::shared_ptr<Clip>> Clip::DecodeInParts(std::string name, std::string data) {
  const auto file = std::make_shared<std::string>(std::move(data));
  const auto reader = std::make_shared<Reader>(std::move(name), *file);
  if (Worker::isWanted) {
    static Worker worker;
    const std::future<void> done = worker.Run([file, reader] {
      while (reader->Read()) continue;
    });
    while (!Worker::IsDone(done)) co_await NextFrame();
  }
  while (reader->Read()) co_await NextFrame();
  co_return reader->Result();
}

Source::~Source() {
  Unload();
}

// Each source has a buffer of its own, since a loop region belongs to the buffer.
bool Source::Load() {
  if (source_) return true;
  if (!clip_ || !Open()) return false;
  alGetError();
  alGenSources(1, &source_);
  alGenBuffers(1, &buffer_);
  alBufferData(buffer_, AL_FORMAT_STEREO16, clip_->Samples().data(),
               static_cast<ALsizei>(clip_->Samples().size() * sizeof(std::int16_t)), clip_->Rate());
  if (loopTo_ > 0) {
    const ALint points[] = {loopFrom_, loopTo_};
    alBufferiv(buffer_, AL_LOOP_POINTS_SOFT, points);
  }
  alSourcei(source_, AL_BUFFER, static_cast<ALint>(buffer_));
  alSourcei(source_, AL_LOOPING, looping_);
  alSourcef(source_, AL_GAIN, volume_);
  alSourcei(source_, AL_DIRECT_CHANNELS_SOFT, AL_TRUE);  // untouched by any virtual room
  if (const ALenum error = alGetError(); error != AL_NO_ERROR) {
    log::Warning("sound " + clip_->name + ": " + alGetString(error));
    Unload();
    return false;
  }
  return true;
}

void Source::Unload() {
  if (context) {
    if (source_) alDeleteSources(1, &source_);
    if (buffer_) alDeleteBuffers(1, &buffer_);
  }
  source_ = buffer_ = 0;
}

void Source::SetClip(std::shared_ptr<Clip> clip) {
  if (clip == clip_) return;
  Unload();
  clip_ = std::move(clip);
  start_ = loopFrom_ = loopTo_ = 0;
}

void Source::Play() {
  if (!Load()) return;
  alSourceRewind(source_);
  alSourcei(source_, AL_SAMPLE_OFFSET, Looped(std::exchange(start_, 0)));
  alSourcePlay(source_);
}

void Source::PlayOnce() {
  SetLooping(false);
  Play();
}

void Source::Pause() {
  if (!IsPlaying()) return;
  start_ = Position();
  alSourceRewind(source_);
}

void Source::Stop() {
  if (IsPlaying()) alSourceRewind(source_);
  start_ = 0;
}

bool Source::IsPlaying() const {
  if (!source_ || !context) return false;
  ALint state = AL_STOPPED;
  alGetSourcei(source_, AL_SOURCE_STATE, &state);
  return state == AL_PLAYING;
}

void Source::SetVolume(float volume) {
  volume_ = volume > 0 ? std::min(volume, 1.0f) : 0;  // not a number is silence
  if (source_ && context) alSourcef(source_, AL_GAIN, volume_);
}

void Source::SetLooping(bool looping) {
  if (looping == looping_) return;
  looping_ = looping;
  if (!source_ || !context) return;
  alSourcei(source_, AL_LOOPING, looping);
  if (IsPlaying()) SetPosition(Position());
}

void Source::SetLoopRegion(int from, int to) {
  if (!clip_) return;
  to = std::clamp(to, 0, clip_->SampleCount());
  from = std::max(from, 0);
  if (from >= to) from = to = 0;
  if (from == loopFrom_ && to == loopTo_) return;
  // A buffer in use does not take new points.
  const bool playing = IsPlaying();
  start_ = Position();
  Unload();
  loopFrom_ = from;
  loopTo_ = to;
  if (playing) Play();
}

// The mixer never comes back from behind the region.
int Source::Looped(int sample) const {
  return looping_ && loopTo_ > 0 && sample >= loopTo_ ? loopFrom_ : sample;
}

int Source::Position() const {
  if (!IsPlaying()) return start_;
  ALint sample = 0;
  alGetSourcei(source_, AL_SAMPLE_OFFSET, &sample);
  return sample;
}

void Source::SetPosition(int sample) {
  if (!clip_) return;
  sample = std::clamp(sample, 0, clip_->SampleCount() - 1);
  if (IsPlaying()) {
    alSourcei(source_, AL_SAMPLE_OFFSET, Looped(sample));
  } else {
    start_ = sample;
  }
}

void UseNoDevice() {
  wantsDevice = false;
}

std::vector<float> Render(int count) {
  std::vector<float> samples(static_cast<std::size_t>(std::max(count, 0)) * 2);
  if (Open() && silence) renderSamples(silence, samples.data(), count);
  return samples;
}

}  // namespace platform::audio
