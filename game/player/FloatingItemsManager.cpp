#include "game/player/FloatingItemsManager.hpp"

#include "engine/base/Clock.hpp"

namespace game::player {

FloatingItemsManager::FloatingItemsManager() : _playerPosition(core::kPlayerPosition.Read()) {
  engine::Bound<PickableSpawner>().Listen([this](PickableComponent& pickable) { OnSpawn(pickable); });
  engine::Bound<core::Pause>().Listen(this, &FloatingItemsManager::OnPause);
}

void FloatingItemsManager::OnSpawn(PickableComponent& pickable) {
  auto& item = pickable.Owner().FindOrAdd<FloatingItemComponent>();
  item.Init();
  item.Uid = pickable.Uid();
  Items.push_back(item);
}

void FloatingItemsManager::Step() {
  const bool drifts = _playerPosition->Value() == core::PositionType::Anchor;
  const glm::vec3 way = drifts ? -_settings.Speed * engine::clock::Delta() : glm::vec3(0);
  std::vector<engine::Ref<engine::Object>> passed;
  std::erase_if(Items, [&](const auto& item) {
    if (!item || !item->IsActive()) return true;
    if (item->Position().z < -_settings.DistanceDestroy) {
      passed.push_back(item->Owner());
      return true;
    }
    if (item->IsEnabled()) item->Float(way);
    return false;
  });
  for (const auto& object : passed) object->SetActive(false);
}

}  // namespace game::player
