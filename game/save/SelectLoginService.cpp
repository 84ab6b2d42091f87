#include "game/save/SelectLoginService.hpp"

#include "engine/base/Clock.hpp"
#include "engine/base/Text.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/services/Dialog.hpp"
#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/core/DataService.hpp"
#include "game/core/Loading.hpp"
#include "game/ui/AlertPopups.hpp"

namespace game::save {

COMPONENT(LoginButton)
COMPONENT(SelectLoginServicePopup)

void LoginButton::Listen(analytics::AnalyticsPoldra& analytics, core::Loading& loading,
                         ILoginManager& loginManager, const OnLogin& onLogin) {
  _analytics = &analytics;
  _loading = &loading;
  _loginManager = &loginManager;
  _onLogin = onLogin;
  UISimpleButton::Listen([this] { OnPress(); });
  SetText();
}

void LoginButton::SetText() {
  _logInText->SetActive(!_loginManager->IsLogin());
  _logOutText->SetActive(_loginManager->IsLogin());
}

void LoginButton::SetActive(const ILoginManager& loginManager) {
  Owner().SetActive(loginManager.Service() == _service);
}

void LoginButton::OnPress() {
  _analytics->LoginTry(_service);
  if (_loginManager->IsLogin()) {
    _loginManager->Logout();
    _analytics->LogOut(_service);
    return SetText();
  }
  _loading->Run();
  _isWaiting = true;
  Run(GiveUpLater());
  // The answer may come when this window is long gone.
  _loginManager->Login([self = engine::Ref(this), &loading = *_loading](bool success) {
    if (self) return self->OnAnswer(success);
    loading.Stop();
  });
}

void LoginButton::OnAnswer(bool success) {
  const bool isLate = !std::exchange(_isWaiting, false);
  if (isLate && !success) return;
  _loading->Stop();
  success ? _analytics->LoginSuccess(_service) : _analytics->LoginFail(_service);
  SetText();
  _onLogin(success, success ? _loginManager->GetId() : "");
}

engine::Routine LoginButton::GiveUpLater() {
  constexpr float kPatience = 12;  // seconds, without those in which a dialog is open
  float waited = 0;
  while (_isWaiting && waited < kPatience) {
    co_await engine::NextFrame{};
    if (!engine::Dialog::IsShown()) waited += engine::clock::Delta();
  }
  if (_isWaiting) OnAnswer(false);
}

void SelectLoginServicePopup::Unlisten() {
  SlidingWindowPrefab::Unlisten();
  for (ui::UISimpleButton* button : {&GcButton(), &PgsButton(), &FbButton()}) button->Unlisten();
}

void SelectLoginServiceManager::Show() {
  _view->GcButton().SetActive(_loginProxy.PlatformManager);
  _view->PgsButton().SetActive(_loginProxy.PlatformManager);
  AbstractWindowManager::Show();
}

void SelectLoginServiceManager::Listen() {
  const auto onLogin = [this](bool success, const std::string& uid) { OnLogin(success, uid); };
  _view->GcButton().Listen(_analytics, _loading, _loginProxy.PlatformManager, onLogin);
  _view->PgsButton().Listen(_analytics, _loading, _loginProxy.PlatformManager, onLogin);
  _view->FbButton().Listen(_analytics, _loading, _loginProxy.FbManager, onLogin);
  _view->Listen(OnBack());
}

/// Restarts the game after a login, because only its start looks for the games that belong to the login.
void SelectLoginServiceManager::OnLogin(bool success, const std::string& uid) {
  if (!success) return _windowsController.Window<ui::AlertPopupManager, std::string>().Fire("LoginError");
  _dataService.SetString("new.login.id", uid);
  _windowsController.Window<ui::SimpleAlertManager, ui::SimpleAlertValue>().Fire(
      {engine::Upper(_localizationManager.Get("Popups.Alert.Attention")),
       _localizationManager.Get("Popups.GameRestart.Description"),
       [this] { _levelManager.LoadScene("Splash"); }});
}

}  // namespace game::save
