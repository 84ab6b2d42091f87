#include "game/story/BunkerStarter.hpp"

#include "engine/scene/World.hpp"
#include "game/bundles/Resources.hpp"
#include "game/hud/SceneMarkerSystem.hpp"
#include "game/player/Interactions.hpp"
#include "game/world/Doors.hpp"

namespace game::story {
namespace {

constexpr glm::vec3 kPlace(0, 100, 0);
constexpr float kSeaFromWithin = 0.15f;  // volume of the sea inside

void OpenDoor(const std::string& uid) {
  for (world::DoorBunkerOpener* const door : engine::World::FindAll<world::DoorBunkerOpener>())
    if (door->Uid == uid) return door->Open();
}

/// Sets the light so that what no lamp reaches is just visible.
void Dim() {
  engine::Environment& air = engine::TheEnvironment();
  air.AmbientSky = air.AmbientSide = engine::Color::FromBytes(100, 100, 100);
  air.AmbientGround = engine::Color::FromBytes(70, 70, 70);
}

}  // namespace

BunkerStarter::BunkerStarter() {
  engine::Bound<core::StatisticsHappened>().Listen(this, &BunkerStarter::OnStatistics);
  _bunkerStart.Listen(this, &BunkerStarter::OnBunker);
  _position.Changed.Listen(this, &BunkerStarter::OnPosition);
}

/// Closes the bunker when the player has left the island without using the door, such as by dying.
void BunkerStarter::OnPosition(const core::PlayerPosition& position) {
  if (!_view || position.State() == core::PositionType::Island) return;
  const std::string uid = _uid;
  Close();
  _bunkerStart.Fire(false, uid);
}

void BunkerStarter::OnStatistics(std::string key, int) {
  if (key == "repair.Bunker1") return _bunkerStart.Fire(true, "Bunker1");
  for (const std::string bunker : {"TraderBunker", "TraderNewBunker", "LakeBunker"}) {
    if (key != "enter." + bunker) continue;
    if (bunker == "TraderNewBunker" && _sun->IsNightNow())
      _startDialog.Fire("Interaction.TraderOutAtNight");
    else
      _bunkerStart.Fire(true, bunker);
  }
}

void BunkerStarter::OnBunker(bool enter, std::string uid) {
  if (_isOnTheWay || enter == static_cast<bool>(_view)) return;
  _isOnTheWay = true;
  if (enter) return Enter(uid);
  OpenDoor(_uid + "Enter");
  _shading->ShowShading([this] { Leave(); }, true);
}

void BunkerStarter::Enter(const std::string& uid) {
  OpenDoor(uid);
  _shading->ShowShading(
      [this, uid] {
        _uid = uid;
        Start();
      },
      true);
}

void BunkerStarter::Start() {
  _isOnTheWay = false;
  const std::string& name = _bunkersData.Get(_uid).Prefab;
  engine::Object* const prefab = bundles::ResourceManager::GetPrefab(bundles::ResourceFolders::Bunkers, name);
  if (!prefab || !prefab->Find<BunkerBaseView>()) return engine::LogError("there is no bunker " + name);
  engine::Object& made = engine::CopyAsleep(*prefab);
  made.SetPosition(kPlace);
  engine::Inject(_di, made);
  made.Wake();
  _view = made.Find<BunkerBaseView>();

  _playerPositionInEnter = _player.GetPosition();
  _player.SetPositionAndLookAt(_view->PlayerStartPosition() + glm::vec3(0, 1, 0), _view->PlayerStartLook(),
                               0.5f);
  _position.SetInBunker(true);
  _sun->Show(false);
  Dim();
  if (_music) _music->SetRandomSoundQuieter(kSeaFromWithin);
  CreateDoor();
  _bunkerPickables.CheckPickables(_view->GetOncePickable(), _uid);
  if (!_bunkerBotManager.CreateBot(_uid, *_view, [this] {
        CreateDrop();
        _statisticsHappened.Fire("kill.all.bunker.bots", 1);
      }))
    CreateDrop();
  _statisticsHappened.Fire("enter.bunker." + _uid, 1);
}

void BunkerStarter::CreateDoor() {
  constexpr float kAbove = 1.4f;  // metres, in sight of a player close to the door
  engine::Object& door = _view->EnterDoor();
  auto* const trigger = door.Find<world::ExitBunkerTrigger>();
  const auto exit = [this, trigger] {
    if (!trigger || !trigger->UseWhatWaits()) ExitFromBunker();
  };
  const hud::MarkData* const mark =
      _markerSystem.Add({.Root = door, .OnClick = exit, .Icon = "exit-door"}, true, kAbove);
  auto* const catcher = door.FindBelow<player::InteractionClickCatcher>();
  if (mark && catcher) catcher->RegisterMarker(*mark->Icon);
  if (trigger) trigger->Listen(exit);
}

void BunkerStarter::CreateDrop() {
  if (_view->GetContainers().empty()) return engine::LogError("В этом " + _uid + " бункере нет дропа");
  _bunkerDropContainers.Create(_uid, _view->GetContainers());
  _bunkerPickables.CreateMarkers();
}

void BunkerStarter::ExitFromBunker() {
  if (_isOnTheWay) return;
  _statisticsHappened.Fire("exit.from.bunker", 1);
  _bunkerStart.Fire(false, _uid);
}

void BunkerStarter::Leave() {
  _isOnTheWay = false;
  if (!_view) return;
  _player.SetPosition(_playerPositionInEnter);
  _position.SetInBunker(false);
  _bunkerBotManager.GoOutside();
  Close();
}

void BunkerStarter::Close() {
  _bunkerDropContainers.RemoveContainers();
  _bunkerBotManager.Destroy();
  _markerSystem.Delete(_view->EnterDoor());
  _sun->Show(true);
  if (_music) _music->SetRandomSoundQuieter(1);
  _view->Owner().Destroy();
  _view = nullptr;
  _uid.clear();
}

}  // namespace game::story
