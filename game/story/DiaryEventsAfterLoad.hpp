// Gives the player again what the story needs and he has lost, such as a page that lay with a dead body, or a
// plan in a chest that sank.
#pragma once

#include "game/core/ItemSignals.hpp"
#include "game/core/Statistics.hpp"

namespace game::items {
class ContainersFactory;
}
namespace game::map {
class IslandsSystem;
}
namespace game::quests {
class QuestManager;
}
namespace game::save {
class GameDataSaver;
}
namespace game::shop {
class MailManager;
}
namespace game::world {
class ContainersSaver;
}

namespace game::story {

class DiaryManager;

class DiaryEventsAfterLoad {
 public:
  DiaryEventsAfterLoad();

 private:
  void OnStatistics(const std::string& key, int total);
  bool IsLost(const std::string& item) const;
  bool IsInBox(const std::string& item) const;  // left by the player in a bunker or on an island
  void BringWhatWasLeftBehind();

  quests::QuestManager& _quests = engine::Bound();
  DiaryManager& _diary = engine::Bound();
  const shop::MailManager& _mail = engine::Bound();
  const items::ContainersFactory& _containers = engine::Bound();
  const save::GameDataSaver& _gameData = engine::Bound();
  const world::ContainersSaver& _boxes = engine::Bound();
  const map::IslandsSystem& _islands = engine::Bound();
  core::AddItemGroup& _addItems = engine::Bound();
};

}  // namespace game::story
