#include "game/hud/DelayCounters.hpp"

#include <algorithm>
#include <cmath>

#include "engine/base/Clock.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/base/Text.hpp"
#include "engine/scene/Describe.hpp"

namespace game::hud {
namespace {

bool IsChest(const std::string& uid) { return engine::Contains(uid, "DublonChest"); }

}  // namespace

COMPONENT(DelayCounterView)
COMPONENT(DelayCounterViewForChests)

DublonCounterManager::DublonCounterManager() {
  engine::Bound<core::DublonSignals>().Refresh.Listen(this, &DublonCounterManager::OnRefresh);
}

void DublonCounterManager::OnRefresh(int oldDublons, int newDublons) {
  _oldDublons = oldDublons;
  _newDublons = newDublons;
}

ChestCounterManager::ChestCounterManager()
    : _oldValue(engine::Bound<const core::ExtraSettings>().MaxBuiltDublonChests), _currentValue(_oldValue) {
  engine::Bound<construction::BuildNow>().Listen(this, &ChestCounterManager::OnBuild);
  engine::Bound<world::DropOnDoveEmptied>().Listen(this, &ChestCounterManager::OnEmptied);
}

void ChestCounterManager::OnEmptied(const world::DropOnDoveValue& gone) {
  if (IsChest(gone.Uid)) ++_currentValue;
}

void ChestCounterManager::OnBuild(engine::Object&, const construction::NewBuildValue& value) {
  if (IsChest(value.Uid)) --_currentValue;
}

void DelayCounterView::OnStarted() {
  for (IDelayCounter* counter : _delayCounters)
    if (!_delayCounter && counter->Type() == _myType) _delayCounter = counter;
  if (!_delayCounter) return _counter->SetText("");
  Refresh();
}

void DelayCounterView::Refresh() {
  if (_delayCounter->IsNeedCount())
    Begin();
  else
    SetCounter(_delayCounter->GetOldValue());
}

void DelayCounterView::Begin() {
  _value = _delayCounter->GetOldValue();
  _endValue = _delayCounter->GetNewValue();
  _speed = _startSpeed * (_endValue - _value) * 0.01f;
  _acceleration = _relativeAcceleration * 0.01f;
  _isCountNow = _speed != 0;
  if (!_isCountNow) SetCounter(_endValue);
}

void DelayCounterView::OnFrame() {
  if (!_delayCounter) return;
  if (_isCountNow) {
    const bool isUp = _speed >= 0;
    _value += _speed;
    _speed += isUp ? _acceleration : -_acceleration;
    _isCountNow = isUp ? _value < _endValue : _value > _endValue;
    return SetCounter(_isCountNow ? _value : _endValue);
  }
  if (engine::clock::Game() <= _checkDelay) return;
  Refresh();
  _checkDelay = engine::clock::Game() + 0.5;
}

void DelayCounterView::SetCounter(float value) {
  _counter->SetText(std::to_string(static_cast<int>(engine::Round(value))));
}

void DelayCounterViewForChests::Inject(engine::All<IDelayCounter> delayCounters,
                                       const core::ExtraSettings& extraSettings) {
  DelayCounterView::Inject(std::move(delayCounters));
  _extraSettings = &extraSettings;
}

void DelayCounterViewForChests::SetCounter(float value) {
  constexpr int kAlways = 2;  // sea chests that `MaxBuiltDublonChests` doesn't count
  _counter->SetText(engine::Format("{0}/{1}", static_cast<int>(engine::Round(value + kAlways)),
                                   _extraSettings->MaxBuiltDublonChests + kAlways));
}

}  // namespace game::hud
