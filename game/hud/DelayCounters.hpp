// Numbers that roll to their new value, ever faster: the premium currency and the sea chests.
#pragma once

#include "engine/container/Container.hpp"
#include "engine/interface/Controls.hpp"
#include "game/construction/NewBuild.hpp"
#include "game/core/DublonSignals.hpp"
#include "game/core/ExtraSettings.hpp"
#include "game/world/DropContainersOnDove.hpp"

namespace game::hud {

enum class TypeDelayCounter { Dublons, Chests };
NAMES(TypeDelayCounter, Dublons, Chests)

struct IDelayCounter {
  virtual ~IDelayCounter() = default;
  virtual TypeDelayCounter Type() const = 0;
  virtual bool IsNeedCount() const = 0;  // what was shown last is out of date
  virtual float GetOldValue() = 0;       // what was shown last; the new value counts as shown from now on
  virtual float GetNewValue() const = 0;
};

class DublonCounterManager : public IDelayCounter {
 public:
  DublonCounterManager();

  TypeDelayCounter Type() const override { return TypeDelayCounter::Dublons; }
  bool IsNeedCount() const override { return _oldDublons != _newDublons; }
  float GetOldValue() override { return static_cast<float>(std::exchange(_oldDublons, _newDublons)); }
  float GetNewValue() const override { return static_cast<float>(_newDublons); }

 private:
  void OnRefresh(int oldDublons, int newDublons);

  int _oldDublons = 0, _newDublons = 0;
};

/// How many sea chests can still be built, less the two that `DelayCounterViewForChests` adds.
class ChestCounterManager : public IDelayCounter {
 public:
  ChestCounterManager();

  TypeDelayCounter Type() const override { return TypeDelayCounter::Chests; }
  bool IsNeedCount() const override { return _oldValue != _currentValue; }
  float GetOldValue() override { return static_cast<float>(std::exchange(_oldValue, _currentValue)); }
  float GetNewValue() const override { return static_cast<float>(_currentValue); }

 private:
  void OnBuild(engine::Object& object, const construction::NewBuildValue& value);
  void OnEmptied(const world::DropOnDoveValue& gone);

  int _oldValue, _currentValue;
};

class DelayCounterView : public engine::Component {
 public:
  void Inject(engine::All<IDelayCounter> delayCounters) { _delayCounters = std::move(delayCounters); }
  virtual void SetCounter(float value);

 protected:
  engine::Ref<engine::Label> _counter;

 private:
  void OnStarted() override;
  void OnFrame() override;
  void Refresh();
  void Begin();

  TypeDelayCounter _myType = TypeDelayCounter::Dublons;
  float _startSpeed = 2;                // in the first frame, in percent of the whole change
  float _relativeAcceleration = 0.25f;  // a hundredth of this is added to the speed in each frame
  FIELDS(DelayCounterView, _counter, _myType, _startSpeed, _relativeAcceleration)

  engine::All<IDelayCounter> _delayCounters;
  IDelayCounter* _delayCounter = nullptr;
  float _value = 0, _endValue = 0, _speed = 0, _acceleration = 0;
  bool _isCountNow = false;
  double _checkDelay = 0;  // game time of the next look at the counter
};

/// Shows how many sea chests can still be built, and how many there can be: "4/5".
class DelayCounterViewForChests : public DelayCounterView {
 public:
  void Inject(engine::All<IDelayCounter> delayCounters, const core::ExtraSettings& extraSettings);
  void SetCounter(float value) override;

 private:
  const core::ExtraSettings* _extraSettings = nullptr;
};

}  // namespace game::hud
