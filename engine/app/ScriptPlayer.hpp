// Runs one script beside the frame loop.
#pragma once

#include <string>
#include <vector>

#include "engine/app/Script.hpp"
#include "engine/storage/Files.hpp"

namespace engine::script {

class Player {
 public:
  /// Reads the whole script first. A line that is no command raises a runtime_error that names it. The file
  /// "-" is what somebody types: each line plays at once, and a failed one is told and ends nothing.
  explicit Player(const Path& file);
  ~Player();

  /// What the next lines do to the game, one frame of it, and what they see then. An error that would end the
  /// program ends the script.
  void PlayFrame(const std::function<void()>& frame);
  bool IsOver() const { return _over; }
  /// Empty unless a line failed, or the game ended before the last one.
  std::string Error() const;

  /// Game frames for each picture.
  static int Speed();
  static void SetSpeed(int frames);
  /// The run ends after this line, and the next one plays when the game has started again, so many seconds
  /// later.
  static void AskForRestart(double closed);
  /// The same after a power cut: the next run finds what is on the disk now.
  static void Kill();
  std::optional<double> WantsRestart() const;
  /// The old run has ended, and the next one is about to begin.
  static void OnClosed();
  void GoOn();

 private:
  struct Line {
    int number;
    const Command* command;
    Words words;
  };
  void Add(std::string_view text, int number);
  void AwaitTyped();
  Routine Play();
  std::string Place(int line) const;
  void Fail(int line, const std::string& why);

  Path _file;
  bool _isTyped;
  std::vector<Line> _lines;
  size_t _next = 0;
  Routines _routines;
  std::string _error;
  std::string _thrown;  // what a callback of the game threw meanwhile
  int _listener;
  bool _over = false;
};

/// What a report tells now. An unknown one is a Failure.
std::string Tell(const std::string& report);

}  // namespace engine::script
