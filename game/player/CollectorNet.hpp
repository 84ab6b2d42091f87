// A net on the dove that catches what drifts into it.
#pragma once

#include "engine/physics/Collider.hpp"
#include "game/player/PickableComponent.hpp"
#include "game/player/PickablesManager.hpp"

namespace game::player {

class CollectorController : public engine::Component {
 public:
  void Inject(PickablesManager& pickables, const items::Items& db, core::CollectItems& collect);

  std::string Uid;

 private:
  void OnTriggerEnter(engine::Collider& other) override;
  void OnContactBegin(const engine::Contact& contact) override;
  /// Fires `core::CollectItems` with what the pickable holds. False when a net can't catch it.
  bool OnCollect(const PickableComponent& pickable);

  PickablesManager* _pickables = nullptr;
  const items::Items* _db = nullptr;
  core::CollectItems* _collect = nullptr;
  FIELDS(CollectorController, Uid)
};

}  // namespace game::player
