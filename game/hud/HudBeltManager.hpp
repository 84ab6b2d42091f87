// The belt on the play screen, a hotbar. Its first cells are what the action buttons use.
#pragma once

#include "game/core/CraftSignals.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/core/ScreenSignals.hpp"
#include "game/hud/HudPanelManager.hpp"
#include "game/items/ItemCell.hpp"
#include "game/items/SelectionManager.hpp"

namespace game::hud {

class UIHudBeltPanel : public ui::AbstractPanel {
 public:
  void Inject(const player::WeaponModels& weaponModels) { _weaponModels = &weaponModels; }

  void Initialize(std::shared_ptr<items::IStorage> storage);
  void Listen(const std::function<void(int)>& onBelt) { ListenTo(_belt, onBelt); }
  void Refresh() { _belt->Refresh(); }
  /// Shows how often the weapon in this cell can still be fired.
  void ShowRounds(size_t cell, int rounds) {
    if (items::UIItemCell* const shown = _belt->Cell(cell)) shown->SetAmount(rounds);
  }
  /// The weapon in the selected cell; none for bows, firearms and tools.
  const player::WeaponModel* PressCellWeapon() const;

 private:
  engine::Ref<items::UIContainerDisplay> _belt;
  std::shared_ptr<items::IStorage> _beltStorage;
  const player::WeaponModels* _weaponModels = nullptr;
  FIELDS(UIHudBeltPanel, _belt)
};

class HudBeltManager : public ui::AbstractPanelManager<UIHudBeltPanel, IHud> {
 public:
  HudBeltManager();

  std::string Uid() const override { return "Belt"; }
  void Listen() override;
  void Unlisten() override;

  /// Selects the item when the play screen comes back, if the belt now has the item or room for it.
  void OnBelt(const items::Item& item);
  const player::WeaponModel* PressCellWeapon() const { return _view->PressCellWeapon(); }
  /// The first cell with a hook, or -1.
  int GetHookIndex() const;
  std::string GetSelectedItem() const;  // the item's uid, or ""
  bool PressOnItem(const std::string& uid) const { return Storage().Find(uid) != nullptr; }

  void SelectItem(const items::Item& item);
  void DeselectItem();

 private:
  void OnSwimming(bool isSwim) { _isSwim = isSwim; }
  void OnHideBeltBar(bool hide);
  void Refresh() { _view->Refresh(); }
  void OnBelt(int index);
  void Select();

  items::IStorage& Storage() const { return *_belt.Storage; }
  const items::Item* ItemIn(int index) const;
  int IndexOf(const std::string& item) const;  // -1 without it

  items::CellContainer& _belt = engine::Bound("Belt");
  items::SelectionManager& _selectionManager = engine::Bound();
  bool _isSwim = false;
  int _itemSelected = 0;    // the chosen cell, -1: none
  std::string _needSelect;  // the item to select at the next `Listen`
  bool _listen = false;
};

}  // namespace game::hud
