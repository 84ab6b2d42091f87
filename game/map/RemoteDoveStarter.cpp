#include "game/map/RemoteDoveStarter.hpp"

#include <algorithm>

#include "game/construction/StrangersDoves.hpp"
#include "game/core/Lessons.hpp"
#include "game/map/MapComplexManager.hpp"
#include "game/quests/TutorialScene.hpp"

namespace game::map {

using enemies::EnemyActionType;

constexpr glm::vec3 kPlace(400, 0, 400);  // where a dove is built at the first visit

RemoteDoveStarter::RemoteDoveStarter() {
  engine::Bound<core::EnemyDestroy>().Listen(this, &RemoteDoveStarter::OnEnemyDestroy);
  engine::Bound<core::EnemyEscape>().Listen(this, &RemoteDoveStarter::OnEnemyEscape);
  engine::Bound<core::EndGameTimer>().Listen(this, &RemoteDoveStarter::OnEndDeferredBotTimer);
  engine::Bound<construction::ConstructionDestroy>().Listen(this, &RemoteDoveStarter::OnBuildingDestroy);
  engine::Bound<MultiBotGenerator>().NewWave.Listen(this, &RemoteDoveStarter::OnNewWave);
}

/// Forgets the doves of strangers who have left. After a new wave only strangers who have stayed can have a
/// looted dove.
void RemoteDoveStarter::OnNewWave() {
  for (int level = 1; level <= MultiBotsManager::kMaxLevel; ++level) {
    const auto isLooted = [=](const MultiBot& bot) { return bot.Level == level && bot.IsDoveLooted; };
    const std::string key = KeyOf({.Level = level});
    if (_dataService.Has(key) && std::ranges::none_of(_bots.Bots(), isLooted)) _dataService.Delete(key);
  }
}

void RemoteDoveStarter::CreateDove(int botLevel, int anchor, ui::Action onArrived) {
  _bot = _pointToString.IsSilent(anchor) ? _bots.GetGoneBot() : _bots.GetBot(botLevel);
  _bot.DoveOnMap = anchor;  // the stranger of `GetGoneBot` may stand in at any anchor
  _shading->ShowShading([this, onArrived] { Arrive(onArrived); }, true);
  _shading->Run(_builder.Prepare(GetNewDove()));
}

/// Builds the dove as the player left it, or else as its owner built it.
bool RemoteDoveStarter::Build() {
  const auto stored = _dataService.GetObject<construction::BuilderJson>(KeyOf(_bot));
  if (stored && _builder.Create(*stored, glm::vec3(0))) return true;
  return _builder.Create(GetNewDove(), kPlace);
}

construction::BuilderJson RemoteDoveStarter::GetNewDove() const {
  constexpr float kSpread = 1.5f;  // metres in a cell, the unit of layouts
  construction::BuilderJson layout = construction::GetStrangersDove(_bot.DoveLevel, _bot.DoveIndex);
  for (construction::Section& section : layout.Sections) section.Position *= glm::vec3(kSpread, 1, kSpread);
  return layout;
}

void RemoteDoveStarter::Arrive(const ui::Action& onArrived) {
  if (!Build()) {
    engine::LogError("Не удалось создать удаленный плот!");
    return _position.InitMap();
  }
  _isPlayerHere = true;
  _freePlaceForPlayer = _builder.GetPlaceWithoutSections();
  _exit.BoatGenerator(_freePlaceForPlayer, [this] { ReturnFromDove(); });
  if (_bot.DoveLevel < 0) _statisticsAdd.Fire("EnemyTutorialAnchor.enter", 1);
  MeetBot();
  PlacePlayer();
  ui::Do(onArrived);
  _musicPlayer->Play(startup::MusicType::Enemy, true);
}

void RemoteDoveStarter::MeetBot() {
  if (_bot.IsAlive && construction::IsBotAlwaysActive(_bot.DoveLevel, _bot.DoveIndex)) {
    _bot.Type = EnemyActionType::Active;
    _bots.SetBotActive(_bot.Level);
  }
  FillLoot();
  if (!_bot.IsAlive) return;
  if (_bot.Type == EnemyActionType::Deferred)
    _timeDeferredBotId = _gameTimer.StartWithoutSave(static_cast<float>(_bot.TimeToBorn), true, false);
  else
    CreateBot();
}

void RemoteDoveStarter::CreateBot() {
  constexpr glm::vec3 kAbove(0, 0.25f, 0);
  _builder.CreateNavMesh();
  _enemies.CreateBot(_bot, _builder.GetFreeSectionFromCenter(_freePlaceForPlayer) + kAbove);
}

void RemoteDoveStarter::PlacePlayer() {
  constexpr glm::vec3 kUp(0, 1, 0);
  constexpr float kSeconds = 0.5f;
  _movement.SetPositionAndLookAt(_freePlaceForPlayer + kUp, _builder.GetCenter() + kUp, kSeconds);
  _position.VisitRemoteDove(_bot.DoveOnMap);
  if (core::Lessons::TutorialDone) {
    RemoteDoveBuilder::EnableDoors(!_bot.IsAlive);
    _sharks.SendShark(kPlace, _builder.GetRecommenedDistance(kPlace));
  } else {
    RemoteDoveBuilder::EnableTutorialDoors(_freePlaceForPlayer);
  }
  if (core::Lessons::DoveDropQuest) quests::TutorialScene::SelectObjForLootDoveQuest();
  _remoteDoveFree.Fire(!_bot.IsAlive);
  _changePosition.Fire();
}

void RemoteDoveStarter::FillLoot() {
  _drop.CreateDropForConstructionOnRemoteDove(_bot, [this] {
    if (!_isPlayerHere) return;
    SetDoveLooted();
    _statisticsAdd.Fire("player.open.DoveChest", 1);
  });
}

void RemoteDoveStarter::OnEndDeferredBotTimer(int id) {
  if (id != _timeDeferredBotId || !_isPlayerHere) return;
  _timeDeferredBotId = 0;
  CreateBot();
}

void RemoteDoveStarter::OnEnemyDestroy(enemies::IEnemyManager& enemy, bool isDespawned) {
  if (_isPlayerHere && !isDespawned && enemy.GetModel().Index.Uid == "Bot") FreeDove();
}

/// A stranger who has fled counts as beaten.
void RemoteDoveStarter::OnEnemyEscape(const enemies::EnemyModel& model) {
  if (!_isPlayerHere || model.Index.Uid != "Bot") return;
  _enemies.DestroyBot(_bot.Level);
  FreeDove();
}

void RemoteDoveStarter::FreeDove() {
  _bot.IsAlive = false;
  _bots.SetBotDead(_bot.Level);
  SetDoveLooted();
  FillLoot();
  RemoteDoveBuilder::EnableDoors(true);
  SaveDove();
  _remoteDoveFree.Fire(true);
}

void RemoteDoveStarter::OnBuildingDestroy(construction::ConstructionInstance&) {
  if (!_isPlayerHere) return;
  SetDoveLooted();
  SaveDove();
}

void RemoteDoveStarter::ReturnFromDove() {
  if (!std::exchange(_isPlayerHere, false)) return;
  if (_timeDeferredBotId) _gameTimer.StopTimer(std::exchange(_timeDeferredBotId, 0), false);
  _shading->ShowShading([this] { Leave(); }, false);
}

void RemoteDoveStarter::Leave() {
  constexpr float kAroundHome = 6;
  SaveDove();
  _exit.DestroyBoat();
  _drop.DestroyDropContainers();
  _enemies.DestroyAllBots();
  _builder.Destroy();
  if (core::Lessons::TutorialDone) _sharks.SendShark(glm::vec3(0), kAroundHome);
  for (const char* const box :
       {"RainCatcher", "Furnace", "Chest"})  // ends lessons that wait for the player to open these
    _statisticsAdd.Fire(std::string("player.open.Tutor") + box, 1);
  _windows.Window<MapComplexManager>().Fire();
}

void RemoteDoveStarter::SaveDove() {
  _dataService.SetObject(KeyOf(_bot), _builder.GetCurrentBuildings());
  _dataService.Save(false);
}

}  // namespace game::map
