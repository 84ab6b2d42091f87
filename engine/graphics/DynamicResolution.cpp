#include "engine/graphics/DynamicResolution.hpp"

#include <algorithm>
#include <cmath>

namespace engine {

void DynamicResolution::Take(double seconds, int rows) {
  constexpr double kWatch = 3;   // seconds between changes, as one slow frame tells nothing
  constexpr double kSoon = 12;   // seconds at full size; to shrink sooner counts as going to and fro
  constexpr size_t kEnough = 9;  // frames
  constexpr double kLate = 0.034, kWanted = 0.03, kEarly = 0.022;
  constexpr float kStep = 0.75f, kBack = 1.15f, kRows = 480;  // kRows: with fewer the world looks coarse
  _times.push_back(seconds);
  _watched += seconds;
  if (_watched < kWatch || _times.size() < kEnough) return;
  const bool wasWhole = _part == 1;
  const auto middle = _times.begin() + static_cast<long>(_times.size() / 2);
  std::nth_element(_times.begin(), middle, _times.end());
  if (*middle > kLate) _part *= std::max(kStep, std::sqrt(static_cast<float>(kWanted / *middle)));
  if (*middle < kEarly) _part *= kBack;
  _part = std::clamp(_part, std::min(1.f, kRows / static_cast<float>(rows)), 1.f);
  if (wasWhole && _part < 1 && !Swings()) _swings = _whole < kSoon ? _swings + 1 : 0;
  _whole = _part < 1 ? 0 : _whole + _watched;
  _times.clear();
  _watched = 0;
}

}  // namespace engine
