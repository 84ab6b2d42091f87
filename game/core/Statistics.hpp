// What the player has done, counted under dotted keys such as "player.death". Features report by signals;
// quests, achievements, offers and the story follow the signals that answer them.
#pragma once

#include "engine/container/Container.hpp"
#include "game/core/Storage.hpp"

namespace game::core {

/// Which value of a statistic a condition looks at.
enum class ValueKeyEnum { Total, Average, Count, Last };
NAMES(ValueKeyEnum, Total, Average, Count, Last)

struct StatisticEntry {
  double Total = 0;
  double Average = 0;  // of the reports before the last one
  int Count = 0;
  double Last = 0;
  FIELDS(StatisticEntry, Total, Average, Count, Last)

  StatisticEntry() = default;
  explicit StatisticEntry(double value) : Total(value), Average(value), Count(1), Last(value) {}
  void Clear() { *this = StatisticEntry(); }

  /// Takes the other entry as one more report.
  StatisticEntry operator+(const StatisticEntry& added) const;
  double operator[](ValueKeyEnum value) const;
};

struct StatisticsInc : engine::Signal<std::string> {};          // counts 1 for the key
struct StatisticsAdd : engine::Signal<std::string, double> {};  // adds a value to the key's entry
struct StatisticsSet : engine::Signal<std::string, double> {};  // sets the key's entry to a value
struct StatisticsChange : engine::Signal<std::string> {};
/// The key and its total in this life. Features also fire it themselves for what needs no counting.
struct StatisticsHappened : engine::Signal<std::string, int> {};
/// Only for keys that somebody has asked for with `StatisticsManager::Listen`.
struct StatisticEvent : engine::Signal<std::string, StatisticEntry> {};

/// Keys by which the player earns something. `StatisticsInc` and `StatisticsAdd` ignore them in the sandbox.
struct IEarningKeys {
  virtual ~IEarningKeys() = default;
  virtual bool IsEarning(const std::string& key) const = 0;
};

/// Each life has counters and entries of its own. At each death they are added to the entries of all time.
class StatisticsManager {
 public:
  StatisticsManager();

  /// Reads what is stored. What is reported before is lost.
  void Start();
  void OnInc(std::string key);
  void OnAdd(std::string key, double value);
  void OnSet(std::string key, double value);

  /// How often `StatisticsInc` came for the key, in this life. What `StatisticsAdd` counts is in its entry.
  double Get(const std::string& key) const { return _local.Get(key); }
  int LaunchCount() const { return static_cast<int>(Get("player.gameLaunch")); }
  /// A key without an entry reads as a single report with the value of `Get`.
  StatisticEntry GetLocalEntry(const std::string& key) const;
  bool IsLocalEntry(const std::string& key) const { return _localEntries.ContainsKey(key); }
  void ClearLocalEntry(const std::string& key);
  std::optional<StatisticEntry> GetGlobalEntry(const std::string& key) const;
  /// The entry of all time together with that of this life.
  std::optional<StatisticEntry> GetEntry(const std::string& key) const;

  /// Asks for `StatisticEvent` on this key; each call needs an `Unlisten` of its own.
  void Listen(const std::string& key) { ++_keyEvents[key]; }
  void Unlisten(const std::string& key);

  void SaveLocal();
  /// Adds the counters and entries of this life to those of all time.
  void SaveGlobal();
  void ClearAll();
  void ClearLocal();
  void RemoveKey(const std::string& key);

 private:
  bool IsBarred(const std::string& key) const;
  void Announce(const std::string& key);
  void FireEvent(const std::string& key);

  Storage<double> _local;
  Storage<StatisticEntry> _localEntries, _globalEntries;
  StatisticEvent& _event = engine::Bound();
  StatisticsChange& _change = engine::Bound();
  StatisticsHappened& _happened = engine::Bound();
  engine::All<IEarningKeys> _earningKeys = engine::Bound();
  std::map<std::string, int> _keyEvents;
  bool _isLoaded = false;
};

}  // namespace game::core
