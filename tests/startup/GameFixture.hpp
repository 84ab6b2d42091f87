// For tests of the whole game. Files that a test writes replace the game's own.
#pragma once

#include "game/core/Statistics.hpp"
#include "game/player/PlayerManager.hpp"
#include "tests/scene/Authoring.hpp"
#include "tests/startup/PlayedGame.hpp"

struct GameFixture : Authoring, PlayedGame {
  static int& Dublons() { return Get<game::player::PlayerManager>().GetPlayerJson()->Dublon; }
  /// The total of a statistic.
  static double Counted(const std::string& key) {
    return Get<game::core::StatisticsManager>().GetLocalEntry(key).Total;
  }
};
