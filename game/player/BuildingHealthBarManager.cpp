#include "game/player/BuildingHealthBarManager.hpp"

#include <algorithm>

namespace game::player {

void BuildingHealthBarManager::Show(const std::string& name, std::function<int()> hits) {
  if (!_view) return;
  if (!_panel) {
    _panel = _view->Create();
    _panel->SetMaxHp(static_cast<float>(_settings.HitsForDestroy));
    _panel->Disable = true;
  }
  _panel->Owner().SetActive(true);
  if (name != _lastName) {
    _panel->InitBuilding(name);
    _panel->SetName(name + ".Name");
    _lastName = name;
  }
  _hits = std::move(hits);
  Step();
}

void BuildingHealthBarManager::Hide() {
  if (_panel) _panel->Owner().SetActive(false);
  _hits = nullptr;
}

void BuildingHealthBarManager::Step() {
  if (!_hits) return;
  const int hits = _hits();
  if (hits == 0) return Hide();
  const auto left = static_cast<float>(std::max(_settings.HitsForDestroy - hits, 0));
  if (left != _panel->Hp()) _panel->SetCurrentHp(left);
}

}  // namespace game::player
