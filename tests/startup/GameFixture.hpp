// Tests of the whole game. Files that they write lie over the game's own.
#pragma once

#include "tests/scene/Authoring.hpp"
#include "tests/startup/PlayedGame.hpp"

struct GameFixture : Authoring, PlayedGame {};
