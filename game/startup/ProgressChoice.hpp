// Whether the player goes on with the game on this device or with a newer one from the cloud. Only after a
// new login is the player asked; otherwise the newest game is taken silently.
#pragma once

#include "game/core/TimeProvider.hpp"
#include "game/save/CloudSave.hpp"
#include "game/startup/Links.hpp"
#include "game/startup/ProgressPopups.hpp"
#include "game/ui/Localization.hpp"

namespace game::save {
class SaveDataManager;
}

namespace game::startup {

class ProgressChoice : public engine::Component {
 public:
  static constexpr const char* LOGIN_UID_TO_CHECK = "new.login.id";

  void Inject(core::IDataService& dataService, save::LoginProxy& loginManager,
              save::IGetFromServer& getFromServer, save::SaveDataManager& saveDataManager,
              core::BaseTimeProvider& timeProvider, ui::LocalizationManager& localization,
              const Links& links);

  /// `onStart` comes when the choice is made, `onPlaying` when the game of the choice still runs elsewhere.
  /// Neither comes when the save needs a newer game than this one.
  void CheckTimeError(const save::GetDataOutputDataList& result, ui::Action onStart, ui::Action onPlaying);
  /// Whoever uploaded this did so less than a minute ago.
  bool IsPlaying(const save::GetDataOutputData& save) const;

  /// The second part of a version; -1 when it has none.
  static int GetVersion(const std::string& version);

 private:
  using Save = save::GetDataOutputData;

  void ChooseSaveData(const std::vector<Save>& list);
  void ChooseAmIdToCheckSaveData(std::vector<Save> list, const std::string& uidToCheck);
  void CheckLocalAndServerTime(const Save& save);
  static bool CheckSaveVersionError(const std::string& saveVersion);

  void ShowWindowVersionError();
  void ShowWindowSelectSave(const std::string& amid);
  void OpenConfirmWindow(const std::string& amid);
  void OnCancelGetServerSave();
  void OnConfirmGetServerSave(const std::string& amid);
  void TakeServerSave(const std::string& amid, bool isChosen);  // by the player
  void OverWriteLocalData(const save::SaveDataList& list);
  void Start();  // it is settled which game goes on

  engine::Ref<SelectProgressLiteWindow> _selectProgressWindow;
  engine::Ref<SelectProgressConfirmWindow> _selectProgressConfirmWindow;
  engine::Ref<LoginVersionErrorPopup> _loginVersionErrorPopup;

  core::IDataService* _dataService = nullptr;
  save::LoginProxy* _loginManager = nullptr;
  save::IGetFromServer* _getFromServer = nullptr;
  save::SaveDataManager* _saveDataManager = nullptr;
  core::BaseTimeProvider* _timeProvider = nullptr;
  ui::LocalizationManager* _localization = nullptr;
  const Links* _links = nullptr;
  ui::Action _onStart, _onPlaying;

  FIELDS(ProgressChoice, _selectProgressWindow, _selectProgressConfirmWindow, _loginVersionErrorPopup)
};

}  // namespace game::startup
