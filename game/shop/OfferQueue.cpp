#include "game/shop/OfferQueue.hpp"

#include <algorithm>
#include <cmath>

#include "engine/base/Clock.hpp"
#include "game/core/Lessons.hpp"

namespace game::shop {
namespace {

constexpr double kBetween = 1800;  // seconds

}  // namespace

OfferQueue::OfferQueue() {
  engine::Bound<core::Die>().Listen(this, &OfferQueue::OnDeath);
  _quietMoments.Register("Offer", [this] { Open(); });
  if (!*_next) StartCooldown(60 * std::clamp(_kept, 0, 30));
}

void OfferQueue::Tick() {
  _isOpen = _isOpen && _windows.OpenWindows() > 1;
  if (_isOpen) StartCooldown(kBetween);
  SaveCooldown();
  if (core::Lessons::TutorialDone && !IsOnCooldown() && Next() != _waiting.end())
    _quietMoments.Enqueue("Offer");
}

std::deque<OfferQueue::Waiting>::iterator OfferQueue::Next() {
  return std::ranges::find(_waiting, *ui::PriorityWindow::Current, &Waiting::Row);
}

void OfferQueue::Open() {
  const auto next = Next();
  if (IsOnCooldown() || next == _waiting.end()) return;
  const ui::Action open = std::move(next->Open);
  _waiting.erase(next);
  open();
  _isOpen = _windows.OpenWindows() > 1;  // false when `open` had nothing to offer
  if (_isOpen) StartCooldown(kBetween);
}

bool OfferQueue::IsOnCooldown() const { return engine::clock::Real() < **_next; }

void OfferQueue::OnDeath(const std::string&) {
  constexpr double kMourning = 600;  // seconds
  StartCooldown(kMourning);
}

void OfferQueue::StartCooldown(double seconds) {
  _next = std::max(_next->value_or(0), engine::clock::Real() + seconds);
  SaveCooldown();
}

void OfferQueue::SaveCooldown() {
  const int minutes = static_cast<int>(std::ceil(std::max(0., **_next - engine::clock::Real()) / 60));
  if (std::exchange(_kept, minutes) != minutes) _storage.SetInt(kCooldown, minutes);
}

}  // namespace game::shop
