// A component of every enemy's body. Its anchor is where the enemy's mark hangs, and where to aim.
#pragma once

#include "engine/container/Container.hpp"
#include "game/enemies/EnemyModels.hpp"
#include "game/enemies/IDamageView.hpp"

namespace game::player {

class DamageView : public engine::Component, public enemies::IDamageView {
 public:
  /// A derived class with its own `Inject` must call this.
  void Inject(engine::Container& scene) { _scene = &scene; }

  engine::Object* ViewDamage() const override { return _markerAnchor; }
  void SetModel(const enemies::EnemyModel& model) { _model = &model; }
  /// From now on a tap on the body's mark opens its loot.
  virtual void CreateMarkerForPickUp();
  void PickUp();
  virtual void OnRemove() {}

 protected:
  engine::Container* _scene = nullptr;
  const enemies::EnemyModel* _model = nullptr;

 private:
  engine::Ref<engine::Object> _markerAnchor;
  FIELDS(DamageView, _markerAnchor)
};

}  // namespace game::player
