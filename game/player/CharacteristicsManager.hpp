// Owns the player's characteristics, and copies health, hunger and thirst into `PlayerStatus`.
#pragma once

#include <utility>

#include "engine/container/Bound.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/core/ScreenSignals.hpp"
#include "game/core/WindowSignals.hpp"
#include "game/player/Characteristics.hpp"
#include "game/player/PlayerManager.hpp"
#include "game/player/PlayerStatus.hpp"

namespace game::player {

class CharacteristicsManager : public ICharacteristicManager {
 public:
  static constexpr const char* TEMPERATURE = "Temperature";

  CharacteristicsManager();

  ICharacteristic* GetCharacteristic(const std::string& uid) override;
  void Change(const std::string& uid, const ChangesData& data) override;
  void AddCharacteristic(const std::string& uid, int value) override;
  void Save() override;
  void Load() override;
  void New() override;
  std::string GetInfo(const std::string& uid) const override;
  std::string GetAllInfo() const override;

 private:
  ICharacteristic* Find(const std::string& uid) const;
  void Add(const CharacteristicData& data);
  void AddFixed();
  void Begin();
  void Create();
  void LoadSaved(const std::string& uid, int value, int hadMax, bool isRespawned);
  bool IsHeldBack(const std::string& uid, const std::string& source) const;
  void Show(const std::string& uid, const ICharacteristic& characteristic);

  void OnPause(bool isPause) { _isPause = isPause; }
  void OnScreenState(core::ScreenState state) { _isOnMap = state == core::ScreenState::Map; }

  const CharacteristicsData& _data = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  PlayerStatus& _statuses = engine::Bound();
  PlayerManager& _players = engine::Bound();
  core::CharacteristicChanged& _changed = engine::Bound();
  core::EffectDamage& _damage = engine::Bound();
  const std::string _saveKey;
  std::vector<std::pair<std::string, std::unique_ptr<ICharacteristic>>> _characteristics;
  size_t _begun = 0;  // how many characteristics `Begin` has started
  bool _isLoaded = false, _isPause = false, _isOnMap = false;
};

}  // namespace game::player
