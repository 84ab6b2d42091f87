// Sells packs of black water to a player who has none left.
#pragma once

#include "game/analytics/AbTestManager.hpp"
#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/core/DublonSignals.hpp"
#include "game/core/ExtraSettings.hpp"
#include "game/player/BlackWaterManager.hpp"
#include "game/player/PlayerManager.hpp"
#include "game/shop/InappRestoreManager.hpp"
#include "game/shop/MarketProxy.hpp"
#include "game/shop/ModernShopCellView.hpp"
#include "game/store/Products.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/List.hpp"
#include "game/ui/WindowBases.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::player {

struct BlackWaterPack {
  int Amount = 0;
  std::string Cost;
  bool Coin = true;  // the price is in the premium currency, else in the store's
  FIELDS(BlackWaterPack, Amount, Cost, Coin)
};

class BlackWaterBuyWindow : public ui::SlidingWindowPrefab {
 public:
  void Show(const std::vector<BlackWaterPack>& packs) { _packs->Show(packs); }
  using SlidingWindowPrefab::Show;
  void Listen(const std::function<void(int)>& onPack, const ui::Action& onClose) {
    ListenTo(_packs, onPack);
    ListenToClose(onClose);
  }

 private:
  engine::Ref<ui::List> _packs;
  FIELDS(BlackWaterBuyWindow, _packs)
};

struct MissingGold {
  std::string Pack, Text;  // the offered product, and the message about it
  ui::Action OnBuy;
};

/// Tells how much gold is missing and offers some, before the store asks for money.
class MissingGoldManager : public ui::AbstractWindowManager<shop::OfferView>,
                           public ui::IPopUp,
                           public ui::IOpen<MissingGold> {
 public:
  void Open(MissingGold value) override;
  void Listen() override { _view->Listen(_onBuy, OnBack()); }

 private:
  const store::IAPsDataBase& _products = engine::Bound();
  shop::MarketProxy& _market = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  ui::Action _onBuy;
};

class BlackWaterBuyManager : public engine::Alive,
                             public ui::AbstractWindowManager<BlackWaterBuyWindow>,
                             public ui::IPopUp {
 public:
  BlackWaterBuyManager();

  void Show() override;
  void Listen() override;

 private:
  void OnBuy(const store::IAPItem& item);
  void BuyForDublons(const store::IAPItem& item);
  /// Offers a pack of dublons that covers what is missing. False if nothing is missing, or if no pack on sale
  /// is enough.
  bool OfferMissing(const store::IAPItem& item);
  void BuyMissing(const std::string& pack, const store::IAPItem& item);
  void Give(const store::IAPItem& item);
  void OnRestore(const store::Goods& goods);

  std::vector<store::IAPItem> _myItems;
  shop::MarketProxy& _marketProxy = engine::Bound();
  BlackWaterManager& _blackWaterManager = engine::Bound();
  core::DublonSignals& _dublonSignals = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  const core::ExtraSettings& _extraSettings = engine::Bound();
  analytics::AbTestManager& _abTests = engine::Bound();
  PlayerManager& _players = engine::Bound();
  const store::IAPsDataBase& _products = engine::Bound();
  analytics::AnalyticsPoldra& _analytics = engine::Bound();
};

}  // namespace game::player
