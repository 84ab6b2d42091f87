// Achievements: long-term tasks with a reward, such as building many walls. They begin at a certain level.
#pragma once

#include "game/core/PlayerSignals.hpp"
#include "game/core/Statistics.hpp"
#include "game/items/ItemsForAdd.hpp"

namespace game::quests {

class QuestAlertsQueue;
class QuestsProhibited;

enum class PoldraAchievementTypes { Craft, Collect, Build, None, Use, Travel, Complete };
NAMES(PoldraAchievementTypes, Craft, Collect, Build, None, Use, Travel, Complete)

/// A row of the table, with the player's progress.
struct PoldraAchievement {
  std::string Uid;
  PoldraAchievementTypes Type = PoldraAchievementTypes::None;
  std::string Task;  // an item, a recipe, a construction, an island, or a type for `Complete`
  int TaskQuantity = 1, CurrentQuantity = 0;
  std::string Icon;
  std::vector<items::ItemForAdd> Rewards;
  bool IsCanDoubleReward = false;
  bool IsRewardsDoubled = false, IsRewardsTake = false;
  bool IsChanged = true;
  FIELDS(PoldraAchievement, Uid, Type, Task, TaskQuantity, CurrentQuantity, Icon, Rewards, IsCanDoubleReward,
         IsRewardsDoubled, IsRewardsTake, IsChanged)

  bool Done() const { return CurrentQuantity >= TaskQuantity; }
};
using Achievements = std::vector<PoldraAchievement>;

/// Fired with the list after loading, and after a reward was taken or doubled. Also saves the list. True: the
/// journal shows the list anew.
struct AchievementsUpdate : engine::Signal<Achievements*, bool> {};

class AchievementsData {
 public:
  const Achievements& Get() const { return _data; }
  const PoldraAchievement* Get(const std::string& uid) const;
  int Count() const { return static_cast<int>(_data.size()); }
  std::string GetIcon(const std::string& uid) const;
  /// Leaves out achievements that count themselves, and rewards that are no items.
  void AfterLoad();

 private:
  Achievements _data;
  FIELDS(AchievementsData, _data)
};

class AchievementsManager : public engine::IInitializable {
 public:
  static constexpr const char* SAVE_KEY = "achievements.save.value";

  AchievementsManager();

  void Initialize() override { Load(); }
  /// Whether some achievement may count this statistic.
  static bool IsEarning(const std::string& key);

 private:
  struct SaveValue {
    Achievements Value;
    FIELDS(SaveValue, Value)
  };

  void Load();
  void Refresh(PoldraAchievement& achievement) const;
  void OnLevelUp(int level);
  void OnStatistics(const std::string& key, int total);
  void OnUpdate(Achievements*, bool);
  void OnBeforeGameSave() { Store(); }
  void Store();

  core::IDataService& _dataService = engine::Bound();
  const AchievementsData& _data = engine::Bound();
  const QuestsProhibited& _prohibited = engine::Bound();
  const items::Items& _items = engine::Bound();
  QuestAlertsQueue& _alerts = engine::Bound();
  AchievementsUpdate& _update = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  Achievements _list;
  bool _isStored = true;  // false while a change isn't stored yet
};

}  // namespace game::quests
