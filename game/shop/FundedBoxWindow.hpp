// Sells the Traveller's Fund, and shows what is in it by now.
#pragma once

#include "game/progression/ExpData.hpp"
#include "game/shop/FundedBox.hpp"
#include "game/shop/MarketProxy.hpp"
#include "game/shop/ModernShopCellView.hpp"
#include "game/shop/ModernShopMail.hpp"

namespace game::shop {

class FundedBoxShop : public engine::Alive {
 public:
  static constexpr const char* SAVE_KEY = "funded.box.already.buy";

  FundedBoxShop();

  bool IsBuy() const { return _dataService.GetBool(SAVE_KEY); }
  std::string GetIapUid(int level) const { return GetProduct(level).Uid; }
  std::string GetPrice(int level) const { return _market.Price(GetIapUid(level)); }
  std::string GetIcon() const { return GetProduct(1).Icon_id; }
  /// Buys the box with the prizes that it has now.
  void Buy();

 private:
  /// The price rises every few levels, and each price is a product of its own.
  const store::IAPItem& GetProduct(int level) const;
  std::vector<store::Valuable> GetPrizes() const;
  void Give(const std::vector<store::Valuable>& prizes);

  const FundedBoxContainer& _container = engine::Bound();
  const store::IAPsDataBase& _products = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  MarketProxy& _market = engine::Bound();
  ModernShopMail& _mail = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  ui::WindowsOpenSequencer& _sequencer = engine::Bound();
};

class FundedBoxWindow : public ui::SlidingWindowPrefab {
 public:
  /// Slots without a prize are locked. `next` is the prize of the next level, or null.
  void SetItems(const FundedBoxContainer::Prizes& prizes, const items::Items& items, const items::Item* next);
  void SetPrice(const std::string& text) { _price->SetText(text); }
  void SetExp(int current, int max);
  void Listen(const ui::Action& onClose, const ui::Action& onBuy);

 private:
  std::vector<engine::Ref<items::UIUpgradableResultSlot>> _slots;
  std::vector<engine::Ref<engine::Object>> _locks;
  engine::Ref<items::UIUpgradableResultSlot> _next;
  engine::Ref<engine::Object> _nextLevel;
  engine::Ref<engine::Label> _price, _exp;
  engine::Ref<engine::Slider> _bar;
  engine::Ref<ui::UISimpleButton> _buy;
  FIELDS(FundedBoxWindow, _slots, _locks, _next, _nextLevel, _price, _exp, _bar, _buy)
};

class FundedBoxWindowManager : public ui::AbstractWindowManager<FundedBoxWindow>, public ui::IPopUp {
 public:
  void Show() override;
  void Listen() override;

 private:
  const FundedBoxContainer& _container = engine::Bound();
  FundedBoxShop& _shop = engine::Bound();
  player::PlayerManager& _players = engine::Bound();
  const progression::ExpData& _levels = engine::Bound();
  const items::Items& _items = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
};

}  // namespace game::shop
