// The strangers whose doves lie at anchors of the map. They come in waves: after one and a half to two and a
// half hours others replace them, on doves that nobody has looted. All stay while the player visits one of
// them. A stranger on whose dove a dead player's things lie stays, too.
#pragma once

#include "game/core/GameTimer.hpp"
#include "game/core/LevelManager.hpp"
#include "game/core/Statistics.hpp"
#include "game/enemies/BotGenerator.hpp"
#include "game/map/PlayerPositionManager.hpp"
#include "game/map/RemoteRaftsData.hpp"
#include "game/player/DropFromPlayerManager.hpp"
#include "game/progression/ExpirienceManager.hpp"

namespace game::map {

struct MultiBotGenerationValue {
  int Uid = 1;              // the waves are numbered from 1
  int NeedPlayerLevel = 0;  // to visit the strangers
  int TimeEnd = 60;         // minutes that the strangers stay
  // For each stranger: levels above the player's, and the anchor.
  std::vector<int> Levels, Points;
  FIELDS(MultiBotGenerationValue, Uid, NeedPlayerLevel, TimeEnd, Levels, Points)
};

class MultiBotGenerationData {
 public:
  const MultiBotGenerationValue* GetWave(int uid) const;  // null if unknown
  int MaxValues() const { return static_cast<int>(_res.size()); }

 private:
  std::vector<MultiBotGenerationValue> _res;
  FIELDS(MultiBotGenerationData, _res)
};

/// The strangers of the present wave, each known by their level.
class MultiBotsManager {
 public:
  static constexpr int kMaxLevel = 50;

  const std::vector<MultiBot>& Bots() const { return _bots.Bots; }
  /// Returns `GetGoneBot()` when no stranger has this level, and always during the lessons.
  MultiBot GetBot(int botLevel) const;
  /// The stranger of the lessons, who has left the dove.
  MultiBot GetGoneBot() const;
  /// Adds a stranger at the anchor `point`, unless the level or the anchor is taken.
  MultiBot CreateBot(int botLevel, int point);
  template <class Stays>
  void RemoveAllBut(Stays stays) {
    std::erase_if(_bots.Bots, [&](const MultiBot& bot) { return !stays(bot); });
    Save();
  }

  void RemoveAll() {
    RemoveAllBut([](const MultiBot&) { return false; });
  }

  void SetBotDead(int botLevel);
  void SetDoveLooted(int botLevel);
  void SetBotActive(int botLevel);

  void Load() { _bots = _dataService.GetObject("multi.save.data", BotsForSave()); }
  void Save();

 private:
  struct BotsForSave {
    std::vector<MultiBot> Bots;
    FIELDS(BotsForSave, Bots)
  };

  template <class Work>
  void Change(int botLevel, Work change);

  core::IDataService& _dataService = engine::Bound();
  const enemies::NickGenerator& _nickGenerator = engine::Bound();
  const RemoteRaftsData& _remoteRaftsData = engine::Bound();
  BotsForSave _bots = _dataService.GetObject("multi.save.data", BotsForSave());
};

class MultiBotGenerator {
 public:
  MultiBotGenerator();

  /// Brings the next wave if the time of the present wave is up, but not while the player visits a stranger.
  void CheckRegeneration();
  /// The strangers on the map now, after `CheckRegeneration`.
  const std::vector<MultiBot>& GetInfo();
  const MultiBot* Find(int point);  // the stranger at this anchor, or null
  int GetPlayerLevelForVisitRafts() const;

  engine::Signal<> NewWave;

 private:
  static constexpr const char* kWaveKey = "bot.generator.wave";
  struct GenerationWave {
    int Index = 0;  // 0 before the first wave
    int EndTimeId = 0;
    bool NeedRegeneration = false;  // the wave's time is up
    FIELDS(GenerationWave, Index, EndTimeId, NeedRegeneration)
  };

  bool HasVisitor();
  void Generate();
  void OnEndGameTimer(int id);
  void Save();

  const MultiBotGenerationData& _generationData = engine::Bound();
  MultiBotsManager& _bots = engine::Bound();
  PlayerPositionManager& _position = engine::Bound();
  progression::ExpirienceManager& _experience = engine::Bound();
  player::DropFromPlayerManager* _leftThings = engine::Bound();
  core::GameTimer& _gameTimer = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  GenerationWave _wave = _dataService.GetObject(kWaveKey, GenerationWave());
};

}  // namespace game::map
