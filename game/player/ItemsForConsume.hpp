// Finds what to eat, drink or rub in when something is low, without wasting any.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/items/Consumator.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/player/EffectsData.hpp"

namespace game::player {

/// Consume the best thing for this characteristic.
struct OnConsumeFor : engine::Signal<std::string> {};

class ItemsForConsume {
 public:
  ItemsForConsume();

  /// The cell of the backpack with the best thing that only raises, or only lowers; none without one. The
  /// smallest thing that is used up whole is best, else the one of which least is wasted.
  items::CellRef NeedForRefill(const std::string& characteristic, bool up);
  /// The item that raises `characteristic` most, of all that there are.
  const items::Item* GetSuitableItem(const std::string& characteristic) const;
  /// The same for somebody who has bought something before.
  const items::Item* GetSuitableItemForBuyers(const std::string& characteristic) const;

  /// What the effect adds; below 0 how much of it would be wasted.
  int GetPlusOrOver(const EffectData& effect);
  /// Compares two such numbers: below 0 when `a` is better.
  static int GetBest(int a, int b) { return a >= 0 && b >= 0 ? a - b : b - a; }

 private:
  void Consume(std::string characteristic);

  const EffectsData& _effects = engine::Bound();
  items::PlayerBackpacksManager& _backpacks = engine::Bound();
  items::Consumator& _consumator = engine::Bound();
  ICharacteristicManager& _characteristics = engine::Bound();
  const items::Items& _items = engine::Bound();
};

}  // namespace game::player
