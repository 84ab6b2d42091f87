// Keeps what dead players left behind, and what beaten enemies still had on them when their bodies went. It
// can be found only at that place of the map where it happened, and waits there for some time:
// - one's own things, and all at home, a week;
// - an enemy's ashore until the island's boxes are full again, and aboard strangers until others come.
#pragma once

#include "engine/container/Bound.hpp"
#include "engine/container/Life.hpp"
#include "game/core/EnemySignals.hpp"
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
  std::string Bunker = {};                  // which one; older saves don't tell
  glm::vec3 Door{};                         // the ground before the bunker's door
  std::string Enemy = {};                   // whose loot it was; "" for the player's own things
  std::vector<items::ItemForAdd> Own = {};  // the part of `Items` that the player had put there
  FIELDS(DropFromPlayerValue, Id, Position, Point, Items, TimeCreate, InBunker, Bunker, Door, Enemy, Own)
};

class DropFromPlayerManager : public engine::ITickable {
 public:
  DropFromPlayerManager();

  void Tick() override;
  /// Remembers the place of a death until the player wakes up, maybe after another start of the game.
  void OnFall(const glm::vec3& position);
  /// Whether things of the player wait there to be fetched.
  bool LiesAt(const core::MapPoint& point) const;
  /// Forgets the loot at the anchors, where other strangers lie now. Those with whom things of the player lie
  /// have stayed.
  void OnNewStrangers();

 private:
  struct DropFromPlayerData {
    std::vector<DropFromPlayerValue> Drops;
    core::Ticks Seen = 0;  // the clock as it was last
    FIELDS(DropFromPlayerData, Drops, Seen)
  };
  /// Where things can be taken now: a bundle, or the body itself.
  struct Shown {
    int Id = 0;  // of the drop
    engine::Ref<engine::Object> Object;
    world::ContainerRef Box;
    bool IsBody = false;
  };
  static constexpr const char *SAVE_KEY = "drops.from.player", *PLACE_KEY = "place.of.death";

  void OnCreateDrop(items::ItemsForAdd items);
  void OnEnemyDestroy(enemies::IEnemyManager& enemy, bool isTakenAway);
  void OnChangePosition();
  void OnBunkerStart(bool inBunker, const std::string& uid);
  void OnRefilled(const std::string& place);
  void OnWriting();
  void OnPause(bool isPaused) { _isPaused = isPaused; }
  DropFromPlayerValue At(const glm::vec3& position);
  int Add(DropFromPlayerValue drop);
  bool IsHere(const DropFromPlayerValue& drop) const;
  bool IsInThisRoom(const DropFromPlayerValue& drop) const;
  bool IsMissing(const DropFromPlayerValue& drop) const;
  void Update();
  void Hide(const Shown& shown);
  void HideAll();
  void Show(const DropFromPlayerValue& drop);
  void Age();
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
  DropFromPlayerData _data = _dataService.GetObject(SAVE_KEY, DropFromPlayerData());
  std::vector<DropFromPlayerValue>& _drops = _data.Drops;
  std::vector<Shown> _shown;
  std::vector<std::shared_ptr<hud::Marker>> _marks;  // at doors
  std::string _bunker;                               // that the player is in
  glm::vec3 _door{0};                                // through which the player went last
  double _nextCheck = 0;                             // when decayed ones are looked for, in real time
  bool _isPaused = false;
};

}  // namespace game::player
