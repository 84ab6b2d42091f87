#include "game/progression/ExpBuyWindow.hpp"

#include <algorithm>
#include <stdexcept>

#include "game/core/SaveSwitches.hpp"
#include "game/progression/ExpirienceManager.hpp"

namespace game::progression {
namespace {

constexpr const char* kSeller = shop::InappRestoreManager::kExperience;

}  // namespace

const store::IAPItem* FindExperience(const store::IAPsDataBase& products, int atLeast) {
  const auto found = std::ranges::find_if(products.List, [=](const store::IAPItem& item) {
    return item.Type == store::IAPsType::ExpBuy && item.Rewards.at(0).Amount >= atLeast;
  });
  return found == products.List.end() ? nullptr : &*found;
}

/// The sandbox doesn't keep levels. So purchases that complete late wait until the player is back in the
/// ordinary game.
ExpBuyWindowManager::ExpBuyWindowManager() {
  if (core::SaveSwitches::SandboxEnabled) return;
  engine::Bound<shop::InappRestoreManager>().Listen(kSeller, this,
                                                    [this](const store::Goods& goods) { Give(goods, 0); });
}

void ExpBuyWindowManager::Open(int level) {
  _level = level;
  const int missing = _experience.NeedExpForGetLevel(level);
  _product = FindExperience(_products, missing);
  if (!_product) throw std::invalid_argument("nobody sells so much experience");
  shop::ProductLook look = _helper.GetLook(*_product);
  look.Count = "";
  look.Name = "+ " + _localization.GetText("Need.Exp", missing);
  look.Text = _localization.GetText("Exp.ForLevel", level);
  _view->Set(look);
}

void ExpBuyWindowManager::Listen() {
  _view->Listen([this] { Buy(); }, OnBack());
}

void ExpBuyWindowManager::Buy() {
  const auto onComplete = [this, level = _level](const store::Goods& goods, store::Response response) {
    if (store::IsSuccess(response)) Give(goods, level);
  };
  _market.Buy(_product->Uid, onComplete, "exp_buy_window", kSeller);
}

/// Gives the level that was wanted. When the player has reached it meanwhile, or the game was restarted,
/// gives the experience itself.
void ExpBuyWindowManager::Give(const store::Goods& goods, int level) {
  if (level > _experience.PlayerLevel())
    _experience.SetPlayerLevel(level);
  else
    _experience.AddPaidExperience(goods.Reward.at(0).Amount);
  Close();
}

}  // namespace game::progression
