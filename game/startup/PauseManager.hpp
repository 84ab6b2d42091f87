// The pause: the player's options, and the ways out of the game.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/analytics/AnalyticsManager.hpp"
#include "game/construction/ReplaceSignals.hpp"
#include "game/core/Loading.hpp"
#include "game/startup/GameSettings.hpp"
#include "game/startup/Links.hpp"
#include "game/startup/SocialManager.hpp"
#include "game/store/Identifiers.hpp"
#include "game/ui/PauseView.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::startup {

class PauseManager : public ui::AbstractWindowManager<ui::UIPauseView> {
 public:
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

  core::PauseSettings& _onPauseSettings = engine::Bound();
  GameSettings& _settings = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  analytics::AnalyticsManager& _analytics = engine::Bound();
  ui::ILocalizationLanguage& _language = engine::Bound();
  store::Identifiers& _identifiers = engine::Bound();
  SocialManager& _socialManager = engine::Bound();
  const Links& _links = engine::Bound();
  core::Loading& _loading = engine::Bound();
  construction::ResetReplace& _resetReplace = engine::Bound();
};

}  // namespace game::startup
