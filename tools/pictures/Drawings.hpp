// The sprites that are drawn: those of data/sprites/, and the icons of data/icons/, some of which have more
// names or stand on a drawing, as data/icons.json tells.
#pragma once

#include "tools/pictures/Sheet.hpp"

std::vector<Drawn> DrawSprites();
engine::Picture DrawWindowIcon();
