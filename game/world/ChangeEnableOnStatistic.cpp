#include "game/world/ChangeEnableOnStatistic.hpp"

#include "engine/scene/Describe.hpp"
#include "engine/scene/Tween.hpp"
#include "game/core/SaveSwitches.hpp"

namespace game::world {

COMPONENT(ChangeEnableOnStatistic)

void ChangeEnableOnStatistic::Inject(save::GameDataChange* change, save::GameDataSaver* saver) {
  if (_gameDataChange) _gameDataChange->Leave(this, &ChangeEnableOnStatistic::OnChange);
  _gameDataChange = change;
  _gameDataSaver = saver;
  if (change) change->Listen(this, &ChangeEnableOnStatistic::OnChange);
}

/// Swaps at once if the counter is above 0 already, but never in free building.
void ChangeEnableOnStatistic::OnCreated() {
  if (core::SaveSwitches::SandboxEnabled) return;
  if (_gameDataSaver && _gameDataSaver->Get(_triggerStatArg1) > 0) Swap();
}

void ChangeEnableOnStatistic::OnChange(std::string name, int) {
  if (name != _triggerStatArg1) return;
  if (_delay == 0) return Swap();
  engine::Later(*this, _delay, [this] { Swap(); });
}

void ChangeEnableOnStatistic::Swap() {
  if (_gameDataChange) _gameDataChange->Leave(this, &ChangeEnableOnStatistic::OnChange);
  if (_disable) _disable->SetActive(false);
  if (_enable) _enable->SetActive(true);
  Destroy();
}

}  // namespace game::world
