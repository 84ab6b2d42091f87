// Marks on the play screen over places of the world.
#pragma once

#include <functional>
#include <glm/vec3.hpp>
#include <memory>
#include <string>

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
  glm::vec3 Position{0};   // its owner may move it
  float DrawDistance = 0;  // metres
  bool Less = false;       // shown nearer than that, else farther
  float Scale = 1;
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
