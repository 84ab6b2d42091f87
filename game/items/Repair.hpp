// Tools and clothes wear down. The inventory window offers to mend the selected one, for materials or a film.
#pragma once

#include "game/items/PlayerBackpacksManager.hpp"
#include "game/items/SelectionManager.hpp"
#include "game/shop/TryRemoveItems.hpp"
#include "game/store/AdvertiseShow.hpp"
#include "game/items/ResultSlot.hpp"
#include "game/ui/WindowsController.hpp"
#include "game/windows/Panels.hpp"

namespace game::items {

/// What the repair of a worn item costs, beside the inventory.
class RepairPanelView : public ui::AbstractPanel {
 public:
  void Listen(ui::Action onRepairForVideo, ui::Action onRepairForIngridients, ui::Action onBack);
  void Unlisten() override;
  /// With how many of each ingredient the container holds.
  void Set(const std::string& icon, const std::vector<core::Ingredient>& ingredients,
           const StackContainer& container);

 private:
  engine::Ref<engine::Image> _icon;
  std::vector<engine::Ref<UIUpgradableResultSlot>> _slots;
  engine::Ref<ui::UISimpleButton> _forVideo, _forIngridients, _back;
  FIELDS(RepairPanelView, _icon, _slots, _forVideo, _forIngridients, _back)
};

/// Opens the panel for an item, and leaves it.
class RepairManager {
 public:
  explicit RepairManager(ui::WindowsController& windows)
      : _backpack(windows.Window<windows::BackpackManager, std::string>()) {}

  void Open(CellRef cell);
  void Back() const { _backpack.Fire("InventoryInfoNEW"); }
  const CellRef& GetCell() const { return _cell; }

 private:
  const ui::OpenSignal<windows::BackpackManager, std::string> _backpack;
  CellRef _cell;
};

class RepairPanelManager : public windows::IBackpack {
 public:
  RepairPanelManager(RepairManager& repair, RepairPanelView& view, store::AdvertiseShow& advertise,
                     shop::TryRemoveItems& tryRemove, core::RemoveItem& removeItem,
                     PlayerBackpacksManager& playerBackpacksManager, SelectionManager& selection);

  std::string Uid() const override { return "Repair"; }
  void Attach(engine::Object* parent) override { _view->Attach(parent); }
  void Detach() override { _view->Detach(); }
  void Listen() override;
  void Unlisten() override;

  /// What the worn item costs now, cheaper for who has learned to mend.
  static std::vector<core::Ingredient> GetPrice(const Cell& cell);

 private:
  void RepairForVideo();
  void RepairForIngredients();
  void Repair(const CellRef& cell);

  RepairManager& _repair;
  engine::Ref<RepairPanelView> _view;
  store::AdvertiseShow& _advertise;
  shop::TryRemoveItems& _tryRemove;
  core::RemoveItem& _removeItem;
  PlayerBackpacksManager& _playerBackpacksManager;
  SelectionManager& _selection;
};

}  // namespace game::items
