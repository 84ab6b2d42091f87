#include "game/shop/OfferQueue.hpp"

#include <algorithm>
#include <cmath>

#include "engine/base/Clock.hpp"
#include "game/core/Lessons.hpp"

namespace game::shop {

OfferQueue::OfferQueue() {
  engine::Bound<core::Die>().Listen(this, &OfferQueue::OnDeath);
  if (!*_next) Rest(60 * std::clamp(_kept, 0, 30));
}

void OfferQueue::Tick() {
  constexpr double kPause = 4, kBreath = 30, kBetween = 1800;  // seconds
  const double now = engine::clock::Game();
  _isOpen = _isOpen && !_sequencer.IsPeace();
  if (_isOpen) Rest(kBetween);
  KeepRest();
  if (!IsWelcome()) _quietFrom = std::max(_quietFrom, now + (_situation.IsSwimming() ? kBreath : kPause));
  if (_waiting.empty() || now < _quietFrom || engine::clock::Real() < **_next) return;
  const auto next = std::ranges::find(_waiting, *ui::PriorityWindow::Current, &Waiting::Row);
  if (next == _waiting.end()) return;
  const ui::Action open = std::move(next->Open);
  _waiting.erase(next);
  open();
  _isOpen = !_sequencer.IsPeace();  // unless there was none to open
  if (_isOpen) Rest(kBetween);
}

bool OfferQueue::IsResting() const { return engine::clock::Real() < **_next; }

void OfferQueue::OnDeath(const std::string&) {
  constexpr double kMourning = 600;  // seconds
  Rest(kMourning);
}

void OfferQueue::Rest(double seconds) {
  _next = std::max(_next->value_or(0), engine::clock::Real() + seconds);
  KeepRest();
}

void OfferQueue::KeepRest() {
  const int minutes = static_cast<int>(std::ceil(std::max(0., **_next - engine::clock::Real()) / 60));
  if (std::exchange(_kept, minutes) != minutes) _storage.SetInt(kRest, minutes);
}

bool OfferQueue::IsWelcome() const {
  return core::Lessons::TutorialDone && core::Lessons::IsLoaded && _sequencer.IsPeace() &&
         _situation.IsIdleAtHome() && !(_loading && _loading->IsShown());
}

}  // namespace game::shop
