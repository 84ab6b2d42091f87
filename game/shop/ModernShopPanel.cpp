#include "game/shop/ModernShopPanel.hpp"

#include <algorithm>

#include "engine/base/Clock.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/core/TimeUtil.hpp"

namespace game::shop {

void ModernShopPanel::Attach(engine::Object* parent) {
  AbstractPanelManager::Attach(parent);
  _statisticsAdd.Fire("Shop.Enter", 1);
  _mail.Begin();
  ShowRubrics();
  const std::string asked = std::exchange(*NeedOpenRubric, "");
  OpenRubric(asked.empty() ? _rubric : asked);
}

void ModernShopPanel::Detach() {
  AbstractPanelManager::Detach();
  _pauseSettings.Fire(false);
  _statisticsAdd.Fire("Shop.Exit", 1);
}

/// Also after each popup that lay over the shop.
void ModernShopPanel::Listen() {
  _pauseSettings.Fire(true);
  _view->Listen([this](int rubric) { OpenRubric(_rubrics[rubric]->Uid); },
                [this](int message) {
                  _mail.Take(message);
                  Refresh();
                },
                [this](int goods) { _shop.Buy({.Product = _goods[goods]->Uid}); });
  Refresh();
}

void ModernShopPanel::Step() {
  const auto second = static_cast<std::int64_t>(engine::clock::Real());
  if (_hasWaits && std::exchange(_shownSecond, second) != second) ShowGoods();
}

void ModernShopPanel::OpenRubric(const std::string& uid) {
  const auto isAsked = [&](const ModernShopRubric* rubric) { return rubric->Uid == uid; };
  _rubric = std::ranges::any_of(_rubrics, isAsked) ? uid : _rubrics.front()->Uid;
  _view->ScrollToTop();
  Refresh();
}

void ModernShopPanel::Refresh() {
  ShowRubrics();
  _hasWaits = false;
  if (IsMail(Rubric()))
    _view->SetMail(_mail.Cards(), _mail.Note());
  else
    ShowGoods();
}

const ModernShopRubric& ModernShopPanel::Rubric() const {
  return *std::ranges::find(_data.GetRubrics(), _rubric, &ModernShopRubric::Uid);
}

void ModernShopPanel::ShowRubrics() {
  _rubrics.clear();
  std::vector<ModernShopView::Rubric> shown;
  for (const ModernShopRubric& rubric : _data.GetRubrics()) {
    const bool isMail = IsMail(rubric) && !core::SaveSwitches::SandboxEnabled;
    if (!isMail && GoodsOf(rubric).empty()) continue;
    _rubrics.push_back(&rubric);
    const size_t waiting = isMail ? _messages.GetMessages().size() : 0;
    shown.push_back({.Name = _localization.Get("Rubric", rubric.Uid),
                     .Icon = rubric.Icon,
                     .Count = waiting > 0 ? std::to_string(waiting) : "",
                     .New = waiting > 0,
                     .Chosen = rubric.Uid == _rubric});
  }
  _view->SetRubrics(shown);
}

void ModernShopPanel::ShowGoods() {
  _goods = GoodsOf(Rubric());
  _hasWaits = false;
  std::vector<Card> cards;
  for (const store::IAPItem* item : _goods) cards.push_back(CardOf(*item));
  _view->SetGoods(cards);
}

auto ModernShopPanel::GoodsOf(const ModernShopRubric& rubric) const -> Goods {
  Goods goods;
  const auto add = [&](const std::string& uid) {
    if (const store::IAPItem* const item = _products.Get(uid); item && IsForSale(*item))
      goods.push_back(item);
  };
  if (core::SaveSwitches::SandboxEnabled && rubric.Uid != "Money") return goods;
  if (rubric.Type == TypeModernShopRubric::ShopInCraft) return goods;
  if (rubric.Type == TypeModernShopRubric::Free && MarketProxy::IS_ONE_BUY) return goods;
  if (rubric.Type == TypeModernShopRubric::Offers)
    for (const IShopOffers* seller : _offers)
      for (const IShopOffers::Offer& offer : seller->GetOffers()) add(offer.Product);
  for (const ModernShopCell& cell : rubric.Cells)
    if (cell.Type != TypeModernShopCell::SuperBoxFree) add(cell.Uid);
  return goods;
}

bool ModernShopPanel::IsForSale(const store::IAPItem& item) const {
  // Pockets are sold one after the other.
  if (item.Uid == "second_inventory" && _addInventory.CurrentLevel() != 0) return false;
  if (item.Uid == "third_inventory_new" && _addInventory.CurrentLevel() != 1) return false;
  if (item.Type == store::IAPsType::FundedBox && !_windows.Has<FundedBoxWindowManager>()) return false;
  return item._price == 0 || _market.Price(item.Uid) != MarketProxy::kUnknown;
}

auto ModernShopPanel::CardOf(const store::IAPItem& item) -> Card {
  const bool isOne = item.Rewards.size() == 1;
  const int amount = isOne ? item.Rewards.front().Amount : 0;
  Card card{.Icon = isOne ? _items.Get(item.Rewards.front().Thing.Uid).Icon : item.Icon_id,
            .Count = amount > 1 ? std::to_string(amount) : "",
            .Name = _localization.Get(item.name_lang_key),
            .Text = _localization.Get(item.Text)};
  if (item.CostDublon > 0) {
    card.Button = std::to_string(item.CostDublon);
    card.Coin = true;
  } else if (item._price > 0) {
    card.Button = _market.Price(item.Uid);
  } else if (item.Type == store::IAPsType::SuperBox) {
    card.Button = _localization.Get("Buttons.Open");
  } else {
    const int wait = _shop.GetWait(item);
    card.Film = card.Live = wait <= 0;
    card.Button = card.Live ? _localization.Get("Bank.Iap.Free") : core::TimeUtil::GetHMS(wait);
    _hasWaits |= !card.Live;
  }
  return card;
}

}  // namespace game::shop
