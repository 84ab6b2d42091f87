// Plays the sounds of the tool that an activity uses.
#pragma once

#include "engine/container/Container.hpp"
#include "game/core/AudioPlayer.hpp"
#include "game/items/ArmsData.hpp"

namespace game::player {

class AudioActivity {
 protected:
  void UpdateAudioData(const std::string& thingName);
  void CleanAudio();  // forgets all sounds but those of the attack

  void PlayRandomInAudio() { Play(_in); }
  // The next three functions play nothing while their last sound still plays.
  void PlayRandomActionAudio() { PlayOver(_action); }
  void PlayRandomOutAudio() { PlayOver(_out); }
  void PlayRandomAttack() { PlayOver(_attack); }

 private:
  struct Sounds {
    const items::ToolsAudio* set = nullptr;
    engine::ClipRef last;
  };
  void Play(Sounds& sounds);
  void PlayOver(Sounds& sounds);

  const items::ArmsData& _armsData = engine::Bound();
  core::AudioPlayer& _audioPlayer = engine::Bound();
  std::string _thingName;
  Sounds _in, _action, _out, _attack;
};

}  // namespace game::player
