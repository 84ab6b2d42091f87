#include "game/shop/PlayersAsBuyers.hpp"

#include "game/core/PlayerSignals.hpp"
#include "game/shop/MarketProxy.hpp"
#include "game/startup/Geo.hpp"

namespace game::shop {

PlayersAsBuyers::PlayersAsBuyers() {
  engine::Bound<MarketProxy>().ListenOneBuy([this] { Refresh(); });
  engine::Bound<core::LevelUpSignal>().Listen(this, &PlayersAsBuyers::OnLevelUp);
  IsBuyer = *MarketProxy::IS_ONE_BUY;
}

void PlayersAsBuyers::OnLevelUp(int level) {
  _playerLevel = level;
  Refresh();
}

bool PlayersAsBuyers::CheckForBuyer() const {
  constexpr int kTier1 = 100, kTier2 = 7;  // below these levels all players count as buyers
  if (MarketProxy::IS_ONE_BUY || !startup::Geo::IsTierKnown) return *MarketProxy::IS_ONE_BUY;
  switch (*startup::Geo::Tier) {
    case core::TierType::Tier1:
      return _playerLevel < kTier1;
    case core::TierType::Tier2:
      return _playerLevel < kTier2;
    case core::TierType::Tier3:
      return false;
  }
  return false;
}

}  // namespace game::shop
