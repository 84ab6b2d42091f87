// The pause: the player's options, and the ways out of the game.
#pragma once

#include "game/analytics/AnalyticsManager.hpp"
#include "game/construction/ReplaceSignals.hpp"
#include "game/startup/GameSettings.hpp"
#include "game/startup/Links.hpp"
#include "game/core/Loading.hpp"
#include "game/startup/SocialManager.hpp"
#include "game/store/Identifiers.hpp"
#include "game/ui/PauseView.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::startup {

class PauseManager : public ui::AbstractWindowManager {
 public:
  PauseManager(ui::UIPauseView& view, core::OnBack& onBack, core::PauseSettings& onPauseSettings,
               GameSettings& settings, ui::WindowsController& windows, analytics::AnalyticsManager& analytics,
               ui::ILocalizationLanguage& language, store::Identifiers& identifiers,
               SocialManager& socialManager, const Links& links, core::Loading& loading,
               construction::ResetReplace& resetReplace);

  void Show() override;
  void Hide(ui::Action onComplete) override;
  void Listen() override;

 private:
  void Fill();
  void OnClose();
  void OnLanguage(int direction);
  void OnSocial(const std::string& id);
  void OnRateUs();
  void OnMainMenu();
  void OnGoMainMenu();

  engine::Ref<ui::UIPauseView> _window;
  core::OnBack& _onBack;
  core::PauseSettings& _onPauseSettings;
  GameSettings& _settings;
  ui::WindowsController& _windows;
  analytics::AnalyticsManager& _analytics;
  ui::ILocalizationLanguage& _language;
  store::Identifiers& _identifiers;
  SocialManager& _socialManager;
  const Links& _links;
  core::Loading& _loading;
  construction::ResetReplace& _resetReplace;
};

}  // namespace game::startup
