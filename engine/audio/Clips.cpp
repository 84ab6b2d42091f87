#include "engine/audio/Clips.hpp"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <map>
#include <span>
#include <utility>

#include "engine/audio/Audio.hpp"
#include "engine/audio/AudioDevice.hpp"
#include "engine/audio/StreamedSound.hpp"
#include "engine/base/Clock.hpp"
#include "engine/base/Log.hpp"
#include "engine/base/Random.hpp"
#include "engine/storage/Files.hpp"

namespace engine {
namespace {

constexpr int kRate = 44100, kSides = 2, kBytes = 2;  // stereo, 16 bits
constexpr int kChannels = 64;

std::array<int, kChannels> playings;   // id of the playing that has each channel
std::array<bool, kChannels> isPaused;  // by `SetPaused`; `isAudioPaused` pauses all channels as well
int lastPlaying = 0;
bool isAudioPaused = false, isLost = false;
double pausedTime = 0;  // seconds of past pauses, less `Real` at the start of a present one
int openings = 0;       // how often a lost audio device was found again

/// Soft clipping: doubles the volume, since channels play at half of it so that many have room. Peaks that
/// are still too high are bent instead of cut off, which would crackle.
void BendPeaks(void*, Uint8* stream, int bytes) {
  constexpr float kRoom = 0.7f, kTop = 1 - kRoom, kMost = 32'767;
  auto* const samples = reinterpret_cast<std::int16_t*>(stream);
  for (std::int16_t& sample : std::span(samples, static_cast<size_t>(bytes / kBytes))) {
    const float size = 2 * std::abs(sample / kMost);
    const float bent = size <= kRoom ? size : kRoom + kTop * std::tanh((size - kRoom) / kTop);
    sample = static_cast<std::int16_t>(std::copysign(kMost * bent, sample));
  }
}

bool OpenAudioDevice() {
  if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return false;
  if (Mix_OpenAudioDevice(kRate, AUDIO_S16SYS, kSides, 1024, nullptr, 0) == 0) {
    Mix_AllocateChannels(kChannels);
    Mix_SetPostMix(BendPeaks, nullptr);
    return true;
  }
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
  return false;
}

/// Opens a dummy device in place of a missing one: the sounds play into nothing, and all else stays the same.
bool OpenNothing() {
  const char* const usual = SDL_getenv("SDL_AUDIODRIVER");
  const std::string before = usual ? usual : "";
  SDL_setenv("SDL_AUDIODRIVER", "dummy", 1);
  const bool isOpen = OpenAudioDevice();
  SDL_setenv("SDL_AUDIODRIVER", before.c_str(), 1);
  return isOpen;
}

bool HasAudioDevice() {
  static const bool opened = [] {
    if (OpenAudioDevice()) return true;
    LogWarning(std::string("no sound: ") + SDL_GetError());
    LoseAudioDevice();
    return OpenNothing();
  }();
  return opened;
}

void PauseOrResume(int channel) {
  isAudioPaused || isPaused[channel] ? Mix_Pause(channel) : Mix_Resume(channel);
}

/// Null, with a line in the log, when the sound can't be read.
std::shared_ptr<Mix_Chunk> Read(SDL_RWops* opened, const std::string& name) {
  const std::unique_ptr<SDL_RWops, int (*)(SDL_RWops*)> stream(opened, SDL_RWclose);
  Mix_Chunk* const chunk = Mix_LoadWAV_RW(stream.get(), 0);
  if (!chunk) {
    LogError("can't play " + name + ": " + Mix_GetError());
    return nullptr;
  }
  // Shrinks the buffer, which is still as large as the conversion needed.
  if (void* const fitting = SDL_realloc(chunk->abuf, chunk->alen)) chunk->abuf = static_cast<Uint8*>(fitting);
  return {chunk, Mix_FreeChunk};
}

AudioClip::Take TakeOf(const Path& file) {
  constexpr std::uintmax_t kLarge = 10'000;  // bytes; larger files are streamed
  constexpr std::uintmax_t kLong = 600'000;  // bytes; larger files take longer to read than a frame may
  const std::uintmax_t size = std::filesystem::file_size(file);
  const bool isLong = size > kLong;
  const auto read = [=]() -> Recording {
    if (size > kLarge)
      if (auto streamed = StreamedSound::From(file, kRate)) return {nullptr, streamed};
    return {Read(SDL_RWFromFile(file.c_str(), "rb"), file), nullptr};
  };
  return std::async(isLong ? std::launch::async : std::launch::deferred, read).share();
}

ClipRef Load(const std::string& name) {
  const auto file = [&](const std::string& take) { return files::Made("sounds/" + name + take + ".wav"); };
  if (!HasAudioDevice()) return nullptr;
  std::vector<AudioClip::Take> takes;
  if (files::Exists(file(""))) takes.push_back(TakeOf(file("")));
  for (int take = 1; files::Exists(file("-" + std::to_string(take))); ++take)
    takes.push_back(TakeOf(file("-" + std::to_string(take))));
  return takes.empty() ? nullptr : std::make_shared<AudioClip>(name, std::move(takes));
}

/// The channel plays silence, which an effect replaces by the recording, piece by piece.
void PlayStreamed(int channel, const std::shared_ptr<const StreamedSound>& sound, bool loop) {
  static std::array<Uint8, 16'384> silence{};
  static Mix_Chunk piece{0, silence.data(), silence.size(), MIX_MAX_VOLUME};
  const double pieces = std::ceil(sound->Seconds() * kRate * kSides * kBytes / silence.size());
  Mix_RegisterEffect(
      channel,
      [](int, void* samples, int bytes, void* player) {
        static_cast<StreamedSound::Player*>(player)->Play(
            {static_cast<std::int16_t*>(samples), static_cast<size_t>(bytes / kBytes)});
      },
      [](int, void* player) { delete static_cast<StreamedSound::Player*>(player); },
      new StreamedSound::Player(sound, loop));
  Mix_PlayChannel(channel, &piece, loop ? -1 : static_cast<int>(pieces) - 1);
}

}  // namespace

ClipRef FindClip(const std::string& name) {
  static auto& clips = *new std::map<std::string, ClipRef>;
  if (name.empty()) return nullptr;
  const auto [place, isNew] = clips.try_emplace(name);
  if (isNew) place->second = Load(name);
  return place->second;
}

ClipRef MakeClip(std::string name, const std::string& bytes) {
  if (!HasAudioDevice()) return nullptr;
  const auto sound = Read(SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size())), name);
  if (!sound) return nullptr;
  std::vector<AudioClip::Take> takes{std::async(std::launch::deferred, [sound] {
                                       return Recording{sound, nullptr};
                                     }).share()};
  return std::make_shared<AudioClip>(std::move(name), std::move(takes));
}

const std::string& NameOf(const ClipRef& clip) {
  static const std::string none;
  return clip ? clip->name : none;
}

double Recording::Seconds() const {
  if (streamed) return streamed->Seconds();
  return whole ? double(whole->alen) / (kRate * kSides * kBytes) : 0;
}

const Recording& AudioClip::Pick() const {
  static Random chance;  // not the game's own: sounds must not change how the game plays
  const int count = static_cast<int>(takes.size());
  if (count > 1) last = (last + static_cast<size_t>(chance.Int(1, count))) % takes.size();
  return takes[last].get();
}

double LengthOf(const ClipRef& clip) { return clip ? clip->takes.front().get().Seconds() : 0; }

void ReadValue(JsonReader& reader, ClipRef& clip) {
  std::string name;
  reader.Take(name);
  clip = FindClip(name);
  if (!clip && !name.empty()) reader.Complain("the name of a sound");
}

void WriteValue(JsonWriter& writer, ClipRef& clip) { writer.Put(NameOf(clip)); }

Channel::Channel(const AudioClip& clip, bool loop) {
  const Recording& sound = clip.Pick();
  _seconds = sound.Seconds();
  if (!sound.whole && !sound.streamed) return;
  _number = Mix_GroupAvailable(-1);
  if (_number < 0) return;  // all channels are in use, too many to hear one more
  _playing = playings[_number] = ++lastPlaying;
  _opening = openings;
  isPaused[_number] = false;
  SetVolume(0, 0);
  if (sound.streamed)
    PlayStreamed(_number, sound.streamed, loop);
  else
    Mix_PlayChannel(_number, sound.whole.get(), loop ? -1 : 0);
  PauseOrResume(_number);
}

bool Channel::IsOwn() const { return _number >= 0 && playings[_number] == _playing; }

/// Sets half the volume, which `BendPeaks` doubles. A channel has 128 volumes and, for each side, 255 shares
/// of them. Together they are fine enough to fade.
void Channel::SetVolume(float left, float right) const {
  if (!IsOwn()) return;
  constexpr float kFull = MIX_MAX_VOLUME / 2.f;
  const float whole = std::ceil(kFull * std::min(std::max(left, right), 1.f));
  const auto side = [&](float volume) {
    return static_cast<Uint8>(whole > 0 ? std::min(255.f, 255 * kFull * volume / whole) : 255);
  };
  Mix_Volume(_number, static_cast<int>(whole));
  Mix_SetPanning(_number, side(left), side(right));
}

bool Channel::IsLost() const { return _number >= 0 && _opening != openings; }

void Channel::SetPaused(bool paused) const {
  if (!IsOwn()) return;
  isPaused[_number] = paused;
  PauseOrResume(_number);
}
void Channel::Stop(double fall) const {
  if (!IsOwn()) return;
  // A channel that is paused or silent already can't fade.
  if (Mix_Paused(_number) || Mix_FadeOutChannel(_number, static_cast<int>(1000 * fall)) == 0)
    Mix_HaltChannel(_number);
}

void SetAudioPaused(bool paused) {
  if (isAudioPaused == paused) return;
  pausedTime += paused ? -clock::Real() : clock::Real();
  isAudioPaused = paused;
  for (int channel = 0; HasAudioDevice() && channel < kChannels; ++channel) PauseOrResume(channel);
}
bool IsAudioPaused() { return isAudioPaused; }
double AudioTime() { return (isAudioPaused ? 0 : clock::Real()) - pausedTime; }

void LoseAudioDevice() { isLost = true; }

void FindAudioDevice() {
  constexpr double kShortest = 2, kLongest = 60;  // seconds; looking holds up the frame for a moment
  static double next = 0, pause = kShortest;
  if (!isLost || clock::Measured() < next) return;
  Mix_CloseAudio();
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
  playings = {};
  if (OpenAudioDevice()) {
    ++openings;
    isLost = false;
    pause = kShortest;
  } else {
    if (!OpenNothing()) LogError(std::string("no sound any more: ") + SDL_GetError());
    pause = std::min(2 * pause, kLongest);
  }
  next = clock::Measured() + pause;
}

}  // namespace engine
