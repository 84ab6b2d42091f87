#include "game/shop/FundedBoxWindow.hpp"

#include "engine/scene/Describe.hpp"
#include "game/ui/SceneObjectHelpers.hpp"
#include "game/windows/PurchasePopup.hpp"

namespace game::shop {

COMPONENT(FundedBoxWindow)

/// Gives a box that was paid for, but not given yet. If a power cut has lost the list of prizes, the box has
/// those of the player's present level.
FundedBoxShop::FundedBoxShop() {
  const auto give = [this](const store::Goods& goods) {
    Give(goods.Reward.empty() ? GetPrizes() : goods.Reward);
  };
  engine::Bound<InappRestoreManager>().Listen(InappRestoreManager::kFund, this, give);
}

const store::IAPItem& FundedBoxShop::GetProduct(int level) const {
  constexpr int kLevelsEach = 3;
  std::vector<const store::IAPItem*> tiers;
  for (const store::IAPItem& item : _products.List)
    if (item.Type == store::IAPsType::FundedBox) tiers.push_back(&item);
  if (tiers.empty()) throw std::logic_error("nobody sells the fund");
  return *tiers[std::min<size_t>(level / kLevelsEach, tiers.size() - 1)];
}

std::vector<store::Valuable> FundedBoxShop::GetPrizes() const {
  std::vector<store::Valuable> prizes;
  for (const auto& prize : _container.GetPrizes()) prizes.push_back({{prize.Item}, nullptr, prize.Quantity});
  return prizes;
}

void FundedBoxShop::Buy() {
  const auto onComplete = [this](const store::Goods& goods, store::Response response) {
    if (store::IsSuccess(response)) Give(goods.Reward);
  };
  std::string uid = GetIapUid(_container.GetLevel());
  // Each price is a product of its own. If one of these products was ordered already, the same is asked for
  // again. `MarketProxy` refuses it and tells the player, so nobody buys the box twice.
  for (const store::IAPItem& item : _products.List)
    if (item.Type == store::IAPsType::FundedBox && _market.IsPending(item.Uid)) uid = item.Uid;
  _market.Buy(uid, onComplete, "funded_box_window", InappRestoreManager::kFund, GetPrizes());
}

/// Puts the prizes into the mailbox, and closes the window because the box is sold only once.
void FundedBoxShop::Give(const std::vector<store::Valuable>& prizes) {
  std::vector<items::ItemForAdd> things;
  for (const store::Valuable& prize : prizes)
    things.push_back({.Uid = prize.Thing.Uid, .Quantity = prize.Amount});
  _dataService.SetBool(SAVE_KEY, true);
  _mail.AddItems(things);
  _dataService.Save(false);
  _windows.Close<FundedBoxWindowManager>();
  _sequencer.OpenWhenIdle<windows::PurchasePopupManager>(
      windows::PurchasePopupValue{.IsBigIcon = true, .Icon = GetIcon()});
}

void FundedBoxWindow::SetItems(const FundedBoxContainer::Prizes& prizes, const items::Items& items,
                               const items::Item* next) {
  for (size_t place = 0; place < _slots.size(); ++place) {
    const bool isOpen = place < prizes.size();
    _locks.at(place)->SetActive(!isOpen);
    if (isOpen) _slots[place]->Set(items.Get(prizes[place].Item), prizes[place].Quantity, true, -1);
  }
  _nextLevel->SetActive(next);
  if (next) _next->Set(*next, 0, true, -1);
}

void FundedBoxWindow::SetExp(int current, int max) {
  _exp->SetText(std::to_string(current) + "/" + std::to_string(max));
  _bar->SetValue(max > 0 ? static_cast<float>(current) / static_cast<float>(max) : 1);
}

void FundedBoxWindow::Listen(const ui::Action& onClose, const ui::Action& onBuy) {
  ListenToClose(onClose);
  ListenTo(_buy, onBuy);
}

void FundedBoxWindowManager::Show() {
  const int level = _container.GetLevel();
  _view->SetItems(_container.GetPrizes(), _items, _container.GetNextItem());
  _view->SetExp(static_cast<int>(_players.GetPlayerJson()->CurrentExpirience), _levels.ForLevel(level - 1));
  _view->SetPrice(engine::Upper(_localization.Get("IslandReward.Take")) + " | " + _shop.GetPrice(level));
  WindowLogic::Show();
}

void FundedBoxWindowManager::Listen() {
  _view->Listen(OnBack(), [this] { _shop.Buy(); });
}

}  // namespace game::shop
