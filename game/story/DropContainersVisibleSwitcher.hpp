// A crate with a page of the diary is marked only while the page waits. Crates of the type `Record1`
// disappear once their page is taken.
#pragma once

#include "game/story/DiaryManager.hpp"
#include "game/world/DropContainerManager.hpp"

namespace game::story {

class DropContainersVisibleSwitcher {
 public:
  DropContainersVisibleSwitcher();

 private:
  void OnDiary(const std::vector<DiarySaveValue>&) { Switch(_boxes.All()); }
  void Switch(const world::LootableObjects& boxes);

  const world::DropContainerManager& _boxes = engine::Bound();
  const DiaryManager& _diary = engine::Bound();
  hud::SceneMarkerSystem& _marks = engine::Bound();
};

}  // namespace game::story
