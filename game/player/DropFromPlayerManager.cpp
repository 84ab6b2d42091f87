#include "game/player/DropFromPlayerManager.hpp"

#include <algorithm>

#include "game/bundles/Resources.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/story/StorySignals.hpp"

namespace game::player {
namespace {

std::string UidOf(const DropFromPlayerValue& drop) { return "PlayerCorpse_" + std::to_string(drop.Id); }

}  // namespace

DropFromPlayerManager::DropFromPlayerManager()
    : _drops(_dataService.GetObject(SAVE_KEY, DropFromPlayerData()).Drops) {
  std::erase_if(_drops, [](const DropFromPlayerValue& drop) { return drop.Items.empty(); });
  engine::Bound<core::CreateDropFromPlayer>().Listen(this, &DropFromPlayerManager::OnCreateDrop);
  engine::Bound<core::ChangePositionForDropFromPlayer>().Listen(this,
                                                                &DropFromPlayerManager::OnChangePosition);
  engine::Bound<story::BunkerStart>().Listen(this, &DropFromPlayerManager::OnBunkerStart);
  engine::Bound<save::Writing>().Listen(this, &DropFromPlayerManager::OnWriting);
  engine::Bound<core::Pause>().Listen(this, &DropFromPlayerManager::OnPause);
}

void DropFromPlayerManager::OnFall(const glm::vec3& position) {
  const bool inBunker = _position.InBunker;  // whose floor will be there later than the bundle
  const glm::vec3 place = inBunker ? PlayerDropPrefab::GroundBelow(position).value_or(position) : position;
  _dataService.SetObject(PLACE_KEY, DropFromPlayerValue{.Position = place,
                                                        .Point = _position.PlayerPosition().Kelvar.Point,
                                                        .InBunker = inBunker,
                                                        .Door = inBunker ? _door : glm::vec3(0)});
}

/// It is shown once the player has been woken up.
void DropFromPlayerManager::OnCreateDrop(items::ItemsForAdd items) {
  _position.InBunker = false;
  if (items.Items.empty()) return;
  DropFromPlayerValue drop = _dataService.GetObject(PLACE_KEY, DropFromPlayerValue());
  for (const DropFromPlayerValue& other : _drops) drop.Id = std::max(drop.Id, other.Id);
  ++drop.Id;
  drop.Items = std::move(items.Items);
  drop.TimeCreate = _timeProvider.GetTicks();
  _drops.push_back(std::move(drop));
}

/// In one go with the inventory that it came from, or that its things went to.
void DropFromPlayerManager::OnWriting() {
  for (const auto& shown : _shown) {
    const auto box = shown ? _containers.Get(shown->Owner()) : nullptr;
    if (box) ChangeDrop(box->Uid, *box->ItemsToDrop);
  }
  _dataService.SetObject(SAVE_KEY, DropFromPlayerData{_drops});
}

void DropFromPlayerManager::ChangeDrop(const std::string& container, const items::IStorage& storage) {
  const auto drop = std::ranges::find(_drops, container, UidOf);
  if (drop != _drops.end()) drop->Items = items::ItemsForAdd(storage.Cells()).Items;
}

bool DropFromPlayerManager::LiesAt(const core::MapPoint& point) const {
  return std::ranges::find(_drops, point, &DropFromPlayerValue::Point) != _drops.end();
}

void DropFromPlayerManager::OnChangePosition() {
  for (const auto& bundle : std::exchange(_shown, {}))
    if (bundle) _containers.FullDestroy(bundle->DropContainer());
  for (const auto& mark : std::exchange(_marks, {})) _unlistenMarker.Fire(mark);
  if (core::SaveSwitches::SandboxEnabled) return;
  const core::MapPoint here = _position.PlayerPosition().Kelvar.Point;
  const auto isHere = [&](const core::MapPoint& point) {  // the dove takes along what lies there
    return point == here || (point.Type == core::MapPointType::PlayerAnchor && _position.IsPlayerOnDove());
  };
  for (const DropFromPlayerValue& drop : _drops) {
    if (!isHere(drop.Point)) continue;
    if (drop.InBunker == _inBunker)
      Show(drop);
    else if (drop.Door != glm::vec3(0))
      _listenMarker.Fire(_marks.emplace_back(PlayerDropPrefab::MarkAt(drop.Door, UidOf(drop))));
  }
}

void DropFromPlayerManager::Show(const DropFromPlayerValue& drop) {
  engine::Object* const look =
      bundles::ResourceManager::GetPrefab(bundles::ResourceFolders::Player, "PlayerDropsPrefab");
  if (!look) return;
  auto& bundle = *engine::Make(_scene, *look).Find<PlayerDropPrefab>();
  bundle.Owner().SetPosition(drop.Position);
  bundle.SetRandomPose(drop.InBunker);
  bundle.DropContainer().Uid = UidOf(drop);
  _containers.CreatePlayerDrop(bundle.DropContainer(), drop.Items, [this](int id) { RemoveDropById(id); });
  _shown.push_back(bundle);
}

void DropFromPlayerManager::RemoveDrop(size_t index) {
  if (index >= _drops.size()) return;
  _drops.erase(_drops.begin() + static_cast<std::ptrdiff_t>(index));
  HideGone();
}

void DropFromPlayerManager::HideGone() {
  const auto isGone = [this](const std::string& uid) {
    return std::ranges::find(_drops, uid, UidOf) == _drops.end();
  };
  std::erase_if(_shown, [&](const engine::Ref<PlayerDropPrefab>& bundle) {
    if (!bundle) return true;
    const bool isOld = isGone(bundle->DropContainer().Uid);
    if (isOld) _containers.FullDestroy(bundle->DropContainer());
    return isOld;
  });
  std::erase_if(_marks, [&](const std::shared_ptr<hud::Marker>& mark) {
    const bool isOld = isGone(mark->Uid);
    if (isOld) _unlistenMarker.Fire(mark);
    return isOld;
  });
}

/// Down there is another place.
void DropFromPlayerManager::OnBunkerStart(bool inBunker, const std::string&) {
  _inBunker = inBunker;
  if (inBunker && _movement) {
    const glm::vec3 place = _movement->Position();
    _door = PlayerDropPrefab::GroundBelow(place).value_or(place);
  }
  OnChangePosition();
}

void DropFromPlayerManager::RemoveDropById(int id) {
  std::erase_if(_drops, [=](const DropFromPlayerValue& drop) { return drop.Id == id; });
}

/// What no death takes was laid in later, and may be found nowhere else.
bool DropFromPlayerManager::IsReplaceable(const std::string& uid) const {
  const items::Item* const thing = _items.Get(core::ThingType{uid});
  return !thing || thing->IsLost();
}

/// Not while the player may be looking into one.
void DropFromPlayerManager::Tick() {
  constexpr double kCheck = 15;  // seconds
  if (_drops.empty() || _isPaused || core::SaveSwitches::SandboxEnabled) return;
  if (engine::clock::Real() < _nextCheck) return;
  _nextCheck = engine::clock::Real() + kCheck;
  const core::Ticks oldest = _timeProvider.GetTicks() - _settings.TicksForBrokeCorpse();
  std::erase_if(_drops, [&](const DropFromPlayerValue& drop) {
    return drop.TimeCreate < oldest && std::ranges::all_of(drop.Items, [this](const items::ItemForAdd& each) {
             return IsReplaceable(each.Uid);
           });
  });
  HideGone();
}

}  // namespace game::player
