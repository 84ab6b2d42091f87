#include "game/player/DropFromPlayerManager.hpp"

#include <algorithm>

#include "game/bundles/Resources.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/core/StorySignals.hpp"
#include "game/enemies/IEnemyManager.hpp"
#include "game/world/ContainersSaver.hpp"

namespace game::player {
namespace {

std::string UidOf(const DropFromPlayerValue& drop) { return "PlayerCorpse_" + std::to_string(drop.Id); }

/// The name of the island or bunker, as `world::PlaceRefilled` tells it.
std::string PlaceOf(const DropFromPlayerValue& drop) {
  if (drop.InBunker) return drop.Bunker;
  return drop.Point.Type == core::MapPointType::Island ? core::Index{1, drop.Point.Id}.GetUid() : "";
}

}  // namespace

DropFromPlayerManager::DropFromPlayerManager() {
  std::erase_if(_drops, [](const DropFromPlayerValue& drop) { return drop.Items.empty(); });
  engine::Bound<core::CreateDropFromPlayer>().Listen(this, &DropFromPlayerManager::OnCreateDrop);
  engine::Bound<core::EnemyDestroy>().Listen(this, &DropFromPlayerManager::OnEnemyDestroy);
  engine::Bound<core::ChangePositionForDropFromPlayer>().Listen(this,
                                                                &DropFromPlayerManager::OnChangePosition);
  engine::Bound<core::BunkerStart>().Listen(this, &DropFromPlayerManager::OnBunkerStart);
  engine::Bound<world::PlaceRefilled>().Listen(this, &DropFromPlayerManager::OnRefilled);
  engine::Bound<save::BeforeGameSave>().Listen(this, &DropFromPlayerManager::OnBeforeGameSave);
  engine::Bound<core::Pause>().Listen(this, &DropFromPlayerManager::OnPause);
}

DropFromPlayerValue DropFromPlayerManager::At(const glm::vec3& position) {
  const bool inBunker = _position.InBunker;  // a bunker's floor loads late: find the ground now
  return {.Position = inBunker ? PlayerDropPrefab::GroundBelow(position).value_or(position) : position,
          .Point = _position.PlayerPosition().Kelvar.Point,
          .InBunker = inBunker,
          .Bunker = inBunker ? _bunker : "",
          .Door = inBunker ? _door : glm::vec3(0)};
}

int DropFromPlayerManager::Add(DropFromPlayerValue drop) {
  Age();
  drop.Id = 0;
  for (const DropFromPlayerValue& other : _drops) drop.Id = std::max(drop.Id, other.Id);
  drop.TimeCreate = _data.Seen;
  _drops.push_back(std::move(drop));
  return ++_drops.back().Id;
}

void DropFromPlayerManager::OnPlayerDeath(const glm::vec3& position) {
  _dataService.SetObject(PLACE_KEY, At(position));
}

/// Leaves the items where the player died. They are shown once the player has woken up.
void DropFromPlayerManager::OnCreateDrop(items::ItemsForAdd items) {
  _position.InBunker = false;
  if (items.Items.empty()) return;
  DropFromPlayerValue drop = _dataService.GetObject(PLACE_KEY, DropFromPlayerValue());
  drop.Items = std::move(items.Items);
  Add(std::move(drop));
}

/// Remembers a beaten enemy's loot. The loot lies in the body until the body despawns.
void DropFromPlayerManager::OnEnemyDestroy(enemies::IEnemyManager& enemy, bool isDespawned) {
  engine::Object* const body = enemy.GetObject();
  if (!body || core::SaveSwitches::SandboxEnabled) return;
  if (isDespawned) {
    Update();
    std::erase_if(_shown, [this, body](const Shown& each) {
      if (each.Object.Get() != body) return false;
      const auto drop = std::ranges::find(_drops, each.Id, &DropFromPlayerValue::Id);
      if (drop != _drops.end() && drop->Items.empty()) _drops.erase(drop);
      return true;
    });
  } else if (const world::ContainerRef box = _containers.Get(*body)) {
    DropFromPlayerValue drop = At(body->Position());
    drop.Enemy = box->Uid;
    _shown.push_back({Add(std::move(drop)), *body, box, true});
  }
}

/// Stores the drops together with the inventory, so that no item is lost or doubled.
void DropFromPlayerManager::OnBeforeGameSave() {
  Update();
  _dataService.SetObject(SAVE_KEY, _data);
}

/// Notes what was taken out of the shown drops, or put into them. If a body has gone meanwhile, only the
/// player's own things stay.
void DropFromPlayerManager::Update() {
  std::erase_if(_shown, [this](const Shown& each) {
    const auto drop = std::ranges::find(_drops, each.Id, &DropFromPlayerValue::Id);
    if (drop == _drops.end()) {
      Hide(each);
      return true;
    }
    drop->Own = each.Box->GetOwn();
    drop->Items = each.IsBody && !each.Object ? drop->Own : each.Box->GetItemsFromStorage().Items;
    if (!each.Object && drop->Items.empty()) _drops.erase(drop);
    return !each.Object;
  });
}

bool DropFromPlayerManager::HasPlayerDropAt(const core::MapPoint& point) const {
  return std::ranges::any_of(
      _drops, [&](const DropFromPlayerValue& drop) { return drop.Point == point && drop.Enemy.empty(); });
}

void DropFromPlayerManager::OnNewStrangers() {
  std::erase_if(_drops, [this](const DropFromPlayerValue& drop) {
    if (drop.Point.Type != core::MapPointType::EnemyAnchor || HasPlayerDropAt(drop.Point)) return false;
    for (const items::ItemForAdd& own : drop.Own) _mail.PutLeft({own.Uid, own.Quantity, true});
    return true;
  });
}

/// Empties enemies' loot at a place whose boxes were filled again. Things that the player has put there stay.
void DropFromPlayerManager::OnRefilled(const std::string& place) {
  HideAll();
  for (DropFromPlayerValue& drop : _drops)
    if (!drop.Enemy.empty() && PlaceOf(drop) == place) drop.Items = drop.Own;
  std::erase_if(_drops, [](const DropFromPlayerValue& drop) { return drop.Items.empty(); });
  OnChangePosition();
}

void DropFromPlayerManager::Hide(const Shown& shown) {
  if (shown.Object && !shown.IsBody)
    _containers.FullDestroy(*shown.Object->Find<world::DropContainerComponent>());
}

void DropFromPlayerManager::HideAll() {
  Update();
  for (const Shown& each : _shown) Hide(each);
  std::erase_if(_shown, [](const Shown& each) { return !each.IsBody; });
  for (const auto& mark : std::exchange(_marks, {})) _unlistenMarker.Fire(mark);
}

void DropFromPlayerManager::OnChangePosition() {
  HideAll();
  if (core::SaveSwitches::SandboxEnabled) return;
  for (const DropFromPlayerValue& drop : _drops) {
    if (IsMissing(drop))
      Show(drop);
    else if (IsHere(drop) && _bunker.empty() && drop.Enemy.empty() && drop.Door != glm::vec3(0))
      _listenMarker.Fire(_marks.emplace_back(PlayerDropPrefab::MarkAt(drop.Door, UidOf(drop))));
  }
}

bool DropFromPlayerManager::IsHere(const DropFromPlayerValue& drop) const {
  const bool isAtHome = drop.Point.Type == core::MapPointType::PlayerAnchor;
  return drop.Point == _position.PlayerPosition().Kelvar.Point ||
         (isAtHome && _position.IsPlayerOnDove());  // things on the dove travel with it
}

/// Whether the drop lies where the player is, but isn't shown.
bool DropFromPlayerManager::IsMissing(const DropFromPlayerValue& drop) const {
  return IsHere(drop) && IsInThisRoom(drop) && !std::ranges::count(_shown, drop.Id, &Shown::Id);
}

/// Whether the drop and the player are in the same bunker, or both outside. Older saves know only the
/// bunker's door, or nothing.
bool DropFromPlayerManager::IsInThisRoom(const DropFromPlayerValue& drop) const {
  constexpr float kSameDoor = 10;  // metres
  if (!drop.InBunker || _bunker.empty()) return drop.InBunker != _bunker.empty();
  if (!drop.Bunker.empty()) return drop.Bunker == _bunker;
  return drop.Door == glm::vec3(0) || glm::distance(drop.Door, _door) < kSameDoor;
}

void DropFromPlayerManager::Show(const DropFromPlayerValue& drop) {
  engine::Object* const look =
      bundles::ResourceManager::GetPrefab(bundles::ResourceFolders::Player, "PlayerDropsPrefab");
  if (!look) return;
  const bool isOwn = drop.Enemy.empty();
  auto& bundle = *engine::Instantiate(_scene, *look).Find<PlayerDropPrefab>();
  bundle.Owner().SetPosition(drop.Position);
  bundle.SetRandomPose(drop.InBunker);
  bundle.ShowFlag(isOwn);
  bundle.DropContainer().Uid = isOwn ? UidOf(drop) : drop.Enemy;
  const world::ContainerRef box =
      _containers.CreatePlayerDrop(bundle.DropContainer(), drop.Items, [this](int id) {
        std::erase_if(_drops, [=](const DropFromPlayerValue& each) { return each.Id == id; });
      });
  box->Own = drop.Own;
  _shown.push_back({drop.Id, bundle.Owner(), box});
}

/// Entering or leaving a bunker changes which drops are shown.
void DropFromPlayerManager::OnBunkerStart(bool inBunker, const std::string& uid) {
  _bunker = inBunker ? uid : "";
  if (inBunker && _movement) {
    const glm::vec3 place = _movement->Position();
    _door = PlayerDropPrefab::GroundBelow(place).value_or(place);
  }
  OnChangePosition();
}

/// False for items that the player never loses by dying. The player has put such items into the drop by hand,
/// and they may be unique.
bool DropFromPlayerManager::IsReplaceable(const std::string& uid) const {
  const items::Item* const thing = _items.Get(core::ThingType{uid});
  return !thing || thing->IsLostAtDeath();
}

/// Lets the drops age by the clock, but by a day at most for each absence: nobody loses things because a
/// clock was set forward.
void DropFromPlayerManager::Age() {
  const core::Ticks now = _timeProvider.GetTicks(), last = std::exchange(_data.Seen, now);
  const core::Ticks skipped = std::max<core::Ticks>(0, now - last - engine::clock::kTicksPerDay);
  for (DropFromPlayerValue& drop : _drops) {
    drop.TimeCreate += skipped;
    core::ClampToNow(drop.TimeCreate, now);
  }
}

/// Removes decayed drops, but not during a pause, when the player may be looking into one.
void DropFromPlayerManager::Tick() {
  constexpr double kCheck = 15;  // seconds
  if (_drops.empty() || _isPaused || core::SaveSwitches::SandboxEnabled) return;
  if (engine::clock::Real() < _nextCheck) return;
  _nextCheck = engine::clock::Real() + kCheck;
  Age();
  Update();
  const core::Ticks oldest = _data.Seen - _settings.TicksForBrokeCorpse();
  const auto gone = std::erase_if(_drops, [&](const DropFromPlayerValue& drop) {
    const bool isWithStrangers = drop.Point.Type == core::MapPointType::EnemyAnchor && !drop.Enemy.empty();
    return drop.TimeCreate < oldest && !isWithStrangers &&
           std::ranges::all_of(drop.Items,
                               [this](const items::ItemForAdd& each) { return IsReplaceable(each.Uid); });
  });
  const auto isMissing = [this](const DropFromPlayerValue& drop) { return IsMissing(drop); };
  if (gone > 0 || std::ranges::any_of(_drops, isMissing)) OnChangePosition();
  if (!_bunker.empty()) return;  // the bunker may not be loaded yet
  for (const Shown& each : _shown)
    if (!each.IsBody && each.Object) each.Object->Find<PlayerDropPrefab>()->Settle();
}

}  // namespace game::player
