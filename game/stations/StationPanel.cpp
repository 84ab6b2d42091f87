#include "game/stations/StationPanel.hpp"

#include "engine/base/Text.hpp"

namespace game::stations {

void UIStationAbstractPanel::Listen(const std::string& title, const ui::Action& onCollect,
                                    const ui::Action& onSpeedUp) {
  _headerLabel->SetText(title);
  if (_takeAll) ListenTo(_takeAll, onCollect);
  if (_speedUp) ListenTo(_speedUp, onSpeedUp);
}

void UIStationAbstractPanel::SetBonus(const std::string& name, int percent) {
  if (!_bonuses) return;
  _bonuses->SetText(percent > 0 ? engine::Format("{0} <color=#71D316>+ {1}%</color>", name, percent) : "");
}

}  // namespace game::stations
