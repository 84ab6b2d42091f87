// Which key of the player's own keyboard is meant by a name. W, A, S and D lie where an American keyboard has
// them, so that they stay a cross; digits do too. Every other letter is the key with this letter on it. A
// letter without such a key, or whose key is for walking, has its American place or another free key: B is
// the "И" of a Russian keyboard.
#pragma once

#include <functional>
#include <string>

#include "engine/input/Input.hpp"

namespace engine {

/// What stands on the player's key: "W" is "Z" on a French keyboard and "Ц" on a Russian one.
std::string LabelOf(Key key);

namespace keyboard {

/// What the key at a place (an SDL_Scancode) types without Shift (an SDL_Keycode).
using Layout = std::function<int(int place)>;

/// The game's name for the key at this place. "" for a key whose letter already belongs to another key.
std::string NameAt(int place, const Layout& layout);
std::string LabelOf(Key key, const Layout& layout);
/// What the key at this place types in the layout in use.
int Typed(int place);

}  // namespace keyboard
}  // namespace engine
