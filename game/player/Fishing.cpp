#include "game/player/Fishing.hpp"

#include "game/construction/ReplaceSignals.hpp"
#include "game/core/WindowSignals.hpp"

namespace game::player {

Fishing::Fishing() : _position(core::kPlayerPosition.Read()) {
  _fishing.Listen([this] { OnCollide(); }, [this] { OnMiss(); }, [this] { DisableFishing(); });
  _bobber.OnClickAction = [this](bool result) { Take(result); };
  _bobber.OnCatchAction = [this](bool condition) { Catch(condition); };
  _position->Update.Listen(this, &Fishing::OnChangePosition);
  engine::Bound<core::OnBack>().Listen(this, &Fishing::OnBack);
  engine::Bound<core::Swimming>().Listen(this, &Fishing::OnSwimming);
  engine::Bound<core::DisableFishing>().Listen(this, &Fishing::DisableFishing);
  engine::Bound<construction::ReplaceSignals>().Reset.Listen(this, &Fishing::DisableFishing);
}

void Fishing::Act(const items::Item* item) {
  if (_isSwim) return;
  if (item) {
    _useItem = item->GetUid();
    UpdateAudioData(_useItem);
  }
  Press();
}

void Fishing::Enter(State state) {
  _state = state;
  _isUse = state == State::Action;
  _isLineOut->SetValue(state != State::None);
  // With the line out the hands pull instead of casting.
  if (auto* const hands = _arms.Owner().Find<engine::Animator>())
    hands->SetBool("Line", state == State::Collide);
}

void Fishing::Press() {
  if (_state == State::Collide) return _bobber.Act();
  if (_fishing.IsFishing()) return;  // the float still flies
  if (!_arms.Use([this] { _fishing.Drop(); })) return;
  Enter(State::Action);
  PlayRandomInAudio();
}

void Fishing::OnCollide() {
  Enter(State::Collide);
  PlayRandomActionAudio();
  _bobber.OnFishing();
}

void Fishing::OnMiss() {
  Enter(State::None);
  _fishing.Disable();
  _alertsShow.Fire("RodNotEnoughDistance");
}

void Fishing::Take(bool result) {
  const glm::vec3 place = _fishing.Owner().Position();
  Enter(State::None);
  PlayRandomOutAudio();
  _fishing.Disable();
  if (result) {
    SuccessFishing();
  } else {
    _catch.Lose(place);
    _alertsShow.Fire("FishingEscape");
  }
  UseItem();
}

void Fishing::SuccessFishing() {
  const auto prizes = _dropContainers.GetRandomPrizesFromContainer("FishingTrophies");
  if (!prizes.empty()) _catch.Show(prizes.front().Item, _fishing.Owner().Position());
  for (const auto& prize : prizes) {
    _addItem.Fire({.Items = {{prize.Item, prize.Quantity}}, .Placement = "fishing"});
    _statisticsInc.Fire("player.fishCaught");
  }
}

void Fishing::DisableFishing() {
  if (_state == State::None) return;
  Enter(State::None);
  _arms.Disable();
  _arms.DisableCurrentObject();
  _bobber.Deactivate();
  _fishing.Disable();
}

void Fishing::Disable() {
  _isDisable = true;
  DisableFishing();
}

void Fishing::OnBack() {
  if (IsUse()) DisableFishing();
}

}  // namespace game::player
