// What windows show of a product.
#pragma once

#include "game/items/Items.hpp"
#include "game/shop/FundedBox.hpp"
#include "game/shop/LootBoxes.hpp"
#include "game/shop/MarketProxy.hpp"
#include "game/shop/ModernShopData.hpp"
#include "game/ui/Localization.hpp"

namespace game::shop {

/// Windows leave out empty texts and lists.
struct ProductLook {
  struct Thing {
    const items::Item* Item = nullptr;
    int Quantity = 0;
  };

  std::string Icon, Count, Name, Text;
  bool IsGold = false;        // nothing but the premium currency
  std::string Hint;           // the item that the picture tells about when it is pressed
  std::vector<Thing> Things;  // the contents, unless they are a single thing
  std::string Box;            // the kind of box that the info button explains; "" hides this button
  std::string Price, OldPrice;
  bool Coin = false, Film = false;  // the picture beside the price
  int Discount = 0;                 // in percent
  std::string Ribbon;
  engine::Color RibbonColor;

  void SetPicture(const Thing& thing);
};

class ModernShopHelper {
 public:
  using Thing = ProductLook::Thing;

  ProductLook GetLook(const store::IAPItem& iap, TypeRibbon ribbon = TypeRibbon::None) const;
  /// All that is or may be inside. Loot boxes and super chests have the rarest prize first. Empty when the
  /// product is a single thing.
  std::vector<Thing> GetThings(const store::IAPItem& iap) const;

  // Unknown products have no icon, texts or rewards ("", 0 or an empty list), and the cost "-".
  std::string GetIcon(const std::string& marketUid) const;
  int GetQuantity(const std::string& marketUid) const;  // of the first thing in it
  std::string GetHeader(const std::string& marketUid) const;
  std::string GetMainText(const std::string& marketUid) const;
  std::vector<Thing> GetRewards(const std::string& marketUid) const;
  const store::IAPItem* GetIapItem(const std::string& marketUid) const { return _products.Get(marketUid); }
  std::string GetCost(const std::string& marketUid) const { return _market.Price(marketUid); }

  /// The first product with nothing but this item, or "". Only tests call it yet.
  std::string FindIAPForItem(const std::string& item) const;
  /// The first product that contains this item, of kind `type` if given. Only tests call it yet.
  const store::IAPItem* FindIAPForItemAnySlot(const std::string& item,
                                              std::optional<store::IAPsType> type = std::nullopt) const;

  /// In percent; 0 for a product without an old price.
  static int GetDiscount(const store::IAPItem& iap);
  int GetDiscount(const std::string& iapUid) const {
    const store::IAPItem* const iap = _products.Get(iapUid);
    return iap ? GetDiscount(*iap) : 0;
  }
  std::string GetOldPrice(const store::IAPItem& iap, const store::Goods& goods) const;

 private:
  void SetPrice(ProductLook& look, const store::IAPItem& iap) const;
  void SetRibbon(ProductLook& look, const store::IAPItem& iap, TypeRibbon ribbon) const;

  const store::IAPsDataBase& _products = engine::Bound();
  const store::GoodsDataBase& _goods = engine::Bound();
  const LootBoxes& _boxes = engine::Bound();
  const FundedBoxContainer& _fund = engine::Bound();
  const world::DropContainers& _chests = engine::Bound();
  const ModernShopData& _shop = engine::Bound();
  const items::Items& _items = engine::Bound();
  MarketProxy& _market = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
};

}  // namespace game::shop
