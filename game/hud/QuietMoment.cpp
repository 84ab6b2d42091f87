#include "game/hud/QuietMoment.hpp"

#include <algorithm>

#include "game/core/Lessons.hpp"

namespace game::hud {

void QuietMoment::Await(const std::string& name) {
  if (std::ranges::count(_waiting, name)) return;
  _waiting.push_back(name);
  _storage.SetList(kWaiting, _waiting);
}

void QuietMoment::Tick() {
  const bool isNow = IsNow();
  const auto next =
      std::ranges::find_if(_waiting, [this](const std::string& name) { return _known.contains(name); });
  if (next == _waiting.end()) _waited = 0;
  if (next == _waiting.end() || !isNow) return;
  const ui::Action& open = _known.at(*next);
  _waiting.erase(next);
  _storage.SetList(kWaiting, _waiting);
  _waited = 0;
  open();
}

bool QuietMoment::IsNow() {
  constexpr double kQuiet = 10, kPatience = 120;  // seconds
  const double now = engine::clock::Game();
  const bool isFree = core::Lessons::IsLoaded && _windows.IsFree() && _situation.IsFreeAtHome() &&
                      !(_loading && _loading->IsShown());
  const bool isPeace = isFree && _windows.IsPeace() && !_situation.IsAttacked();
  if (!isPeace) _quietFrom = std::max(_quietFrom, now + (_situation.IsSwimming() ? kBreath : kQuiet));
  if (_windows.IsFree() && _situation.Place() == core::PositionType::Anchor)
    _waited += engine::clock::Frame();
  if (_waited < kPatience) return now >= _quietFrom;
  return _waited < 2 * kPatience ? isPeace : isFree;
}

}  // namespace game::hud
