// Offers material to mend the dove after a shark has bitten off a piece.
#pragma once

#include "game/core/ExtraSettings.hpp"
#include "game/core/Statistics.hpp"
#include "game/shop/ModernShopCellView.hpp"
#include "game/shop/ModernShopManager.hpp"
#include "game/shop/OfferQueue.hpp"

namespace game::shop {

/// Offers the product with which the window is opened. Closes by itself when the product is bought or the
/// time on the clock is over.
class ThreeItemsInAppManager : public ui::AbstractWindowManager<OfferView>,
                               public ui::IPopUp,
                               public ui::IPausesTime,
                               public ui::IOpen<std::string>,
                               public engine::ITickable {
 public:
  ThreeItemsInAppManager();

  void Open(std::string iapUid) override;
  void Listen() override;
  void Unlisten() override;
  void Tick() override;

 private:
  void OnGot(const std::string& product);

  const ModernShopHelper& _helper = engine::Bound();
  ModernShopManager& _shopManager = engine::Bound();
  const core::ExtraSettings& _extraSettings = engine::Bound();
  std::string _iapUid;
  double _closeTimer = 0;  // when the window closes by itself, in real time
  bool _isOnTop = false;
};

class ThreeItemsStarter : public engine::Alive {
 public:
  ThreeItemsStarter();

 private:
  void OnEvent(const std::string& key, int);
  void Present();

  static constexpr const char* kProduct = "mending_set";
  static inline engine::Lasting<bool> _isOffered{false};  // since the game was started

  const MarketProxy& _market = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  OfferQueue& _queue = engine::Bound();
  bool _isWaiting = false;
};

}  // namespace game::shop
