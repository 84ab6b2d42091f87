#include "game/stations/BedroomPanel.hpp"

#include <climits>

#include "engine/scene/Describe.hpp"
#include "game/ui/Sprites.hpp"

namespace game::stations {

COMPONENT(BedroomPanel)

void BedroomPanel::Show(const std::string& name, const std::string& description, const std::string& icon) {
  _nameLabel->SetText(name);
  _descLabel->SetText(description);
  ui::UISupport::SetSprite(_iconImage, icon);
}

void BedroomManager::Attach(engine::Object* parent) {
  _view->Attach(parent);
  _bed = _stationManager.Current->Name();
}

void BedroomManager::Listen() {
  _view->Show(_localization.Get(_bed, "Name"), _localization.Get(_bed, "Description"), _items.Get(_bed).Icon);
  _view->Listen([this] { OnSleep(); });
}

void BedroomManager::OnSleep() {
  _view->Unlisten();
  _worldTime.AddNight();
  _characteristics.Change("Temperature", {player::EffectType::to, INT_MAX});  // to 0, neither hot nor cold
  const ui::Action wakeUp = [this] {
    // Unless the player has left the bed's window.
    if (_view->Owner().IsActive()) _windows.Close<windows::BackpackManager>();
    _worldTime.AtMorning([this] { _giveMoney.GiveMoney(); });
  };
  _shading->ShowShading(wakeUp, false);
}

}  // namespace game::stations
