#include "game/enemies/IslandBots.hpp"

#include <algorithm>

#include "engine/scene/World.hpp"
#include "game/hud/SceneMarkerSystem.hpp"
#include "game/hud/Wink.hpp"

namespace game::enemies {
namespace {

/// Name of the object that carries the dot, since the thing below may have a mark of its own.
constexpr const char* kDot = "Dot";

}  // namespace

BotSpawnPointOnIslandComponent* IslandBotGenerator::FindPlace() {
  const auto places = engine::World::FindAll<BotSpawnPointOnIslandComponent>();
  const auto free = std::ranges::find(places, false, &BotSpawnPointOnIslandComponent::IsPlaceTaken);
  return free == places.end() ? nullptr : *free;
}

IEnemyManager* IslandBotGenerator::Create(const std::string& uid) {
  BotSpawnPointOnIslandComponent* const place = FindPlace();
  if (!place) return nullptr;
  place->IsPlaceTaken = true;
  return _botGenerator.Create(uid, place->Owner().Position());
}

void IslandBotGenerator::DeferredCreate(const std::string& uid, float seconds, OnCreate onCreate) {
  _deferredIds[_gameTimer.StartWithoutSave(seconds, true, false)] = {uid, std::move(onCreate)};
}

void IslandBotGenerator::OnEndGameTimer(int id) {
  if (const auto due = _deferredIds.extract(id)) ui::Do(due.mapped().Created, Create(due.mapped().Uid));
}

void IslandBotGenerator::DestroyAll() {
  for (const auto& [id, bot] : std::exchange(_deferredIds, {})) _gameTimer.StopTimer(id, false);
  _botGenerator.DestroyAll();
}

void DotMarkerCreator::CreateMarker(engine::Object& object, float height, float minDistance,
                                    float maxDistance) {
  RemoveMarker(object);
  const auto* const wink = object.Find<hud::WinkMarkerComponent>();
  const glm::vec3 place = wink ? wink->GetMarkerData().Pivot : object.Position();
  engine::Object& dot = engine::Object::Make(kDot, &object);
  dot.SetPosition(place + glm::vec3(0, height, 0));
  _sceneMarkerSystem.AddDot(
      {.Root = dot, .LayerPoint = dot.Position(), .Distance = maxDistance, .MinDistance = minDistance}, false,
      0, false);
}

void DotMarkerCreator::RemoveMarker(engine::Object& object) {
  if (engine::Object* const dot = object.At(kDot)) dot->Destroy();
}

}  // namespace game::enemies
