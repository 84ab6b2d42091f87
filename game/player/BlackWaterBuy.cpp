#include "game/player/BlackWaterBuy.hpp"

#include <algorithm>

#include "engine/base/Text.hpp"
#include "engine/scene/Describe.hpp"
#include "game/shop/DublonOffersManager.hpp"

namespace game::player {
namespace {

constexpr const char* kSeller = "BlackWaterBuyWindow";

}  // namespace

COMPONENT(BlackWaterBuyWindow)

BlackWaterBuyManager::BlackWaterBuyManager() {
  for (const store::IAPItem& item : _products.List)
    if (engine::Contains(item.Uid, "black_water")) _myItems.push_back(item);
  engine::Bound<shop::InappRestoreManager>().Listen(kSeller, this,
                                                    [this](const store::Goods& goods) { OnRestore(goods); });
}

void BlackWaterBuyManager::Show() {
  std::vector<BlackWaterPack> packs;
  for (const store::IAPItem& item : _myItems) {
    const bool isForDublons = item.CostDublon > 0;
    packs.push_back({item.Rewards.at(0).Amount,
                     isForDublons ? std::to_string(item.CostDublon) : _marketProxy.Price(item.Uid),
                     isForDublons});
  }
  _view->Show(packs);
  AbstractWindowManager::Show();
  _analytics.OtherOffersShow("BlackWater");
}

void BlackWaterBuyManager::Listen() {
  _view->Listen([this](int pack) { OnBuy(_myItems[pack]); }, OnBack());
}

void BlackWaterBuyManager::OnBuy(const store::IAPItem& item) {
  if (item.CostDublon > 0) return BuyForDublons(item);
  const auto onComplete = [this, &item](const store::Goods&, store::Response response) {
    if (store::IsSuccess(response)) Give(item);
  };
  _marketProxy.Buy(item.Uid, onComplete, "game_over_scene", kSeller);
}

void BlackWaterBuyManager::BuyForDublons(const store::IAPItem& item) {
  if (BuyMissing(item)) return;
  bool isPaid = false;
  _dublonSignals.DublonSubtract.Fire(
      {.Value = item.CostDublon, .OnEnough = [&] { isPaid = true; }, .Placement = "black_water"});
  if (!isPaid) return;
  _analytics.PurchaseForDublon(item.Uid);
  Give(item);
}

bool BlackWaterBuyManager::BuyMissing(const store::IAPItem& item) {
  using Offers = shop::DublonOffersManager;
  const int missing = item.CostDublon - _players.GetPlayerJson()->Dublon;
  if (missing <= 0) return false;
  const auto& packs = _extraSettings.DublonOffers(_abTests.GetGroupForTest("offer_dublon"));
  const auto pack = std::ranges::find_if(packs, [&](const std::string& uid) {
    const store::IAPItem* const product = _products.Get(uid);
    return product && Offers::DublonsIn(product->Rewards) >= missing && _marketProxy.IsCanBuy(uid);
  });
  if (pack == packs.end()) return false;
  const auto onComplete = [this, &item](const store::Goods& goods, store::Response response) {
    if (!store::IsSuccess(response)) return;
    _dublonSignals.DublonAdd.Fire(Offers::DublonsIn(goods.Reward), "shop.purchase");
    BuyForDublons(item);
  };
  _marketProxy.Buy(*pack, onComplete, "dublon_offer_window", kSeller);
  return true;
}

/// Stored in one go with what was paid.
void BlackWaterBuyManager::Give(const store::IAPItem& item) {
  _blackWaterManager.Add(item.Rewards.at(0).Amount);
  _windows.Close<BlackWaterBuyManager>();
}

/// Gold that comes late is the player's to spend.
void BlackWaterBuyManager::OnRestore(const store::Goods& goods) {
  const auto item = std::ranges::find(_myItems, goods.Uid, &store::IAPItem::Uid);
  if (item != _myItems.end()) return Give(*item);
  _dublonSignals.DublonAdd.Fire(shop::DublonOffersManager::DublonsIn(goods.Reward), "shop.purchase");
}

}  // namespace game::player
