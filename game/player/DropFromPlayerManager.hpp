// Keeps the things that the player has lost by dying, and the loot of beaten enemies, also once their bodies
// have gone. Lost things stay for at least a week, or for ever if the player adds an item that is never lost
// by dying. Enemies' loot can go earlier on islands, when the boxes are filled again. On strangers' doves it
// stays until other strangers come.
#pragma once

#include "engine/container/Bound.hpp"
#include "engine/container/LifeCycle.hpp"
#include "game/core/EnemySignals.hpp"
#include "game/core/ItemSignals.hpp"
#include "game/core/TimeProvider.hpp"
#include "game/core/WindowSignals.hpp"
#include "game/items/ItemsForAdd.hpp"
#include "game/map/PlayerPositionManager.hpp"
#include "game/player/Movement.hpp"
#include "game/player/PlayerDrop.hpp"
#include "game/save/SaveSignals.hpp"
#include "game/save/StartIngridients.hpp"
#include "game/shop/MailManager.hpp"
#include "game/world/DropContainerManager.hpp"

namespace game::player {

struct DropFromPlayerValue {
  int Id = 0;  // from 1; 0 for a place without things
  glm::vec3 Position{};
  core::MapPoint Point;
  std::vector<items::ItemForAdd> Items = {};
  core::Ticks TimeCreate = 0;
  bool InBunker = false;
  std::string Bunker = {};                  // the bunker's uid; older saves lack it
  glm::vec3 Door{};                         // the ground before the bunker's door
  std::string Enemy = {};                   // uid of an enemy's loot; "" for the player's own things
  std::vector<items::ItemForAdd> Own = {};  // the part of `Items` that the player had put there
  FIELDS(DropFromPlayerValue, Id, Position, Point, Items, TimeCreate, InBunker, Bunker, Door, Enemy, Own)
};

class DropFromPlayerManager : public engine::ITickable {
 public:
  DropFromPlayerManager();

  void Tick() override;
  /// Remembers the place of a death until the player wakes up, maybe after another start of the game.
  void OnPlayerDeath(const glm::vec3& position);
  /// Whether things that the player has lost lie at `point`.
  bool HasPlayerDropAt(const core::MapPoint& point) const;
  /// Forgets enemies' loot on strangers' doves, because other doves have come, and mails what the player had
  /// put there. A dove with things that he has lost by dying has stayed, and so has the loot on it.
  void OnNewStrangers();

 private:
  struct DropFromPlayerData {
    std::vector<DropFromPlayerValue> Drops;
    core::Ticks Seen = 0;  // the time at the last check
    FIELDS(DropFromPlayerData, Drops, Seen)
  };
  /// A drop that can be opened now: a bundle, or the body of a beaten enemy.
  struct Shown {
    int Id = 0;  // of the drop
    engine::Ref<engine::Object> Object;
    world::ContainerRef Box;
    bool IsBody = false;
  };
  static constexpr const char *SAVE_KEY = "drops.from.player", *PLACE_KEY = "place.of.death";

  void OnCreateDrop(items::ItemsForAdd items);
  void OnEnemyDestroy(enemies::IEnemyManager& enemy, bool isDespawned);
  void OnChangePosition();
  void OnBunkerStart(bool inBunker, const std::string& uid);
  void OnRefilled(const std::string& place);
  void OnBeforeGameSave();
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
  shop::MailManager& _mail = engine::Bound();
  engine::Container& _scene = engine::Bound();
  hud::ListenMarker& _listenMarker = engine::Bound();
  hud::UnlistenMarker& _unlistenMarker = engine::Bound();
  engine::Ref<Movement> _movement = engine::Bound<Movement*>();
  DropFromPlayerData _data = _dataService.GetObject(SAVE_KEY, DropFromPlayerData());
  std::vector<DropFromPlayerValue>& _drops = _data.Drops;
  std::vector<Shown> _shown;
  std::vector<std::shared_ptr<hud::Marker>> _marks;  // at the doors of bunkers
  std::string _bunker;                               // uid of the bunker that the player is in, or ""
  glm::vec3 _door{0};                                // where the player last entered a bunker
  double _nextCheck = 0;                             // when to look for decayed drops, in real time
  bool _isPaused = false;
};

}  // namespace game::player
