#include "game/player/Characteristics.hpp"

#include <algorithm>
#include <climits>
#include <stdexcept>

#include "engine/base/Log.hpp"

namespace game::player {
namespace {

using Number = std::int64_t;  // wide enough for the sum of two values

int Between(Number value, Number min, Number max) {
  return static_cast<int>(std::max(min, std::min(value, max)));
}

class CharacteristicValue : public ICharacteristic {
 public:
  explicit CharacteristicValue(const CharacteristicData& data) : _value(data.Value) {}

  int Value() const override { return _value; }
  int Min() const override { return _value; }
  int Max() const override { return _value; }
  const Interval* CurrentState() const override { return nullptr; }
  void Change(const ChangesData& data) override {
    _value = Between(Number(_value) + data.Value, INT_MIN, INT_MAX);
    Tell();
  }
  void Begin() override {}

 private:
  int _value;
};

class CharacteristicScale : public ICharacteristic {
 public:
  CharacteristicScale(const CharacteristicData& data, std::function<void(const std::string&)> onState)
      : _data(data), _hottest(data.CommonRange.Max), _onState(std::move(onState)) {}

  int Value() const override { return std::min(_data.Value, Max()); }
  int Kept() const override { return _data.Value; }
  int Min() const override { return _data.CommonRange.Min; }
  int Max() const override { return _data.CommonRange.Max; }
  const Interval* CurrentState() const override { return _state; }

  void Change(const ChangesData& data) override {
    if (Apply(data)) Tell();
  }
  void Begin() override { Set(_data.Value); }

 private:
  bool Apply(const ChangesData& data) {
    const int value = _data.Value, goal = data.Goal.value_or(0);
    switch (data.Type) {
      case EffectType::to:
        Move(Number(data.Value) * ((goal > value) - (goal < value)), std::min(0, value), std::max(0, value));
        return true;
      case EffectType::up:
        if (value >= goal) return false;
        Move(data.Value, INT_MIN, goal);
        return true;
      case EffectType::down:
        if (value <= goal) return false;
        Move(-Number(data.Value), goal, INT_MAX);
        return true;
      case EffectType::maxLimit:
        _data.CommonRange.Max = Between(Number(Max()) + goal, Min(), INT_MAX);
        Set(value);
        return true;
      case EffectType::minLimit:
        _data.CommonRange.Min = Between(Number(Min()) + goal, INT_MIN, Max());
        Set(std::max(value, Min()));
        return true;
      case EffectType::increment:
        if (!data.Goal)
          Move(data.Value, INT_MIN, INT_MAX);
        else if (std::abs(Number(value) + data.Value - goal) < std::abs(Number(value) - goal))
          Set(Between(Number(value) + data.Value, Min(), Most()));
        return true;
    }
    throw std::out_of_range("there is no such way to change " + _data.Uid);
  }

  void Move(Number amount, int min, int max) {
    Number value = _data.Value + amount;
    const Number span = Number(Max()) - Min();
    if (_data.IsLoop && span > 0) value = Min() + ((value - Min()) % span + span) % span;
    Set(Between(value, std::max(min, Min()), std::min(max, Most())));
  }

  /// Tells of the new interval, then of the old one. A listener may change the number again in between.
  void Set(int value) {
    _data.Value = value;
    const auto found = std::find_if(_data.Intervals.begin(), _data.Intervals.end(),
                                    [this](const Interval& interval) { return IsIn(interval); });
    const Interval* const last = _state;
    _state = found == _data.Intervals.end() ? nullptr : &*found;
    if (_state == last) return;
    if (_state) _onState(_data.Uid + "." + _state->Name + ".on");
    if (last) _onState(_data.Uid + "." + last->Name + ".off");
  }

  bool IsIn(const Interval& interval) const {
    const bool isHalf = _data.Uid == "Health" && interval.Name == "almost";  // ends at half the maximum
    const int max = isHalf ? Max() / 2 : interval.Max, value = Value();
    if (_data.IsLoop && interval.Min > max)
      return (value >= Min() && value <= max) || (value >= interval.Min && value <= Max());
    return value >= interval.Min && value <= max;
  }

  /// The highest value that is kept. A hat lowers the maximum of the temperature, but not the day's heat,
  /// which is felt again without the hat.
  int Most() const { return _data.Uid == "Temperature" ? _hottest : Max(); }

  CharacteristicData _data;
  const int _hottest;
  std::function<void(const std::string&)> _onState;
  const Interval* _state = nullptr;
};

}  // namespace

const CharacteristicData* CharacteristicsData::Get(const std::string& uid) const {
  const auto found =
      std::find_if(List.begin(), List.end(), [&](const CharacteristicData& each) { return each.Uid == uid; });
  if (found != List.end()) return &*found;
  engine::LogError("[CharacteristicsData] characteristic with uid ='" + uid + "' not found!");
  return nullptr;
}

std::unique_ptr<ICharacteristic> ICharacteristic::Create(const CharacteristicData& data,
                                                         std::function<void(const std::string&)> onState) {
  if (data.NotRange) return std::make_unique<CharacteristicValue>(data);
  return std::make_unique<CharacteristicScale>(data, std::move(onState));
}

}  // namespace game::player
