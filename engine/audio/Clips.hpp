// Recordings of sounds, and the channels that play them.
#pragma once

#include <future>
#include <memory>
#include <string>
#include <vector>

struct Mix_Chunk;

namespace engine {

class StreamedSound;

/// A short sound in memory, or a longer one that is unpacked while it plays.
struct Recording {
  double Seconds() const;

  std::shared_ptr<Mix_Chunk> whole;
  std::shared_ptr<const StreamedSound> streamed;
};

/// One sound in one or more recordings, its takes. Each playing picks one, so that steps don't sound like a
/// machine.
struct AudioClip {
  /// A short take is read when it is first heard, as most never are. Another thread reads long ones right
  /// away.
  using Take = std::shared_future<Recording>;

  /// Picks a take, if possible another than the last time.
  const Recording& Pick() const;

  std::string name;
  std::vector<Take> takes;
  mutable size_t last = 0;
  // When the clip last began, and how often in quick succession. Each repeat is quieter.
  mutable double begun = -1;
  mutable int crowd = 0;
};

/// A clip from the bytes of a sound file. Null, with a line in the log, when the bytes are no sound.
std::shared_ptr<const AudioClip> MakeClip(std::string name, const std::string& bytes);

/// One playing of a sound. Once it is over, another playing may use its channel, and calls of this one do
/// nothing.
class Channel {
 public:
  Channel() = default;
  /// Silent until `SetVolume` is called.
  Channel(const AudioClip& clip, bool loop);

  double Seconds() const { return _seconds; }     // of one round
  void SetVolume(float left, float right) const;  // 0 to 1
  void SetPaused(bool paused) const;
  void Stop(double fall) const;  // dies away within so many seconds
  bool IsLost() const;           // the audio device that played it is gone, and there is another one

 private:
  bool IsOwn() const;

  int _number = -1;
  int _playing = 0, _opening = 0;
  double _seconds = 0;
};

}  // namespace engine
