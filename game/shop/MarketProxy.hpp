// The one door to the store for windows and offers.
#pragma once

#include <functional>
#include <map>

#include "engine/container/Life.hpp"
#include "engine/services/Outside.hpp"
#include "game/analytics/Analytics.hpp"
#include "game/core/DataService.hpp"
#include "game/save/InternetReachability.hpp"
#include "game/shop/InappRestoreManager.hpp"
#include "game/store/MarketController.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::shop {

class MarketProxy : public engine::ITickable {
 public:
  using OnComplete = std::function<void(const store::Goods&, store::Response)>;

  MarketProxy();

  /// `placement` is for the analytics. A purchase that completes only after a restart reaches whoever listens
  /// at `restorePlace`.
  void Buy(const std::string& uid, OnComplete onComplete, const std::string& placement,
           const std::string& restorePlace);
  static constexpr const char* kUnknown = "-";
  /// As the store writes it, or `kUnknown`.
  std::string Price(const std::string& uid) const;

  void Tick() override;

 private:
  /// What has to outlast a restart.
  struct Beginning {
    std::string Uid, Place;
    FIELDS(Beginning, Uid, Place)
  };
  struct Purchases {
    std::vector<Beginning> Begun;    // not ended yet
    std::vector<std::string> Given;  // transactions whose goods the player has
    FIELDS(Purchases, Begun, Given)
  };

  void Complete(const store::MarketController::Ending& ending);
  /// The place where it was begun.
  static std::string TakePlace(Purchases& purchases, const std::string& uid);
  void Confirm(const std::string& uid);

  store::MarketController& _market = engine::Bound();
  const store::IAPsDataBase& _products = engine::Bound();
  InappRestoreManager& _restore = engine::Bound();
  core::IDataService& _data = engine::Bound();
  engine::Outside& _outside = engine::Bound();
  analytics::AnalyticsPoldra& _analytics = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  save::IInternetReachability* _internet = engine::Bound();

  struct Buyer {
    OnComplete Complete;
    std::string Placement;
  };
  std::map<std::string, Buyer> _buyers;  // by what they buy
};

}  // namespace game::shop
