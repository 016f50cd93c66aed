#include "platform/system/audio.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <sndfile.h>

#include <algorithm>
#include <cmath>
#include <cstring>
#include <mutex>

#include "platform/log.h"
#include "platform/objects/frame.h"
#include "platform/system/clock.h"
#include "platform/system/worker.h"

namespace platform::audio {

// A clip's samples as the mixer has them. To copy a whole tune takes longer than a frame may, so it is done
// beside the frames, and the copy is kept for the next time.
class Buffer {
 public:
  explicit Buffer(const Clip& clip) {
    alGenBuffers(1, &id);
    alBufferData(id, AL_FORMAT_STEREO16, clip.Samples().data(),
                 static_cast<ALsizei>(clip.Samples().size() * sizeof(std::int16_t)), clip.Rate());
  }
  ~Buffer() {
    if (IsThere()) alDeleteBuffers(1, &id);
  }
  Buffer(const Buffer&) = delete;

  bool IsThere() const { return output_ == output; }

  static inline int output = 0;  // they go with the device that they are on
  ALuint id = 0;

 private:
  const int output_ = output;
};

// A source's clip on its way to the player, with the settings that the source had when it began.
class Voice {
 public:
  explicit Voice(Source& source);
  ~Voice() {
    alDeleteSources(1, &id);
    clip_->spare = std::move(buffer_);
  }
  Voice(const Voice&) = delete;

  ALuint id = 0;
  Source* source;  // nothing once it has fallen silent
  std::uint64_t silentSince = 0;

 private:
  const std::shared_ptr<Clip> clip_;
  std::shared_ptr<Buffer> buffer_;  // its own, for a loop region belongs to the buffer
};

namespace {

// --- output

// What sounds are played on: a device, or while there is none the same mixer rendering into memory, so that a
// sound lasts exactly as long as it would.
class Output {
 public:
  static Output& Instance() {
    static Output output;
    return output;
  }

  bool Open();
  std::shared_ptr<Voice> Begin(Source& source);
  // What is cut off would click. The mixer fades it out; it goes some frames later.
  void End(Voice& voice);
  // On the worker's thread, once it is open.
  void Copy(Clip& clip) {
    const std::lock_guard lock(changing_);
    if (context_) clip.spare = std::make_shared<Buffer>(clip);
  }
  void Render(float* samples, int count) {
    if (Open() && silence_) render_(silence_, samples, count);
  }

  bool wantsDevice = true;

 private:
  Output() = default;
  ~Output() { Close(); }
  void Use(ALCcontext* device);  // or silence
  void Close();
  ALCcontext* OpenDevice();
  ALCcontext* OpenSilence();
  void PassFrame();
  void PassSilence();
  void LookForDevice();

  std::mutex changing_;
  ALCcontext* context_ = nullptr;
  ALCdevice* silence_ = nullptr;  // the device that renders into memory
  LPALCRENDERSAMPLESSOFT render_ = nullptr;
  double owed_ = 0;                   // samples that the silence has yet to render
  double looked_ = 0;                 // when it last looked for a device
  std::optional<std::string> tried_;  // the devices that there were at the last try
  bool hadDevice_ = false;
  std::vector<std::shared_ptr<Voice>> voices_;
};

std::string Devices() {
  const ALCchar* names = alcGetString(nullptr, ALC_ALL_DEVICES_SPECIFIER);
  const ALCchar* end = names;
  while (end && *end) end += std::strlen(end) + 1;
  return {names, end};
}

ALCcontext* Output::OpenDevice() {
  // The libraries below complain in the terminal each time. So where there has never been a device, only a
  // change among them is worth another try.
  std::string devices = Devices();
  if (devices == tried_ && !hadDevice_) return nullptr;
  ALCdevice* const device = alcOpenDevice(nullptr);
  ALCcontext* const context = device ? alcCreateContext(device, nullptr) : nullptr;
  if (device && !context) alcCloseDevice(device);
  tried_ = std::move(devices);
  hadDevice_ = hadDevice_ || context;
  return context;
}

ALCcontext* Output::OpenSilence() {
  if (!alcIsExtensionPresent(nullptr, "ALC_SOFT_loopback")) return nullptr;
  const auto open =
      reinterpret_cast<LPALCLOOPBACKOPENDEVICESOFT>(alcGetProcAddress(nullptr, "alcLoopbackOpenDeviceSOFT"));
  render_ = reinterpret_cast<LPALCRENDERSAMPLESSOFT>(alcGetProcAddress(nullptr, "alcRenderSamplesSOFT"));
  silence_ = open(nullptr);
  const ALCint attributes[] = {ALC_FORMAT_CHANNELS_SOFT,
                               ALC_STEREO_SOFT,
                               ALC_FORMAT_TYPE_SOFT,
                               ALC_FLOAT_SOFT,
                               ALC_FREQUENCY,
                               kRenderRate,
                               0};
  ALCcontext* const context = silence_ ? alcCreateContext(silence_, attributes) : nullptr;
  if (silence_ && !context) alcCloseDevice(std::exchange(silence_, nullptr));
  return context;
}

bool Output::Open() {
  [[maybe_unused]] static const bool tried = [this] {
    Use(wantsDevice ? OpenDevice() : nullptr);
    if (wantsDevice && silence_) log::Info("no sound device; sounds pass unheard");
    if (!context_) log::Warning("the sound library does not start");
    Frame::Ended().Add(Callback<void()>::Outliving([] { Instance().PassFrame(); }));
    return true;
  }();
  return context_ != nullptr;
}

void Output::Use(ALCcontext* device) {
  const std::lock_guard lock(changing_);
  context_ = device ? device : OpenSilence();
  alcMakeContextCurrent(context_);
}

void Output::Close() {
  if (!context_) return;
  const std::lock_guard lock(changing_);
  voices_.clear();
  ++Buffer::output;
  ALCdevice* const device = alcGetContextsDevice(context_);
  alcMakeContextCurrent(nullptr);
  alcDestroyContext(std::exchange(context_, nullptr));
  alcCloseDevice(device);
  silence_ = nullptr;
}

void Output::PassFrame() {
  constexpr std::uint64_t kFading = 5;  // frames
  std::erase_if(voices_, [](const auto& voice) {
    return !voice->source && Clock::FrameCount() - voice->silentSince > kFading;
  });
  if (silence_) PassSilence();
  if (wantsDevice) LookForDevice();
}

// Sound keeps real time, whatever the time scale.
void Output::PassSilence() {
  constexpr double kLongest = 600;  // seconds; after a night's sleep nothing is still to be heard
  owed_ += std::min(static_cast<double>(Clock::UnscaledFrameTime()), kLongest) * kRenderRate;
  std::array<float, 2 * 4096> unheard;
  while (owed_ >= 1) {
    const int count = static_cast<int>(std::min(owed_, 4096.0));
    render_(silence_, unheard.data(), count);
    owed_ -= count;
  }
}

void Output::LookForDevice() {
  constexpr double kBetweenLooks = 3;  // seconds
  if (Clock::RealTime() - looked_ < kBetweenLooks) return;
  looked_ = Clock::RealTime();
  ALCint isConnected = ALC_FALSE;
  if (context_ && !silence_) alcGetIntegerv(alcGetContextsDevice(context_), ALC_CONNECTED, 1, &isConnected);
  if (isConnected) return;
  ALCcontext* const found = OpenDevice();
  if (!found && silence_) return;
  std::vector<Source*> repeating;
  for (const auto& voice : voices_) {
    if (voice->source && voice->source->IsLooping()) repeating.push_back(voice->source);
  }
  for (Source* source : repeating) source->Pause();
  Close();
  Use(found);
  for (Source* source : repeating) source->Play();
}

std::shared_ptr<Voice> Output::Begin(Source& source) {
  if (!Open()) return nullptr;
  alGetError();
  auto voice = std::make_shared<Voice>(source);
  if (const ALenum error = alGetError(); error != AL_NO_ERROR) {
    log::Warning("sound " + source.GetClip()->name + ": " + alGetString(error));
    return nullptr;
  }
  return voices_.emplace_back(std::move(voice));
}

void Output::End(Voice& voice) {
  voice.source = nullptr;
  voice.silentSince = Clock::FrameCount();
  alSourcef(voice.id, AL_GAIN, 0);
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

  void Copy() const {
    if (!clip_->samples_.empty()) Output::Instance().Copy(*clip_);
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
    Output::Instance().Open();
    static Worker worker;
    const std::future<void> done = worker.Run([file, reader] {
      while (reader->Read()) continue;
      reader->Copy();
    });
    while (!Worker::IsDone(done)) co_await NextFrame();
  }
  while (reader->Read()) co_await NextFrame();
  co_return reader->Result();
}

// --- sources

Voice::Voice(Source& from) : source(&from), clip_(from.clip_), buffer_(std::move(clip_->spare)) {
  if (!buffer_ || !buffer_->IsThere()) buffer_ = std::make_shared<Buffer>(*clip_);
  alGenSources(1, &id);
  const ALint points[] = {from.loopFrom_, from.loopTo_ > 0 ? from.loopTo_ : clip_->SampleCount()};
  alBufferiv(buffer_->id, AL_LOOP_POINTS_SOFT, points);
  alSourcei(id, AL_BUFFER, static_cast<ALint>(buffer_->id));
  alSourcei(id, AL_LOOPING, from.looping_);
  alSourcef(id, AL_GAIN, from.volume_);
  alSourcei(id, AL_DIRECT_CHANNELS_SOFT, AL_TRUE);  // untouched by any virtual room
  alSourcei(id, AL_SAMPLE_OFFSET, from.Looped(from.start_));
  alSourcePlay(id);
}

Source::~Source() {
  Silence();
}

void Source::Silence() {
  if (const auto voice = voice_.lock()) Output::Instance().End(*voice);
  voice_.reset();
}

void Source::SetClip(std::shared_ptr<Clip> clip) {
  if (clip == clip_) return;
  Silence();
  clip_ = std::move(clip);
  start_ = loopFrom_ = loopTo_ = 0;
}

void Source::Play() {
  Silence();
  if (clip_) voice_ = Output::Instance().Begin(*this);
  start_ = 0;
}

void Source::PlayOnce() {
  SetLooping(false);
  Play();
}

void Source::Pause() {
  start_ = Position();
  Silence();
}

void Source::Stop() {
  Silence();
  start_ = 0;
}

bool Source::IsPlaying() const {
  const auto voice = voice_.lock();
  if (!voice) return false;
  ALint state = AL_STOPPED;
  alGetSourcei(voice->id, AL_SOURCE_STATE, &state);
  return state == AL_PLAYING;
}

void Source::SetVolume(float volume) {
  volume_ = volume > 0 ? std::min(volume, 1.0f) : 0;  // not a number is silence
  if (const auto voice = voice_.lock()) alSourcef(voice->id, AL_GAIN, volume_);
}

void Source::SetLooping(bool looping) {
  if (looping == looping_) return;
  looping_ = looping;
  if (const auto voice = voice_.lock()) {
    alSourcei(voice->id, AL_LOOPING, looping);
    if (IsPlaying()) SetPosition(Position());
  }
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
  loopFrom_ = from;
  loopTo_ = to;
  if (playing) Play();
}

// The mixer never comes back from behind the region.
int Source::Looped(int sample) const {
  return looping_ && loopTo_ > 0 && sample >= loopTo_ ? loopFrom_ : sample;
}

int Source::Position() const {
  const auto voice = voice_.lock();
  if (!voice || !IsPlaying()) return start_;
  ALint sample = 0;
  alGetSourcei(voice->id, AL_SAMPLE_OFFSET, &sample);
  return sample;
}

void Source::SetPosition(int sample) {
  if (!clip_) return;
  sample = std::clamp(sample, 0, clip_->SampleCount() - 1);
  if (IsPlaying()) {
    alSourcei(voice_.lock()->id, AL_SAMPLE_OFFSET, Looped(sample));
  } else {
    start_ = sample;
  }
}

void UseNoDevice() {
  Output::Instance().wantsDevice = false;
}

std::vector<float> Render(int count) {
  std::vector<float> samples(static_cast<std::size_t>(std::max(count, 0)) * 2);
  Output::Instance().Render(samples.data(), count);
  return samples;
}

}  // namespace platform::audio
