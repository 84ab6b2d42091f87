// Stored settings in a folder of their own. `Restart` is what a new start of the game finds.
#pragma once

#include <gtest/gtest.h>

#include <optional>

#include "engine/container/Container.hpp"
#include "engine/storage/SettingsStore.hpp"
#include "game/core/DataService.hpp"
#include "tests/TempFolder.hpp"

struct SaveFixture : testing::Test {
  SaveFixture() { Restart(); }
  void Restart() {
    services.reset();
    settings.reset();
    settings.emplace(folder / "settings.db");
    services.emplace();
    services->BindInstance(*settings);
    services->Bind<game::core::MockDataService, game::core::IDataService>();
    data = &services->Get<game::core::MockDataService>();
  }

  const TempFolder folder;
  std::optional<engine::SettingsStore> settings;
  std::optional<engine::Container> services;
  game::core::MockDataService* data = nullptr;
};
