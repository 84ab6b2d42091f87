// All that the game asks of its cloud save, and the watch over it: whenever the player comes back to the
// game, another device may have taken the save over meanwhile.
#pragma once

#include "engine/container/Container.hpp"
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
  SaveToServerProxy();

  void StartSave(std::function<SaveToServerData()> data, std::function<void(bool)> onSave) override;
  void StartGetStatus(const GetStatusInputData& data,
                      std::function<void(const GetStatusOutputData&)> onGetStatus) override;
  void StartGetData(const GetDataInputData& data,
                    std::function<void(const GetDataOutputDataList&)> onGetData) override;
  void StartGetSave(const GetSaveInputData& data,
                    std::function<void(const GetSaveOutputData&)> onGetSave) override;
  // Begins the watch again, and ends it.
  void Listen();
  void Unlisten();

 private:
  /// Holds uploads until the server has answered who owns the save.
  void OnPause(bool isPause);
  void AskWhoOwns();
  void OnGetState(const GetStatusOutputData& data);
  /// The player may have chosen already, and his own game not be in the cloud yet.
  void OnOthersSaves(const std::string& owner, const GetDataOutputDataList& saves);
  GetStatusInputData Asker() const;

  engine::Container& _run = engine::Bound();  // its `SaveHistory` stores by what uploads here
  SaveToServerManager _saveToServer;
  GetFromServerManager _getFromServer;
  store::Identifiers& _identifiers = engine::Bound();
  core::LevelManager& _levelManager = engine::Bound();
  LoginProxy& _loginManager = engine::Bound();
  IInternetReachability& _internetReachability = engine::Bound();
  engine::Phone& _phone = engine::Bound();
  int _question = 0;  // only the last one counts
};

}  // namespace game::save
