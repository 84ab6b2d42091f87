#include "game/core/Steps.hpp"

namespace game::core {

StepableManager::StepableManager(engine::All<IStepable> stepables, engine::All<ILateStepable> lateStepables,
                                 engine::All<IFixedStepable> fixedStepables)
    : _stepables(std::move(stepables)),
      _lateStepables(std::move(lateStepables)),
      _fixedStepables(std::move(fixedStepables)) {}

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
