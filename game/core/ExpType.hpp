// What a player gains experience for.
#pragma once

#include "engine/base/EnumNames.hpp"

namespace game::core {

enum class ExpType { Loot, Station, Quest, Bot, Enemy, LevelUp, Building, ResFromOcean, BotBuild };
NAMES(ExpType, Loot, Station, Quest, Bot, Enemy, LevelUp, Building, ResFromOcean, BotBuild)

}  // namespace game::core
