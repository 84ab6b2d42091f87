// A long recording, unpacked while it plays: whole it would take four times the memory.
#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

namespace engine {

class PackedSound {
 public:
  /// From the bytes of a WAV file with 4 bits a sample, in stereo and at this rate; none for any other.
  static std::shared_ptr<const PackedSound> From(std::string bytes, int rate);

  double Seconds() const { return _seconds; }

  /// One playing of it.
  class Player {
   public:
    Player(std::shared_ptr<const PackedSound> sound, bool loop) : _sound(std::move(sound)), _loop(loop) {}
    /// Left and right in turn; silence after the end.
    void Play(std::span<std::int16_t> samples);

   private:
    std::shared_ptr<const PackedSound> _sound;
    bool _loop;
    size_t _block = 0, _played = 0;  // the next one, and how much of the one before has been heard
    std::vector<std::int16_t> _samples;
  };

 private:
  std::vector<std::int16_t> Unpack(size_t block) const;

  std::string _blocks;
  size_t _size = 0;  // of each in bytes
  double _seconds = 0;
};

}  // namespace engine
