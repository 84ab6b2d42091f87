// How many of the needed things the player has, as windows show it.
#pragma once

#include <string>

namespace game::items {

/// The text "1/4", with the first number in red while something is missing.
inline std::string OwnedText(int needed, int owned) {
  const std::string has = std::to_string(owned);
  return (owned < needed ? "<color=#ff8466>" + has + "</color>" : has) + "<size=18><color=#bdbdbd>/" +
         std::to_string(needed) + "</color></size>";
}

}  // namespace game::items
