#pragma once

#include "engine/container/Bound.hpp"
#include "engine/container/Life.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/player/PlayerManager.hpp"
#include "game/shop/ModernShopMail.hpp"

namespace game::items {

/// Sends what no longer fits the inventory of an older save to the mailbox.
class AddItemAfterSetNewInterface : public engine::IInitializable {
 public:
  void Initialize() override {
    ItemsForAdd taken;
    for (const core::Ingredient& item : std::exchange(_containers.Taken, {}))
      taken.Items.push_back({item.Thing.Uid, item.Amount});
    if (taken.Items.empty() || core::SaveSwitches::SandboxEnabled) return;  // the life still has them
    _mail.AddItems(AlreadyCounted(taken));
    _players.Save();  // so that no save has them in both places
  }

 private:
  ContainersFactory& _containers = engine::Bound();
  shop::ModernShopMail& _mail = engine::Bound();
  player::PlayerManager& _players = engine::Bound();
};

}  // namespace game::items
