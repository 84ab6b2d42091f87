// An error that keeps the program from running, and that the player can mend.
#pragma once

#include <stdexcept>
#include <string>

namespace engine {

struct FatalError : std::runtime_error {
  /// The name of the text that tells the player, and the value for its placeholder.
  explicit FatalError(std::string text, std::string detail = "")
      : std::runtime_error(text + ": " + detail), Text(std::move(text)), Detail(std::move(detail)) {}
  std::string Text, Detail;
};

}  // namespace engine
