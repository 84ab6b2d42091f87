// All that the game asks of its cloud save, and the watch over it: whenever the player comes back to the
// game, another device may have taken the save over meanwhile.
#pragma once

#include "game/save/CloudSave.hpp"

namespace engine {
class Phone;
}
namespace game::core {
class LevelManager;
class RoutineHost;
}  // namespace game::core
namespace game::store {
class Identifiers;
}

namespace game::save {

class SaveToServerProxy : public IGetFromServer, public ISaveToServer {
 public:
  SaveToServerProxy(LoginProxy& loginManager, const SaveToServerSettings& saveToServerSettings,
                    IInternetReachability& internetReachability, store::Identifiers& identifiers,
                    core::LevelManager& levelManager, core::RoutineHost& routineHost, engine::Http& http,
                    engine::Phone& phone);

  void StartSave(std::function<SaveToServerData()> data, std::function<void(bool)> onSave) override;
  void StartGetStatus(const GetStatusInputData& data,
                      std::function<void(const GetStatusOutputData&)> onGetStatus) override;
  void StartGetData(const GetDataInputData& data,
                    std::function<void(const GetDataOutputDataList&)> onGetData) override;
  void StartGetSave(const GetSaveInputData& data,
                    std::function<void(const GetSaveOutputData&)> onGetSave) override;

 private:
  /// Holds the autosave until the server has answered who owns the save.
  void OnPause(bool isPause);
  void OnGetState(const GetStatusOutputData& data);

  SaveToServerManager _saveToServer;
  GetFromServerManager _getFromServer;
  store::Identifiers& _identifiers;
  core::LevelManager& _levelManager;
  LoginProxy& _loginManager;
  IInternetReachability& _internetReachability;
  engine::Phone& _phone;
};

}  // namespace game::save
