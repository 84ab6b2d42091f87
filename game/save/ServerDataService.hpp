// Where everything that the game keeps goes: into the stored settings at once, and into the cloud with a save
// that asks for it.
#pragma once

#include "game/save/CloudSave.hpp"
#include "game/core/DataService.hpp"

namespace engine {
class Phone;
}
namespace game::core {
class BaseTimeProvider;
}

namespace game::save {

class SaveDataManager;

class ServerDataService : public core::MockDataService {
 public:
  ServerDataService(engine::SettingsStore& settings, IGameData& data, core::BaseTimeProvider& timeProvider,
                    SaveDataManager& saveDataManager, LoginProxy& loginManager,
                    ISaveToServer& saveToServerManager, engine::Phone& phone);

  void SetString(const std::string& key, const std::string& value) override;
  void Delete(const std::string& key) override;
  void Save(bool upload) override;
  void Load(std::function<void(core::LoadState)> onLoad = nullptr) override;
  void Clear() override;

  /// Takes a copy of the present state; what is called later, on any thread, makes the upload of it.
  std::function<SaveToServerData()> GetData(const std::string& time, Compression flags) const;

 private:
  IGameData& _data;
  core::BaseTimeProvider& _timeProvider;
  SaveDataManager& _saveDataManager;
  LoginProxy& _loginManager;
  ISaveToServer& _saveToServerManager;
  engine::Phone& _phone;
};

}  // namespace game::save
