// Offers that nobody has asked for wait here for their turn in a quiet moment. Half an hour of play lies
// between two of them, and ten minutes after a death.
#pragma once

#include <deque>

#include "engine/base/Lasting.hpp"
#include "game/core/DataService.hpp"
#include "game/hud/QuietMoment.hpp"

namespace game::shop {

class OfferQueue : public engine::Alive, public engine::ITickable {
 public:
  using Row = ui::PriorityWindow::WindowNames;

  OfferQueue();

  /// None opens for minutes yet.
  bool IsResting() const;
  /// While a row of windows has priority, only those of that row open.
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
  void Rest(double seconds);
  void KeepRest();

  static constexpr const char* kRest = "offers.rest";  // in minutes, also for the next start of the game

  core::IDataService& _storage = engine::Bound();
  const ui::WindowsController& _windows = engine::Bound();
  hud::QuietMoment& _moment = engine::Bound();
  std::deque<Waiting> _waiting;
  bool _isOpen = false;  // one of them
  int _kept = _storage.GetInt(kRest);
  static inline engine::Lasting<std::optional<double>> _next;  // when he can be asked again, in real time
};

}  // namespace game::shop
