// What can be heard, for those who play without a loudspeaker.
#include "engine/app/Script.hpp"
#include "engine/audio/Audio.hpp"
#include "engine/scene/World.hpp"

namespace {

/// Each source with what it played last.
const engine::script::Report kSounds("sounds", [] {
  std::string text;
  for (const auto* const source : engine::World::FindAll<engine::AudioSource>())
    if (source->LastClip())
      text += source->Owner().Name() + " " + engine::NameOf(source->LastClip()) +
              (source->IsPlaying() && source->GetVolume() > 0 ? ", still to be heard\n" : "\n");
  return text;
});

}  // namespace
