#include "game/player/BlackWaterBuy.hpp"

#include <algorithm>

#include "engine/base/Text.hpp"
#include "engine/scene/Describe.hpp"
#include "game/shop/DublonOffersManager.hpp"

namespace game::player {
namespace {

using Offers = shop::DublonOffersManager;

constexpr const char* kSeller = "BlackWaterBuyWindow";

}  // namespace

COMPONENT(BlackWaterBuyWindow)

void MissingGoldManager::Open(MissingGold value) {
  const store::IAPItem& pack = *_products.Get(value.Pack);
  _view->Set({.Icon = pack.Icon_id,
              .Count = std::to_string(Offers::DublonsIn(pack.Rewards)),
              .Name = _localization.Get(pack.name_lang_key),
              .Text = std::move(value.Text),
              .IsGold = true,
              .Price = _market.Price(pack.Uid)});
  _onBuy = std::move(value.OnBuy);
}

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
  if (OfferMissing(item)) return;
  bool isPaid = false;
  _dublonSignals.DublonSubtract.Fire(
      {.Value = item.CostDublon, .OnEnough = [&] { isPaid = true; }, .Placement = "black_water"});
  if (!isPaid) return;
  _analytics.PurchaseForDublon(item.Uid);
  Give(item);
}

bool BlackWaterBuyManager::OfferMissing(const store::IAPItem& item) {
  const int own = _players.GetPlayerJson()->Dublon, missing = item.CostDublon - own;
  if (missing <= 0) return false;
  const auto& packs = _extraSettings.DublonOffers(_abTests.GetGroupForTest("offer_dublon"));
  const auto pack = std::ranges::find_if(packs, [&](const std::string& uid) {
    const store::IAPItem* const product = _products.Get(uid);
    return product && Offers::DublonsIn(product->Rewards) >= missing && _marketProxy.IsCanBuy(uid);
  });
  if (pack == packs.end()) return false;
  _windows.Window<MissingGoldManager, MissingGold>().Fire(
      {*pack, _localization.GetText("Popups.NoDublons.Description", own, missing),
       [this, pack = std::string(*pack), &item] { BuyMissing(pack, item); }});
  return true;
}

void BlackWaterBuyManager::BuyMissing(const std::string& pack, const store::IAPItem& item) {
  const auto onComplete = [this, &item](const store::Goods& goods, store::Response response) {
    if (!store::IsSuccess(response)) return;
    _windows.Close<MissingGoldManager>();
    _dublonSignals.DublonAdd.Fire(Offers::DublonsIn(goods.Reward), "shop.purchase");
    BuyForDublons(item);
  };
  _marketProxy.Buy(pack, onComplete, "dublon_offer_window", kSeller);
}

/// Adds the water, which is stored together with the payment.
void BlackWaterBuyManager::Give(const store::IAPItem& item) {
  _blackWaterManager.Add(item.Rewards.at(0).Amount);
  Close();
}

/// Hands out purchases that arrive late. Late gold is only added, and buys no water by itself.
void BlackWaterBuyManager::OnRestore(const store::Goods& goods) {
  const auto item = std::ranges::find(_myItems, goods.Uid, &store::IAPItem::Uid);
  if (item != _myItems.end()) return Give(*item);
  _windows.Close<MissingGoldManager>();
  _dublonSignals.DublonAdd.Fire(Offers::DublonsIn(goods.Reward), "shop.purchase");
}

}  // namespace game::player
