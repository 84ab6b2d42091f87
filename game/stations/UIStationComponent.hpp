// Ties a construction to the station that it is.
#pragma once

#include "engine/container/Signal.hpp"
#include "game/construction/ConstructionParts.hpp"

namespace game::stations {

class UIStationComponent : public engine::Component, public construction::IDestroyable {
 public:
  std::string Station;  // its type, such as "Campfire"
  std::string Uid;      // which one of them, once it stands

  engine::Signal<UIStationComponent&> Disposed;  // the construction is being removed
  void OnRemoved() override { Disposed.Fire(*this); }

 private:
  FIELDS(UIStationComponent, Station, Uid)
};

}  // namespace game::stations
