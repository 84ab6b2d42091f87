#include "game/enemies/NightRaids.hpp"

#include <algorithm>

#include "engine/base/Random.hpp"
#include "game/core/SaveSwitches.hpp"

namespace game::enemies {

NightRaids::NightRaids() {
  _day->Update.Listen(this, &NightRaids::OnDay);
  _place->Update.Listen(this, &NightRaids::OnPlayerMoved);
  engine::Bound<core::EnemyDestroy>().Listen(this, &NightRaids::OnEnemyDestroy);
}

void NightRaids::OnDay(world::DayState state) {
  const bool isNightfall =
      std::exchange(_state, state) == world::DayState::Day && state == world::DayState::Night;
  if (isNightfall) ClearAway();
  const bool isAtHome = _place->Value() == core::PositionType::Anchor && !core::SaveSwitches::SandboxEnabled;
  if (!isNightfall || !isAtHome || _approach.IsRunning() || !IsOver()) return;
  std::vector<const NightRaid*> fitting;
  const int level = _experience.PlayerLevel();
  for (const NightRaid& raid : _settings.Raids)
    if (level >= raid.FromLevel && level <= raid.ToLevel) fitting.push_back(&raid);
  if (fitting.empty() || engine::Chance().Float(0, 1) >= _settings.Chance) return;
  _alertsShow.Fire("NightRaid");
  _approach = _routineHost.StartRoutine(Approach(*engine::Chance().Any(fitting)));
}

/// Begins the raid after a while, so that the player has time to eat, dress and take up a weapon.
engine::Routine NightRaids::Approach(const NightRaid& raid) {
  constexpr int kOutOfSight = 45;  // seconds until the enemies appear, still far from the dove
  for (int left = kOutOfSight; left > 0; left -= !_gameTimer.IsPause()) co_await engine::Seconds{1};
  Begin(raid);
}

void NightRaids::Begin(const NightRaid& raid) {
  constexpr float kFar = 45, kApart = 4;  // metres
  if (!raid.Vehicle.empty() && !_vehicles.CreateDove(raid.Vehicle)) return;
  const glm::quat side = engine::FromAngles({0, engine::Chance().Float(0, 360), 0});
  for (const EnemyIndex& index : raid.Enemies) {
    const glm::vec3 place = side * glm::vec3(kApart * static_cast<float>(_raiders.size() % 4), -1.6f, kFar);
    if (const IEnemyManager* const enemy = _enemies.Create(index, place))
      _raiders.emplace_back(enemy->GetObject());
  }
  if (_musicPlayer) _musicPlayer->BeginFight(this);
}

bool NightRaids::IsOver() const {
  return std::ranges::none_of(_raiders, [this](const auto& body) {
    const IEnemyManager* const enemy = body ? _enemies.GetManager(*body) : nullptr;
    return enemy && enemy->IsAlive();
  });
}

void NightRaids::OnEnemyDestroy(IEnemyManager&, bool) {
  if (!_raiders.empty() && IsOver()) End();
}

void NightRaids::End() {
  _fallen.insert(_fallen.end(), _raiders.begin(), _raiders.end());
  _raiders.clear();
  if (_musicPlayer) _musicPlayer->EndFight(this);
}

/// Removes the bodies of earlier raids, but not the body whose loot the player opened last.
void NightRaids::ClearAway() {
  for (const auto& body : std::exchange(_fallen, {})) {
    if (!body) continue;
    const bool isLast = _containers.Current && _containers.Get(*body) == _containers.Current;
    isLast ? _fallen.push_back(body) : _enemies.Destroy(*body, false);
  }
}

/// Ends the raid when the player leaves the dove.
void NightRaids::OnPlayerMoved(core::PositionType place) {
  if (place == core::PositionType::Anchor) return;
  _approach.Stop();
  if (_musicPlayer) _musicPlayer->EndFight(this);
  for (const auto& body : std::exchange(_raiders, {})) {
    const IEnemyManager* const enemy = body ? _enemies.GetManager(*body) : nullptr;
    if (!enemy) continue;
    if (enemy->IsAlive())
      _enemies.Destroy(*body, false);
    else
      _fallen.push_back(body);
  }
}

}  // namespace game::enemies
