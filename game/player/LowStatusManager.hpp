// Warns of hunger and thirst before they do harm: once at each threshold, and when nothing is left. After a
// meal that lifts the player above a threshold, the warning at this threshold can come again.
#pragma once

#include "engine/container/Container.hpp"
#include "game/core/AlertSignals.hpp"
#include "game/core/ItemSignals.hpp"
#include "game/core/Stepable.hpp"
#include "game/core/WindowSignals.hpp"
#include "game/player/PlayerStatus.hpp"

namespace game::items {
struct Item;
}

namespace game::player {

struct EventMessageParam {
  std::string Status, Condition;
  float Value = 0;         // the threshold, as a part of the maximum
  std::string MessageKey;  // the uid of the notice is `Status` and this
  FIELDS(EventMessageParam, Status, Condition, Value, MessageKey)
};

struct EventParams {
  std::vector<EventMessageParam> Params;
  FIELDS(EventParams, Params)
};

class LowStatusManager : public core::IStepable {
 public:
  LowStatusManager();

  bool IsPaused() const override { return _isPaused; }
  void Step() override;
  /// Whether the status has sunk to its next threshold. If so, the threshold below is next. Nothing in the
  /// game uses this.
  static bool CheckStatus(Status& status);
  void CheckStatusOnConsume(const items::Item& item);

 private:
  struct Param {
    const EventMessageParam& EventParam;
    bool IsHappen = false;
  };

  void OnPause(bool isPaused) { _isPaused = isPaused; }
  void CheckStatusFor0(const Status& status);
  void CheckStatusForEvents(const Status& status);
  void Fed(const Status& status, int amount);

  PlayerStatus& _statuses = engine::Bound();
  core::AlertsShow& _alertsShow = engine::Bound();
  std::vector<Param> _params;
  bool _isPaused = false;
  bool _isAlert0 = false;  // the player knows that hunger or thirst is at 0
};

}  // namespace game::player
