#include "game/quests/FlyingFinger.hpp"

#include <algorithm>

#include "engine/scene/Describe.hpp"
#include "engine/scene/World.hpp"

namespace game::quests {

COMPONENT(FlyingFingerView)

void FlyingFingerView::Inject(FlyingFingerSignal& signal) {
  signal.Leave(this, &FlyingFingerView::OnSignal);
  signal.Listen(this, &FlyingFingerView::OnSignal);
}

void FlyingFingerView::OnSignal(const std::string& uid, bool on) {
  _uid = on ? uid : "";
  Owner().SetActive(on);
}

void FlyingFingerView::OnFrame() {
  std::vector<engine::Ref<FlyingFingerComponent>> stops;
  for (auto* const each : engine::World::FindAll<FlyingFingerComponent>())
    if (each->Uid() == _uid) stops.push_back(each);
  const auto order = [](const auto& each) { return each->Order(); };
  std::ranges::stable_sort(stops, {}, order);
  const auto twins = std::ranges::unique(stops, {}, order);
  stops.erase(twins.begin(), twins.end());
  const bool isThere = stops.size() > 1;
  _finger->SetActive(isThere);
  if (std::ranges::equal(stops, _stops, [](const auto& a, const auto& b) { return a.IsSame(b); })) return;
  _stops = std::move(stops);
  _flight.Stop();
  _step = 0;
  if (!isThere) return;
  Owner().MoveToLast();  // above the window with the stops
  Fly();
}

void FlyingFingerView::Fly() {
  if (_step + 1 >= _stops.size()) _step = 0;
  if (!_stops[_step] || !_stops[_step + 1]) return;  // the next frame looks for the stops again
  _finger->SetPosition(_stops[_step]->Owner().Position());
  const FlyingFingerComponent& next = *_stops[++_step];
  _flight = engine::Tween(*_finger).Move(next.Owner().Position(), next.Seconds()).Then([this] { Fly(); });
}

}  // namespace game::quests
