#include "game/store/Products.hpp"

#include "engine/base/Log.hpp"
#include "engine/scene/Asset.hpp"

namespace game::store {

void ExpectProduct(engine::JsonReader& reader, const std::string& uid) {
  if (!engine::Asset<IAPsDataBase>("IAPsDataBase").Get(uid)) reader.Complain("a product that there is");
}

/// Complains when a product's two prices differ: the player pays `_price`, but discounts are told from
/// `inapp_cost`.
void ReadValue(engine::JsonReader& reader, IAPItem& product) {
  reader.Fields(product);
  if (product.Type != IAPsType::Purchase || product._price == product.inapp_cost) return;
  if (!reader.Enter("_price")) return;
  reader.Complain("the price that inapp_cost tells");
  reader.Leave();
}

int IAPsDataBase::GetIndex(const std::string& uid) const {
  if (const IAPItem* const item = Get(uid)) return static_cast<int>(item - List.data());
  engine::LogError("[Poldra] Покупка не найдена!");
  return -1;
}

std::vector<const IAPItem*> IAPsDataBase::GetLootBoxes(const std::string& uid) const {
  const std::string kind = uid.substr(0, uid.find('.')) + ".";
  std::vector<const IAPItem*> packs;
  for (const IAPItem& item : List)
    if (item.Uid.starts_with(kind)) packs.push_back(&item);
  return packs;
}

GoodsDataBase::GoodsDataBase() {
  const IAPsDataBase& products = engine::Bound();
  for (const IAPItem& item : products.List)
    _list.push_back({item.Uid, item.consumable, item._price, item.Rewards});
}

MarketUidsDataBase::MarketUidsDataBase() {
  const IAPsDataBase& products = engine::Bound();
  for (const IAPItem& item : products.List)
    if (!item.android_product_id.empty()) _list.push_back({item.Uid, item.android_product_id, item._price});
}

const MarketUid* MarketUidsDataBase::ByProduct(const std::string& platformUid) const {
  const auto found = std::ranges::find(_list, platformUid, &MarketUid::PlatformUid);
  return found == _list.end() ? nullptr : &*found;
}

}  // namespace game::store
