#include "game/player/FloatingItemComponent.hpp"

#include "engine/base/Clock.hpp"
#include "engine/graphics/Environment.hpp"
#include "engine/graphics/RenderScene.hpp"
#include "engine/physics/Physics.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Layers.hpp"

namespace game::player {
namespace {

constexpr float kSurface = -0.07f;  // metres above the sea, where things begin to float
constexpr float kBob = 0.05f;       // how far things bob up and down
constexpr float kDepth = -0.75f;    // how deep things dip
constexpr float kAfloat = -0.01f;   // the height from which things bob again
constexpr float kSwim = 0.3f;       // metres a second upwards; things dip twice as fast

bool IsWater(const engine::Collider& collider) {
  static const int layer = engine::LayerNumber("Water");
  return collider.Owner().Layer() == layer;
}

}  // namespace

float SeaLevel() {
  const auto& waters = engine::TheRenderScene().waters;
  return waters.empty() ? 0 : waters.front()->Owner().Position().y;
}

COMPONENT(FloatingItemComponent)
COMPONENT(FloatingLook)

void FloatingItemComponent::Init() {
  const glm::vec3& place = Owner().Position();
  Owner().SetPosition({place.x, SeaLevel() + kSurface, place.z});
}

void FloatingItemComponent::Float(const glm::vec3& way) {
  Owner().SetLocalPosition(Position() + way);
  const glm::vec3& place = Owner().Position();
  float height = place.y - SeaLevel();
  Swim(height, engine::clock::Delta());
  Owner().SetPosition({place.x, SeaLevel() + height, place.z});
}

bool FloatingItemComponent::IsBeforeFloor() const {
  static const engine::LayerMask kFloors{"Foundation"};
  constexpr float kAhead = 1.7f, kFloor = 0.32f;  // metres drifted while dipping; a floor's height
  const glm::vec3& place = Owner().Position();
  const glm::vec3 from(place.x, SeaLevel() + kFloor, place.z);
  return engine::physics::Raycast({from, {0, 0, -1}}, kAhead, kFloors).has_value();
}

void FloatingItemComponent::Swim(float& height, float seconds) {
  _up |= height < -2 * kBob;
  if (_touches > 0 || IsBeforeFloor()) {
    height = std::max(height - 2 * kSwim * seconds, kDepth);
  } else if (_up) {
    height += kSwim * seconds;
    _up = height <= kAfloat;
  } else {
    height += _plusDelta * seconds;
    if (std::abs(height) > kBob) _plusDelta = std::copysign(_plusDelta, -height);
  }
}

void FloatingItemComponent::OnContactBegin(const engine::Contact& contact) { Touch(*contact.other, true); }
void FloatingItemComponent::OnContactEnd(const engine::Contact& contact) { Touch(*contact.other, false); }

void FloatingItemComponent::Touch(const engine::Collider& other, bool begins) {
  if (!IsWater(other)) _touches += begins ? 1 : -1;
}

void FloatingLook::OnCreated() {
  _place = Owner().LocalPosition();
  _turn = Owner().LocalRotation();
}

void FloatingLook::OnLateFrame() {
  constexpr float kHighest = 0.3f;  // metres above the sea that waves may reach
  if (engine::TheRenderScene().waters.empty()) return;
  const bool isAfloat = Owner().Parent()->Position().y < SeaLevel() + kHighest;
  if (std::exchange(_isAfloat, isAfloat) && !isAfloat) {
    Owner().SetLocalPosition(_place);
    Owner().SetLocalRotation(_turn);
  }
  if (!isAfloat) return;
  const engine::Water& sea = *engine::TheRenderScene().waters.front();
  constexpr float kReach = 0.4f;
  const glm::vec3 place = Owner().Parent()->Position();
  const float height = sea.HeightAt(place);
  const float ahead = sea.HeightAt(place + glm::vec3(0, 0, kReach)) - height;
  const float aside = sea.HeightAt(place + glm::vec3(kReach, 0, 0)) - height;
  Owner().SetPosition({place.x, place.y + height - SeaLevel() - Draught, place.z});
  const glm::vec3 slope(-std::atan(ahead / kReach), 0, std::atan(aside / kReach));
  Owner().SetRotation(engine::FromAngles(glm::degrees(slope) * Nodding) * Owner().Parent()->Rotation() *
                      _turn);
}

}  // namespace game::player
