// Puts this player into one group of players in each trial. The group is chosen at random once for each
// version of the game, and stays the same in a new life.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/base/Random.hpp"
#include "engine/container/Bound.hpp"
#include "game/core/AbTestGroupName.hpp"
#include "game/core/DataService.hpp"
#include "game/core/LevelManager.hpp"

namespace game::analytics {

class AnalyticsManager;

/// A trial, and how players divide among its groups.
struct AbTestValue {
  struct AbTestGroupValue {
    core::AbTestGroupName Name = core::AbTestGroupName::NotRecognized;
    int Percent = 0;
    FIELDS(AbTestGroupValue, Name, Percent)
  };

  std::string Name;
  bool IsActive = false;  // false: everybody is in the default group
  core::AbTestGroupName DefaultGroup = core::AbTestGroupName::NotRecognized;
  std::vector<AbTestGroupValue> Groups;
  FIELDS(AbTestValue, Name, IsActive, DefaultGroup, Groups)
};

struct AbTestSetting {
  const AbTestValue* GetTest(const std::string& name) const;
  std::vector<AbTestValue> GetActiveTests() const;

  std::vector<AbTestValue> tests;
  FIELDS(AbTestSetting, tests)
};

class AbTestManager {
 public:
  AbTestManager();

  /// Forgets trials that have ended, chooses the groups for those that have begun, and stores them.
  void Init();
  core::AbTestGroupName GetGroupForTest(const std::string& test) const;
  /// Moves this player on to the next group, and from the last to the first, to try out the trial's variants.
  void NextTest(const std::string& testName);
  /// How 100000 players would divide among the groups of the trial on the price of the special chest.
  std::map<core::AbTestGroupName, int> RandomTest() const;
  void Save();

 private:
  struct AbTestSaveValue {
    std::string Name;
    core::AbTestGroupName MyGroup = core::AbTestGroupName::NotRecognized;
    FIELDS(AbTestSaveValue, Name, MyGroup)
  };

  void RemoveInactive();
  void DefineGroupForNew();
  static core::AbTestGroupName GetRandomGroup(const AbTestValue& test);
  void Report();

  core::IDataService& _dataService = engine::Bound();
  const AbTestSetting& _settings = engine::Bound();
  AnalyticsManager& _analytics = engine::Bound();
  std::vector<AbTestSaveValue> _startedTests;
  std::string _newTest;  // the trial whose group is reported at the end of the scene
};

}  // namespace game::analytics
