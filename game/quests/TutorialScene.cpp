#include "game/quests/TutorialScene.hpp"

#include "engine/graphics/Model.hpp"
#include "engine/physics/Physics.hpp"
#include "engine/scene/Template.hpp"
#include "engine/scene/Tween.hpp"
#include "engine/scene/World.hpp"
#include "game/bundles/Resources.hpp"
#include "game/core/Lessons.hpp"
#include "game/core/QuestNames.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/hud/SceneMarkerSystem.hpp"
#include "game/player/PickableComponent.hpp"
#include "game/quests/QuestManager.hpp"
#include "game/quests/TutorialArrows.hpp"
#include "game/stations/UIStationComponent.hpp"
#include "game/world/DropContainerComponent.hpp"
#include "game/world/IslandsGenerator.hpp"

namespace game::quests {
namespace {

constexpr const char* kBoxAshore = "TutorialDrop";
constexpr const char* kBoxesAboard[] = {"TutorFurnace", "TutorRainCatcher", "TutorChest"};

TutorialObject* FindArrow(const std::string& uid) {
  for (auto* const object : engine::World::FindAll<TutorialObject>())
    if (object->Uid == uid) return object;
  return nullptr;
}

/// Adds an arrow over the box with this loot. Null if there is no such box.
TutorialObject* AddArrow(const std::string& uid, const char* look) {
  constexpr float kAbove = 0.35f;
  for (auto* const box : engine::World::FindAll<world::DropContainerComponent>()) {
    if (box->Uid != uid) continue;
    engine::Object* const prefab = engine::FindTemplate(look);
    if (!prefab) return nullptr;
    const engine::Box room = engine::BoundsOf(box->Owner());
    engine::Object& arrow = engine::Copy(*prefab, &box->Owner());
    arrow.SetPosition(room.center + glm::vec3(0, room.half.y + kAbove, 0));
    auto* const object = arrow.Find<TutorialObject>();
    object->Uid = uid;
    return object;
  }
  return nullptr;
}

}  // namespace

TutorialScene::TutorialScene() {
  if (core::SaveSwitches::SandboxEnabled) return;
  engine::Bound<QuestStepStart>().Listen(this, &TutorialScene::OnQuestStart);
  engine::Bound<QuestDone>().Listen(this, &TutorialScene::OnQuestDone);
  engine::Bound<core::StatisticsHappened>().Listen(this, &TutorialScene::OnStatistics);
}

void TutorialScene::SelectObjForLootDoveQuest() {
  for (const char* const uid : kBoxesAboard)
    if (auto* const object = FindArrow(uid) ? FindArrow(uid) : AddArrow(uid, "Common/LootArrow"))
      object->ShowArrow(true);
}

void TutorialScene::DeleteArrow(const std::string& uid) {
  auto* const object = FindArrow(uid);
  if (!object) return;
  object->ShowArrow(false);
  object->Destroy();
}

void TutorialScene::OnQuestStart(const std::string& quest, int step) {
  if (quest == "Quest1"_quest) Bring("TutorialBox", {{0.8f, 0, 7.5f}}, 0.8f);
  if (quest == "Quest1"_quest && _prop) _markers.LeadTo(*_prop, "wooden-crate");
  if (quest == "Quest2_2"_quest) LookAtStation("FishNet", 0.8f);
  if (quest == "Quest5_2"_quest) LookAtStation("RainCatcher", 1);
  if (quest == "Quest22"_quest) LookAtStation("LotteryBox", 1);
  if (quest == "Quest8"_quest && step == 0)
    engine::Later(*_player, 1, [this] { LookAtFirstIsland(); }).RealTime();
  if (quest == "IslandRun"_quest) LookAtStation("Radar", 1);
  if (quest == "Quest13"_quest)
    Bring("TutorialThatch", {{-1.2f, 0, 7}, {-3.2f, 0, 6.5f}, {0.9f, 0, 7.8f}}, 0.5f);
  if (quest == "LootDove"_quest && step == 0 && !IsAtHome()) SelectObjForLootDoveQuest();
  if (quest == "IslandDrop"_quest && step == 0) {
    if (_day->Value() == world::DayState::Night) _worldTime.AddNight();  // skips the night to show the shore
    engine::Later(*_player, 1, [this] { ShowBoxAshore(); });
  }
  const bool isAshore =
      quest == "IslandDrop"_quest || quest == "Quest12"_quest || quest == "IslandReturn"_quest;
  if (step == 0 && isAshore && IsAtHome())
    engine::Later(*_player, 0.5, [this] { _statisticsInc.Fire("home.arrived"); });  // again, for this quest
  if (quest == "Quest12"_quest && step == 0) engine::Later(*_player, 1, [this] { LookAtWanted(); });
  if (quest == "PreEndTutorial"_quest) engine::Later(*_player, 2, [this] { OnPreEndTutorial(); });
}

/// Also after each start of the game. Then the hand leads home again if all is open aboard the silent dove.
void TutorialScene::OnPreEndTutorial() {
  _statisticsInc.Fire("PreEndTutorial.Start");
  if (!QuestManager::DoveDropQuest) _statisticsInc.Fire("silent.dove.looted");
}

/// Turns the player's eyes to what a lesson ashore is about, each time he lands. At home nothing aboard the
/// silent dove is left to be opened, also for somebody who has quit there and then sailed from the map.
void TutorialScene::OnStatistics(const std::string& key, int) {
  if (key == "home.arrived" && QuestManager::DoveDropQuest)
    for (const char* const box : kBoxesAboard) _statisticsInc.Fire(std::string("player.open.") + box);
  if (!key.starts_with("island.arrived.")) return;
  engine::Later(*_player, 1, [this] { QuestManager::IslandDropQuest ? ShowBoxAshore() : LookAtWanted(); });
}

void TutorialScene::OnQuestDone(const std::string& quest) {
  if (quest == "Quest1"_quest && _prop) _prop->Destroy();
  if (quest == "IslandDrop"_quest) DeleteArrow(kBoxAshore);
}

void TutorialScene::ShowBoxAshore() {
  auto* const arrow =
      FindArrow(kBoxAshore) ? FindArrow(kBoxAshore) : AddArrow(kBoxAshore, "Common/ShoreArrow");
  if (!arrow) return;
  arrow->ShowArrow(true);
  constexpr glm::vec3 kBelow{0, -0.6f, 0};  // a click opens what is in the middle of the screen
  LookAt(arrow->Owner().Position() + kBelow, 0.8f);
}

void TutorialScene::LookAtFirstIsland() {
  if (const world::IslandManager* const island = _islands.GetIsland({1, 1}))
    LookAt(island->Island().Position(), 0.8f);
}

/// Turns the player's eyes to the nearest thing that the lesson has him gather.
void TutorialScene::LookAtWanted() {
  if (IsAtHome()) return;
  const auto distance = [this](const TutorialLog* each) {
    return glm::distance(each->Owner().Position(), _player->Position());
  };
  std::vector<TutorialLog*> wanted = engine::World::FindAll<TutorialLog>();
  std::erase_if(wanted, [](const TutorialLog* each) { return !each->IsWanted(); });
  const auto nearest = std::ranges::min_element(wanted, {}, distance);
  if (nearest != wanted.end()) LookAt((*nearest)->Owner().Position() + glm::vec3(0, 0.5f, 0), 0.8f);
}

void TutorialScene::Bring(const std::string& pickable, const std::vector<glm::vec3>& places, float turn) {
  const bool isNeeded = !_prop && !core::Lessons::TutorialDone;
  engine::Object* const prefab =
      !isNeeded ? nullptr
                : bundles::ResourceManager::GetPrefab(bundles::ResourceFolders::Pickables, pickable);
  if (!prefab) return;
  for (const glm::vec3& place : places) {
    _prop = engine::Instantiate(_scene, *prefab);
    _prop->SetPosition(place);
    auto& component = _prop->FindOrAdd<player::PickableComponent>();
    component.SetUid(pickable);
    component.Enable();
  }
  // Waits, since a hand that still moves the mouse would turn the view away again.
  engine::Later(*_player, 0.7, [this, places, turn] {
    const auto seen =
        std::ranges::find_if(places, [this](const glm::vec3& place) { return IsInSight(place); });
    if (seen != places.end()) LookAt(*seen, turn);
  });
}

/// Whether no wall of the dove hides the place.
bool TutorialScene::IsInSight(const glm::vec3& place) const {
  const glm::vec3 eyes = _player->CameraPosition();
  return !engine::physics::Raycast({eyes, place - eyes}, glm::distance(eyes, place),
                                   {"Wall", "HighStructure", "Station"}, engine::physics::Triggers::Ignore);
}

void TutorialScene::LookAt(const glm::vec3& place, float seconds) {
  _lockInput.Fire(seconds);
  _playerLookAt.Fire(place, seconds);
}

void TutorialScene::LookAtStation(const std::string& station, float height) {
  if (auto* const found = stations::UIStationComponent::OfType(station))
    _playerLookAt.Fire(found->Owner().Position() + glm::vec3(0, height, 0), 0.8f);
}

}  // namespace game::quests
