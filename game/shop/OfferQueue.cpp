#include "game/shop/OfferQueue.hpp"

#include <algorithm>

#include "engine/base/Clock.hpp"
#include "game/core/Lessons.hpp"
#include "game/core/SaveSwitches.hpp"

namespace game::shop {

void OfferQueue::Tick() {
  constexpr double kRest = 4;  // seconds
  if (_waiting.empty()) return;
  if (!IsWelcome()) _busy = engine::clock::Game();
  if (engine::clock::Game() < _busy + kRest) return;
  const auto next = std::ranges::find(_waiting, *ui::PriorityWindow::Current, &Waiting::Row);
  if (next == _waiting.end()) return;
  const ui::Action open = std::move(next->Open);
  _waiting.erase(next);
  open();
}

bool OfferQueue::IsWelcome() const {
  return core::Lessons::TutorialDone && core::Lessons::IsLoaded && !core::SaveSwitches::SandboxEnabled &&
         _sequencer.IsPeace() && _situation.Place() == core::PositionType::Anchor &&
         !_situation.IsAttacked() && !_situation.IsBuilding() && !_situation.AreHandsBusy() &&
         !(_loading && _loading->IsShown());
}

}  // namespace game::shop
