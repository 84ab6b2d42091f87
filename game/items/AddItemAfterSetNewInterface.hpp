#pragma once

#include "engine/container/Bound.hpp"
#include "engine/container/LifeCycle.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/items/EquipmentSlots.hpp"
#include "game/items/InstantEffects.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/player/PlayerManager.hpp"
#include "game/save/SaveSignals.hpp"
#include "game/shop/ModernShopMail.hpp"

namespace game::items {

/// Mends the inventory of a loaded save. A backpack that has lost its place is put on, if the player wears
/// none. Other items without a place go to the mailbox, and items that can't be used from a pocket take
/// effect.
class AddItemAfterSetNewInterface : public engine::IInitializable {
 public:
  AddItemAfterSetNewInterface() {
    // A new life and one after a death are saved before `Initialize`.
    engine::Bound<save::BeforeGameSave>().Listen(this, &AddItemAfterSetNewInterface::PlaceTaken);
  }

  void Initialize() override {
    if (core::SaveSwitches::SandboxEnabled)
      return _containers.Taken.clear();  // the ordinary game's save still has the items
    const bool isReleased = Release(), isAnyTaken = !_containers.Taken.empty();
    PlaceTaken();
    if (isReleased || isAnyTaken) _players.Save();  // so that no save has an item twice
  }

 private:
  void PlaceTaken() {
    ItemsForAdd mailed;
    for (const core::Ingredient& item : std::exchange(_containers.Taken, {}))
      if (!PutOn(item)) mailed.Items.push_back({item.Thing.Uid, item.Amount});
    _mail.AddItems(AlreadyCounted(mailed));
  }
  /// Puts on a backpack, if the player wears none. Returns whether it did.
  bool PutOn(const core::Ingredient& item) {
    Cell& back = *_containers.Belt()->Cells()[BeltSlot::kBackpack];
    if (back.Thing() || item.Amount != 1 || item.Item->Kind != ThingClass::Backpack) return false;
    back.Set(item.Item, 1);
    _backpackActivate.Fire(true, item.Thing.Uid);
    return true;
  }
  bool Release() {
    bool isAny = false;
    for (const CellRef& cell : _backpacks.GetLargeBackpack()->Storage->Cells()) {
      const bool isPage = cell->Thing() && cell->Thing()->Kind == ThingClass::DiaryRecord;
      if (isPage) cell->Reset();  // the page's box holds the page again
      isAny |= isPage || _instantEffects.Apply(*cell, "Inventory");
    }
    return isAny;
  }

  ContainersFactory& _containers = engine::Bound();
  PlayerBackpacksManager& _backpacks = engine::Bound();
  InstantEffects& _instantEffects = engine::Bound();
  shop::ModernShopMail& _mail = engine::Bound();
  player::PlayerManager& _players = engine::Bound();
  core::PlayerBackpackActivate& _backpackActivate = engine::Bound();
};

}  // namespace game::items
