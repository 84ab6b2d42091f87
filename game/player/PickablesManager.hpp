// Gives the player what a caught or found thing holds.
#pragma once

#include "game/core/ItemSignals.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/core/Statistics.hpp"
#include "game/items/ItemGenerator.hpp"
#include "game/items/ItemsForAdd.hpp"
#include "game/story/DiaryManager.hpp"

namespace game::player {

class PickablesManager {
 public:
  PickablesManager(const items::Pickables& fixed, const items::ItemGenerator& generated,
                   core::AddItemGroup& addItems, core::StatisticsAdd& statistics,
                   core::AddExpirience& addExperience, story::DiaryManager& diary)
      : _fixed(fixed),
        _generated(generated),
        _addItems(addItems),
        _statistics(statistics),
        _addExperience(addExperience),
        _diary(diary) {}

  /// None, and a line in the log, for an unknown kind.
  const items::IPickable* Get(const std::string& uid) const;
  /// `onSpaceEnough` runs when everything fitted. Whoever waits for it keeps the thing until then, and gets
  /// all or nothing.
  void Take(const std::string& uid, bool isExp, std::function<void()> onSpaceEnough = nullptr);

 private:
  const items::Pickables& _fixed;
  const items::ItemGenerator& _generated;
  core::AddItemGroup& _addItems;
  core::StatisticsAdd& _statistics;
  core::AddExpirience& _addExperience;
  story::DiaryManager& _diary;
};

}  // namespace game::player
