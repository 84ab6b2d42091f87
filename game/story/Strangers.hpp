#pragma once

#include "game/enemies/IslandBots.hpp"
#include "game/story/Executors.hpp"

namespace game::story {

/// Lets a stranger wait for the player on an island at each visit, while the executor is on.
class StrangerExecutor : public BaseExecutorSwitcherFindMarker, public IDiaryExecutorWithCheckEnable {
 public:
  TypeDiaryExecutors Type() const override { return _type; }
  /// Whether the stranger is on this island and lives.
  bool IsEnable() const override;

 protected:
  StrangerExecutor(TypeDiaryExecutors type, std::string stranger)
      : _type(type), _stranger(std::move(stranger)) {}

  void OnFindMarker(FindMarkerComponent& marker) override;
  void OnStatistics(const std::string& key) override;
  void Meet(const enemies::IEnemyManager* stranger);

  enemies::IPlaceBotGenerator& _placeBotGenerator = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  engine::Container& _scene = engine::Bound();
  engine::Ref<engine::Object> _bot;

 private:
  TypeDiaryExecutors _type;
  std::string _stranger;
};

}  // namespace game::story
