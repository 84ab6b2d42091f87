#include "game/windows/SpeedUpPopup.hpp"

#include "engine/scene/Describe.hpp"
#include "game/core/TimeUtil.hpp"
#include "game/shop/PlayersAsBuyers.hpp"

namespace game::windows {

COMPONENT(SpeedUpPopup)

void SpeedUpPopup::Listen(const ui::Action& onVideo, const ui::Action& onDublons, const ui::Action& onClose) {
  Hear(_video, onVideo);
  Hear(_dublons, onDublons);
  HearClose(onClose);
}

void SpeedUpPopup::Set(int cost, const std::string& description) {
  _description->SetText(description);
  _dublons->SetType(cost == 0 ? ui::CostType::Free : ui::CostType::Dublon, cost);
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
  _view->Set(_data.DublonsCost,
             _localization.GetText(DescriptionKey(), core::TimeUtil::GetHMS(_data.RemainingTime)));
  _view->ShowVideoButton(_data.WindowType != Data::Type::WithoutVideo &&
                         _data.RemainingTime > MIN_SECONDS_FOR_VIDEO_BUTTON &&
                         !shop::PlayersAsBuyers::IsBuyer);
}

void SpeedUpPopupManager::Listen() {
  _view->Listen([this] { ui::Do(_data.OnVideo); }, [this] { ui::Do(_data.OnDublons); }, OnBack());
  _statisticsHappened.Fire("window.speedUpPopup." + _data.Recipe + ".open", 1);
}

}  // namespace game::windows
