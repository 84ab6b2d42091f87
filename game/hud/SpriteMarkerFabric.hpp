// Makes the icons and dots of marks in the scene, and puts them over the marked things.
#pragma once

#include "engine/container/Container.hpp"
#include "game/hud/StationMarker.hpp"
#include "game/hud/Wink.hpp"
#include "game/stations/Stations.hpp"

namespace game::hud {

class SpriteMarkerFabric {
 public:
  static constexpr const char* DefaultIcon = "function_icon_06_marker";

  struct Views {
    AbstractListenMarker* Icon = nullptr;
    DotMarker* Dot = nullptr;
    DotListenMarker* DotListen = nullptr;
  };

  static const char* GetPrefab(stations::StationKind stationKind) {
    return stationKind == stations::StationKind::Sequence ? "StationSequenceMarker" : "StationMarker";
  }

  Views Create(WinkMakerData data, std::function<void()> onClick, bool isOn) const;
  Views CreateStation(WinkMakerData data, std::function<void()> onClick, bool isOn,
                      stations::StationKind stationKind) const;
  /// `withPure`: with a second dot that can be seen from afar.
  Views CreateDot(WinkMakerData data, std::function<void()> onClick, bool isOn, bool withPure) const;
  DotListenMarker& CreatePureDot(engine::Object& root, const glm::vec3& pivot) const;

 private:
  template <class T>
  T& Make(const std::string& name, engine::Object& parent, const glm::vec3& point) const;
  void SetUp(AbstractListenMarker& icon, const WinkMakerData& data, std::function<void()> onClick,
             bool isOn) const;

  engine::Container& _scene = engine::Bound();
};

}  // namespace game::hud
