// Offers small packs after a start of the game, at home and in a quiet moment. A player who has seen some
// and bought none is also offered free ones, for films.
#pragma once

#include <set>

#include "engine/base/Lasting.hpp"
#include "game/core/ExtraSettings.hpp"
#include "game/core/SharedValues.hpp"
#include "game/shop/IShopOffers.hpp"
#include "game/shop/MarketProxy.hpp"
#include "game/shop/ModernShopManager.hpp"
#include "game/shop/OfferQueue.hpp"
#include "game/store/AdvertiseShow.hpp"
#include "game/store/Products.hpp"

namespace game::quests {
class EventQuestStarter;
}

namespace game::shop {

class StartOffersManager : public engine::IInitializable {
 public:
  /// True from the start of the game until no more of these offers should come.
  static inline engine::Lasting<bool> FirstStart{false};

  StartOffersManager();
  ~StartOffersManager() { SetPriority(false); }

  void Initialize() override;

 private:
  using Offers = std::vector<const store::IAPItem*>;
  struct SaveValue {
    int PointerOnNextOffer = 0;
    int CountShowedWindows = 0;  // of packs for money
    int PointerOnNextVideoOffer = 0;
    FIELDS(SaveValue, PointerOnNextOffer, CountShowedWindows, PointerOnNextVideoOffer)
  };
  struct BuyListSaveValue {
    std::vector<std::string> List;
    FIELDS(BuyListSaveValue, List)
  };

  void Request();
  void Open();
  std::vector<std::string> Choose();
  void OnClosed();
  void OnBought(const std::string& product);
  void SetPriority(bool on);
  void Save();

  const core::ExtraSettings& _extraSettings = engine::Bound();
  const store::IAPsDataBase& _products = engine::Bound();
  const MarketProxy& _market = engine::Bound();
  const ModernShopManager& _shop = engine::Bound();
  const quests::EventQuestStarter& _eventQuests = engine::Bound();
  core::IDataService& _storage = engine::Bound();
  std::shared_ptr<core::IObserverLite<core::PositionType>> _place = core::kPlayerPosition.Read();
  store::AdvertiseShow& _films = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  OfferQueue& _queue = engine::Bound();

  SaveValue _value;
  std::vector<std::string> _bought;
  Offers _myIaps, _myVideos;
  std::set<std::string> _alreadyShow;  // packs for money that this scene has shown
  int _windowsCounter = 0, _videoWindowsCounter = 0;
  bool _hasPriority = false;
};

}  // namespace game::shop
