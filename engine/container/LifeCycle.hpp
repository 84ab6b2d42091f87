// The life-cycle operations of services. The container calls them on every service that has them under a
// contract it is bound as, in the order that Container.hpp tells.
#pragma once

namespace engine {

struct IInitializable {
  virtual ~IInitializable() = default;
  virtual void Initialize() = 0;  // once, when all services with a life-cycle operation are made
};

struct ITickable {
  virtual ~ITickable() = default;
  virtual void Tick() = 0;  // every frame
};

struct ILateTickable {
  virtual ~ILateTickable() = default;
  virtual void LateTick() = 0;  // every frame, after the late callbacks of components
};

struct IFixedTickable {
  virtual ~IFixedTickable() = default;
  virtual void FixedTick() = 0;  // every physics step
};

struct IDisposable {
  virtual ~IDisposable() = default;
  virtual void Dispose() = 0;  // the scene ends
};

struct ILateDisposable {
  virtual ~ILateDisposable() = default;
  virtual void LateDispose() = 0;  // after every Dispose
};

}  // namespace engine
