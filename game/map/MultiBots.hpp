// The strangers who lie at the anchors of the map. They come in waves: hours later others are there, and what
// the player took from the last ones counts no more. Nobody leaves while the player visits one of them, nor
// does the one with whom a dead player's things lie.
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
  int NeedPlayerLevel = 0;  // to visit them
  int TimeEnd = 60;         // minutes that they stay
  // For each stranger: how far above the player's level, and at which anchor.
  std::vector<int> Levels, Points;
  FIELDS(MultiBotGenerationValue, Uid, NeedPlayerLevel, TimeEnd, Levels, Points)
};

class MultiBotGenerationData {
 public:
  const MultiBotGenerationValue* GetWave(int uid) const;  // or none
  int MaxValues() const { return static_cast<int>(_res.size()); }

 private:
  std::vector<MultiBotGenerationValue> _res;
  FIELDS(MultiBotGenerationData, _res)
};

/// Knows a stranger by the level. During the lessons there is only the one who has gone.
class MultiBotsManager {
 public:
  static constexpr int kMaxLevel = 50;

  const std::vector<MultiBot>& Bots() const { return _bots.Bots; }
  /// The one of the lessons stands in for whoever isn't there.
  MultiBot GetBot(int botLevel) const;
  /// The one of the lessons, of whom there is only the dove.
  MultiBot GetGoneBot() const;
  /// Makes none when one of that level, or at that anchor, is there already.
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

  /// A wave whose time is up makes room for the next.
  void CheckRegeneration();
  /// Those who are there now.
  const std::vector<MultiBot>& GetInfo();
  const MultiBot* Find(int point);  // who lies at this anchor, or none
  int GetPlayerLevelForVisitRafts() const;

  engine::Signal<> NewWave;

 private:
  static constexpr const char* kWaveKey = "bot.generator.wave";
  struct GenerationWave {
    int Index = 0;  // 0 before the first
    int EndTimeId = 0;
    bool NeedRegeneration = false;  // its time is up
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
