// The sprites that are drawn: those of data/sprites/, and the icons of data/icons/, some of which have more
// names or stand on a drawing, as data/icons.json tells.
#pragma once

#include "tools/pictures/Sheet.hpp"

std::vector<Drawn> DrawSprites();
/// Those of data/sprites/windows/ are large, and files of their own: the game reads them only for the windows
/// that show them.
std::vector<Drawn> DrawWindowPictures();
engine::Picture DrawWindowIcon();
