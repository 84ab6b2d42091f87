#pragma once

#include <optional>

#include "engine/container/Bound.hpp"
#include "engine/graphics/Camera.hpp"
#include "engine/physics/Physics.hpp"
#include "game/construction/Coordinates.hpp"
#include "game/construction/NewBuildSettings.hpp"
#include "game/player/Movement.hpp"

namespace game::construction {

/// From where somebody looks, and in which direction.
struct View {
  glm::vec3 Eyes, Ahead;
};

class HorizontalPlane {
 public:
  /// Where a view meets the floor of this position's storey or, when the view goes up, of the next storey.
  /// None when the view doesn't meet that floor.
  std::optional<glm::vec3> Cast(const glm::vec3& position, const View& view) const;

 private:
  const Coordinates& _coordinates = engine::Bound();
};

/// Finds at what the player aims.
class PreviewRayCaster {
 public:
  /// The point of the player's storey, or of the next storey, at which he looks. None when the view meets
  /// neither.
  std::optional<glm::vec3> Cast(const View& view) const { return _plane.Cast(Feet(view.Eyes), view); }
  /// The wall or floor that hides a point from these eyes, or none.
  std::optional<engine::physics::Hit> Hides(const glm::vec3& eyes, const glm::vec3& point) const;
  /// The piece of the dove in the middle of the screen, of these types or, without `types`, of any. Other
  /// types are looked through. A piece that is hit only on its head, on which a floor rests, comes after all
  /// others.
  engine::Object* CastAtPiece(float farthest, const Types& types = {}) const;
  /// The first wall on the `way` that begins at `from`. Pillars don't count, as the player sees and reaches
  /// around them.
  std::optional<engine::physics::Hit> MeetWall(const glm::vec3& from, const glm::vec3& way) const;
  /// Whether this piece is the floor below the player's feet.
  bool IsStoodOn(const engine::Object& piece) const;
  /// The nearest point of a grid for pieces of this size, on the storey at or below the position.
  glm::vec3 Floor(const glm::vec3& position, const glm::vec3& size) const;
  /// The upper side of a piece of this size at the point that `Floor` returns.
  glm::vec3 Ceil(const glm::vec3& position, const glm::vec3& size) const {
    return Floor(position, size) + glm::vec3(0, size.y, 0);
  }
  /// The point below these eyes on their storey. Climbing on a chest leads to no other storey.
  glm::vec3 Feet(const glm::vec3& eyes) const;

  glm::vec3 GetPlayerPosition();
  engine::Camera* GetCamera() const { return engine::Camera::Main(); }
  std::optional<View> GetView() const;

 private:
  bool IsPiece(const engine::Object& object, const Types& types) const;

  const HorizontalPlane& _plane = engine::Bound();
  const NewBuildSettings& _settings = engine::Bound();
  const NewBuildData& _data = engine::Bound();
  const NewConstructions& _constructions = engine::Bound();
  engine::Ref<player::Movement> _player;
};

}  // namespace game::construction
