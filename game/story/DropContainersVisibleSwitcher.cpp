#include "game/story/DropContainersVisibleSwitcher.hpp"

#include "game/hud/SceneMarkerSystem.hpp"

namespace game::story {

using world::TypeDropContainers;

DropContainersVisibleSwitcher::DropContainersVisibleSwitcher() {
  engine::Bound<DiaryChange>().Listen(this, &DropContainersVisibleSwitcher::OnDiary);
  engine::Bound<world::DropContainersChange>().Listen(this, &DropContainersVisibleSwitcher::Switch);
}

void DropContainersVisibleSwitcher::Switch(const world::LootableObjects& boxes) {
  for (const auto& [id, looted] : boxes) {
    const TypeDropContainers type = looted.Box->TypeDropContainer;
    const bool goes = type == TypeDropContainers::Record1;
    if (!looted.Root || (!goes && type != TypeDropContainers::Record2)) continue;
    const DiaryValueState state = _diary.StateOf(looted.Box->Uid);
    if (goes) looted.Root->SetActive(state != DiaryValueState::Taken);
    _marks.SetOn(*looted.Root, state == DiaryValueState::Active);
  }
}

}  // namespace game::story
