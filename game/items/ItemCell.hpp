// Cells that show an item and can be pressed, such as those of the belt in play, and a row of them.
#pragma once

#include "engine/interface/Controls.hpp"
#include "engine/scene/Template.hpp"
#include "game/items/DurabilityWatcher.hpp"
#include "game/player/WeaponModels.hpp"
#include "game/ui/Action.hpp"

namespace game::items {

class UIItemCell : public engine::Component {
 public:
  void Inject(player::WeaponModels* weapons) { _weapons = weapons; }

  /// Adds a callback. All of them run at a click, until `Unlisten`.
  virtual void Listen(ui::Action onClick);
  void Listen(int index, std::function<void(int)> onClick);
  virtual void Unlisten();
  virtual void OnClick();

  virtual void Set(const CellRef& cell);
  virtual void Clear();
  virtual void Select() { IsSelected = true; }
  virtual void Deselect() { IsSelected = false; }
  void RefreshHealth(float durability);
  void SetAmount(int amount) { _amount->SetText(std::to_string(amount)); }

  bool IsSelected = false;

 private:
  void OnClick(engine::PointerEvent&) override { OnClick(); }

  engine::Ref<engine::Image> _icon, _background, _bar;
  engine::Ref<engine::Slider> _health;
  engine::Gradient _healthColor;
  engine::Ref<engine::Label> _amount;
  engine::Ref<engine::Object> _weaponIcons;
  FIELDS(UIItemCell, _icon, _background, _bar, _health, _healthColor, _amount, _weaponIcons)

  int _index = 0;
  std::vector<std::function<void(int)>> _onClickInt;
  std::vector<ui::Action> _onClick;
  player::WeaponModels* _weapons = nullptr;
  DurabilityWatcher _durability;
};

/// Shows `count` cells and clears them. `make` adds missing cells, and those beyond `count` are hidden until
/// their next use.
template <class Cell, class Make>
void ShowCells(std::vector<engine::Ref<Cell>>& cells, int count, Make make) {
  for (int index = 0; index < count; ++index) {
    if (index == static_cast<int>(cells.size())) cells.emplace_back(make());
    if (!cells[index]) continue;
    cells[index]->Clear();
    cells[index]->Owner().SetActive(true);
  }
  for (size_t index = count; index < cells.size(); ++index)
    if (cells[index]) cells[index]->Owner().SetActive(false);
}

class UIContainerDisplay : public engine::Component {
 public:
  void Inject(engine::Container& di) { _di = &di; }

  void Initialize(std::shared_ptr<IStorage> storage);
  void Refresh();
  void Listen(const std::function<void(int)>& onClick);
  void Unlisten();
  UIItemCell* Cell(size_t index) const { return index < _cells.size() ? _cells[index].Get() : nullptr; }

 private:
  engine::TemplateRef _prefab;
  FIELDS(UIContainerDisplay, _prefab)

  std::shared_ptr<IStorage> _storage;
  std::vector<engine::Ref<UIItemCell>> _cells;
  engine::Container* _di = nullptr;
};

}  // namespace game::items
