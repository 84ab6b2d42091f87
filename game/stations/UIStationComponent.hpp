// Ties a construction to the station that it is.
#pragma once

#include "engine/container/Signal.hpp"
#include "engine/physics/Physics.hpp"
#include "game/construction/ConstructionParts.hpp"

namespace game::stations {

class UIStationComponent : public engine::Component, public construction::IDestroyable {
 public:
  std::string Station;  // its type, such as "Campfire"
  std::string Uid;      // which one of them, once it stands

  engine::Signal<UIStationComponent&> Disposed;  // the construction is being removed
  void OnRemoved() override { Disposed.Fire(*this); }

  /// The first one of this type that stands; none when there is none.
  static UIStationComponent* OfType(const std::string& station);

  /// Whether the ray meets what is seen of it, and not only the box around that.
  bool IsMetBy(const engine::physics::Ray& ray) const;
  /// Of the stations that a ray hits, leaves only those that it meets, if it meets one or a container.
  static void KeepMet(std::vector<engine::physics::Hit>& hits, const engine::physics::Ray& ray);
  /// The first one, unless a wall or a floor hides it: floors lie on a layer with nets.
  static UIStationComponent* InSight(const engine::physics::Ray& ray, float reach, engine::LayerMask layers);

 private:
  FIELDS(UIStationComponent, Station, Uid)
};

/// One that has a picture of its own.
class StationComponent : public UIStationComponent {
 public:
  std::string Icon;

 private:
  FIELDS_AFTER(UIStationComponent, StationComponent, Icon)
};

}  // namespace game::stations
