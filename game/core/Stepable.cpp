#include "game/core/Stepable.hpp"

namespace game::core {

void StepableManager::Tick() {
  for (IStepable* stepable : _stepables)
    if (!stepable->IsPaused()) stepable->Step();
}

void StepableManager::LateTick() {
  for (ILateStepable* stepable : _lateStepables)
    if (!stepable->IsPaused()) stepable->LateStep();
}

void StepableManager::FixedTick() {
  for (IFixedStepable* stepable : _fixedStepables)
    if (!stepable->IsPaused()) stepable->FixedStep();
}

void StepableManager::LateDispose() {
  _stepables.clear();
  _lateStepables.clear();
  _fixedStepables.clear();
}

}  // namespace game::core
