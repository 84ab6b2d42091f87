// The player's attributes: numbers such as health and temperature. `ChangesData` tells how a number changes
// and why. Most numbers have named intervals, and a callback hears when a number enters or leaves an
// interval.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Fields.hpp"
#include "game/core/MathUtils.hpp"

namespace game::player {

enum class EffectType {
  to,        // by Value towards the goal, but only nearer to 0, and never past 0
  up,        // by Value up to the goal
  down,      // by Value down to the goal
  maxLimit,  // moves the maximum by the goal
  minLimit,
  increment  // by Value; with a goal only if that leads nearer to the goal
};
NAMES(EffectType, to, up, down, maxLimit, minLimit, increment)

/// The `Source` of health that comes with a new level. Such health is given even on the map and during a
/// pause.
constexpr const char* kLevelUp = "LevelUp";

struct ChangesData {
  EffectType Type = EffectType::increment;
  int Value = 0;
  std::optional<int> Goal = {};
  std::string Source = {};
};

/// A named range of values, both ends included.
struct Interval {
  std::string Name;
  int Min = 0, Max = 0;
  FIELDS(Interval, Name, Min, Max)
};

struct CharacteristicData {
  std::string Uid;
  int Value = 0;
  bool NotRange = false;  // without limits and intervals
  bool IsLoop = false;    // like the hours of the day
  core::Range CommonRange;
  std::vector<Interval> Intervals;
  FIELDS(CharacteristicData, Uid, Value, NotRange, IsLoop, CommonRange, Intervals)
};

class CharacteristicsData {
 public:
  /// None for an unknown uid, which the log tells.
  const CharacteristicData* Get(const std::string& uid) const;

 private:
  std::vector<CharacteristicData> List;
  FIELDS(CharacteristicsData, List)
};

class ICharacteristic {
 public:
  using Callback = std::function<void(int value, int min, int max)>;

  virtual ~ICharacteristic() = default;
  virtual int Value() const = 0;
  virtual int Kept() const { return Value(); }  // for a save: the value before the limits that clothes set
  virtual int Min() const = 0;
  virtual int Max() const = 0;
  virtual const Interval* CurrentState() const = 0;  // none when the value lies in no interval
  virtual void Change(const ChangesData& data) = 0;
  /// Calls `onState` for the interval in which the value lies at first. The call may change the value
  /// already.
  virtual void Begin() = 0;

  void Listen(Callback callback) { _callback = std::move(callback); }
  void Unlisten() { _callback = nullptr; }

  /// `onState` hears each change of the interval: "Hunger.low.on" and then "Hunger.norm.off".
  static std::unique_ptr<ICharacteristic> Create(const CharacteristicData& data,
                                                 std::function<void(const std::string&)> onState);

 protected:
  void Tell() const {
    if (_callback) _callback(Value(), Min(), Max());
  }

 private:
  Callback _callback;
};

struct ICharacteristicManager {
  virtual ~ICharacteristicManager() = default;
  /// None for an unknown uid, which the log tells.
  virtual ICharacteristic* GetCharacteristic(const std::string& uid) = 0;
  virtual void Change(const std::string& uid, const ChangesData& data) = 0;
  /// Does nothing when the characteristic exists already.
  virtual void AddCharacteristic(const std::string& uid, int value) = 0;
  virtual void Save() = 0;
  virtual void Load() = 0;
  virtual void New() = 0;  // as at the start of a game
  /// A text for debugging: "Hunger(norm):80".
  virtual std::string GetInfo(const std::string& uid) const = 0;
  virtual std::string GetAllInfo() const = 0;
};

}  // namespace game::player
