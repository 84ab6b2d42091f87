#pragma once

#include "engine/container/Life.hpp"
#include "game/player/PlayerManager.hpp"
#include "game/shop/ModernShopManager.hpp"

namespace game::items {

/// Sends what no longer fits the inventory of an older save to the mailbox.
class AddItemAfterSetNewInterface : public engine::IInitializable {
 public:
  AddItemAfterSetNewInterface(ContainersFactory& containers, shop::ModernShopManager& shop,
                              player::PlayerManager& players)
      : _containers(containers), _shop(shop), _players(players) {}

  void Initialize() override {
    ItemsForAdd taken;
    for (const core::Ingredient& item : std::exchange(_containers.Taken, {}))
      taken.Items.push_back({item.Thing.Uid, item.Amount});
    if (taken.Items.empty()) return;
    _shop.AddItems(taken);
    _players.Save();  // so that no save has them in both places
  }

 private:
  ContainersFactory& _containers;
  shop::ModernShopManager& _shop;
  player::PlayerManager& _players;
};

}  // namespace game::items
