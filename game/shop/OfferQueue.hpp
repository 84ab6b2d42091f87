// Offers that nobody has asked for wait here for their turn in a quiet moment. They come at least half an
// hour of play apart, and not within ten minutes after a death.
#pragma once

#include <deque>

#include "engine/base/Lasting.hpp"
#include "game/core/DataService.hpp"
#include "game/hud/QuietMomentQueue.hpp"

namespace game::shop {

class OfferQueue : public engine::Alive, public engine::ITickable {
 public:
  using Row = ui::PriorityWindow::WindowNames;

  OfferQueue();

  /// Whether the pause after the last offer or death still lasts.
  bool IsOnCooldown() const;
  /// `open` runs at its turn. While a series of windows has priority, only its own offers have turns.
  void Add(ui::Action open, Row row = Row::NoShowNow) { _waiting.push_back({row, std::move(open)}); }
  void Tick() override;

 private:
  struct Waiting {
    Row Row;
    ui::Action Open;
  };

  std::deque<Waiting>::iterator Next();
  void Open();
  void OnDeath(const std::string&);
  void StartCooldown(double seconds);
  void SaveCooldown();

  static constexpr const char* kCooldown = "offers.rest";  // minutes left of the pause, for the next start

  core::IDataService& _storage = engine::Bound();
  const ui::WindowsController& _windows = engine::Bound();
  hud::QuietMomentQueue& _quietMoments = engine::Bound();
  std::deque<Waiting> _waiting;
  bool _isOpen = false;  // whether an offer is open
  int _kept = _storage.GetInt(kCooldown);
  static inline engine::Lasting<std::optional<double>> _next;  // when the pause ends, in real time
};

}  // namespace game::shop
