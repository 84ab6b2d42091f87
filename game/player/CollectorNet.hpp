// A net on the dove that keeps what drifts into it, as long as there is room.
#pragma once

#include "engine/physics/Collider.hpp"
#include "game/player/PickableComponent.hpp"
#include "game/player/PickablesManager.hpp"

namespace game::stations {
class CollectorManager;
}
namespace game::player {

class CollectorController : public engine::Component {
 public:
  void Inject(PickablesManager& pickables, const items::Items& db, core::CollectItems& collect,
              const stations::CollectorManager& nets);

  /// Fires `core::CollectItems` with what the pickable holds. False when the net doesn't take the pickable.
  bool OnCollect(const PickableComponent& pickable);

  std::string Uid;  // the station's

 private:
  void OnTriggerEnter(engine::Collider& other) override;
  void OnContactBegin(const engine::Contact& contact) override;

  PickablesManager* _pickables = nullptr;
  const items::Items* _db = nullptr;
  core::CollectItems* _collect = nullptr;
  const stations::CollectorManager* _nets = nullptr;
  FIELDS(CollectorController, Uid)
};

}  // namespace game::player
