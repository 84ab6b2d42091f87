// The double bottom of some boxes: a second compartment, which opens for three films or for an item such as a
// lockpick.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/core/DublonSignals.hpp"
#include "game/items/DropContainerPanel.hpp"
#include "game/items/SelectionManager.hpp"
#include "game/items/TryRemoveItems.hpp"
#include "game/store/AdvertiseShow.hpp"
#include "game/world/DropContainerManager.hpp"

namespace game::world {
class LockpickShopWindowManager;
}

namespace game::items {

class DoubleBottomManager {
 public:
  /// Shows the second compartment of the open box, if it has one. `onOpen` runs once the player has paid for
  /// it.
  void Show(std::shared_ptr<world::Container> box, ui::Action onOpen);

 private:
  world::Container::DoubleBottom& Bottom() const { return *_box->AddDrop; }
  void Fill();
  void OnFilm();
  void OnItem();
  void Open();

  engine::Ref<UIDropContainerPanel> _view = engine::Bound();
  SelectionManager& _selection = engine::Bound();
  const Items& _items = engine::Bound();
  PlayerBackpacksManager& _backpacks = engine::Bound();
  store::AdvertiseShow& _films = engine::Bound();
  core::DublonSignals& _dublonSignals = engine::Bound();
  TryRemoveItems& _tryRemoveItems = engine::Bound();
  core::RemoveItem& _removeItem = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();

  std::shared_ptr<world::Container> _box;
  ui::Action _onOpen;
};

}  // namespace game::items
