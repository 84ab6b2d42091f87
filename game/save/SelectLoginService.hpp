// The window in which players log in to find the games of their other devices.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/core/DataService.hpp"
#include "game/save/LoginProxy.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/Localization.hpp"
#include "game/ui/WindowBases.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::analytics {
class AnalyticsPoldra;
}
namespace game::core {
class Loading;
}

namespace game::save {

/// Logs in, and out again with the next press.
class LoginButton : public ui::UISimpleButton {
 public:
  /// Gets whether the login worked, and the player's id at the service. Isn't called after a logout.
  using OnLogin = std::function<void(bool success, const std::string& uid)>;
  using UISimpleButton::Listen;

  void Listen(analytics::AnalyticsPoldra& analytics, core::Loading& loading, ILoginManager& loginManager,
              const OnLogin& onLogin);
  void SetText();
  /// Shows the button only if `loginManager` logs in to its service.
  void SetActive(const ILoginManager& loginManager);

 private:
  void OnPress();
  void OnAnswer(bool success);
  /// Counts the login as failed when the service doesn't answer for some seconds.
  engine::Routine GiveUpLater();

  bool _isWaiting = false;
  LoginService _service = LoginService::none;
  engine::Ref<engine::Object> _logInText, _logOutText;
  analytics::AnalyticsPoldra* _analytics = nullptr;
  core::Loading* _loading = nullptr;
  ILoginManager* _loginManager = nullptr;
  OnLogin _onLogin;
  FIELDS(LoginButton, _service, _logInText, _logOutText)
};

class SelectLoginServicePopup : public ui::SlidingWindowPrefab {
 public:
  void Listen(const ui::Action& onClose) { ListenToClose(onClose); }
  void Unlisten() override;

  LoginButton& GcButton() const { return *_gcButton; }
  LoginButton& PgsButton() const { return *_pgsButton; }
  LoginButton& FbButton() const { return *_fbButton; }

 private:
  engine::Ref<LoginButton> _gcButton, _pgsButton, _fbButton;
  FIELDS(SelectLoginServicePopup, _gcButton, _pgsButton, _fbButton)
};

class SelectLoginServiceManager : public ui::AbstractWindowManager<SelectLoginServicePopup>,
                                  public ui::IPopUp {
 public:
  void Show() override;
  void Listen() override;

 private:
  void OnLogin(bool success, const std::string& uid);

  LoginProxy& _loginProxy = engine::Bound();
  ui::WindowsController& _windowsController = engine::Bound();
  ui::LocalizationManager& _localizationManager = engine::Bound();
  core::LevelManager& _levelManager = engine::Bound();
  core::Loading& _loading = engine::Bound();
  analytics::AnalyticsPoldra& _analytics = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
};

}  // namespace game::save
