#include "game/save/SaveToServerProxy.hpp"

#include "engine/services/Phone.hpp"
#include "game/core/LevelManager.hpp"
#include "game/core/RoutineHost.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/save/LoginProxy.hpp"
#include "game/save/SaveHistory.hpp"
#include "game/store/Identifiers.hpp"

namespace game::save {

SaveToServerProxy::SaveToServerProxy() { Listen(); }

void SaveToServerProxy::Listen() {
  engine::Bound<core::RoutineHost>().ListenOnPause(this, &SaveToServerProxy::OnPause);
}

void SaveToServerProxy::Unlisten() {
  engine::Bound<core::RoutineHost>().UnListenOnPause(this, &SaveToServerProxy::OnPause);
}

void SaveToServerProxy::StartSave(std::function<SaveToServerData()> data, std::function<void(bool)> onSave) {
  // While uploads are held, each one asks again who owns the save, as the last question may have failed.
  core::SaveSwitches::StopSave ? AskWhoOwns() : _saveToServer.StartSave(std::move(data), std::move(onSave));
}
void SaveToServerProxy::StartGetStatus(const GetStatusInputData& data,
                                       std::function<void(const GetStatusOutputData&)> onGetStatus) {
  _getFromServer.StartGetStatus(data, std::move(onGetStatus));
}
void SaveToServerProxy::StartGetData(const GetDataInputData& data,
                                     std::function<void(const GetDataOutputDataList&)> onGetData) {
  _getFromServer.StartGetData(data, std::move(onGetData));
}
void SaveToServerProxy::StartGetSave(const GetSaveInputData& data,
                                     std::function<void(const GetSaveOutputData&)> onGetSave) {
  _getFromServer.StartGetSave(data, std::move(onGetSave));
}

void SaveToServerProxy::OnPause(bool isPause) {
  // The splash scene asks by itself, and a scene change may just be leading to it.
  if (isPause || engine::Scenes::ActiveName() == "Splash" || engine::Scenes::IsLeaving()) return;
  core::SaveSwitches::StopSave = true;
  AskWhoOwns();
}

void SaveToServerProxy::AskWhoOwns() {
  StartGetStatus(Asker(), [this, question = ++_question](const GetStatusOutputData& data) {
    if (question == _question) OnGetState(data);
  });
}

GetStatusInputData SaveToServerProxy::Asker() const {
  return {.platform = _phone.GetFacts().Platform,
          .amid = _loginManager.DeviceManager.GetId(),
          .fbid = _loginManager.FbManager.GetId(),
          .plid = _loginManager.PlatformManager.GetId()};
}

void SaveToServerProxy::OnGetState(const GetStatusOutputData& data) {
  if (_internetReachability.IsInternetNotAvailable() || data.IsError()) return;
  const bool isOthers =
      data.state == GetStatusOutputData::ResultState::NoAccess && data.amid != _identifiers.MetricsDeviceId;
  if (isOthers)
    return StartGetData(Asker(), [this, owner = data.amid, question = _question](const auto& saves) {
      if (question == _question) OnOthersSaves(owner, saves);
    });
  core::SaveSwitches::StopSave = false;
}

void SaveToServerProxy::OnOthersSaves(const std::string& owner, const GetDataOutputDataList& saves) {
  core::SaveSwitches::StopSave = false;
  const auto hasChosen = [&](const GetDataOutputData& save) {
    return save.amid == owner && _run.Get<SaveHistory>().HasSeen(save);
  };
  if (!saves.IsError() && std::ranges::any_of(*saves.list, hasChosen)) return;
  if (engine::Scenes::ActiveName() != "Splash") _levelManager.LoadScene("Splash");
}

}  // namespace game::save
