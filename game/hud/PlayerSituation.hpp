// What the player is doing, for all that the play screen offers or refuses.
#pragma once

#include "game/core/PlayerSignals.hpp"
#include "game/core/ScreenSignals.hpp"
#include "game/core/SharedValues.hpp"
#include "game/core/WindowSignals.hpp"

namespace game::hud {

inline constexpr core::SharedValue<bool> kFishing{"Fishing"};  // a fishing line is out

class PlayerSituation {
 public:
  PlayerSituation();

  /// Fires `core::ScreenStateChange` and sets `core::kScreenState`.
  void SetScreenState(core::ScreenState state);
  core::ScreenState Screen() const { return _screen->Value(); }

  core::PositionType Place() const { return _place->Value(); }
  bool IsAshore() const { return core::IsOnIsland(Place()); }

  bool IsPaused() const { return _isPaused; }
  bool IsSwimming() const { return _isSwimming; }
  bool IsAttacked() const { return _isAttacked; }  // by a shark
  bool IsBuilding() const;                         // or moving a building
  bool AreHandsBusy() const { return _useActivity->Value(); }
  bool IsFishing() const { return _line->Value(); }
  /// Whether the player is at home on deck, with idle hands.
  bool IsFreeAtHome() const {
    return Place() == core::PositionType::Anchor && !IsSwimming() && !AreHandsBusy() && !IsFishing();
  }
  bool IsIdleAtHome() const { return IsFreeAtHome() && !IsAttacked(); }

 private:
  void OnPause(bool paused) { _isPaused = paused; }
  void OnSwimming(bool swims) { _isSwimming = swims; }
  void OnSharkAttacked(bool attacks) { _isAttacked = attacks; }

  core::ScreenStateChange& _screenChange = engine::Bound();
  core::ObservableRef<core::ScreenState> _screen = core::kScreenState.Own();
  std::shared_ptr<core::IObserverLite<bool>> _useActivity = core::kUseActivity.Read();
  std::shared_ptr<core::IObserverLite<bool>> _line = kFishing.Read();
  std::shared_ptr<core::IObserverLite<core::PositionType>> _place = core::kPlayerPosition.Read();
  bool _isPaused = false, _isSwimming = false, _isAttacked = false;
};

}  // namespace game::hud
