#include "game/windows/SpeedUpPopup.hpp"

#include <algorithm>
#include <cmath>

#include "engine/base/Clock.hpp"
#include "engine/scene/Describe.hpp"
#include "game/core/TimeUtil.hpp"
#include "game/shop/PlayersAsBuyers.hpp"

namespace game::windows {

COMPONENT(SpeedUpPopup)

void SpeedUpPopup::Listen(const ui::Action& onVideo, const ui::Action& onDublons, const ui::Action& onClose) {
  ListenTo(_video, onVideo);
  ListenTo(_dublons, onDublons);
  ListenToClose(onClose);
}

void SpeedUpPopup::SetCost(int cost) {
  _dublons->SetType(cost == 0 ? ui::CostType::Free : ui::CostType::Dublon, cost);
}

void SpeedUpPopup::SetDescription(std::function<std::string(int)> text, int seconds) {
  _text = std::move(text);
  _end = engine::clock::Real() + seconds;
  _shown = seconds;
  _description->SetText(_text(seconds));
}

void SpeedUpPopup::OnFrame() {
  const int left = std::max(0, static_cast<int>(std::ceil(_end - engine::clock::Real())));
  if (_text && std::exchange(_shown, left) != left) _description->SetText(_text(left));
}

std::string SpeedUpPopupManager::DescriptionKey() const {
  if (!_data.Description.empty()) return _data.Description;
  if (_data.DublonsCost == 0) return "Popups.SpeedUp.Description3";
  return _data.WindowType == Data::Type::WithoutVideo ? "Popups.SpeedUp.Description2"
                                                      : "Popups.SpeedUp.Description";
}

void SpeedUpPopupManager::Open(Data data) {
  _data = std::move(data);
  _view->SetVideo(_data.VideoSpeedUp);
  _view->SetCost(_data.DublonsCost);
  _view->SetDescription(
      [this](int seconds) {
        return _localization.GetText(DescriptionKey(), core::TimeUtil::GetHMS(seconds));
      },
      _data.RemainingTime);
  _view->ShowVideoButton(_data.WindowType != Data::Type::WithoutVideo &&
                         _data.RemainingTime > MIN_SECONDS_FOR_VIDEO_BUTTON &&
                         !shop::PlayersAsBuyers::IsBuyer);
}

void SpeedUpPopupManager::Listen() {
  _isOnTop = true;
  _view->Listen(UnlessOver(_data.OnVideo), UnlessOver(_data.OnDublons), OnBack());
  _statisticsHappened.Fire("window.speedUpPopup." + _data.Recipe + ".open", 1);
}

void SpeedUpPopupManager::Unlisten() {
  _isOnTop = false;
  AbstractWindowManager::Unlisten();
}

void SpeedUpPopupManager::Tick() {
  if (_isOnTop && _data.IsOver()) Close();
}

/// Makes the action do nothing once the wait is over, so that nobody pays for a wait that has just ended.
ui::Action SpeedUpPopupManager::UnlessOver(const ui::Action& action) const {
  return [=, this] {
    if (!_data.IsOver()) action();
  };
}

}  // namespace game::windows
