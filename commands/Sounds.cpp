// Tells what can be heard, for those who play without a loudspeaker.
#include <cstdio>
#include <map>

#include "engine/app/Script.hpp"
#include "engine/audio/Audio.hpp"
#include "engine/base/Clock.hpp"
#include "engine/scene/World.hpp"

namespace {

using engine::AudioSource;

/// Each sound source with the sound that it played last.
const engine::script::Report kSounds("sounds", [] {
  std::string text;
  for (const auto* const source : engine::World::FindAll<AudioSource>())
    if (source->LastClip())
      text += source->Owner().Name() + " " + engine::NameOf(source->LastClip()) +
              (source->IsPlaying() && source->GetVolume() > 0 ? ", still to be heard\n" : "\n");
  return text;
});

struct Heard {
  std::vector<double> Begins;  // in real time
  int Twice = 0;               // how often the sound began twice within a moment
};

std::map<std::string, Heard>& Log() {
  static std::map<std::string, Heard> log;
  return log;
}

void Note(const AudioSource& source) {
  constexpr double kMoment = 0.08;  // seconds; two taps take longer
  Heard& heard = Log()[engine::NameOf(source.LastClip())];
  const double now = engine::clock::Real();
  if (!heard.Begins.empty() && now - heard.Begins.back() < kMoment) ++heard.Twice;
  heard.Begins.push_back(now);
}

const bool kListens = (engine::ListenToSounds(Note), true);

/// Tells how often each sound has begun, how often twice at once, and the minutes at which music began.
const engine::script::Report kHeard("begun", [] {
  std::string text;
  for (const auto& [name, heard] : Log()) {
    text += name + " " + std::to_string(heard.Begins.size());
    if (heard.Twice > 0) text += ", twice at once " + std::to_string(heard.Twice);
    if (name.starts_with("Music/")) text += ", at";
    for (size_t each = 0; name.starts_with("Music/") && each < heard.Begins.size(); ++each) {
      char minute[16];
      std::snprintf(minute, sizeof minute, " %.1f", heard.Begins[each] / 60);
      text += minute;
    }
    text += "\n";
  }
  return text;
});

}  // namespace
