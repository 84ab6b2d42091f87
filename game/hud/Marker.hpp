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
  std::string Uid;         // there is one mark for each
  std::string SupportUid;  // by which lessons point at it
  std::string Icon;
  glm::vec3 Position{0};         // its owner may move it
  float DrawDistance = 0;        // metres
  bool Less = false;             // shown nearer than that, else farther
  float MinDrawDistance = 0;     // and not nearer than this
  bool IsAlwaysVisible = false;  // at the edge of the screen while it lies behind the player
  bool Hide = false;             // its owner doesn't want it seen for now
  bool IsBehindWalls = false;    // like its place; others lead there through walls
  float Scale = 1;
  std::string NewRomb;                     // the plate behind the icon, if it isn't the usual one
  std::optional<engine::Color> IconColor;  // of the plate, likewise
  std::function<void()> OnClick;
  std::function<bool()> Beckons;  // points at itself meanwhile, also from the edge of the screen
  /// Makes it a bubble, which tells how far the station's work is, at home also from far away.
  engine::Ref<stations::StationInstance> Station;
  bool IsGrower = false;  // its bubble leaves once there is something to harvest
};

// A mark is taken away by the same pointer that it was shown with.
struct ListenMarker : engine::Signal<std::shared_ptr<Marker>> {};
struct UnlistenMarker : engine::Signal<std::shared_ptr<Marker>> {};

}  // namespace game::hud
