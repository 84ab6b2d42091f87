#include "game/story/DropContainersVisibleSwitcher.hpp"

#include "game/hud/SceneMarkerSystem.hpp"

namespace game::story {

using world::TypeDropContainers;

DropContainersVisibleSwitcher::DropContainersVisibleSwitcher() {
  engine::Bound<DiaryChange>().Listen(this, &DropContainersVisibleSwitcher::OnDiary);
  engine::Bound<world::DropContainersChange>().Listen(this, &DropContainersVisibleSwitcher::Switch);
}

void DropContainersVisibleSwitcher::Switch(const world::LootableObjects& boxes) {
  for (const auto& [id, lootable] : boxes) {
    const TypeDropContainers type = lootable.Box->TypeDropContainer;
    const bool goes = type == TypeDropContainers::Record1;
    if (!lootable.Root || (!goes && type != TypeDropContainers::Record2)) continue;
    const DiaryValueState state = _diary.StateOf(lootable.Box->Uid);
    if (goes) lootable.Root->SetActive(state != DiaryValueState::Taken);
    _marks.SetOn(*lootable.Root, state == DiaryValueState::Active);
  }
}

}  // namespace game::story
