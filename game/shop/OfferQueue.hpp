// Offers that nobody has asked for wait here for a moment in which they disturb nobody. One opens at a time,
// and the next one minutes after it was closed.
#pragma once

#include <deque>

#include "engine/base/Lasting.hpp"
#include "game/core/Loading.hpp"
#include "game/hud/Situation.hpp"
#include "game/ui/WindowsOpenSequencer.hpp"

namespace game::shop {

class OfferQueue : public engine::ITickable {
 public:
  using Row = ui::PriorityWindow::WindowNames;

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

  const ui::WindowsOpenSequencer& _sequencer = engine::Bound();
  const hud::Situation& _situation = engine::Bound();
  engine::Ref<core::Loading> _loading = engine::Bound<core::Loading*>();
  std::deque<Waiting> _waiting;
  bool _isOpen = false;                            // one of them
  double _quietFrom = 0;                           // who climbs out of the water gets his breath first
  static inline engine::Lasting<double> _next{0};  // when he can be asked again, in real time
};

}  // namespace game::shop
