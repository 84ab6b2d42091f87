// Owns the player's record. Everybody reads and changes that one record in place.
#pragma once

#include <optional>
#include <string>

#include "engine/base/Lasting.hpp"
#include "engine/container/Bound.hpp"
#include "game/core/TimeProvider.hpp"
#include "game/items/ContainersFactory.hpp"
#include "game/ui/Localization.hpp"

namespace game::player {

/// The name as the screen shows it. Players who have chosen no name are "Player" in their own language.
std::string NameOf(const save::PlayerJson& player, ui::LocalizationManager& texts);

class PlayerManager {
 public:
  /// The new and the old version once `SplashScreenView` finds a change of version, else "No" and "".
  static inline engine::Lasting<std::string> IsGameUpdate{"No"}, OldVersion{""};

  PlayerManager();

  /// The current record, none before the first life. It keeps its place in memory for the whole run.
  save::PlayerJson* GetPlayerJson() { return _player ? &*_player : nullptr; }
  /// Whether there is no record, or its owner gave that life up for a new one.
  bool IsNewPlayer() const;

  /// Reads the stored record, without the storages that belong to it.
  void Read();
  /// Reads the record together with its storages, and gives the player the recipes of their level.
  void Load();
  /// A new record with the name, level and currency of the record before.
  save::PlayerJson& Create();
  /// Stores the record with everything that lies in the storages.
  void Save();
  void SaveData();
  void SaveData(const save::PlayerJson& player);  // which becomes the current record
  /// Gives the player all recipes up to their level that need no study, and no others.
  void SetStartRecipes();
  void ClearRecipes();
  void AddRecipes(const std::vector<std::string>& uids);  // without any study
  /// Removes the storages with all that lies in them.
  void RemoveAllContainers();

 private:
  core::IDataService& _dataService = engine::Bound();
  items::Items& _items = engine::Bound();
  core::BaseTimeProvider& _timeProvider = engine::Bound();
  items::ContainersFactory& _container = engine::Bound();
  const std::string _saveKey;
  std::optional<save::PlayerJson> _player;
  /// The ordinary game's record, while the current one is the sandbox's. Only the ordinary one is stored.
  std::optional<save::PlayerJson> _copy;
};

}  // namespace game::player
