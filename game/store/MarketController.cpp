#include "game/store/MarketController.hpp"

#include "engine/base/Log.hpp"
#include "engine/base/Numbers.hpp"
#include "game/analytics/AnalyticsManager.hpp"
#include "game/analytics/AnalyticsServices.hpp"
#include "game/save/SaveSignals.hpp"

namespace game::store {
namespace {

/// The keys for the ids of purchases whose goods the player has. What can be bought only once is given again
/// in each life.
constexpr const char *kGiven = "Market.Purchases", *kGivenOnce = "Market.InThisLife";

struct Numbers {
  std::vector<std::string> Given;
  FIELDS(Numbers, Given)
};

std::string TablePrice(float price) { return "$" + engine::NumberText(price); }

}  // namespace

MarketController::MarketController() { _settings.Committed.Listen(this, &MarketController::OnSaved); }

void MarketController::Initialize() {
  if (_isStoreInitialized) return;
  std::vector<engine::Product> products;
  for (const Goods& goods : _goods.All())
    if (const MarketUid* const uid = _uids.Get(goods.Uid); uid && goods.Price > 0)
      products.push_back({.Id = uid->PlatformUid, .Price = goods.Price, .IsConsumable = goods.Consumable});
  _store.Start(std::move(products), *this);
}

void MarketController::OnStoreFailed(const std::string& reason) {
  engine::LogError("StoreInappProvider: OnInitializeFailed: error = " + reason);
  OnSetUp(false);
}

void MarketController::OnSetUp(bool isInitialized) {
  _isStoreInitialized = isInitialized;
  for (const auto& [owner, onInitialize] : std::vector(_onInitialize))
    if (owner) onInitialize(isInitialized);
}

void MarketController::ListenInitialize(engine::Ref<engine::Alive> owner,
                                        std::function<void(bool)> onInitialize) {
  std::erase_if(_onInitialize, [](const auto& each) { return !each.first; });
  _onInitialize.emplace_back(std::move(owner), std::move(onInitialize));
}

void MarketController::ListenRestore(engine::Ref<engine::Alive> owner, OnRestore onRestore) {
  _onRestore = {std::move(owner), std::move(onRestore)};
  _isHeld = false;
  for (const Ending& ending : std::exchange(_ended, {})) HandOver(ending);
}

void MarketController::Buy(const std::string& uid, engine::Ref<engine::Alive> owner, OnComplete onComplete) {
  const Goods* const goods = _goods.Get(uid);
  if (!goods) throw std::invalid_argument("nobody sells " + uid);
  Buy(*goods, std::move(owner), std::move(onComplete));
}

bool MarketController::CanBuy(const std::string& uid) const {
  const Goods* const goods = _goods.Get(uid);
  return goods && CanBuy(*goods);
}

void MarketController::Buy(const Goods& goods, engine::Ref<engine::Alive> owner, OnComplete onComplete) {
  const MarketUid* const uid = _uids.Get(goods.Uid);
  if (!_isStoreInitialized || !uid) {
    engine::LogError("магазин не инициализирован или нет такого товара " + goods.Uid);
    Initialize();  // so that the next try may work
    return onComplete(goods, Response::InternalError);
  }
  _await[goods.Uid] = {std::move(owner), std::move(onComplete), PriceDecimal(goods), CurrencyCode(goods)};
  const IAPItem* const item = _products.Get(goods.Uid);
  _store.Buy(uid->PlatformUid, item ? _localization.Get(item->name_lang_key) : goods.Uid);
}

void MarketController::OnBought(const engine::Product& product) {
  if (!GoodsOf(product))
    return engine::LogError("paid for, but no longer for sale: " + product.Id + "; the store keeps it");
  if (!IsGiven(product)) return End(product, Response::Ok);
  _unconfirmed.push_back(product.Id);
  _data.Save(false);
}

void MarketController::OnBuyFailed(const engine::Product& product, const std::string& reason) {
  if (!reason.empty()) engine::LogWarning("the store refused " + product.Id + ": " + reason);
  End(product, reason.empty() ? Response::Failed : Response::NotValid);
}

void MarketController::End(const engine::Product& product, Response response) {
  const Goods* const goods = GoodsOf(product);
  if (!goods) return;
  if (const auto buyer = _await.extract(goods->Uid); buyer && buyer.mapped().Owner && !_isHeld) {
    const auto& [owner, complete, price, currency] = buyer.mapped();
    if (response != Response::Ok) return complete(*goods, response);
    Give(product, [&] { complete(*goods, response); });
    _social.SendEventPurchases(price, currency, product.Id, 1, "");
    return _metrics.Event("revenue", {{"price", price}, {"currency", currency}, {"product", product.Id}});
  }
  HandOver({product, response});
}

/// What was paid for stays in `_ended` until it is given, also when the scene that restores it ends.
void MarketController::HandOver(const Ending& ending) {
  std::erase_if(_ended, [&](const Ending& each) { return each.Product.Id == ending.Product.Id; });
  const auto [owner, onRestore] = _onRestore;
  if (IsSuccess(ending.Result) || !owner) _ended.push_back(ending);
  if (owner) onRestore(ending.Product, *GoodsOf(ending.Product), ending.Result);
}

/// Saves the id of the purchase together with the goods, so that the player has them exactly once, whenever
/// the game is killed. That also holds when `give` throws an exception.
void MarketController::Give(const engine::Product& product, const std::function<void()>& give) {
  if (_isHeld) return;
  constexpr size_t kRemembered = 100;
  std::optional<save::SaveBatch> together(_beforeCommit);
  try {
    give();
  } catch (const std::exception& error) {
    engine::LogError("after " + product.Id + " was paid for: " + error.what());
  }
  const std::string key = KeyOf(product);
  auto numbers = _data.GetObject(key, Numbers());
  numbers.Given.push_back(product.Transaction);
  if (numbers.Given.size() > kRemembered) numbers.Given.erase(numbers.Given.begin());
  _data.SetObject(key, numbers);
  std::erase_if(_ended, [&](const Ending& each) { return each.Product.Transaction == product.Transaction; });
  if (const MarketUid* const uid = _uids.ByProduct(product.Id)) OnInventoryTake.Fire(*uid);
  together.reset();
  _unconfirmed.push_back(product.Id);
  _data.Save(false);
}

void MarketController::OnSaved() {
  // The store forgets confirmed purchases. So the goods must first be safe from power cuts and damaged files.
  if (_unconfirmed.empty() || !_settings.FlushToDisk() || !_settings.RenewBackup()) return;
  for (const std::string& product : std::exchange(_unconfirmed, {})) _store.Confirm(product);
}

std::string MarketController::KeyOf(const engine::Product& product) const {
  return product.IsConsumable ? kGiven : kGivenOnce;
}

bool MarketController::IsGiven(const engine::Product& product) const {
  return std::ranges::count(_data.GetObject(KeyOf(product), Numbers()).Given, product.Transaction) > 0;
}

const Goods* MarketController::GoodsOf(const engine::Product& product) const {
  const MarketUid* const uid = _uids.ByProduct(product.Id);
  return uid ? _goods.Get(uid->Uid) : nullptr;
}

const engine::Product* MarketController::Find(const Goods& goods) const {
  const MarketUid* const uid = _uids.Get(goods.Uid);
  return uid ? _store.Find(uid->PlatformUid) : nullptr;
}

std::vector<const Goods*> MarketController::SameAs(const Goods& goods) const {
  const auto isSame = [](const Valuable& a, const Valuable& b) {
    return a.Thing == b.Thing && a.Amount == b.Amount;
  };
  std::vector<const Goods*> same{&goods};
  for (const Goods& each : _goods.All())
    if (!goods.Consumable && !each.Consumable && std::ranges::equal(goods.Reward, each.Reward, isSame))
      same.push_back(&each);
  return same;
}

bool MarketController::CanBuy(const Goods& goods) const {
  const engine::Product* const product = Find(goods);
  return _isStoreInitialized && product && product->IsAvailable && !product->HasReceipt;
}

bool MarketController::IsPending(const Goods& goods) const {
  return std::ranges::any_of(SameAs(goods), [this](const Goods* each) {
    const engine::Product* const product = Find(*each);
    return _await.contains(each->Uid) || IsUndelivered(*each) || (product && product->IsOpen);
  });
}

bool MarketController::IsUndelivered(const Goods& goods) const {
  return std::ranges::any_of(_ended, [&](const Ending& ending) {
    return IsSuccess(ending.Result) && GoodsOf(ending.Product) == &goods;
  });
}

bool MarketController::IsOwned(const Goods& goods) const {
  return !goods.Consumable && std::ranges::any_of(SameAs(goods), [this](const Goods* each) {
    const engine::Product* const product = Find(*each);
    return product && product->HasReceipt;
  });
}

void MarketController::Restore(engine::Ref<engine::Alive> owner, std::function<void(bool)> onDone) {
  if (_isStoreInitialized) return _store.Restore(std::move(owner), std::move(onDone));
  Initialize();
  onDone(false);
}

bool MarketController::HasUndelivered() const {
  return std::ranges::any_of(_ended, [](const Ending& each) { return IsSuccess(each.Result); });
}

std::string MarketController::Price(const Goods& goods) const {
  const engine::Product* const product = Find(goods);
  return product ? product->PriceText : TablePrice(goods.Price);
}

std::string MarketController::Price(const std::string& uid) const {
  const Goods* const goods = _goods.Get(uid);
  return goods ? Price(*goods) : "$";
}

double MarketController::PriceDecimal(const Goods& goods) const {
  const engine::Product* const product = Find(goods);
  return product ? product->Price : goods.Price;
}

std::string MarketController::CurrencyCode(const Goods& goods) const {
  const engine::Product* const product = Find(goods);
  return product ? product->Currency : "$";
}

std::string MarketController::LocalizedCurrency(const Goods& goods) const {
  const engine::Product* const product = Find(goods);
  if (!product) return "$";
  std::string sign = product->PriceText;
  for (const std::string_view space : {"\u00A0", "\u202F"})
    for (size_t at = sign.find(space); at != std::string::npos; at = sign.find(space))
      sign.erase(at, space.size());
  std::erase_if(sign, [](char letter) {
    return std::string_view("0123456789., \t").find(letter) != std::string_view::npos;
  });
  return sign;
}

}  // namespace game::store
