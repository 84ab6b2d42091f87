// Save migration: brings the save of an older version up to date, at every start until the game itself has
// saved again. The splash scene calls it when everything is loaded.
#pragma once

#include "engine/base/Lasting.hpp"
#include "engine/container/Bound.hpp"
#include "game/core/Statistics.hpp"
#include "game/player/PlayerManager.hpp"
#include "game/save/GameDataSaver.hpp"

namespace game::save {

class UpdateManager {
 public:
  /// The save comes from before the workshops had levels.
  static inline engine::Lasting<bool> IsUpdateGame{false};
  /// The save comes from before the bunkers, and its player was past the tutorial and the first level.
  static inline engine::Lasting<bool> IsBunkerUpdateGame{false};

  void Initialize() { CheckUpdateGame(); }
  void CheckUpdateGame();
  /// Takes the steps for saves of iPhones, whose versions are counted differently. Nothing in the game calls
  /// it at present.
  void CustomOldVersionIOS(int version);
  /// Takes the steps for a save of this version. Nothing in the game calls it at present.
  void CustomOldVersionAct(int version) { Update(version); }

 private:
  using Keys = std::vector<std::string>;

  void Update(int version);
  void ForgetMap();
  bool Update149();
  void Update160();
  void Update161();
  void Update193();
  void Update197();
  void Update199();
  void StartOver();
  void ForgetBunker();

  bool IsStarted(const std::string& quest) const;
  bool IsRunning(const std::string& quest) const;
  void SetStarted(const std::string& quest);
  void CountAtQuestLoad(const Keys& keys);

  core::IDataService& _dataService = engine::Bound();
  GameDataSaver& _gameDataSaver = engine::Bound();
  core::BaseTimeProvider& _timeProvider = engine::Bound();
  core::StatisticsManager& _statistics = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  player::PlayerManager& _players = engine::Bound();
};

}  // namespace game::save
