// Keeps the balance of the premium currency, which is never below 0.
#pragma once

#include "engine/container/Bound.hpp"
#include "engine/container/LifeCycle.hpp"
#include "game/analytics/Analytics.hpp"
#include "game/core/DublonSignals.hpp"
#include "game/player/PlayerManager.hpp"
#include "game/ui/Localization.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::shop {

class DublonOffersManager;

class DublonsManager : public engine::Alive, public engine::IInitializable {
 public:
  DublonsManager();

  /// Fires the balance that the scene begins with.
  void Initialize() override;

  void AddDublons(int value, const std::string& placement);
  void SubtractDublons(const core::DublonSubstractData& data);
  void OpenDublonOffer(int value, const std::string& place);

 private:
  void OnFreeze(bool isFrozen);
  void Tell(int before, int after);
  void OnAdd(int value, const std::string& placement);
  void OnDelayedSubtract(int value, const std::function<void(std::function<void()>)>& onEnough,
                         const std::function<void()>& onYes, const std::string& placement);

  bool IsWrong(const char* operation, int value, const std::string& placement) const;
  bool IsEnough(int value) const;
  void Pay(int value, const std::string& placement, const std::function<void()>& onPaid);

  core::DublonSignals& _signals = engine::Bound();
  analytics::AnalyticsPoldra& _analytics = engine::Bound();
  player::PlayerManager& _players = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  core::OnBack& _onBack = engine::Bound();
  DublonOffersManager* const _offers = engine::Bound();  // none in a scene without the shop
  bool _isShownFrozen = false;
  std::optional<int> _shown;  // the balance that the screen still shows, if it is out of date
};

}  // namespace game::shop
