// What hits, meals and rest do to the player.
#pragma once

#include "engine/container/Life.hpp"
#include "game/core/ItemSignals.hpp"
#include "game/core/Observable.hpp"
#include "game/core/Statistics.hpp"
#include "game/core/PlayerPosition.hpp"
#include "game/player/Armor.hpp"
#include "game/player/PlayerManager.hpp"
#include "game/player/PlayerStatus.hpp"
#include "game/progression/ExpData.hpp"
#include "game/startup/GameSettings.hpp"

namespace game::player {

class PlayerStatusManager : public engine::ITickable {
 public:
  PlayerStatusManager(PlayerStatus& statuses, ICharacteristicManager& characteristics, Armor& armor,
                      Equipment equipment, startup::GameSettings& settings, core::Consume& consume,
                      core::Die& die, core::Damage& damage, core::EffectDamage& effectDamage,
                      core::StatisticsAdd& statistics, core::CharacteristicChanged& changed);

  void Tick() override;

 private:
  void OnDamage(bool activeDamage, std::string kind, int damage);
  void OnEffectDamage(std::string kind, int amount);
  void OnConsume(const items::Item& item);

  PlayerStatus& _statuses;
  ICharacteristicManager& _characteristics;
  Armor& _armor;
  items::IStorage& _equipment;
  startup::GameSettings& _settings;
  core::Die& _die;
  core::StatisticsAdd& _statistics;
  core::CharacteristicChanged& _changed;
};

/// Gives a point of health back now and then, at home on the dove.
class HealthRegeneratorManager : public engine::ITickable {
 public:
  HealthRegeneratorManager(ICharacteristicManager& characteristics, const progression::ExpData& levels,
                           PlayerManager& players, core::ObserverManager& observers)
      : _characteristics(characteristics),
        _levels(levels),
        _players(players),
        _position(observers.GetObserver<core::PositionType>("PlayerPosition")) {}

  void Tick() override;

 private:
  ICharacteristicManager& _characteristics;
  const progression::ExpData& _levels;
  PlayerManager& _players;
  std::shared_ptr<core::IObserverLite<core::PositionType>> _position;
  std::optional<double> _due;  // in game time
};

}  // namespace game::player
