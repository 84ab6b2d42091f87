// An error that keeps the program from starting, and that the player can mend.
#pragma once

#include <stdexcept>
#include <string>

namespace engine {

struct StartupError : std::runtime_error {
  /// The name of the text that tells the player, and the value for its placeholder.
  explicit StartupError(std::string text, std::string detail = "")
      : std::runtime_error(text + ": " + detail), Text(std::move(text)), Detail(std::move(detail)) {}
  std::string Text, Detail;
};

}  // namespace engine
