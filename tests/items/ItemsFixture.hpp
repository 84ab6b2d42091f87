// The player's inventory with everything around it, scene after scene.
#pragma once

#include "engine/container/Container.hpp"
#include "engine/scene/Asset.hpp"
#include "game/core/Install.hpp"
#include "game/items/Install.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/shop/Install.hpp"
#include "game/startup/Install.hpp"
#include "tests/save/SaveFixture.hpp"

struct ItemsFixture : SaveFixture {
  ItemsFixture() {
    engine::LastingValue::ResetAll();
    run.BindInstance<game::save::IDataService>(*data);
    game::startup::InstallStartup(run);
    game::items::InstallItems(run);
    NextScene();
  }
  void NextScene() {
    scene.reset();
    scene.emplace(&run);
    game::core::InstallGameSignals(*scene);
    game::shop::InstallShopOfScene(*scene);
    game::items::InstallItemsOfScene(*scene);
    scene->Start();
    scene->Initialize();
  }
  template <class T>
  T& Get() {
    return scene->Get<T>();
  }

  engine::Container run;
  std::optional<engine::Container> scene;
  const game::items::Items& items = engine::Asset<game::items::Items>("Items");
  const game::items::ThingType log{"Log"}, plank{"Plank"};
};
