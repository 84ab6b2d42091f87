// What hits and meals do to the player, and how health comes back by itself.
#pragma once

#include "engine/container/Bound.hpp"
#include "engine/container/LifeCycle.hpp"
#include "game/core/ItemSignals.hpp"
#include "game/core/PlayerPosition.hpp"
#include "game/core/SharedValues.hpp"
#include "game/core/Statistics.hpp"
#include "game/player/Armor.hpp"
#include "game/player/PlayerManager.hpp"
#include "game/player/PlayerStatus.hpp"
#include "game/progression/ExpData.hpp"
#include "game/startup/GameSettings.hpp"

namespace game::player {

class PlayerStatusManager : public engine::ITickable {
 public:
  PlayerStatusManager();

  void Tick() override;

 private:
  void OnDamage(bool activeDamage, std::string kind, int damage);
  void OnEffectDamage(std::string kind, int amount);
  void OnConsume(const items::Item& item);

  PlayerStatus& _statuses = engine::Bound();
  ICharacteristicManager& _characteristics = engine::Bound();
  Armor& _armor = engine::Bound();
  items::IStorage& _equipment = engine::Bound("equipment");
  startup::GameSettings& _settings = engine::Bound();
  core::Die& _die = engine::Bound();
  core::StatisticsAdd& _statistics = engine::Bound();
  core::CharacteristicChanged& _changed = engine::Bound();
};

/// Gives a point of health back now and then. The wait for each point begins only at home.
class HealthRegeneratorManager : public engine::ITickable {
 public:
  HealthRegeneratorManager() : _position(core::kPlayerPosition.Read()) {}

  void Tick() override;

 private:
  ICharacteristicManager& _characteristics = engine::Bound();
  const progression::ExpData& _levels = engine::Bound();
  PlayerManager& _players = engine::Bound();
  std::shared_ptr<core::IObserverLite<core::PositionType>> _position;
  std::optional<double> _due;  // in game time
};

}  // namespace game::player
