// The one place where the player eats, drinks or uses something up.
#pragma once

#include "game/core/ItemSignals.hpp"
#include "game/core/Statistics.hpp"
#include "game/items/DragItemCell.hpp"
#include "game/core/AudioPlayer.hpp"

namespace game::windows {

class Consumator {
 public:
  Consumator(core::Consume& consume, core::StatisticsInc& statisticsInc, core::AudioPlayer* audioPlayer,
             items::ConsumeAnimatorSignal& animator, items::RemoveItemsSuccess& removed,
             const player::EffectsData& effects)
      : _consume(consume),
        _statisticsInc(statisticsInc),
        _audioPlayer(audioPlayer),
        _animator(animator),
        _removed(removed),
        _effects(effects) {}

  static bool Consumable(const items::Item* item);
  /// Lets the item take effect. False when it is nothing to consume.
  bool Apply(const items::Item* item);
  /// Uses up one of the cell. Whoever knows where the cell is shown tells its storage and index.
  void Consume(items::Cell& cell, const std::string& storageUid = "", int index = 0);

 private:
  core::Consume& _consume;
  core::StatisticsInc& _statisticsInc;
  engine::Ref<core::AudioPlayer> _audioPlayer;
  items::ConsumeAnimatorSignal& _animator;
  items::RemoveItemsSuccess& _removed;
  const player::EffectsData& _effects;
};

}  // namespace game::windows
