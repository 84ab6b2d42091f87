#include "game/startup/SplashScreenDownloader.hpp"

#include <algorithm>
#include <cmath>

#include "engine/base/Clock.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/services/Native.hpp"
#include "engine/services/Phone.hpp"
#include "game/core/Loading.hpp"
#include "game/startup/StoredGame.hpp"
#include "game/store/MarketController.hpp"

namespace game::startup {

using State = save::GetStatusOutputData::ResultState;

COMPONENT(SplashScreenDownloader)

void SplashScreenDownloader::Inject(engine::Container& container, save::LoginProxy& loginManager,
                                    save::IInternetReachability& internetReachability,
                                    save::IGetFromServer& getFromServer,
                                    ui::LocalizationManager& localization, core::LevelManager& levelManager,
                                    store::MarketController& market, engine::Native& native,
                                    engine::Phone& phone, core::Loading& loading) {
  _container = &container;
  _loginManager = &loginManager;
  _internetReachability = &internetReachability;
  _getFromServer = &getFromServer;
  _localization = &localization;
  _levelManager = &levelManager;
  _market = &market;
  _native = &native;
  _phone = &phone;
  _loading = &loading;
}

void SplashScreenDownloader::StartDownload() {
  _progressText->SetText(_localization->Get("SplashScreen.FakeLoading"));
  Run(ShowFakeLoading());
}

engine::Routine SplashScreenDownloader::ShowFakeLoading() {
  co_await engine::RealSeconds{Pause};
  _native->Call("activity", "OnLoadingComplete");
  _market->Initialize();
  _loginManager->Login([this](bool success) { OnLogin(success); });
}

void SplashScreenDownloader::OnLogin(bool success) {
  _loginManager->LoadAll();
  if (_choice->IsOwnTooNew()) return _choice->ShowWindowVersionError();
  if (success) return CheckInternet();
  Run(WaitForAmId());
}

engine::Routine SplashScreenDownloader::WaitForAmId() {
  co_await engine::RealSeconds{kLoginPause};
  _loginManager->Login(nullptr);
  _loginManager->LoadAll();
  if (!_loginManager->GetId().empty()) co_return CheckInternet();
  ShowAlert("Popups.AuthorizationErrorSplash.Description", [this] {
    StartProgress();
    StartGame();
  });
}

void SplashScreenDownloader::CheckInternet() {
  StartProgress();
  if (!_internetReachability->IsInternetNotAvailable()) return StartGetStatus();
  ShowAlert("Popups.NoInternetSplash.Description",
            [this] { _internetReachability->IsInternetNotAvailable() ? StartGame() : StartGetStatus(); });
}

save::GetStatusInputData SplashScreenDownloader::Asker() const {
  return {.platform = _phone->GetFacts().Platform,
          .amid = _loginManager->DeviceManager.GetId(),
          .fbid = _loginManager->FbManager.GetId(),
          .plid = _loginManager->PlatformManager.GetId()};
}

void SplashScreenDownloader::StartGetStatus() {
  _getFromServer->StartGetStatus(
      Asker(), [this, watch = engine::Ref<Component>(this)](const save::GetStatusOutputData& result) {
        if (watch) OnGetState(result);
      });
}

void SplashScreenDownloader::OnGetState(const save::GetStatusOutputData& result) {
  _loading->Stop();
  if (result.IsError()) return ShowDeviceError();
  const bool isOurs = result.state == State::Ok || result.amid == _loginManager->GetId();
  _getFromServer->StartGetData(
      Asker(), [=, this, watch = engine::Ref<Component>(this)](const save::GetDataOutputDataList& saves) {
        if (watch) isOurs || !IsPlaying(result.amid, saves) ? Choose(saves) : ShowDeviceError();
      });
}

/// Whether `device` still plays, as the time of its last upload tells. True if `saves` is an error.
bool SplashScreenDownloader::IsPlaying(const std::string& device,
                                       const save::GetDataOutputDataList& saves) const {
  return saves.IsError() || std::ranges::any_of(*saves.list, [&](const save::GetDataOutputData& save) {
           return save.amid == device && _choice->IsPlaying(save);
         });
}

void SplashScreenDownloader::Choose(const save::GetDataOutputDataList& saves) {
  _choice->CheckTimeError(
      saves, [this] { StartGame(); }, [this] { ShowDeviceError(); }, [this] { ShowDownloadError(); });
}

void SplashScreenDownloader::ShowDownloadError() {
  AskToRepeat(_downloadErrorWindow, [this] {
    _downloadErrorWindow->Unlisten();
    _downloadErrorWindow->Hide(nullptr);
    StartGame();
  });
}

void SplashScreenDownloader::AskToRepeat(engine::Ref<LoginErrorPopup> window, const ui::Action& onClose) {
  window->Show([=, this] {
    window->ShowButtons(true, onClose != nullptr);
    window->Listen(onClose, [=, this] { OnRepeat(window); });
  });
  window->Animate();
}

void SplashScreenDownloader::OnRepeat(engine::Ref<LoginErrorPopup> window) {
  window->Unlisten();
  window->HideWithAnimation([=, this] {
    window->Hide(nullptr);
    Run(AskAgain());
  });
}

engine::Routine SplashScreenDownloader::AskAgain() {
  _loading->Run();
  co_await engine::Seconds{kRepeatPause};
  if (!_internetReachability->IsInternetNotAvailable()) co_return StartGetStatus();
  _loading->Stop();
  CheckInternet();  // offers to go on without a network
}

void SplashScreenDownloader::ShowAlert(const std::string& text, ui::Action onClose) {
  const auto close = [this, onClose = std::move(onClose)] {
    _alert->Unlisten();
    _alert->Hide(nullptr);
    onClose();
  };
  _alert->SetText(_localization->Get(text));
  _alert->Show();
  _alert->Listen(close, close);
}

void SplashScreenDownloader::StartProgress() {
  _progress.Stop();
  _progressBar->SetValue(0);
  _progress = Run(StartShowProgress());
}

/// Fills the bar in steps of a second, as if somebody bailed out a boat.
engine::Routine SplashScreenDownloader::StartShowProgress() {
  const double start = engine::clock::Real();
  while (engine::clock::Real() < start + _loadingPause) {
    _progressBar->SetValue(static_cast<float>(std::floor(engine::clock::Real() - start)) / _loadingPause);
    co_await engine::NextFrame{};
  }
  _progressBar->SetValue(1);
}

engine::Routine SplashScreenDownloader::StartGameWait() {
  co_await engine::Until{[this] { return _progressBar->GetValue() >= 1; }};
  PrepareStoredGame(*_container);
  _levelManager->LoadAsyncScene("Map");
}

}  // namespace game::startup
