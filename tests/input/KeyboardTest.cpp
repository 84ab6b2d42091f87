#include <SDL_scancode.h>
#include <gtest/gtest.h>

#include "engine/base/Text.hpp"
#include "engine/input/Keyboard.hpp"

namespace engine::keyboard {
namespace {

/// A layout by what its letter keys type, from Q to P, A to ' and Z to /.
Layout Rows(const std::u32string& letters) {
  return [=](int place) -> int {
    const std::string places =
        "\x14\x1a\x08\x15\x17\x1c\x18\x0c\x12\x13\x04\x16\x07\x09\x0a\x0b\x0d\x0e\x0f\x33\x34"
        "\x1d\x1b\x06\x19\x05\x11\x10\x36\x37\x38";
    const size_t at = places.find(static_cast<char>(place));
    if (at != std::string::npos) return static_cast<int>(letters.at(at));
    return place == SDL_SCANCODE_1 ? '&' : place == SDL_SCANCODE_SPACE ? ' ' : '=';
  };
}

TEST(KeyboardTest, WalkingGoesByPlaceAndTheRestByLetter) {
  const Layout french = Rows(U"azertyuiopqsdfghjklmùwxcvbn,;:!"),
               german = Rows(U"qwertzuiopasdfghjklöäyxcvbnm,.-"),
               russian = Rows(U"йцукенгшщзфывапролджэячсмитьбю."),
               dvorak = Rows(U"',.pyfgcrlaoeuidhtns-;qjkxbmwvz");
  const struct {
    const Layout& layout;
    int place;
    std::string name, label;
  } kCases[] = {{french, SDL_SCANCODE_W, "W", "Z"},         {french, SDL_SCANCODE_A, "A", "Q"},
                {french, SDL_SCANCODE_SEMICOLON, "M", "M"}, {french, SDL_SCANCODE_1, "1", "1"},
                {german, SDL_SCANCODE_Y, "Z", "Z"},         {russian, SDL_SCANCODE_W, "W", "Ц"},
                {russian, SDL_SCANCODE_B, "B", "И"},        {dvorak, SDL_SCANCODE_D, "D", "E"},
                {dvorak, SDL_SCANCODE_I, "C", "C"},         {dvorak, SDL_SCANCODE_SPACE, "Space", "Space"}};
  for (const auto& [layout, place, name, label] : kCases) {
    EXPECT_EQ(NameAt(place, layout), name);
    EXPECT_EQ(LabelOf(name, layout), label);
  }
  // A letter whose own key is for walking gets another key.
  for (const Layout& layout : {french, german, russian, dvorak})
    for (char letter = 'A'; letter <= 'Z'; ++letter) {
      int keys = 0;
      for (int place = SDL_SCANCODE_A; place <= SDL_SCANCODE_SLASH; ++place)
        keys += NameAt(place, layout) == std::string(1, letter);
      EXPECT_EQ(keys, 1) << letter << " on " << LabelOf("Q", layout) << LabelOf("E", layout);
    }
}

}  // namespace
}  // namespace engine::keyboard
