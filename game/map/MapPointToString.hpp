#pragma once

#include "game/map/IslandsSystem.hpp"
#include "game/map/MultiBots.hpp"
#include "game/ui/Localization.hpp"

namespace game::quests {
class QuestManager;
}

namespace game::map {

/// The only strangers' dove in the lessons. Its owner has left it.
constexpr core::MapPoint kSilentDove{core::MapPointType::EnemyAnchor, 1};

/// The name of a place, in the player's language.
class MapPointToString {
 public:
  MapPointToString();

  std::string ToString(const core::MapPoint& point) const;
  /// Whether `dove` is `kSilentDove`, and the player hasn't come home from there yet.
  bool IsSilent(int dove) const;

 private:
  const IslandsSystem& _islandsSystem = engine::Bound();
  MultiBotGenerator& _multiBotGenerator = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  const quests::QuestManager& _quests = engine::Bound();
};

}  // namespace game::map
