// Stores everything that the game keeps: in the settings at once, and in the cloud with a save that asks for
// it.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/core/DataService.hpp"
#include "game/save/CloudSave.hpp"
#include "game/save/SaveSignals.hpp"

namespace engine {
class Phone;
}
namespace game::save {

class SaveDataManager;

class ServerDataService : public core::MockDataService {
 public:
  ServerDataService();

  void SetString(const std::string& key, const std::string& value) override;
  void Delete(const std::string& key) override;
  void Save(bool upload) override;
  void Load(std::function<void(core::LoadState)> onLoad = nullptr) override;
  void Clear() override;

  /// Copies the present state. The returned function makes the upload from that copy, later and on any
  /// thread.
  std::function<SaveToServerData()> GetData(const std::string& time, Compression flags) const;

 private:
  void KeepUnreadable(const std::string& key) const override;

  BeforeCommit& _beforeCommit = engine::Bound();
  IGameData& _data = engine::Bound();
  SaveDataManager& _saveDataManager = engine::Bound();
  LoginProxy& _loginManager = engine::Bound();
  ISaveToServer& _saveToServerManager = engine::Bound();
  engine::Phone& _phone = engine::Bound();
};

}  // namespace game::save
