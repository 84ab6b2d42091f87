#include "game/player/BuildingHealthBarManager.hpp"

#include <algorithm>

namespace game::player {

void BuildingHealthBarManager::Show(const std::string& name, int hits, std::function<bool()> isOver) {
  if (!_view) return;
  if (!_panel) {
    _panel = _view->Create();
    _panel->SetMaxHp(static_cast<float>(_settings.HitsForDestroy));
    _panel->Disable = true;
  }
  _panel->Owner().SetActive(true);
  _panel->SetCurrentHp(static_cast<float>(std::max(_settings.HitsForDestroy - hits, 0)));
  if (name != _lastName) {
    _panel->InitBuilding(name);
    _panel->SetName(name + ".Name");
    _lastName = name;
  }
  _isOver = std::move(isOver);
}

void BuildingHealthBarManager::Hide() {
  if (_panel) _panel->Owner().SetActive(false);
  _isOver = nullptr;
}

}  // namespace game::player
