// Services that work every frame, or every step of the physics. A scene's StepableManager calls them in their
// execution order and leaves out those that pause.
#pragma once

#include "engine/container/Container.hpp"

namespace game::core {

struct IStepable {
  virtual ~IStepable() = default;
  virtual bool IsPaused() const = 0;
  virtual void Step() = 0;
};

struct IFixedStepable {
  virtual ~IFixedStepable() = default;
  virtual bool IsPaused() const = 0;
  virtual void FixedStep() = 0;
};

struct ILateStepable {
  virtual ~ILateStepable() = default;
  virtual bool IsPaused() const = 0;
  virtual void LateStep() = 0;
};

/// Steps every service of its scene and of the run. An error in one step ends the pass of that frame.
class StepableManager : public engine::ITickable,
                        public engine::ILateTickable,
                        public engine::IFixedTickable,
                        public engine::ILateDisposable {
 public:
  void Tick() override;
  void LateTick() override;
  void FixedTick() override;
  void LateDispose() override;

 private:
  engine::All<IStepable> _stepables = engine::Bound();
  engine::All<ILateStepable> _lateStepables = engine::Bound();
  engine::All<IFixedStepable> _fixedStepables = engine::Bound();
};

}  // namespace game::core
