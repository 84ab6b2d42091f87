// Gives the player what a caught or found thing holds.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/core/ItemSignals.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/core/Statistics.hpp"
#include "game/items/ItemGenerator.hpp"
#include "game/items/ItemsForAdd.hpp"
#include "game/story/DiaryManager.hpp"

namespace game::player {

class PickablesManager {
 public:
  /// None, and a line in the log, for an unknown kind.
  const items::IPickable* Get(const std::string& uid) const;
  /// `onSpaceEnough` runs when everything fitted. If it is given, the player gets all or nothing, so the
  /// caller keeps the thing until then.
  void Take(const std::string& uid, bool isExp, std::function<void()> onSpaceEnough = nullptr);

 private:
  void CountTaken(const std::string& uid, const std::vector<items::ItemForAdd>& items);

  const items::Pickables& _fixed = engine::Bound();
  const items::ItemGenerator& _generated = engine::Bound();
  core::AddItemGroup& _addItems = engine::Bound();
  core::StatisticsAdd& _statistics = engine::Bound();
  core::AddExpirience& _addExperience = engine::Bound();
  story::DiaryManager& _diary = engine::Bound();
};

}  // namespace game::player
