// The bases of executors. A plain executor is a row of its chapter:
//   BindExecutor(scene, {.Type = Kind::HangarTrashLongUnlock, .Dot = "HangarTrash"});
// Others derive from the base that fits, and are bound by `scene.BindOnly<TraderCall, IDiaryExecutor>()`.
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

/// Hears of every statistic while it is on.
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

/// Does something to the objects with its `FindMarkerComponent`: when it is switched, and while it is on also
/// when their island or bunker is built.
class BaseExecutorSwitcherFindMarker : public BaseExecutorWaitStatistics {
 public:
  void EnableAction(bool isEnable) override;

 protected:
  /// Called for each such object; `_isEnable` tells what to do. Unless overridden, it shows or hides the
  /// pivot, and of the additional objects shows only the one that is called like the executor.
  virtual void OnFindMarker(FindMarkerComponent& marker);

  GetterForFindMarkers& _getterForFindMarkers = engine::Bound();
};

/// What a plain executor does, besides showing the objects with its mark.
struct ExecutorRow {
  TypeDiaryExecutors Type{};
  std::string Dot = {};   // while on, the usable object of this uid has a dot, not an icon
  std::string Talk = {};  // begins when it is switched on
  std::string When = {};  // or at this statistic, while it is on
  std::optional<TypeDiaryExecutors> Speaker = {};  // whose mark the player turns to first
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

/// Binds an executor that shows a card on the dove's radar, which says who calls, and opens the map.
void BindRadarMarker(engine::Container& scene, TypeDiaryExecutors type);

}  // namespace game::story
