#include "game/enemies/VehiclesSpawingManager.hpp"

#include <algorithm>

#include "engine/base/Log.hpp"
#include "engine/scene/Template.hpp"

namespace game::enemies {

const ModelVehicles::Vehicle* ModelVehicles::Find(const std::string& uid) const {
  const auto found = std::ranges::find(_vehicles, uid, &Vehicle::Uid);
  return found == _vehicles.end() ? nullptr : &*found;
}

VehiclesSpawingManager::VehiclesSpawingManager() {
  engine::Bound<core::VehicleDestroy>().Listen(this, &VehiclesSpawingManager::OnDestroy);
  engine::Bound<core::VehiclePause>().Listen(this, &VehiclesSpawingManager::OnPause);
  engine::Bound<core::VehicleManagement>().Listen(this, &VehiclesSpawingManager::OnManagement);
  engine::Bound<core::Pause>().Listen(this, &VehiclesSpawingManager::OnGamePause);
}

VehicleMove* VehiclesSpawingManager::Get(const std::string& uid) const {
  const auto found = _vehicles.find(uid);
  return found == _vehicles.end() ? nullptr : found->second.Get();
}

VehicleMove* VehiclesSpawingManager::CreateDove(const std::string& uid) {
  if (VehicleMove* const underWay = Get(uid)) return underWay;
  const ModelVehicles::Vehicle* const model = _modelVehicles.Find(uid);
  engine::Object* const look = model ? engine::FindTemplate("Vehicles/" + model->Prefab) : nullptr;
  if (!look || model->Path.empty()) {
    engine::LogError("[VehiclesSpawingManager] there is no vehicle " + uid);
    return nullptr;
  }
  // The larger the dove, the farther out vehicles pass it.
  constexpr float kLeast = 6;
  const float out = _dove.GetDoveLengthByCoordX() - kLeast;
  std::vector<Waypoint> path = model->Path;
  for (Waypoint& point : path) point.Place.x += point.Place.x < 0 ? -out : out;

  auto& vehicle = *engine::Ref(engine::Instantiate(_di, *look).Find<VehicleMove>());
  vehicle.StartMove(uid, std::move(path));
  _vehicles[uid] = vehicle;
  return &vehicle;
}

void VehiclesSpawingManager::OnDestroy(std::string uid) {
  if (VehicleMove* const vehicle = Get(uid)) vehicle->Owner().Destroy();
  _vehicles.erase(uid);
}

void VehiclesSpawingManager::OnPause(std::string uid, float seconds) {
  if (VehicleMove* const vehicle = Get(uid)) vehicle->Pause(seconds);
}

void VehiclesSpawingManager::OnManagement(std::string uid, VehicleChanges changes) {
  VehicleMove* const vehicle = Get(uid);
  if (!vehicle) return;
  if (changes.RemoveAllPassangers) vehicle->RemoveAllPassengers();
  if (changes.SpeedChange != 0) vehicle->SetSpeed(changes.SpeedChange);
  if (changes.PassangerForRemove) vehicle->RemovePassanger(*changes.PassangerForRemove);
}

void VehiclesSpawingManager::OnGamePause(bool isPause) {
  for (const auto& [uid, vehicle] : _vehicles)
    if (vehicle) vehicle->SetGamePause(isPause);
}

}  // namespace game::enemies
