// Marks on the play screen over places of the world.
#pragma once

#include <functional>
#include <glm/vec3.hpp>
#include <memory>
#include <optional>
#include <string>

#include "engine/base/Color.hpp"
#include "engine/base/Ref.hpp"
#include "engine/container/Signal.hpp"

namespace game::stations {
class StationInstance;
}

namespace game::hud {

struct Marker {
  std::string Uid;         // a second mark with the same uid isn't shown
  std::string SupportUid;  // by which lessons point at the mark
  std::string Icon;
  glm::vec3 Position{0};         // may change while the mark is shown
  float DrawDistance = 0;        // metres
  bool Less = false;             // shown nearer than `DrawDistance`, else farther
  float MinDrawDistance = 0;     // metres; nearer than this the mark is usually hidden
  bool IsAlwaysVisible = false;  // at the edge of the screen while `Position` is out of sight
  bool Hide = false;             // hidden for now
  bool IsHiddenByWalls = false;  // hidden by walls; other marks are seen through them
  float Scale = 1;
  std::string NewRomb;                     // the plate behind the icon, if it isn't the usual one
  std::optional<engine::Color> IconColor;  // of the plate, if it isn't the usual one
  std::function<void()> OnClick;
  bool IsForKey = false;         // E also presses the mark when the captured mouse aims at it
  std::function<bool()> Pulses;  // while true, the mark pulses, also at the edge of the screen
  /// Makes the mark a bubble that tells how far the station's work is. At home the mark of a station with
  /// work is seen from any distance.
  engine::Ref<stations::StationInstance> Station;
  bool IsGrower = false;  // the mark is hidden once there is something to harvest
};

// A mark is taken away by the same pointer that it was shown with.
struct ListenMarker : engine::Signal<std::shared_ptr<Marker>> {};
struct UnlistenMarker : engine::Signal<std::shared_ptr<Marker>> {};

}  // namespace game::hud
