// Runs one script beside the frame loop.
#pragma once

#include <string>
#include <vector>

#include "engine/app/Script.hpp"
#include "engine/storage/Files.hpp"

namespace engine::script {

class Runner {
 public:
  /// Reads the whole script first, and throws a runtime_error for a line that is no command. The file "-"
  /// stands for typed lines: each plays when it is entered, and a failed one is only printed.
  explicit Runner(const Path& file);
  ~Runner();

  /// Goes on with the script, plays one `frame` of the game, and then resumes lines that wait for its end. An
  /// exception of `frame` counts as a failed line.
  void PlayFrame(const std::function<void()>& frame);
  bool IsOver() const { return _over; }
  /// What went wrong: a failed line, an exception in the game, or a game that ended before the script. Else
  /// empty.
  std::string Error() const;

  /// How many frames of the game are played for each one that is drawn. Offscreen there may be more.
  static int Speed();
  static void SetSpeed(int frames);
  /// Ends the game after this line. The next line plays when the game has started again, `closed` seconds
  /// later.
  static void AskForRestart(double closed);
  /// Restarts the game as after a power cut: it finds what is on the disk now.
  static void Kill();
  std::optional<double> WantsRestart() const;
  /// To be called when the old game has ended and the next one is about to start.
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

/// What a report tells now. Throws a Failure for an unknown one.
std::string Tell(const std::string& report);

}  // namespace engine::script
