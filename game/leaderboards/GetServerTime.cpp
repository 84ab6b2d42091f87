#include "game/leaderboards/GetServerTime.hpp"

namespace game::leaderboards {

void GetServerTime::GetTime(const Result& result) {
  if (!result) return GetTime([](core::Ticks, TopTableIOResult) {});
  constexpr core::Ticks kFresh = 60 * engine::clock::kTicksPerSecond;
  const core::Ticks passed = engine::clock::Steady() - _lastRequestTime;
  if (_lastServerTime && passed <= kFresh) return result(_lastServerTime + passed, TopTableIOResult::Ok);
  Get("poldra/time",
      [=, this](const std::string& text, TopTableIOResult outcome) { OnAnswer(text, outcome, result); });
}

void GetServerTime::OnAnswer(const std::string& text, TopTableIOResult outcome, const Result& result) {
  if (outcome == TopTableIOResult::Ok && !_parser.Parse(text)) outcome = TopTableIOResult::Error;
  if (outcome != TopTableIOResult::Ok) return result(0, outcome);
  _lastServerTime = _parser.Timestamp();
  _lastRequestTime = engine::clock::Steady();
  result(_lastServerTime, outcome);
}

}  // namespace game::leaderboards
