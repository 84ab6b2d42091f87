// What to take along to an island for all of the story's next quests on it.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/core/Ingredient.hpp"
#include "game/quests/Quest.hpp"

namespace game::items {
class ContainersFactory;
class PlayerBackpacksManager;
}  // namespace game::items
namespace game::quests {
class QuestManager;
class QuestsDatabase;
}  // namespace game::quests
namespace game::save {
class GameDataSaver;
}
namespace game::world {
class InteractionObjectsModel;
class LongUnlockData;
}  // namespace game::world

namespace game::story {

struct RequiredItem {
  core::Ingredient Wanted;
  int Has = 0;  // how many the player carries or has already put where they are needed

  bool IsComplete() const { return Has >= Wanted.Amount; }
};

class RequiredItemFinder {
 public:
  /// What to take along to this island, without what can be found on it.
  std::vector<RequiredItem> For(int island) const;

 private:
  using Condition = quests::QuestConditionEntry;

  const quests::Quest* Running() const;
  const quests::Quest* After(const quests::Quest& quest) const;
  std::vector<RequiredItem> WantedBy(const Condition& condition) const;
  std::vector<RequiredItem> Count(const std::vector<core::Ingredient>& wanted,
                                  const std::string& storage) const;

  const quests::QuestManager& _quests = engine::Bound();
  const quests::QuestsDatabase& _database = engine::Bound();
  const world::LongUnlockData& _unlocks = engine::Bound();
  const world::InteractionObjectsModel& _interactions = engine::Bound();
  const save::GameDataSaver& _gameData = engine::Bound();
  const items::ContainersFactory& _containers = engine::Bound();
  items::PlayerBackpacksManager& _backpacks = engine::Bound();
};

}  // namespace game::story
