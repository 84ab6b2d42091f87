#pragma once

#include "engine/container/Bound.hpp"
#include "engine/container/Life.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/items/ItemEffects.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/player/PlayerManager.hpp"
#include "game/shop/ModernShopMail.hpp"

namespace game::items {

/// Mends the inventory of an older save. Items that no longer fit go to the mailbox, and items that can't be
/// used from a pocket take effect at once.
class AddItemAfterSetNewInterface : public engine::IInitializable {
 public:
  void Initialize() override {
    ItemsForAdd taken;
    for (const core::Ingredient& item : std::exchange(_containers.Taken, {}))
      taken.Items.push_back({item.Thing.Uid, item.Amount});
    if (core::SaveSwitches::SandboxEnabled) return;  // the ordinary game's save still has them
    const bool isReleased = Release();
    if (!taken.Items.empty()) _mail.AddItems(AlreadyCounted(taken));
    if (isReleased || !taken.Items.empty()) _players.Save();  // so that no save has them in both places
  }

 private:
  bool Release() {
    bool isAny = false;
    for (const CellRef& cell : _backpacks.GetLargeBackpack()->Storage->Cells()) {
      const bool isPage = cell->Thing() && cell->Thing()->Kind == ThingClass::DiaryRecord;
      if (isPage) cell->Reset();  // the box it came from holds the page again
      isAny |= isPage || _effects.Release(*cell, "Inventory");
    }
    return isAny;
  }

  ContainersFactory& _containers = engine::Bound();
  PlayerBackpacksManager& _backpacks = engine::Bound();
  ItemEffects& _effects = engine::Bound();
  shop::ModernShopMail& _mail = engine::Bound();
  player::PlayerManager& _players = engine::Bound();
};

}  // namespace game::items
