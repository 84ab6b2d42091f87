#include "game/shop/OfferQueue.hpp"

#include <algorithm>

#include "engine/base/Clock.hpp"
#include "game/core/Lessons.hpp"

namespace game::shop {

void OfferQueue::Tick() {
  constexpr double kRest = 4, kBreath = 30, kBetween = 300;  // seconds
  const double now = engine::clock::Game();
  _isOpen = _isOpen && !_sequencer.IsPeace();
  if (_isOpen) _next = engine::clock::Real() + kBetween;
  if (!IsWelcome()) _quietFrom = std::max(_quietFrom, now + (_situation.IsSwimming() ? kBreath : kRest));
  if (_waiting.empty() || now < _quietFrom) return;
  const auto next = std::ranges::find(_waiting, *ui::PriorityWindow::Current, &Waiting::Row);
  if (next == _waiting.end()) return;
  if (next->Row == Row::NoShowNow && engine::clock::Real() < _next) return;
  const ui::Action open = std::move(next->Open);
  _waiting.erase(next);
  open();
  _isOpen = !_sequencer.IsPeace();  // unless there was none to open
  if (_isOpen) _next = engine::clock::Real() + kBetween;
}

bool OfferQueue::IsWelcome() const {
  return core::Lessons::TutorialDone && core::Lessons::IsLoaded && _sequencer.IsPeace() &&
         _situation.IsIdleAtHome() && !(_loading && _loading->IsShown());
}

}  // namespace game::shop
