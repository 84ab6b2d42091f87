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

  /// Goes on with the script, plays one `frame` of the game, and then resumes lines that wait for its end. An
  /// exception of `frame` ends the script, not the program.
  void PlayFrame(const std::function<void()>& frame);
  bool IsOver() const { return _over; }
  /// Empty unless a line failed, or the game ended before the last one.
  std::string Error() const;

  /// How many frames of the game are played for each one that is drawn.
  static int Speed();
  static void SetSpeed(int frames);
  /// Ends the run after this line. The next line plays when the game has started again, `closed` seconds
  /// later.
  static void AskForRestart(double closed);
  /// The same after a power cut: the next run finds what is on the disk now.
  static void Kill();
  std::optional<double> WantsRestart() const;
  /// Called when the old run has ended and the next one is about to begin.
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
