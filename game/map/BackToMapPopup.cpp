#include "game/map/BackToMapPopup.hpp"

#include "engine/scene/Describe.hpp"
#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/items/DropContainerManagerOpened.hpp"
#include "game/map/MapComplexManager.hpp"

namespace game::map {

COMPONENT(BackToMapPopupView)

void BackToMapPopupView::Listen(const ui::Action& onClose, const ui::Action& onOk) {
  HearClose(onClose);
  Hear(_ok, onOk);
}

void BackToMapPopupView::SetLoot(const std::string& text) {
  _loot->Owner().SetActive(!text.empty());
  _loot->SetText(text);
}

/// How much the island still holds, for whoever was about to forget a box.
std::string BackToMapPopupManager::Loot() {
  const auto [emptied, all] = _boxes.CountBoxes();
  if (all == 0 || _position.GetState() != core::PositionType::Island) return "";
  return _localization.Get("Label.Loot") + ": " + std::to_string(emptied) + "/" + std::to_string(all);
}

void BackToMapPopupManager::Listen() {
  _view->SetLoot(Loot());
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
  _windows.Window<MapComplexManager>().Fire();
}

}  // namespace game::map
