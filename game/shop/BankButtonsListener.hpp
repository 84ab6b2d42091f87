// Opens the shop for buttons on the play screen and the map.
#pragma once

#include "game/core/AlertSignals.hpp"
#include "game/core/SharedValues.hpp"
#include "game/hud/StatusBar.hpp"
#include "game/shop/RedMarkerShop.hpp"
#include "game/windows/BankManager.hpp"

namespace game::analytics {
class AnalyticsPoldra;
}

namespace game::shop {

class BankButtonsListener {
 public:
  BankButtonsListener();

  /// Opens the mailbox when it has mail, otherwise the rubric "Best".
  void OpenShop();
  void OpenMoney() { Open("Money"); }
  void OpenOffers() { Open("Offers"); }

 private:
  void Open(const std::string& rubric);

  std::shared_ptr<core::IObserverLite<bool>> _isBusy = core::kUseActivity.Read();
  RedMarkerForModernShopManager& _marks = engine::Bound();
  analytics::AnalyticsPoldra& _analytics = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  core::AlertsShow& _alertsShow = engine::Bound();
};

}  // namespace game::shop
