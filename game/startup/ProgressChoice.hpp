// Settles a save conflict: decides whether the player goes on with the game on this device or with a game
// from the cloud. A cloud game is taken without asking only if it continues this device's game, which nobody
// has played since, or if this device has none. Other cloud games are at most offered to the player.
#pragma once

#include "game/core/DataService.hpp"
#include "game/core/Links.hpp"
#include "game/core/TimeProvider.hpp"
#include "game/save/CloudSave.hpp"
#include "game/startup/ProgressPopups.hpp"
#include "game/startup/SelectProgress.hpp"
#include "game/ui/Localization.hpp"

namespace game::save {
class SaveDataManager;
class SaveHistory;
}  // namespace game::save

namespace game::startup {

class ProgressChoice : public engine::Component {
 public:
  static constexpr const char* LOGIN_UID_TO_CHECK = "new.login.id";

  void Inject(core::IDataService& dataService, save::LoginProxy& loginManager,
              save::IGetFromServer& getFromServer, save::SaveDataManager& saveDataManager,
              save::SaveHistory& history, ui::LocalizationManager& localization, const core::Links& links,
              core::TimeExit& timeExit);

  /// True when the game on this device was last played with a newer version. This version would lose a part
  /// of it.
  bool IsOwnTooNew() const;
  /// Tells that a saved game needs a newer version of the program. If this device has a game that can be
  /// played, closing the window starts this device's game, and nothing is decided.
  void ShowWindowVersionError();
  /// `onStart` runs once the choice is made, `onPlaying` if the chosen game still runs on another device, and
  /// `onNoDownload` if it can't be downloaded.
  void CheckTimeError(const save::GetDataOutputDataList& result, ui::Action onStart, ui::Action onPlaying,
                      ui::Action onNoDownload);
  /// True when the save was uploaded less than a minute ago, so the game may still run on another device.
  /// False for a time further in the future, which comes from a wrong clock.
  static bool IsPlaying(const save::GetDataOutputData& save);

  /// The second part of a version; -1 when it has none.
  static int GetVersion(const std::string& version);

 private:
  using Save = save::GetDataOutputData;

  bool CanRepairFromCloud() const;
  void RepairFromCloud();
  void ChooseSaveData();
  void CompareWithOthers();
  bool HasPlayer() const;
  void ChooseAmIdToCheckSaveData(const std::string& uidToCheck);
  void CheckLocalAndServerTime(const Save& save);
  void LeaveOut(const Save& save);
  static bool CheckSaveVersionError(const std::string& saveVersion);
  static bool IsTooNew(const save::SaveDataList& life);

  SaveToChoose LocalSave() const;
  void ShowWindowSelectSave(const Save& save);
  void OpenConfirmWindow(const Save& save);
  void OnCancelGetServerSave();
  void OnConfirmGetServerSave(const Save& save);
  void Download(const std::string& amid, std::function<void(const save::SaveDataList&)> onSave);
  void DownloadLife(const Save& save, std::function<void(const save::SaveDataList&)> onLife);
  void OverWriteLocalData(const Save& save, const save::SaveDataList& content);
  void Start();  // called once the choice is made

  engine::Ref<SelectProgressLiteWindow> _selectProgressWindow;
  engine::Ref<SelectProgressConfirmWindow> _selectProgressConfirmWindow;
  engine::Ref<LoginVersionErrorPopup> _loginVersionErrorPopup;

  core::IDataService* _dataService = nullptr;
  save::LoginProxy* _loginManager = nullptr;
  save::IGetFromServer* _getFromServer = nullptr;
  save::SaveDataManager* _saveDataManager = nullptr;
  save::SaveHistory* _history = nullptr;
  ui::LocalizationManager* _localization = nullptr;
  const core::Links* _links = nullptr;
  core::TimeExit* _timeExit = nullptr;
  ui::Action _onStart, _onPlaying, _onNoDownload;
  std::vector<Save> _list;
  save::SaveDataList _offered;  // the game that the player may go on with

  FIELDS(ProgressChoice, _selectProgressWindow, _selectProgressConfirmWindow, _loginVersionErrorPopup)
};

}  // namespace game::startup
