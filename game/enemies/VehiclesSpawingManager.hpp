// The vehicles on which enemies come over the sea. A passenger makes its vehicle wait while it jumps off.
//   _vehicles.CreateDove("BigDove");
//   _enemies.Create({.Uid = "SwimmerAboard"}, {});
#pragma once

#include <map>

#include "engine/container/Bound.hpp"
#include "game/construction/NewBuildProxyHelper.hpp"
#include "game/core/WindowSignals.hpp"
#include "game/enemies/VehicleMove.hpp"

namespace game::enemies {

/// Changes for a vehicle. What isn't set stays as it is.
struct VehicleChanges {
  float SpeedChange = 0;
  bool RemoveAllPassangers = false;
  const engine::Object* PassangerForRemove = nullptr;
};

struct ModelVehicles {
  struct Vehicle {
    std::string Uid;
    std::string Prefab;
    std::vector<Waypoint> Path;  // for the smallest dove
    FIELDS(Vehicle, Uid, Prefab, Path)
  };

  const Vehicle* Find(const std::string& uid) const;

  std::vector<Vehicle> _vehicles;
  FIELDS(ModelVehicles, _vehicles)
};

class VehiclesSpawingManager {
 public:
  VehiclesSpawingManager();

  /// Makes a vehicle, which sets out at once, or returns the vehicle with this `uid` if it is under way
  /// already. Null, and a line in the log, for an unknown `uid`.
  VehicleMove* CreateDove(const std::string& uid);
  VehicleMove* Get(const std::string& uid) const;
  bool IsVehicleAlreadyInGame(const std::string& uid) const { return Get(uid); }

 private:
  void OnDestroy(std::string uid);
  void OnPause(std::string uid, float seconds);
  void OnManagement(std::string uid, VehicleChanges changes);
  void OnGamePause(bool isPause);

  const ModelVehicles& _modelVehicles = engine::Bound();
  engine::Container& _di = engine::Bound();
  construction::NewBuildProxyHelper& _dove = engine::Bound();
  std::map<std::string, engine::Ref<VehicleMove>> _vehicles;
};

}  // namespace game::enemies
