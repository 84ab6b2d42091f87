// What a rubric of the shop has for sale just now, and what the cards show.
#pragma once

#include "game/shop/ModernShopHelper.hpp"
#include "game/shop/ModernShopManager.hpp"

namespace game::shop {

struct ShopCard {
  enum class Shape { Small, Thing, Pack };  // the last two are wide
  struct Times {
    int Wait = 0;   // seconds until the player can get the product again; the price is hidden meanwhile
    int Clock = 0;  // seconds on a clock: until an offer ends, or the super chest is free again; 0: no clock
  };

  ProductLook Look;
  int Line = 0;
  Shape Kind = Shape::Small;
  std::function<Times()> GetTimes = nullptr;  // null for a card without times
};

class ModernShopCards {
 public:
  ModernShopCards();

  /// The cards that the rubric has now, in order of their lines.
  std::vector<ModernShopCell> GetCells(const ModernShopRubric& rubric) const;
  ShopCard GetCard(const ModernShopCell& cell);
  void Press(const ModernShopCell& cell);

 private:
  std::vector<ModernShopCell> GetOffers() const;
  bool IsShown(const ModernShopCell& cell) const;
  int GetTimeLeft(const std::string& product) const;

  ModernShopManager& _shop = engine::Bound();
  const ModernShopMail& _mail = engine::Bound();
  const ModernShopHelper& _helper = engine::Bound();
  const store::IAPsDataBase& _products = engine::Bound();
  const items::Items& _items = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  engine::All<IShopOffers> _offers = engine::Bound();
};

}  // namespace game::shop
