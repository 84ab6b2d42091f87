// Asks the player once in each life to rate the game, when nothing else is going on.
#pragma once

#include "engine/services/Phone.hpp"
#include "engine/services/Review.hpp"
#include "game/analytics/AnalyticsManager.hpp"
#include "game/core/AlertSignals.hpp"
#include "game/core/DataService.hpp"
#include "game/core/Links.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/shop/OfferQueue.hpp"
#include "game/ui/PopupViews.hpp"

namespace game::analytics {

class RateUsWindowView : public ui::SlidingWindowPrefab {
 public:
  void Listen(const ui::Action& onClose, const ui::Action& onRate, const ui::Action& onSend);
  /// One button to rate the game, and one to write to us.
  void ShowTwoButtons() { ShowButtons(true); }
  /// Only a button to rate the game, for stores that allow no other question beside their own. The game
  /// doesn't use it at present.
  void ShowOneButton() { ShowButtons(false); }

 private:
  void ShowButtons(bool areTwo);

  engine::Ref<ui::UISimpleButton> _rate, _rateIos, _sendMail;
  FIELDS(RateUsWindowView, _rate, _rateIos, _sendMail)
};

/// Opened with an action, which runs when the player has rated the game or has closed the window.
class RateUsWindowManager : public ui::AbstractWindowManager<RateUsWindowView>,
                            public ui::IPopUp,
                            public ui::IPausesTime,
                            public ui::IOpen<ui::Action>,
                            public engine::Alive {
 public:
  void Open(ui::Action onRate) override;
  void Listen() override;
  /// Hides without an animation, because the feedback form may open.
  void HideWithAnimation(ui::Action onComplete) override { onComplete(); }

 private:
  void OnClose();
  void Rate();
  void ShowStore();
  void SendMail();

  AnalyticsManager& _analytics = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  engine::Phone& _phone = engine::Bound();
  engine::Review& _review = engine::Bound();
  const core::Links& _links = engine::Bound();
  core::AlertsShow& _alertsShow = engine::Bound();
  ui::Action _onRate;
};

class RateUsController : public engine::Alive {
 public:
  static constexpr const char* SHOW_COUNT_KEY = "RateUs.Show.Count";

  RateUsController();

 private:
  static constexpr int MAX_SHOW_COUNT = 1, PLAYER_LEVEL = 4;

  void OnLevelUp(int level);
  bool IsDue() const { return _dataService.GetInt(SHOW_COUNT_KEY) < MAX_SHOW_COUNT; }
  void ShowWindow();

  core::IDataService& _dataService = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  shop::OfferQueue& _queue = engine::Bound();
};

}  // namespace game::analytics
