#include "game/progression/SkinTakePopup.hpp"

#include <algorithm>

#include "engine/scene/Describe.hpp"
#include "game/ui/Sprites.hpp"
#include "game/windows/CraftingWindows.hpp"

namespace game::progression {

COMPONENT(SkinTakePopupView)

void SkinTakePopupView::Listen(const ui::Action& onGo, const ui::Action& onClose) {
  ListenToClose(onClose);
  ListenTo(_goButton, onGo);
}

void SkinTakePopupView::SetIcon(const std::string& icon, ui::ColorType paint) {
  ui::UISupport::SetSprite(_icon, icon);
  _icon->Color = ui::PaintOf(paint).value_or(engine::Color());
}

void SkinTakePopupManager::Open(SkinTakePopupValue value) {
  _value = std::move(value);
  _view->SetDescription(
      _value.IsAlreadyBought
          ? _localization.GetText("Already.Take", _value.Price)
          : _localization.GetText("LevelUp.Descr", _localization.Get(_value.Building + ".Name")));
  _view->SetIcon(_items.Get(_value.Building).Icon, _value.SkinColor);
}

void SkinTakePopupManager::Listen() {
  _view->Listen([this] { OnGo(); }, OnBack());
}

/// Runs `OnClose`, however the popup is closed.
void SkinTakePopupManager::Hide(ui::Action onComplete) {
  AbstractWindowManager::Hide(
      [onComplete = std::move(onComplete), close = std::exchange(_value.OnClose, nullptr)] {
        onComplete();
        ui::Do(close);
      });
}

/// Selects the skin for the next building of this kind, and opens the building's recipe. If the dove can have
/// only one such building and has it already, paints that building instead.
void SkinTakePopupManager::OnGo() {
  SelectSkin();
  const std::string color(engine::NameOf(_value.SkinColor));
  if (_dove && _items.Get(_value.Building).Single && _dove->Paint(_value.Building, color)) return Close();
  _windows.Window<windows::CraftingStudiedManager, windows::CraftOpenValue>().Fire(
      {.Recipe = _value.Building});
}

void SkinTakePopupManager::SelectSkin() {
  const std::vector<SkinValue>* const skins = _skins.GetSkinsForBuilding(_value.Building);
  if (!skins) return;
  const auto skin = std::find_if(skins->begin(), skins->end(),
                                 [this](const SkinValue& each) { return each.Color == _value.SkinColor; });
  _skinsSelector.Select(_value.Building,
                        skin == skins->end() ? 0 : static_cast<int>(skin - skins->begin()) + 1);
}

}  // namespace game::progression
