// The sprites that are drawn: those of data/sprites/, and the icons of data/icons/, some of which have more
// names or stand on a drawing, as data/icons.json tells.
#pragma once

#include "tools/pictures/Sheet.hpp"

std::vector<Drawn> DrawSprites();
/// Draws the large pictures of data/sprites/windows/. Each stays a file of its own, which the game reads only
/// for the windows that show it.
std::vector<Drawn> DrawWindowPictures();
engine::Picture DrawWindowIcon();
