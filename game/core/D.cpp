#include "game/core/D.hpp"

namespace game::core {
namespace {

size_t CountPlaceholders(const std::string& text) {
  size_t count = 0;
  bool isOpen = false;
  for (const char letter : text) {
    if (letter == '{') isOpen = true;
    if (letter == '}' && std::exchange(isOpen, false)) ++count;
  }
  return count;
}

}  // namespace

std::string D::Spaced(const Values& values) {
  std::string line;
  for (const engine::FormatValue& value : values) line += engine::FormatValues("{0} ", {value});
  return line;
}

std::string D::Filled(const Values& values) {
  const auto& text = std::get<std::string>(values.front());
  if (CountPlaceholders(text) != values.size() - 1) return Spaced(values);
  return engine::FormatValues(text, {values.begin() + 1, values.end()});
}

}  // namespace game::core
