// Stored settings in a folder of their own. `Restart` is what a new start of the game finds.
#pragma once

#include <gtest/gtest.h>

#include <optional>

#include "engine/storage/SettingsStore.hpp"
#include "game/core/DataService.hpp"
#include "tests/TempFolder.hpp"

struct SaveFixture : testing::Test {
  SaveFixture() { Restart(); }
  void Restart() {
    data.reset();
    settings.reset();
    settings.emplace(folder / "settings.db");
    data.emplace(*settings);
  }

  const TempFolder folder;
  std::optional<engine::SettingsStore> settings;
  std::optional<game::core::MockDataService> data;
};
