// Marks a construction that is also a station.
#pragma once

#include "engine/container/Signal.hpp"
#include "engine/physics/Physics.hpp"
#include "game/construction/ConstructionParts.hpp"

namespace game::stations {

class UIStationComponent : public engine::Component, public construction::IDestroyable {
 public:
  std::string Station;  // the station's type, such as "Campfire"
  std::string Uid;      // of this very station, once it is built

  engine::Signal<UIStationComponent&> Disposed;  // the construction is being removed
  void OnRemoved() override { Disposed.Fire(*this); }

  /// The first station of this type in the scene, or null.
  static UIStationComponent* OfType(const std::string& station);

  /// Whether the ray meets the station's model, and not only the box around it.
  bool IsMetBy(const engine::physics::Ray& ray) const;
  /// If the ray meets the model of a station, or a container or an item, leaves out all stations whose models
  /// it misses.
  static void KeepMet(std::vector<engine::physics::Hit>& hits, const engine::physics::Ray& ray);
  /// The first station that the ray hits. Null if there is none, or if something hides it, such as a floor,
  /// which shares a layer with nets.
  static UIStationComponent* InSight(const engine::physics::Ray& ray, float reach, engine::LayerMask layers);

 private:
  FIELDS(UIStationComponent, Station, Uid)
};

/// A station with an icon of its own. No template uses it yet.
class StationComponent : public UIStationComponent {
 public:
  std::string Icon;

 private:
  FIELDS_AFTER(UIStationComponent, StationComponent, Icon)
};

}  // namespace game::stations
