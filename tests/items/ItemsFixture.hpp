// The player's inventory with everything around it, scene after scene.
#pragma once

#include <gmock/gmock.h>

#include "game/items/InventoryObserver.hpp"
#include "tests/save/LifeFixture.hpp"

struct ItemsFixture : LifeFixture {
  ItemsFixture() { Start(); }

  const game::items::Items& items = engine::Asset<game::items::Items>("Items");
  const game::core::ThingType log{"Log"}, plank{"Plank"};
};
