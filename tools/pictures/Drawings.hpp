// Draws the sprites of data/sprites/ and the icons of data/icons/. data/icons.json gives some icons further
// names, and puts some on other drawings.
#pragma once

#include "tools/pictures/Sheet.hpp"

std::vector<Drawn> DrawSprites();
/// Draws the large pictures of data/sprites/windows/. Each stays a file of its own, which the game reads only
/// for the windows that show it.
std::vector<Drawn> DrawWindowPictures();
engine::Bitmap DrawWindowIcon();
