// Keeps what dead players left behind until it is fetched or a day has gone by. It can be found only at that
// place of the map where it happened.
#pragma once

#include "engine/container/Bound.hpp"
#include "engine/container/Life.hpp"
#include "game/core/ItemSignals.hpp"
#include "game/core/TimeProvider.hpp"
#include "game/core/WindowSignals.hpp"
#include "game/items/ItemsForAdd.hpp"
#include "game/map/PlayerPositionManager.hpp"
#include "game/player/Movement.hpp"
#include "game/player/PlayerDrop.hpp"
#include "game/save/Committing.hpp"
#include "game/save/StartIngridients.hpp"
#include "game/world/DropContainerManager.hpp"

namespace game::player {

struct DropFromPlayerValue {
  int Id = 0;  // from 1; 0 for a mere place
  glm::vec3 Position{};
  core::MapPoint Point;
  std::vector<items::ItemForAdd> Items = {};
  core::Ticks TimeCreate = 0;
  bool InBunker = false;
  glm::vec3 Door{};  // the ground before that of the bunker
  FIELDS(DropFromPlayerValue, Id, Position, Point, Items, TimeCreate, InBunker, Door)
};

class DropFromPlayerManager : public engine::ITickable {
 public:
  DropFromPlayerManager();

  void Tick() override;
  /// Remembers the place of a death until the player wakes up, maybe after another start of the game.
  void OnFall(const glm::vec3& position);
  /// Keeps what is left in this container, if a dead player left it.
  void ChangeDrop(const std::string& container, const items::IStorage& storage);
  void RemoveDrop(size_t index);  // in the order in which they fell
  void RemoveDropById(int id);
  /// Whether something waits there to be fetched.
  bool LiesAt(const core::MapPoint& point) const;

 private:
  struct DropFromPlayerData {
    std::vector<DropFromPlayerValue> Drops;
    FIELDS(DropFromPlayerData, Drops)
  };
  static constexpr const char *SAVE_KEY = "drops.from.player", *PLACE_KEY = "place.of.death";

  void OnCreateDrop(items::ItemsForAdd items);
  void OnChangePosition();
  void OnBunkerStart(bool inBunker, const std::string&);
  void OnWriting();
  void OnPause(bool isPaused) { _isPaused = isPaused; }
  void Show(const DropFromPlayerValue& drop);
  void HideGone();
  bool IsReplaceable(const std::string& uid) const;

  core::IDataService& _dataService = engine::Bound();
  map::PlayerPositionManager& _position = engine::Bound();
  const save::StartIngridients& _settings = engine::Bound();
  const items::Items& _items = engine::Bound();
  world::DropContainerManager& _containers = engine::Bound();
  core::BaseTimeProvider& _timeProvider = engine::Bound();
  engine::Container& _scene = engine::Bound();
  hud::ListenMarker& _listenMarker = engine::Bound();
  hud::UnlistenMarker& _unlistenMarker = engine::Bound();
  engine::Ref<Movement> _movement = engine::Bound<Movement*>();
  std::vector<DropFromPlayerValue> _drops;
  std::vector<engine::Ref<PlayerDropPrefab>> _shown;
  std::vector<std::shared_ptr<hud::Marker>> _marks;  // at doors
  glm::vec3 _door{0};                                // through which the player went last
  double _nextCheck = 0;                             // whether one has decayed, in real time
  bool _isPaused = false, _inBunker = false;
};

}  // namespace game::player
