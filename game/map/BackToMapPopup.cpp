#include "game/map/BackToMapPopup.hpp"

#include "engine/scene/Describe.hpp"
#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/hud/HudControlsManager.hpp"
#include "game/items/DropContainerManagerOpened.hpp"
#include "game/map/MapComplexManager.hpp"
#include "game/map/PlaceStarter.hpp"

namespace game::map {

COMPONENT(BackToMapPopupView)

void BackToMapPopupView::Listen(const ui::Action& onClose, const ui::Action& onOk) {
  ListenToClose(onClose);
  ListenTo(_ok, onOk);
}

void BackToMapPopupView::SetLoot(const std::string& text) {
  _loot->Owner().SetActive(!text.empty());
  _loot->SetText(text);
}

void BackToDovePopupManager::ShowLoot() {
  const auto [emptied, all] = _boxes.CountBoxes();
  const bool isKnown = all > 0 && _position.GetState() == core::PositionType::Island;
  _view->SetLoot(isKnown ? engine::Format("{0}: {1}/{2}", _localization.Get("Label.Loot"), emptied, all)
                         : "");
}

void BackToDovePopupManager::OpenMap() { _windows.Window<MapComplexManager>().Fire(); }

void BackToDovePopupManager::Listen() {
  ShowLoot();
  _view->Listen(OnBack(), [this] {
    Close();
    OpenMap();
  });
  _events.Event("island.goback.window.open");
}

void BackToDovePopupManager::OnReturn() {
  const core::Index island(1, _position.PlayerPosition().Kelvar.Point.Id);
  _statisticsInc.Fire("click.return.dove");
  _events.Event("dove.return");
  const auto arrive = [this, island] {
    _playerOnIsland.Fire(false, island);
    _controls.StartFlashing(true);
  };
  _startPlace.Fire({core::MapPointType::PlayerAnchor, _position.GetAnchor()}, arrive);
}

void BackToMapPopupManager::Listen() {
  ShowLoot();
  _view->Listen([this] { OnClose(); }, [this] { OnOk(); });
  _statisticsInc.Fire("window.BackToMap.open");
}

void BackToMapPopupManager::Hide(ui::Action onComplete) {
  _onOk = nullptr;
  WindowLogic::Hide(std::move(onComplete));
}

void BackToMapPopupManager::OnClose() {
  Close();
  _statisticsInc.Fire("window.BackToMap.close");
}

void BackToMapPopupManager::OnOk() {
  const ui::Action action = std::exchange(_onOk, nullptr);
  OnClose();
  items::DropContainerManagerOpened::NoSpaceWasInDrop = false;
  if (action) return action();
  if (_position.GetState() == core::PositionType::Island) _analytics.OnIslandGoBack();
  _statisticsInc.Fire("exit.on.map");
  OpenMap();
}

}  // namespace game::map
