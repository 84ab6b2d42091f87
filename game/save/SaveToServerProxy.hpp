// The game's way to its cloud save. When the player comes back to a scene of the game, this also asks whether
// another device has taken the save over.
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
  // Begin and stop asking who owns the save whenever the player comes back.
  void Listen();
  void Unlisten();

 private:
  /// When the player comes back, holds uploads until the server has told who owns the save.
  void OnPause(bool isPause);
  void AskWhoOwns();
  void OnGetState(const GetStatusOutputData& data);
  /// Goes to the splash scene, where the player chooses a game. Not when he has already decided about the
  /// owner's upload: his own game may not be in the cloud yet.
  void OnOthersSaves(const std::string& owner, const GetDataOutputDataList& saves);
  GetStatusInputData Asker() const;

  engine::Container& _run = engine::Bound();  // asked late for `SaveHistory`, which itself needs this class
  SaveToServerManager _saveToServer;
  GetFromServerManager _getFromServer;
  store::Identifiers& _identifiers = engine::Bound();
  core::LevelManager& _levelManager = engine::Bound();
  LoginProxy& _loginManager = engine::Bound();
  IInternetReachability& _internetReachability = engine::Bound();
  engine::Phone& _phone = engine::Bound();
  int _question = 0;  // number of the latest question; answers to earlier ones are ignored
};

}  // namespace game::save
