// What happens behind the title: the store starts, the device logs in, and the cloud is asked which game goes
// on here. The player is told of failures.
#pragma once

#include "game/core/LevelManager.hpp"
#include "game/save/InternetReachability.hpp"
#include "game/save/LoginProxy.hpp"
#include "game/startup/ProgressChoice.hpp"

namespace engine {
class Native;
class Phone;
}  // namespace engine
namespace game::store {
class MarketController;
}

namespace game::core {
class Loading;
}

namespace game::startup {

class SplashScreenDownloader : public engine::Component {
 public:
  // In seconds.
  static constexpr double Pause = 1;         // of the bare title
  static constexpr double kLoginPause = 5;   // until the device's id is asked for again
  static constexpr double kRepeatPause = 5;  // until the cloud is asked again

  void Inject(engine::Container& container, save::LoginProxy& loginManager,
              save::IInternetReachability& internetReachability, save::IGetFromServer& getFromServer,
              ui::LocalizationManager& localization, core::LevelManager& levelManager,
              store::MarketController& market, engine::Native& native, engine::Phone& phone,
              core::Loading& loading);

  void StartDownload();

 private:
  engine::Routine ShowFakeLoading();
  void OnLogin(bool success);
  engine::Routine WaitForAmId();
  void CheckInternet();

  save::GetStatusInputData Asker() const;
  void StartGetStatus();
  void OnGetState(const save::GetStatusOutputData& result);
  bool IsPlaying(const std::string& device, const save::GetDataOutputDataList& saves) const;
  void Choose(const save::GetDataOutputDataList& saves);
  void ShowDeviceError() { AskToRepeat(_loginErrorWindow, nullptr); }
  /// Closing this window goes on with the game of this device.
  void ShowDownloadError();
  void AskToRepeat(engine::Ref<LoginErrorPopup> window, const ui::Action& onClose);
  void OnRepeat(engine::Ref<LoginErrorPopup> window);
  engine::Routine AskAgain();

  /// A message that has one answer, whichever button is pressed.
  void ShowAlert(const std::string& text, ui::Action onClose);
  void StartProgress();
  engine::Routine StartShowProgress();
  void StartGame() { Run(StartGameWait()); }
  engine::Routine StartGameWait();  // not before the bar is full

  engine::Ref<engine::Slider> _progressBar;
  engine::Ref<engine::Label> _progressText;
  engine::Ref<ui::UIPopupWindow1Button> _alert;
  engine::Ref<LoginErrorPopup> _loginErrorWindow, _downloadErrorWindow;
  engine::Ref<ProgressChoice> _choice;
  float _loadingPause = 4;  // seconds that the bar takes

  engine::Container* _container = nullptr;
  save::LoginProxy* _loginManager = nullptr;
  save::IInternetReachability* _internetReachability = nullptr;
  save::IGetFromServer* _getFromServer = nullptr;
  ui::LocalizationManager* _localization = nullptr;
  core::LevelManager* _levelManager = nullptr;
  store::MarketController* _market = nullptr;
  engine::Native* _native = nullptr;
  engine::Phone* _phone = nullptr;
  core::Loading* _loading = nullptr;
  engine::RunningRoutine _progress;

  FIELDS(SplashScreenDownloader, _progressBar, _progressText, _alert, _loginErrorWindow, _downloadErrorWindow,
         _choice, _loadingPause)
};

}  // namespace game::startup
