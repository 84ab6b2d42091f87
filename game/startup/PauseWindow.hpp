// The window with the options, which also leads to the main menu and to a new game.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/analytics/AnalyticsManager.hpp"
#include "game/construction/ReplaceSignals.hpp"
#include "game/core/Links.hpp"
#include "game/core/Loading.hpp"
#include "game/shop/MarketProxy.hpp"
#include "game/startup/GameSettings.hpp"
#include "game/startup/SocialManager.hpp"
#include "game/store/Identifiers.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/Localization.hpp"
#include "game/ui/WindowBases.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::startup {

class UIPauseView : public ui::AnimationWindowPrefab {
 public:
  using Change = std::function<void(float)>;

  struct Actions {
    ui::Action Close;
    Change Volume1, Volume2, Sensivity;
    std::function<void(int)> Language;  // 1 for the next, -1 for the one before
    ui::Action Vibrate, Graphics, Fps, Restore, NewGame;
    std::function<void(std::string)> Social;  // the name of a network
    ui::Action RateUs, Copy, SaveProgress, MainMenu;
  };
  void Listen(const Actions& actions);

  void SetId(const std::string& id);  // in two lines, or it would be too small to read
  /// Shows buttons for these networks, and for the page of the game where there is one.
  void ShowPages(const std::vector<std::string>& networks, bool hasStore);
  void SetVibration(bool vibrate);
  void ShowVibration(bool isThere) { _vibration->SetActive(isThere); }
  void SetGraphics(bool cellShader);
  void SetFps(bool on);
  void SetSensivity(float value) { _sensivity->SetValue(value); }
  void SetVolume(float value1, float value2);

  float SensivityMin() const { return _sensivity->Least(); }
  float SensivityMax() const { return _sensivity->Most(); }
  void SetSensivityMin(float value) { SetSensivityRange(value, SensivityMax()); }
  void SetSensivityMax(float value) { SetSensivityRange(SensivityMin(), value); }

  void Show(ui::Action listen) override;
  void Hide(ui::Action onComplete) override;

 private:
  void SetSensivityRange(float least, float most);
  void SetAlpha(float alpha);

  engine::Ref<ui::UISimpleButton> _newGame;
  engine::Ref<engine::Slider> _volume1, _volume2, _sensivity;
  engine::Ref<ui::UISimpleButton> _languageFwd, _languageBack;
  engine::Ref<engine::Object> _vibration;
  engine::Ref<ui::UIButton> _vibrationOn, _vibrationOff, _graphicsOn, _graphicsOff, _fps30, _fps60;
  engine::Ref<ui::UISimpleButton> _restorePurchases, _saveProgressButton, _mainMenuButton;
  engine::Ref<engine::Object> _pages;
  engine::Ref<ui::UISimpleButton> _facebookButton, _vkButton, _instagramButton, _discordButton, _rateUsButton;
  engine::Ref<engine::Label> _userId;
  engine::Ref<ui::UISimpleButton> _copy;
  Change _onSensivity;
  FIELDS_AFTER(ui::AnimationWindowPrefab, UIPauseView, _newGame, _volume1, _volume2, _sensivity, _languageFwd,
               _languageBack, _vibration, _vibrationOn, _vibrationOff, _graphicsOn, _graphicsOff, _fps30,
               _fps60, _restorePurchases, _saveProgressButton, _mainMenuButton, _pages, _facebookButton,
               _vkButton, _instagramButton, _discordButton, _rateUsButton, _userId, _copy)
};

class PauseManager : public ui::AbstractWindowManager<UIPauseView>, public ui::IPausesTime {
 public:
  void Show() override;
  void Listen() override;

 private:
  void Fill();
  void ShowPages() { _view->ShowPages(_socialManager.GetNetworks(), !_links.Store.empty()); }
  void OnClose();
  void OnLanguage(int direction);
  void OnSocial(const std::string& id);
  void OnRateUs();
  void OnCopy();
  void OnMainMenu();
  void OnGoMainMenu();

  GameSettings& _settings = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  analytics::AnalyticsManager& _analytics = engine::Bound();
  store::Identifiers& _identifiers = engine::Bound();
  SocialManager& _socialManager = engine::Bound();
  const core::Links& _links = engine::Bound();
  core::Loading& _loading = engine::Bound();
  shop::MarketProxy& _market = engine::Bound();
  construction::ResetReplace& _resetReplace = engine::Bound();
};

}  // namespace game::startup
