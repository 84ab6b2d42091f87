// A device with the game on it: the services of the run, in a folder of their own. Every device knows the
// same player's account.
#pragma once

#include "engine/app/AppEvents.hpp"
#include "engine/services/Services.hpp"
#include "game/core/Install.hpp"
#include "game/save/Install.hpp"
#include "game/save/LoginProxy.hpp"
#include "game/save/SaveDataManager.hpp"
#include "game/save/SaveToServerProxy.hpp"
#include "game/store/Identifiers.hpp"
#include "game/ui/Install.hpp"
#include "server/LocalServer.hpp"
#include "tests/TempFolder.hpp"

class Device {
 public:
  /// With `folder` the device goes on with what an earlier one has stored there.
  explicit Device(const std::string& id, const engine::Path& folder = {})
      : _folder(folder.empty() ? _temporary.Get() : folder) {
    engine::files::Write(_folder / "ids.json", R"({"Device": ")" + id + R"(", "Social": "ada"})");
  }
  Device(const std::string& id, const server::LocalServer& server) : Device(id) {
    Start(server.GetAddresses());
  }
  ~Device() { engine::files::SetSaved({}); }

  const engine::Path& Folder() const { return _folder; }

  /// Starts the game as a new process would. `hasAsked`: its title has already asked the cloud for the
  /// player's game.
  void Start(const server::Addresses& at, bool hasAsked = true) {
    _run.reset();
    _addresses.Prod = {at.SaveUrl, at.GetStatusUrl, at.GetDataUrl, at.GetSaveUrl};
    engine::files::SetSaved(_folder);
    _run.emplace();
    _run->Bind<engine::Http>();
    _run->Bind<engine::AppPaused>();
    engine::BindServices(*_run);
    _run->BindInstance(_addresses);
    _run->Bind<game::store::Identifiers>();
    game::save::InstallStoredData(*_run);
    game::save::InstallSave(*_run);
    game::ui::InstallUi(*_run);
    game::core::InstallCore(*_run);
    _run->Start();
    _run->Initialize();
    _run->Tick();  // the device's id arrives
    Get<game::save::LoginProxy>().LoadAll();
    if (hasAsked) Get<game::save::SaveDataManager>().SetAwaitsCloud(false);
  }

  template <class T>
  T& Get() {
    return _run->Get<T>();
  }
  /// Waits until every request has its answer.
  void Wait() {
    _run->Tick();
    while (Get<engine::Http>().IsBusy()) Get<engine::Http>().Poll(0.1);
  }

 private:
  const TempFolder _temporary;
  const engine::Path _folder;
  game::save::SaveToServerSettings _addresses;
  std::optional<engine::Container> _run;
};
