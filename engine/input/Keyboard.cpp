#include "engine/input/Keyboard.hpp"

#include <SDL_keyboard.h>

#include <algorithm>
#include <array>

#include "engine/app/Device.hpp"
#include "engine/base/Text.hpp"

namespace engine {
namespace keyboard {
namespace {

constexpr int kLetters = 26, kNowhere = SDL_SCANCODE_UNKNOWN;
constexpr std::string_view kCross = "wasd";

using Places = std::array<int, kLetters>;  // of A to Z

int PlaceIn(const Places& places, int place) {
  return static_cast<int>(std::find(places.begin(), places.end(), place) - places.begin());
}

bool IsLatin(int typed) { return typed >= 'a' && typed <= 'z'; }
int AmericanPlace(int letter) { return SDL_SCANCODE_A + letter; }

/// Where the key of each letter is. No two letters share a key.
Places PlacesOfLetters(const Layout& layout) {
  Places places{};
  const auto take = [&](int letter, int place) {
    if (places[letter] == kNowhere && PlaceIn(places, place) == kLetters) places[letter] = place;
  };
  for (const char letter : kCross) take(letter - 'a', AmericanPlace(letter - 'a'));
  for (int place = SDL_SCANCODE_A; place <= SDL_SCANCODE_SLASH; ++place)
    if (const int typed = layout(place); IsLatin(typed)) take(typed - 'a', place);
  for (int letter = 0; letter < kLetters; ++letter) take(letter, AmericanPlace(letter));
  // A letter whose own key is for walking, and whose American place has another letter, gets what is left.
  for (int letter = 0; letter < kLetters; ++letter)
    for (int other = 0; other < kLetters; ++other) take(letter, AmericanPlace(other));
  return places;
}

bool IsDigit(int place) { return place >= SDL_SCANCODE_1 && place <= SDL_SCANCODE_0; }

}  // namespace

std::string NameAt(int place, const Layout& layout) {
  const int typed = layout(place);
  const bool hasCharacter = typed > ' ' && typed != SDLK_DELETE && !(typed & SDLK_SCANCODE_MASK);
  if (!hasCharacter) return SDL_GetKeyName(typed);
  if (IsDigit(place)) return SDL_GetScancodeName(static_cast<SDL_Scancode>(place));
  const int letter = PlaceIn(PlacesOfLetters(layout), place);
  if (letter < kLetters) return std::string(1, static_cast<char>('A' + letter));
  return IsLatin(typed) ? "" : SDL_GetKeyName(typed);
}

std::string LabelOf(Key key, const Layout& layout) {
  const bool isLetter = key.size() == 1 && key[0] >= 'A' && key[0] <= 'Z';
  return isLetter ? Upper(SDL_GetKeyName(layout(PlacesOfLetters(layout)[key[0] - 'A']))) : std::string(key);
}

int Typed(int place) { return SDL_GetKeyFromScancode(static_cast<SDL_Scancode>(place)); }

}  // namespace keyboard

std::string LabelOf(Key key) {
  return device::IsDetached() ? std::string(key) : keyboard::LabelOf(key, keyboard::Typed);
}

}  // namespace engine
