// What the loudspeaker is given: recordings, and the channels that play them.
#pragma once

#include <future>
#include <memory>
#include <string>
#include <vector>

struct Mix_Chunk;

namespace engine {

class PackedSound;

/// A sound in memory when it is short, or one that is unpacked while it plays.
struct Recording {
  double Seconds() const;

  std::shared_ptr<Mix_Chunk> whole;
  std::shared_ptr<const PackedSound> packed;
};

/// One sound in all its takes; each playing picks one, so that steps don't sound like a machine.
struct AudioClip {
  /// Read when it is first heard, as most never are. Another thread reads long ones from the start.
  using Take = std::shared_future<Recording>;

  /// Picks any take but the last one.
  const Recording& Pick() const;

  std::string name;
  std::vector<Take> takes;
  mutable size_t last = 0;
  // Several at the same moment share its loudness.
  mutable double begun = -1;
  mutable int crowd = 0;
};

/// A clip from the bytes of a sound file. None, with a line in the log, when it isn't one.
std::shared_ptr<const AudioClip> MakeClip(std::string name, const std::string& bytes);

/// One playing of a sound. When it is over others may use its channel, and this one does nothing any more.
class Channel {
 public:
  Channel() = default;
  /// Silent until it is told its volume.
  Channel(const AudioClip& clip, bool loop);

  double Seconds() const { return _seconds; }     // of one round
  void SetVolume(float left, float right) const;  // 0 to 1
  void SetPaused(bool paused) const;
  void Stop(double fall) const;  // dies away within so many seconds
  bool IsLost() const;           // the loudspeaker that played it is gone, and there is another one

 private:
  bool IsOwn() const;

  int _number = -1;
  int _playing = 0, _opening = 0;
  double _seconds = 0;
};

}  // namespace engine
