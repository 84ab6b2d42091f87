// A long recording, read and unpacked while it plays, so that it hardly takes any memory.
#pragma once

#include <cstdint>
#include <fstream>
#include <memory>
#include <span>
#include <vector>

#include "engine/storage/Files.hpp"

namespace engine {

class StreamedSound {
 public:
  /// From a WAV file with 4 bits a sample and at this rate. Null for any other file.
  static std::shared_ptr<const StreamedSound> From(const Path& file, int rate);

  double Seconds() const { return _seconds; }

  /// One playing of the sound.
  class Player {
   public:
    Player(std::shared_ptr<const StreamedSound> sound, bool loop);
    /// Fills `samples`, left and right in turn, and with silence after the end.
    void Play(std::span<std::int16_t> samples);

   private:
    bool ReadBlock();

    std::shared_ptr<const StreamedSound> _sound;
    bool _loop;
    std::vector<char> _ahead, _packed;  // the file's buffer for the next second or so, and one block
    std::ifstream _file;
    size_t _block = 0, _played = 0;  // index of the next block, and how much of the present one was heard
    std::vector<std::int16_t> _samples;
  };

 private:
  Path _file;
  size_t _first = 0, _count = 0, _size = 0;  // where the blocks begin, how many, and the bytes of each
  size_t _sides = 0;                         // 1 for mono, 2 for stereo
  double _seconds = 0;
};

}  // namespace engine
