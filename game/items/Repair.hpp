// Tools and clothes wear out. The inventory window offers to repair the selected one, for materials or a
// film.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/items/ResultSlot.hpp"
#include "game/items/SelectionManager.hpp"
#include "game/items/TryRemoveItems.hpp"
#include "game/store/AdvertiseShow.hpp"
#include "game/ui/Panels.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::items {

/// The panel with the price of a repair, beside the inventory.
class RepairPanelView : public ui::AbstractPanel {
 public:
  void Listen(const ui::Action& onRepairForVideo, const ui::Action& onRepairForIngridients,
              const ui::Action& onBack);
  /// Shows the price, and how many of each ingredient the container holds.
  void Set(const std::string& icon, const std::vector<core::Ingredient>& ingredients,
           const StackContainer& container);

 private:
  engine::Ref<engine::Image> _icon;
  std::vector<engine::Ref<UIUpgradableResultSlot>> _slots;
  engine::Ref<ui::UISimpleButton> _forVideo, _forIngridients, _back;
  FIELDS(RepairPanelView, _icon, _slots, _forVideo, _forIngridients, _back)
};

/// Opens the repair panel for an item, and leads back from it.
class RepairManager {
 public:
  RepairManager()
      : _backpack(engine::Bound<ui::WindowsController>().Window<windows::BackpackManager, std::string>()) {}

  /// True for an item that is partly worn out and can be repaired. Never true in the sandbox.
  static bool CanRepair(const Cell& cell);
  void Open(CellRef cell);
  void Back() const;
  const CellRef& GetCell() const { return _cell; }

 private:
  const ui::OpenSignal<windows::BackpackManager, std::string> _backpack;
  engine::Container& _container = engine::Bound();
  CellRef _cell;
  std::string _before, _station;  // the panel to go back to, and its workshop
};

class RepairPanelManager : public ui::AbstractPanelManager<RepairPanelView, ui::IBackpack> {
 public:
  std::string Uid() const override { return "Repair"; }
  void Listen() override;
  void Unlisten() override;

  /// What the repair costs now. A skill makes it cheaper.
  static std::vector<core::Ingredient> GetPrice(const Cell& cell);

 private:
  void RepairForVideo();
  void RepairForIngredients();
  void Repair(const CellRef& cell);

  RepairManager& _repair = engine::Bound();
  store::AdvertiseShow& _advertise = engine::Bound();
  TryRemoveItems& _tryRemove = engine::Bound();
  core::RemoveItem& _removeItem = engine::Bound();
  PlayerBackpacksManager& _playerBackpacksManager = engine::Bound();
  SelectionManager& _selection = engine::Bound();
};

}  // namespace game::items
