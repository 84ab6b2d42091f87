// Offers that nobody has asked for wait here for a moment in which they disturb nobody. Half an hour of play
// lies between two of them, and ten minutes after a death.
#pragma once

#include <deque>

#include "engine/base/Lasting.hpp"
#include "game/core/DataService.hpp"
#include "game/core/Loading.hpp"
#include "game/hud/Situation.hpp"
#include "game/ui/WindowsOpenSequencer.hpp"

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

  /// The player is taught, alive, at home, and has nothing else to do.
  bool IsWelcome() const;
  void OnDeath(const std::string&);
  void Rest(double seconds);
  void KeepRest();

  static constexpr const char* kRest = "offers.rest";  // in minutes, also for the next start of the game

  core::IDataService& _storage = engine::Bound();
  const ui::WindowsOpenSequencer& _sequencer = engine::Bound();
  const hud::Situation& _situation = engine::Bound();
  engine::Ref<core::Loading> _loading = engine::Bound<core::Loading*>();
  std::deque<Waiting> _waiting;
  bool _isOpen = false;  // one of them
  int _kept = _storage.GetInt(kRest);
  double _quietFrom = 0;  // who climbs out of the water gets his breath first
  static inline engine::Lasting<std::optional<double>> _next;  // when he can be asked again, in real time
};

}  // namespace game::shop
