// The bases of executors. A plain executor is a row of its chapter:
//   BindExecutor(scene, {.Type = Kind::HangarTrashLongUnlock, .Dot = "HangarTrash"});
// Others derive from the base that fits, and are bound by
//   scene.BindOnly<HangarExeCreateNote, IDiaryExecutor>();
#pragma once

#include <optional>

#include "engine/container/Container.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/core/ScreenSignals.hpp"
#include "game/core/Statistics.hpp"
#include "game/story/FindMarkers.hpp"

namespace game::world {
class InteractionManager;
}
namespace game::ui {
class WindowsOpenSequencer;
}
namespace game::story {

struct DialogSignals;
using Kind = TypeDiaryExecutors;

/// An executor that hears of every statistic while it is on.
class BaseExecutorWaitStatistics : public IDiaryExecutor {
 public:
  void EnableAction(bool isEnable) override;

 protected:
  virtual void OnStatistics(const std::string& /*key*/) {}

  bool _isEnable = false;

 private:
  void OnHappened(const std::string& key, int) {
    if (_isEnable) OnStatistics(key);
  }

  core::StatisticsHappened& _statisticsHappened = engine::Bound();
};

/// An executor that changes the objects whose `FindMarkerComponent` names it. That happens when it is
/// switched on or off, and for objects that are built while it is on.
class BaseExecutorSwitcherFindMarker : public BaseExecutorWaitStatistics {
 public:
  void EnableAction(bool isEnable) override;

 protected:
  /// Called for each of these objects. `_isEnable` tells what to do. Unless overridden, it shows or hides the
  /// pivot, and of the additional objects shows only the one with the executor's name.
  virtual void OnFindMarker(FindMarkerComponent& marker);

  GetterForFindMarkers& _getterForFindMarkers = engine::Bound();
};

/// What a plain executor does, besides showing the objects with its mark.
struct ExecutorRow {
  TypeDiaryExecutors Type{};
  std::string Dot = {};   // while on, the usable object of this uid has a dot, not an icon
  std::string Talk = {};  // dialog that starts when the executor is switched on
  std::string When = {};  // if set, `Talk` starts at this statistic instead
  std::optional<TypeDiaryExecutors> Speaker = {};  // the player first turns to the object of this executor
};

class PlainExecutor : public BaseExecutorSwitcherFindMarker, public IDiaryExecutorWithCheckEnable {
 public:
  TypeDiaryExecutors Type() const override { return Row.Type; }
  bool IsEnable() const override { return _isEnable; }
  void EnableAction(bool isEnable) override;

  ExecutorRow Row;

 private:
  void OnStatistics(const std::string& key) override;
  void BeginTalk();
  void TurnAndTalk();

  world::InteractionManager& _interactionManager = engine::Bound();
  core::PlayerLookAt& _lookAt = engine::Bound();
  core::LockInput& _lockInput = engine::Bound();
  ui::WindowsOpenSequencer& _windows = engine::Bound();
  DialogSignals& _dialogSignals = engine::Bound();
};

void BindExecutor(engine::Container& scene, const ExecutorRow& row);

/// Binds an executor that shows a card on the dove's radar. The card says who calls, and a click on it opens
/// the map.
void BindRadarMarker(engine::Container& scene, TypeDiaryExecutors type);

}  // namespace game::story
