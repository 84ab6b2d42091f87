#include "game/shop/FundedBox.hpp"

namespace game::shop {

int FundedBoxContainer::GetLevel() const {
  const save::PlayerJson* const player = _players.GetPlayerJson();
  return player ? player->Level + 1 : 1;
}

FundedBoxContainer::Prizes FundedBoxContainer::GetPrizes() const {
  Prizes prizes = _dropContainers.GetAllPrizes("FundedBox");
  prizes.resize(std::min<size_t>(prizes.size(), GetAmountPrizeForLevel(GetLevel())));
  return prizes;
}

const items::Item* FundedBoxContainer::GetNextItem() const {
  const Prizes all = _dropContainers.GetAllPrizes("FundedBox");
  const auto next = static_cast<size_t>(GetLevel());
  return next < std::min<size_t>(all.size(), MAX_PRIZES) ? &_items.Get(all[next].Item) : nullptr;
}

}  // namespace game::shop
