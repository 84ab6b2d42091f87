#include "game/leaderboards/BoardName.hpp"

#include "engine/base/Text.hpp"

namespace game::leaderboards {
namespace {

/// Whether this is a control character, such as a line break or a change of the text's direction.
bool IsControl(char32_t letter) {
  return letter < 0x20 || (letter >= 0x7f && letter < 0xa0) || letter == 0x61c ||
         (letter >= 0x200e && letter <= 0x200f) || (letter >= 0x2028 && letter <= 0x202e) ||
         (letter >= 0x2066 && letter <= 0x2069);
}

}  // namespace

std::string CutName(const std::string& name) {
  constexpr size_t kLongest = 21;
  std::u32string letters = engine::CodePoints(name);
  std::erase_if(letters, IsControl);
  return engine::FromCodePoints(letters.substr(0, kLongest));
}

}  // namespace game::leaderboards
