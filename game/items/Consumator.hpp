// Lets the player eat, drink or use something up.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/core/AudioPlayer.hpp"
#include "game/core/ItemSignals.hpp"
#include "game/core/Statistics.hpp"
#include "game/items/ConsumeAnimatorSignal.hpp"
#include "game/items/Storage.hpp"

namespace game::player {
class PlayerManager;
}

namespace game::items {

class PlayerBackpacksManager;
struct RemoveItemsSuccess;

class Consumator {
 public:
  static bool Consumable(const Item* item);
  /// Lets the item take effect. False when it is nothing to consume.
  bool Apply(const Item* item);
  /// Uses up one item of the cell and leaves what remains of it, such as an empty bottle. Does nothing once
  /// the player is dead. With `storageUid`, the storage's cell at `index` shows what the item did.
  void Consume(Cell& cell, const std::string& storageUid = "", int index = 0);

 private:
  void Leave(const std::string& uid, Cell& cell);

  core::Consume& _consume = engine::Bound();
  core::StatisticsInc& _statisticsInc = engine::Bound();
  engine::Ref<core::AudioPlayer> _audioPlayer = engine::Bound<core::AudioPlayer*>();
  ConsumeAnimatorSignal& _animator = engine::Bound();
  RemoveItemsSuccess& _removed = engine::Bound();
  const player::EffectsData& _effects = engine::Bound();
  const Items& _items = engine::Bound();
  PlayerBackpacksManager& _backpacks = engine::Bound();
  player::PlayerManager& _players = engine::Bound();
  core::AddItemGroup& _addItems = engine::Bound();
};

}  // namespace game::items
