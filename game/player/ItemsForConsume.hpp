// Finds the best item to eat, drink or rub in against hunger, thirst and the like.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/items/Consumator.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/player/EffectsData.hpp"

namespace game::player {

/// Fired to consume the best thing for this characteristic.
struct OnConsumeFor : engine::Signal<std::string> {};

class ItemsForConsume {
 public:
  ItemsForConsume();

  /// The backpack's cell with the best item that raises `characteristic` and lowers nothing, or with `up`
  /// false lowers `characteristic` and raises nothing. Null without such an item. Best is the smallest item
  /// of which nothing is wasted, else the item of which least is wasted.
  items::CellRef NeedForRefill(const std::string& characteristic, bool up);
  /// Of all the game's items the one that raises `characteristic` most, and lowers nothing.
  const items::Item* GetSuitableItem(const std::string& characteristic) const;
  /// Like `GetSuitableItem`, for players who have bought something. For hunger and thirst always the same
  /// item.
  const items::Item* GetSuitableItemForBuyers(const std::string& characteristic) const;

  /// The sum of what the effect adds. If some of that would be wasted, the wasted part, below 0.
  int GetPlusOrOver(const EffectData& effect);
  /// Compares two results of `GetPlusOrOver`: below 0 when `a` is better.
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
