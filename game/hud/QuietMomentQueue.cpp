#include "game/hud/QuietMomentQueue.hpp"

#include <algorithm>

#include "game/core/Lessons.hpp"
#include "game/player/ArmsDrawer.hpp"

namespace game::hud {

void QuietMomentQueue::Enqueue(const std::string& name) {
  if (std::ranges::count(_waiting, name)) return;
  _waiting.push_back(name);
  _storage.SetList(kWaiting, _waiting);
}

void QuietMomentQueue::Tick() {
  const bool isNow = UpdateWait();
  const auto next =
      std::ranges::find_if(_waiting, [this](const std::string& name) { return _known.contains(name); });
  if (next == _waiting.end()) _waited = 0;
  if (next == _waiting.end() || !isNow) return;
  const ui::Action& open = _known.at(*next);
  _waiting.erase(next);
  _storage.SetList(kWaiting, _waiting);
  open();
  if (!_windows.IsFree()) _waited = 0;  // `open` has shown something
}

/// After two minutes of waiting a short pause is enough, and after four minutes a pause beside an enemy, too.
bool QuietMomentQueue::UpdateWait() {
  constexpr double kQuiet = 10, kPause = 2, kPatience = 120;  // seconds
  const double now = engine::clock::Game();
  const bool isAtHome = _situation.Place() == core::PositionType::Anchor;
  const bool isFree = core::Lessons::IsLoaded && _windows.IsFree() && _situation.IsFreeAtHome() &&
                      !*player::ArmsDrawer::IsAnimate && !(_loading && _loading->IsShown());
  const bool isQuiet = _windows.IsFreeAndSafe() && !_situation.IsAttacked();
  if (!isFree || (!isQuiet && _waited < 2 * kPatience)) {
    const double rest = _situation.IsSwimming()            ? kBreath
                        : isAtHome && _waited >= kPatience ? kPause
                                                           : kQuiet;
    _quietFrom = std::max(_quietFrom, now + rest);
  }
  if (_windows.IsFree() && isAtHome) _waited += engine::clock::Delta();
  return now >= _quietFrom;
}

}  // namespace game::hud
