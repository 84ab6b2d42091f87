#include "game/stations/BuyMoreWindow.hpp"

#include <algorithm>

#include "engine/scene/Describe.hpp"
#include "game/core/TimeUtil.hpp"

namespace game::stations {
namespace {

constexpr int kHour = 60 * 60, kDay = 24 * kHour;

}  // namespace

COMPONENT(BuyMoreView)

void BuyMoreView::Listen(const std::function<void(int)>& onBuy, const ui::Action& onClose) {
  ListenTo(_places, onBuy);
  ListenToClose(onClose);
}

std::string BuyMoreManager::PrintTime(int seconds, ui::LocalizationManager& localization) {
  const bool isDays = seconds >= kDay;
  const int number = seconds / (isDays ? kDay : kHour);
  const int form = number == 1 ? 1 : number == 2 ? 2 : 3;
  return std::to_string(number) + " " +
         localization.Get("BuyProcessWindow", (isDays ? "Day" : "Hour") + std::to_string(form));
}

std::string BuyMoreManager::PrintLeft(int seconds, ui::LocalizationManager& localization) {
  return seconds < kDay ? core::TimeUtil::GetHMS(seconds) : PrintTime(seconds, localization);
}

void BuyMoreManager::Open(ui::Action onBought) {
  _onBought = std::move(onBought);
  std::vector<PlaceForSale> places;
  for (const ProcessTimer& timer : _processes.GetTimers())
    places.push_back({PrintTime(timer.Time, _localization), timer.Cost > 0 ? std::to_string(timer.Cost) : "",
                      timer.Cost > 0, timer.Cost == 0});
  _view->Show(places);
}

void BuyMoreManager::Listen() {
  _view->Listen([this](int timer) { OnClick(timer); }, OnBack());
}

void BuyMoreManager::OnClick(int timer) {
  const auto buy = [this, timer] {
    const int before = _processes.GetMax();
    _processes.BuyProcess(timer);
    if (_processes.GetMax() == before) return;
    Close();
    ui::Do(std::exchange(_onBought, nullptr));
  };
  if (_processes.GetTimers()[timer].Cost > 0) return buy();
  _films.ShowVideo("addprocess", [buy](store::AdvertiseShow::Result result) {
    if (result == store::AdvertiseShow::Result::Success) buy();
  });
}

}  // namespace game::stations
