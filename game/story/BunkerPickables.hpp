#pragma once

#include "game/core/DataService.hpp"
#include "game/hud/SceneMarkerSystem.hpp"
#include "game/player/PickableComponent.hpp"
#include "game/story/DiaryManager.hpp"
#include "game/world/DestroyTimeStorage.hpp"

namespace game::story {

/// Small things that lie in a bunker. Of those that the player takes, some come back after a while.
class BunkerPickables {
 public:
  using Component = engine::Ref<player::BunkerPickableComponent>;

  /// Shows the things that weren't taken. The player can take them only after `CreateMarkers`.
  void CheckPickables(const std::vector<Component>& components, const std::string& currentBunker);
  void CreateMarkers();
  void UsePickable(const std::string& id);  // marks the thing as taken

 private:
  struct Pickables {
    std::vector<std::string> List;  // ids of taken things, of all bunkers
    FIELDS(Pickables, List)
  };

  bool IsTaken(const player::BunkerPickableComponent& thing) const;
  void Save();

  core::IDataService& _dataService = engine::Bound();
  world::DestroyTimeStorage& _destroyTimeStorage = engine::Bound();
  hud::SceneMarkerSystem& _sceneMarkerSystem = engine::Bound();
  core::DoPickup& _doPickup = engine::Bound();
  const DiaryManager& _diary = engine::Bound();

  Pickables _usedPickables;
  std::vector<Component> _pickableComponents;
};

}  // namespace game::story
